// Opening, renaming and deleting files. The disc is never written to.
#include "kernel/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>

#include "kernel/exports.h"
#include "kernel/log.h"
#include "runtime/log_limit.h"

namespace kernel {

namespace {

// Opens, creates, renames and deletes files, folders and whole volumes for the title, turning its
// names into host paths and host errors into statuses. An open runs from NtCreateFile through
// open_file, which finds the place on the host and hands over to open_device, create_new or
// open_existing. Successful opens outside the disc enter hard_disk().open_files; the sharing and
// rename checks search that list under the hard disk's mutex. Files opened on the same existing
// host file share one HostFile, and with it the descriptor, path and delete mark. Deletion is
// first only marked, and File's destructor carries it out after the last use.
struct Request {
    u32 access;
    u32 share;
    u32 disposition;
    u32 options;

    bool writes() const { return access & write_access; }
    bool truncates() const {
        return disposition == FILE_SUPERSEDE || disposition == FILE_OVERWRITE || disposition == FILE_OVERWRITE_IF;
    }
    // True for FILE_SUPERSEDE, FILE_CREATE, FILE_OPEN_IF and FILE_OVERWRITE_IF: the dispositions
    // that accept a missing file.
    bool creates() const { return disposition != FILE_OPEN && disposition != FILE_OVERWRITE; }
};

/// Whether others who have the file open allow a new access, and it allows theirs. Nobody changes the disc, so
/// everybody may read it.
u32 check_sharing(const File& file) {
    if (file.volume.is_disc) {
        return STATUS_SUCCESS;
    }
    // Tests one direction only, so the loop below calls it both ways. An owner that shares 1
    // (read) refuses another with GENERIC_WRITE, since bit 2 is missing. GENERIC_ALL is part of
    // both masks and so needs the read and the write bit.
    const auto allows = [](const File& owner, const File& other) {
        return (!(other.access & read_access) || (owner.share & FILE_SHARE_READ)) &&
               (!(other.access & write_access) || (owner.share & FILE_SHARE_WRITE)) &&
               (!(other.access & DELETE) || (owner.share & FILE_SHARE_DELETE));
    };
    // An open that asks for none of these, such as one with SYNCHRONIZE alone, conflicts with
    // nobody.
    constexpr u32 uses_data = read_access | write_access | DELETE;
    // The mark lies in the shared HostFile, so it is seen here only because share_host_file has
    // run before.
    if (file.host->is_deleted_on_close) {
        return STATUS_DELETE_PENDING;
    }
    for (const File* other : hard_disk().open_files) {
        // Comparing pointers is enough once share_host_file has joined the Files. The new File is
        // not in the list yet and cannot conflict with itself.
        if (other->host != file.host) {
            continue;
        }
        if ((file.access & uses_data) && (other->access & uses_data) &&
            (!allows(*other, file) || !allows(file, *other))) {
            return STATUS_SHARING_VIOLATION;
        }
    }
    return STATUS_SUCCESS;
}

// Opens the path and records which host file it is. The permission test comes after the open
// because a privileged host user gets a descriptor even for a read-only file.
u32 open_on_host(HostFile& file, int flags) {
    file.descriptor = open(file.path.c_str(), flags | O_CLOEXEC | O_NOCTTY, 0666);
    struct stat status;
    if (file.descriptor < 0 || fstat(file.descriptor, &status) != 0) {
        return host_failure(file, "opened");
    }
    // The host's administrator may write to every file, a title only to those that are not read-only.
    if ((flags & O_ACCMODE) == O_RDWR && !(status.st_mode & S_IWUSR)) {
        return STATUS_ACCESS_DENIED;
    }
    // Device and inode together identify the host file whatever path led to it; share_host_file
    // compares them.
    file.id[0] = status.st_dev;
    file.id[1] = status.st_ino;
    return STATUS_SUCCESS;
}

/// Joins those who have the same file open on the hard disk.
void share_host_file(File& file, bool is_changed) {
    for (const File* other : hard_disk().open_files) {
        // The kind must match too, so that a volume opened as sectors is not joined with an
        // ordinary file.
        if (other->kind == file.kind && std::ranges::equal(other->host->id, file.host->id)) {
            if (is_changed) {
                // The descriptor keeps its number but now refers to the new read-write open, so
                // the Files that already share this HostFile go on working and the new one can
                // write. This must happen before file.host is replaced, while the new descriptor
                // can still be reached.
                dup3(file.host->descriptor, other->host->descriptor, O_CLOEXEC);  // the other may only have read
            }
            file.host = other->host;
            return;
        }
    }
}

/// Whether another file than this one is open at a path of the host or below it.
bool is_other_open(const HostFile& file, std::string_view path) {
    // The slash at the end of both paths keeps names apart that merely begin alike: "/a/b/" is a
    // prefix of "/a/b/c/" and of itself, but not of "/a/bc/".
    const std::string folder = std::string(name_without_draft(path)) + '/';
    return std::ranges::any_of(hard_disk().open_files, [&](const File* other) {
        return other->host.get() != &file && (other->host->path + '/').starts_with(folder);
    });
}

// Makes a file or folder for which the lookup found nothing. The outcome is set before each step
// that can fail, so that NtCreateFile can report it along with an error.
u32 create_new(File& file, const Request& request, Opened& opened) {
    opened = Opened::does_not_exist;
    if (!request.creates()) {
        return STATUS_OBJECT_NAME_NOT_FOUND;
    }
    opened = Opened::created;
    HostFile& host = *file.host;
    const bool is_folder = file.kind == File::Kind::folder;
    struct stat deleted;
    // A name that counts as deleted may still be present on the host. If a folder lies where a
    // file is wanted, or the reverse, it has to go now, because the new one could not take its
    // path.
    if (is_deleted(host.path) && lstat(host.path.c_str(), &deleted) == 0 && S_ISDIR(deleted.st_mode) != is_folder) {
        delete_now(host.path);
    }
    if (!is_folder) {
        // On a cache volume the file is created in place, and O_EXCL makes that fail if anything
        // is already at the path, even a symbolic link. Elsewhere the new file begins as a draft.
        return file.volume.is_cache() ? open_on_host(host, O_RDWR | O_CREAT | O_EXCL | O_NOFOLLOW) : begin_draft(host);
    }
    // A folder that comes back looks empty, since all that was in it has been deleted before.
    while (mkdir(host.path.c_str(), 0777) != 0 && !is_deleted(host.path)) {
        if (!make_room(errno)) {
            return status_of_errno(errno);
        }
    }
    use_again(host.path);
    // The host refuses to open a folder for writing, so the access that the title asked for plays
    // no part here.
    return open_on_host(host, O_RDONLY | O_DIRECTORY);
}

// Opens what is there in a fixed order: open, join, check sharing, truncate. Truncating any
// earlier would empty a file that others have open even when this open is then refused.
u32 open_existing(File& file, const Request& request, Opened& opened) {
    opened = Opened::exists;
    const bool is_folder = file.kind == File::Kind::folder;
    if (request.disposition == FILE_CREATE || (is_folder && request.truncates())) {
        return STATUS_OBJECT_NAME_COLLISION;
    }
    opened = request.disposition == FILE_SUPERSEDE ? Opened::superseded
             : request.truncates()                 ? Opened::overwritten
                                                   : Opened::opened;
    // Truncation needs a writable descriptor even if the title asked only to read, because
    // resize_file calls ftruncate on it.
    const bool is_changed = !is_folder && (request.writes() || request.truncates());
    if (const u32 status = open_on_host(*file.host, is_changed ? O_RDWR : O_RDONLY); !succeeded(status)) {
        return status;
    }
    // Opens on the disc do not hold the hard disk's lock, so they must stay away from its list of
    // open files.
    if (!file.volume.is_disc) {
        share_host_file(file, is_changed);
    }
    if (const u32 status = check_sharing(file); !succeeded(status)) {
        return status;
    }
    return request.truncates() ? resize_file(file, 0) : u32{STATUS_SUCCESS};
}

/// Opens a volume as a row of sectors. A file beside its folder holds what the title has written to them.
u32 open_device(File& file, const Request& request, Opened& opened) {
    opened = Opened::opened;
    file.host->path = file.volume.image_path();
    if (file.volume.is_disc) {
        return STATUS_SUCCESS;
    }
    // Only a writer creates the image. For a reader a missing one is no failure: the descriptor
    // stays negative, and read_device then supplies zeros.
    const u32 status = open_on_host(*file.host, request.writes() ? O_RDWR | O_CREAT : O_RDONLY);
    return status == STATUS_OBJECT_NAME_NOT_FOUND ? u32{STATUS_SUCCESS} : status;
}

/// Whether a file or a folder is there, as the title expects.
u32 check_kind(const VolumePath& path, const Request& request, const HostPlace& place) {
    // A backslash at the end asks for a folder. If nothing is there, "new\" is a valid name only
    // together with FILE_DIRECTORY_FILE; if a plain file is there, it is refused with or without
    // that option.
    const bool names_folder = path.rest.ends_with('\\');
    if (!place.exists) {
        return names_folder && !(request.options & FILE_DIRECTORY_FILE) ? STATUS_OBJECT_NAME_INVALID : STATUS_SUCCESS;
    }
    if (place.is_folder) {
        return request.options & FILE_NON_DIRECTORY_FILE ? STATUS_FILE_IS_A_DIRECTORY : STATUS_SUCCESS;
    }
    return names_folder || (request.options & FILE_DIRECTORY_FILE) ? STATUS_NOT_A_DIRECTORY : STATUS_SUCCESS;
}

// Decides what kind of thing is opened, opens it and registers it. The hard disk's lock is held
// from the lookup to the registration, so no other open can come between the sharing check and the
// new entry in the list.
u32 open_file(const VolumePath& path, const Request& request, FileRef& file, Opened& opened) {
    const Volume& volume = *path.volume;
    // FILE_OPEN_IF without write access is not among the changes. On the disc it therefore opens
    // what exists, and reports a missing name as not found instead of creating it.
    const bool changes = request.writes() || (request.access & DELETE) || request.truncates() ||
                         request.disposition == FILE_CREATE || (request.options & FILE_DELETE_ON_CLOSE);
    if (volume.is_disc && changes) {
        return STATUS_ACCESS_DENIED;
    }
    std::unique_lock lock(hard_disk().mutex, std::defer_lock);
    if (!volume.is_disc) {
        lock.lock();
    }
    // A volume without a folder can be opened only as sectors. For one with a folder,
    // FILE_DIRECTORY_FILE selects its root folder instead of the device.
    const bool is_device = !volume.folder || (path.is_device && !(request.options & FILE_DIRECTORY_FILE));
    HostPlace place;
    if (!is_device) {
        const u32 status = find_in_root(volume.root(), path.rest, volume.longest_name, place);
        if (!succeeded(status)) {
            return status;
        }
    }
    const bool is_folder = place.exists ? place.is_folder : (request.options & FILE_DIRECTORY_FILE) != 0;
    // For a device no lookup was made and place is still empty, so the answer of check_kind is
    // ignored.
    if (const u32 status = check_kind(path, request, place); !is_device && !succeeded(status)) {
        return status;
    }
    const auto kind = is_device ? File::Kind::device : is_folder ? File::Kind::folder : File::Kind::file;
    // The caller owns this reference. After a failed open the File is thus destroyed when this
    // function has released the hard disk's lock, which the destructor takes itself.
    file = std::make_shared<File>(volume, kind);
    file->access = request.access;
    file->share = request.share;
    file->title_path = path.rest;
    file->host->path = place.path;

    u32 status;
    if (is_device) {
        status = open_device(*file, request, opened);
    } else if (!place.exists && volume.is_disc) {
        status = STATUS_OBJECT_NAME_NOT_FOUND;
    } else if (!place.exists) {
        status = create_new(*file, request, opened);
    } else {
        status = open_existing(*file, request, opened);
    }
    // Registering only after success matters to the destructor, which leaves the HostFile alone if
    // the File is not in the list.
    if (succeeded(status) && !volume.is_disc) {
        hard_disk().open_files.push_back(file.get());
        // Or-ing keeps a mark that another File on the same HostFile has already set.
        file->host->is_deleted_on_close |= !is_device && (request.options & FILE_DELETE_ON_CLOSE);
    }
    return status;
}

void delete_file(const File& file) {
    HostFile& host = *file.host;
    if (file.volume.is_cache()) {
        // std::remove takes files and empty folders alike, so the kind need not be checked.
        std::remove(host.path.c_str());
    } else {
        drop_draft(host);
        delete_later(host.path);
    }
}

}  // namespace

// Ends one use of the HostFile. A marked file is deleted when its last File goes. Otherwise the
// draft is closed when the last writer goes, even if readers remain: with one writer and one
// reader open, closing the writer closes the draft, closing the reader first does not.
File::~File() {
    if (volume.is_disc) {
        return;
    }
    HardDisk& disk = hard_disk();
    const std::scoped_lock lock(disk.mutex);
    // Erasing comes first so that is_used sees only the others. A File whose open failed may
    // already share the HostFile of a successful one and must not close that one's draft.
    if (std::erase(disk.open_files, this) == 0) {
        return;  // it has never been opened
    }
    const auto is_used = [&](u32 accesses) {
        return std::ranges::any_of(disk.open_files, [&](const File* other) {
            return other->host == host && (accesses == 0 || (other->access & accesses));
        });
    };
    if (host->is_deleted_on_close && !is_used(0)) {
        delete_file(*this);
    } else if (!is_used(write_access)) {
        close_draft(*host);
    }
}

u32 NtCreateFile(u32& handle, u32 access, const ObjectAttributes& attributes, IoStatus& result, const u64*, u32,
                 u32 share, u32 disposition, u32 options) {
    // The title finds 0 here after any failure that occurs before a handle is opened.
    handle = 0;
    if (disposition > FILE_OVERWRITE_IF || ((options & FILE_DIRECTORY_FILE) && (options & FILE_NON_DIRECTORY_FILE))) {
        return STATUS_INVALID_PARAMETER;
    }
    VolumePath path;
    FileRef file;
    Opened opened = Opened::does_not_exist;
    u32 status = find_volume(attributes, path);
    if (succeeded(status)) {
        status = open_file(path, {access, share, disposition, options}, file, opened);
    }
    // A copy, because "%s" needs a terminated string.
    const std::string name(attributes.name_view());
    log(succeeded(status) ? LogLevel::debug : LogLevel::information, "FILE", "open \"%s\": 0x%08X", name.c_str(),
        status);
    if (succeeded(status)) {
        // Must come before the move below, which empties the reference. Folders and devices are
        // not reported.
        if (file_opened && file->kind == File::Kind::file) {
            file_opened(file->host->path);
        }
        status = open_handle(std::move(file), handle);
    }
    // The second value is the number of the outcome: opening an existing file gives 1 (opened),
    // while FILE_CREATE on it fails and gives 4 (exists). If the volume is not found it stays 5
    // (does_not_exist).
    result = {status, static_cast<u32>(opened)};
    return status;
}
KERNEL_FUNCTION(190, NtCreateFile)

static u32 NtOpenFile(u32& handle, u32 access, const ObjectAttributes& attributes, IoStatus& result, u32 share,
                      u32 options) {
    return NtCreateFile(handle, access, attributes, result, nullptr, 0, share, FILE_OPEN, options);
}
KERNEL_FUNCTION(202, NtOpenFile)

static u32 IoCreateFile(u32& handle, u32 access, const ObjectAttributes& attributes, IoStatus& result,
                        const u64* allocation_size, u32 file_attributes, u32 share, u32 disposition, u32 options, u32) {
    return NtCreateFile(handle, access, attributes, result, allocation_size, file_attributes, share, disposition,
                        options);
}
KERNEL_FUNCTION(66, IoCreateFile)

u32 NtDeleteFile(const ObjectAttributes& attributes) {
    VolumePath path;
    FileRef file;
    Opened opened;
    u32 status = find_volume(attributes, path);
    if (succeeded(status)) {
        // The 7 shares reading, writing and deleting (1 + 2 + 4), so this open refuses nobody
        // else's access. The file goes when the local reference is destroyed on return, or, if
        // others still have it open, when the last of them closes.
        status = open_file(path, {DELETE, 7, FILE_OPEN, 0}, file, opened);
    }
    return succeeded(status) ? set_deleted_on_close(*file, true) : status;
}
KERNEL_FUNCTION(195, NtDeleteFile)

u32 find_file(u32 handle, u32 access, FileRef& file) {
    ObjectRef object;
    if (const u32 status = find_object(handle, ObjectType::file, object); !succeeded(status)) {
        return status;
    }
    // The cast needs no check of its own, since find_object was asked for ObjectType::file.
    file = std::static_pointer_cast<File>(std::move(object));
    if (access == 0) {
        return STATUS_SUCCESS;
    }
    if (file->kind == File::Kind::folder) {
        return STATUS_INVALID_DEVICE_REQUEST;
    }
    // One common bit is enough: a handle with only FILE_APPEND_DATA passes for write_access.
    return file->access & access ? STATUS_SUCCESS : STATUS_ACCESS_DENIED;
}

u32 rename_file(File& file, const VolumePath& target, bool replace) {
    if (file.volume.is_disc || !(file.access & (DELETE | GENERIC_ALL))) {
        return STATUS_ACCESS_DENIED;
    }
    // Volumes are compared by address, so both names must lead to the same Volume object.
    if (target.volume != &file.volume || file.kind == File::Kind::device) {
        return STATUS_NOT_SAME_DEVICE;
    }
    const std::scoped_lock lock(hard_disk().mutex, file.mutex);
    HostFile& host = *file.host;
    // The draft is finished before any name changes; if that fails, the file keeps its old name.
    if (const u32 status = finish_draft(host); !succeeded(status)) {
        return status;
    }
    HostPlace place;
    const u32 status = find_in_root(file.volume.root(), target.rest, file.volume.longest_name, place);
    if (!succeeded(status)) {
        return status;
    }
    // The new name may differ from the old one only in case.
    const bool is_same = place.path == host.path;
    // Even with replace, an existing folder is never replaced.
    if (place.exists && !is_same && (!replace || place.is_folder)) {
        return STATUS_OBJECT_NAME_COLLISION;
    }
    // Without a backslash, find_last_of gives npos, and adding 1 wraps it to 0, so the whole name
    // is taken. If "save" is renamed to "SAVE" and the lookup finds the file itself, its own
    // folder is joined with the title's new spelling.
    const std::size_t last_name = target.rest.find_last_of('\\') + 1;
    const std::string folder = place.path.substr(0, place.path.find_last_of('/') + 1);
    const std::string new_path = is_same ? folder + to_host_name(target.rest.substr(last_name)) : place.path;
    // Others hold host paths of their own, which would no longer fit if a folder above them moved
    // or their file were replaced. Files that share this HostFile do not count, since its path is
    // updated below.
    if (is_other_open(host, host.path) || is_other_open(host, new_path)) {
        return STATUS_ACCESS_DENIED;
    }
    if (file.kind == File::Kind::folder) {
        delete_now(host.path);
        delete_now(new_path);
    }
    // The host's rename replaces an existing file in one step, so the old target need not be
    // removed first.
    if (std::rename(host.path.c_str(), new_path.c_str()) != 0) {
        return status_of_errno(errno);
    }
    use_again(new_path);
    log(LogLevel::information, "FILE", "\"%s\" is now \"%s\"", file.title_path.c_str(), target.rest.c_str());
    host.path = new_path;
    file.title_path = target.rest;
    return STATUS_SUCCESS;
}

// Only sets or clears the mark; the destructor of the last File deletes. The caller must not hold
// the hard disk's lock, which is taken here.
u32 set_deleted_on_close(File& file, bool is_deleted) {
    if (file.volume.is_disc || !(file.access & (DELETE | GENERIC_ALL))) {
        return STATUS_ACCESS_DENIED;
    }
    if (is_deleted && file.kind == File::Kind::folder && !names_in_folder(file.host->path).empty()) {
        return STATUS_DIRECTORY_NOT_EMPTY;
    }
    // A path that is empty or made of backslashes alone is the root of the volume, which cannot be
    // deleted.
    if (file.kind == File::Kind::device || file.title_path.find_first_not_of('\\') == std::string::npos) {
        return STATUS_CANNOT_DELETE;
    }
    const std::scoped_lock lock(hard_disk().mutex);
    file.host->is_deleted_on_close = is_deleted;
    return STATUS_SUCCESS;
}

u64 file_size(const File& file) {
    struct stat status;
    // A descriptor that cannot be queried, such as that of a device without an image, counts as
    // size 0.
    return fstat(file.host->descriptor, &status) == 0 ? static_cast<u64>(status.st_size) : 0;
}

u32 begin_change(File& file, u64 kept) {
    // Cache files and devices are changed in place; other files go through a draft.
    const bool is_saved = file.kind == File::Kind::file && !file.volume.is_cache();
    return is_saved ? begin_draft(*file.host, kept) : u32{STATUS_SUCCESS};
}

u32 resize_file(File& file, u64 size) {
    if (size > largest_file) {
        return STATUS_DISK_FULL;
    }
    if (const u32 status = begin_change(file, size); !succeeded(status)) {
        return status;
    }
    HostFile& host = *file.host;
    const u64 old_size = file_size(file);
    // An unchanged size belongs here too, because posix_fallocate rejects a length of 0.
    if (size <= old_size) {  // what found no room may lie behind the new end
        if (ftruncate(host.descriptor, static_cast<off_t>(size)) != 0) {
            return status_of_errno(errno);
        }
        host.note_written(size, HostFile::nothing);
        return STATUS_SUCCESS;
    }
    // Taking the space now tells the title of a full disk before it writes.
    int error;
    do {
        // Growing from 1000 to 5000 bytes reserves 4000 from offset 1000. The function returns its
        // error instead of setting errno, so the loop tests the result.
        error = posix_fallocate(host.descriptor, static_cast<off_t>(old_size), static_cast<off_t>(size - old_size));
    } while (error == EINTR || make_room(error));
    if (error != 0) {
        // A failed reservation may already have lengthened the file, so the old end is restored.
        [[maybe_unused]] const int restored = ftruncate(host.descriptor, static_cast<off_t>(old_size));
        host.note_lost(old_size, status_of_errno(error));
        return host.why_lost;
    }
    return STATUS_SUCCESS;
}

u32 host_failure(const HostFile& file, const char* undone) {
    // Saved first, because the calls below may change errno.
    const int error = errno;
    static runtime::LogLimit limit(20);
    // A missing file is not logged and, as it is tested first, does not count towards the limit
    // either.
    if (error != ENOENT && limit.passes()) {
        std::fprintf(stderr, "[FILE] %s cannot be %s: %s\n", file.path.c_str(), undone, std::strerror(error));
    }
    return status_of_errno(error);
}

// Call this only after a failure: 0 has no case and would become STATUS_UNEXPECTED_IO_ERROR.
// open_device relies on ENOENT giving STATUS_OBJECT_NAME_NOT_FOUND to recognise a missing image.
u32 status_of_errno(int error) {
    switch (error) {
        case ENOENT:
            return STATUS_OBJECT_NAME_NOT_FOUND;
        case ENOTDIR:
            return STATUS_OBJECT_PATH_NOT_FOUND;
        case EEXIST:
            return STATUS_OBJECT_NAME_COLLISION;
        case EACCES:
        case EPERM:
        case ELOOP:
            return STATUS_ACCESS_DENIED;
        case EROFS:
            return STATUS_MEDIA_WRITE_PROTECTED;
        case ENOSPC:
        case EDQUOT:
        case EFBIG:
            return STATUS_DISK_FULL;
        case EISDIR:
            return STATUS_FILE_IS_A_DIRECTORY;
        case ENOTEMPTY:
            return STATUS_DIRECTORY_NOT_EMPTY;
        case EMFILE:
        case ENFILE:
            return STATUS_TOO_MANY_OPENED_FILES;
        case ENAMETOOLONG:
            return STATUS_OBJECT_NAME_INVALID;
        case EINVAL:
            return STATUS_INVALID_PARAMETER;
        case ENOMEM:
            return STATUS_INSUFFICIENT_RESOURCES;
        case EIO:
            return STATUS_IO_DEVICE_ERROR;
        default:
            return STATUS_UNEXPECTED_IO_ERROR;
    }
}

}  // namespace kernel
