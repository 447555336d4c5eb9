// The questions before a saved game is deleted or written over, and the notices while something takes time.
#include "title/menus/save_questions.h"

#include <algorithm>

#include "title/menus/level_save_screen.h"
#include "title/progress/save_manager.h"
#include "title/text/game_text.h"

namespace title {

// Which of the game's texts says what, only its own code knows, but for "yes", "no", "back" and the damaged game.
constexpr Ptr<char> slot_is_empty = Text{0x1FB8C4, "slot_is_empty"}, load_this_game = Text{0x1FB81C, "load_this_game"},
                    delete_this_game = Text{0x1FB808, "delete_this_game"},
                    game_is_deleted = Text{0x1FB7D0, "game_is_deleted"}, saving_failed = Text{0x2019AC, "save_failed"},
                    disk_is_full = Text{0x1FB73C, "disk_is_full"},
                    replace_this_game = Text{0x201934, "replace_this_game"};
constexpr Ptr<char> reading_slots = Text{0x1FB67C, "reading_slots"}, loading_game = Text{0x1FB774, "loading_game"},
                    saving_game = Text{0x1FB760, "saving_game"}, deleting_game = Text{0x201974, "deleting_game"};
// The key of "delete" is called remove because delete is a reserved word in C++.
constexpr Ptr<char> go_on = save_go_on_key, load = Text{0x1FB78C, "load"}, remove = Text{0x1FB794, "delete"},
                    back = button_hint_key, yes = yes_key, no = Text{0x1FB8AC, "no"};

// The number beside an answer is the code that save_prompt_answer gets when it is chosen. The same
// text can carry different codes: yes sends 3 for deleting but 0 for replacing. Answers fill their
// places from the front, and where there are several, the last one leads back; the saved games
// page relies on both. The final entry serves the three damaged slots.
constexpr SaveQuestion questions[] = {
    {SaveState::slot_is_empty, slot_is_empty, {{go_on, 3}}},
    {SaveState::slot_is_chosen, load_this_game, {{load, 4}, {remove, 5}, {back, 1}}},
    {SaveState::deletion_is_wanted, delete_this_game, {{yes, 3}, {no, 1}}},
    {SaveState::deleted, game_is_deleted, {{go_on, 3}}},
    {SaveState::failed, saving_failed, {{go_on, 3}}},
    {SaveState::device_is_full, disk_is_full, {{go_on, 1}}},
    {SaveState::used_slot_is_chosen_in_level, replace_this_game, {{yes, 0}, {no, 1}}},
    {SaveState::slot_0_is_damaged, Text{0x1FB704, "slot_damaged"}, {{remove, 5}, {back, 1}}, 5},
};

const SaveQuestion* save_question_find(SaveState state) {
    // The damaged states must stay consecutive in SaveState. Each is looked up as
    // slot_0_is_damaged, so slot 2 gets the same question and codes as slot 0.
    const bool is_damaged = state >= SaveState::slot_0_is_damaged && state <= SaveState::slot_2_is_damaged;
    const auto* const found =
        std::ranges::find(questions, is_damaged ? SaveState::slot_0_is_damaged : state, &SaveQuestion::state);
    // The result points into the constant table, so it stays valid and nobody frees it.
    return found == std::end(questions) ? nullptr : found;
}

Ptr<char> save_notice_find(SaveState state) {
    switch (state) {
        case SaveState::reading_slots:
            return reading_slots;
        case SaveState::loading_slot:
            return loading_game;
        case SaveState::saving_slot:
            return saving_game;
        case SaveState::deleting_slot:
            return deleting_game;
        default:
            return nullptr;
    }
}

// Counts the keys that are not null: load, delete and back make 3. The saved games page takes the
// count minus one as the last index, which holds only while there are no gaps.
u32 save_question_answer_count(const SaveQuestion& question) {
    return static_cast<u32>(
        std::ranges::count_if(question.answers, [](const auto& answer) { return bool{answer.key}; }));
}

SaveQuestionTexts save_question_texts(const SaveQuestion& question) {
    // A null key skips the lookup and stays null, which marks an answer that the question does not
    // have.
    const auto find = [](Ptr<char> key) { return key ? game_text_find(key) : nullptr; };
    return {find(question.message),
            {find(question.answers[0].key), find(question.answers[1].key), find(question.answers[2].key)}};
}

}  // namespace title
