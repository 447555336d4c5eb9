// The save screen follows the save machine: it shows what the machine asks, and passes the player's answer on.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/menus/level_save_screen.h"

#include <algorithm>
#include <string>
#include <utility>

#include "guest/substitute.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/files/resource_cache.h"
#include "title/hud/held_picture.h"
#include "title/levels/level_record.h"
#include "title/menus/choice_panel.h"
#include "title/menus/frontend_rows.h"
#include "title/menus/menu_input.h"
#include "title/menus/pause_menu.h"
#include "title/menus/save_questions.h"
#include "title/progress/save_machine.h"
#include "title/progress/save_manager.h"
#include "title/progress/save_prompt_answer.h"
#include "title/progress/save_record.h"
#include "title/system/game_state.h"
#include "title/text/text_state.h"

namespace title {

constexpr Ptr<LevelSaveState> level_save_state{0x331124};
constexpr Ptr<s32> level_save_choice{0x211EF8};         // highlighted answer, -1: none
constexpr Ptr<f32> level_save_scale{0x331138};          // 1 once the screen was opened
constexpr Ptr<s32> level_save_reserved_word{0x331134};  // -1 once the screen was opened, nobody reads it

GUEST_FUNCTION(sub_00046580, level_save_screen_open);
void level_save_screen_open() {
    game_state_set(GameState::level_save);
    *level_save_state = LevelSaveState::opened;
    *level_save_choice = 0;
    *level_save_scale = 1;
    *level_save_reserved_word = -1;
}

constexpr Ptr<Ptr<ResourceRecord>> level_save_picture{0x331140};
constexpr Ptr<Ptr<TextureRecord>> level_save_texture{0x331110};

GUEST_FUNCTION(sub_00046530, level_save_screen_release);
void level_save_screen_release() {
    const Ptr<ResourceRecord> picture = *level_save_picture;
    if (picture && *level_save_texture) {
        --picture->fetch_count;
    }
    resource_release(picture);
    *level_save_picture = nullptr;
    *level_save_texture = nullptr;
}

GUEST_FUNCTION(sub_000465C0, level_save_screen_finished);
bool level_save_screen_finished() {
    constexpr u32 finished = 18;  // no step leads there: the screen returns to the pause menu by itself
    if (*level_save_state != finished) {
        return false;
    }
    *level_save_state = LevelSaveState::opened;
    return true;
}

GUEST_FUNCTION(sub_00047D90, level_save_screen_update);
void level_save_screen_update() {
    level_save_screen_input_step();
}

GUEST_FUNCTION(sub_00047DA0, level_save_screen_draw);
void level_save_screen_draw() {
    level_save_screen_draw_step();
}

constexpr Ptr<const PanelColour> level_save_normal_colour{0x211F0C};     // of the other answers
constexpr Ptr<const PanelColour> level_save_highlight_colour{0x211EFC};  // of the chosen answer

GUEST_FUNCTION(sub_00046550, level_save_screen_draw_choices);
void level_save_screen_draw_choices(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2) {
    choice_panel_draw(title, option_0, option_1, option_2, static_cast<u32>(*level_save_choice),
                      ChoicePanelFlag::has_box | ChoicePanelFlag::is_compact,
                      level_save_normal_colour.as<PanelColour>(), level_save_highlight_colour.as<PanelColour>());
}

// ---- The steps of a title whose own code for them is not there ----

namespace {

constexpr s32 slot_count = 3, nothing_chosen = -1;

bool is_used(s32 slot) {
    return (*save_slots)[slot].time_text[0] != 0;
}

void close() {
    pause_menu_play_sound(PauseSound::close);
    *level_save_state = LevelSaveState::closing;
}

/// Whoever confirms gets the answer that he sees highlighted, even if his thumb slips.
void move_choice(const MenuInput& input, s32 count) {
    const s32 step = input.confirm ? 0 : input.down - input.up;
    const s32 choice = std::clamp(*level_save_choice + step, 0, count - 1);
    if (std::exchange(*level_save_choice, choice) != choice) {
        pause_menu_play_sound(PauseSound::move);
    }
}

constexpr Ptr<s32> level_save_slot{0x331114};  // slot of the game in play when the save begins; -1: none

/// Only a game in another slot is worth a question before it is written over.
void choose_slot(const MenuInput& input) {
    move_choice(input, slot_count);
    const s32 slot = *level_save_choice;
    if (input.back) {
        close();
    } else if (input.confirm) {
        pause_menu_play_sound(PauseSound::confirm);
        save_manager_pick_slot_in_level(static_cast<u32>(slot), !is_used(slot) || slot == *level_save_slot);
    }
}

void answer_question(const SaveQuestion& question, const MenuInput& input) {
    const s32 count = static_cast<s32>(save_question_answer_count(question));
    move_choice(input, count);
    if (input.back && question.state == SaveState::failed) {  // trying again may fail for ever
        close();
    } else if (input.confirm || input.back) {  // the last answer leads back
        pause_menu_play_sound(input.confirm ? PauseSound::confirm : PauseSound::close);
        save_prompt_answer(question.answers[input.confirm ? *level_save_choice : count - 1].code);
    }
}

constexpr Ptr<s32> level_save_input_state{0x211F1C};  // save_state in the last input step

void follow_save_machine() {
    const SaveState state = static_cast<SaveState>(save_machine_update());
    if (std::exchange(*level_save_input_state, static_cast<s32>(state)) != static_cast<s32>(state) ||
        *level_save_choice == nothing_chosen) {
        *level_save_choice = save_question_is_list(state) ? std::max(*level_save_slot, 0) : 0;
    }
    const MenuInput input = menu_input_read(*active_pad);
    if (save_question_is_list(state)) {
        choose_slot(input);
    } else if (const SaveQuestion* const question = save_question_find(state)) {
        answer_question(*question, input);
    } else if (state == SaveState::saved && (input.confirm || input.back)) {
        close();
    }
}

void update() {
    switch (*level_save_state) {
        case LevelSaveState::opened:
            *level_save_state = LevelSaveState::requesting;
            return;
        case LevelSaveState::requesting:
            level_record_store_current();
            save_manager_request_save();
            *level_save_state = LevelSaveState::saving;
            save_machine_update(false);
            *level_save_slot = *current_save_slot;
            return;
        case LevelSaveState::saving:
            return follow_save_machine();
        case LevelSaveState::closing:
            *save_state = SaveState::start;
            *save_device = -1;
            *save_is_requested = 0;
            game_state_restore();
            game_state_set(GameState::paused);
            return;
    }
}

/// Each platform has a picture of its own, but only the game's own code tells which.
void load() {
    held_picture_load(Text{0x201914, "hud\\inventory16.tga"}, level_save_picture, level_save_texture);
}

void draw_slots() {
    constexpr Vec4 plain{0.2f, 0.64f, 0.99f, 0.95f};
    constexpr f32 number_x = 90, game_x = 130, share_x = 550, first_y = 190, spacing = 60;
    text_set_colour(1, 1, 1, 1);
    frontend_text_draw(frontend_text(choose_game_key.get()), TextAlignment::centred, 320, 110);
    for (s32 slot = 0; slot < slot_count; ++slot) {
        const Vec4 colour = slot == *level_save_choice ? white : plain;
        text_set_colour(colour.x, colour.y, colour.z, colour.w);
        const f32 y = first_y + spacing * static_cast<f32>(slot);
        const SaveRecord& game = (*save_slots)[slot];
        frontend_text_draw(std::to_string(slot + 1), TextAlignment::left, number_x, y);
        if (is_used(slot)) {
            frontend_text_draw(save_record_date(game), TextAlignment::left, game_x, y);
            frontend_text_draw(save_record_share(game), TextAlignment::right, share_x, y);
        } else {
            frontend_text_draw(frontend_text(empty_slot_key.get()), TextAlignment::left, game_x, y);
        }
    }
}

void draw_question(const SaveQuestion& question) {
    const SaveQuestionTexts texts = save_question_texts(question);
    level_save_screen_draw_choices(texts.message, texts.answers[0], texts.answers[1], texts.answers[2]);
}

/// Save_state in the last draw step; nothing is highlighted in the frame in which it changes.
constexpr Ptr<s32> level_save_drawn_state{0x211F20};

void draw() {
    constexpr SaveQuestion end{SaveState::saved, game_is_saved_key, {{save_go_on_key, 0}}};
    constexpr Vec4 shade{0, 0, 0, 0.5f};
    render_reset_draw_state();
    text_use_whole_screen();
    text_reset_material();
    text_set_scale(1);

    // The choice may still be that of the state before.
    const s32 state = static_cast<s32>(*save_state), choice = *level_save_choice;
    if (std::exchange(*level_save_drawn_state, state) != state) {
        *level_save_choice = nothing_chosen;
    }
    const auto draw_box = [&] { screen_colour_draw(60, 64, 580, 440, shade); };
    if (save_question_is_list(*save_state)) {
        draw_box();
        draw_slots();
    } else if (const Ptr<char> notice = save_notice_find(*save_state)) {
        draw_box();
        text_set_colour(1, 1, 1, 1);
        frontend_text_draw(frontend_text(notice.get()), TextAlignment::centred, 320, 240);
    } else if (*save_state == SaveState::saved) {
        draw_question(end);
    } else if (const SaveQuestion* const question = save_question_find(*save_state)) {
        draw_question(*question);
    } else {
        draw_box();  // the first notice comes into it
    }
    if (*level_save_texture) {
        screen_picture_draw(*level_save_texture, 76, 80, 124, 128);
    }
    *level_save_choice = choice;
}

}  // namespace

GUEST_SUBSTITUTE(sub_000464A0, load);
GUEST_SUBSTITUTE(sub_000465E0, update);
GUEST_SUBSTITUTE(sub_00046D30, draw);

}  // namespace title
