// Joins folders and names as the game's archives and its disc spell them.
#include "title/files/file_path.h"

#include <algorithm>
#include <cstring>

#include "guest/format.h"
#include "hle/system_calls.h"
#include "title/files/archive_list.h"
#include "title/files/file_stream.h"
#include "title/system/text_compare.h"
#include "title/system/title_thread.h"

namespace title {

namespace {

// Each joins two texts: the folder and the name.
constexpr Ptr<const char> archive_format{0x20EB8C};
constexpr Ptr<const char> rooted_disc_format{0x20F1AC};
constexpr Ptr<const char> disc_format{0x20F1B4};

constexpr std::size_t longest_path = 255;
constexpr std::size_t buffer_size = 128;

// The result points into the thread's own block, not to a copy, so a later file_path_set_prefix on
// the same thread changes the text behind it. A thread without data gets empty_text, which spares
// the callers a null check.
Ptr<char> thread_prefix() {
    const Ptr<ThreadDataBlock> thread = title_thread_get_data();
    return thread ? Ptr<char>::of(thread->text[0]) : empty_text;
}

// The length is checked after formatting: 255 characters pass, 256 give an empty path.
std::string join(Ptr<const char> format, Ptr<char> prefix, Ptr<char> name, char slash) {
    const u32 words[] = {prefix.address, name.address};
    std::string path = format_text(format, Arguments{words});
    if (path.size() > longest_path) {
        return {};
    }
    for (char& c : path) {
        // Both kinds of slash become the wanted one, and only A to Z are lowered: with a backslash
        // wanted, "Maps/A.DAT" becomes "maps\a.dat".
        c = c == '/' || c == '\\' ? slash : c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
    }
    return path;
}

void store(const std::string& path, Ptr<char> out) {
    // The terminator needs a place too, so 127 characters fit. A longer path is stored as an empty
    // text, since a cut one could name another file.
    const std::size_t size = path.size() < buffer_size ? path.size() : 0;
    std::memcpy(&out[0], path.c_str(), size);
    out[static_cast<std::ptrdiff_t>(size)] = '\0';
}

}  // namespace

std::string archive_path_of(Ptr<char> name) {
    return join(archive_format, thread_prefix(), name, '/');
}

std::string disc_path_of(Ptr<char> name) {
    const Ptr<char> prefix = thread_prefix();
    const bool is_rooted = *prefix == '/' || *prefix == '\\';
    return join(is_rooted ? rooted_disc_format : disc_format, prefix, name, '\\');
}

GUEST_FUNCTION(sub_001593D0, file_path_in_archive);
void file_path_in_archive(Ptr<char> name, Ptr<char> out) {
    store(archive_path_of(name), out);
}

GUEST_FUNCTION(sub_00159420, file_path_on_disc);
void file_path_on_disc(Ptr<char> name, Ptr<char> out) {
    store(disc_path_of(name), out);
}

GUEST_FUNCTION(sub_00159490, file_path_set_prefix);
void file_path_set_prefix(Ptr<char> prefix) {
    if (const Ptr<ThreadDataBlock> thread = title_thread_get_data()) {
        // One place stays free for the terminator. The move also holds when `prefix` points into
        // this same text.
        const std::size_t size = strnlen(&prefix[0], sizeof(thread->text) - 1);
        std::memmove(thread->text, &prefix[0], size);
        thread->text[size] = '\0';
    }
}

GUEST_FUNCTION(sub_001594B0, file_path_get_prefix);
void file_path_get_prefix(Ptr<char> out, u32 size) {
    // With no room even for the terminator, nothing is written; `size - 1` below would wrap
    // around.
    if (size == 0) {
        return;
    }
    const Ptr<char> prefix = thread_prefix();
    const std::size_t length = strnlen(prefix.get(), size - 1);
    std::memcpy(&out[0], prefix.get(), length);
    out[static_cast<std::ptrdiff_t>(length)] = '\0';
}

GUEST_FUNCTION(sub_00159510, file_path_exists);
bool file_path_exists(Ptr<char> name) {
    // Archives come first, as when a file is opened. The disc file is opened without read access
    // and closed at once.
    if (archive_list_find(GuestText(archive_path_of(name)))) {
        return true;
    }
    const u32 handle = disc_file_open(disc_path_of(name), DiscAccess::none);
    if (handle == no_disc_file) {
        return false;
    }
    hle::sdk_handle_close(handle);
    return true;
}

}  // namespace title
