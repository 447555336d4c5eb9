// Lets the player choose the square for his piece.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> move_refused_sound_suffix{0x204A3C};

/// Tells whether a player's piece may enter a square and gives that square.
inline constexpr Original<bool(Ptr<BoardState> state, u8 column, u8 row, BoardSquare& out)> board_puzzle_can_enter{
    0x00061E10};

/// Finds the first neighbour square that a player's piece may enter.
inline constexpr Original<bool(Ptr<BoardState> state, const BoardSquare& square, BoardSquare& out)>
    board_puzzle_find_free_neighbour{0x00061E60};

/// Turn phase 2: lets the player steer the cursor and confirm or cancel the move.
inline constexpr Original<void(Ptr<ActorRecord> board, Ptr<BoardState> state)> board_puzzle_cursor_update{0x00062130};

}  // namespace title
