// Keeps what players have saved: whatever ends the program, a file on the hard disk is the old one or the new one.
//
// What a title writes to a file is a draft beside it, and takes the file's place when the title closes it. A file that
// the title deletes is only hidden for a while, since a new one may be meant to follow. So a name on the host always
// has the last whole content, and a program that was killed leaves nothing but drafts to throw away. The title sees
// drafts and deletions as if they had happened to the files themselves.
//
// Cache drives hold nothing that could be missed; their files are changed at once.
#pragma once

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "guest/types.h"

namespace kernel {

struct File;

/// A file, folder or drive of the host. All who have opened the same file on the hard disk share it.
struct HostFile {
    static constexpr u64 nothing = ~u64{0};

    std::string path;     // its name when it is whole
    int descriptor = -1;  // none for a drive whose sectors nobody has written
    u64 id[2] = {};       // tells whether two names lead to the same file
    bool is_deleted_on_close = false;

    bool is_draft = false;     // what the descriptor leads to lies beside the file
    u64 first_lost = nothing;  // the first byte that could not be written to the draft
    u32 why_lost = 0;          // as a status
    std::chrono::steady_clock::time_point last_write;

    HostFile() = default;
    HostFile(const HostFile&) = delete;
    ~HostFile();

    void note_lost(u64 begin, u32 status) {
        first_lost = std::min(first_lost, begin);
        why_lost = status;
    }
    void note_written(u64 begin, u64 end) {
        if (begin <= first_lost && first_lost < end) {
            first_lost = nothing;
        }
    }
};

/// What is open on the hard disk. Its lock is held by whoever changes anything there.
struct HardDisk {
    std::mutex mutex;
    std::condition_variable changed;
    std::chrono::steady_clock::time_point last_change;
    std::vector<File*> open_files;
};
HardDisk& hard_disk();

// The following are called with the disk's lock.

/// Lets all further writes go to a draft, which begins with the file's first `kept` bytes. A new file has none.
u32 begin_draft(HostFile& file, u64 kept = HostFile::nothing);

/// Puts the draft into the file's place.
u32 finish_draft(HostFile& file);

/// The same when nobody writes to it any more. The old file stays when the new one is not whole.
void close_draft(HostFile& file);

/// Leaves the file as it was before the draft.
void drop_draft(HostFile& file);

/// Hides a file, or a folder with all that is in it, and deletes it some time later.
void delete_later(const std::string& path);

/// Whether an operation that failed may succeed now, because deleted files have made room on a full disk.
bool make_room(int error);

// These take care of locks themselves.

bool is_deleted(const std::string& path);

/// Lets the title see a name again that it has deleted and now uses anew.
void use_again(const std::string& path);

/// Deletes what is hidden at a path and below it.
void delete_now(const std::string& path);

/// The room that deleted files still take.
u64 deleted_bytes();

/// The name that a file on the host has for the title: a draft's is that of its file. Empty for drafts of a program
/// that was killed.
std::string_view name_without_draft(std::string_view host_name);

/// Throws away what a killed program has left in a folder and below it.
void remove_old_drafts(const std::string& folder);

/// Before the program ends: waits until the title has finished what it is writing, and brings it to disk. As long as
/// the lock is held, no thread can begin another change.
[[nodiscard]] std::unique_lock<std::mutex> finish_files();

}  // namespace kernel
