// Menus ask the manager for a step of the save machine and choose slots; the machine does the work.
#include "title/progress/save_manager.h"

#include <algorithm>
#include <cstdio>

#include "guest/substitute.h"
#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/progress/save_file.h"
#include "title/progress/save_record.h"
#include "title/system/case_table.h"
#include "title/system/engine_config.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"
#include "title/text/game_text.h"

namespace title {

constexpr Ptr<u32> save_manager_unread_word{0x32E23C};         // 0; nobody reads it
constexpr Ptr<u32> save_manager_second_unread_word{0x32E488};  // 0; nobody reads it

GUEST_FUNCTION(sub_0002AB50, save_manager_create);
Ptr<char> save_manager_create() {
    *save_slots = heap_allocate(sizeof(SaveRecord) * save_slot_count).as<SaveRecord>();
    *save_manager_was_run = 0;
    save_manager_reset();
    *save_manager_unread_word = 0;
    *current_save_device = -1;
    *current_save_slot = -1;
    *save_space_report = {};
    *save_manager_second_unread_word = 0;
    return *save_file_name = single_save_name;
}

constexpr Ptr<u32> requested_save_size{0x32E3F0};  // bytes; nobody reads it

GUEST_FUNCTION(sub_0002AD40, save_manager_request_save);
u32 save_manager_request_save() {
    *requested_save_size = sizeof(SaveRecord) * save_slot_count;
    *save_is_requested = 1;
    std::ranges::fill(slot_questions.first(save_slot_count), 1u);
    *save_state = SaveState::start;
    return 1;
}

GUEST_FUNCTION(sub_0002AD70, save_manager_reset);
void save_manager_reset() {
    *save_state = SaveState::start;
    *save_device = -1;
    *save_is_requested = 0;
}

/// Takes a slot of the list, and leads to the question about it.
static void pick(u32 slot, SaveState question) {
    const bool list_is_new = *save_state == SaveState::slots_are_read;
    if (slot >= save_slot_count || (!list_is_new && *save_state != SaveState::slots_are_shown)) {
        return;
    }
    *selected_save_slot = slot;
    *question_origin = list_is_new ? SaveState::starting_over : SaveState::slots_are_shown;
    *save_state = save_slot_statuses[slot] == save_is_damaged
                      ? static_cast<SaveState>(SaveState::slot_0_is_damaged + slot)
                      : question;
}

GUEST_FUNCTION(sub_0002ADC0, save_manager_pick_slot);
void save_manager_pick_slot(u32 slot) {
    pick(slot, SaveState::slot_is_chosen);
}

GUEST_FUNCTION(sub_0002AE30, save_manager_pick_slot_in_level);
void save_manager_pick_slot_in_level(u32 slot, bool loses_nothing) {
    pick(slot, loses_nothing ? SaveState::slot_is_chosen_in_level : SaveState::used_slot_is_chosen_in_level);
}

GUEST_FUNCTION(sub_0002AA10, save_manager_get_file_name);
Ptr<char> save_manager_get_file_name() {
    return single_save_name;
}

GUEST_FUNCTION(sub_0002AD30, save_manager_has_run);
u32 save_manager_has_run() {
    return *save_manager_was_run;
}

GUEST_FUNCTION(sub_0002AD90, save_manager_get_state);
u32 save_manager_get_state() {
    return *save_state;
}

GUEST_FUNCTION(sub_0002ADA0, save_manager_get_space_report);
Ptr<SaveSpaceReport> save_manager_get_space_report() {
    return save_space_report;
}

GUEST_FUNCTION(sub_0002ADB0, save_manager_get_current_slot);
s32 save_manager_get_current_slot() {
    return *current_save_slot;
}

GUEST_FUNCTION(sub_0002AF40, save_manager_get_return_state);
u32 save_manager_get_return_state() {
    return *save_return_state;
}

/// The console's language is a digit in a file.
static u32 read_console_language() {
    constexpr u32 english = 1;
    constexpr Text locale_file_name{0x1FCD74, "locale.txt"};  // its first character is the digit of console_language
    const GuestLocal<char> digit;
    const Ptr<FileStream> file = file_path_exists(locale_file_name) ? file_stream_open(locale_file_name) : nullptr;
    const bool is_read = file && file_stream_read(file, digit, 1) == 1;
    if (file) {
        file_stream_close(file);
    }
    return is_read ? static_cast<u32>(*digit - '0') : english;
}

constexpr Ptr<u32> locale_file_was_read{0x32E22C};
constexpr Ptr<u32> locale_load_count{0x32E228};  // nobody reads it

/// Which region an entry of the image's table means, only the game knows. Here they are in the order of their places.
static void load_locale() {
    constexpr u32 regions[] = {0, 2, 1};
    constexpr Array<const u32, 4> region_entries{0x2AB3C};  // by platform
    if (!*locale_file_was_read) {
        file_path_set_prefix(empty_text);
        *console_language = read_console_language();
        *locale_file_was_read = 1;
    }
    const u32* const region = find_ranked(regions, region_entries, engine_config->platform);
    *console_region = region ? *region : 0;
    *game_language = 0;
    *buttons_are_swapped = *console_region == 0 && (*console_language == 3 || *console_language == 5);
    game_text_derive_language();
    ++*locale_load_count;
}
GUEST_SUBSTITUTE(sub_0002AA20, load_locale);

/// 256 entries; in the language of the player; buffer of save_manager_build_slot_name.
constexpr Ptr<char> slot_name{0x32E490};

GUEST_FUNCTION(sub_0002ABC0, save_manager_build_slot_name);
Ptr<char> save_manager_build_slot_name(u32 slot) {
    constexpr Array<const u32, 6> slot_name_entries{0x2AD10};  // for languages from 2 on
    constexpr u32 first_language = 2;
    constexpr std::size_t size = 256;
    if (slot < save_slot_count) {
        const SlotNames* const names =
            find_ranked(slot_names_by_language, slot_name_entries, *game_language - first_language);
        std::snprintf(slot_name.get(), size, "%s", (names ? *names : plain_slot_names)[slot].get());
    }
    return slot_name;
}

}  // namespace title
