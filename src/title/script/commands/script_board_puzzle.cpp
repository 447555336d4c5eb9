// The board counts its squares from 0 to 7.
#include "title/script/commands/script_board_puzzle.h"

#include "title/minigames/board_puzzle.h"

namespace title {

// Passes the scripts' board commands on to the board puzzle; only the marking of a square does
// checks of its own first.
SCRIPT_COMMAND(sub_0004C7C0, script_board_reset);
void script_board_reset() {
    board_puzzle_reset();
}

SCRIPT_COMMAND(sub_0004C7D0, script_board_lay_out);
void script_board_lay_out() {
    board_puzzle_lay_out();
}

SCRIPT_COMMAND(sub_0004CA60, script_board_mark_square);
void script_board_mark_square(f32 column, f32 row, s32 mark) {
    constexpr f32 squares = 8;
    // A column or row of -1 picks no square, which null stands for.
    if (column < -0.5f || row < -0.5f) {
        board_puzzle_mark_square(nullptr, SquareLook::chosen);
    } else if (column < squares && row < squares) {
        // The casts cut off the fraction: -0.3 gives 0 and 7.9 gives 7, while 8 on either axis
        // does not get here.
        const BoardSquare square{static_cast<u8>(column), static_cast<u8>(row)};
        board_puzzle_mark_square(&square, static_cast<SquareLook>(mark));
    }
}

SCRIPT_COMMAND(sub_0004CAD0, script_board_seat_hero);
void script_board_seat_hero() {
    board_puzzle_seat_hero();
}

}  // namespace title
