// The title's open files, folders and drives.
#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "kernel/hard_disk.h"
#include "kernel/volumes.h"

namespace kernel {

// The ways to access a file, as titles ask for them.
enum Access : u32 {
    FILE_READ_DATA = 0x0000'0001,
    FILE_WRITE_DATA = 0x0000'0002,
    FILE_APPEND_DATA = 0x0000'0004,
    FILE_WRITE_ATTRIBUTES = 0x0000'0100,
    DELETE = 0x0001'0000,
    SYNCHRONIZE = 0x0010'0000,
    MAXIMUM_ALLOWED = 0x0200'0000,
    GENERIC_ALL = 0x1000'0000,
    GENERIC_WRITE = 0x4000'0000,
    GENERIC_READ = 0x8000'0000,
};

// All accesses that let a title read or write a file.
inline constexpr u32 read_access = FILE_READ_DATA | GENERIC_READ | GENERIC_ALL | MAXIMUM_ALLOWED;
inline constexpr u32 write_access = FILE_WRITE_DATA | FILE_APPEND_DATA | GENERIC_WRITE | GENERIC_ALL;

inline constexpr u64 largest_file = 0xFFFF'FFFF;  // on the console's hard disk

enum ShareAccess : u32 { FILE_SHARE_READ = 1, FILE_SHARE_WRITE = 2, FILE_SHARE_DELETE = 4 };

/// What happens when a file exists and when it does not.
enum Disposition : u32 { FILE_SUPERSEDE, FILE_OPEN, FILE_CREATE, FILE_OPEN_IF, FILE_OVERWRITE, FILE_OVERWRITE_IF };

enum OpenOption : u32 {
    FILE_DIRECTORY_FILE = 0x0001,
    FILE_SYNCHRONOUS_IO_NONALERT = 0x0020,
    FILE_NON_DIRECTORY_FILE = 0x0040,
    FILE_DELETE_ON_CLOSE = 0x1000,
};

/// What an open has done.
enum class Opened : u32 { superseded, opened, created, overwritten, exists, does_not_exist };

/// The result of an operation, where the title looks for it.
struct IoStatus {
    u32 status;
    u32 information;  // mostly the bytes that were transferred
};

struct File : Object {
    enum class Kind : u8 { file, folder, device };

    File(const Volume& file_volume, Kind file_kind)
        : Object(ObjectType::file, 0), volume(file_volume), kind(file_kind) {}
    ~File() override;

    const Volume& volume;
    const Kind kind;
    u32 access = 0;
    u32 share = 0;
    std::shared_ptr<HostFile> host = std::make_shared<HostFile>();

    std::mutex mutex;        // guards what follows; taken after the hard disk's
    std::string title_path;  // on the volume
    u64 position = 0;
    std::string pattern;             // of the search in a folder
    std::vector<std::string> found;  // what it has still to tell, the next one last
    bool is_searching = false;
};
using FileRef = std::shared_ptr<File>;

/// The open file behind a handle, for an operation that needs one of the accesses (0: none).
u32 find_file(u32 handle, u32 access, FileRef& file);

/// Renames a file within its volume. The folder of the new name must exist.
u32 rename_file(File& file, const VolumePath& target, bool replace);

/// Lets a file vanish when it is closed, or stay.
u32 set_deleted_on_close(File& file, bool is_deleted);

u64 file_size(const File& file);

/// When the file was written last, in 100 ns since the year 1601.
s64 file_write_time(const File& file);

/// Before a change of a file's content, of which the first `kept` bytes will stay. The hard disk is locked.
u32 begin_change(File& file, u64 kept = HostFile::nothing);

/// Sets a file's length; new bytes are zeros. The hard disk is locked.
u32 resize_file(File& file, u64 size);

/// The status for an error of the host.
u32 status_of_errno(int error);

/// The same for the last error, which the log names: the title tells its player only of a bad disc.
u32 host_failure(const HostFile& file, const char* undone);

/// Reads from a file of the host until the buffer is full or the file ends; less than 0 on failure.
s64 read_fully(int descriptor, u8* buffer, u64 length, u64 offset);

/// Writes all; less than 0 on failure. The hard disk is locked.
s64 write_fully(int descriptor, const u8* buffer, u64 length, u64 offset);

/// Told of every file that the title opens, with its host path.
inline void (*file_opened)(const std::string& host_path) = nullptr;

u32 NtCreateFile(u32& handle, u32 access, const ObjectAttributes& attributes, IoStatus& result,
                 const u64* allocation_size, u32 file_attributes, u32 share, u32 disposition, u32 options);
u32 NtReadFile(u32 handle, u32 event, u32 apc, u32 apc_context, IoStatus& result, u32 buffer, u32 length,
               const s64* offset);
u32 NtWriteFile(u32 handle, u32 event, u32 apc, u32 apc_context, IoStatus& result, u32 buffer, u32 length,
                const s64* offset);
u32 NtFlushBuffersFile(u32 handle, IoStatus& result);
u32 NtDeleteFile(const ObjectAttributes& attributes);

}  // namespace kernel
