// Reading and writing files.
//
// Every operation is finished when its call returns.
#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <filesystem>

#include "kernel/dispatcher.h"
#include "kernel/exports.h"
#include "kernel/files.h"
#include "kernel/library.h"
#include "kernel/memory.h"
#include "kernel/threads.h"

namespace kernel {

namespace {

constexpr u32 segment_size = 4096;  // of scattered reads and gathered writes

// Offsets with a meaning of their own.
constexpr s64 end_of_file_offset = -1;
constexpr s64 current_offset = -2;

/// Tells the title that an operation has ended.
void complete(u32 event, u32 apc, u32 apc_context, IoStatus& result, IoStatus outcome) {
    result = outcome;
    if (!succeeded(outcome.status)) {
        return;  // the caller sees the failure at once and waits for nothing
    }
    if (event) {
        NtSetEvent(event, nullptr);
    }
    if (apc) {
        queue_user_apc(current_thread(), apc, apc_context, guest::address_of(&result), 0);
    }
}

/// Sectors that were never written are zeros, but for the begin of a partition, which is always formatted.
s64 read_device(const File& file, u8* buffer, u64 length, u64 offset) {
    if (offset >= file.volume.size) {
        return 0;
    }
    length = std::min(length, file.volume.size - offset);
    std::memset(buffer, 0, length);
    if (file.host->descriptor >= 0 && read_fully(file.host->descriptor, buffer, length, offset) < 0) {
        return -1;
    }
    if (file.volume.folder && !file.volume.is_disc && offset == 0 && buffer[0] == 0) {
        const DiskFormat format = file.volume.format();
        std::memcpy(buffer, &format, std::min<u64>(length, sizeof(format)));
    }
    return static_cast<s64>(length);
}

/// A title formats a cache drive by writing its first sector: then its files are gone. Other drives are never
/// formatted, since they hold what the player has saved.
u32 prepare_device_write(const File& file, u64 offset, u64 length) {
    const Volume& volume = file.volume;
    if (!volume.folder) {
        return offset + length <= volume.size ? STATUS_SUCCESS : STATUS_INVALID_PARAMETER;
    }
    if (volume.is_disc || !volume.is_cache() || offset + length > volume.size) {
        return STATUS_ACCESS_DENIED;
    }
    if (offset == 0) {
        std::error_code error;
        for (const auto& entry : std::filesystem::directory_iterator(volume.root(), error)) {
            std::filesystem::remove_all(entry.path(), error);
        }
    }
    return STATUS_SUCCESS;
}

/// Where an operation begins. The file's lock is held.
u32 find_offset(const File& file, const s64* given, bool is_write, u64& offset) {
    const bool appends = is_write && !(file.access & (write_access & ~FILE_APPEND_DATA));
    if (appends || (is_write && given && *given == end_of_file_offset)) {
        offset = file_size(file);
    } else if (!given || *given == current_offset) {
        offset = file.position;
    } else if (*given < 0) {
        return STATUS_INVALID_PARAMETER;
    } else {
        offset = static_cast<u64>(*given);
    }
    return STATUS_SUCCESS;
}

/// Reads from the disc's folder. A cable that slipped or a network that was away fails for a moment only, but files
/// that were open may fail for ever: so it is opened again.
s64 read_disc(const HostFile& file, u8* buffer, u64 length, u64 offset) {
    using Clock = std::chrono::steady_clock;
    constexpr auto longest_wait = std::chrono::seconds(5);  // with the disk's own, which may take longer by itself
    constexpr useconds_t pause = 100'000;
    const Clock::time_point end = Clock::now() + longest_wait;
    s64 count = read_fully(file.descriptor, buffer, length, offset);
    const int error = errno;
    while (count < 0 && Clock::now() < end) {
        if (const int again = open(file.path.c_str(), O_RDONLY | O_CLOEXEC | O_NOCTTY); again >= 0) {
            dup3(again, file.descriptor, O_CLOEXEC);
            close(again);
            count = read_fully(file.descriptor, buffer, length, offset);
        }
        if (count < 0) {
            usleep(pause);
        }
    }
    errno = error;  // of the read: why the file cannot be opened again says less
    return count;
}

/// Reads into guest memory; the file's lock is held.
IoStatus read_at(File& file, u64 offset, u32 buffer, u32 length) {
    if (length == 0) {
        return {STATUS_SUCCESS, 0};
    }
    u8* const target = guest::host(buffer);
    const s64 count = file.kind == File::Kind::device ? read_device(file, target, length, offset)
                      : file.volume.is_disc           ? read_disc(*file.host, target, length, offset)
                                                      : read_fully(file.host->descriptor, target, length, offset);
    if (count <= 0) {
        return {count < 0 ? host_failure(*file.host, "read") : u32{STATUS_END_OF_FILE}, 0};
    }
    file.position = offset + static_cast<u64>(count);
    return {STATUS_SUCCESS, static_cast<u32>(count)};
}

IoStatus write_at(File& file, u64 offset, u32 buffer, u32 length) {
    if (file.kind == File::Kind::device) {
        if (const u32 status = prepare_device_write(file, offset, length); !succeeded(status)) {
            return {status, 0};
        }
    } else if (offset > largest_file || length > largest_file - offset) {
        return {STATUS_DISK_FULL, 0};
    }
    if (const u32 status = begin_change(file); !succeeded(status)) {
        return {status, 0};
    }
    const u64 size_before = file_size(file);
    if (write_fully(file.host->descriptor, guest::host(buffer), length, offset) < 0) {
        const u32 status = status_of_errno(errno);
        if (file_size(file) > size_before) {  // on a full disk no part of the new data stays
            resize_file(file, size_before);
        }
        file.host->note_lost(offset, status);
        return {status, 0};
    }
    file.host->note_written(offset, offset + length);
    file.position = offset + length;
    return {STATUS_SUCCESS, length};
}

}  // namespace

s64 read_fully(int descriptor, u8* buffer, u64 length, u64 offset) {
    u64 done = 0;
    while (done < length) {
        const s64 count = pread(descriptor, buffer + done, length - done, static_cast<off_t>(offset + done));
        if (count < 0 && errno == EINTR) {
            continue;
        }
        if (count < 0) {
            return -1;
        }
        if (count == 0) {
            break;
        }
        done += static_cast<u64>(count);
    }
    return static_cast<s64>(done);
}

s64 write_fully(int descriptor, const u8* buffer, u64 length, u64 offset) {
    u64 done = 0;
    while (done < length) {
        const s64 count = pwrite(descriptor, buffer + done, length - done, static_cast<off_t>(offset + done));
        if (count < 0 && errno != EINTR && !make_room(errno)) {
            return -1;
        }
        done += static_cast<u64>(std::max<s64>(count, 0));
    }
    return static_cast<s64>(done);
}

u32 NtReadFile(u32 handle, u32 event, u32 apc, u32 apc_context, IoStatus& result, u32 buffer, u32 length,
               const s64* offset) {
    FileRef file;
    if (const u32 status = find_file(handle, read_access, file); !succeeded(status)) {
        return status;
    }
    if (length != 0 && !guest::memory_is_mapped(buffer, length)) {
        return STATUS_ACCESS_VIOLATION;
    }
    const std::scoped_lock lock(file->mutex);
    u64 begin;
    if (const u32 status = find_offset(*file, offset, false, begin); !succeeded(status)) {
        return status;
    }
    const IoStatus outcome = read_at(*file, begin, buffer, length);
    complete(event, apc, apc_context, result, outcome);
    return outcome.status;
}
KERNEL_FUNCTION(219, NtReadFile)

u32 NtWriteFile(u32 handle, u32 event, u32 apc, u32 apc_context, IoStatus& result, u32 buffer, u32 length,
                const s64* offset) {
    FileRef file;
    if (const u32 status = find_file(handle, write_access, file); !succeeded(status)) {
        return status;
    }
    if (length != 0 && !guest::memory_is_mapped(buffer, length)) {
        return STATUS_ACCESS_VIOLATION;
    }
    const std::scoped_lock lock(hard_disk().mutex, file->mutex);
    u64 begin;
    if (const u32 status = find_offset(*file, offset, true, begin); !succeeded(status)) {
        return status;
    }
    const IoStatus outcome = write_at(*file, begin, buffer, length);
    complete(event, apc, apc_context, result, outcome);
    return outcome.status;
}
KERNEL_FUNCTION(236, NtWriteFile)

namespace {

/// Runs an operation on a list of pages, one after the other.
template <class Operation>
u32 for_segments(u32 event, u32 apc, u32 apc_context, IoStatus& result, const u32* segments, u32 length,
                 const s64* offset, Operation operate) {
    if (!is_readable(segments, (length + segment_size - 1) / segment_size)) {
        return STATUS_ACCESS_VIOLATION;
    }
    const s64 begin = offset ? *offset : current_offset;
    IoStatus total{STATUS_SUCCESS, 0};
    while (total.information < length) {
        const s64 place = begin < 0 ? begin : begin + total.information;
        IoStatus part{};
        const u32 size = std::min(segment_size, length - total.information);
        const u32 status = operate(part, *segments++, size, &place);
        if (!succeeded(status)) {
            total.status = total.information && status == STATUS_END_OF_FILE ? u32{STATUS_SUCCESS} : status;
            break;
        }
        total.information += part.information;
        if (part.information < size) {
            break;
        }
    }
    complete(event, apc, apc_context, result, total);
    return total.status;
}

}  // namespace

static u32 NtReadFileScatter(u32 handle, u32 event, u32 apc, u32 apc_context, IoStatus& result, const u32* segments,
                             u32 length, const s64* offset) {
    return for_segments(event, apc, apc_context, result, segments, length, offset,
                        [&](IoStatus& part, u32 buffer, u32 size, const s64* place) {
                            return NtReadFile(handle, 0, 0, 0, part, buffer, size, place);
                        });
}
KERNEL_FUNCTION(220, NtReadFileScatter)

static u32 NtWriteFileGather(u32 handle, u32 event, u32 apc, u32 apc_context, IoStatus& result, const u32* segments,
                             u32 length, const s64* offset) {
    return for_segments(event, apc, apc_context, result, segments, length, offset,
                        [&](IoStatus& part, u32 buffer, u32 size, const s64* place) {
                            return NtWriteFile(handle, 0, 0, 0, part, buffer, size, place);
                        });
}
KERNEL_FUNCTION(237, NtWriteFileGather)

/// Hands a finished operation to the routine that the title has named for it. Its record begins with the result.
static void NtUserIoApcDispatcher(u32 routine, const IoStatus& result, u32) {
    const bool is_done = succeeded(result.status);
    Callback<void(u32, u32, u32), Stdcall>{routine}(is_done ? 0 : RtlNtStatusToDosError(result.status),
                                                    is_done ? result.information : 0, guest::address_of(&result));
}
KERNEL_FUNCTION(232, NtUserIoApcDispatcher)

u32 NtFlushBuffersFile(u32 handle, IoStatus& result) {
    FileRef file;
    u32 status = find_file(handle, 0, file);
    if (succeeded(status)) {
        const std::scoped_lock lock(hard_disk().mutex);
        status = finish_draft(*file->host);
        result = {status, 0};
    }
    return status;
}
KERNEL_FUNCTION(198, NtFlushBuffersFile)

}  // namespace kernel
