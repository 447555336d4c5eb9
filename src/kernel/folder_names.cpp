// Keeps what lies in each folder, so that finding a name costs one question to the host for each part of a path.
#include "kernel/folder_names.h"

#include <dirent.h>
#include <limits.h>
#include <sys/stat.h>

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <map>
#include <memory>
#include <mutex>
#include <shared_mutex>
#include <unordered_map>
#include <unordered_set>

#include "guest/types.h"
#include "kernel/hard_disk.h"

namespace kernel {

namespace {

constexpr s64 nanoseconds_per_second = 1'000'000'000;
constexpr s64 longest_tick = 2 * nanoseconds_per_second;  // of the clocks by which file systems date their changes

s64 nanoseconds(const timespec& time) {
    return time.tv_sec * nanoseconds_per_second + time.tv_nsec;
}

/// The title's name of a host's name; empty when it has characters that the console does not know.
std::string to_title_name(std::string_view host_name) {
    host_name = name_without_draft(host_name);
    std::string result;
    for (std::size_t i = 0; i < host_name.size(); ++i) {
        const u8 first = static_cast<u8>(host_name[i]);
        const u8 second_byte = i + 1 < host_name.size() ? static_cast<u8>(host_name[i + 1]) : u8{0};
        if (first < 0x80) {
            result += host_name[i];
        } else if ((first == 0xC2 || first == 0xC3) && (second_byte & 0xC0) == 0x80) {
            result += static_cast<char>(first << 6 | (second_byte & 0x3F));
            ++i;
        } else {
            return {};
        }
    }
    return result;
}

struct Listing {
    s64 modified;                              // when the folder was changed last
    bool is_settled;                           // read so long after this that a further change must have another time
    std::map<std::string, std::string> names;  // by names without case: the host's names
};

std::shared_ptr<const Listing> read_folder(const std::string& folder, s64 modified) {
    auto listing = std::make_shared<Listing>();
    timespec now;
    clock_gettime(CLOCK_REALTIME, &now);
    listing->modified = modified;
    DIR* const directory = opendir(folder.c_str());
    listing->is_settled = directory && nanoseconds(now) - modified > longest_tick + nanoseconds_per_second;
    if (directory) {
        while (const dirent* entry = readdir(directory)) {
            const std::string_view name = entry->d_name;
            const std::string title_name = to_title_name(entry->d_name);
            if (name == "." || name == ".." || title_name.empty()) {
                continue;
            }
            // Of names that differ only in case, always the same one is found; of a file and its draft, the draft.
            std::string& place = listing->names[fold_case(title_name)];
            const auto rank = [](std::string_view one) { return std::pair(name_without_draft(one) == one, one); };
            if (place.empty() || rank(name) < rank(place)) {
                place = name;
            }
        }
        closedir(directory);
    }
    return listing;
}

/// What a folder holds now; `modified` is the time of its last change.
std::shared_ptr<const Listing> list_folder(const std::string& folder, s64 modified) {
    static std::shared_mutex mutex;
    static std::unordered_map<std::string, std::shared_ptr<const Listing>> listings;
    {
        const std::shared_lock lock(mutex);
        const auto known = listings.find(folder);
        if (known != listings.end() && known->second->is_settled && known->second->modified == modified) {
            return known->second;
        }
    }
    std::shared_ptr<const Listing> listing = read_folder(folder, modified);
    const std::scoped_lock lock(mutex);
    return listings[folder] = listing;
}

bool is_allowed_name(std::string_view name, std::size_t longest_name) {
    return name.size() <= longest_name && name != "." && name != ".." &&
           std::none_of(name.begin(), name.end(), [](char c) {
               return static_cast<u8>(c) < 0x20 || std::string_view("\"*:<>?|").find(c) != std::string_view::npos;
           });
}

std::string real_path(const std::string& path) {
    char* const resolved = realpath(path.c_str(), nullptr);
    std::string result = resolved ? resolved : "";
    std::free(resolved);
    return result;
}

/// Whether a link of the host leads to something below the root.
bool stays_in_root(const std::string& root, const std::string& link) {
    const std::string real_root = real_path(root) + "/";
    return real_path(link).starts_with(real_root);
}

/// Tells once who has linked his disc's folders why the game does not see them.
void report_way_out(const std::string& link) {
    static std::mutex mutex;
    static std::unordered_set<std::string> reported;
    const std::scoped_lock lock(mutex);
    if (reported.insert(link).second) {
        std::fprintf(stderr, "[FILE] %s is a link out of the game's folder, and not followed\n", link.c_str());
    }
}

/// Describes a file or folder. Links are followed within the root; nothing else counts as a file.
u32 look_at(const std::string& root, const std::string& path, struct stat& status) {
    if (lstat(path.c_str(), &status) != 0) {
        return errno == ENOENT ? STATUS_OBJECT_NAME_NOT_FOUND : STATUS_ACCESS_DENIED;
    }
    if (S_ISLNK(status.st_mode)) {
        if (stat(path.c_str(), &status) != 0) {
            return STATUS_ACCESS_DENIED;
        }
        if (!stays_in_root(root, path)) {
            report_way_out(path);
            return STATUS_ACCESS_DENIED;
        }
    }
    return S_ISREG(status.st_mode) || S_ISDIR(status.st_mode) ? STATUS_SUCCESS : STATUS_ACCESS_DENIED;
}

}  // namespace

u32 find_in_root(const std::string& root, std::string_view path, std::size_t longest_name, HostPlace& place) {
    struct stat status;
    if (stat(root.c_str(), &status) != 0 || !S_ISDIR(status.st_mode)) {
        return STATUS_OBJECT_PATH_NOT_FOUND;
    }
    place = {root, true, true};
    while (!path.empty()) {
        const std::string_view name = path.substr(0, path.find_first_of("\\/"));
        path.remove_prefix(std::min(path.size(), name.size() + 1));
        if (name.empty()) {
            continue;
        }
        if (!is_allowed_name(name, longest_name)) {
            return STATUS_OBJECT_NAME_INVALID;
        }
        if (!place.is_folder) {
            return STATUS_OBJECT_PATH_NOT_FOUND;
        }
        const auto listing = list_folder(place.path, nanoseconds(status.st_mtim));
        const auto found = listing->names.find(fold_case(name));
        const bool is_there = found != listing->names.end();
        place.path += '/' + (is_there ? found->second : to_host_name(name));
        place.exists = is_there && !is_deleted(place.path);
        if (place.path.size() >= PATH_MAX) {
            return STATUS_OBJECT_NAME_INVALID;
        }
        if (place.exists) {
            const u32 result = look_at(root, place.path, status);
            place.exists = result != STATUS_OBJECT_NAME_NOT_FOUND;  // deleted a moment ago
            if (place.exists && !succeeded(result)) {
                return result;
            }
        }
        place.is_folder = place.exists && S_ISDIR(status.st_mode);
    }
    return STATUS_SUCCESS;
}

std::vector<std::string> names_in_folder(const std::string& folder) {
    struct stat status;
    std::vector<std::string> result;
    if (stat(folder.c_str(), &status) == 0) {
        const auto listing = list_folder(folder, nanoseconds(status.st_mtim));  // another thread may list it anew
        for (const auto& [key, host_name] : listing->names) {
            if (!is_deleted(folder + '/' + host_name)) {
                result.push_back(to_title_name(host_name));
            }
        }
    }
    return result;
}

std::string to_host_name(std::string_view title_name) {
    std::string result;
    for (const char c : title_name) {
        const u8 byte = static_cast<u8>(c);
        if (byte < 0x80) {
            result += c;
        } else {
            result += static_cast<char>(0xC0 | byte >> 6);
            result += static_cast<char>(0x80 | (byte & 0x3F));
        }
    }
    return result;
}

std::string fold_case(std::string_view name) {
    std::string result(name);
    for (char& c : result) {
        const u8 byte = static_cast<u8>(c);
        const bool is_capital = (byte >= 'A' && byte <= 'Z') || (byte >= 0xC0 && byte <= 0xDE && byte != 0xD7);
        c = static_cast<char>(is_capital ? byte + 0x20 : byte);
    }
    return result;
}

}  // namespace kernel
