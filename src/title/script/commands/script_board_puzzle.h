// Lets scripts set up the board puzzle, mark its squares and seat the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Resets the board puzzle for a new game.
void script_board_reset();

/// Lays out the pieces of the board puzzle.
void script_board_lay_out();

/// Marks one square of the board puzzle, or none.
void script_board_mark_square(f32 column, f32 row, s32 mark);

/// Seats the hero at the board puzzle.
void script_board_seat_hero();

}  // namespace title
