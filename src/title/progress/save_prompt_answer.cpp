// A question is a state of the save machine that waits. Which answers it takes, and where they lead, only the image
// knows; an answer that it does not take leaves the question up.
#include "title/progress/save_prompt_answer.h"

#include <algorithm>

#include "title/progress/save_manager.h"
#include "title/system/case_table.h"

namespace title {

namespace {

using namespace SaveStates;

constexpr Array<const u32, 22> answer_first_entries{0x2B2DC};
constexpr Array<const u8, 47> answer_first_cases{0x2B334};     // for states from 3 on
constexpr Array<const u32, 4> answer_second_entries{0x2B364};  // for answers from 0 on
constexpr Array<const u32, 6> answer_third_entries{0x2B374};   // for answers from 1 on
constexpr Array<const u32, 6> answer_fourth_entries{0x2B38C};  // for answers from 0 on
constexpr Array<const u32, 9> answer_fifth_entries{0x2B3A4};
constexpr Array<const u8, 202> answer_fifth_cases{0x2B3C8};  // for states from 301 on

constexpr CaseRange questions[] = {
    {3, 47, answer_first_cases, answer_first_entries, 22},
    {301, 202, answer_fifth_cases, answer_fifth_entries, 9},
};

/// Questions whose answers have a table of the image's own each.
constexpr struct {
    u32 place;
    CaseRange answers;
} questions_with_tables[] = {
    {0x2AF92, {0, 4, nullptr, answer_second_entries, 4}},
    {0x2AFD2, {1, 6, nullptr, answer_third_entries, 6}},
    {0x2B0DE, {0, 6, nullptr, answer_fourth_entries, 6}},
};

/// Where an answer leads, besides to states.
enum Destination : u32 {
    nowhere = 0,
    back = 1000,   // to the step that failed
    back_or_over,  // the same, but what has failed in looking at the device begins again
    to_list,       // of slots, from which the question came
    to_deletion_of_0,
    to_deletion_of_1,
    to_deletion_of_2,
};

constexpr u32 any_answer = 0xFFFFFFFF;

struct Replies {
    u32 place;
    struct {
        u32 answer, next;
    } cases[3];
};

constexpr Replies replies[] = {
    {0x2AF80, {{0, starting_over}, {1, slots_are_shown}}},
    {0x2AFA6, {{any_answer, slot_is_empty}}},
    {0x2AFB1, {{3, slots_are_shown}, {8, slots_are_shown}, {7, creating_single_file}}},
    {0x2AFE7, {{any_answer, slot_is_chosen}}},
    {0x2AFF2, {{any_answer, loading_is_certain}}},
    {0x2AFFD, {{1, device_is_in_order}, {3, clearing_is_certain}, {6, to_list}}},
    {0x2B026, {{1, device_is_in_order}, {3, slot_is_to_be_compared}, {6, to_list}}},
    {0x2B051, {{1, device_is_in_order}, {3, device_is_to_be_prepared}, {6, SaveState{12}}}},
    {0x2B06D, {{3, device_is_in_order}}},
    {0x2B074, {{any_answer, device_is_in_order}}},
    {0x2B07F, {{1, device_is_in_order}, {3, space_is_wanted}, {6, to_list}}},
    {0x2B090, {{any_answer, to_list}}},
    {0x2B0A8, {{0, back}, {3, back}, {1, slots_are_shown}}},
    {0x2B0C6, {{0, back}, {1, slots_are_shown}}},
    {0x2B0EE, {{any_answer, deletion_is_wanted}}},
    {0x2B0F9, {{any_answer, back}}},
    {0x2B106, {{1, slots_are_shown}, {3, deletion_is_certain}}},
    {0x2B125, {{3, starting_over}}},
    {0x2B130, {{any_answer, starting_over}}},
    {0x2B13B, {{3, device_is_chosen}}},
    {0x2B151, {{0, back_or_over}, {1, slots_are_shown}}},
    {0x2B178, {{0, preparing_device}, {1, slots_are_shown}}},
    {0x2B190, {{0, back}, {1, slots_are_shown}}},
    {0x2B1A6, {{1, choosing_device}, {3, saving_is_certain}}},
    {0x2B1CC, {{any_answer, beginning_game_in_slot}}},
    {0x2B1FC, {{0, deletion_is_certain}, {1, slots_are_shown}}},
    {0x2B210, {{any_answer, slots_are_shown}}},
    {0x2B21B, {{0, creating_single_file}, {1, slots_are_shown}}},
    {0x2B22A, {{0, saving_is_certain}, {1, slots_are_shown}}},
    {0x2B235, {{1, starting_over}, {5, to_deletion_of_0}}},
    {0x2B25E, {{1, starting_over}, {5, to_deletion_of_1}}},
    {0x2B287, {{1, starting_over}, {5, to_deletion_of_2}}},
    {0x2B2B0, {{any_answer, slots_are_read}}},
    {0x2B2BB, {{1, device_is_in_order}, {3, slot_is_to_be_compared}, {6, to_list}}},
};

u32 find_next(u32 answer) {
    const Replies* found = nullptr;
    if (const auto* const question = find_case(questions_with_tables, questions, *save_state)) {
        found = find_case(replies, std::span(&question->answers, 1), answer);
    } else {
        found = find_case(replies, questions, *save_state);
    }
    if (found) {
        for (const auto& reply : found->cases) {
            if (reply.next != nowhere && (reply.answer == answer || reply.answer == any_answer)) {
                return reply.next;
            }
        }
    }
    return nowhere;
}

u32 follow(u32 next) {
    switch (next) {
        case nowhere:
            return *save_state;
        case back_or_over:
            if (*save_return_state == checking_device) {
                *save_return_state = starting_over;
            }
            return *save_return_state;
        case back:
            return *save_return_state;
        case to_list:
            return *question_origin;
        case to_deletion_of_0:
        case to_deletion_of_1:
        case to_deletion_of_2:
            *selected_save_slot = next - to_deletion_of_0;
            return deletion_is_certain;
        default:
            return next;
    }
}

}  // namespace

GUEST_FUNCTION(sub_0002AF50, save_prompt_answer);
void save_prompt_answer(u32 answer) {
    const bool is_late_notice = *save_state == late_notice;
    constexpr u32 read = 3;
    const u32 next = is_late_notice ? answer == read ? u32{slots_are_shown} : u32{nowhere} : find_next(answer);
    *save_state = static_cast<SaveState>(follow(next));
}

}  // namespace title
