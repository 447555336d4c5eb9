// A saved game keeps the name of the language in which it began, so all of them are looked for.
#include "title/progress/save_slot_files.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

#include "title/progress/save_machine.h"
#include "title/progress/save_manager.h"
#include "title/progress/save_record.h"
#include "title/system/case_table.h"

namespace title {

namespace {

constexpr Array<const u32, 7> slot_name_variant_entries{0x2E880};  // which names a search takes, one by one

/// 384 entries; three names of slot_file_name_size characters, as the scan found them.
constexpr Ptr<char> slot_file_names{0x32E270};

Ptr<char> name_of(u32 slot) {
    return slot_file_names + slot * slot_file_name_size;
}

void set_name(u32 slot, Ptr<char> name) {
    std::snprintf(name_of(slot).get(), slot_file_name_size, "%s", name.get());
}

constexpr SlotNames names_by_search[] = {
    plain_slot_names,
    slot_names_by_language[0],
    slot_names_by_language[1],
    {Text{0x1FCF18, "Game 1 h"}, Text{0x1FCF2C, "Game 2 h"}, Text{0x1FCF40, "Game 3 h"}},  // only looked for
    slot_names_by_language[3],
    slot_names_by_language[4],
    slot_names_by_language[5],
    slot_names_by_language[2],
};

/// Looks for a slot's file under the name in the player's language, then under those that the game looks for, in its
/// order, and at last under all others.
SaveFileResult find_file(u32 slot) {
    constexpr u32 searched_count = 6;  // by the game

    set_name(slot, save_manager_build_slot_name(slot));
    SaveFileResult found = save_file_check(*save_device_handle, name_of(slot));
    const auto look_for = [&](const SlotNames& names) {
        if (found == save_is_missing) {
            const GuestText name(names[slot].get());
            found = save_file_check(*save_device_handle, name);
            if (found != save_is_missing) {
                set_name(slot, name);
            }
        }
    };
    for (u32 i = 0; i < searched_count; ++i) {
        look_for(*find_ranked(names_by_search, slot_name_variant_entries, i));
    }
    for (const SlotNames& names : names_by_search) {
        look_for(names);
    }
    return found;
}

SaveFileResult read_file(u32 slot) {
    OpenSave save;
    SaveFileResult result = save_file_open(*save_device_handle, name_of(slot), save.record);
    if (result == save_succeeded) {
        result = save_file_read(save.record, save_slot_image(slot), sizeof(SaveRecord));
        save_file_get_time(save.record, save_slot_times[slot]);
    }
    return result;
}

/// Puts a game into the selected slot and writes it. A save whose creation was cut off has no data file yet.
SaveFileResult write_file(void (*fill)(Ptr<SaveRecord> image)) {
    const Ptr<char> name = name_of(*selected_save_slot);
    if (save_slot_statuses[*selected_save_slot] == save_failed) {
        return save_failed;  // there is a game that could not be read, although the slot looks empty
    }
    OpenSave save;
    const SaveFileResult result = save_file_check(*save_device_handle, name) == save_succeeded
                                      ? save_file_open(*save_device_handle, name, save.record)
                                      : save_step_create_file(name, sizeof(SaveRecord), save.record);
    if (result != save_succeeded) {
        return result;
    }
    return save_slot_change(
        fill, [&] { return save_file_write(save.record, save_slot_image(*selected_save_slot), sizeof(SaveRecord)); });
}

SaveState damaged_state(u32 slot) {
    return static_cast<SaveState>(SaveState::slot_0_is_damaged + slot);
}

}  // namespace

void save_slots_read() {
    if (!save_step_begin(SaveState::starting_over)) {
        return;
    }
    save_step_note_device(scanned_device_signature, scanned_device_signature_size);
    std::memset((*save_slots).get(), 0, save_slot_count * sizeof(SaveRecord));
    SaveFileResult failure = save_succeeded;
    for (u32 slot = 0; slot < save_slot_count; ++slot) {
        // A slot without a file counts as empty.
        const SaveFileResult result = find_file(slot) == save_succeeded ? read_file(slot) : save_succeeded;
        save_slot_statuses[slot] = result;
        if (result == save_succeeded || !slot_questions[slot]) {
            continue;
        }
        if (result == save_is_damaged) {
            return save_step_end(result, SaveState::slots_are_read, damaged_state(slot));
        }
        // Told once: the next scan passes over it, so that the player gets to his other games.
        slot_questions[slot] = 0;
        failure = result;
    }
    if (failure != save_succeeded) {
        return save_step_end(failure, SaveState::slots_are_read);
    }
    std::ranges::fill(slot_questions.first(save_slot_count), 1u);
    save_step_end(save_succeeded, SaveState::slots_are_read);
}

void save_slots_check_space() {
    const GuestLocal<SaveExtras> extras;
    SaveSpaceReport report;
    const s32 device = save_device_open(static_cast<u32>(*save_device));
    const bool has_space =
        save_device_check_space(device, save_slot_count * sizeof(SaveRecord), extras, report) != save_device_is_full;
    *save_state = has_space ? SaveState::space_is_there : SaveState::device_is_full;
}

void save_slot_load_game() {
    if (save_step_begin_on_scanned_device(SaveState::loading)) {
        const SaveFileResult result = read_file(*selected_save_slot);
        if (result == save_succeeded) {
            save_slot_restore();
        }
        save_step_end(result, SaveState::loaded, damaged_state(*selected_save_slot));
    }
}

void save_slot_save_game() {
    if (save_step_begin()) {
        const SaveFileResult result = write_file(save_record_snapshot);
        if (result == save_succeeded) {
            save_slot_take();
        }
        save_step_end(result, SaveState::saved, damaged_state(*selected_save_slot));
    }
}

void save_slot_begin_game() {
    if (save_step_begin_on_scanned_device(SaveState::beginning_game)) {
        const SaveFileResult result = write_file(save_slot_fill_anew);
        if (result == save_succeeded) {
            save_slot_restore();
            *new_game_was_saved = 1;
        }
        save_step_end(result, SaveState::new_game_is_written);
    }
}

void save_slot_delete() {
    if (save_step_begin_on_scanned_device(SaveState::deleting)) {
        const Ptr<char> name = name_of(*selected_save_slot);
        save_step_end(save_file_delete(*save_device_handle, name), SaveState::deleted);
    }
}

}  // namespace title
