// The mounted archives, the one used last first.
#pragma once

#include "guest/guest.h"
#include "title/system/linked_list.h"

namespace title {

struct Archive;

struct MountedArchive {
    ListNode node;
    char key[128];  // what the paths of its files begin with; often empty
    Ptr<Archive> archive;
};
static_assert(sizeof(MountedArchive) == 144);

/// Mounts an archive file under a key; null when it is no archive.
Ptr<MountedArchive> archive_list_mount(Ptr<char> file, Ptr<char> key);

/// Unmounts the first archive in the list that has this key.
void archive_list_unmount(Ptr<char> key);

/// Returns the mounted archive that holds a path and moves it to the front, or null.
Ptr<MountedArchive> archive_list_find(Ptr<char> path);

}  // namespace title
