// The questions before a saved game is deleted or written over, and the notices while something takes time.
#include "title/menus/save_questions.h"

#include <algorithm>

#include "title/menus/level_save_screen.h"
#include "title/progress/save_manager.h"
#include "title/text/game_text.h"

namespace title {

constexpr Text save_text_14_key{0x1FB8C4, "slot_is_empty"};  // last of the 43 keys of the saved games page
constexpr Text save_text_11_key{0x1FB81C, "load_this_game"};
constexpr Text save_text_10_key{0x1FB808, "delete_this_game"};
constexpr Text save_text_9_key{0x1FB7D0, "game_is_deleted"};
constexpr Text save_text_18_key{0x2019AC, "save_failed"};
constexpr Text save_text_4_key{0x1FB73C, "disk_is_full"};
constexpr Text save_text_15_key{0x201934, "replace_this_game"};
constexpr Text save_text_3_key{0x1FB67C, "reading_slots"};
constexpr Text save_text_6_key{0x1FB774, "loading_game"};
constexpr Text save_text_5_key{0x1FB760, "saving_game"};
constexpr Text save_text_17_key{0x201974, "deleting_game"};
constexpr Text save_text_7_key{0x1FB78C, "load"};
constexpr Text save_text_8_key{0x1FB794, "delete"};
constexpr Text save_no_key{0x1FB8AC, "no"};  // answer of a question

// Which of the game's texts says what, only its own code knows, but for "yes", "no", "back" and the damaged game.
constexpr Ptr<char> slot_is_empty = save_text_14_key, load_this_game = save_text_11_key,
                    delete_this_game = save_text_10_key, game_is_deleted = save_text_9_key,
                    saving_failed = save_text_18_key, disk_is_full = save_text_4_key,
                    replace_this_game = save_text_15_key;
constexpr Ptr<char> reading_slots = save_text_3_key, loading_game = save_text_6_key, saving_game = save_text_5_key,
                    deleting_game = save_text_17_key;
constexpr Ptr<char> go_on = save_go_on_key, load = save_text_7_key, remove = save_text_8_key, back = button_hint_key,
                    yes = yes_key, no = save_no_key;

constexpr Text damaged_slot_key{0x1FB704, "slot_damaged"};

constexpr SaveQuestion questions[] = {
    {SaveStates::slot_is_empty, slot_is_empty, {{go_on, 3}}},
    {SaveStates::slot_is_chosen, load_this_game, {{load, 4}, {remove, 5}, {back, 1}}},
    {SaveStates::deletion_is_wanted, delete_this_game, {{yes, 3}, {no, 1}}},
    {SaveStates::deleted, game_is_deleted, {{go_on, 3}}},
    {SaveStates::failed, saving_failed, {{go_on, 3}}},
    {SaveStates::device_is_full, disk_is_full, {{go_on, 1}}},
    {SaveStates::used_slot_is_chosen_in_level, replace_this_game, {{yes, 0}, {no, 1}}},
    {SaveStates::slot_0_is_damaged, damaged_slot_key, {{remove, 5}, {back, 1}}, 5},
};

const SaveQuestion* save_question_find(SaveState state) {
    const bool is_damaged = state >= SaveStates::slot_0_is_damaged && state <= SaveStates::slot_2_is_damaged;
    const auto* const found =
        std::ranges::find(questions, is_damaged ? SaveStates::slot_0_is_damaged : state, &SaveQuestion::state);
    return found == std::end(questions) ? nullptr : found;
}

Ptr<char> save_notice_find(SaveState state) {
    switch (state) {
        case SaveStates::reading_slots:
            return reading_slots;
        case SaveStates::loading_slot:
            return loading_game;
        case SaveStates::saving_slot:
            return saving_game;
        case SaveStates::deleting_slot:
            return deleting_game;
        default:
            return nullptr;
    }
}

u32 save_question_answer_count(const SaveQuestion& question) {
    return static_cast<u32>(
        std::ranges::count_if(question.answers, [](const auto& answer) { return bool{answer.key}; }));
}

SaveQuestionTexts save_question_texts(const SaveQuestion& question) {
    const auto find = [](Ptr<char> key) { return key ? game_text_find(key) : nullptr; };
    return {find(question.message),
            {find(question.answers[0].key), find(question.answers[1].key), find(question.answers[2].key)}};
}

}  // namespace title
