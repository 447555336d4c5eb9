// What the save machine asks the player, for titles whose own menus are not there to say it.
#pragma once

#include "guest/guest.h"
#include "title/menus/level_save_screen.h"
#include "title/progress/save_manager.h"

namespace title {

/// A message with up to three answers, each with the code that the save machine takes.
struct SaveQuestion {
    struct Answer {
        Ptr<char> key = nullptr;  // of its text; null: there is none
        u32 code = 0;
    };

    SaveState state;
    Ptr<char> message;  // key of its text
    Answer answers[3];
    u32 code_of_extra_button = no_code;  // which the player can press instead

    static constexpr u32 no_code = 0xFFFFFFFF;
};

/// A question in the player's language; null for an answer that there is not.
struct SaveQuestionTexts {
    Ptr<char> message, answers[3];
};
SaveQuestionTexts save_question_texts(const SaveQuestion& question);

// The list of slots
inline constexpr Ptr<char> choose_game_key = Text{0x1FB670, "choose_game"},
                           empty_slot_key = Text{0x1FB654, "empty_slot"};
inline constexpr Ptr<char> game_is_saved_key = Text{0x201954, "game_is_saved"},
                           save_go_on_key = Text{0x1FB84C, "go_on"};

/// Whether the player chooses a slot. Back from a question, the slots are not read again.
constexpr bool save_question_is_list(SaveState state) {
    return state == SaveState::slots_are_read || state == SaveState::slots_are_shown;
}

/// Null in states that ask nothing.
const SaveQuestion* save_question_find(SaveState state);

/// Key of what the machine tells while it works, which the player cannot answer; null when it tells nothing.
Ptr<char> save_notice_find(SaveState state);

u32 save_question_answer_count(const SaveQuestion& question);

}  // namespace title
