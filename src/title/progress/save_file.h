// Reads and writes the files of saved games on the console's disk, signed and with a picture.
//
// Each save has a folder on the save drive, in which the console's menus find its name and its picture. Its data lies
// in a file with the save's name, behind a signature.
#pragma once

#include "guest/guest.h"
#include "hle/d3d8/graphics_records.h"
#include "title/records.h"
#include "title/system/system_status.h"

namespace title {

enum SaveFileResult : u32 {
    save_succeeded = 0,
    save_failed = 1,
    save_is_missing = 9,
    save_device_is_full = 10,
    save_is_damaged = 12,  // or there are too many saves for a new one
};

/// Head of a saved game's data file.
struct SaveFileHeader {
    u32 signature[5];  // of the data block, which follows the header in the file
    u8 unknown_20[4];
};
static_assert(sizeof(SaveFileHeader) == 24);

/// An open data file of a saved game.
struct SaveFileRecord {
    char folder[500];     // path of the save's folder, with a separator at its end
    u32 file;             // handle of the open data file, -1 without one
    DateTime write_time;  // when the data file was last written
};
static_assert(sizeof(SaveFileRecord) == 516);

/// What a new save gets besides its data.
struct SaveExtras {
    Ptr<TextureRecord> picture;  // null: none
    u8 unknown_4[252];
};
static_assert(sizeof(SaveExtras) == 256);

/// In blocks of 16 KB.
struct SaveSpaceReport {
    u32 free;
    u32 needed;  // by the save that was asked about
};

// Names lose their colons where they stand: the console allows none.

/// Opens a save's data file, on a disk that is only read just to read it. The record is null on failure.
SaveFileResult save_file_open(s32 device, Ptr<char> name, Ptr<SaveFileRecord>& record);

/// Reads the data block and checks its signature.
SaveFileResult save_file_read(Ptr<SaveFileRecord> record, Ptr<void> buffer, u32 length);

/// Writes the data block with its signature. It must be as long as when the save was created. After a failure the save
/// is as it was.
SaveFileResult save_file_write(Ptr<SaveFileRecord> record, Ptr<void> data, u32 length);

/// Closes the data file, frees the record and returns 0; null is accepted.
u32 save_file_close(Ptr<SaveFileRecord> record);

/// Place for a save that is open until the end of a scope: save_file_open(device, name, save.record).
struct OpenSave {
    OpenSave() = default;
    ~OpenSave() { save_file_close(record); }
    OpenSave(const OpenSave&) = delete;
    OpenSave& operator=(const OpenSave&) = delete;

    Ptr<SaveFileRecord> record;
};

/// Creates a save with its picture and room for the data, and opens it. Until data is written it counts as damaged. An
/// existing save is replaced.
SaveFileResult save_file_create(s32 device, Ptr<char> name, u32 length, Ptr<SaveFileRecord>& record,
                                Ptr<SaveExtras> extras);

/// Deletes a save with all its files.
SaveFileResult save_file_delete(s32 device, Ptr<char> name);

/// Tells whether there is such a save. It is damaged when there is only its folder.
SaveFileResult save_file_check(s32 device, Ptr<char> name);

/// Whether the folder holds one of the two files that mark a save.
bool save_file_check_folder(Ptr<char> folder);

/// Copies the time at which the data was last written; returns 1 for a null record, else 0.
u32 save_file_get_time(Ptr<SaveFileRecord> record, DateTime& time);

/// Calculates the 20-byte signature of a data block; returns false on failure.
bool save_file_make_signature(Ptr<void> data, u32 length, Ptr<void> signature);

/// Writes a texture's first level as the save's picture file. Only textures of palette indices need a palette.
bool save_file_write_picture(Ptr<char> folder, Ptr<hle::TextureHeader> texture, Ptr<hle::GraphicsResource> palette);

/// Tells how much room is left, and whether a save of that length still fits; one of length 0 always does.
SaveFileResult save_device_check_space(s32 device, u32 length, Ptr<SaveExtras> extras, SaveSpaceReport& report);

/// Writes the free space of the save drive in blocks of 16 KB and returns 0.
u32 save_device_get_free_blocks(s32 device, u32& blocks);

/// There is only one save device: returns -1 as its handle, which nobody looks at.
s32 save_device_open(u32 selector);

/// Writes address and size of the save device's signature and returns 0.
u32 save_device_get_signature(s32 device, Ptr<u32>& signature, u32& size);

inline constexpr Text save_drive{0x20F484, "U:"};

}  // namespace title
