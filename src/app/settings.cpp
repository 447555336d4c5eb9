// Keeps the live settings, the settings file and the environment in step.
#include "app/settings.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "app/input_clock.h"
#include "app/settings_file.h"
#include "runtime/later_writes.h"

namespace app {

namespace {

namespace fs = std::filesystem;

constexpr std::chrono::milliseconds poll_interval{500};
constexpr u32 largest_window = 16384;

/// Tells whether somebody has written a file.
struct FileVersion {
    fs::file_time_type time{};
    u64 size = 0;
    bool operator==(const FileVersion&) const = default;
};

struct State {
    Settings live;
    std::atomic<AspectMode> boot_aspect = Aspect4To3;
    std::atomic<bool> display_is_asked = false;
    std::atomic<std::chrono::nanoseconds> last_poll{};
    std::atomic<bool> is_kept = false;
    std::atomic<bool> will_be_written = false;

    // The rest belongs to whoever works with the file: the start of the program, then the thread of later writes.
    fs::path path;  // empty until the file is read
    Settings file;  // what it says, without the environment
    FileVersion version;
    std::array<bool, sizeof(Settings)> is_fixed{};  // by the environment; by the setting's offset
};

// Never destroyed: threads that read settings may still run when the program ends.
State& state = *new State;

FileVersion file_version() {
    std::error_code error;
    return {fs::last_write_time(state.path, error), fs::file_size(state.path, error)};
}

/// Lets environment variables win over the file.
void read_environment() {
    for (const SettingKey& key : setting_keys()) {
        const char* const text = key.variable ? std::getenv(key.variable) : nullptr;
        state.is_fixed[key.offset] = text && *text && parse_setting(state.live, key, text);
    }
    const char* const size = std::getenv("RECOMP_WINDOW_SIZE");
    u32 width, height;
    if (size && std::sscanf(size, "%ux%u", &width, &height) == 2) {
        state.live.width = std::min(width, largest_window);
        state.live.height = std::min(height, largest_window);
        state.is_fixed[offsetof(Settings, width)] = state.is_fixed[offsetof(Settings, height)] = true;
    }
}

/// Reads the file again if others have written it. What the player has changed since the last Save stays.
void take_edits() {
    if (state.path.empty()) {
        return;
    }
    const FileVersion version = file_version();
    if (std::exchange(state.version, version) == version) {
        return;
    }
    Settings edited = state.file;
    if (!read_settings(state.path, edited)) {
        return;
    }
    const std::scoped_lock guard(ui_lock());
    const Settings before = state.live;
    for (const SettingKey& key : setting_keys()) {
        if (!state.is_fixed[key.offset] && format_setting(edited, key) != format_setting(state.file, key)) {
            copy_setting(state.live, edited, key);
        }
    }
    state.file = edited;
    if (state.live.display_mode != before.display_mode || state.live.width != before.width ||
        state.live.height != before.height) {
        apply_display();
    }
    std::fprintf(stderr, "[KDLX] settings: %s changed, applied\n", state.path.filename().c_str());
}

/// What the player has chosen, and not half of what he is about to.
Settings live_settings() {
    const std::scoped_lock guard(ui_lock());
    return state.live;
}

void write_file() {
    if (state.path.empty()) {
        return;
    }
    take_edits();
    const Settings live = live_settings();
    Settings file = state.file;
    for (const SettingKey& key : setting_keys()) {
        if (!state.is_fixed[key.offset]) {
            copy_setting(file, live, key);
        }
    }
    state.is_kept = write_settings(state.path, file);
    if (state.is_kept) {
        state.file = file;
        state.version = file_version();
    }
}

}  // namespace

Settings& settings() {
    return state.live;
}

using Keys = std::array<u32, KeyBindingCount>;

static Keys first_keys(u8 (*key_in_place_of)(u8 code)) {
    const Settings first;
    Keys keys;
    std::ranges::transform(first.keys, keys.begin(), [&](u32 code) { return key_in_place_of(static_cast<u8>(code)); });
    Keys sorted = keys;
    std::ranges::sort(sorted);
    const bool has_double = std::ranges::adjacent_find(sorted) != sorted.end();  // where signs lie among the letters
    return has_double ? std::to_array(first.keys) : keys;
}

void set_default_keys(u8 (*key_in_place_of)(u8 code)) {
    const Keys keys = first_keys(key_in_place_of);
    const std::scoped_lock guard(ui_lock());
    std::ranges::copy(keys, state.live.keys);
}

/// Whether the player has chosen none of the keys: they are those of an English keyboard, or of a French one.
static bool has_first_keys() {
    const auto english = [](u8 code) { return code; };
    const auto french = [](u8 code) {
        constexpr std::string_view places = "QWA", letters = "AZQ";
        const std::size_t place = places.find(static_cast<char>(code));
        return place == places.npos ? code : static_cast<u8>(letters[place]);
    };
    return std::ranges::equal(state.live.keys, first_keys(english)) ||
           std::ranges::equal(state.live.keys, first_keys(french));
}

void meet_keyboard() {
    if (has_first_keys() && !std::ranges::equal(state.live.keys, first_keys(platform::key_in_place_of))) {
        set_default_keys();
        save_settings();
    }
}

void save_settings() {
    // Who holds an arrow changes a setting twenty times a second, and a slow disk would be busy long after that.
    if (!state.will_be_written.exchange(true)) {
        runtime::write_later([] {
            state.will_be_written = false;
            write_file();
        });
    }
}

bool settings_are_kept() {
    return state.is_kept;
}

void poll_settings() {
    const std::chrono::nanoseconds now = input_time();
    if (now - state.last_poll.load() < poll_interval) {
        return;
    }
    state.last_poll = now;
    runtime::write_later(take_edits);  // a folder in the network may answer late
}

std::recursive_mutex& ui_lock() {
    static std::recursive_mutex& lock = *new std::recursive_mutex;
    return lock;
}

AspectMode boot_aspect() {
    return state.boot_aspect;
}

void set_boot_aspect(AspectMode aspect) {
    if (aspect <= AspectStretch) {
        state.boot_aspect = aspect;
    }
}

void apply_display() {
    state.display_is_asked = true;
}

bool take_display_request() {
    return state.display_is_asked.exchange(false);
}

void load_settings(const char* path) {
    runtime::finish_writing();
    state.path.clear();
    state.file = {};
    std::error_code error;
    const fs::path file = *path ? fs::weakly_canonical(fs::absolute(path), error) : "";
    const bool is_new = !fs::exists(file, error);
    if (is_new || read_settings(file, state.file)) {
        state.path = file;
    } else {
        std::fprintf(stderr, "[KDLX] warning: %s: can't read %s\n", file.filename().c_str(), file.c_str());
    }
    state.live = state.file;
    read_environment();
    state.boot_aspect = state.live.aspect;
    state.is_kept = !state.path.empty() && (!is_new || write_settings(state.path, state.file));
    if (state.path.empty()) {
        return;
    }
    state.version = file_version();
    std::fprintf(stderr, "[KDLX] settings: %s%s\n", state.path.c_str(), is_new ? " (new, defaults)" : "");
}

s32 speaker_count() {
    return settings().speakers == 6 ? 6 : 2;
}

u32 fov_percent() {
    return std::clamp(settings().fov, 80u, 130u);
}

}  // namespace app
