// Finds, reads, writes, signs, pictures and deletes the files of a saved game.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/system_status.h"

namespace title {

/// Head of a saved game's data file.
struct SaveFileHeader {
    u32 signature[5];  // of the data block, which follows the header in the file
    u8 unknown_20[4];
};
static_assert(sizeof(SaveFileHeader) == 24);

/// An open data file of a saved game.
struct SaveFileRecord {
    char folder[500];     // path of the save's folder
    u32 file;             // handle of the open data file, -1 without one
    DateTime write_time;  // when the data file was last written
};
static_assert(sizeof(SaveFileRecord) == 516);

inline constexpr Ptr<u32> save_device_signature{0x35CDF4};  // always 0

inline constexpr Ptr<char> save_description_file{0x20F464};  // 12 characters; tells that a folder holds a saved game
inline constexpr Ptr<char> save_picture_file{0x20F474};      // 13 characters
inline constexpr Ptr<char> save_drive{0x20F484};

/// Calculates the 20-byte signature of a data block; returns 1 on success.
inline constexpr Original<u32(Ptr<void> data, u32 length, Ptr<void> signature)> save_file_make_signature{0x00165930};

/// Returns 1 when the folder holds one of the two files that mark a save.
inline constexpr Original<u32(Ptr<char> folder)> save_file_check_folder{0x00165980};

/// Writes a texture's first level as the save's picture file; returns 1 on success.
inline constexpr Original<u32(Ptr<char> folder, Ptr<void> texture, Ptr<void> palette)> save_file_write_picture{
    0x00165AA0};

/// Returns -1, which the callers use as the save device handle.
inline constexpr Original<s32(u32 selector)> save_device_open{0x00165C40};

/// Writes the address and the size 4 of the save device's signature word and returns 0.
inline constexpr Original<u32(s32 device, u32& data, u32& size)> save_device_get_signature{0x00165C50};

/// Returns 0 when the save's data file opens, 12 when only its folder is there and 9 when there is no such save.
inline constexpr Original<u32(s32 device, Ptr<char> name)> save_file_check{0x00165C70};

/// Deletes a save; returns 0 on success.
inline constexpr Original<u32(s32 device, Ptr<char> name)> save_file_delete{0x00165DD0};

/// Opens a save's data file and hands out its record; returns 0 on success and 1 on failure, with the record null.
inline constexpr Original<u32(s32 device, Ptr<char> name, Ptr<SaveFileRecord>& record)> save_file_open{0x00165E30};

/// Reads the data block and checks its signature; returns 0 only when both are right.
inline constexpr Original<u32(Ptr<SaveFileRecord> record, Ptr<void> buffer, u32 length)> save_file_read{0x00165FD0};

/// Writes the data block with its signature header; returns 0 on success.
inline constexpr Original<u32(Ptr<SaveFileRecord> record, Ptr<void> data, u32 length)> save_file_write{0x001660F0};

/// Closes the data file, frees the record and returns 0; null is accepted.
inline constexpr Original<u32(Ptr<SaveFileRecord> record)> save_file_close{0x001662B0};

/// Copies the six 16-bit words of the last write time; returns 1 for a null record.
inline constexpr Original<u32(Ptr<SaveFileRecord> record, Ptr<void> time)> save_file_get_time{0x001662E0};

/// Writes the free space of the save drive in 16 KB blocks and returns 0.
inline constexpr Original<u32(s32 device, u32& blocks)> save_device_get_free_blocks{0x00166310};

/// Writes the two-word free-space report and returns 10 when a save of that size does not fit, else 0.
inline constexpr Original<u32(s32 device, u32 size, Ptr<void> options, Ptr<void> report)> save_device_check_space{
    0x00166360};

/// Creates a save with its picture and room for the data and hands out its open record; returns 0 on success.
inline constexpr Original<u32(s32 device, Ptr<char> name, u32 size, Ptr<SaveFileRecord>& record, Ptr<void> options)>
    save_file_create{0x00166430};

}  // namespace title
