// The page follows the save machine: it shows what the state asks, and passes the player's answer on.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/menus/saved_games_page.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/choice_panel.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_rows.h"
#include "title/menus/frontend_state.h"
#include "title/menus/menu_input.h"
#include "title/menus/question_box.h"
#include "title/menus/save_questions.h"
#include "title/menus/sparkle_field.h"
#include "title/progress/save_machine.h"
#include "title/progress/save_manager.h"
#include "title/progress/save_prompt_answer.h"
#include "title/progress/save_record.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/text/text_state.h"

namespace title {

// Connects the save machine with the front end's pages. An input call first advances the machine
// and then, by its state, starts the loaded game, moves the cursor in the slot list, or moves it
// among the answers of a question. What the player confirms returns to the machine as a picked
// slot or an answer code. Drawing reads the state without advancing it and splits it the same way,
// with notices for states in which the machine works. Both sides share the cursors save_slot_row
// and prompt_choice.
GUEST_REGISTERS(sub_0001D5E0, saved_games_page_draw_prompt, EDX, ECX);
void saved_games_page_draw_prompt(Ptr<char> option_1, Ptr<char> option_2, Ptr<char> message, Ptr<char> option_0) {
    choice_panel_draw(message, option_0, option_1, option_2, *prompt_choice, ChoicePanelFlag::has_box,
                      prompt_normal_colour.as<PanelColour>(), prompt_highlight_colour.as<PanelColour>());
}

// ---- The page of a title whose own code for it is not there ----

namespace {

constexpr s32 slot_count = 3;

// An empty time text marks a slot without a game.
bool is_used(s32 slot) {
    return (*save_slots)[slot].time_text[0] != 0;
}

/// Whoever confirms gets what he sees highlighted, even if his thumb slips.
s32 step_of(const MenuInput& input) {
    // Down gives 1, up gives -1, and both together cancel out.
    return input.confirm ? 0 : input.down - input.up;
}

void leave() {
    frontend_page_play_sound(MenuSound::back);
    frontend_page_change(*first_frontend_page);
}

void read_slot_choice(const MenuInput& input) {
    // Until the manager has run there is no list to choose from, so even back is ignored.
    if (!*save_manager_was_run) {
        return;
    }
    // The cursor stops at the ends: from row 2, down gives 3, which is cut back to 2.
    const s32 row = std::clamp(*save_slot_row + step_of(input), 0, slot_count - 1);
    // Stores the new row and compares it with the old one, so a press against the end makes no
    // sound.
    if (std::exchange(*save_slot_row, row) != row) {
        frontend_page_play_sound(MenuSound::move);
    }
    if (input.confirm) {
        frontend_page_play_sound(MenuSound::confirm);
        // Damage is tested as well because a damaged slot need not have a time text. It must still
        // reach the question about damaged games, not count as empty.
        if (save_slot_statuses[row] == save_is_damaged || is_used(row)) {
            save_manager_pick_slot(static_cast<u32>(row));
        } else {
            constexpr u32 empty_slot = 3;
            save_prompt_answer(empty_slot);
        }
    } else if (input.back) {
        leave();
    }
}

bool presses_extra_button() {
    return *frontend_pad && (*frontend_pad)->controls[*extra_menu_control].press;
}

void read_answer(const SaveQuestion& question, const MenuInput& input) {
    // Every question in the table has at least one answer. With none, last would be -1 and the
    // clamp below would have its limits the wrong way round.
    const s32 last = static_cast<s32>(save_question_answer_count(question)) - 1;
    // The stored choice may lie beyond this question's answers. Cutting it first keeps that
    // correction from sounding like a move.
    const s32 before = std::min(static_cast<s32>(*prompt_choice), last);
    const s32 choice = std::clamp(before + step_of(input), 0, last);
    *prompt_choice = static_cast<u32>(choice);
    if (choice != before) {
        frontend_page_play_sound(MenuSound::move);
    }
    if (input.confirm) {
        // With several answers the last one is back or no. A single answer is index 0 and last at
        // once, but it goes on, so it gets the confirm sound.
        const bool leads_back = last > 0 && choice == last;
        frontend_page_play_sound(leads_back ? MenuSound::back : MenuSound::confirm);
        // For a chosen slot, choice 1 is delete and sends code 5.
        save_prompt_answer(question.answers[choice].code);
    } else if (question.code_of_extra_button != SaveQuestion::no_code && presses_extra_button()) {
        // Sent whatever answer is highlighted, but only when confirm was not pressed in the same
        // frame.
        save_prompt_answer(question.code_of_extra_button);
    } else if (input.back && question.state == SaveState::failed) {  // trying again may fail for ever
        leave();
    }
}

/// The level in which the game was saved begins.
void begin_loaded_game() {
    const u32 level = player_progress->level;
    *resumed_save_point = player_progress->save_point;
    // The day levels have to be consecutive: day_2 gives 2 below. A level outside them starts with
    // 0.
    const bool is_level = level >= Level::day_0 && level <= Level::day_6;
    frontend_page_leave(is_level ? static_cast<s32>(level - Level::day_0) : 0);
}

/// Save_state in the last frame; a change puts the cursor on the first answer.
constexpr Ptr<s32> last_save_state{0x211584};

void read_input() {
    // The machine is not advanced during a fade either, so its state cannot change before the
    // player can see it.
    if (*frontend_fades_in || *frontend_fades_out) {
        return;
    }
    // Runs before the pad is read, so a press answers the state that is now current.
    const SaveState state = static_cast<SaveState>(save_machine_update());
    // The cursor is reset before read_answer runs, so confirm in the first frame of a new question
    // takes answer 0.
    if (std::exchange(*last_save_state, static_cast<s32>(state)) != static_cast<s32>(state)) {
        *prompt_choice = 0;
    }
    const MenuInput input = menu_input_read(*frontend_pad);
    if (state == SaveState::loaded) {
        begin_loaded_game();
    } else if (save_question_is_list(state)) {
        read_slot_choice(input);
    } else if (const SaveQuestion* const question = save_question_find(state)) {
        read_answer(*question, input);
    }
}
GUEST_SUBSTITUTE(sub_0001DF80, read_input);

void draw_slots() {
    constexpr f32 number_x = 80, date_x = 130, share_x = 560, first_y = 170, spacing = 70;
    text_set_scale(1.3f);
    frontend_text_draw(frontend_text(choose_game_key.get()), TextAlignment::centred, 320, 80);
    for (s32 slot = 0; slot < slot_count; ++slot) {
        const SaveRecord& game = (*save_slots)[slot];
        // The slots stand at 170, 240 and 310.
        const f32 y = first_y + spacing * static_cast<f32>(slot);
        frontend_row_draw(std::to_string(slot + 1), slot, *save_slot_row, number_x, y, 1.2f);
        text_set_scale(1);
        if (!is_used(slot)) {
            frontend_text_draw(frontend_text(empty_slot_key.get()), TextAlignment::left, date_x, y);
            continue;
        }
        frontend_text_draw(save_record_date(game), TextAlignment::left, date_x, y);
        frontend_text_draw(save_record_share(game), TextAlignment::right, share_x, y);
    }
    frontend_row_draw_label();
    frontend_row_draw_value();
}

void draw_question(const SaveQuestion& question) {
    const SaveQuestionTexts texts = save_question_texts(question);
    // The prompt takes answers 1 and 2 first, then the message, and answer 0 last.
    saved_games_page_draw_prompt(texts.answers[1], texts.answers[2], texts.message, texts.answers[0]);
}

/// What the machine does while the player waits.
void draw_notice(Ptr<char> key) {
    text_set_scale(1);
    frontend_text_draw(frontend_text(key.get()), TextAlignment::centred, 320, 80);
}

void draw_page() {
    sparkle_field_update();
    sparkle_field_draw();
    text_set_shadow(0, 0);
    text_set_colour(1, 0.84f, 0.32f, 1);
    text_reset_material();
    // A state that is no list, question or notice, such as loaded, shows just the sparkles.
    const SaveState state = *save_state;
    if (save_question_is_list(state)) {
        draw_slots();
    } else if (const SaveQuestion* const question = save_question_find(state)) {
        draw_question(*question);
    } else if (const Ptr<char> notice = save_notice_find(state)) {
        draw_notice(notice);
    }
    text_use_whole_screen();
}
GUEST_SUBSTITUTE(sub_000213C0, draw_page);

}  // namespace

}  // namespace title
