// Names of devices and drives, and the symbolic links between them.
#include "kernel/volumes.h"

#include <sys/stat.h>
#include <unistd.h>

#include <bit>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>

#include "kernel/exports.h"
#include "kernel/files.h"
#include "kernel/log.h"
#include "runtime/log_limit.h"

namespace kernel {

namespace {

// Resolves the paths that a title uses to a volume of a fixed table and the rest of the path, and
// a volume to folders and files of the host. A path gets the full form of its drive name, then
// links at its beginning are replaced until none fits, and the device that now begins it picks the
// volume. The links and the two host folders are shared state behind one mutex that is not
// recursive, and the functions here lock it themselves, so a caller must not hold it. Links that a
// title makes or deletes count from the next lookup on.
constexpr u64 sector = 512;

// The layout of the disk that every console was sold with.
constexpr Volume volumes[] = {
    {"\\device\\cdrom0", "", true, 0, 0, 7'825'162'240, 255, 2048},
    {"\\device\\harddisk0\\partition0", nullptr, false, 0, 0, 0xEE'8AB0 * sector, 0, sector},
    {"\\device\\harddisk0\\partition1", "partition1", false, 1, 0x55'F400 * sector, 0x98'F800 * sector, 42, sector},
    {"\\device\\harddisk0\\partition2", "partition2", false, 2, 0x46'5400 * sector, 0xF'A000 * sector, 42, sector},
    {"\\device\\harddisk0\\partition3", "partition3", false, 3, 0x400 * sector, 0x17'7000 * sector, 42, sector},
    {"\\device\\harddisk0\\partition4", "partition4", false, 4, 0x17'7400 * sector, 0x17'7000 * sector, 42, sector},
    {"\\device\\harddisk0\\partition5", "partition5", false, 5, 0x2E'E400 * sector, 0x17'7000 * sector, 42, sector},
};

constexpr u32 saves_partition = 1;  // what titles keep (TDATA) and what players save (UDATA)

constexpr std::string_view drive_names = "\\??\\";  // drives like D: are links in this folder
constexpr std::size_t most_links = 64;
// Also ends the search when links lead in a circle.
constexpr int most_hops = 8;  // from link to link

struct Link {
    std::string target;
    bool is_built_in = false;  // the title may put its own in its place
};

// The mutex guards the other members, so functions hand out copies of the strings and no
// references. Keys of the links are full names in folded case, since lookups compare them with
// folded paths.
struct Names {
    std::mutex mutex;
    std::string disc = "game";
    std::string hard_disk = "saves/xbox";
    std::map<std::string, Link> links = {
        {"\\??\\d:", {"\\Device\\CdRom0", true}},
        {"\\??\\t:", {"\\Device\\Harddisk0\\partition1\\TDATA", true}},
        {"\\??\\u:", {"\\Device\\Harddisk0\\partition1\\UDATA", true}},
        {"\\??\\z:", {"\\Device\\Harddisk0\\partition5", true}},
    };
};

Names& names() {
    static Names& instance = *new Names;  // never destroyed, since threads may use it until the program ends
    return instance;
}

// A failure is only printed, and callers go on with the path, so their next access to it is what
// fails. Missing parents are made too, and a folder that exists already is no error.
void create_folder(const std::string& path) {
    std::error_code error;
    std::filesystem::create_directories(path, error);
    static runtime::LogLimit limit(10);
    if (error && limit.passes()) {
        std::fprintf(stderr, "[FILE] cannot create the folder %s: %s\n", path.c_str(), error.message().c_str());
    }
}

/// Whether a path is a name or continues behind it.
bool begins_with_name(std::string_view folded_path, std::string_view name) {
    // The backslash test keeps "\device\harddisk0\partition1" from matching a path that begins
    // with "\device\harddisk0\partition10".
    return folded_path.starts_with(name) && (folded_path.size() == name.size() || folded_path[name.size()] == '\\');
}

/// The full name of a drive, for which titles mostly write only "D:".
std::string full_name(std::string_view path) {
    const bool is_drive = path.size() >= 2 && path[1] == ':';
    std::string result = (is_drive ? std::string(drive_names) : "") + std::string(path);
    std::replace(result.begin(), result.end(), '/', '\\');
    return result;
}

/// Replaces the link at the beginning of a path; false when there is none.
bool follow_link(std::string& path) {
    // The comparison uses the folded copy, but the replacement is made in the path itself, so what
    // follows the link keeps its case. This needs folding to leave the length of the text as it
    // is.
    const std::string folded = fold_case(path);
    const std::scoped_lock lock(names().mutex);
    for (const auto& [name, link] : names().links) {
        if (begins_with_name(folded, name)) {
            path.replace(0, name.size(), link.target);
            return true;
        }
    }
    return false;
}

}  // namespace

std::string Volume::root() const {
    const std::scoped_lock lock(names().mutex);
    if (is_disc) {
        return names().disc;
    }
    const std::string path = names().hard_disk + "/" + (folder ? folder : "");
    // TDATA and UDATA are made only together with a new partition folder. The built-in links T:
    // and U: lead there.
    if (struct stat status; stat(path.c_str(), &status) != 0) {
        create_folder(path);
        if (number == saves_partition) {
            create_folder(path + "/TDATA");
            create_folder(path + "/UDATA");
        }
    }
    return path;
}

std::string Volume::image_path() const {
    const std::scoped_lock lock(names().mutex);
    // The image lies beside the partition folders, not in them, so the title does not meet it
    // among its files.
    if (!is_disc) {
        create_folder(names().hard_disk);
    }
    return names().hard_disk + "/partition" + std::to_string(number) + ".img";
}

DiskFormat Volume::format() const {
    constexpr u32 most_sectors = 128;
    // Zeroed first, so that a missing image leaves a magic that does not match and the default
    // below is returned.
    DiskFormat written{};
    if (is_cache()) {
        std::ifstream(image_path(), std::ios::binary).read(reinterpret_cast<char*>(&written), sizeof(written));
    }
    // A cluster must be a power of two of at most 128 sectors, which also rules out zero.
    // Otherwise the format is the default, with 16384 / 512 = 32 sectors a cluster on the hard
    // disk.
    const bool is_sound = written.magic == DiskFormat::known_magic && std::has_single_bit(written.cluster_sectors) &&
                          written.cluster_sectors <= most_sectors;
    return is_sound ? written : DiskFormat{DiskFormat::known_magic, 0x1000 + number, cluster_size / sector_size, 1};
}

u32 find_volume(std::string_view path, VolumePath& result) {
    std::string name = full_name(path);
    for (int hops = 0; follow_link(name); ++hops) {
        // The count is tested after a link has been replaced, so eight links in a row are followed
        // and a ninth gives the error.
        if (hops == most_hops) {
            return STATUS_OBJECT_PATH_NOT_FOUND;
        }
    }
    const std::string folded = fold_case(name);
    for (const Volume& volume : volumes) {
        if (begins_with_name(folded, volume.device)) {
            result.volume = &volume;
            // With the built-in link, "D:\data\x" becomes "\Device\CdRom0\data\x" and leaves
            // "\data\x". A bare "D:" leaves nothing and means the device, while "D:\" leaves a
            // backslash and means the root folder.
            result.rest = name.substr(std::strlen(volume.device));
            result.is_device = result.rest.empty();
            return STATUS_SUCCESS;
        }
    }
    return STATUS_OBJECT_PATH_NOT_FOUND;
}

u32 find_volume(const ObjectAttributes& attributes, VolumePath& result) {
    const std::string_view name = attributes.name_view();
    if (attributes.root_directory == 0) {
        return find_volume(name, result);
    }
    // Tested before the handle is looked up, because this value stands for the folder of drives
    // and not for an open file.
    if (attributes.root_directory == drive_folder) {
        return find_volume(std::string(drive_names) + std::string(name), result);
    }
    ObjectRef folder;
    if (const u32 status = find_object(attributes.root_directory, ObjectType::file, folder); !succeeded(status)) {
        return status;
    }
    File& file = static_cast<File&>(*folder);
    const std::scoped_lock lock(file.mutex);
    // A name below an open folder stays on that folder's volume, so no links are followed. The
    // lock is held while the folder's path is read.
    result = {&file.volume, file.title_path + "\\" + std::string(name), false};
    return STATUS_SUCCESS;
}

std::string host_path_of(std::string_view path) {
    VolumePath found;
    HostPlace place;
    // The order matters: the volume is only valid after a successful search, and the whole disk,
    // whose folder is null, must be left out before its root is asked for.
    const bool exists = succeeded(find_volume(path, found)) && found.volume->folder &&
                        succeeded(find_in_root(found.volume->root(), found.rest, found.volume->longest_name, place)) &&
                        place.exists;
    return exists ? place.path : "";
}

std::string hard_disk_folder() {
    const std::scoped_lock lock(names().mutex);
    return names().hard_disk;
}

bool hard_disk_takes_files() {
    // Works on a copy, so the mutex is free again while the folder is made and tested.
    const std::string folder = hard_disk_folder();
    create_folder(folder);
    return access(folder.c_str(), W_OK) == 0;
}

void set_volume_folders(std::string disc, std::string hard_disk) {
    // Paths handed out earlier are copies and still name the old folders, so this belongs before
    // the first access to files.
    const std::scoped_lock lock(names().mutex);
    names().disc = std::move(disc);
    names().hard_disk = std::move(hard_disk);
}

// Symbolic links

u32 IoCreateSymbolicLink(const AnsiString& name, const AnsiString& target) {
    const std::string key = fold_case(full_name(name.view()));
    if (key.empty() || target.view().empty()) {
        return STATUS_INVALID_PARAMETER;
    }
    const std::scoped_lock lock(names().mutex);
    auto& links = names().links;
    // A built-in link can be replaced once: the new entry is no longer marked as built in, so
    // another attempt collides until the link is deleted.
    if (const auto known = links.find(key); known != links.end() && !known->second.is_built_in) {
        return STATUS_OBJECT_NAME_COLLISION;
    }
    if (links.size() >= most_links) {
        std::fprintf(stderr, "[KERNEL] all %zu symbolic links are in use\n", most_links);
        return STATUS_INSUFFICIENT_RESOURCES;
    }
    log(LogLevel::information, "FILE", "link \"%s\" to \"%s\"", key.c_str(), std::string(target.view()).c_str());
    // The target is kept as written and need not exist; it is only looked up when a path uses the
    // link.
    links[key] = {std::string(target.view())};
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(67, IoCreateSymbolicLink)

u32 IoDeleteSymbolicLink(const AnsiString& name) {
    const std::scoped_lock lock(names().mutex);
    // Built-in links can be deleted as well.
    return names().links.erase(fold_case(full_name(name.view()))) ? STATUS_SUCCESS : STATUS_OBJECT_NAME_NOT_FOUND;
}
KERNEL_FUNCTION(69, IoDeleteSymbolicLink)

namespace {

// Holds its own copy of the target, so an open handle still gives the old one after the link was
// deleted or replaced.
struct SymbolicLink : Object {
    std::string target;

    explicit SymbolicLink(std::string link_target)
        : Object(ObjectType::symbolic_link, 0), target(std::move(link_target)) {}
};

}  // namespace

static u32 NtOpenSymbolicLinkObject(u32& handle, const ObjectAttributes& attributes) {
    handle = 0;
    std::string target;
    {
        const std::scoped_lock lock(names().mutex);
        // Any root directory but 0 is taken for the folder of drives, without looking the handle
        // up.
        const std::string prefix(attributes.root_directory ? drive_names : "");
        const auto known = names().links.find(fold_case(full_name(prefix + std::string(attributes.name_view()))));
        if (known == names().links.end()) {
            return STATUS_OBJECT_NAME_NOT_FOUND;
        }
        target = known->second.target;
    }
    return open_handle(std::make_shared<SymbolicLink>(std::move(target)), handle);
}
KERNEL_FUNCTION(203, NtOpenSymbolicLinkObject)

static u32 NtQuerySymbolicLinkObject(u32 handle, AnsiString& target, u32* size) {
    ObjectRef object;
    if (const u32 status = find_object(handle, ObjectType::symbolic_link, object); !succeeded(status)) {
        return status;
    }
    const std::string& text = static_cast<const SymbolicLink&>(*object).target;
    // The size is stored before the capacity is tested, so a caller whose buffer is too small
    // learns how much it needs: 14 for "\Device\CdRom0". No terminating zero is counted or
    // written.
    if (size) {
        *size = static_cast<u32>(text.size());
    }
    if (text.size() > target.capacity) {
        return STATUS_BUFFER_TOO_SMALL;
    }
    std::memcpy(target.text.get(), text.data(), text.size());
    target.length = static_cast<u16>(text.size());
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(215, NtQuerySymbolicLinkObject)

}  // namespace kernel
