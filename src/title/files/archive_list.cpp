// The list of mounted archives.
#include "title/files/archive_list.h"

#include <cstdio>
#include <cstring>
#include <mutex>

#include "title/files/archive_file.h"
#include "title/system/heap.h"

namespace title {

// Keeps the mounted archives in a linked list whose head lies at a fixed guest address. A search
// takes the first archive whose key begins the path and which holds the file, then moves it to the
// front, so that searches reorder the list and need the mutex as much as mounting does.
static constexpr Ptr<ListHead> mounted{0x359FD4};
static std::mutex mounted_mutex;  // threads load files side by side, and each search moves an archive

GUEST_FUNCTION(sub_00159280, archive_list_mount);
Ptr<MountedArchive> archive_list_mount(Ptr<char> file, Ptr<char> key) {
    // The slow reading of the directory happens before the mutex is taken.
    const Ptr<Archive> archive = archive_file_mount(file);
    if (!archive) {
        return nullptr;
    }
    const Ptr<MountedArchive> entry = heap_new<MountedArchive>();
    if (!entry) {
        archive_file_unmount(archive);
        return nullptr;
    }
    // A key longer than 127 characters is cut.
    std::strncpy(entry->key, &key[0], sizeof(entry->key) - 1);
    entry->archive = archive;
    const std::scoped_lock lock(mounted_mutex);
    list_node_insert(*mounted, *entry.as<ListNode>(), entry);
    return entry;
}

GUEST_FUNCTION(sub_001592D0, archive_list_unmount);
void archive_list_unmount(Ptr<char> key) {
    const std::scoped_lock lock(mounted_mutex);
    for (Ptr<ListNode> node = mounted->first; node; node = node->next) {
        const Ptr<MountedArchive> entry = node->owner.as<MountedArchive>();
        // Unmounting needs the whole key to match, not just its beginning.
        if (std::strcmp(entry->key, &key[0]) == 0) {
            list_node_unlink(*node);
            archive_file_unmount(entry->archive);
            heap_free(entry);
            return;
        }
    }
    if (*key) {
        std::fprintf(stderr, "[FILE] no archive is mounted as %s\n", key.get());
    }
}

GUEST_FUNCTION(sub_00159350, archive_list_find);
Ptr<MountedArchive> archive_list_find(Ptr<char> path) {
    const std::scoped_lock lock(mounted_mutex);
    for (Ptr<ListNode> node = mounted->first; node; node = node->next) {
        const Ptr<MountedArchive> entry = node->owner.as<MountedArchive>();
        // An empty key has length 0 and so matches every path.
        const bool has_key = std::strncmp(&path[0], entry->key, std::strlen(entry->key)) == 0;
        if (has_key && archive_file_holds(entry->archive, path)) {
            list_node_unlink(*node);
            list_node_insert(*mounted, *node, entry);
            // Moving the node has changed its next pointer, so the walk must end here.
            return entry;
        }
    }
    return nullptr;
}

}  // namespace title
