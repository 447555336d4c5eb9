// The file is always read and written as a whole, so that a change of one slot keeps the other two.
#include "title/progress/single_save_file.h"

#include <cstring>

#include "title/progress/save_machine.h"
#include "title/progress/save_record.h"

namespace title {

namespace {

// Three records of 19172 bytes make 57516, the size of the buffer behind save_slots.
constexpr u32 file_size = save_slot_count * sizeof(SaveRecord);

// The caller owns the open file, so that rewrite_slot can write through the same record after
// reading. If opening fails, its result is returned and the buffer stays as it was.
SaveFileResult open_and_read(OpenSave& file) {
    const SaveFileResult result = save_file_open(*save_device_handle, *save_file_name, file.record);
    return result == save_succeeded ? save_file_read(file.record, *save_slots, file_size) : result;
}

SaveFileResult read_file() {
    OpenSave file;
    return open_and_read(file);
}

// Writes all three slots from the buffer, which must therefore hold the whole file's contents
// beforehand.
SaveFileResult write_file(const OpenSave& file) {
    return save_file_write(file.record, *save_slots, file_size);
}

SaveFileResult create_file() {
    OpenSave file;
    const SaveFileResult result = save_step_create_file(*save_file_name, file_size, file.record);
    if (result != save_succeeded) {
        return result;
    }
    // Cleared only once the file exists, so a failed creation leaves the slots in memory alone.
    // The new file then starts with three zeroed records.
    std::memset((*save_slots).get(), 0, file_size);
    return write_file(file);
}

/// Changes the selected slot of the file.
SaveFileResult rewrite_slot(void (*change)(Ptr<SaveRecord> image)) {
    OpenSave file;
    const SaveFileResult result = open_and_read(file);
    // Leaving here keeps a buffer that was not fully read from being written over the games in the
    // file.
    if (result != save_succeeded) {
        return result;
    }
    // The write is passed as a callback and uses the file opened above, which stays in scope until
    // the change is done.
    return save_slot_change(change, [&] { return write_file(file); });
}

// Names one damage state for the steps here, because damage concerns the whole file and not a
// single slot.
void end(SaveFileResult result, SaveState done) {
    save_step_end(result, done, SaveState::single_file_is_damaged);
}

}  // namespace

GUEST_FUNCTION(sub_0002B5B0, single_save_file_load);
void single_save_file_load() {
    if (save_step_begin(SaveState::starting_over)) {
        save_step_note_device(scanned_device_signature, scanned_device_signature_size);
        const SaveFileResult found = save_file_check(*save_device_handle, *save_file_name);
        // If the check does not succeed, its own result ends the step and no read is tried.
        end(found == save_succeeded ? read_file() : found, SaveState::slots_are_read);
    }
}

void single_save_file_create() {
    if (save_step_begin(SaveState::creating_single_file)) {
        end(create_file(), SaveState::single_file_is_made);
    }
}

void single_save_file_load_game() {
    if (save_step_begin_on_scanned_device(SaveState::loading)) {
        // Reads the file again instead of relying on the buffer; the game is restored only if that
        // succeeds.
        const SaveFileResult result = read_file();
        if (result == save_succeeded) {
            save_slot_restore();
        }
        end(result, SaveState::loaded);
    }
}

void single_save_file_save_game() {
    // Passes on the state it was called in, where the other steps name a fixed one.
    if (save_step_begin_on_scanned_device(*save_state)) {
        const SaveFileResult result = rewrite_slot(save_record_snapshot);
        if (result == save_succeeded) {
            save_slot_take();
        }
        end(result, SaveState::saved);
    }
}

void single_save_file_begin_game() {
    if (save_step_begin_on_scanned_device(SaveState::beginning_game)) {
        const SaveFileResult result = rewrite_slot(save_slot_fill_anew);
        // The new game is taken into play only after it has been written, so a failed write does
        // not set new_game_was_saved.
        if (result == save_succeeded) {
            save_slot_restore();
            *new_game_was_saved = 1;
        }
        end(result, SaveState::new_game_is_written);
    }
}

void single_save_file_clear_slot() {
    if (save_step_begin_on_scanned_device(SaveState::clearing)) {
        // Assigns an empty record to the selected slot; the file keeps its size and the other two
        // games.
        const SaveFileResult result = rewrite_slot([](Ptr<SaveRecord> image) { *image = {}; });
        // A game whose slot was cleared no longer has a slot or device, hence -1 for both. After a
        // failed write they stay.
        if (result == save_succeeded && save_slot_is_in_play()) {
            *current_save_device = *current_save_slot = -1;
        }
        end(result, SaveState::cleared);
    }
}

// Removes the file with all three games, whichever slot is selected.
void single_save_file_delete() {
    if (save_step_begin(SaveState::deleting)) {
        end(save_file_delete(*save_device_handle, *save_file_name), SaveState::deleted);
    }
}

}  // namespace title
