// The SDK's file functions, over those of the kernel.
#include "hle/last_error.h"
#include "hle/system_calls.h"
#include "kernel/files.h"
#include "kernel/library.h"

namespace hle {

namespace {

// These calls turn the SDK's arguments into the kernel's and leave the outcome as a return value
// plus the thread's last error. Opening, reading, writing and flushing go through the kernel's Nt
// functions, with reads and writes sharing transfer. Seeking, the size and the write time work
// directly on the file object that open_file finds behind a handle. Kernel statuses pass through
// report_status, which sets the last error only on failure, so a call whose valid result can equal
// this value must clear the error itself.
constexpr u32 failed = 0xFFFF'FFFF;

// Only these two bits of the flags have an effect in sdk_file_open; it ignores the rest.
enum OpenFlag : u32 {
    FILE_FLAG_DELETE_ON_CLOSE = 0x0400'0000,
    FILE_FLAG_BACKUP_SEMANTICS = 0x0200'0000,  // folders too
};

/// Where an operation of its own thread begins and ends.
struct Overlapped {
    kernel::IoStatus result;
    u32 offset, offset_high;
    u32 event;
};
// The title fills this record in its own memory, so the layout is fixed: 8 bytes of status and
// three words of 4.
static_assert(sizeof(Overlapped) == 20);

using Transfer = u32(u32 handle, u32 event, u32 apc, u32 apc_context, kernel::IoStatus& result, u32 buffer, u32 length,
                     const s64* offset);

/// Reads or writes. The end of the file is a success with 0 bytes, except for overlapped operations.
u32 transfer(Transfer* operate, u32 handle, u32 buffer, u32 count, Ptr<u32> done_out, Ptr<Overlapped> overlapped) {
    // Cleared before the operation, so that a failed one leaves a count of 0 and not an old value.
    if (done_out) {
        *done_out = 0;
    }
    kernel::IoStatus result{};
    u32 status;
    if (overlapped) {
        // The high half is widened before the shift, or its bits would be lost: high 1 and low
        // 0x10 give 0x1'0000'0010.
        const s64 offset = static_cast<s64>(u64{overlapped->offset_high} << 32 | overlapped->offset);
        // The kernel gets the title's own status record here, because the title looks there for
        // the outcome.
        status = operate(handle, overlapped->event, 0, 0, overlapped->result, buffer, count, &offset);
        result = overlapped->result;
    } else {
        status = operate(handle, 0, 0, 0, result, buffer, count, nullptr);
        status = status == kernel::STATUS_END_OF_FILE ? u32{kernel::STATUS_SUCCESS} : status;
    }
    if (!report_status(status)) {
        return false;
    }
    if (done_out) {
        *done_out = result.information;
    }
    return true;
}

/// The kernel's disposition for the SDK's, which count from 1.
std::optional<u32> kernel_disposition(u32 disposition) {
    constexpr u32 dispositions[] = {kernel::FILE_CREATE, kernel::FILE_OVERWRITE_IF, kernel::FILE_OPEN,
                                    kernel::FILE_OPEN_IF, kernel::FILE_OVERWRITE};
    // The subtraction is unsigned, so 0 wraps to 0xFFFF'FFFF and fails the same test as 6 and
    // above. A 3 becomes index 2, FILE_OPEN.
    return disposition - 1 < std::size(dispositions) ? std::optional(dispositions[disposition - 1]) : std::nullopt;
}

// Returns null for a bad handle, with the last error already set, so callers only have to return
// their own failure value.
kernel::FileRef open_file(u32 handle) {
    kernel::FileRef file;
    return report_status(kernel::find_file(handle, 0, file)) ? file : nullptr;
}

}  // namespace

GUEST_STDCALL(sub_00155E91, sdk_file_open);
u32 sdk_file_open(Ptr<char> path, u32 access, u32 share, Ptr<void>, u32 disposition, u32 flags, u32) {
    const std::optional<u32> wanted = kernel_disposition(disposition);
    if (!path || !wanted) {
        set_last_error(ERROR_INVALID_PARAMETER);
        return failed;
    }
    GuestLocal<kernel::AnsiString> name;
    name->text = path;
    // The length field has 16 bits. The search stops at 0xFFFF, so the cast cannot wrap a long
    // path to a short one.
    name->length = static_cast<u16>(strnlen(path.get(), 0xFFFF));
    u32 options = kernel::FILE_SYNCHRONOUS_IO_NONALERT;
    if (!(flags & FILE_FLAG_BACKUP_SEMANTICS)) {
        options |= kernel::FILE_NON_DIRECTORY_FILE;
    }
    if (flags & FILE_FLAG_DELETE_ON_CLOSE) {
        options |= kernel::FILE_DELETE_ON_CLOSE;
        // The kernel deletes on close only for a handle with the right to delete, which the SDK's
        // callers need not ask for.
        access |= kernel::DELETE;
    }
    u32 handle = 0;
    kernel::IoStatus result{};
    const u32 status = kernel::NtCreateFile(handle, access, {kernel::drive_folder, name, 0}, result, nullptr, 0, share,
                                            *wanted, options);
    if (!report_status(status)) {
        // This has to follow report_status, which has just stored its general translation of the
        // status; a file that is in the way gets its own code.
        if (status == kernel::STATUS_OBJECT_NAME_COLLISION) {
            set_last_error(ERROR_FILE_EXISTS);
        }
        return failed;
    }
    const auto opened = static_cast<kernel::Opened>(result.information);
    // A success also sets the error here. Disposition 4 (FILE_OPEN_IF) returns a handle either
    // way, with ERROR_ALREADY_EXISTS for a file that was there and ERROR_SUCCESS for a new one.
    // Disposition 3 gives ERROR_SUCCESS whenever it succeeds.
    const bool may_create = *wanted == kernel::FILE_OVERWRITE_IF || *wanted == kernel::FILE_OPEN_IF;
    set_last_error(may_create && opened != kernel::Opened::created ? ERROR_ALREADY_EXISTS : ERROR_SUCCESS);
    return handle;
}

GUEST_STDCALL(sub_001559E8, sdk_file_read);
u32 sdk_file_read(u32 handle, Ptr<void> buffer, u32 count, Ptr<u32> read_out, Ptr<void> overlapped) {
    return transfer(kernel::NtReadFile, handle, buffer.address, count, read_out, overlapped.as<Overlapped>());
}

u32 sdk_file_write(u32 handle, Ptr<const void> buffer, u32 count, Ptr<u32> written_out, Ptr<void> overlapped) {
    return transfer(kernel::NtWriteFile, handle, buffer.address, count, written_out, overlapped.as<Overlapped>());
}

u32 sdk_file_flush(u32 handle) {
    kernel::IoStatus result{};
    return report_status(kernel::NtFlushBuffersFile(handle, result));
}

// Computes the new position from the chosen start and stores it only after all checks, so a
// refused seek leaves the file where it was. The end of the file is no limit: a position behind it
// is accepted.
GUEST_STDCALL(sub_00155C2F, sdk_file_seek);
u32 sdk_file_seek(u32 handle, s32 distance, Ptr<s32> distance_high, u32 origin) {
    enum : u32 { from_begin, from_position, from_end };
    const kernel::FileRef file = open_file(handle);
    if (!file) {
        return failed;
    }
    // Held from reading the old position to storing the new one, so that two relative seeks at
    // once both count.
    const std::scoped_lock lock(file->mutex);
    const u64 start = origin == from_position ? file->position : origin == from_end ? kernel::file_size(*file) : 0;
    // With a high half, the low one must not extend its sign: -1 and 0xFFFF'FFF0 together are -16.
    // Without one, the distance is itself signed, and -16 is widened as it is.
    const s64 offset = distance_high ? s64{*distance_high} << 32 | static_cast<u32>(distance) : s64{distance};
    const s64 position = static_cast<s64>(start + static_cast<u64>(offset));
    // Without a place for the high half, a position above 32 bits could not be told to the caller,
    // so it is refused.
    if (origin > from_end || (!distance_high && position > s64{0xFFFF'FFFF})) {
        set_last_error(ERROR_INVALID_PARAMETER);
        return failed;
    }
    if (position < 0) {
        set_last_error(ERROR_NEGATIVE_SEEK);
        return failed;
    }
    file->position = static_cast<u64>(position);
    if (distance_high) {
        *distance_high = static_cast<s32>(position >> 32);
    }
    set_last_error(ERROR_SUCCESS);  // tells a position of -1 from a failure
    return static_cast<u32>(position);
}

GUEST_STDCALL(sub_00155E56, sdk_file_get_size);
u32 sdk_file_get_size(u32 handle, Ptr<u32> size_high) {
    const kernel::FileRef file = open_file(handle);
    if (!file) {
        return failed;
    }
    const u64 size = kernel::file_size(*file);
    if (size_high) {
        *size_high = static_cast<u32>(size >> 32);
    }
    // A size whose low half is 0xFFFF'FFFF looks like a failure; the cleared error tells them
    // apart. A size of 0x1'0000'0005 returns 5 and stores 1.
    set_last_error(ERROR_SUCCESS);
    return static_cast<u32>(size);
}

// A time of 0 counts as no time: the result is then false, as it is for a bad handle.
u32 sdk_file_get_write_time(u32 handle, s64& write_time) {
    const kernel::FileRef file = open_file(handle);
    write_time = file ? kernel::file_write_time(*file) : 0;
    return write_time != 0;
}

// A result of 0 can mean a full volume as well as a path without one. A null path leaves the last
// error as it was.
u64 sdk_volume_get_free_bytes(Ptr<char> path) {
    kernel::VolumePath found;
    const bool exists = path && report_status(kernel::find_volume({path.get(), strnlen(path.get(), 0xFFFF)}, found));
    return exists ? found.volume->free_bytes() : 0;
}

GUEST_STDCALL(sub_0018E744, sdk_file_time_split);
u32 sdk_file_time_split(const s64& time, CalendarTime& calendar) {
    if (time < 0) {
        set_last_error(ERROR_INVALID_PARAMETER);
        return false;
    }
    kernel::TimeFields fields{};
    kernel::RtlTimeToTimeFields(time, fields);
    // The values go in by position, and the weekday stands before the day of the month, so the
    // order must match CalendarTime.
    calendar = {fields.year, fields.month,  fields.weekday, fields.day,
                fields.hour, fields.minute, fields.second,  fields.millisecond};
    return true;
}

}  // namespace hle
