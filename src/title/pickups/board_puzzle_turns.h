// Sets the board puzzle up, lets player and opponent take turns, and clears everything away.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns how many steps lie between two squares of the empty board.
inline constexpr Original<u8(Ptr<PathGrid> grid, const BoardSquare& from, const BoardSquare& to)>
    board_puzzle_get_distance{0x00060910};

/// Builds the puzzle's state record and finds its pieces, models and camera place.
inline constexpr Original<void(Ptr<ActorRecord> board)> board_puzzle_create{0x00060990};

/// Turn phase 1: lets the player choose the piece to move.
inline constexpr Original<void(Ptr<ActorRecord> board, Ptr<BoardState> state)> board_puzzle_selection_update{
    0x00061F90};

/// Runs the running moves and the turn phases for one frame; the first pass makes the square markers.
inline constexpr Original<void(Ptr<ActorRecord> board)> board_puzzle_update{0x000628B0};

/// Releases the puzzle's models, markers and records.
inline constexpr Original<void(Ptr<ActorRecord> board)> board_puzzle_destroy{0x00062C40};

}  // namespace title
