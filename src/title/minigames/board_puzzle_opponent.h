// Moves the opponent's pieces in the board puzzle.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the square of the opposing piece to move next, 0xFF when all have moved.
inline constexpr Original<u8(Ptr<ActorRecord> board, Ptr<BoardState> state)> board_puzzle_opponent_choose_piece{
    0x00062580};

/// Returns the square of the player's piece nearest to an opposing piece, 0xFF for none.
inline constexpr Original<u8(Ptr<ActorRecord> board, Ptr<BoardState> state, const BoardSquare& from)>
    board_puzzle_opponent_find_target{0x000625D0};

/// Returns the next square index on an opposing piece's way to its target, 0xFF when there is none.
inline constexpr Original<u8(Ptr<BoardState> state, Ptr<PathGrid> grid, const BoardRoute& route)>
    board_puzzle_opponent_find_step{0x00062680};

/// Turn phase 3: moves one opposing piece towards the nearest piece of the player.
inline constexpr Original<void(Ptr<ActorRecord> board, Ptr<BoardState> state)> board_puzzle_opponent_update{0x000627E0};

}  // namespace title
