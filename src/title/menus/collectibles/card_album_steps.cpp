// The player leafs through his cards and hears about them. With somebody who trades he can give a card that he has
// twice for one that he lacks, and undo that.
#include "title/characters/bystanders/card_screen_lines.h"
#include "title/hero/hurt/health.h"
#include "title/hud/caption_line.h"
#include "title/input/active_pad.h"
#include "title/menus/collectibles/card_album.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/menus/collectibles/collectibles_sounds.h"
#include "title/menus/collectibles/presentation_player.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/menu_input.h"
#include "title/progress/card_award.h"
#include "title/progress/progress_block.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"

namespace title {

void card_album_select(s32 card) {
    *selected_entry = static_cast<s16>(card / cards_on_page);
    *album_slot = static_cast<u8>(card % cards_on_page);
}

namespace {

constexpr s32 cards_in_row = 5, last_page = 10;
constexpr s16 looking = 0, trading = 1;  // modes of the album
constexpr f32 line_pause = 1;            // seconds

s32 selected_card() {
    return *selected_entry * cards_on_page + *album_slot;
}

s16 count_of(s32 card) {
    const auto& counts = player_progress->card_counts;
    return card >= 0 && card < std::ssize(counts) ? counts[card] : 0;
}

constexpr Ptr<f32> card_line_delay{0x331030};  // seconds until the line about the card under the cursor

void show_selected_card() {
    *presentation_step = PresentationStep::waiting;
    *card_line_delay = line_pause;
    *card_line_is_spoken = *second_card_line_is_spoken = false;
    if (count_of(selected_card()) > 0) {
        collectible_picture_show_card(static_cast<s16>(selected_card()));
    }
}

// ---- Leafing and moving the cursor ----

/// Lines about the cards can be cut short, others must be heard to their end. What was being said when the player
/// opened the album goes on after it.
bool others_are_silent() {
    if (speech_is_active() && !speech_is_paused()) {
        if (!*second_card_line_is_spoken) {
            return false;
        }
        speech_fade_out();
    }
    return true;
}

/// Where the cursor goes; null when the player does not move it.
const s32* moved_slot(const MenuInput& input, s32& slot) {
    const bool has_rows = *selected_entry < last_page;
    slot = *album_slot;
    if (input.left) {
        slot -= slot > 0;
    } else if (input.down && has_rows) {
        slot += slot < cards_in_row ? cards_in_row : 0;
    } else if (input.up) {
        slot -= slot >= cards_in_row ? cards_in_row : 0;
    } else if (input.right) {
        slot = has_rows ? std::min(slot + 1, cards_on_page - 1) : 0;
    } else {
        return nullptr;
    }
    return &slot;
}

/// Whether the player leafs or moves the cursor.
bool leaf() {
    const s32 page = *selected_entry;
    const bool forward = presentation_is_pressed(next_page_control) && page < last_page;
    if (forward || (presentation_is_pressed(previous_page_control) && page > 0)) {
        if (others_are_silent()) {
            presentation_leaf(forward);
        }
        return true;
    }
    const MenuInput input = menu_input_read(*active_pad);
    s32 slot = 0;
    if (!moved_slot(input, slot)) {
        return false;
    }
    const bool is_at_end = input.left && *album_slot == 0 && !speech_is_active();  // no card is described again
    if (!is_at_end && others_are_silent()) {
        *album_slot = static_cast<u8>(slot);
        show_selected_card();
    }
    return true;
}

// ---- What is said about a card ----

void speak(u32 (*write_key)(Ptr<char> buffer, s16 card_index)) {
    const GuestLocal<char[256]> buffer;
    const Ptr<char> key = buffer.ptr().as<char>();
    write_key(key, static_cast<s16>(selected_card()));
    speech_speak_without_speaker(key, key);
    caption_line_show(empty_text);
}

/// A moment after the cursor has come to a card its first line is heard, and then its second one.
void tell_about_card() {
    constexpr Number frame_time{0x1FD06C, 0.016666668};
    if (count_of(selected_card()) <= 0) {
        return;
    }
    *card_line_delay = static_cast<f32>(*card_line_delay - frame_time);
    if (!(*card_line_delay <= 0)) {
        return;
    }
    *card_line_delay = 0;
    if (!*card_line_is_spoken) {
        speak(card_label_format_first);
        *card_line_delay = line_pause;
        *card_line_is_spoken = true;
    } else if (!speech_is_active() && !*second_card_line_is_spoken) {
        speak(card_label_format_second);
        *second_card_line_is_spoken = true;
    }
}

// ---- Trading ----

void ask(PresentationStep question) {
    *album_answer_is_yes = false;
    *presentation_step = question;
}

/// Whether the player has answered; until then he changes his mind with left and right.
bool is_answered() {
    const MenuInput input = menu_input_read(*active_pad);
    if (input.left || input.right) {
        *album_answer_is_yes = !*album_answer_is_yes;
        return false;
    }
    if (!presentation_is_pressed(confirm_control)) {
        return false;
    }
    collectibles_sound_play(CollectiblesSound::leave);
    return true;
}

/// The duplicate only goes when the new card has come.
void trade() {
    const s32 given = selected_card(), received = static_cast<s32>(progress_block_pick_missing_card());
    const s16 count_before = count_of(received);
    card_award(static_cast<u32>(received + 1));
    if (count_of(received) <= count_before) {
        collectibles_sound_play(CollectiblesSound::refusal);
        *presentation_step = PresentationStep::waiting;
        return;
    }
    *received_card = static_cast<u32>(received + 1);
    *traded_card = static_cast<u32>(given + 1);
    progress_block_remove_card(*traded_card);
    *trade_is_pending = true;
    card_album_select(received);
    collectible_picture_show_card(static_cast<s16>(received));
    ask(PresentationStep::asking_to_keep);
}

void ask_to_trade() {
    if (!is_answered()) {
        return;
    }
    if (*album_answer_is_yes) {
        trade();
    } else {
        *presentation_step = PresentationStep::waiting;
    }
}

void keep_card() {
    constexpr u32 cards_for_health = 20;
    *trade_is_pending = false;
    *presentation_step = PresentationStep::waiting;
    if (!progress_block_has_duplicate_card()) {
        *album_mode = looking;
        *presentation_step = PresentationStep::closing;
        collectibles_screen_close();
    }
    if (progress_block_count_cards() % cards_for_health == 0) {
        hero_health_raise_maximum();
    }
    card_screen_line_watch_start();
}

void ask_to_keep() {
    if (!is_answered()) {
        return;
    }
    if (*album_answer_is_yes) {
        keep_card();
    } else {
        card_trade_refuse();
        *presentation_step = PresentationStep::waiting;
    }
}

// ---- The steps ----

void read_buttons() {
    if (leaf()) {
        return;
    }
    if (*album_mode == looking) {
        if (!presentation_leave_when_asked()) {
            tell_about_card();
        }
    } else if (*album_mode == trading) {
        if (presentation_is_pressed(confirm_control) && count_of(selected_card()) > 1) {
            collectibles_sound_play(CollectiblesSound::leave);
            ask(PresentationStep::asking_to_trade);
        } else if (presentation_is_pressed(extra_menu_control)) {
            *presentation_step = PresentationStep::closing;
        }
    }
}

void end() {
    presentation_scene_end_cards();
    if (*album_mode == trading) {
        collectibles_screen_close();
    }
}

}  // namespace

bool card_trade_undo() {
    if (!std::exchange(*trade_is_pending, false)) {
        return false;
    }
    progress_block_remove_card(*received_card);
    card_award_unhooked(*traded_card);
    return true;
}

void card_trade_refuse() {
    if (card_trade_undo()) {
        caption_line_show(card_screen_line_pick_remark());
        card_screen_line_watch_start();
    }
}

GUEST_FUNCTION(sub_00042230, card_album_update);
void card_album_update() {
    switch (*presentation_step) {
        case PresentationStep::asking_to_trade:
            return ask_to_trade();
        case PresentationStep::asking_to_keep:
            return ask_to_keep();
        default:
            return presentation_run({
                .show =
                    [] {
                        presentation_camera_place(open_presentation_distance);
                        show_selected_card();
                    },
                .read = read_buttons,
                .turn = [](s16 direction) { *selected_entry = static_cast<s16>(*selected_entry + direction); },
                .end = end,
            });
    }
}

}  // namespace title
