// Goes through the SDK for all that a save needs: its folder, its signature, its picture and its files.
#include "title/progress/save_file.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstring>
#include <string>

#include "hle/d3d8_calls.h"
#include "hle/last_error.h"
#include "hle/system_calls.h"
#include "title/drawing/texture_record.h"
#include "title/system/heap.h"
#include "title/system/system_status.h"

namespace title {

namespace {

// Creates, opens, reads, writes, checks and deletes saves through the SDK. A save is a folder with
// a data file of the same name, which holds a SaveFileHeader with the signature and then the data.
// save_file_create and save_file_open hand out a heap record with the open file; save_file_read
// and save_file_write work on that record, and save_file_close must end its use. The file has its
// full size from its creation, and reading and writing both refuse any other size.
constexpr u32 no_file = 0xFFFFFFFF;
constexpr u32 header_size = sizeof(SaveFileHeader);

// The top bit asks for reading and the next one, 0x40000000, for writing.
enum Access : u32 { to_read = 0x80000000, to_read_and_write = 0xC0000000 };
// create_always empties a file that exists, open_existing fails when there is none, and
// open_always makes one when it is missing.
enum Disposition : u32 { create_always = 2, open_existing = 3, open_always = 4 };

u32 open_file(const std::string& path, Access access, Disposition disposition) {
    constexpr u32 normal_attributes = 0x80;
    return hle::sdk_file_open(GuestText(path), access, 0, nullptr, disposition, normal_attributes, 0);
}

struct WideName {
    char16_t text[260];
};

/// The name as the console takes it; empty when it is too long.
void convert_name(Ptr<char> name, const GuestLocal<WideName>& wide) {
    // Changes the caller's text itself. The data file's path is built from the same name
    // afterwards, so folder and file agree.
    for (Ptr<char> c = name; *c; ++c) {
        *c = *c == ':' ? ' ' : *c;
    }
    // The length -1 means up to the closing zero. One of the 260 places is held back from the
    // conversion.
    hle::sdk_text_widen(0, 0, name, -1, wide.ptr(), std::size(wide->text) - 1);
}

/// Writes the path of a save's folder; returns 0 or an error of the SDK.
u32 open_folder(Ptr<char> name, Disposition disposition, Ptr<SaveFileRecord> record) {
    const GuestLocal<WideName> wide;
    convert_name(name, wide);
    // The record's own address is passed as that of the folder text, so folder must stay the first
    // field of SaveFileRecord.
    return hle::sdk_save_folder_open(save_drive, wide.ptr(), disposition, 0, Ptr<char>{record.address},
                                     sizeof(record->folder));
}

void read_write_time(SaveFileRecord& record) {
    constexpr s64 units_per_second = 10'000'000, seconds_until_1970 = 11'644'473'600;  // the console counts from 1601
    s64 time;
    if (hle::sdk_file_get_write_time(record.file, time)) {
        // File times count in units of 100 nanoseconds. 116,444,736,000,000,000 units are
        // 11,644,473,600 seconds, which gives 0, the start of 1970. When the time cannot be read,
        // write_time stays as it was.
        record.write_time = system_local_time(time / units_per_second - seconds_until_1970);
    }
}

/// Gives the caller a record that stays.
SaveFileResult hand_out(SaveFileRecord& opened, Ptr<SaveFileRecord>& record) {
    // The caller's record is a local one, so its contents are copied to the heap; save_file_close
    // frees the copy.
    record = heap_new<SaveFileRecord>();
    if (!record) {
        // With no record to hold the handle, nobody could close the file later.
        hle::sdk_handle_close(opened.file);
        return save_failed;
    }
    // The time is read before the copy is made, so that the copy has it too.
    read_write_time(opened);
    *record = opened;
    return save_succeeded;
}

bool read_at(u32 file, s32 position, Ptr<void> buffer, u32 length) {
    const GuestLocal<u32> count;
    // A read that succeeds but brings fewer bytes than asked for counts as a failure.
    return hle::sdk_file_seek(file, position, nullptr, 0) == static_cast<u32>(position) &&
           hle::sdk_file_read(file, buffer, length, count, nullptr) && *count == length;
}

bool write_at(u32 file, s32 position, Ptr<const void> data, u32 length) {
    const GuestLocal<u32> count;
    // A write counts only when the position was reached and the whole length was written.
    return hle::sdk_file_seek(file, position, nullptr, 0) == static_cast<u32>(position) &&
           hle::sdk_file_write(file, data, length, count, nullptr) && *count == length;
}

/// What the SDK's last error means for a save that could not be written.
SaveFileResult write_failure() {
    // Call this straight after the failed call, since a later SDK call may replace the last error.
    return hle::sdk_get_last_error() == hle::ERROR_DISK_FULL ? save_device_is_full : save_failed;
}

bool write_zeros(u32 file, u32 length) {
    const TemporaryMemory temporary;
    const Ptr<void> zeros = heap_allocate(length);
    // Writing the full length at once gives the file the size that save_file_write asks for, and
    // shows a full disk at creation and not at the first save.
    const bool is_written = zeros && write_at(file, 0, zeros, length);
    heap_free(zeros);
    return is_written;
}

u32 blocks_of(u64 bytes) {
    constexpr u64 block_size = 16 << 10;
    // Rounds up to whole blocks of 16,384 bytes: 0 bytes need none, 1 byte needs one and 16,385
    // bytes need two. The sum is made in 64 bits, so lengths near the limit of u32 do not
    // overflow.
    return static_cast<u32>((bytes + block_size - 1) / block_size);
}

}  // namespace

GUEST_FUNCTION(sub_00165E30, save_file_open);
SaveFileResult save_file_open(s32, Ptr<char> name, Ptr<SaveFileRecord>& record) {
    record = nullptr;
    const GuestLocal<SaveFileRecord> opened;
    if (open_folder(name, open_existing, opened) != 0) {
        return save_failed;
    }
    // The two texts are joined as they are, so the folder must end with its separator.
    const std::string path = std::string(opened->folder) + name.get();
    opened->file = open_file(path, to_read_and_write, open_existing);
    if (opened->file == no_file) {
        std::fprintf(stderr, "[SAVE] %s cannot be written to (error %u)\n", path.c_str(), hle::sdk_get_last_error());
        // A file that cannot be written can still be opened for reading, so the player can load
        // it.
        opened->file = open_file(path, to_read, open_existing);
    }
    return opened->file == no_file ? save_failed : hand_out(*opened, record);
}

static SaveFileResult read_checked(Ptr<SaveFileRecord> record, Ptr<void> buffer, u32 length) {
    const GuestLocal<SaveFileHeader> header, actual;
    // A file that is too short or too long is damaged, whatever it contains.
    if (hle::sdk_file_get_size(record->file, nullptr) != length + header_size) {
        return save_is_damaged;
    }
    if (!read_at(record->file, 0, header, header_size) || !read_at(record->file, header_size, buffer, length)) {
        // A read that fails without an error of the SDK came back short, which points to the file.
        return hle::sdk_get_last_error() == hle::ERROR_SUCCESS ? save_is_damaged : save_failed;  // or the disk is
    }
    // The signature is made anew from the data just read and compared with the one stored in the
    // header.
    if (!save_file_make_signature(buffer, length, actual)) {
        return save_failed;
    }
    return std::ranges::equal(header->signature, actual->signature) ? save_succeeded : save_is_damaged;
}

GUEST_FUNCTION(sub_00165FD0, save_file_read);
SaveFileResult save_file_read(Ptr<SaveFileRecord> record, Ptr<void> buffer, u32 length) {
    const SaveFileResult result = read_checked(record, buffer, length);
    // read_checked fills the buffer before it compares signatures, so every failure clears it, and
    // the caller finds zeros instead of unchecked data.
    if (result != save_succeeded) {
        std::memset(buffer.get(), 0, length);  // lists of saved games would show what is damaged
    }
    return result;
}

GUEST_FUNCTION(sub_001660F0, save_file_write);
SaveFileResult save_file_write(Ptr<SaveFileRecord> record, Ptr<void> data, u32 length) {
    if (hle::sdk_file_get_size(record->file, nullptr) != length + header_size) {
        return save_is_damaged;
    }
    // The signature is made before anything is written, so a failure here leaves the file
    // untouched.
    const GuestLocal<SaveFileHeader> header;
    if (!save_file_make_signature(data, length, header)) {
        return save_failed;
    }
    // The old data stay until the new ones are safe on the disk.
    if (!write_at(record->file, 0, header, header_size) || !write_at(record->file, header_size, data, length) ||
        !hle::sdk_file_flush(record->file)) {
        return write_failure();
    }
    // save_file_get_time answers from the record, which would otherwise still tell the time of the
    // earlier save.
    read_write_time(*record);
    return save_succeeded;
}

GUEST_FUNCTION(sub_001662B0, save_file_close);
u32 save_file_close(Ptr<SaveFileRecord> record) {
    // Accepts a null record, and one without a file, for which no handle is closed.
    if (record && record->file != no_file) {
        hle::sdk_handle_close(record->file);
    }
    heap_free(record);
    return 0;
}

GUEST_FUNCTION(sub_00166430, save_file_create);
SaveFileResult save_file_create(s32 device, Ptr<char> name, u32 length, Ptr<SaveFileRecord>& record,
                                Ptr<SaveExtras> extras) {
    record = nullptr;
    SaveSpaceReport space;
    // The space is checked before a folder is made, so a save that does not fit leaves nothing
    // behind.
    if (save_device_check_space(device, length, extras, space) != save_succeeded) {
        return save_device_is_full;
    }
    const GuestLocal<SaveFileRecord> created;
    // Trying to open the folder first tells whether it was there; open_always alone would hide
    // that, and the clean-up below must not delete the folder of an earlier save.
    const bool is_new = open_folder(name, open_existing, created) != 0;
    const u32 error = is_new ? open_folder(name, open_always, created) : u32{hle::ERROR_SUCCESS};
    if (error != hle::ERROR_SUCCESS) {
        return error == hle::ERROR_CANNOT_MAKE ? save_is_damaged : save_failed;
    }
    created->file = open_file(std::string(created->folder) + name.get(), to_read_and_write, create_always);
    if (created->file == no_file || !write_zeros(created->file, length + header_size)) {
        // The reason is kept before closing and deleting, which may change the SDK's last error.
        const SaveFileResult failure = write_failure();
        hle::sdk_handle_close(created->file);
        if (is_new) {
            save_file_delete(device, name);  // a folder without data would look like a damaged save
        }
        return failure;
    }
    if (extras && extras->picture) {
        TextureRecord& picture = *extras->picture;
        // The result is not used: a save without its picture still counts as created. The address
        // again stands for the folder text at the start of the record.
        save_file_write_picture(Ptr<char>{created.ptr().address}, Ptr<hle::TextureHeader>::of(picture.colours),
                                Ptr<hle::GraphicsResource>::of(picture.palette));
    }
    return hand_out(*created, record);
}

GUEST_FUNCTION(sub_00165DD0, save_file_delete);
SaveFileResult save_file_delete(s32, Ptr<char> name) {
    const GuestLocal<WideName> wide;
    // The name goes through the same conversion as at creation, so it leads to the same folder.
    convert_name(name, wide);
    return hle::sdk_save_folder_delete(save_drive, wide.ptr()) == 0 ? save_succeeded : save_failed;
}

GUEST_FUNCTION(sub_00165C70, save_file_check);
SaveFileResult save_file_check(s32, Ptr<char> name) {
    const GuestLocal<SaveFileRecord> found;
    if (open_folder(name, open_existing, found) != 0) {
        return save_is_missing;
    }
    const u32 file = open_file(std::string(found->folder) + name.get(), to_read, open_existing);
    if (file != no_file) {
        hle::sdk_handle_close(file);
        return save_succeeded;
    }
    if (hle::sdk_get_last_error() != hle::ERROR_FILE_NOT_FOUND) {
        return save_succeeded;  // it is there: opening it will tell that it cannot be read
    }
    // The folder exists but has no data file. If it holds one of the marker files, a save was once
    // made there and counts as damaged; otherwise there is no save.
    return save_file_check_folder(Ptr<char>{found.ptr().address}) ? save_is_damaged : save_is_missing;
}

constexpr Text save_picture_file{0x20F474, "saveimage.xbx"};  // also tells that a folder holds a save

GUEST_FUNCTION(sub_00165980, save_file_check_folder);
bool save_file_check_folder(Ptr<char> folder) {
    // One of the two files is enough.
    for (const Ptr<char> marker : {save_picture_file, Text{0x20F464, "savemeta.xbx"}}) {
        const u32 file = open_file(std::string(folder.get()) + marker.get(), to_read, open_existing);
        if (file != no_file) {
            hle::sdk_handle_close(file);
            return true;
        }
    }
    return false;
}

GUEST_FUNCTION(sub_001662E0, save_file_get_time);
u32 save_file_get_time(Ptr<SaveFileRecord> record, DateTime& time) {
    if (!record) {
        return 1;
    }
    // Gives the time noted when the record was handed out or last written, without asking the
    // disk.
    time = record->write_time;
    return 0;
}

GUEST_FUNCTION(sub_00165930, save_file_make_signature);
bool save_file_make_signature(Ptr<void> data, u32 length, Ptr<void> signature) {
    constexpr u32 no_signature = 0xFFFFFFFF;
    const u32 calculation = hle::sdk_signature_begin(0);
    if (calculation == no_signature) {
        return false;
    }
    const bool is_added = hle::sdk_signature_add(calculation, data, length) == 0;
    // The calculation is ended even when adding the data failed, so that none stays open; is_added
    // therefore comes after the call and not before it.
    return hle::sdk_signature_end(calculation, signature) == 0 && is_added;
}

namespace {

/// The palette as the conversion takes it. It has no transparent colours.
struct OpaquePalette {
    struct Colour {
        u8 red, green, blue, alpha;
    } colours[256];

    void read(Ptr<hle::GraphicsResource> palette) {
        const Ptr<const u32> stored = hle::d3d_palette_lock(palette, hle::lock_read_only);
        for (u32 i = 0; i < std::size(colours); ++i) {
            const auto part = [&](int shift) { return static_cast<u8>(stored[i] >> shift); };
            // A stored colour has alpha in its top byte, then red, green and blue. 0xFF102030
            // becomes red 0x10, green 0x20 and blue 0x30, and alpha is 255 whatever was stored.
            colours[i] = {part(16), part(8), part(0), 255};
        }
    }
};

bool convert_picture(Ptr<hle::TextureHeader> texture, Ptr<hle::GraphicsResource> palette, u32 format,
                     Ptr<hle::SurfaceHeader> picture) {
    constexpr u32 palette_indices = 11;
    constexpr u32 default_filter = 0xFFFFFFFF;
    const GuestLocal<OpaquePalette> colours;
    const bool has_palette = format == palette_indices;
    // The palette is touched only for the format with palette indices, so for other formats it is
    // not read at all.
    if (has_palette) {
        colours->read(palette);
    }
    const Ptr<hle::SurfaceHeader> level = hle::d3d_texture_get_surface(texture, 0);
    const s32 result =
        hle::sdk_surface_convert(picture, nullptr, nullptr, level, has_palette ? colours.ptr() : Ptr<OpaquePalette>{},
                                 nullptr, default_filter, 0);
    // Getting the surface of a texture adds a reference, which must be given back whether the
    // conversion worked or not.
    hle::d3d_resource_release(level);
    // Negative results are errors, as usual with Direct3D.
    return result >= 0;
}

}  // namespace

GUEST_FUNCTION(sub_00165AA0, save_file_write_picture);
bool save_file_write_picture(Ptr<char> folder, Ptr<hle::TextureHeader> texture, Ptr<hle::GraphicsResource> palette) {
    constexpr u32 compressed = 12;  // DXT1
    hle::SurfaceDescription level;
    hle::d3d_texture_describe_level(texture, 0, level);
    // The picture gets the size of the texture's largest level, so the conversion does not scale.
    const Ptr<hle::SurfaceHeader> picture = hle::d3d_surface_create(level.width, level.height, compressed);
    if (!picture) {
        return false;
    }
    const GuestText path(std::string(folder.get()) + save_picture_file.get());
    // The file is written only after a successful conversion; the surface is released below in
    // both cases.
    const bool is_written = convert_picture(texture, palette, level.format, picture) &&
                            hle::sdk_packed_texture_write(picture, path, true) >= 0;
    hle::d3d_resource_release(picture);
    return is_written;
}

GUEST_FUNCTION(sub_00166360, save_device_check_space);
SaveFileResult save_device_check_space(s32 device, u32 length, Ptr<SaveExtras>, SaveSpaceReport& report) {
    save_device_get_free_blocks(device, report.free);
    // A length of 0 needs no blocks, so such a call succeeds and simply reports the free space.
    // The header counts towards the length; the extras do not.
    report.needed = length ? blocks_of(u64{length} + header_size) : 0;
    return report.needed > report.free ? save_device_is_full : save_succeeded;
}

GUEST_FUNCTION(sub_00166310, save_device_get_free_blocks);
u32 save_device_get_free_blocks(s32, u32& blocks) {
    // Free space is told in the same blocks as the need, so that the two can be compared. The
    // device number plays no part.
    blocks = blocks_of(hle::sdk_volume_get_free_bytes(save_drive));
    return 0;
}

GUEST_FUNCTION(sub_00165C40, save_device_open);
s32 save_device_open(u32) {
    // Gives -1 for every argument.
    return -1;
}

constexpr Ptr<u32> save_device_signature{0x35CDF4};  // always 0

GUEST_FUNCTION(sub_00165C50, save_device_get_signature);
u32 save_device_get_signature(s32, Ptr<u32>& signature, u32& size) {
    // Hands out the address of the one shared word, not a copy of it.
    signature = save_device_signature;
    size = sizeof(u32);
    return 0;
}

}  // namespace title
