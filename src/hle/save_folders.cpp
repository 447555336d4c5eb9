// The folders of saved games, and the signatures that tell whether a save is intact.
//
// Each save has a folder whose name is a number made from the save's name. A small text file in it holds the name
// itself, as the console's menus show it.
#include "hle/save_folders.h"

#include <strings.h>

#include <algorithm>
#include <cctype>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <vector>

#include "hle/last_error.h"
#include "hle/system_calls.h"
#include "kernel/crypto.h"
#include "kernel/files.h"
#include "kernel/library.h"
#include "kernel/system.h"
#include "runtime/replace_file.h"

namespace hle {

namespace {

constexpr std::size_t longest_name = 128;  // characters
constexpr std::size_t most_saves = 4096;   // on one drive
constexpr std::size_t folder_name_length = 12;
constexpr char description_file[] = "SaveMeta.xbx";
constexpr char picture_file[] = "saveimage.xbx";
constexpr char16_t byte_order_mark = 0xFEFF;
constexpr std::u16string_view name_key = u"Name=";

enum SaveDisposition : u32 { create_new = 1, create_always, open_existing, open_always, truncate_existing };

/// The name of a save; empty when it is no valid one, as one that would not fit into a line of the description.
std::u16string read_name(Ptr<void> text) {
    std::u16string name;
    for (Ptr<const char16_t> c = text.as<const char16_t>(); c && *c && name.size() <= longest_name; ++c) {
        name += *c;
    }
    const bool is_line = std::ranges::none_of(name, [](char16_t c) { return c < u' '; });
    return is_line && name.size() <= longest_name ? name : u"";
}

/// Reads the name in a save's description; empty when there is none.
std::u16string described_name(const std::string& title_folder) {
    std::ifstream file(kernel::host_path_of(title_folder + "\\" + description_file), std::ios::binary);
    std::u16string text(name_key.size() + longest_name + 4, u'\0');
    file.read(reinterpret_cast<char*>(text.data()), static_cast<std::streamsize>(text.size() * 2));
    text.resize(static_cast<std::size_t>(file.gcount()) / 2);
    const std::size_t begin = text.find(name_key);
    if (begin == text.npos) {
        return u"";
    }
    text.erase(0, begin + name_key.size());
    return text.substr(0, text.find_first_of(u"\r\n"));
}

/// Whether the console gave a folder its name, and not the player, who keeps a copy there.
bool is_numbered(const std::string& folder) {
    return folder.size() == folder_name_length &&
           std::ranges::all_of(folder, [](char c) { return std::isxdigit(static_cast<u8>(c)); });
}

/// The folder of a save, as a title's path; empty when there is no such save.
std::string find_save(const std::string& root, const std::u16string& name) {
    std::vector<std::string> folders = kernel::names_in_folder(kernel::host_path_of(root));
    std::ranges::stable_partition(folders, is_numbered);
    for (const std::string& folder : folders) {
        const std::string path = root + folder;
        if (described_name(path) == name) {
            return path;
        }
    }
    return "";
}

std::span<const u8> bytes_of(std::u16string_view text) {
    return {reinterpret_cast<const u8*>(text.data()), text.size() * 2};
}

/// A folder name of twelve hexadecimal digits that is still free.
std::string free_folder_name(const std::string& root, const std::u16string& name) {
    runtime::Sha1 sha;
    sha.add(bytes_of(name));
    const kernel::Digest digest = sha.digest();
    u64 number = 0;
    for (int i = 0; i < 6; ++i) {
        number = number << 8 | digest[static_cast<std::size_t>(i)];
    }
    char folder[folder_name_length + 1];
    do {
        std::snprintf(folder, sizeof(folder), "%012llX", static_cast<unsigned long long>(number));
        number = (number + 1) & 0xFFFF'FFFF'FFFF;
    } while (!kernel::host_path_of(root + folder).empty());
    return folder;
}

/// The old save stays on disk until a new one is whole.
void delete_on_host(const std::string& path) {
    const std::scoped_lock lock(kernel::hard_disk().mutex);
    kernel::delete_later(path);
}

/// Makes a save's folder and its description; returns 0 or an errno.
int write_description(const std::filesystem::path& folder, const std::u16string& name) {
    std::u16string text(1, byte_order_mark);
    text.append(name_key).append(name).append(u"\r\n");
    const std::string_view bytes(reinterpret_cast<char*>(text.data()), text.size() * 2);
    std::error_code error;
    std::filesystem::create_directory(folder, error);
    if (error) {
        return error.value();
    }
    return runtime::replace_file(folder / description_file, bytes) ? 0 : errno;
}

/// Deletes at once what the title has deleted, if that is what a full disk needs.
bool make_room(int error) {
    const std::scoped_lock lock(kernel::hard_disk().mutex);
    return kernel::make_room(error);
}

/// Makes the folder and its description, or nothing at all.
u32 create_save(const std::string& root, const std::u16string& name, std::string& path) {
    const std::string host_root = kernel::host_path_of(root);
    if (kernel::names_in_folder(host_root).size() >= most_saves) {
        return ERROR_CANNOT_MAKE;
    }
    const std::string folder = free_folder_name(root, name);
    const std::filesystem::path host_folder = std::filesystem::path(host_root) / folder;
    path = root + folder;
    kernel::use_again(host_folder);
    kernel::use_again(host_folder / description_file);
    if (described_name(path) == name) {
        return ERROR_SUCCESS;  // the title has deleted the same save a moment ago
    }
    int error;
    do {
        error = write_description(host_folder, name);
    } while (make_room(error));
    if (error != 0) {
        std::fprintf(stderr, "[FILE] %s cannot be made: %s\n", host_folder.c_str(), std::strerror(error));
        delete_on_host(host_folder);
        return kernel::RtlNtStatusToDosError(kernel::status_of_errno(error));
    }
    return ERROR_SUCCESS;
}

/// Removes all files of a save but its description.
void empty_save(const std::string& path) {
    const std::string host_folder = kernel::host_path_of(path);
    const std::string description = kernel::host_path_of(path + "\\" + description_file);
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(host_folder, error)) {
        if (entry.path() != description) {
            delete_on_host(entry.path());
        }
    }
}

/// The path of a save drive with a separator at its end; empty when there is no such drive.
std::string drive_root(Ptr<char> root) {
    std::string path = root ? std::string(root.get(), strnlen(root.get(), 0xFFFF)) : "";
    kernel::VolumePath found;
    if (!kernel::succeeded(kernel::find_volume(path, found)) || found.volume->is_disc ||
        kernel::host_path_of(path).empty()) {
        return "";
    }
    return path.ends_with('\\') ? path : path + '\\';
}

u32 open_save(const std::string& root, const std::u16string& name, u32 disposition, std::string& path) {
    if (root.empty()) {
        return ERROR_PATH_NOT_FOUND;
    }
    if (name.empty() || disposition < create_new || disposition > truncate_existing) {
        return ERROR_INVALID_PARAMETER;
    }
    path = find_save(root, name);
    if (path.empty()) {
        const bool creates = disposition != open_existing && disposition != truncate_existing;
        return creates ? create_save(root, name, path) : u32{ERROR_FILE_NOT_FOUND};
    }
    if (disposition == create_new) {
        return ERROR_ALREADY_EXISTS;
    }
    if (disposition == create_always || disposition == truncate_existing) {
        empty_save(path);
    }
    return ERROR_SUCCESS;
}

}  // namespace

void remove_unfinished_saves(const std::string& hard_disk) {
    namespace fs = std::filesystem;
    const auto is_data = [](const fs::directory_entry& entry) {
        const std::string name = entry.path().filename();
        return name != description_file && strcasecmp(name.c_str(), picture_file) != 0;
    };
    // The player's cloud may still be bringing the rest of a game.
    const fs::file_time_type latest = fs::file_time_type::clock::now() - std::chrono::hours(1);
    std::vector<fs::path> unfinished;
    std::error_code error;
    for (fs::recursive_directory_iterator files(hard_disk, error), end; files != end; files.increment(error)) {
        if (files->path().filename() == description_file) {
            const fs::path folder = files->path().parent_path();
            std::error_code unreadable;
            const fs::directory_iterator inside(folder, unreadable);
            if (!unreadable && std::none_of(inside, fs::directory_iterator(), is_data) &&
                fs::last_write_time(folder, unreadable) < latest && !unreadable) {
                unfinished.push_back(folder);
            }
        }
    }
    for (const fs::path& folder : unfinished) {
        std::fprintf(stderr, "[FILE] %s holds no game: it was never finished, and goes\n", folder.c_str());
        fs::remove_all(folder, error);
    }
}

GUEST_STDCALL(sub_0018E0F5, sdk_save_folder_open);
u32 sdk_save_folder_open(Ptr<char> root, Ptr<void> name, u32 disposition, u32, Ptr<char> path_out, u32 path_size) {
    std::string path;
    u32 error = open_save(drive_root(root), read_name(name), disposition, path);
    path += '\\';
    if (error == ERROR_SUCCESS && path.size() >= path_size) {
        error = ERROR_INSUFFICIENT_BUFFER;
    }
    if (error == ERROR_SUCCESS) {
        std::memcpy(path_out.get(), path.c_str(), path.size() + 1);
    } else {
        set_last_error(error);
    }
    return error;
}

GUEST_STDCALL(sub_0018E358, sdk_save_folder_delete);
u32 sdk_save_folder_delete(Ptr<char> root, Ptr<void> name) {
    const std::string drive = drive_root(root);
    const std::u16string save_name = read_name(name);
    const std::string path = drive.empty() || save_name.empty() ? "" : find_save(drive, save_name);
    u32 result = ERROR_FILE_NOT_FOUND;
    if (!path.empty()) {
        delete_on_host(kernel::host_path_of(path));
        result = ERROR_SUCCESS;
    }
    if (result != ERROR_SUCCESS) {
        set_last_error(result);
    }
    return result;
}

// Signatures

namespace {

struct Signatures {
    std::mutex mutex;
    std::map<u32, kernel::Signature> open;
    u32 last = 0;
};

Signatures& signatures() {
    static Signatures& instance = *new Signatures;  // threads may use it until the program ends
    return instance;
}

}  // namespace

GUEST_STDCALL(sub_00158614, sdk_signature_begin);
u32 sdk_signature_begin(u32) {
    Signatures& all = signatures();
    const std::scoped_lock lock(all.mutex);
    const std::array<u8, 16> key = kernel::signature_key();
    all.open.emplace(++all.last, kernel::Signature(key));
    return all.last;
}

GUEST_STDCALL(sub_00158628, sdk_signature_add);
u32 sdk_signature_add(u32 signature, Ptr<void> data, u32 length) {
    Signatures& all = signatures();
    const std::scoped_lock lock(all.mutex);
    const auto found = all.open.find(signature);
    if (found == all.open.end()) {
        return ERROR_INVALID_HANDLE;
    }
    if (length != 0 && !guest::memory_is_mapped(data.address, length)) {
        return ERROR_INVALID_PARAMETER;
    }
    found->second.add({data.as<u8>().get(), length});
    return ERROR_SUCCESS;
}

GUEST_STDCALL(sub_00158676, sdk_signature_end);
u32 sdk_signature_end(u32 signature, Ptr<void> out) {
    Signatures& all = signatures();
    const std::scoped_lock lock(all.mutex);
    const auto found = all.open.find(signature);
    if (found == all.open.end()) {
        return ERROR_INVALID_HANDLE;
    }
    *out.as<kernel::Digest>() = found->second.digest();
    all.open.erase(found);
    return ERROR_SUCCESS;
}

}  // namespace hle
