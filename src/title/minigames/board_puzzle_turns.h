// Sets the board puzzle up, lets player and opponent take turns, and clears everything away.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns how many steps lie between two squares of the empty board.
u8 board_puzzle_get_distance(Ptr<PathGrid> grid, const BoardSquare& from, const BoardSquare& to);

// Which objects and models belong to the board, and what the hero does while he waits, only the game's own code knows.

/// Builds the puzzle's state record and finds its pieces, models and camera place.
inline constexpr Original<void(Ptr<ActorRecord> board)> board_puzzle_create{0x00060990};

/// Lets the player choose the piece to move.
inline constexpr Original<void(Ptr<ActorRecord> board, Ptr<BoardState> state)> board_puzzle_selection_update{
    0x00061F90};

/// Runs the running moves and the turn phases for one frame; the first pass makes the square markers.
inline constexpr Original<void(Ptr<ActorRecord> board)> board_puzzle_update{0x000628B0};

/// Releases the puzzle's models, markers and records.
void board_puzzle_destroy(Ptr<ActorRecord> board);

}  // namespace title
