// A presentation opens like a book: the cover opens while the camera comes nearer, then the leaves turn.
#include "title/menus/collectibles/presentation_player.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/files/resource_loader.h"
#include "title/hud/caption_line.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/collectibles/card_album.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_sounds.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/progress/progress_block.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr f32 camera_step = 4;  // in a frame

/// A model whose files are missing is never ready, and the player could not leave the screen.
bool has_files(Ptr<MultiPartModel> model) {
    // The callers take false as nothing to wait for: presentation_open goes on at once, play does
    // nothing and is_playing answers no.
    return model && model->part_count;
}

void play(Ptr<MultiPartModel> model, u32 last_frame) {
    constexpr f32 frames_a_second = 24;
    if (has_files(model)) {
        multi_part_model_play(model, PlayMode::once, 0, last_frame, frames_a_second, 0);
    }
}

bool is_playing(Ptr<MultiPartModel> model) {
    return has_files(model) && multi_part_model_is_playing(model) != PlayMode::stopped;
}

// A model has no frame if it was not created, as when the scene is built without a name for the
// first one.
void show(const PresentationModel& model, bool visible) {
    if (model.frame) {
        scene_frame_set_visible(model.frame, visible);
    }
}

Ptr<MultiPartModel> leaf(bool forward) {
    return forward ? second_presentation_model->forward_animation : second_presentation_model->backward_animation;
}

}  // namespace

bool presentation_is_pressed(Ptr<PadControl> control) {
    return pad_control(control).press;
}

// Waits only for the opening animation of the first model. The caller leaves the step on true, so
// animation and sound start once.
bool presentation_open() {
    const Ptr<MultiPartModel> opening = first_presentation_model->forward_animation;
    if (has_files(opening) && !multi_part_model_is_ready(opening)) {
        return false;
    }
    show(*first_presentation_model, true);
    play(opening, last_animation_frame);
    collectibles_sound_play(CollectiblesSound::open);
    return true;
}

// Changes only z, and in all of the camera's world matrices, so that none keeps the old distance.
void presentation_camera_place(f64 distance) {
    if (const Ptr<CameraNode> camera = *presentation_camera) {
        for (Mat4& world : camera->worlds) {
            world.translation().z = static_cast<f32>(distance);
        }
    }
}

// The distance grows here, so the open one is the larger. From 6 below the end, two calls move the
// camera, and later ones wait for the cover.
bool presentation_camera_come() {
    f32& distance = *presentation_camera_distance;
    const f32 end = static_cast<f32>(open_presentation_distance);
    if (distance < end) {
        distance += camera_step;
        presentation_camera_place(distance);
        // The camera is already placed; the clamp sets the value from which presentation_camera_go
        // starts back.
        distance = std::min(distance, end);
        return false;
    }
    // The camera may arrive before the cover has stopped. The leaf stays hidden until both are
    // done, or it would show inside a cover still moving.
    if (is_playing(first_presentation_model->forward_animation)) {
        return false;
    }
    show(*second_presentation_model, true);
    return true;
}

// Hides the leaf at once, before the cover moves over it. The closing animation stops at frame 25,
// about a second at 24 frames a second, and nothing waits for it: presentation_camera_go looks
// only at the distance.
void presentation_close() {
    constexpr u32 last_closing_frame = 25;
    collectibles_sound_play(CollectiblesSound::leave);
    show(*second_presentation_model, false);
    play(first_presentation_model->backward_animation, last_closing_frame);
}

// Answers true only on the call after the last move: from 6 above the end, two calls move the
// camera and the third one returns true.
bool presentation_camera_go() {
    f32& distance = *presentation_camera_distance;
    const f32 end = static_cast<f32>(closed_presentation_distance);
    if (!(distance > end)) {
        return true;
    }
    distance -= camera_step;
    presentation_camera_place(distance);
    distance = std::max(distance, end);
    return false;
}

void presentation_turn_page(bool forward) {
    play(leaf(forward), last_animation_frame);
}

// Also true when the leaf's files are missing, so a turn without an animation ends on the next
// frame.
bool presentation_page_is_turned(bool forward) {
    return !is_playing(leaf(forward));
}

// ---- Six pages with large pictures ----

constexpr u16 grid_page_count = 6;

GUEST_FUNCTION(sub_00033D60, presentation_player_show_grid_picture);
void presentation_player_show_grid_picture(u16 page) {
    // A negative page that was cast to u16 becomes large and is refused here too: -1 arrives as
    // 65535.
    if (page < grid_page_count) {
        resource_drop_demand_later(*grid_picture);
        *grid_picture = grid_pictures[page].picture;
        resource_demand(*grid_picture);
    }
}

GUEST_FUNCTION(sub_00033DB0, presentation_player_end_grid);
void presentation_player_end_grid() {
    resource_drop_demand_later(*grid_picture);
    *grid_picture = nullptr;
    *collectibles_state = CollectiblesState::inventory;
}

namespace {

// Only starts the leaf. The page number stays the old one until presentation_player_step_grid sees
// the leaf stop. The sound is left to the caller, and a script's turn has none.
void turn_grid(bool forward) {
    *grid_step = forward ? GridStep::turning_on : GridStep::turning_back;
    presentation_turn_page(forward);
}

void read_grid_buttons() {
    const s16 last_page = player_progress->has_extended_pages == 1 ? 5 : 2;
    // Stands before the leave button, so a busy presentation can be neither turned nor left.
    if (*presentation_is_busy) {
        return;
    }
    if (presentation_is_pressed(action_control)) {
        *grid_step = GridStep::closing;
        presentation_close();
        return;
    }
    // Forward wins if both buttons are pressed, except on the last page, where it is false and the
    // back button counts.
    const bool forward = presentation_is_pressed(next_page_control) && *grid_page < last_page;
    if (forward || (presentation_is_pressed(previous_page_control) && *grid_page > 0)) {
        collectibles_sound_play(CollectiblesSound::page_turn);
        turn_grid(forward);
    }
}

// Ends both the camera's way in and a page turn, since it also sets the step to waiting.
void show_grid_page(s32 page) {
    *grid_page = static_cast<s16>(page);
    presentation_player_show_grid_picture(static_cast<u16>(page));
    *grid_step = GridStep::waiting;
}

}  // namespace

GUEST_FUNCTION(sub_00033DE0, presentation_player_step_grid);
void presentation_player_step_grid() {
    switch (const GridStep step = *grid_step) {
        case GridStep::opening:
            if (presentation_open()) {
                *grid_step = GridStep::camera_coming;
            }
            break;
        case GridStep::camera_coming:
            if (presentation_camera_come()) {
                show_grid_page(*grid_page);
            }
            break;
        case GridStep::waiting:
            read_grid_buttons();
            break;
        case GridStep::turning_on:
        case GridStep::turning_back: {
            const bool forward = step == GridStep::turning_on;
            if (presentation_page_is_turned(forward)) {
                // The buttons checked the range when the turn began; page 2 becomes 3 or 1 here.
                show_grid_page(*grid_page + (forward ? 1 : -1));
            }
            break;
        }
        case GridStep::closing:
            if (presentation_camera_go()) {
                presentation_player_end_grid();
            }
            break;
    }
}

// ---- The other presentations: they differ in what they show, read and give back ----

void presentation_run(const Presentation& presentation) {
    switch (const PresentationStep step = *presentation_step) {
        case PresentationStep::opening:
            if (presentation_open()) {
                *presentation_step = PresentationStep::camera_coming;
            }
            break;
        case PresentationStep::camera_coming:
            if (presentation_camera_come()) {
                // Runs before the step becomes waiting, so `read` does not run before the first
                // `show`.
                presentation.show();
                *presentation_step = PresentationStep::waiting;
            }
            break;
        case PresentationStep::waiting:
            presentation.read();
            break;
        case PresentationStep::turning_on:
        case PresentationStep::turning_back: {
            const bool forward = step == PresentationStep::turning_on;
            // A presentation without `turn` has no pages and must not enter the turning steps,
            // because it would stay in them.
            if (presentation.turn && presentation_page_is_turned(forward)) {
                // `turn` changes the selection that `show` then displays, so the order matters.
                presentation.turn(forward ? 1 : -1);
                presentation.show();
                *presentation_step = PresentationStep::waiting;
            }
            break;
        }
        case PresentationStep::closing:
            if (presentation_camera_go()) {
                // The step stays at closing, so `end` has to take the screen out of this
                // presentation, or it would run again on the next frame.
                presentation.end();
            }
            break;
        default:
            break;
    }
}

// True tells the caller to read no more buttons in this frame, since a page turn would overwrite
// the closing step.
bool presentation_leave_when_asked() {
    if (!presentation_is_pressed(action_control)) {
        return false;
    }
    *presentation_step = PresentationStep::closing;
    presentation_close();
    return true;
}

// Plays no sound: presentation_leaf and the award buttons play it before the turn, the marked
// presentation after it.
void presentation_turn(bool forward) {
    *presentation_step = forward ? PresentationStep::turning_on : PresentationStep::turning_back;
    presentation_turn_page(forward);
}

void presentation_leaf(bool forward) {
    collectibles_sound_play(CollectiblesSound::page_turn);
    presentation_turn(forward);
    *album_slot = 0;
}

namespace {

// Marked entries

constexpr s32 marked_entry_count = 13;

void show_marked_entry() {
    collectible_picture_show_entry(static_cast<u32>(*selected_entry));
}

// Turns are started only inside 0 to 12, so turn_marked_entry can add the direction without a
// check.
void read_marked_buttons() {
    if (presentation_leave_when_asked()) {
        return;
    }
    if (presentation_is_pressed(next_page_control) && *selected_entry < marked_entry_count - 1) {
        presentation_turn(true);
    } else if (presentation_is_pressed(previous_page_control) && *selected_entry > 0) {
        presentation_turn(false);
        *album_slot = 0;
    }
}

void turn_marked_entry(s16 direction) {
    collectibles_sound_play(CollectiblesSound::page_turn);
    *selected_entry = static_cast<s16>(*selected_entry + direction);
}

// Newly awarded cards

void hold_camera() {
    presentation_camera_place(open_presentation_distance);
}

// Clearing the flags lets read_award_buttons speak about the card that has just come up, once for
// each showing.
void show_awarded_card() {
    hold_camera();
    *card_line_is_spoken = *second_card_line_is_spoken = false;
}

// Ignores the direction, as award pages only turn forward. The position wraps round the five
// places: after 4 comes 0.
void turn_to_awarded_card(s16) {
    *awarded_card_position = (*awarded_card_position + 1) % awarded_cards.size();
    const s32 card = awarded_cards[*awarded_card_position];
    card_album_select(card);
    collectible_picture_show_card(static_cast<s16>(card));
}

// Sets the flag at the end, without which read_award_buttons would start the line anew in every
// frame.
void speak_about_card(s32 card) {
    const GuestLocal<char[256]> key;
    const Ptr<char> text = key.ptr().as<char>();
    card_label_format_first(text, static_cast<s16>(card));
    speech_speak_without_speaker(text, text);
    caption_line_show(empty_text);
    *card_line_is_spoken = true;
}

void read_award_buttons() {
    // While album_mode is set, even the leave button is ignored.
    if (*album_mode || presentation_leave_when_asked()) {
        return;
    }
    if (presentation_is_pressed(next_page_control)) {
        collectibles_sound_play(CollectiblesSound::page_turn);
        presentation_turn(true);
        // Returns so that no speech begins for a card whose page is turning away.
        return;
    }
    const s32 card = awarded_cards[*awarded_card_position];
    if (!*card_line_is_spoken && progress_block_is_card_owned(static_cast<u32>(card))) {
        speak_about_card(card);
    }
}

// Drops the bool of presentation_scene_end_cards, because Presentation::end returns nothing.
void end_award() {
    presentation_scene_end_cards();
}

void step_award() {
    presentation_run({show_awarded_card, read_award_buttons, turn_to_awarded_card, end_award});
}
GUEST_SUBSTITUTE(sub_000395F0, step_award);

}  // namespace

GUEST_FUNCTION(sub_0003A2F0, presentation_player_step_marked);
void presentation_player_step_marked() {
    presentation_run({show_marked_entry, read_marked_buttons, turn_marked_entry, collectible_picture_end_marked});
}

GUEST_FUNCTION(sub_0003AC30, presentation_player_step_item_detail);
void presentation_player_step_item_detail() {
    // Without a `turn`, only the leave button is read, so the turning steps are not reached from
    // here.
    presentation_run(
        {hold_camera, [] { presentation_leave_when_asked(); }, nullptr, collectible_picture_end_item_detail});
}

// ---- Scripts choose what is shown ----

static void show_album_page(s32 page) {
    // Selects the page's first card even if the player has none of it, but asks for its picture
    // only when the count is above 0.
    const s32 first_card = page * cards_on_page;
    card_album_select(first_card);
    if (player_progress->card_counts[first_card] > 0) {
        collectible_picture_show_card(static_cast<s16>(first_card));
    }
}

// Only a neighbouring page is leafed to. From page 2, pages 1 and 3 turn the leaf, while 5, or 2
// itself, is shown at once.
static void leaf_to_grid_page(s32 page) {
    if (page == *grid_page + 1 || page == *grid_page - 1) {
        turn_grid(page > *grid_page);
    } else {
        show_grid_page(page);
    }
}

GUEST_FUNCTION(sub_00037B80, presentation_player_show_entry);
void presentation_player_show_entry(s32 entry) {
    constexpr s32 album_page_count = 11, spell_count = 6;
    // Refuses negative entries as well as those past the end; a refused entry changes nothing.
    const auto is_below = [&](s32 count) { return entry >= 0 && entry < count; };
    switch (*collectibles_state) {
        case CollectiblesState::card_album:
            if (is_below(album_page_count)) {
                show_album_page(entry);
            }
            break;
        case CollectiblesState::marked:
            if (is_below(marked_entry_count)) {
                *selected_entry = static_cast<s16>(entry);
                show_marked_entry();
            }
            break;
        case CollectiblesState::grid:
            if (is_below(grid_page_count)) {
                leaf_to_grid_page(entry);
            }
            break;
        case CollectiblesState::spell_book:
            if (is_below(spell_count)) {
                *selected_entry = static_cast<s16>(entry);
            }
            break;
        default:
            break;
    }
}

}  // namespace title
