// Nothing is deleted or written over without a question, and what takes time is told.
#include "title/menus/save_questions.h"

#include "title/progress/save_manager.h"

#include <algorithm>

namespace title {

constexpr SaveQuestion questions[] = {
    {SaveStates::slot_is_empty, "slot_is_empty", {{"go_on", 3}}},
    {SaveStates::slot_is_chosen, "load_this_game", {{"load", 4}, {"delete", 5}, {"back", 1}}},
    {SaveStates::deletion_is_wanted, "delete_this_game", {{"yes", 3}, {"no", 1}}},
    {SaveStates::deleted, "game_is_deleted", {{"go_on", 3}}},
    {SaveStates::failed, "save_failed", {{"go_on", 3}}},
    {SaveStates::device_is_full, "disk_is_full", {{"go_on", 1}}},
    {SaveStates::used_slot_is_chosen_in_level, "replace_this_game", {{"yes", 0}, {"no", 1}}},
    {SaveStates::slot_0_is_damaged, "slot_damaged", {{"delete", 5}, {"back", 1}}, 5},
};

const SaveQuestion* save_question_find(SaveState state) {
    const bool is_damaged = state >= SaveStates::slot_0_is_damaged && state <= SaveStates::slot_2_is_damaged;
    const auto* const found =
        std::ranges::find(questions, is_damaged ? SaveStates::slot_0_is_damaged : state, &SaveQuestion::state);
    return found == std::end(questions) ? nullptr : found;
}

const char* save_notice_find(SaveState state) {
    switch (state) {
        case SaveStates::reading_slots:
            return "reading_slots";
        case SaveStates::loading_slot:
            return "loading_game";
        case SaveStates::saving_slot:
            return "saving_game";
        case SaveStates::deleting_slot:
            return "deleting_game";
        default:
            return nullptr;
    }
}

u32 save_question_answer_count(const SaveQuestion& question) {
    return static_cast<u32>(std::ranges::count_if(question.answers, [](const auto& answer) { return answer.key; }));
}

}  // namespace title
