// Each state of the machine takes a step: it works on the saved games, leads to the next state, or waits for an answer
// of the player. Only the image knows which state takes which step.
//
// The console's only save device is its hard disk, which is always there, in order and the same. So the steps have no
// answers to errors of the device.
#include "title/progress/save_machine.h"

#include <cstring>

#include "hle/system_calls.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/progress/progress_restore.h"
#include "title/progress/save_record.h"
#include "title/progress/save_slot_files.h"
#include "title/progress/single_save_file.h"
#include "title/sound/sound_voice.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/title_timer.h"

namespace title {

namespace {

// Each range names its first state, how many states it spans, a byte table that picks an entry,
// and a table of places. The state's distance from the first state is the index: state 35 lies 5
// after 30, so byte 5 of save_second_cases selects one of 13 entries. The range from 101 on has no
// byte table, as its 9 states match its 9 entries one to one, so state 103 means entry 2.
constexpr Array<const u32, 11> save_first_entries{0x2E2EC};
constexpr Array<const u8, 22> save_first_cases{0x2E318};  // for states from 1 on
constexpr Array<const u32, 13> save_second_entries{0x2E69C};
constexpr Array<const u8, 21> save_second_cases{0x2E6D0};   // for states from 30 on
constexpr Array<const u32, 9> save_third_entries{0x2E814};  // for states from 101 on
constexpr Array<const u32, 9> save_fourth_entries{0x2E89C};
constexpr Array<const u8, 202> save_fourth_cases{0x2E8C0};  // for states from 201 on

constexpr CaseRange ranges[] = {
    {1, 22, save_first_cases, save_first_entries, 11},
    {30, 21, save_second_cases, save_second_entries, 13},
    {101, 9, nullptr, save_third_entries, 9},
    {201, 202, save_fourth_cases, save_fourth_entries, 9},
};

constexpr Array<const Ptr<char>, 3> save_picture_names{0x2116D4};  // picture of a new save, by slot

constexpr Ptr<u32> save_operation_start{0x32E46C};  // reading of title_clock

// Only the -1 left by save_manager_reset is replaced, so a device chosen earlier stays chosen.
void choose_device() {
    if (*save_device == -1) {
        *save_device = 0;
    }
    *save_state = SaveState::device_is_chosen;
}

constexpr Array<u32, 2> checked_device_signature{0x32E248};  // 0 when it could not be read; nobody reads it
constexpr Ptr<u32> checked_device_signature_size{0x32E418};  // bytes

void check_device() {
    *save_return_state = *save_state;
    const s32 device = save_device_open(static_cast<u32>(*save_device));
    *save_state = SaveState::device_is_in_order;
    save_step_note_device(checked_device_signature, checked_device_signature_size);
    save_machine_report_free_space(device);
}

void prepare_device() {
    // This step never reaches save_step_end, so it keeps its own message on the screen, longer
    // than the default sixth of a second.
    constexpr f64 shown_time = 0.25;  // seconds
    *save_return_state = *save_state;
    // It must run before save_message_keep, which counts from the start time stored here.
    save_machine_begin_operation();
    *save_state = SaveState::device_is_usable;
    save_machine_report_free_space(*save_device_handle);
    save_message_keep(*save_operation_start, shown_time);
}

void compare_slot_with_game() {
    if (save_step_begin()) {
        // Read before the fields are cleared: once they are -1 the comparison fails, and the step
        // would lead to slot_is_free instead of slot_is_in_play.
        const bool is_in_play = save_slot_is_in_play();
        if (is_in_play) {
            *current_save_device = *current_save_slot = -1;
        }
        save_step_end(save_succeeded, is_in_play ? SaveState::slot_is_in_play : SaveState::slot_is_free);
    }
}

/// The player has been asked about its damaged file.
template <u32 slot>
void stop_asking() {
    // The state is left alone, so this step repeats at each update until something else changes
    // the state. The next save_manager_request_save sets the question back to 1.
    slot_questions[slot] = 0;
}

// A step is found by its place, the value that the image's tables give for a state. Several states
// may therefore share one row.
struct Step {
    u32 place;
    void (*work)();                           // null: it only leads on
    SaveState next_state = SaveState::start;  // if it only leads on
};

constexpr u32 waits_for_request = 0x2B9F0;

constexpr Step steps[] = {
    {waits_for_request, nullptr, SaveState::starting_over},
    {0x2BA1E, choose_device},
    {0x2BA93, check_device},
    {0x2BBF5, prepare_device},
    {0x2CAD8, compare_slot_with_game},

    {0x2BD32, single_save_file_load},
    {0x2BD3C, single_save_file_create},
    {0x2C022, single_save_file_load_game},
    {0x2C2D2, single_save_file_clear_slot},
    {0x2C594, single_save_file_begin_game},
    {0x2CC2A, single_save_file_save_game},

    {0x2D5B2, save_slots_check_space},
    {0x2D64E, save_slot_load_game},
    {0x2D965, save_slot_begin_game},
    {0x2DF28, save_slot_save_game},
    {0x2DD6B, save_slot_delete},
    {0x2DD4A, stop_asking<0>},
    {0x2DD55, stop_asking<1>},
    {0x2DD60, stop_asking<2>},

    {0x2CA42, nullptr, SaveState::before_choosing_device},
    {0x2CA51, nullptr, SaveState::before_checking_device},
    {0x2CA6F, nullptr, SaveState::before_reading_slots},
    {0x2CA7E, nullptr, SaveState::before_making_single_file},
    {0x2CA8D, nullptr, SaveState::before_deleting_slot},
    {0x2CAAB, nullptr, SaveState::before_loading_slot},
    {0x2CABA, nullptr, SaveState::before_saving_slot},
    {0x2CAC9, nullptr, SaveState::before_clearing},
    {0x2CA60, nullptr, SaveState::before_checking_space},
    {0x2CA9C, nullptr, SaveState::before_preparing_device},
    {0x2CF8A, nullptr, SaveState::checking_device},
    {0x2D002, nullptr, SaveState::preparing_device},
    {0x2CFA8, nullptr, SaveState::making_single_file},
    {0x2CFE4, nullptr, SaveState::clearing},
    {0x2CF99, nullptr, SaveState::reading_slots},
    {0x2CFF3, nullptr, SaveState::checking_space},
    {0x2CFC6, nullptr, SaveState::loading_slot},
    {0x2CFD5, nullptr, SaveState::saving_slot},
    {0x2CFB7, nullptr, SaveState::deleting_slot},
};

// A row without work costs one update in which only the state changes; the work belonging to the
// new state starts with a later update at the earliest.
void take_step(bool take_request) {
    const Step* const step = find_case(steps, ranges, *save_state);
    if (!step) {
        return;  // the player has to answer first
    }
    if (step->place == waits_for_request) {
        // A request that may not be taken up now stays pending. One that is taken up is cleared
        // first, so it starts the machine only once.
        if (!*save_is_requested || !take_request) {
            return;
        }
        *save_is_requested = 0;
    }
    if (step->work) {
        step->work();
    } else {
        *save_state = step->next_state;
    }
}

}  // namespace

constexpr Ptr<u32> device_check_result{0x32E444};       // of this frame, always 0; 2 would end the frame
constexpr Ptr<u32> device_check_unread_word{0x32E448};  // 3; nobody reads it

GUEST_FUNCTION(sub_0002B930, save_machine_update);
u32 save_machine_update(bool take_request) {
    constexpr u32 in_order = 0, unread = 3;
    *save_manager_was_run = 1;
    *device_check_result = in_order;
    *device_check_unread_word = unread;
    // These three states are handled before the tables are consulted, so no row in steps can
    // change what they do.
    switch (*save_state) {
        case SaveState::before_choosing_device:
            *save_state = SaveState::choosing_device;
            break;
        case SaveState::deleting:
            single_save_file_delete();
            break;
        case SaveState::reading_slots:
            save_slots_read();
            break;
        default:
            take_step(take_request);
    }
    return *save_state;
}

// It looks the state up as take_step does but changes nothing. A state without a step waits for
// the player, not for a request, and gives false.
bool save_machine_awaits_request() {
    const Step* const step = find_case(steps, ranges, *save_state);
    return step && step->place == waits_for_request;
}

// The default for after_error is read at the call, so a step called without it is resumed from its
// own state after an error message. On false the step has already been ended, and the caller must
// not call save_step_end again.
bool save_step_begin(SaveState after_error) {
    *save_return_state = after_error;
    save_machine_begin_operation();
    if (!*save_slots) {
        save_step_end(save_failed, SaveState::failed);
        return false;
    }
    return true;
}

// On false the step has already been ended, whether the buffer was absent or the device differs.
bool save_step_begin_on_scanned_device(SaveState after_change) {
    if (!save_step_begin()) {
        return false;
    }
    u32 differs = 0;
    save_machine_check_signature(*save_device_handle, differs);
    if (differs) {
        *save_return_state = after_change;
        // Success is passed because only then does save_step_end use the given state, here the
        // message about the other device.
        save_step_end(save_succeeded, SaveState::device_has_changed);
    }
    return !differs;
}

// The new state is set before save_machine_end_operation starts to wait. Without a third argument,
// a damaged file ends in the same state as any other failure.
void save_step_end(SaveFileResult result, SaveState done, SaveState damaged) {
    switch (result) {
        case save_succeeded:
            *save_state = done;
            break;
        case save_is_missing:
            *save_state = SaveState::single_file_is_missing;
            break;
        case save_device_is_full:
            *save_state = SaveState::device_is_full;
            break;
        case save_is_damaged:
            *save_state = damaged;
            break;
        default:
            *save_state = SaveState::failed;
    }
    save_machine_end_operation(result);
}

SaveFileResult save_step_create_file(Ptr<char> name, u32 size, Ptr<SaveFileRecord>& record) {
    const GuestLocal<SaveExtras> extras;
    const Ptr<ResourceRecord> picture = resource_acquire(save_picture_names[*selected_save_slot]);
    SaveFileResult result;
    {
        // The inner block ends the use of the texture before resource_release gives up the
        // picture; the save has to be created while the texture is still in use.
        const ResourceUse<TextureRecord> texture(picture, true);
        extras->picture = texture;
        result = save_file_create(*save_device_handle, name, size, record, extras);
    }
    resource_release(picture);
    // Other results become save_failed. A 12 here can mean too many saves, and save_step_end would
    // otherwise take it for a damaged file.
    return result == save_succeeded || result == save_device_is_full ? result : save_failed;
}

// The size is filled in first and then limits the copy, so the target needs room for as many bytes
// as the device reports; checked_device_signature holds 8.
void save_step_note_device(Ptr<u32> signature, Ptr<u32> size) {
    Ptr<u32> current;
    save_device_get_signature(*save_device_handle, current, *size);
    std::memcpy(signature.get(), current.get(), *size);
}

Ptr<SaveRecord> save_slot_image(u32 slot) {
    return *save_slots + slot;
}

// After compare_slot_with_game has cleared both fields to -1, no picked slot matches, even if
// save_device is -1 as well.
bool save_slot_is_in_play() {
    return *current_save_device == *save_device && *current_save_slot == static_cast<s32>(*selected_save_slot);
}

constexpr Ptr<u32> used_device_signature_size{0x32E428};  // bytes

/// Of the save device when the game in play was read or written; nobody reads it.
constexpr Ptr<u32> used_device_signature{0x32E420};

void save_slot_take() {
    save_step_note_device(used_device_signature, used_device_signature_size);
    *current_save_slot = static_cast<s32>(*selected_save_slot);
    *current_save_device = *save_device;
}

// The slot's image must already be in the save buffer, as nothing is read from disk here.
void save_slot_restore() {
    save_slot_take();
    save_record_load(save_slot_image(*selected_save_slot));
}

// The running game's own progress is reset first and then copied into the image, so the game in
// play is lost, not just the slot's content.
void save_slot_fill_anew(Ptr<SaveRecord> image) {
    progress_new_game_reset();
    save_record_snapshot(image);
}

// The time is taken before the device is opened, so the opening counts towards the time a message
// is shown. The result is always 0.
GUEST_FUNCTION(sub_0002B4A0, save_machine_begin_operation);
u32 save_machine_begin_operation() {
    constexpr u32 in_order = 0;
    *save_operation_start = static_cast<u32>(title_timer_read(*title_clock));
    *save_device_handle = save_device_open(static_cast<u32>(*save_device));
    return in_order;
}

// After a failure the old free-space report stays. The wait applies either way, but an operation
// that already took long enough adds none.
GUEST_FUNCTION(sub_0002B520, save_machine_end_operation);
void save_machine_end_operation(u32 result) {
    if (result == save_succeeded) {
        save_machine_report_free_space(*save_device_handle);
    }
    save_message_keep(*save_operation_start);
}

// This blocks the caller, so the loop itself keeps the sound going. With 600 units a second, the
// default sixth gives 100 units, and the loop ends at the first reading beyond that. The unsigned
// subtraction survives a wrap of the clock: from 0xFFFFFFF0 to 0x10 is 32 units.
void save_message_keep(u32 begin, f64 seconds) {
    const f64 time = seconds * *stopwatch_rate;  // after hours in one level, a second has fewer units
    while (static_cast<u32>(title_timer_read(*title_clock)) - begin <= time) {
        sound_voice_update_all();
        hle::sdk_thread_sleep(1);
    }
}

// Length 0 always fits, so the question is only about free space. The report is filled locally and
// stored on success alone, which keeps the last good values after a failure.
GUEST_REGISTERS(sub_0002AEB0, save_machine_report_free_space, ECX);
void save_machine_report_free_space(s32 device) {
    SaveSpaceReport report;
    if (save_device_check_space(device, 0, nullptr, report) == save_succeeded) {
        *save_space_report = report;
    }
}

GUEST_REGISTERS(sub_0002AEE0, save_machine_check_signature, EAX, EDI);
u32 save_machine_check_signature(s32 device, u32& differs) {
    Ptr<u32> signature;
    u32 size = 0;
    const u32 result = save_device_get_signature(device, signature, size);
    // An unreadable signature counts as unchanged, and the comparison is then skipped. Otherwise
    // the size reported now decides how many bytes are compared with those of the last scan.
    differs = result == save_succeeded && std::memcmp(signature.get(), scanned_device_signature.get(), size) != 0;
    return result;
}

}  // namespace title
