// Moves the opponent's pieces in the board puzzle.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

constexpr u8 no_square = 0xFF;

/// Returns the square of the opposing piece to move next, 0xFF when all have moved. By what it chooses, only the game's
/// own code knows.
inline constexpr Original<u8(Ptr<ActorRecord> board, Ptr<BoardState> state)> board_puzzle_opponent_choose_piece{
    0x00062580};

/// Returns the square of the player's piece nearest to an opposing piece, 0xFF for none.
u8 board_puzzle_opponent_find_target(Ptr<ActorRecord> board, Ptr<BoardState> state, const BoardSquare& from);

/// Returns the next square index on an opposing piece's way to its target, 0xFF when there is none.
u8 board_puzzle_opponent_find_step(Ptr<BoardState> state, Ptr<PathGrid> grid, const BoardRoute& route);

/// Moves one opposing piece towards the nearest piece of the player.
void board_puzzle_opponent_update(Ptr<ActorRecord> board, Ptr<BoardState> state);

}  // namespace title
