// The console's drives as folders of the host: the disc, which is only read, and the partitions of the hard disk.
#pragma once

#include <string>
#include <string_view>

#include "kernel/folder_names.h"
#include "kernel/objects.h"

namespace kernel {

inline constexpr u32 cluster_size = 16 << 10;  // bytes by which files on the hard disk grow

/// The first bytes of a partition.
struct DiskFormat {
    static constexpr u32 known_magic = 0x5854'4146;  // "FATX"

    u32 magic;
    u32 serial_number;
    u32 cluster_sectors;
    u32 first_cluster;
};

struct Volume {
    const char* device;  // the kernel's name for it
    const char* folder;  // below the root for the disc or the hard disk; null for the whole disk, which has no files
    bool is_disc;
    u32 number;  // of the partition
    u64 begin;   // on the disk, in bytes
    u64 size;
    std::size_t longest_name;
    u32 sector_size;

    /// Whether it only holds what the title can make again.
    bool is_cache() const { return number >= 3; }

    /// Its folder on the host. For the hard disk it is made when it is missing.
    std::string root() const;

    /// The file of the host that stands for the sectors of a drive.
    std::string image_path() const;

    /// How a partition is formatted: as the console was sold, or cache drives as the title has done it.
    DiskFormat format() const;

    /// Room for new files, never more than the console's drive has.
    u64 free_bytes() const;
};

/// In place of an open folder: the name begins with a drive.
inline constexpr u32 drive_folder = 0xFFFF'FFFD;

/// A path of the title, as far as it names a volume.
struct VolumePath {
    const Volume* volume = nullptr;
    std::string rest;        // the path on the volume
    bool is_device = false;  // the volume itself is meant, not its root folder
};

/// Finds the volume of a path like D:\data\x, following symbolic links.
u32 find_volume(std::string_view path, VolumePath& result);

/// The same for the name in a call's attributes, which may begin in an open folder.
u32 find_volume(const ObjectAttributes& attributes, VolumePath& result);

/// The host's path of a title's file, as "D:\\music\\theme.wma"; empty when there is no such file.
std::string host_path_of(std::string_view path);

/// The folder of the host for all drives of the hard disk.
std::string hard_disk_folder();

/// Whether games can be saved there, but for want of room.
bool hard_disk_takes_files();

/// Chooses the folders for the disc and the hard disk. They are "game" and "saves/xbox" until somebody does.
void set_volume_folders(std::string disc, std::string hard_disk);

u32 IoCreateSymbolicLink(const AnsiString& name, const AnsiString& target);
u32 IoDeleteSymbolicLink(const AnsiString& name);

}  // namespace kernel
