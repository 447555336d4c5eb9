// The player moves a cursor around his piece with the stick, and sends the piece there.
#include "title/minigames/board_puzzle_cursor.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/minigames/board_puzzle.h"
#include "title/minigames/board_puzzle_moves.h"
#include "title/objects/named_object_parts.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/sound/sound_emitter.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// Turns the stick and two controls into the player's move. An update either selects another piece,
// or counts down the wait, steers the cursor by one square and, on the action control, starts a
// move from the selected square to the cursor. Steering keeps the cursor within one square of the
// piece, so confirming has to check only for the player's own pieces. The last two functions apply
// that same check to a given square or its neighbours.
constexpr Number cursor_time{0x1FAC38, 0.1};  // seconds from step to step
constexpr Number least_push{0x1FAC38, 0.1};   // of the stick

struct Step {
    u32 place;
    s8 columns, rows;
};
constexpr Step cursor_steps[] = {
    {0x62324, 0, 1},  {0x6232A, -1, 1}, {0x62330, -1, 0}, {0x62336, -1, -1},
    {0x6233D, 0, -1}, {0x62344, 1, -1}, {0x6234B, 1, 0},  {0x62351, 1, 1},
};

/// Where the stick points on the board as the player sees it from above: to the side, and down for away from him.
Vec2 stick_on_board(const BoardState& state) {
    const Vec3 push{pad_control(move_horizontal_control).value, 0, pad_control(move_vertical_control).value};
    const Vec3 direction =
        unrotate(rotate(push, scene_frame_world(*view_camera)), scene_frame_world(state.board->frame));
    return {direction.x, direction.y};
}

constexpr Array<const u32, 8> cursor_step_cases{0x6255C};  // by direction of the stick

/// The step in the one of eight directions that lies nearest to the stick's.
const Step* choose_step(const Vec2& stick) {
    constexpr Number diagonal{0x204A50, 0.70710677}, negative_diagonal{0x204A4C, -0.70710677};
    const f32 plus = static_cast<f32>(diagonal), minus = static_cast<f32>(negative_diagonal);
    const Vec2 directions[] = {{0, 1},  {plus, plus},   {1, 0},  {plus, minus},
                               {0, -1}, {minus, minus}, {-1, 0}, {minus, plus}};
    // Among directions of equal length the largest dot product means the smallest angle: a stick
    // at (0.9, 0.5) scores 0.9 against (1, 0) but 0.99 against the diagonal. The index selects the
    // table entry, so the order of directions must fit cursor_step_cases.
    const auto nearest = std::ranges::max_element(directions, {}, [&](const Vec2& way) { return dot(way, stick); });
    return find_case(cursor_steps, cursor_step_cases, static_cast<u32>(nearest - directions));
}

/// The cursor stays on the board, and on or next to the piece.
u8 moved(u8 from, s32 step, u8 origin) {
    // The sum is signed, so a step from 0 to -1 is caught instead of wrapping. With the piece in
    // column 3 and the cursor in 4, a step of 1 gives 5 and is brought back to 4.
    const s32 on_board = std::clamp(from + step, 0, board_side - 1);
    return static_cast<u8>(std::clamp(on_board, origin - 1, origin + 1));
}

bool is_own(const BoardState& state, const BoardSquare& square) {
    const Ptr<BoardPiece> piece = state.cells[square_index(square)];
    return piece && !piece->side;
}

void steer(BoardState& state) {
    const Vec2 stick = stick_on_board(state);
    // Returning here leaves the wait below zero, so the next push acts at once, while a held stick
    // moves the cursor at most once in 0.1 seconds.
    if (!(length(stick) > least_push)) {
        return;
    }
    if (const Step* step = choose_step(stick)) {
        state.cursor = {moved(state.cursor.column, step->columns, state.selected_square.column),
                        moved(state.cursor.row, step->rows, state.selected_square.row)};
    }
    board_puzzle_mark_square(&state.cursor, is_own(state, state.cursor) ? SquareLook::own : SquareLook::free);
    state.cursor_wait = static_cast<f32>(cursor_time);
}

void refuse() {
    const auto sound = named_object_find_part(*board_object, Text{0x204A3C, "refused"}).as<ObjectSound>();
    if (!sound) {
        return;
    }
    if (sound->frame && !sound_emitter_get_status(sound->frame.as<SoundEmitterObject>())) {
        scene_frame_place(sound->frame, scene_frame_world((*hero_actor)->frame));
        scene_frame_skip_blend(sound->frame);
    }
    object_sound_attach(sound);
}

void confirm(BoardState& state) {
    constexpr u32 put_piece = 28;  // a context action
    // The selected piece's own square counts too, so a move cannot end where it began.
    if (is_own(state, state.cursor)) {
        return refuse();
    }
    board_puzzle_move_start(Ptr<BoardState>::of(state), square_index(state.selected_square), square_index(state.cursor),
                            board_puzzle_free_move(state));
    if (context_action_get() == put_piece) {
        context_action_offer(ContextAction::none);
    }
    board_puzzle_mark_square(nullptr, SquareLook::chosen);
}

}  // namespace

GUEST_FUNCTION(sub_00062130, board_puzzle_cursor_update);
void board_puzzle_cursor_update(Ptr<ActorRecord>, Ptr<BoardState> state) {
    // The return skips steering and confirming, so pressing both controls in one frame only
    // changes the piece.
    if (pad_control(third_spell_control).press) {
        state->phase = BoardState::selecting;
        state->selected_piece = static_cast<s8>((state->selected_piece + 1) % player_piece_count);
        return board_puzzle_select_next_piece(state);
    }
    state->cursor_wait -= *frame_duration;
    if (state->cursor_wait < 0) {
        steer(*state);
    }
    // Does not depend on the wait, and comes after steering, so the piece goes to the square the
    // cursor has just reached.
    if (pad_control(action_control).press) {
        confirm(*state);
    }
}

GUEST_FUNCTION(sub_00061E10, board_puzzle_can_enter);
bool board_puzzle_can_enter(Ptr<BoardState> state, u8 column, u8 row, BoardSquare& out) {
    const BoardSquare square{column, row};
    // The range test has to come first, since is_own indexes the cells unchecked. Squares held by
    // the opponent pass, and out is written on success alone.
    if (column >= board_side || row >= board_side || is_own(*state, square)) {
        return false;
    }
    out = square;
    return true;
}

GUEST_FUNCTION(sub_00061E60, board_puzzle_find_free_neighbour);
bool board_puzzle_find_free_neighbour(Ptr<BoardState> state, const BoardSquare& square, BoardSquare& out) {
    // Tried in this order, the lower row first, until one can be entered. At column 0 a step of -1
    // becomes 255 as u8 and fails the range test.
    constexpr s8 steps[][2] = {{0, -1}, {-1, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {1, 1}, {0, 1}};
    const BoardSquare from = square;  // both may be the same
    return std::ranges::any_of(steps, [&](const s8(&step)[2]) {
        return board_puzzle_can_enter(state, static_cast<u8>(from.column + step[0]),
                                      static_cast<u8>(from.row + step[1]), out);
    });
}

}  // namespace title
