// Lets the player choose the square for his piece.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether a player's piece may enter a square and gives that square.
bool board_puzzle_can_enter(Ptr<BoardState> state, u8 column, u8 row, BoardSquare& out);

/// Finds the first neighbour square that a player's piece may enter.
bool board_puzzle_find_free_neighbour(Ptr<BoardState> state, const BoardSquare& square, BoardSquare& out);

/// Lets the player steer the cursor and confirm or cancel the move.
void board_puzzle_cursor_update(Ptr<ActorRecord> board, Ptr<BoardState> state);

}  // namespace title
