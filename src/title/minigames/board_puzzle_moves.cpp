// A piece turns to its new square, slides there and turns back. One that stands in its way is taken first.
#include "title/minigames/board_puzzle_moves.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/collision/collision_geometry.h"
#include "title/effects/commanded_effect.h"
#include "title/hud/caption_line.h"
#include "title/maths/angles.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/matrix_builders.h"
#include "title/minigames/board_puzzle.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/fade_list.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/object_sound.h"
#include "title/sound/sound_emitter.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

// Steps each BoardMove through a chain of states, one step a frame. board_puzzle_move_start fills
// the record with both square centres and both turns; board_puzzle_move_update then waits for the
// voices and runs the step for the present state. On an empty square the chain is turning,
// sliding, turning_back; a piece in the way breaks the slide off for attacking, hitting and
// returning, after which the slide goes on. The steps share speed, progress and carrier, which
// enter sets afresh before the slide and before the turn back. The board's cells change when a
// piece is taken and when the mover arrives.
constexpr f32 no_fade = -1;  // sound_level while the sound does not fade out

/// The turn that takes one direction to another. For opposite ones every axis is right: it turns on its foot.
static Vec4 turn_between(const Vec3& from, const Vec3& to) {
    Vec4 turn;
    vec3_turn_between(to, from, turn);
    // An angle of 0 fits equal directions, but with a negative dot product the two point apart.
    // From (0, 0, 1) to (0, 0, -1) the product is -1, so a zero angle is replaced by half a turn
    // about the upright axis.
    if (turn.w == 0 && dot(from, to) < 0) {
        return {0, 1, 0, static_cast<f32>(half_turn)};
    }
    return turn;
}

/// The player's pieces are told where to go: by a voice, and by the hero, who points there.
static void order(BoardState& state, BoardMove& move) {
    board_puzzle_announce_move(state, state.selected_square, state.cursor, move.piece_voice, move.square_voice);
    // Only one voice starts here. The square's voice stays in the record until waits_for_voices
    // finds that the piece's voice has ended; without a piece voice it starts at once.
    if (const Ptr<ObjectSound> first = move.piece_voice ? move.piece_voice : move.square_voice) {
        object_sound_attach(first);
    }
    // The position in cells is the square index, so finding the hero's piece there gives his
    // column. With the hero in column 4, a target in column 2 plays the low order and one in
    // column 4 or above the high order.
    const auto hero = std::ranges::find(state.cells, Ptr<BoardPiece>::of(state.pieces[hero_piece]));
    const bool is_low = square_at(move.to).column < square_at(static_cast<u8>(hero - state.cells)).column;
    board_puzzle_play(is_low ? state.hero_low_order_model : state.hero_high_order_model, PlayMode::once);
}

// Gives the second record only if the first is busy and the second idle. With both busy it gives
// the first, which board_puzzle_move_start then overwrites.
Ptr<BoardMove> board_puzzle_free_move(BoardState& state) {
    const bool takes_second = state.moves[0].state != BoardMove::idle && state.moves[1].state == BoardMove::idle;
    return Ptr<BoardMove>::of(state.moves[takes_second ? 1 : 0]);
}

// Has to run while the moves still hold their state: a record that is already idle is passed over,
// and its sounds with it.
void board_puzzle_silence_moves(BoardState& state) {
    for (const BoardMove& move : state.moves) {
        if (move.state == BoardMove::idle) {
            continue;
        }
        if (move.piece && move.piece->sound) {
            object_sound_detach(move.piece->sound);
        }
        // A voice stays in the record until it has ended, so one that still waits for its turn is
        // detached too.
        for (const Ptr<ObjectSound> voice : {move.piece_voice, move.square_voice}) {
            if (voice) {
                object_sound_detach(voice);
                caption_line_clear();
            }
        }
    }
}

// A start square without a piece, or a piece without an object, changes nothing: the record and
// the phase stay as they were. Otherwise the record is wiped first, so that no flag, voice or
// second piece of an earlier move carries over.
GUEST_FUNCTION(sub_00060E40, board_puzzle_move_start);
void board_puzzle_move_start(Ptr<BoardState> state, u8 from, u8 to, Ptr<BoardMove> move) {
    const Ptr<BoardPiece> piece = state->cells[from];
    if (!piece || !piece->object) {
        return;
    }
    *move = {};
    move->from = from;
    move->to = to;
    move->piece = piece;
    move->moves_hero = piece == Ptr<BoardPiece>::of(state->pieces[hero_piece]);
    // The wiped record holds 0 here, which update_sound would take for a running fade, as it lies
    // above -0.5.
    move->sound_level = no_fade;
    board_puzzle_get_square_centre(state, square_at(from), move->start);
    board_puzzle_get_square_centre(state, square_at(to), move->target);

    move->carrier = scene_frame_world(piece->object->frame);
    const Vec3 way = normalised(move->target - move->start);
    // The carrier's third axis counts as the direction the piece faces. The last turn starts from
    // the way and not from the present direction, because the first turn will have brought the
    // piece onto it by then.
    move->first_turn = turn_between(move->carrier.axis(2), way);
    move->last_turn = turn_between(way, board_puzzle_side_direction(*state, *piece));

    // run_phase reads this once the move has arrived: a piece of the opponent hands on to his next
    // one, a piece of the player leads back to the selection.
    state->opponent_goes_on = piece->side != 0;
    state->phase = BoardState::pieces_moving;
    move->state = BoardMove::turning;
    scene_frame_place(*view_camera, scene_frame_world(*view_camera));
    scene_frame_skip_blend(*view_camera);
    // For a piece of the opponent both voices stay null, so its turn begins with the next update.
    if (!piece->side) {
        order(*state, *move);
    }
}

// A frame of a move

namespace {

/// A move with all that takes part in it.
struct Move {
    BoardState& board;
    BoardMove& move;
    Ptr<BoardPiece> piece;

    // A reference into the board's cells, so arrive and take_piece can write through it as well as
    // read who stands in the way.
    Ptr<BoardPiece>& target() const { return board.cells[move.to]; }
    Ptr<SceneFrame> frame() const { return piece->object->frame; }
    Ptr<MultiPartModel> shown() const { return piece->object->models.last_played; }
    bool is_animated() const { return multi_part_model_is_playing(shown()) != PlayMode::stopped; }
    void set_sound_level(f32 level) const {
        if (piece->sound) {
            piece->sound->sound.gain = level;
        }
    }
    void stop_sound() const {
        if (piece->sound) {
            object_sound_detach(piece->sound);
        }
    }
    /// Goes on from where the piece is now.
    void enter(BoardMove::State state) {
        // The steps work out each place from this carrier and the progress since it was stored, so
        // both have to start afresh together.
        move.carrier = scene_frame_world(frame());
        move.speed = move.progress = 0;
        move.state = state;
    }
};

bool is_heard(Ptr<ObjectSound> sound) {
    // A sound without a frame counts as ended.
    return sound->frame && sound_emitter_is_heard(sound->frame.as<SoundEmitterObject>());
}

/// The piece waits until both voices have spoken.
bool waits_for_voices(BoardMove& move) {
    // The frame in which this voice ends still counts as waiting, and the square's voice starts in
    // it. Setting the pointer to null keeps the voice from being asked about again.
    if (move.piece_voice) {
        if (!is_heard(move.piece_voice)) {
            move.piece_voice = nullptr;
            if (move.square_voice) {
                object_sound_attach(move.square_voice);
            }
        }
        return true;
    }
    if (move.square_voice) {
        if (!is_heard(move.square_voice)) {
            move.square_voice = nullptr;
            caption_line_show(empty_text);
        }
        return true;
    }
    return false;
}

void update_sound(const Move& that) {
    constexpr Number loudness{0x1FAB1C, 0.01};
    // At 3 a second a fade from 1 lasts a third of a second. The limit of -0.5 separates a running
    // fade from no_fade, which is -1.
    constexpr f32 fade_rate = 3, fade_end = -0.5f;
    BoardMove& move = that.move;
    // A running fade goes before the state: while it lasts, neither the speed nor a turn sets the
    // gain.
    if (move.sound_level > fade_end) {
        move.sound_level = static_cast<f32>(move.sound_level - *frame_duration * fade_rate);
        that.set_sound_level(std::max(move.sound_level, 0.0f));
        if (move.sound_level < 0) {
            move.sound_level = no_fade;
        }
    } else if (move.state == BoardMove::sliding) {
        // The gain follows the speed: at 50 units a second it is 0.5.
        that.set_sound_level(static_cast<f32>(move.speed * loudness));
    } else if (move.state == BoardMove::turning || move.state == BoardMove::turning_back) {
        that.set_sound_level(0);
    }
}

/// Moves ever faster and lets the sound fade out from the middle on. Returns true at the end of the way.
bool advance(BoardMove& move, f64 acceleration, f64 way) {
    // The speed grows before it is used. With an acceleration of 200 and frames of 0.1 seconds,
    // the first two frames give speeds of 20 and 40 and a progress of 2 and 6.
    move.speed = static_cast<f32>(move.speed + *frame_duration * acceleration);
    move.progress = static_cast<f32>(move.progress + move.speed * *frame_duration);
    // Only sets the level; update_sound lowers it from the next frame on.
    if (move.progress > way / 2 && move.sound_level == no_fade) {
        move.sound_level = 1;
    }
    if (move.progress < way) {
        return false;
    }
    // Cuts off what the last frame went too far, so that a turn ends at exactly its whole angle.
    move.progress = static_cast<f32>(way);
    return true;
}

bool turn(const Move& that, const Vec4& whole_turn) {
    BoardMove& move = that.move;
    // With an angle of 0 the way is 0 too, so advance returns true in the first frame and the
    // piece is not placed at all.
    const bool is_done = advance(move, half_turn, std::fabs(whole_turn.w));
    if (whole_turn.w != 0) {
        // The piece turns about the centre of its volume, taken to the world by the carrier, and
        // not about the origin of its frame.
        const Vec3 pivot = transform(that.piece->object->volume.centre, move.carrier);
        Vec4 turned = whole_turn;
        // Progress only counts upwards, so the sign of the whole turn is put back: with a whole
        // turn of -1.5 and a progress of 0.5 it turns by -0.5.
        turned.w = std::copysign(move.progress, whole_turn.w);
        // Each frame turns a fresh copy of the stored carrier by the full angle so far, so
        // rounding errors do not add up.
        Mat4 place = move.carrier;
        collision_geometry_turn_matrix(place, turned, &pivot);
        scene_frame_place(that.frame(), place);
    }
    return is_done;
}

void turn_to_target(Move& that) {
    if (turn(that, that.move.first_turn)) {
        that.enter(BoardMove::sliding);
        // The gain is 0 before the sound is attached, so it starts silent and update_sound raises
        // it with the speed.
        that.set_sound_level(0);
        if (that.piece->sound) {
            object_sound_attach_continuous(that.piece->sound);
        }
    }
}

// From here on board_puzzle_move_update finds the piece by its new square. has_arrived lets
// run_phase go on while this piece still turns back, which is why a second move can be under way.
void arrive(Move& that) {
    that.enter(BoardMove::turning_back);
    that.move.has_arrived = true;
    that.piece->flags |= BoardPiece::has_moved;
    that.board.cells[that.move.from] = nullptr;
    that.target() = that.piece;
    that.stop_sound();
}

// Breaks the slide off where it is. Progress and carrier are kept, and the slide takes them up
// again after end_attack; the level of 1 starts the fade of the sliding sound.
void start_attack(Move& that) {
    const bool takes_hero = that.target() == Ptr<BoardPiece>::of(that.board.pieces[hero_piece]);
    board_puzzle_play(that.piece->attack_start_model, PlayMode::once);
    board_puzzle_show_capture(that.target(), that.piece, takes_hero);
    that.move.state = BoardMove::attacking;
    that.move.sound_level = 1;
}

void slide(Move& that) {
    constexpr Number acceleration{0x1FABA8, 200};
    constexpr Number reach{0x204A38, 0.3};  // share of the way after which it meets another piece
    BoardMove& move = that.move;
    const Vec3 way = move.target - move.start;
    const f64 length_of_way = length(way);
    const bool has_arrived = advance(move, acceleration, length_of_way);
    // It keeps the height in which it stands.
    const Vec3 place = has_arrived ? move.target : move.start + normalised(way) * move.progress;
    move.carrier.translation() = {place.x, move.carrier.translation().y, place.z};
    scene_frame_place(that.frame(), move.carrier);
    if (has_arrived) {
        arrive(that);
    } else if (that.target() && move.progress > reach * length_of_way) {
        start_attack(that);
    }
}

void strike(Move& that) {
    // Waits until the model that start_attack played has run out.
    if (!that.is_animated()) {
        board_puzzle_play(that.piece->strike_model, PlayMode::once);
        if (that.move.moves_hero) {
            board_puzzle_play(that.board.hero_strike_model, PlayMode::once);
        }
        that.move.state = BoardMove::hitting;
        that.move.has_hit = false;
    }
}

/// The piece breaks: what is left of it falls apart and fades.
void hit(const BoardPiece& piece) {
    // Changes only what is seen and heard. The cells and flags are left to take_piece, so the
    // square stays occupied until the strike has ended.
    constexpr f32 frame_rate = 36, fade_rate = 0.75f;
    if (!piece.object) {
        return;
    }
    scene_frame_set_visible(piece.object->frame, false);
    if (const Ptr<NamedObject> remains = piece.remains) {
        // The remains take the piece's place in the world before they are shown, so they do not
        // appear elsewhere first.
        scene_frame_place(remains->frame, scene_frame_world(piece.object->frame));
        scene_frame_set_visible(remains->frame, true);
        multi_part_def_swap_and_play(remains->models, PlayMode::once, 1, last_animation_frame, frame_rate, 0);
    }
    if (const Ptr<NamedObject> sound = named_object_find_part(piece.object, Text{0x204A30, "crash"})) {
        object_sound_attach(sound.as<ObjectSound>());
    }
    if (piece.remains) {
        board_puzzle_fade_out_piece(piece.remains->frame, fade_rate);
    }
    effect_part_command(piece.object, Text{0x204A28, "burst"}, EffectCommand::start);
}

/// The hero falls with his piece, onto the one behind it.
void hit_hero(Move& that) {
    constexpr u32 first_frame = 30;
    constexpr f32 frame_rate = 36, blend = 0.2f;
    if (that.board.hero_defeat_model) {
        multi_part_model_play(that.board.hero_defeat_model, PlayMode::once, first_frame, last_animation_frame,
                              frame_rate, blend);
    }
    // One row on in the same column: square 20 gives 28. From the last row the index falls outside
    // cells, and second_hit_piece stays null.
    const u32 behind = u32{that.move.to} + board_side;
    if (behind < std::size(that.board.cells)) {
        that.move.second_hit_piece = that.board.cells[behind];
    }
}

void take_piece(Move& that) {
    constexpr Number fall_frame{0x1FD058, 40};
    BoardMove& move = that.move;
    const Ptr<BoardPiece> taken = that.target();
    const bool has_struck = !that.is_animated();
    // The blow falls at the taken piece's hit_frame, or at the latest when the strike has run out,
    // so a short animation still breaks the piece. has_hit keeps it to one time, since the test
    // goes on holding in later frames.
    if (taken && !move.has_hit && (has_struck || multi_part_model_get_frame(that.shown()) >= taken->hit_frame)) {
        hit(*taken);
        move.has_hit = true;
        if (taken == Ptr<BoardPiece>::of(that.board.pieces[hero_piece])) {
            hit_hero(that);
        }
    }
    // hit_hero starts the defeat at frame 30 with 36 frames a second, so frame 40 comes about 0.28
    // seconds after the first blow.
    if (move.second_hit_piece && !move.has_hit_second &&
        multi_part_model_get_frame((*hero_actor)->models.last_played) >= fall_frame) {
        hit(*move.second_hit_piece);
        move.has_hit_second = true;
    }
    if (!has_struck) {
        return;
    }
    board_puzzle_play(that.piece->attack_end_model, PlayMode::once);
    if (taken) {
        taken->flags |= BoardPiece::is_off_board | BoardPiece::has_moved;  // the game's opponent asks for the second
        if (taken->object) {
            taken->object->shown = ShownAs::nothing;
        }
        // The empty cell keeps the slide from attacking again.
        that.target() = nullptr;
    }
    move.state = BoardMove::returning;
}

void end_attack(Move& that) {
    if (that.is_animated()) {
        return;
    }
    board_puzzle_play(that.piece->stand_model, PlayMode::once);
    if (that.move.moves_hero) {
        board_puzzle_play(that.board.hero_seat_model, PlayMode::loop);
    }
    // The piece starts again from rest, but progress keeps the part of the way already covered.
    // Without a fade, update_sound follows the speed again.
    that.move.speed = 0;
    that.set_sound_level(0);
    that.move.sound_level = no_fade;
    board_puzzle_show_board(Ptr<BoardState>::of(that.board));
    that.move.state = BoardMove::sliding;
}

void end_game(BoardState& board, BoardState::Result result, u32 event) {
    board_puzzle_silence_moves(board);  // the next piece may slide already
    // update runs the turns only while the state is playing, so from the next frame on no move is
    // stepped any more.
    board.state = BoardState::over;
    board.result = result;
    post_to_bindings(event, [](const EventBinding&) { return true; });
}

/// The player wins with the last piece of the opponent, and loses with the hero's piece or the last of his own.
void decide(BoardState& board) {
    const auto is_taken = [](const BoardPiece& piece) { return (piece.flags & BoardPiece::is_off_board) != 0; };
    // The order in pieces tells the sides apart: those before first_player_piece belong to the
    // opponent, as find_pieces sets it.
    const std::span pieces(board.pieces);
    if (std::ranges::all_of(pieces.first(first_player_piece), is_taken)) {
        end_game(board, BoardState::won, *board_won_event);
    }
    if (is_taken(board.pieces[hero_piece]) || std::ranges::all_of(pieces.subspan(first_player_piece), is_taken)) {
        end_game(board, BoardState::lost, *board_lost_event);
    }
}

void turn_back(Move& that) {
    if (turn(that, that.move.last_turn)) {
        that.stop_sound();
        // The move must not be idle yet, because board_puzzle_silence_moves passes over idle ones.
        // A capture thus decides the game only after the piece that made it has arrived and turned
        // back.
        decide(that.board);
        that.move.state = BoardMove::idle;
    }
}

}  // namespace

GUEST_FUNCTION(sub_00061200, board_puzzle_move_update);
void board_puzzle_move_update(Ptr<BoardState> state, BoardMove& move) {
    if (waits_for_voices(move)) {
        return;
    }
    // Until it arrives the piece stands in its old square, afterwards in the new one.
    const Ptr<BoardPiece> waiting = state->cells[move.from];
    Move that{*state, move, waiting ? waiting : state->cells[move.to]};
    if (!that.piece || !that.piece->object) {
        // A move without a piece or object is dropped; being idle, it no longer holds up the
        // phase.
        move.state = BoardMove::idle;
        return;
    }
    update_sound(that);
    switch (move.state) {
        case BoardMove::turning:
            turn_to_target(that);
            break;
        case BoardMove::sliding:
            slide(that);
            break;
        case BoardMove::turning_back:
            turn_back(that);
            break;
        case BoardMove::attacking:
            strike(that);
            break;
        case BoardMove::hitting:
            take_piece(that);
            break;
        case BoardMove::returning:
            end_attack(that);
            break;
        case BoardMove::idle:
            break;
    }
    // Comes after the step, so the hero takes the place his piece has reached in this same frame.
    if (move.moves_hero) {
        scene_frame_place((*hero_actor)->frame, scene_frame_world(that.frame()));
    }
}

// Children are visited whatever the type of their parent, so models below other nodes fade too. A
// hidden model is made visible before its fade starts.
GUEST_FUNCTION(sub_000611B0, board_puzzle_fade_out_piece);
void board_puzzle_fade_out_piece(Ptr<SceneFrame> frame, f32 rate) {
    if (frame->type == *model_node_type) {
        scene_frame_set_visible(frame, true);
        fade_list_fade_out(frame, rate);
    }
    scene_frame_for_each_child(frame, 0, [&](Ptr<SceneFrame> child) { board_puzzle_fade_out_piece(child, rate); });
}

// What follows stands in for code of the game that nobody knows.

static void build_view(Mat4& out, const Vec3& eye, const Vec3& target) {
    out = identity;
    mat4_set_look_at_rolled(out, eye, target, 0);
    out.translation() = eye;
}
GUEST_SUBSTITUTE(sub_00056B60, build_view);

/// Looks from the side at the middle between both pieces.
static void show_capture(Ptr<BoardPiece> captured, Ptr<BoardPiece> mover, bool takes_hero) {
    constexpr Number far_away{0x1FABCC, 400}, near_by{0x1FAF34, 200}, eye_height{0x20458C, 0.8};
    const Vec3 from = scene_frame_world(mover->object->frame).translation();
    const Vec3 to = scene_frame_world(captured->object->frame).translation();
    const f32 distance = static_cast<f32>(takes_hero ? f64{far_away} : f64{near_by});
    // The cross product with the upright axis gives a level direction across the line between the
    // pieces. From (0, 0, 0) to (100, 0, 0) the middle is (50, 0, 0) and aside is (0, 0, 1), so
    // the eye stands at (50, 0.8, 200), or at a depth of 400 when the hero is taken.
    const Vec3 middle = interpolate(from, to, 0.5f), aside = normalised(cross(to - from, Vec3{0, 1, 0}));
    Vec3 eye = middle + aside * distance;
    eye.y = static_cast<f32>(eye.y + eye_height);
    board_puzzle_build_view(*stored_view, eye, middle);
    camera_manager_request_mode(CameraMode::stored_view);
    scene_frame_place(*view_camera, *stored_view);
    scene_frame_skip_blend(*view_camera);
}
GUEST_SUBSTITUTE(sub_00060530, show_capture);

}  // namespace title
