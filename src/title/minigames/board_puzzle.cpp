// The board puzzle of a level, of which others ask how far it is.
#include "title/minigames/board_puzzle.h"

#include "title/actors/actor_record.h"

namespace title {

GUEST_FUNCTION(sub_00062DC0, board_puzzle_get_state)
u8 board_puzzle_get_state() {
    const auto state = *board_object ? (*board_object)->controller.as<BoardState>() : nullptr;
    return state ? u8{state->state} : u8{0};
}

}  // namespace title
