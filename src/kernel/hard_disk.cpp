// Drafts of files, and files that are to be deleted.
#include "kernel/hard_disk.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

#include "kernel/files.h"

namespace kernel {

namespace {

using Clock = std::chrono::steady_clock;
using namespace std::chrono_literals;

// A file that rests this long is whole, although it is still open; a deleted one gets no successor any more.
constexpr auto longest_pause = 10s;

constexpr std::string_view draft_mark = ".unfinished-";

/// Ends the names of this program's drafts. It differs from start to start.
const std::string& draft_ending() {
    static const std::string ending = [] {
        char text[32];
        const auto now = std::chrono::system_clock::now().time_since_epoch();
        std::snprintf(text, sizeof(text), "%016llx", static_cast<unsigned long long>(now / 1ns));
        return std::string(draft_mark) + text;
    }();
    return ending;
}

/// Hidden files, and since when.
struct DeletedFiles {
    std::mutex mutex;
    std::map<std::string, Clock::time_point> times;
};

DeletedFiles& deleted_files() {
    static DeletedFiles& instance = *new DeletedFiles;  // threads may use it until the program ends
    return instance;
}

/// Deletes the hidden files that `is_meant` chooses; those in a folder go before it. Returns whether there were any.
template <class Choice>
bool delete_hidden(Choice is_meant) {
    DeletedFiles& deleted = deleted_files();
    const std::scoped_lock lock(deleted.mutex);
    const std::size_t before = deleted.times.size();
    for (auto place = deleted.times.end(); place != deleted.times.begin();) {
        --place;
        if (is_meant(place->first, place->second)) {
            std::remove(place->first.c_str());
            place = deleted.times.erase(place);
        }
    }
    return deleted.times.size() != before;
}

/// Finishes what has not changed for a while.
void settle(Clock::duration pause) {
    const Clock::time_point latest = Clock::now() - pause;
    for (const File* file : hard_disk().open_files) {
        if (file->host->is_draft && file->host->last_write <= latest) {
            finish_draft(*file->host);
        }
    }
    delete_hidden([&](const std::string&, Clock::time_point time) { return time <= latest; });
}

bool is_settled() {
    const auto is_draft = [](const File* file) { return file->host->is_draft; };
    const std::scoped_lock lock(deleted_files().mutex);
    return deleted_files().times.empty() && std::ranges::none_of(hard_disk().open_files, is_draft);
}

[[noreturn]] void settle_now_and_then() {
    HardDisk& disk = hard_disk();
    std::unique_lock lock(disk.mutex);
    for (;;) {
        disk.changed.wait(lock, [] { return !is_settled(); });
        lock.unlock();
        std::this_thread::sleep_for(longest_pause);
        lock.lock();
        settle(longest_pause);
    }
}

void note_change() {
    static std::once_flag once;
    std::call_once(once, [] { std::thread(settle_now_and_then).detach(); });
    hard_disk().last_change = Clock::now();
    hard_disk().changed.notify_all();
}

/// Copies the beginning of a file; false with errno when that fails. Some file systems know only plain reads and
/// writes.
bool copy_bytes(int source, int target, u64 count) {
    constexpr u64 step = 1 << 20;
    std::vector<u8> bytes(std::min(count, step));
    for (u64 done = 0; done < count;) {
        const s64 length = read_fully(source, bytes.data(), std::min(count - done, step), done);
        if (length < 0 || write_fully(target, bytes.data(), static_cast<u64>(length), done) < 0) {
            return false;
        }
        if (length == 0) {
            break;
        }
        done += static_cast<u64>(length);
    }
    return true;
}

}  // namespace

HostFile::~HostFile() {
    if (descriptor >= 0) {
        close(descriptor);
    }
}

HardDisk& hard_disk() {
    static HardDisk& instance = *new HardDisk;  // threads may use it until the program ends
    return instance;
}

u32 begin_draft(HostFile& file, u64 kept) {
    file.last_write = Clock::now();
    note_change();
    if (file.is_draft) {
        return STATUS_SUCCESS;
    }
    struct stat status {};
    const bool is_new = file.descriptor < 0;
    if (!is_new && fstat(file.descriptor, &status) != 0) {
        return status_of_errno(errno);
    }
    const std::string path = file.path + draft_ending();
    int draft;
    do {
        draft = open(path.c_str(), O_RDWR | O_CREAT | O_TRUNC | O_NOFOLLOW | O_CLOEXEC, 0666);
    } while (draft < 0 && make_room(errno));
    if (draft < 0) {
        return host_failure(file, "written");
    }
    const u64 size = static_cast<u64>(status.st_size);
    if (!is_new && !copy_bytes(file.descriptor, draft, std::min(kept, size))) {
        const u32 error = status_of_errno(errno);
        close(draft);
        unlink(path.c_str());
        return error;
    }
    if (!is_new) {
        // A partition of another system lets nobody change the rights, which are the same for all its files.
        [[maybe_unused]] const int kept_rights = fchmod(draft, status.st_mode);
    }
    // Threads that read the old file at this moment are not disturbed.
    if (is_new) {
        file.descriptor = draft;
    } else {
        dup3(draft, file.descriptor, O_CLOEXEC);
        close(draft);
    }
    fstat(file.descriptor, &status);
    file.id[0] = status.st_dev;
    file.id[1] = status.st_ino;
    file.is_draft = true;
    file.first_lost = HostFile::nothing;
    use_again(file.path);
    return STATUS_SUCCESS;
}

u32 finish_draft(HostFile& file) {
    if (!file.is_draft) {
        return STATUS_SUCCESS;
    }
    if (file.first_lost != HostFile::nothing) {
        return file.why_lost;
    }
    if (fsync(file.descriptor) != 0 || std::rename((file.path + draft_ending()).c_str(), file.path.c_str()) != 0) {
        const u32 status = status_of_errno(errno);
        file.note_lost(0, status);  // nobody knows what has reached the disk
        return status;
    }
    fsync(file.descriptor);  // also its new name, before the player hears that his game is saved and switches off
    file.is_draft = false;
    note_change();
    return STATUS_SUCCESS;
}

void close_draft(HostFile& file) {
    if (const u32 status = finish_draft(file); !succeeded(status)) {
        std::fprintf(stderr, "[FILE] %s could not be written whole (0x%08X) and stays as it was\n", file.path.c_str(),
                     status);
        drop_draft(file);
    }
}

void drop_draft(HostFile& file) {
    if (std::exchange(file.is_draft, false)) {
        unlink((file.path + draft_ending()).c_str());
        note_change();
    }
}

void delete_later(const std::string& path) {
    DeletedFiles& deleted = deleted_files();
    {
        const std::scoped_lock lock(deleted.mutex);
        const Clock::time_point now = Clock::now();
        std::error_code error;
        for (std::filesystem::recursive_directory_iterator inside(path, error), end; inside != end;
             inside.increment(error)) {
            deleted.times.try_emplace(inside->path(), now);
        }
        deleted.times.insert_or_assign(path, now);
    }
    note_change();
}

bool make_room(int error) {
    return (error == ENOSPC || error == EDQUOT) && delete_hidden([](const auto&...) { return true; });
}

bool is_deleted(const std::string& path) {
    const std::scoped_lock lock(deleted_files().mutex);
    return deleted_files().times.contains(path);
}

void use_again(const std::string& path) {
    const std::scoped_lock lock(deleted_files().mutex);
    deleted_files().times.erase(path);
}

void delete_now(const std::string& path) {
    delete_hidden(
        [&](const std::string& hidden, Clock::time_point) { return hidden == path || hidden.starts_with(path + '/'); });
}

u64 deleted_bytes() {
    const std::scoped_lock lock(deleted_files().mutex);
    u64 total = 0;
    for (const auto& [path, time] : deleted_files().times) {
        struct stat status;
        total += lstat(path.c_str(), &status) == 0 && S_ISREG(status.st_mode) ? static_cast<u64>(status.st_size) : 0;
    }
    return total;
}

std::string_view name_without_draft(std::string_view host_name) {
    const std::size_t mark = host_name.rfind(draft_mark);
    if (mark == host_name.npos) {
        return host_name;
    }
    return host_name.substr(mark) == draft_ending() ? host_name.substr(0, mark) : "";
}

void remove_old_drafts(const std::string& folder) {
    std::error_code error;
    for (std::filesystem::recursive_directory_iterator files(folder, error), end; files != end;
         files.increment(error)) {
        if (name_without_draft(files->path().filename().native()).empty()) {
            std::error_code unimportant;
            std::filesystem::remove(files->path(), unimportant);
        }
    }
}

std::unique_lock<std::mutex> finish_files() {
    constexpr auto longest_wait = 5s;
    constexpr auto pause = 500ms;  // longer than between two files of one save
    HardDisk& disk = hard_disk();
    std::unique_lock lock(disk.mutex);
    const Clock::time_point end = Clock::now() + longest_wait;
    for (;;) {
        const Clock::time_point next_look = std::min(disk.last_change + pause, end);
        if (Clock::now() >= next_look) {
            break;
        }
        disk.changed.wait_until(lock, next_look);
    }
    settle(pause);
    return lock;
}

}  // namespace kernel
