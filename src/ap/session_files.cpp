// Session and checks are JSON; of connection.toml only the password is read.
#include "ap/session_files.h"

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <utility>

#include "runtime/replace_file.h"
#include "runtime/setting_text.h"
#include "runtime/sha1.h"

namespace ap {
namespace {

using nlohmann::json;

/// Makes a name a part of a file name that every system accepts, and different names different parts.
std::string file_name_part(const std::string& name, std::string_view separator = "") {
    // The percent sign is forbidden too, since it begins an escape: "a:" becomes "a%3A", while a
    // name that already reads "a%3A" becomes "a%253A", so the two stay apart.
    constexpr std::string_view forbidden = "%/\\:*?\"<>|\x7F";
    constexpr std::size_t longest = 110;  // two such parts fit into a file name
    std::string part;
    for (const char letter : name) {
        // Without the cast, the bytes of UTF-8 letters would be negative where char is signed, and
        // would be escaped as control characters.
        const u8 code = static_cast<u8>(letter);
        if (code < ' ' || forbidden.find(letter) != forbidden.npos || separator.find(letter) != separator.npos) {
            char digits[4];
            std::snprintf(digits, sizeof(digits), "%%%02X", code);
            part += digits;
        } else {
            part += letter;
        }
    }
    // The length counts after escaping. 70 characters stay and 40 hexadecimal digits follow, 110
    // in all. The digest is taken from the whole unescaped name, so it does not matter that the
    // cut may split an escape, or that two long names begin alike.
    if (part.size() > longest) {
        runtime::Sha1 sha;
        sha.add({reinterpret_cast<const u8*>(name.data()), name.size()});
        const std::array<u8, 20> digest = sha.digest();
        part.resize(longest - 2 * digest.size());
        for (const u8 byte : digest) {
            char digits[3];
            std::snprintf(digits, sizeof(digits), "%02x", byte);
            part += digits;
        }
    }
    return part;
}

std::filesystem::path pending_path(const std::string& slot) {
    return saves_folder() / ("pending_" + file_name_part(slot) + ".json");
}

// A folder that can't be made shows up as a failed write. Only the first failure of a run is
// printed, but each one is returned to the caller.
bool write(const std::filesystem::path& path, const std::string& text) {
    std::error_code error;
    std::filesystem::create_directories(path.parent_path(), error);
    const bool is_written = runtime::replace_file(path, text);
    static bool has_failed = false;
    if (!is_written && !std::exchange(has_failed, true)) {
        std::fprintf(stderr, "[AP] can't write %s: %s\n", path.c_str(), std::strerror(errno));
    }
    return is_written;
}

json parse(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    // A missing file and a malformed one both reach the callers as a std::exception.
    return file ? json::parse(file) : throw std::runtime_error("can't be opened");
}

/// Appends the ids of an array, up to the first that is none.
template <class Ids>
void append(const json& array, Ids& ids) {
    for (const json& id : array) {
        // Inserting at the end suits a vector and a set alike. An id of the wrong type throws and
        // leaves the earlier ones in place: load clears them, load_pending keeps them.
        ids.insert(ids.end(), id.get<s64>());
    }
}

}  // namespace

std::filesystem::path saves_folder() {
    return "saves/archipelago";  // beside the program, whose folder is the working folder
}

std::string read_password() {
    const std::filesystem::path path = saves_folder() / "connection.toml";
    std::ifstream file(path);
    if (file) {
        using std::filesystem::perms, std::filesystem::perm_options;
        std::error_code error;
        // A failure is ignored, and the password is read all the same.
        std::filesystem::permissions(path, perms::group_all | perms::others_all, perm_options::remove, error);
    }
    // If the file could not be opened, getline fails at once and the password is empty.
    for (std::string text; std::getline(file, text);) {
        const std::string_view line = runtime::without_mark(text);
        const std::size_t equals = line.find('=');
        if (!line.starts_with("password") || equals == line.npos) {
            continue;
        }
        // The value runs from the first quote after the equals sign to the last one of the line,
        // so quotes inside it survive. In password = "ab" they stand at 11 and 14, which leaves
        // two characters from 12 on. With fewer than two quotes the search goes on.
        const std::size_t begin = line.find_first_of("'\"", equals);
        const std::size_t end = line.find_last_of("'\"");
        if (begin != line.npos && begin < end) {
            return std::string(line.substr(begin + 1, end - begin - 1));
        }
    }
    return {};
}

std::filesystem::path Session::path() const {
    // Underscores are escaped in the seed alone, so the first one after "session_" ends it: seed
    // "a_b" with slot "c" gives session_a%5Fb_c.json, seed "a" with slot "b_c" gives
    // session_a_b_c.json.
    return saves_folder() / ("session_" + file_name_part(seed, "_") + "_" + file_name_part(slot) + ".json");
}

// Seed and slot must be set before, as the path is made of them. What the file holds is added to
// what is already here, and a goal once reached stays reached.
void Session::load() {
    std::error_code error;
    if (!std::filesystem::exists(path(), error)) {
        return;
    }
    try {
        const json file = parse(path());
        append(file.value("given", json::array()), given);
        append(file.value("checked", json::array()), checked);
        has_won |= file.value("has_won", false);
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "[AP] session %s unreadable (%s): starting it over\n", path().c_str(), fault.what());
        given.clear();
        checked.clear();
        // Under its new name the next save does not overwrite it, and last_session passes it over.
        std::filesystem::rename(path(), path().string() + ".bad", error);
    }
}

bool Session::save() const {
    const json file = {{"checked", checked}, {"format", 1},  {"given", given}, {"received_index", given.size()},
                       {"has_won", has_won}, {"seed", seed}, {"slot", slot}};
    // Text that is not valid UTF-8 would make dump throw; its bad bytes are replaced instead.
    return write(path(), file.dump(1, ' ', false, json::error_handler_t::replace));
}

Session last_session(const std::string& slot) {
    Session last;
    std::filesystem::file_time_type last_time = std::filesystem::file_time_type::min();
    std::error_code error;
    // With an error code given, a missing folder yields no files instead of an exception.
    for (const auto& file : std::filesystem::directory_iterator(saves_folder(), error)) {
        const std::filesystem::file_time_type time = file.last_write_time(error);
        if (time < last_time || !file.path().filename().string().starts_with("session_")) {
            continue;
        }
        try {
            const json content = parse(file.path());
            const Session session{content.value("seed", ""), content.value("slot", ""), {}, {}};
            // The path made from the content must be the file's own. That rules out renamed copies
            // and those put aside as .bad, whose names also begin with "session_".
            if (session.slot == slot && session.path() == file.path()) {
                last = session;
                // The time moves on only for a session that is accepted, so a newer file of
                // another slot does not hide an older one of this slot.
                last_time = time;
            }
        } catch (const std::exception&) {
            // Nobody can go on with it.
        }
    }
    if (!last.slot.empty()) {
        // The search compares seeds and slots alone; the lists are read just for the winner.
        last.load();
    }
    return last;
}

std::vector<s64> load_pending(const std::string& slot) {
    std::vector<s64> pending;
    try {
        append(parse(pending_path(slot)), pending);
    } catch (const std::exception&) {
        // What could be read is kept.
    }
    return pending;
}

// An empty list is written as [] and so replaces the checks of an earlier file.
bool save_pending(const std::string& slot, const std::vector<s64>& pending) {
    return write(pending_path(slot), json(pending).dump());
}

}  // namespace ap
