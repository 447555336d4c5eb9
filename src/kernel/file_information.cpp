// What the title asks about files, folders and drives, and what it changes about them.
#include <fcntl.h>
#include <sys/stat.h>
#include <sys/statvfs.h>

#include <cerrno>

#include "kernel/dispatcher.h"
#include "kernel/exports.h"
#include "kernel/files.h"
#include "kernel/wildcard.h"

namespace kernel {

namespace {

constexpr s64 ticks_per_second = 10'000'000;      // file times count 100 ns
// 134774 days of 86400 seconds lie between the two epochs.
constexpr s64 seconds_before_1970 = 11644473600;  // since the year 1601

enum FileAttribute : u32 {
    FILE_ATTRIBUTE_READONLY = 0x01,
    FILE_ATTRIBUTE_DIRECTORY = 0x10,
    FILE_ATTRIBUTE_NORMAL = 0x80,
};

// The numbers come from the title. Basic and position can be both asked and set. Standard,
// internal, alignment and network_open can only be asked; rename, disposition, allocation and
// end_of_file can only be set. Directory belongs to NtQueryDirectoryFile alone.
enum class FileClass : u32 {
    directory = 1,
    basic = 4,
    standard = 5,
    internal = 6,
    rename = 10,
    disposition = 13,
    position = 14,
    alignment = 17,
    allocation = 19,
    end_of_file = 20,
    network_open = 34,
};

enum class VolumeClass : u32 { volume = 1, size = 3, device = 4, attribute = 5 };

// The title's records

struct FileTimes {
    // Each time counts ticks of 100 ns since 1601, as to_file_time makes them.
    s64 creation, access, write, change;
};

struct BasicInformation {
    FileTimes times;
    u32 attributes;
    u32 unused;
};

struct StandardInformation {
    u64 allocation;
    u64 size;
    u32 links;
    u8 is_deleted;
    u8 is_folder;
    u16 unused;
};

struct NetworkOpenInformation {
    FileTimes times;
    u64 allocation;
    u64 size;
    u32 attributes;
    u32 unused;
};

struct DirectoryInformation {
    u32 next_entry;  // always 0: one entry for each call
    u32 index;
    FileTimes times;
    u64 size;
    u64 allocation;
    u32 attributes;
    u32 name_length;  // the name follows, without a 0 behind it
};

struct RenameInformation {
    u8 replace;
    u8 unused[3];
    u32 root_directory;
    AnsiString name;
};

struct VolumeInformation {
    s64 creation_time;
    u32 serial_number;
    u32 label_length;
    u8 supports_objects;
    char label[7];
};

struct VolumeSize {
    u64 units;
    u64 free_units;
    u32 sectors_per_unit;
    u32 bytes_per_sector;
};

struct VolumeDevice {
    u32 type;
    u32 characteristics;
};

struct VolumeAttributes {
    u32 attributes;
    u32 longest_name;
    u32 name_length;
    // Holds exactly four letters with no 0 behind them; name_length carries the size.
    char name[4];
};

// These records are copied byte for byte to and from the title's memory, so their sizes are part
// of the interface. A changed field stops the build here.
static_assert(sizeof(BasicInformation) == 40 && sizeof(StandardInformation) == 24);
static_assert(sizeof(NetworkOpenInformation) == 56 && sizeof(DirectoryInformation) == 64);
static_assert(sizeof(RenameInformation) == 16 && sizeof(VolumeInformation) == 24 && sizeof(VolumeSize) == 24);

s64 to_file_time(const timespec& time) {
    // One and a half seconds after the start of 1970 becomes 11644473601 * 10000000 + 5000000 =
    // 116444736015000000. Nanoseconds below a full tick are cut off.
    return (time.tv_sec + seconds_before_1970) * ticks_per_second + time.tv_nsec / 100;
}

/// 0 and -1 leave a time as it is.
timespec from_file_time(s64 time) {
    if (time <= 0) {
        // UTIME_OMIT in the nanoseconds makes futimens skip this one time while it still sets the
        // other.
        return {0, UTIME_OMIT};
    }
    // The reverse of to_file_time: 116444736015000000 gives 1 second, and the remaining 5000000
    // ticks times 100 give 500000000 ns.
    return {time / ticks_per_second - seconds_before_1970, time % ticks_per_second * 100};
}

u64 allocation_of(const Volume& volume, u64 size) {
    // Discs are counted in sectors, the hard disk in clusters. Sizes round up to a whole unit:
    // with a unit of 2048, 1 byte takes 2048, 2048 bytes take 2048, and an empty file takes 0.
    const u64 unit = volume.is_disc ? volume.sector_size : cluster_size;
    return (size + unit - 1) / unit * unit;
}

NetworkOpenInformation describe(const Volume& volume, const struct stat& status) {
    const bool is_folder = S_ISDIR(status.st_mode);
    const s64 written = to_file_time(status.st_mtim);
    NetworkOpenInformation result{};
    // The host does not tell when a file was created; it cannot have been later than this.
    const s64 created = std::min(written, to_file_time(status.st_ctim));
    // The change time repeats the write time. The host's own st_ctim would also move when
    // set_basic changes the mode.
    result.times = {created, to_file_time(status.st_atim), written, written};
    // The host reports a size for the folder itself, which the title must not take for file
    // contents.
    result.size = is_folder ? 0 : static_cast<u64>(status.st_size);
    result.allocation = allocation_of(volume, result.size);
    // On the hard disk the owner's write bit decides, the same bit that set_basic removes with
    // mode 0444. Everything on a disc is read-only.
    const bool is_read_only = volume.is_disc || !(status.st_mode & S_IWUSR);
    result.attributes = u32{is_folder} * FILE_ATTRIBUTE_DIRECTORY | u32{is_read_only} * FILE_ATTRIBUTE_READONLY;
    // NORMAL stands only when no other flag does: a writable folder gives 0x10, a read-only file
    // 0x01, and a writable file, which has neither flag, 0x80.
    result.attributes = result.attributes ? result.attributes : u32{FILE_ATTRIBUTE_NORMAL};
    return result;
}

u32 describe(const File& file, NetworkOpenInformation& result) {
    // A device answers with the size of its whole volume, without asking the host; its times and
    // allocation stay 0.
    if (file.kind == File::Kind::device) {
        result = {.size = file.volume.size, .attributes = FILE_ATTRIBUTE_NORMAL};
        return STATUS_SUCCESS;
    }
    struct stat status;
    if (fstat(file.host->descriptor, &status) != 0) {
        return status_of_errno(errno);
    }
    result = describe(file.volume, status);
    return STATUS_SUCCESS;
}

/// Copies a record to the title when there is room for it.
template <class Record>
u32 answer(const Record& record, IoStatus& result, u32 buffer, u32 length) {
    // A longer buffer is fine, and only the record's own bytes are written. Callers must have
    // checked that the buffer is mapped, because only its length is tested here. A refusal leaves
    // result untouched.
    if (length < sizeof(Record)) {
        return STATUS_INFO_LENGTH_MISMATCH;
    }
    std::memcpy(guest::host(buffer), &record, sizeof(Record));
    result = {STATUS_SUCCESS, sizeof(Record)};
    return STATUS_SUCCESS;
}

u32 set_basic(const File& file, const BasicInformation& wanted) {
    // Only the access and write times can be set through futimens; the creation and change times
    // in the record are ignored.
    const timespec times[2] = {from_file_time(wanted.times.access), from_file_time(wanted.times.write)};
    if (futimens(file.host->descriptor, times) != 0) {
        return status_of_errno(errno);
    }
    // Attributes of 0 mean no change. Folders keep their mode, since without write bits nothing
    // could be created in them on the host.
    if (wanted.attributes != 0 && file.kind == File::Kind::file) {
        // Only the read-only flag counts. The host checks modes when a file is opened, so this
        // descriptor keeps the access it already has.
        const mode_t mode = wanted.attributes & FILE_ATTRIBUTE_READONLY ? 0444 : 0644;
        return fchmod(file.host->descriptor, mode) == 0 ? u32{STATUS_SUCCESS} : status_of_errno(errno);
    }
    return STATUS_SUCCESS;
}

u32 rename_to(File& file, const RenameInformation& wanted) {
    const std::string_view name = wanted.name.view();
    VolumePath target;
    if (wanted.root_directory == 0 && name.find_first_of("\\:") == std::string_view::npos) {
        const std::scoped_lock lock(file.mutex);  // a plain name: the file stays in its folder
        // For "saves\old.dat" the last backslash is at 5, so the first 6 characters, "saves\", are
        // kept and the new name is put behind them. Without a backslash find_last_of gives npos,
        // npos + 1 wraps to 0, and the new name is the whole path.
        const std::size_t folder = file.title_path.find_last_of('\\') + 1;
        target = {&file.volume, file.title_path.substr(0, folder) + std::string(name), false};
    } else {
        // ObjectAttributes refers to its name in guest memory, so the name is placed there for the
        // duration of find_volume.
        GuestLocal<AnsiString> guest_name(wanted.name);
        const ObjectAttributes attributes{wanted.root_directory, guest_name, 0};
        if (const u32 status = find_volume(attributes, target); !succeeded(status)) {
            return status;
        }
    }
    return rename_file(file, target, wanted.replace);
}

/// Changes a file's size; the file must have been opened for writing.
u32 set_size(File& file, u64 size, bool may_grow) {
    if (file.kind != File::Kind::file || !(file.access & write_access)) {
        return STATUS_ACCESS_DENIED;
    }
    NetworkOpenInformation now{};
    // The lock is held from measuring to resizing, so that the size compared below is still the
    // size when resize_file runs.
    const std::scoped_lock lock(hard_disk().mutex);
    const u32 status = describe(file, now);
    // An allocation can only shorten a file. At 5000 bytes, an allocation of 16384 changes nothing
    // and succeeds, while 4096 cuts the file to 4096. With may_grow, as for end_of_file, 16384
    // makes the file longer.
    if (!succeeded(status) || (!may_grow && size >= now.size)) {
        return status;
    }
    return resize_file(file, size);
}

}  // namespace

// Gives 0 when the host cannot describe the file, and also for a device, which has no times.
s64 file_write_time(const File& file) {
    NetworkOpenInformation information{};
    return succeeded(describe(file, information)) ? information.times.write : 0;
}

u32 NtQueryInformationFile(u32 handle, IoStatus& result, u32 buffer, u32 length, FileClass file_class) {
    FileRef file;
    NetworkOpenInformation all{};
    if (const u32 status = find_file(handle, 0, file); !succeeded(status)) {
        return status;
    }
    // The file is described for every class, even those that need none of it, so a failure of the
    // host refuses them all.
    if (const u32 status = describe(*file, all); !succeeded(status)) {
        return status;
    }
    // The whole length is checked once here, which lets answer copy after comparing sizes only.
    if (!guest::memory_is_mapped(buffer, length)) {
        return STATUS_ACCESS_VIOLATION;
    }
    switch (file_class) {
        case FileClass::basic:
            return answer(BasicInformation{all.times, all.attributes, 0}, result, buffer, length);
        case FileClass::standard:
            return answer(StandardInformation{all.allocation, all.size, 1, file->host->is_deleted_on_close,
                                              file->kind == File::Kind::folder, 0},
                          result, buffer, length);
        case FileClass::internal:
            return answer(file->host->id[1], result, buffer, length);
        case FileClass::position: {
            // The position changes under the same mutex in NtSetInformationFile.
            const std::scoped_lock lock(file->mutex);
            return answer(file->position, result, buffer, length);
        }
        case FileClass::alignment:
            return answer(u32{0}, result, buffer, length);  // bytes may go anywhere
        case FileClass::network_open:
            return answer(all, result, buffer, length);
        default:
            return STATUS_INVALID_INFO_CLASS;
    }
}
KERNEL_FUNCTION(211, NtQueryInformationFile)

u32 NtSetInformationFile(u32 handle, IoStatus& result, u32 buffer, u32 length, FileClass file_class) {
    FileRef file;
    if (const u32 status = find_file(handle, 0, file); !succeeded(status)) {
        return status;
    }
    // The bytes that each class reads: 40 for basic, 16 for rename, 1 for disposition and 8 for
    // the rest. Unknown classes count as 8 too, so a shorter buffer is refused for its length
    // before the class is looked at.
    const u32 needed = file_class == FileClass::basic         ? sizeof(BasicInformation)
                       : file_class == FileClass::rename      ? sizeof(RenameInformation)
                       : file_class == FileClass::disposition ? 1
                                                              : sizeof(u64);
    if (length < needed) {
        return STATUS_INFO_LENGTH_MISMATCH;
    }
    if (!guest::memory_is_mapped(buffer, needed)) {
        return STATUS_ACCESS_VIOLATION;
    }
    u32 status = STATUS_SUCCESS;
    switch (file_class) {
        case FileClass::basic:
            status = file->volume.is_disc ? u32{STATUS_ACCESS_DENIED}
                                          : set_basic(*file, *guest::host<BasicInformation>(buffer));
            break;
        case FileClass::rename:
            status = rename_to(*file, *guest::host<RenameInformation>(buffer));
            break;
        case FileClass::disposition:
            status = set_deleted_on_close(*file, *guest::host<u8>(buffer) != 0);
            break;
        case FileClass::position: {
            const s64 position = *guest::host<s64>(buffer);
            // The position is read as signed, so that a negative one is refused before it turns
            // into a huge unsigned offset. A position behind the end of the file is accepted.
            if (position < 0) {
                return STATUS_INVALID_PARAMETER;
            }
            const std::scoped_lock lock(file->mutex);
            file->position = static_cast<u64>(position);
            break;
        }
        case FileClass::allocation:
            status = set_size(*file, *guest::host<u64>(buffer), false);
            break;
        case FileClass::end_of_file:
            status = set_size(*file, *guest::host<u64>(buffer), true);
            break;
        default:
            return STATUS_INVALID_INFO_CLASS;
    }
    // Failures of the operations above reach both result and the return value. The early returns
    // leave result as it was.
    result = {status, 0};
    return status;
}
KERNEL_FUNCTION(226, NtSetInformationFile)

u32 NtQueryFullAttributesFile(const ObjectAttributes& attributes, NetworkOpenInformation& out) {
    VolumePath path;
    HostPlace place;
    if (const u32 status = find_volume(attributes, path); !succeeded(status)) {
        return status;
    }
    if (!path.volume->folder) {
        return STATUS_OBJECT_PATH_NOT_FOUND;
    }
    if (const u32 status = find_in_root(path.volume->root(), path.rest, path.volume->longest_name, place);
        !succeeded(status)) {
        return status;
    }
    struct stat status;
    // find_in_root can succeed for a name that does not exist, so exists is tested as well. The
    // file may also vanish before stat looks at it.
    if (!place.exists || stat(place.path.c_str(), &status) != 0) {
        return STATUS_OBJECT_NAME_NOT_FOUND;
    }
    out = describe(*path.volume, status);
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(210, NtQueryFullAttributesFile)

// Folders

namespace {

/// Begins a search: the names that match a pattern, sorted.
void begin_search(File& folder, const AnsiString* pattern) {
    // A given pattern replaces the old one. Without one, a first search matches everything, while
    // a restarted search keeps the pattern it had.
    if (pattern && pattern->length != 0) {
        folder.pattern = pattern->view();
    } else if (!folder.is_searching) {
        folder.pattern.assign(1, '*');
    }
    folder.found = names_in_folder(folder.host->path);
    std::erase_if(folder.found, [&](const std::string& name) { return !matches_wildcard(name, folder.pattern); });
    // next_found takes names from the back, so the list is turned round: a, b, c is stored as c,
    // b, a, and a comes out first.
    std::reverse(folder.found.begin(), folder.found.end());
    // Set even when nothing matched, so that the next call continues this search and does not
    // begin another.
    folder.is_searching = true;
}

/// The next name of a search that still exists.
bool next_found(File& folder, std::string& name, NetworkOpenInformation& information) {
    while (!folder.found.empty()) {
        name = std::move(folder.found.back());
        // Each name leaves the list before it is looked up. One that was deleted since the search
        // began is thus passed over, and the loop ends when the list is empty.
        folder.found.pop_back();
        HostPlace place;
        struct stat status;
        if (succeeded(find_in_root(folder.volume.root(), folder.title_path + "\\" + name, folder.volume.longest_name,
                                   place)) &&
            place.exists && stat(place.path.c_str(), &status) == 0) {
            information = describe(folder.volume, status);
            return true;
        }
    }
    return false;
}

}  // namespace

/// Tells the next file in a folder.
u32 NtQueryDirectoryFile(u32 handle, u32 event, u32, u32, IoStatus& result, u32 buffer, u32 length,
                         FileClass file_class, const AnsiString* pattern, bool restart) {
    FileRef folder;
    if (const u32 status = find_file(handle, 0, folder); !succeeded(status)) {
        return status;
    }
    if (folder->kind != File::Kind::folder) {
        return STATUS_INVALID_PARAMETER;
    }
    if (file_class != FileClass::directory) {
        return STATUS_INVALID_INFO_CLASS;
    }
    // The fixed part must fit, which also keeps the subtraction for room below from wrapping.
    if (length < sizeof(DirectoryInformation)) {
        return STATUS_INFO_LENGTH_MISMATCH;
    }
    if (!guest::memory_is_mapped(buffer, length)) {
        return STATUS_ACCESS_VIOLATION;
    }
    // Held until the return, so that two threads asking through the same folder each get a name of
    // their own.
    const std::scoped_lock lock(folder->mutex);
    const bool is_first = restart || !folder->is_searching;
    if (is_first) {
        begin_search(*folder, pattern);
    }
    std::string name;
    NetworkOpenInformation information{};
    if (!next_found(*folder, name, information)) {
        // The title can tell a search that matched nothing from one that has run out. Neither case
        // fills result or sets the event.
        return is_first ? STATUS_NO_SUCH_FILE : STATUS_NO_MORE_FILES;
    }
    const u32 room = length - static_cast<u32>(sizeof(DirectoryInformation));
    // A name that does not fit is cut. With length 70 there is room for 70 - 64 = 6 bytes, so
    // "savegame.dat" arrives as "savega" with STATUS_BUFFER_OVERFLOW. The name has already left
    // the list, so the next call goes on to the one after it.
    const u32 name_length = std::min(static_cast<u32>(name.size()), room);
    const DirectoryInformation entry{.times = information.times,
                                     .size = information.size,
                                     .allocation = information.allocation,
                                     .attributes = information.attributes,
                                     .name_length = name_length};
    std::memcpy(guest::host(buffer), &entry, sizeof(entry));
    std::memcpy(guest::host(buffer + sizeof(entry)), name.data(), name_length);
    const u32 status = name_length < name.size() ? STATUS_BUFFER_OVERFLOW : STATUS_SUCCESS;
    result = {status, static_cast<u32>(sizeof(entry)) + name_length};
    // The event is optional, and is set last, so that whoever waits for it finds the entry and
    // result filled in.
    if (event) {
        NtSetEvent(event, nullptr);
    }
    return status;
}
KERNEL_FUNCTION(207, NtQueryDirectoryFile)

// Drives

u64 Volume::free_bytes() const {
    struct statvfs status;
    // A disc has no free space and the host is not asked about it. A failed statvfs also counts as
    // no space.
    if (is_disc || statvfs(root().c_str(), &status) != 0) {
        return 0;
    }
    // The host counts free blocks in units of f_frsize; the widening to u64 comes before the
    // multiplication so that large disks do not overflow.
    const u64 free = u64{status.f_bavail} * status.f_frsize + deleted_bytes();
    // The host's disk may have more room than the title's drive has in all, so the answer is
    // capped at the volume's size and then rounded down to whole clusters.
    return std::min(free, size) / cluster_size * cluster_size;
}

u32 NtQueryVolumeInformationFile(u32 handle, IoStatus& result, u32 buffer, u32 length, VolumeClass volume_class) {
    constexpr u32 disc_drive = 2, disk_drive = 7;                         // device types
    constexpr u32 removable = 1, read_only = 2, keeps_case_of_names = 2;  // characteristics and attributes
    FileRef file;
    if (const u32 status = find_file(handle, 0, file); !succeeded(status)) {
        return status;
    }
    if (!guest::memory_is_mapped(buffer, length)) {
        return STATUS_ACCESS_VIOLATION;
    }
    const Volume& volume = file->volume;
    switch (volume_class) {
        case VolumeClass::volume:
            // The fields not named here are 0: no creation time and an empty label.
            return answer(VolumeInformation{.serial_number = volume.format().serial_number}, result, buffer, length);
        case VolumeClass::size: {
            // Sizes are told in units of one sector on a disc and one cluster on the hard disk.
            // With 512-byte sectors and 32 sectors to a cluster a unit is 16384 bytes, so a volume
            // of 1 GiB has 65536 units.
            const u32 unit = volume.sector_size * (volume.is_disc ? 1 : volume.format().cluster_sectors);
            return answer(VolumeSize{volume.size / unit, volume.free_bytes() / unit, unit / volume.sector_size,
                                     volume.sector_size},
                          result, buffer, length);
        }
        case VolumeClass::device:
            return answer(
                volume.is_disc ? VolumeDevice{disc_drive, removable | read_only} : VolumeDevice{disk_drive, 0}, result,
                buffer, length);
        case VolumeClass::attribute: {
            VolumeAttributes attributes{keeps_case_of_names, static_cast<u32>(volume.longest_name), 4, {}};
            // Copies the four letters alone; the 0 that ends the literal would not fit into name.
            std::memcpy(attributes.name, volume.is_disc ? "GDFX" : "FATX", 4);
            return answer(attributes, result, buffer, length);
        }
        default:
            return STATUS_INVALID_INFO_CLASS;
    }
}
KERNEL_FUNCTION(218, NtQueryVolumeInformationFile)

}  // namespace kernel
