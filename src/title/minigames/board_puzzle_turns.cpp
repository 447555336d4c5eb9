// The player moves each of his pieces, then the opponent each of his.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/minigames/board_puzzle_turns.h"

#include <algorithm>
#include <cstring>
#include <string_view>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model_names.h"
#include "title/actors/prop_object.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_names.h"
#include "title/effects/glows/board_light.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/minigames/board_puzzle.h"
#include "title/minigames/board_puzzle_cursor.h"
#include "title/minigames/board_puzzle_moves.h"
#include "title/minigames/board_puzzle_opponent.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/path_grid.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Sets the board puzzle up, runs its turns frame by frame and takes it down again. create hangs a
// BoardState on the board's controller, where update and destroy look for it. update does nothing
// until is_begun has seen the room ready; then take_turns steps the moves, runs the present phase
// and reacts when that phase changes. The player selects a piece and steers the cursor, a move
// runs, and once all his pieces have moved the opponent's phase does the same for the other side.
// Flags on the pieces carry who has moved from one phase to the next.
GUEST_FUNCTION(sub_00062C40, board_puzzle_destroy);
void board_puzzle_destroy(Ptr<ActorRecord> board) {
    const auto state = board->controller.as<BoardState>();
    if (!state) {
        return;
    }
    const auto release = [](std::initializer_list<Ptr<MultiPartModel>> models) {
        for (const Ptr<MultiPartModel> model : models) {
            multi_part_model_release(model);
        }
    };
    for (const BoardPiece& piece : state->pieces) {
        release({piece.stand_model, piece.attack_start_model, piece.attack_end_model, piece.strike_model});
    }
    // The markers are kept outside the state, so their slots are cleared by hand; otherwise they
    // would still point at destroyed frames.
    for (Ptr<BoardLight>& marker : board_markers.first(std::size(state->cells))) {
        if (marker) {
            scene_frame_destroy(marker);
            marker = nullptr;
        }
    }
    release({state->hero_strike_model, state->hero_low_order_model, state->hero_high_order_model,
             state->hero_defeat_model});
    // The state holds the only pointer used here to the grid, so the grid goes before the state is
    // freed.
    path_grid_release(state->path_grid);
    board->controller = nullptr;
    *board_object = nullptr;
    heap_free(state);
}

// What follows stands in for code of the game that nobody knows.

namespace {

/// First of the suffixes of the puzzle's objects, which lie one behind the other; which is whose is not known.
constexpr Text first_board_part_suffix{
    0x204950, "piece 1\0piece 2\0piece 3\0piece 4\0piece 5\0piece 6\0piece 7\0piece 8\0piece 9"};

/// The texts of the board's parts, one behind the other, each at a multiple of 4.
class PartNames {
  public:
    // Steps over the text and its end mark to the next multiple of 4. At 0x204950 "piece 1" has 7
    // characters, and 0x204950 + 7 + 4 rounded down gives 0x204958. Nothing here checks for the
    // last name, so the caller must not ask for more than there are.
    Ptr<char> next() {
        const Ptr<char> name = next_;
        next_ = Ptr<char>{(name.address + static_cast<u32>(std::strlen(name.get())) + 4) & ~3u};
        return name;
    }

  private:
    Ptr<char> next_ = first_board_part_suffix;
};

void find_pieces(Ptr<ActorRecord> board, BoardState& state) {
    constexpr f32 usual_hit_frame = 15;
    PartNames names;
    for (BoardPiece& piece : state.pieces) {
        // The place in the array decides the side: pieces before first_player_piece are the
        // opponent's.
        piece.side = &piece - state.pieces < first_player_piece;
        // A name is used up even when no object is found, so the later pieces keep their own
        // names.
        piece.object = named_object_find_part(board, names.next());
        if (!piece.object) {
            continue;
        }
        const auto object = piece.object.as<ActorRecord>();
        piece.stand_model = prop_object_load_model(object, stand_suffix);
        // The models are taken by their use in a capture: the walk suffix gives the approach
        // before the strike, the run suffix what follows it.
        piece.attack_start_model = prop_object_load_model(object, walk_suffix);
        piece.strike_model = prop_object_load_model(object, hit_suffix);
        piece.attack_end_model = prop_object_load_model(object, run_suffix);
        piece.sound = named_object_find_part(object, GuestText("slide")).as<ObjectSound>();
        piece.remains = named_object_find_part(object, GuestText("remains"));
        piece.hit_frame = static_cast<u8>(named_object_number(object, GuestText("hit frame"), usual_hit_frame));
    }
}

/// The hero sits in the place of a piece, and gives the orders.
void load_hero_models(BoardState& state) {
    // The pointers loaded here also serve as marks: sit compares them with the hero's last played
    // model to tell what he is doing.
    const auto load = [](std::string_view name) { return prop_object_load_model(*hero_actor, GuestText(name)); };
    state.hero_seat_model = load("board seat");
    state.hero_strike_model = load("board strike");
    state.hero_low_order_model = load("board order 1");
    state.hero_high_order_model = load("board order 2");
    state.hero_defeat_model = load("board defeat");
}

void create(Ptr<ActorRecord> board) {
    constexpr Text last_board_part_suffix{0x204A20, "camera"};
    const auto state = heap_new<BoardState>();
    *board_object = board;
    // Set before the test for null, so after a failed allocation the controller is null, which
    // update and board_puzzle_destroy both check.
    board->controller = state;
    if (!state) {
        return;
    }
    // Holds everything back until is_begun has found the room ready.
    state->is_new = true;
    find_pieces(board, *state);
    load_hero_models(*state);
    state->path_grid = path_grid_create(board_side);
    state->board = room_table_find_instance(board->name);
    if (const Ptr<NamedObject> camera = named_object_find_part(board, last_board_part_suffix)) {
        state->camera_place = scene_frame_world(camera->frame);
        // Makes the axes perpendicular and of unit length, so that no scale from the frame stays
        // in the camera's place.
        mat4_orthonormalise(state->camera_place);
        state->camera_parent = board->frame;
    }
}
GUEST_SUBSTITUTE(sub_00060990, create);

void update_selection(Ptr<ActorRecord>, Ptr<BoardState> state) {
    const std::span own_pieces = std::span(state->pieces).subspan(first_player_piece);
    const auto has_moved = [](const BoardPiece& piece) {
        return (piece.flags & (BoardPiece::has_moved | BoardPiece::is_off_board)) != 0;
    };
    // Taken pieces count as moved, so the turn passes on when those still on the board are done.
    // take_turns sees the change of phase and frees the opponent's pieces.
    if (std::ranges::all_of(own_pieces, has_moved)) {
        state->phase = BoardState::opponent;
        return;
    }
    if (pad_control(third_spell_control).press) {
        board_puzzle_select_next_piece(state);
    }
    // A negative index means that no piece is selected, so there is nothing to offer.
    if (state->selected_piece < 0) {
        return context_action_offer(ContextAction::none);
    }
    context_action_offer(ContextAction::move_piece);
    // selected_piece counts from the player's first piece, not from the start of pieces.
    const auto piece = Ptr<BoardPiece>::of(own_pieces[static_cast<u32>(state->selected_piece)]);
    const auto cell = std::ranges::find(state->cells, piece);
    // A selected piece that stands on no square cannot be moved, since its square is worked out
    // from its position in cells.
    if (pad_control(action_control).press && cell != std::end(state->cells)) {
        state->phase = BoardState::moving_cursor;
        // The cursor starts on the piece's own square, because the result of the search for a free
        // neighbour in the next line is not checked.
        state->selected_square = state->cursor = square_at(static_cast<u8>(cell - state->cells));
        board_puzzle_find_free_neighbour(state, state->selected_square, state->cursor);
        board_puzzle_mark_square(&state->cursor, SquareLook::free);
        state->cursor_wait = 0;
    }
}
GUEST_SUBSTITUTE(sub_00061F90, update_selection);

void make_markers(BoardState& state) {
    const Ptr<SceneFrame> board = state.board->frame;
    for (u8 index = 0; index < std::size(state.cells); ++index) {
        const Ptr<EffectObject> marker = effect_create_by_name(Text{0x204A54, "board light"}, Text{0x204A60, "marker"});
        // The slot is written even when no marker could be made; board_puzzle_destroy skips a null
        // one.
        board_markers[index] = marker.as<BoardLight>();
        if (marker) {
            scene_frame_attach(board, marker, 0);
            Mat4 place = identity;
            board_puzzle_get_square_centre(Ptr<BoardState>::of(state), square_at(index), place.translation());
            scene_frame_place(marker, place);
            scene_frame_skip_blend(marker);
        }
    }
}

/// Begins once the room with the board is there.
bool is_begun(BoardState& state) {
    // The set-up below runs once; after that every call ends here.
    if (!state.is_new) {
        return true;
    }
    const Ptr<RoomRecord> room = room_find_by_name(Text{0x204A68, "board"});
    // Until all of this holds, false is returned and update asks again in the next frame.
    if (!room || !room_is_ready(room) || !room->is_finalised || !state.board || !state.board->frame) {
        return false;
    }
    state.is_new = false;
    make_markers(state);
    board_puzzle_lay_out();
    board_puzzle_select_next_piece(Ptr<BoardState>::of(state));
    // run_phase does nothing in this phase and does not leave it, so the first turn has to be
    // started from elsewhere.
    state.phase = BoardState::not_started;
    return true;
}

/// A side's turn begins: all its pieces may move again.
void begin_turn(BoardState& state, bool of_opponent) {
    for (BoardPiece& piece : state.pieces) {
        // Pieces that are off the board keep their flag, so they do not come back into play with a
        // new turn.
        if ((piece.side != 0) == of_opponent && !(piece.flags & BoardPiece::is_off_board)) {
            piece.flags &= static_cast<u8>(~BoardPiece::has_moved);
        }
    }
}

void run_phase(Ptr<ActorRecord> board, Ptr<BoardState> state) {
    // A move that has arrived no longer counts as busy, although its piece still turns back. The
    // next piece can thus set out meanwhile, in the other move record.
    const auto is_busy = [](const BoardMove& move) { return move.state != BoardMove::idle && !move.has_arrived; };
    switch (state->phase) {
        case BoardState::selecting:
            return board_puzzle_selection_update(board, state);
        case BoardState::moving_cursor:
            return board_puzzle_cursor_update(board, state);
        case BoardState::opponent:
            return board_puzzle_opponent_update(board, state);
        case BoardState::pieces_moving:
            if (std::ranges::none_of(state->moves, is_busy)) {
                // board_puzzle_move_start noted the side of the moved piece, so the same side goes
                // on.
                state->phase = state->opponent_goes_on ? BoardState::opponent : BoardState::selecting;
            }
            return;
        case BoardState::not_started:
            return;
    }
}

/// The hero looks over the board from time to time, and leans back after each order.
void sit(BoardState& state) {
    constexpr f64 shortest_rest = 5, rest_spread = 10;  // seconds
    const Ptr<MultiPartModel> orders[] = {state.hero_low_order_model, state.hero_high_order_model};
    const Ptr<MultiPartModel> shown = (*hero_actor)->models.last_played;
    if (!shown || !state.hero_seat_model) {
        return;
    }
    if (shown == state.hero_seat_model) {
        // The time runs only while he sits, so an order or a strike puts off his next look.
        state.hero_idle_time -= *frame_duration;
        if (state.hero_idle_time < 0) {
            // With a random number of 0.5 the next rest lasts 10 seconds.
            state.hero_idle_time = static_cast<f32>(shortest_rest + rest_spread * random_f32());
            // An order model serves as the look over the board, so the branch below brings him
            // back to his seat afterwards.
            board_puzzle_play(orders[random_u32() % 2], PlayMode::once);
        }
    } else if (std::ranges::find(orders, shown) != std::end(orders) && !multi_part_model_is_playing(shown)) {
        // Only the two order models lead back to the seat from here. After a strike end_attack
        // does it, and the defeat is left as it ends.
        board_puzzle_play(state.hero_seat_model, PlayMode::loop);
    }
}

void take_turns(Ptr<ActorRecord> board, Ptr<BoardState> state) {
    // The moves go first, so a piece that arrives in this frame lets run_phase change the phase in
    // the same frame.
    for (BoardMove& move : state->moves) {
        if (move.state != BoardMove::idle) {
            board_puzzle_move_update(state, move);
        }
    }
    // Read just before run_phase, so only a change made by that call is acted on below.
    const BoardState::Phase before = state->phase;
    run_phase(board, state);
    if (state->phase == before) {
        return;
    }
    if (state->phase == BoardState::selecting) {
        // Coming from the opponent a new turn of the player begins. Coming from a finished move or
        // the cursor it is still the same turn, and the flags must stay, or his pieces could move
        // without end.
        if (before == BoardState::opponent) {
            begin_turn(*state, false);
        }
        board_puzzle_select_next_piece(state);
    } else if (state->phase == BoardState::opponent && before == BoardState::selecting) {
        begin_turn(*state, true);
    }
}

void update(Ptr<ActorRecord> board) {
    const auto state = board->controller.as<BoardState>();
    if (state && is_begun(*state)) {
        // Once the game is over the turns stop, but the hero is still kept moving by sit.
        if (state->state == BoardState::playing) {
            take_turns(board, state);
        }
        sit(*state);
    }
}
GUEST_SUBSTITUTE(sub_000628B0, update);

}  // namespace

}  // namespace title
