// Saves and loads in steps, one a frame, and asks the player what it cannot decide.
#pragma once

#include "guest/guest.h"
#include "title/progress/save_file.h"
#include "title/progress/save_manager.h"
#include "title/progress/save_record.h"
#include "title/records.h"

namespace title {

/// Carries out the work of the current save state and returns the new state; the flag lets it take up a save request.
u32 save_machine_update(bool take_request = true);

/// Whether the present state goes on only once somebody asks for it.
bool save_machine_awaits_request();

// ---- What all work on files shares ----

/// Begins a step that works on files; false when it cannot. An answered error message leads back to `after_error`.
bool save_step_begin(SaveState after_error = *save_state);

/// The same for work on what the last scan found. It cannot begin on another device: the player is told, and sent to
/// `after_change`.
bool save_step_begin_on_scanned_device(SaveState after_change);

/// Ends the step and leads on: to `done`, to `damaged` if the file was, or to the message about another error.
void save_step_end(SaveFileResult result, SaveState done, SaveState damaged = SaveState::failed);

/// Keeps a message on the screen that appeared at this reading of title_clock. The console's players wait for seconds;
/// here the disk is faster.
void save_message_keep(u32 begin, f64 seconds = 1 / 6.0);

/// Creates a save with the picture of the selected slot, and opens it.
SaveFileResult save_step_create_file(Ptr<char> name, u32 size, Ptr<SaveFileRecord>& record);

/// Keeps the signature of the save device.
void save_step_note_device(Ptr<u32> signature, Ptr<u32> size);

/// The place of a slot's game in the save buffer.
Ptr<SaveRecord> save_slot_image(u32 slot);

/// Whether the selected slot is that of the game in play.
bool save_slot_is_in_play();

/// Makes the selected slot that of the game in play.
void save_slot_take();

/// Goes on with the game of the selected slot.
void save_slot_restore();

/// Begins a new game and puts it into the place of a slot.
void save_slot_fill_anew(Ptr<SaveRecord> image);

/// Changes the selected slot and writes it. When that fails, the slot shows again what the disk still has.
template <class Write>
SaveFileResult save_slot_change(void (*change)(Ptr<SaveRecord> image), Write write) {
    const Ptr<SaveRecord> image = save_slot_image(*selected_save_slot);
    const SaveRecord before = *image;
    change(image);
    const SaveFileResult result = write();
    if (result != save_succeeded) {
        *image = before;
    }
    return result;
}

// ---- Steps as the game's own code calls them ----

/// Notes the time, opens the save device until it answers and returns its result code.
u32 save_machine_begin_operation();

/// Refreshes the free-space report after a success and waits until the operation has been shown long enough.
void save_machine_end_operation(u32 result);

/// Stores the free space of the save device in the manager's report.
void save_machine_report_free_space(s32 device);

/// Tells whether the save device is another one than at the last scan; returns 0 or an error code.
u32 save_machine_check_signature(s32 device, u32& differs);

inline constexpr Ptr<u32> scanned_device_signature_size{0x32E41C};  // bytes

inline constexpr Ptr<s32> save_device_handle{0x32E438};  // of the operation under way
inline constexpr Ptr<u32> new_game_was_saved{0x32E468};

}  // namespace title
