// Each piece of the opponent goes for the nearest piece of the player, one square in a turn.
#include "title/minigames/board_puzzle_opponent.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/drawing/sprite_batch.h"
#include "title/minigames/board_puzzle.h"
#include "title/minigames/board_puzzle_moves.h"
#include "title/minigames/board_puzzle_turns.h"
#include "title/navigation/path_grid.h"

namespace title {

// Plays the opponent's side by filling the path grid with costs and comparing them. An update
// picks a piece that has not moved, finds its target, then asks for one step towards it and starts
// the move. The helpers return 0xFF when they find nothing. They all share the state's one path
// grid and each query overwrites it, so costs must be read before the next query.
static constexpr u8 free_square = PathCell::open | 1;  // entering it costs 1

GUEST_FUNCTION(sub_000627E0, board_puzzle_opponent_update);
void board_puzzle_opponent_update(Ptr<ActorRecord> board, Ptr<BoardState> state) {
    const u8 from = board_puzzle_opponent_choose_piece(board, state);
    if (from == no_square) {
        state->phase = BoardState::selecting;
        return;
    }
    const u8 target = board_puzzle_opponent_find_target(board, state, square_at(from));
    if (target == no_square) {
        return;
    }
    const u8 next = board_puzzle_opponent_find_step(state, state->path_grid, {from, target});
    // The started move sets the phase to pieces_moving, and the piece gets has_moved when it
    // arrives. A piece that is shut in gets the flag at once, so that the next update chooses
    // another.
    if (next != no_square) {
        board_puzzle_move_start(state, from, next, board_puzzle_free_move(*state));
    } else if (const Ptr<BoardPiece> piece = state->cells[from]) {
        piece->flags |= BoardPiece::has_moved;  // its own side shuts it in
    }
}

GUEST_FUNCTION(sub_000625D0, board_puzzle_opponent_find_target);
u8 board_puzzle_opponent_find_target(Ptr<ActorRecord>, Ptr<BoardState> state, const BoardSquare& from) {
    u8 nearest = no_square, least_distance = 0xFF;
    for (u8 index = 0; index < std::size(state->cells); ++index) {
        const Ptr<BoardPiece> piece = state->cells[index];
        if (!piece || piece->side || piece->flags & BoardPiece::is_off_board) {
            continue;
        }
        const u8 distance = board_puzzle_get_distance(state->path_grid, from, square_at(index));
        // Equal distances keep the piece with the lower index. An unreached square has 0xFF, which
        // is never less than the start value.
        if (distance < least_distance) {
            least_distance = distance;
            nearest = index;
        }
    }
    return nearest;
}

GUEST_FUNCTION(sub_00060910, board_puzzle_get_distance);
u8 board_puzzle_get_distance(Ptr<PathGrid> grid, const BoardSquare& from, const BoardSquare& to) {
    constexpr u16 unreached = 0xFF;
    const u32 size = grid->size;
    for (PathCell& cell : items(grid->cells, size * size)) {
        // Every square is opened here, so pieces in the way do not lengthen the distance. The mark
        // for unreached fits in a byte and survives the cast on return.
        cell.cost = unreached;
        cell.flags = free_square;
    }
    grid->start_cell = static_cast<u16>(from.row * size + from.column);
    path_grid_fill_eight_way(grid, from.column, from.row);
    return static_cast<u8>(grid->cells[to.row * size + to.column].cost);
}

GUEST_FUNCTION(sub_00062680, board_puzzle_opponent_find_step);
u8 board_puzzle_opponent_find_step(Ptr<BoardState> state, Ptr<PathGrid> grid, const BoardRoute& route) {
    constexpr u16 unreached = 0xFFFF;
    for (u8 index = 0; index < std::size(state->cells); ++index) {
        const Ptr<BoardPiece> piece = state->cells[index];
        // Squares of the opponent's own pieces are closed, while the player's stay open because
        // they can be taken. The route's start must stay open too, or the fill could not reach it.
        const bool is_free = !piece || !piece->side || index == route.from || index == route.to;
        grid->cells[index].cost = unreached;
        grid->cells[index].flags = is_free ? free_square : u8{0};
    }
    const BoardSquare from = square_at(route.from), to = square_at(route.to);
    // The fill starts at the target, so costs fall along the way there and the neighbour that
    // costs one less is the next step.
    path_grid_fill_eight_way(grid, to.column, to.row);

    const s32 cost = grid->cells[route.from].cost;
    // Keeps the search on the board: for row 0 it covers rows 0 and 1.
    const auto first = [](u8 place) { return std::max(place - 1, 0); };
    const auto last = [](u8 place) { return std::min(place + 1, board_side - 1); };
    for (s32 row = first(from.row); row <= last(from.row); ++row) {
        for (s32 column = first(from.column); column <= last(from.column); ++column) {
            const s32 index = row * grid->size + column;
            // With a cost of 3 the first neighbour with 2 is taken. If the fill never reached the
            // start, its cost is 65535, while an unreached neighbour gives 65536, so nothing
            // matches.
            if (grid->cells[index].cost + 1 == cost) {
                return static_cast<u8>(index);
            }
        }
    }
    return no_square;
}

/// The piece that is nearest to one of the player's begins.
static u8 choose_piece(Ptr<ActorRecord> board, Ptr<BoardState> state) {
    u8 best = no_square, least_distance = 0xFF;
    for (u8 index = 0; index < std::size(state->cells); ++index) {
        const Ptr<BoardPiece> piece = state->cells[index];
        if (!piece || !piece->side || piece->flags & (BoardPiece::has_moved | BoardPiece::is_off_board)) {
            continue;
        }
        const BoardSquare from = square_at(index);
        const u8 target = board_puzzle_opponent_find_target(board, state, from);
        // 0xFE lies below the start value, so a piece without a target can still be chosen, but
        // one with a nearer target goes first.
        const u8 distance =
            target == no_square ? u8{0xFE} : board_puzzle_get_distance(state->path_grid, from, square_at(target));
        if (distance < least_distance) {
            least_distance = distance;
            best = index;
        }
    }
    return best;
}
GUEST_SUBSTITUTE(sub_00062580, choose_piece);

}  // namespace title
