// What the save machine asks the player, for titles whose own menus are not there to say it.
#pragma once

#include "guest/guest.h"
#include "title/progress/save_manager.h"

namespace title {

/// A message with up to three answers, each with the code that the save machine takes.
struct SaveQuestion {
    struct Answer {
        const char* key = nullptr;  // of its text; null: there is none
        u32 code = 0;
    };

    SaveState state;
    const char* message;  // key of its text
    Answer answers[3];
    u32 code_of_extra_button = no_code;  // which the player can press instead

    static constexpr u32 no_code = 0xFFFFFFFF;
};

/// Whether the player chooses a slot. Back from a question, the slots are not read again.
constexpr bool save_question_is_list(SaveState state) {
    return state == SaveStates::slots_are_read || state == SaveStates::slots_are_shown;
}

/// Null in states that ask nothing.
const SaveQuestion* save_question_find(SaveState state);

/// Key of what the machine tells while it works, which the player cannot answer; null when it tells nothing.
const char* save_notice_find(SaveState state);

u32 save_question_answer_count(const SaveQuestion& question);

}  // namespace title
