// The board has eight by eight squares. The player moves three pieces against six, with the hero in the place of one.
#include "title/minigames/board_puzzle.h"

#include <algorithm>
#include <cstdio>

#include "hle/dsound/voice.h"
#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/glows/board_light.h"
#include "title/hero/controller.h"
#include "title/hero/hold.h"
#include "title/hud/caption_line.h"
#include "title/maths/random_numbers.h"
#include "title/minigames/board_puzzle_moves.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/text_compare.h"
#include "title/text/game_text.h"

namespace title {

// Ties the puzzle's state to the scene: it turns squares into world positions, lights them, puts
// pieces there, aims the camera, and names a move in text and voice. The state hangs on the
// level's board object and is looked up through it. Cells point into the array of pieces, so cells
// and scene must change together. Laying out fills the cells, while a reset clears moves and flags
// and selects a piece but leaves the cells alone. Seating the hero copies the pose of the last
// piece's object, so that piece has to be in place first.
static constexpr f32 marker_rate = 5;

GUEST_FUNCTION(sub_00062DC0, board_puzzle_get_state);
u8 board_puzzle_get_state() {
    const Ptr<BoardState> state = board_puzzle_of_level();
    return state ? u8{state->state} : u8{0};
}

Ptr<BoardState> board_puzzle_of_level() {
    return *board_object ? (*board_object)->controller.as<BoardState>() : nullptr;
}

void board_puzzle_play(Ptr<MultiPartModel> model, PlayMode mode, f32 blend) {
    constexpr f32 rate = 24;
    if (model) {
        multi_part_model_play_whole(model, mode, rate, blend);
    }
}

// The squares

GUEST_RETURNING(sub_000601C0, board_puzzle_get_square_centre, 2);
void board_puzzle_get_square_centre(Ptr<BoardState> state, const BoardSquare& square, Vec3& out) {
    // Works in the board's own space and transforms to the world at the end. Columns run against
    // x, rows along z, and y is the top of the bounds. With a centre of 0 and half extents of 4, a
    // square is 8 * 0.125 = 1 wide: column 0 lies at x = -4 + 7.5 = 3.5, column 7 at -3.5, and row
    // 0 at z = -3.5.
    constexpr Number square_share{0x204898, 0.125};
    const Ptr<SceneFrame> board = state->board->frame;
    const Vec4 &centre = board->centre, &half = board->half_extents;
    const f64 width = half.x * 2.0 * square_share, depth = half.z * 2.0 * square_share;
    const Vec3 place{static_cast<f32>(centre.x - half.x + (board_side - 1 - square.column + 0.5) * width),
                     centre.y + half.y, static_cast<f32>(centre.z - half.z + (square.row + 0.5) * depth)};
    out = transform(place, scene_frame_world(board));
}

GUEST_FUNCTION(sub_00060730, board_puzzle_mark_square);
void board_puzzle_mark_square(const BoardSquare* square, SquareLook look) {
    const auto markers = board_markers.first(board_side * board_side);
    // All 64 are put out first, so this call leaves no more than one lit, and a null square simply
    // clears the board.
    for (const Ptr<BoardLight> marker : markers) {
        if (marker) {
            effect_object_command(marker, EffectCommand::stop, marker_rate);
        }
    }
    const Ptr<BoardLight> marker = square ? markers[square_index(*square)] : nullptr;
    if (!marker) {
        return;
    }
    if (look == SquareLook::chosen) {
        board_light_show_chosen(marker);
    } else if (look == SquareLook::free) {
        board_light_show_free(marker);
    } else if (look == SquareLook::own) {
        board_light_show_own(marker);
    }
    effect_object_command(marker, EffectCommand::start, marker_rate);
}

// The pieces

Vec3 board_puzzle_side_direction(const BoardState& state, const BoardPiece& piece) {
    // Rows grow along the board's third axis, so the player's pieces look towards row 0 and the
    // opponent's towards row 7.
    return scene_frame_world(state.board->frame).axis(2) * (piece.side ? 1.0f : -1.0f);
}

static void put_on_square(BoardState& state, BoardPiece& piece, const BoardSquare& square) {
    // Cleared ahead of the return below, so a piece without an object loses its flags too.
    piece.flags = 0;
    if (!piece.object) {
        return;
    }
    constexpr Vec3 up{0, 1, 0};
    Mat4 place = identity;
    board_puzzle_get_square_centre(Ptr<BoardState>::of(state), square, place.translation());
    // The square's centre lies on the board's top, so the piece is raised by half its own height
    // to stand on it.
    place.translation().y += piece.object->volume.half_extents.y;
    place.axis(2) = board_puzzle_side_direction(state, piece);
    // Normalised because the cross product is shorter than 1 when the board is tilted. The upward
    // axis is then built from the other two, so this order matters.
    place.axis(0) = normalised(cross(up, place.axis(2)));
    place.axis(1) = cross(place.axis(2), place.axis(0));
    scene_frame_place(piece.object->frame, place);
    scene_frame_skip_blend(piece.object->frame);
    scene_frame_set_visible(piece.object->frame, true);
    piece.object->shown = ShownAs::body;
}

/// Number 1 to 9 of the piece that starts on each square, 0: none.
constexpr Array<const u8, 64> board_start_layout{0x2123B8};

GUEST_FUNCTION(sub_00060320, board_puzzle_lay_out);
void board_puzzle_lay_out() {
    const Ptr<BoardState> state = board_puzzle_of_level();
    if (!state || state->is_new) {
        return;
    }
    for (u8 index = 0; index < std::size(state->cells); ++index) {
        // Numbers count from 1, so 9 stands for pieces[8], the hero's. A 0 writes null, which also
        // wipes whatever an earlier game left in the cell.
        const u8 number = board_start_layout[index];
        state->cells[index] = number ? Ptr<BoardPiece>::of(state->pieces[number - 1]) : nullptr;
        if (number) {
            put_on_square(*state, state->pieces[number - 1], square_at(index));
        }
    }
}

GUEST_FUNCTION(sub_000607C0, board_puzzle_select_next_piece);
void board_puzzle_select_next_piece(Ptr<BoardState> state) {
    // The search starts behind the current piece and ends with it: from 1 it tries 2, 0, 1, and
    // from -1 it tries 0, 1, 2. When all three have moved or are off the board, selection and
    // light stay as they are.
    for (s32 step = 1; step <= player_piece_count; ++step) {
        const s32 next = (state->selected_piece + step) % player_piece_count;
        const auto piece = Ptr<BoardPiece>::of(state->pieces[first_player_piece + next]);
        if (piece->flags & (BoardPiece::has_moved | BoardPiece::is_off_board)) {
            continue;
        }
        // A piece does not store its square, so the cells are searched for it. One that stands in
        // no cell is still selected, but without a light.
        if (const auto cell = std::ranges::find(state->cells, piece); cell != std::end(state->cells)) {
            const BoardSquare square = square_at(static_cast<u8>(cell - state->cells));
            board_puzzle_mark_square(&square, SquareLook::chosen);
        }
        state->selected_piece = static_cast<s8>(next);
        return;
    }
}

// What the player sees and hears

GUEST_FUNCTION(sub_000606B0, board_puzzle_show_board);
void board_puzzle_show_board(Ptr<BoardState> state) {
    if (!state) {
        state = board_puzzle_of_level();
    }
    if (!state) {
        return;
    }
    const Ptr<SceneFrame> camera = *view_camera;
    *stored_view = state->camera_place;
    scene_frame_place(camera, *stored_view);
    scene_frame_skip_blend(camera);
    camera_manager_request_mode(CameraMode::stored_view);
    if (state->camera_parent) {
        scene_frame_change_parent(camera, state->camera_parent);
    }
}

/// The board's object whose name ends so, which speaks at the hero's side.
static Ptr<ObjectSound> find_voice(Ptr<char> suffix) {
    const Ptr<NamedObject> voice = named_object_find_part(*board_object, suffix);
    if (voice) {
        voice->attach_frame = (*hero_actor)->frame;
    }
    return voice.as<ObjectSound>();
}

GUEST_FUNCTION(sub_0005FF50, board_puzzle_announce_move);
void board_puzzle_announce_move(BoardState& state, const BoardSquare& from, const BoardSquare& to,
                                Ptr<ObjectSound>& piece_voice, Ptr<ObjectSound>& square_voice) {
    constexpr Text square_voice_ending{0x204894, " v"};  // behind a square's name in the suffix of its voice
    // key of a square's name; 23 for column 0 of row 0
    constexpr Text square_text_key_format{0x2047E4, "BOARD_SQUARE_%d"};
    constexpr struct {
        Ptr<char> name, voice_suffix, text_key;
    } kinds[] = {
        {Text{0x204880, "board piece kind 1"}, Text{0x204874, "voice 1"}, Text{0x204860, "BOARD_PIECE_TEXT_1"}},
        {piece_kind_2_name, Text{0x204840, "voice 2"}, Text{0x20482C, "BOARD_PIECE_TEXT_2"}},
        {Text{0x204818, "board piece kind 3"}, Text{0x20480C, "voice 3"}, Text{0x2047F8, "BOARD_PIECE_TEXT_3"}},
    };
    constexpr s32 first_square_text = 23;

    char text[512];
    // Row 0 is the eighth rank, as on a chessboard: column 2, row 4 gives "c4" and the suffix "c4
    // v".
    std::snprintf(text, sizeof(text), "%c%c%s", 'a' + to.column, '8' - to.row, square_voice_ending.get());
    square_voice = find_voice(GuestText(text));

    Ptr<char> key = empty_text;
    // The piece is read from the square it leaves, so the call has to come before the cells are
    // changed. If no kind matches, piece_voice keeps what the caller put in.
    const Ptr<BoardPiece> piece = state.cells[square_index(from)];
    for (const auto& kind : kinds) {
        if (piece && piece->object && text_equals(piece->object->name, kind.name)) {
            piece_voice = find_voice(kind.voice_suffix);
            key = kind.text_key;
        }
    }

    char square_key[64];
    // Column 2, row 4 gives 2 * 8 - 4 + 23 = 35. Over the whole board the numbers run from 16, for
    // column 0 of row 7, to 79, for column 7 of row 0.
    std::snprintf(square_key, sizeof(square_key), square_text_key_format.get(),
                  to.column * board_side - to.row + first_square_text);
    const GuestText square_name(square_key);
    std::snprintf(text, sizeof(text), Text{0x201810, "%s %s"}.get(), game_text_find(key).get(),
                  game_text_find(square_name).get());
    caption_line_show(GuestText(text));
}

// For scripts

GUEST_FUNCTION(sub_00062D00, board_puzzle_reset);
void board_puzzle_reset() {
    constexpr f32 latest_start = 5;  // frame
    const Ptr<BoardState> state = board_puzzle_of_level();
    if (!state) {
        return;
    }
    hero_hold_start();
    // Comes before the fill, which overwrites the records of the moves to be silenced.
    board_puzzle_silence_moves(*state);
    std::ranges::fill(state->moves, BoardMove{});
    state->phase = BoardState::selecting;
    state->state = BoardState::playing;
    state->unknown_589 = 0xFF;
    state->result = BoardState::undecided;
    for (BoardPiece& piece : state->pieces) {
        if (piece.object) {
            piece.object->shown = ShownAs::body;
        }
        piece.flags = 0;
        if (piece.stand_model) {
            board_puzzle_play(piece.stand_model, PlayMode::loop, 0);
            // A random frame from 0 to 5 keeps pieces with the same loop out of step. It is set
            // after the loop has been started from its first frame.
            multi_part_model_set_frame(piece.stand_model, static_cast<f32>(random_f32() * latest_start));
        }
    }
    // With -1 the search begins at piece 0. It relies on the flags cleared above; otherwise pieces
    // that moved in the last game would be passed over.
    state->selected_piece = -1;
    board_puzzle_select_next_piece(state);
    board_puzzle_show_board(state);
}

GUEST_FUNCTION(sub_00062DE0, board_puzzle_seat_hero);
void board_puzzle_seat_hero() {
    constexpr auto at_board = HeroState{73};
    const Ptr<BoardState> state = board_puzzle_of_level();
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!state || !hero || !state->pieces[hero_piece].object) {
        return;
    }
    named_object_switch_on(hero);
    // This is a world pose, so it is set before the hero's frame is hung under the board's.
    scene_frame_place(hero->frame, scene_frame_world(state->pieces[hero_piece].object->frame));
    scene_frame_skip_blend(hero->frame);
    scene_frame_change_parent(hero->frame, (*board_object)->frame);
    room_file_object(hero);
    board_puzzle_play(state->hero_seat_model, PlayMode::loop, 0);
    hero->controller.as<HeroController>()->state = at_board;
    hero_hold_start();
}

}  // namespace title
