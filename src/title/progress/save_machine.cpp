// The game's machine has the steps that its operations share from here. Which state takes which step, only its own code
// knows: so there is a small machine for other titles, which keeps each slot in a file. The states that menus ask about
// mean the same in both.
#include "title/progress/save_machine.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <utility>

#include "guest/substitute.h"
#include "hle/system_calls.h"
#include "title/files/file_stream.h"
#include "title/progress/save_file.h"
#include "title/progress/save_manager.h"
#include "title/progress/save_record.h"
#include "title/sound/sound_voice.h"
#include "title/system/game_state.h"
#include "title/system/title_timer.h"

namespace title {

// ---- Steps of the game's own machine ----

GUEST_FUNCTION(sub_0002B4A0, save_machine_begin_operation)
u32 save_machine_begin_operation() {
    constexpr u32 in_order = 0;
    *save_operation_start = static_cast<u32>(title_timer_read(*title_clock));
    *save_device_handle = save_device_open(static_cast<u32>(*save_device));
    return in_order;
}

GUEST_FUNCTION(sub_0002B520, save_machine_end_operation)
void save_machine_end_operation(u32 result) {
    constexpr u32 shown_time = 500;  // in units of the title's clock, so that the player can read what happens
    if (result == save_succeeded) {
        save_machine_report_free_space(*save_device_handle);
    }
    while (static_cast<u32>(title_timer_read(*title_clock)) - *save_operation_start <= shown_time) {
        sound_voice_update_all();
        hle::sdk_thread_sleep(1);
    }
}

GUEST_REGISTERS(sub_0002AEB0, save_machine_report_free_space, ECX)
void save_machine_report_free_space(s32 device) {
    SaveSpaceReport report;
    if (save_device_check_space(device, 0, nullptr, report) == save_succeeded) {
        *save_space_report = report;
    }
}

GUEST_REGISTERS(sub_0002AEE0, save_machine_check_signature, EAX, EDI)
u32 save_machine_check_signature(s32 device, u32& differs) {
    Ptr<u32> signature;
    u32 size = 0;
    const u32 result = save_device_get_signature(device, signature, size);
    differs = result == save_succeeded && std::memcmp(signature.get(), scanned_device_signature.get(), size) != 0;
    return result;
}

// ---- The machine of other titles ----

namespace {

constexpr u32 slot_count = 3;

Ptr<SaveRecord> image_of(u32 slot) {
    return *save_slots + slot;
}

/// An open save; null when it could not be opened.
class OpenSave {
  public:
    OpenSave() = default;
    ~OpenSave() { save_file_close(record); }
    OpenSave(const OpenSave&) = delete;
    OpenSave& operator=(const OpenSave&) = delete;

    Ptr<SaveFileRecord> record;
};

SaveFileResult read_slot(u32 slot) {
    const Ptr<char> name = save_manager_build_slot_name(slot);
    *image_of(slot) = {};
    const SaveFileResult found = save_file_check(*save_device_handle, name);
    if (found != save_succeeded) {
        return found == save_is_missing ? save_succeeded : found;  // an empty slot
    }
    OpenSave save;
    SaveFileResult result = save_file_open(*save_device_handle, name, save.record);
    if (result == save_succeeded) {
        result = save_file_read(save.record, image_of(slot), sizeof(SaveRecord));
        save_file_get_time(save.record, save_slot_times[slot]);
    }
    return result;
}

SaveState read_slots() {
    for (u32 slot = 0; slot < slot_count; ++slot) {
        const SaveFileResult result = read_slot(slot);
        save_slot_statuses[slot] = result;
        if (result == save_is_damaged && slot_questions[slot]) {
            *selected_save_slot = slot;
            return static_cast<SaveState>(SaveStates::slot_0_is_damaged + slot);
        }
    }
    std::ranges::fill(items(slot_questions, slot_count), 1u);
    return SaveStates::slots_are_read;
}

void take_slot() {
    *current_save_slot = static_cast<s32>(*selected_save_slot);
    *current_save_device = *save_device;
}

SaveState load_game() {
    if (read_slot(*selected_save_slot) != save_succeeded) {
        return SaveStates::failed;
    }
    save_record_load(image_of(*selected_save_slot));
    take_slot();
    return SaveStates::loaded;
}

SaveState save_game() {
    const Ptr<char> name = save_manager_build_slot_name(*selected_save_slot);
    const GuestLocal<SaveExtras> extras;
    OpenSave save;
    SaveFileResult result = save_file_check(*save_device_handle, name) == save_is_missing
                                ? save_file_create(*save_device_handle, name, sizeof(SaveRecord), save.record, extras)
                                : save_file_open(*save_device_handle, name, save.record);
    if (result == save_succeeded) {
        save_record_snapshot(image_of(*selected_save_slot));
        result = save_file_write(save.record, image_of(*selected_save_slot), sizeof(SaveRecord));
    }
    if (result != save_succeeded) {
        return result == save_device_is_full ? SaveStates::device_is_full : SaveStates::failed;
    }
    take_slot();
    return SaveStates::saved;
}

SaveState delete_game() {
    const Ptr<char> name = save_manager_build_slot_name(*selected_save_slot);
    if (save_file_delete(*save_device_handle, name) != save_succeeded) {
        return SaveStates::failed;
    }
    if (*current_save_slot == static_cast<s32>(*selected_save_slot)) {
        *current_save_slot = *current_save_device = -1;
    }
    return SaveStates::deleted;
}

SaveState next_state(SaveState state, bool take_request) {
    switch (state) {
        case SaveStates::start:
            *save_is_requested = 0;
            return take_request ? SaveStates::reading_slots : state;
        case SaveStates::reading_slots:
            return read_slots();
        case SaveStates::loading:
            return load_game();
        case SaveStates::slot_is_chosen_in_level:
        case SaveStates::saving:
            return save_game();
        case SaveStates::deleting:
            return delete_game();
        default:
            return state;
    }
}

u32 update(bool take_request) {
    *save_manager_was_run = 1;
    if (!*save_slots) {
        return *save_state = SaveStates::failed;
    }
    *save_device = 0;
    *save_device_handle = save_device_open(0);
    return *save_state = next_state(*save_state, take_request);
}
GUEST_SUBSTITUTE(sub_0002B930, update)

/// What leads from a question to the next state.
constexpr struct {
    SaveState question;
    u32 answer;
    SaveState next;
} answers[] = {
    {SaveStates::slots_are_read, 3, SaveStates::slot_is_empty},
    {SaveStates::slot_is_empty, 3, SaveStates::slots_are_read},
    {SaveStates::slot_is_chosen, 4, SaveStates::loading},
    {SaveStates::slot_is_chosen, 5, SaveStates::deletion_is_wanted},
    {SaveStates::slot_is_chosen, 1, SaveStates::slots_are_read},
    {SaveStates::deletion_is_wanted, 0, SaveStates::deleting},
    {SaveStates::deletion_is_wanted, 1, SaveStates::slots_are_read},
    {SaveStates::deleted, 3, SaveStates::reading_slots},
    {SaveStates::failed, 3, SaveStates::reading_slots},
    {SaveStates::device_is_full, 1, SaveStates::slots_are_read},
    {SaveStates::used_slot_is_chosen_in_level, 0, SaveStates::saving},
    {SaveStates::used_slot_is_chosen_in_level, 1, SaveStates::slots_are_read},
    {SaveStates::slot_0_is_damaged, 0, SaveStates::deleting},
    {SaveStates::slot_0_is_damaged, 1, SaveStates::reading_slots},
};

void answer(u32 given) {
    const u32 damaged_slot = *save_state - SaveStates::slot_0_is_damaged;
    const bool is_about_damage = damaged_slot < slot_count;
    const SaveState question = is_about_damage ? SaveStates::slot_0_is_damaged : *save_state;
    const auto* const found =
        std::ranges::find_if(answers, [&](const auto& row) { return row.question == question && row.answer == given; });
    if (found == std::end(answers)) {
        return;
    }
    if (is_about_damage) {
        slot_questions[damaged_slot] = 0;  // one answer is enough
    }
    *save_state = found->next;
}
GUEST_SUBSTITUTE(sub_0002AF50, answer)

}  // namespace

}  // namespace title
