// Reads and writes the settings file line by line.
#include "app/settings_file.h"

#include <strings.h>

#include <algorithm>
#include <cerrno>
#include <cstddef>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fstream>

#include "app/key_names.h"
#include "app/pad_bindings.h"
#include "runtime/replace_file.h"
#include "runtime/setting_text.h"

namespace app {
namespace {

using enum SettingType;

/// How the file begins.
constexpr std::string_view file_head =
    R"(# Corvel Quennick and the Aurelith's Doraz (velkinrun) settings, as KDLX's kdlx.toml.
# F10 in game changes them too. Saved while the game runs, this file applies at once,
# except aspect. A RECOMP_* environment variable of the same setting wins over its line.
)";

// Both ends belong to the range. parse_setting pulls a number from outside to the nearer end
// instead of refusing it: 9000 for internal_height becomes 8640.
constexpr SettingKind range(u32 least, u32 most) {
    return {number, least, most};
}

// The order here is the order of the lines in the written file. The type in a row must fit the
// field at its offset: toggle for a bool, any other for a field of 32 bits, because the accessors
// below cast without a check. A row without a variable can't be set through this table's
// environment lookup, and one without a comment follows the line before it directly. A field of
// Settings with no row is neither read nor written.
constexpr SettingKey keys[] = {
    {"display_mode", display_mode, offsetof(Settings, display_mode), "RECOMP_DISPLAY_MODE",
     "'windowed', 'borderless' (covers the monitor) or 'fullscreen' (switches the monitor to width x height)"},
    {"width", range(0, 16384), offsetof(Settings, width), nullptr,
     "window size, or the fullscreen mode; 0 0 is the desktop's (RECOMP_WINDOW_SIZE=WxH overrides both)"},
    {"height", range(0, 16384), offsetof(Settings, height)},
    {"aspect", aspect, offsetof(Settings, aspect), "RECOMP_ASPECT",
     "'4:3' (black bars), '16:9' (the game's widescreen camera) or 'stretch'; takes a restart"},
    {"internal_height", range(0, 8640), offsetof(Settings, internal_height), "RECOMP_INTERNAL_HEIGHT",
     "internal resolution: lines the 3D is drawn at (480 is the Xbox's, 960 2x, 1440 3x, 2160 4.5x); 0 follows the "
     "window"},
    {"render_percent", range(25, 400), offsetof(Settings, render_percent), "RECOMP_RENDER_PERCENT",
     "with internal_height 0: the render height as % of the window's"},
    {"render_max_height", range(0, 8640), offsetof(Settings, render_max_height), "RECOMP_RENDER_MAX_HEIGHT",
     "with internal_height 0: the most lines it follows the window to, 0 no limit"},
    {"msaa", range(0, 8), offsetof(Settings, msaa), "RECOMP_MSAA",
     "multisample anti-aliasing: 0 off, 2, 4 or 8 samples"},
    {"smaa", toggle, offsetof(Settings, smaa), "RECOMP_SMAA",
     "SMAA anti-aliasing over the finished frame; combines with msaa"},
    {"anisotropic_filtering", range(0, 16), offsetof(Settings, anisotropic_filtering), "RECOMP_ANISO",
     "0 as the game asks, 2, 4, 8 or 16"},
    {"brightness", range(0, 100), offsetof(Settings, brightness), nullptr, "0 to 100, 50 leaves the picture alone"},
    {"contrast", range(0, 100), offsetof(Settings, contrast)},
    {"vsync", toggle, offsetof(Settings, vsync), "RECOMP_VSYNC"},
    {"fps_counter", toggle, offsetof(Settings, fps_counter)},
    {"fov", range(80, 130), offsetof(Settings, fov), "RECOMP_FOV", "field of view, % of the game's"},
    {"intro_skip", toggle, offsetof(Settings, intro_skip), "RECOMP_INTRO_SKIP",
     "the QZ and Hallbrook logo movies at start-up are left out; false as the Xbox"},
    {"cutscene_skip", toggle, offsetof(Settings, cutscene_skip), "RECOMP_CUTSCENE_SKIP",
     "holding Start or Back for half a second fast-forwards a cutscene to its own end (muted, the picture held); false "
     "as the Xbox"},
    {"cutscene_bars", toggle, offsetof(Settings, cutscene_bars), nullptr,
     "16:9: cutscenes fill the screen and keep the console's black bars over the picture (subtitles in the bottom "
     "one)"},
    {"debug_logs", toggle, offsetof(Settings, debug_logs), "RECOMP_DEBUG_LOGS",
     "vexa_run.log and xbox_kernel.log beside the exe, for reporting a problem; from the next start (F10 > Debug)"},
    {"controller", toggle, offsetof(Settings, controller), nullptr,
     "false: the game ignores the PC's controller (keyboard and mouse still play)"},
    {"background_input", toggle, offsetof(Settings, background_input), nullptr,
     "false: the controller is ignored while another window has the focus; true reads it anyway (as before)"},
    {"async_shaders", toggle, offsetof(Settings, async_shaders), "RECOMP_ASYNC_SHADERS",
     "a draw whose pipeline is still compiling is skipped instead of waited for"},
    {"start_menu", toggle, offsetof(Settings, start_menu), "RECOMP_START_MENU",
     "the settings page before the game starts (aspect ratio, resolution, quality)"},
    {"fps_limit", fps_limit, offsetof(Settings, fps_limit), "RECOMP_FPS_LIMIT",
     "frame rate: 0 the game's own (59.94), 30, a cap above it (120, 144, 165, 240), 'unlocked' as fast as vsync / the "
     "PC allow; the game's logic runs at 25 Hz on its own clock either way"},
    {"speakers", range(2, 6), offsetof(Settings, speakers), "RECOMP_SPEAKERS",
     "2 stereo, 6 5.1 surround (the console's speaker mix, each channel to its own speaker); takes a restart"},
    {"colorblind", colorblind, offsetof(Settings, colorblind), nullptr,
     "colour-blind correction over the finished frame: 'off', 'protanopia', 'deuteranopia' or 'tritanopia'"},
    {"colorblind_strength", range(0, 100), offsetof(Settings, colorblind_strength), nullptr, "0 to 100 %"},
    {"bloom", toggle, offsetof(Settings, bloom), "RECOMP_BLOOM",
     "a glow round the 3D scene's bright parts, under the HUD"},
    {"bloom_strength", range(0, 100), offsetof(Settings, bloom_strength), nullptr, "0 to 100"},
    {"sharpen", range(0, 100), offsetof(Settings, sharpen), "RECOMP_SHARPEN",
     "0 (off) to 100: contrast adaptive sharpening"},
    {"bean_names", toggle, offsetof(Settings, bean_names), "RECOMP_BEAN_NAMES",
     "a bean's kind said aloud as Corvel picks it up, as the game does; false: not spoken"},
    {"keyboard_mouse", toggle, offsetof(Settings, keyboard_mouse), nullptr,
     "keyboard and mouse play as controller 1, alongside a pad (key names below; Mouse1-5 the mouse buttons)"},
    {"mouse_sensitivity", range(1, 100), offsetof(Settings, mouse_sensitivity), nullptr,
     "1 to 100, the camera's speed with the mouse"},
    {"move_mode", range(0, 2), offsetof(Settings, move_mode), nullptr,
     "the movement keys' pace: 0 sneak, 1 walk, 2 run; the mouse wheel steps it"},
    {"pace_sneak", range(5, 100), offsetof(Settings, pace_sneak), nullptr,
     "the keys' push sneaking (and the sneak toggle's), % of the stick's full push"},
    {"pace_walk", range(5, 100), offsetof(Settings, pace_walk), nullptr, "the keys' push walking, %"},
    {"mouse_invert_y", toggle, offsetof(Settings, mouse_invert_y)},
    {"deadzone_left", range(0, 50), offsetof(Settings, deadzone_left), nullptr,
     "controller: % of full tilt read as centred, the stick's response past it in %, the camera's axes inverted"},
    {"deadzone_right", range(0, 50), offsetof(Settings, deadzone_right)},
    {"sensitivity_left", range(25, 200), offsetof(Settings, sensitivity_left)},
    {"sensitivity_right", range(25, 200), offsetof(Settings, sensitivity_right)},
    {"invert_camera_x", toggle, offsetof(Settings, invert_camera_x)},
    {"invert_camera_y", toggle, offsetof(Settings, invert_camera_y)},
    {"vibration", toggle, offsetof(Settings, vibration)},
    {"vibration_strength", range(0, 100), offsetof(Settings, vibration_strength), nullptr, "%"},
    {"pad_a", pad_input, offsetof(Settings, pad_map[PadA]), nullptr,
     "controller remapping: the pad button each game button reads (A B X Y Black White LT RT Up Down Left Right Start "
     "Back LThumb RThumb; on a 360/One pad LB is White, RB Black)"},
    {"pad_b", pad_input, offsetof(Settings, pad_map[PadB])},
    {"pad_x", pad_input, offsetof(Settings, pad_map[PadX])},
    {"pad_y", pad_input, offsetof(Settings, pad_map[PadY])},
    {"pad_black", pad_input, offsetof(Settings, pad_map[PadBlack])},
    {"pad_white", pad_input, offsetof(Settings, pad_map[PadWhite])},
    {"pad_lt", pad_input, offsetof(Settings, pad_map[PadLeftTrigger])},
    {"pad_rt", pad_input, offsetof(Settings, pad_map[PadRightTrigger])},
    {"pad_up", pad_input, offsetof(Settings, pad_map[PadUp])},
    {"pad_down", pad_input, offsetof(Settings, pad_map[PadDown])},
    {"pad_left", pad_input, offsetof(Settings, pad_map[PadLeft])},
    {"pad_right", pad_input, offsetof(Settings, pad_map[PadRight])},
    {"pad_start", pad_input, offsetof(Settings, pad_map[PadStart])},
    {"pad_back", pad_input, offsetof(Settings, pad_map[PadBack])},
    {"pad_lthumb", pad_input, offsetof(Settings, pad_map[PadLeftThumb])},
    {"pad_rthumb", pad_input, offsetof(Settings, pad_map[PadRightThumb])},
    {"key_a", key_name, offsetof(Settings, keys[PadA]), nullptr,
     "keyboard and mouse bindings: a key name (A-Z, 0-9, F1-F12, Space, Enter, Escape, Tab, Shift, Ctrl, Alt, Up, "
     "Down, Left, Right, Num0-Num9, ...), Mouse1-Mouse5 or none"},
    {"key_b", key_name, offsetof(Settings, keys[PadB])},
    {"key_x", key_name, offsetof(Settings, keys[PadX])},
    {"key_y", key_name, offsetof(Settings, keys[PadY])},
    {"key_black", key_name, offsetof(Settings, keys[PadBlack])},
    {"key_white", key_name, offsetof(Settings, keys[PadWhite])},
    {"key_lt", key_name, offsetof(Settings, keys[PadLeftTrigger])},
    {"key_rt", key_name, offsetof(Settings, keys[PadRightTrigger])},
    {"key_up", key_name, offsetof(Settings, keys[PadUp])},
    {"key_down", key_name, offsetof(Settings, keys[PadDown])},
    {"key_left", key_name, offsetof(Settings, keys[PadLeft])},
    {"key_right", key_name, offsetof(Settings, keys[PadRight])},
    {"key_start", key_name, offsetof(Settings, keys[PadStart])},
    {"key_back", key_name, offsetof(Settings, keys[PadBack])},
    {"key_lthumb", key_name, offsetof(Settings, keys[PadLeftThumb])},
    {"key_rthumb", key_name, offsetof(Settings, keys[PadRightThumb])},
    {"key_move_forward", key_name, offsetof(Settings, keys[KeyMoveForward])},
    {"key_move_back", key_name, offsetof(Settings, keys[KeyMoveBack])},
    {"key_move_left", key_name, offsetof(Settings, keys[KeyMoveLeft])},
    {"key_move_right", key_name, offsetof(Settings, keys[KeyMoveRight])},
    {"key_camera_up", key_name, offsetof(Settings, keys[KeyCameraUp])},
    {"key_camera_down", key_name, offsetof(Settings, keys[KeyCameraDown])},
    {"key_camera_left", key_name, offsetof(Settings, keys[KeyCameraLeft])},
    {"key_camera_right", key_name, offsetof(Settings, keys[KeyCameraRight])},
    {"key_sneak", key_name, offsetof(Settings, keys[KeySneak]), nullptr,
     "sneak toggle: press once to sneak (Corvel's slowest pace, as a gentle push of the stick), again to walk and run"},
    {"pad_sneak", sneak_input, offsetof(Settings, pad_sneak), nullptr,
     "the controller button that toggles sneaking instead of its game action, or 'none' (a gentle push sneaks anyway)"},
};

// The index is the stored value, so this and the next two lists must keep the order of
// DisplayMode, AspectMode and ColorBlindMode: "fullscreen" is 2, as DisplayFullscreen.
constexpr const char* display_names[] = {"windowed", "borderless", "fullscreen"};
constexpr const char* aspect_names[] = {"4:3", "16:9", "stretch"};
constexpr const char* colorblind_names[] = {"off", "protanopia", "deuteranopia", "tritanopia"};
// The limits that the file may give as a number. 60 and "unlocked" are missing here because
// parse_fps_limit treats them on its own.
constexpr u32 fps_limits[] = {fps_of_the_game, 30, 120, 144, 165, 240};

/// The names of a setting that has some; the value is the index.
std::span<const char* const> names_of(SettingType type) {
    // Numbers, toggles, keys and frame limits have no names here, and both callers deal with them
    // before they ask. A new type that reaches the default branch of format_setting needs a case
    // with at least one name, or the index of the last name there would wrap below zero.
    switch (type) {
        case display_mode:
            return display_names;
        case aspect:
            return aspect_names;
        case colorblind:
            return colorblind_names;
        case pad_input:
        case sneak_input:
            return pad_input_names;
        default:
            return {};
    }
}

// The offset counts bytes, hence the step through char*. The enums of Settings have u32 as their
// base and so the width of a word, and each element of pad_map and keys is a setting with an
// offset of its own.
u32& word_of(Settings& settings, const SettingKey& key) {
    return *reinterpret_cast<u32*>(reinterpret_cast<char*>(&settings) + key.offset);
}
// Stepping by bool matches an offset in bytes only where a bool takes one byte.
bool& toggle_of(Settings& settings, const SettingKey& key) {
    return *(reinterpret_cast<bool*>(&settings) + key.offset);
}

// Names must match exactly, capitals included. The result points into the table, so it stays valid
// for the whole run.
const SettingKey* find_key(std::string_view name) {
    const auto key = std::ranges::find(keys, name, &SettingKey::name);
    return key == std::end(keys) ? nullptr : key;
}

// Hands over each line without its line feed, empty ones too. A last line that lacks the line feed
// still counts, and one that has it brings no empty line after it: "a\nb" and "a\nb\n" both give
// a, then b.
template <class Function>
void for_each_line(std::string_view text, Function take) {
    while (!text.empty()) {
        // Without a line feed find returns npos, which min turns into the end of the text.
        const std::size_t end = std::min(text.find('\n'), text.size());
        take(text.substr(0, end));
        // Skips the line feed as well. On a last line without one, end + 1 would lie beyond the
        // text, and remove_prefix must not go there.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

// Cuts "width = 1280 # wide" before the #. If a quote stands before the first #, that sign may
// belong to the value, and the line is passed on whole.
std::string_view without_comment(std::string_view line) {
    const std::size_t comment = line.find('#');
    // Looks only at what precedes the #, so that the apostrophe in "fov = 90 # don't widen"
    // doesn't keep the comment.
    const bool may_be_quoted = line.substr(0, comment).find_first_of("'\"") != line.npos;
    return may_be_quoted ? line : line.substr(0, comment);
}

// Takes "unlocked" in any case, the listed numbers and 60; 50 is refused and leaves the value as
// it was. Numbers are compared as text, so "030" is refused too.
bool parse_fps_limit(const std::string& text, u32& value) {
    if (strcasecmp(text.c_str(), "unlocked") == 0) {
        value = fps_unlocked;
        return true;
    }
    const auto known = std::ranges::find_if(fps_limits, [&](u32 limit) { return text == std::to_string(limit); });
    if (known == std::end(fps_limits) && text != "60") {
        return false;
    }
    // 60 means the game's own rate and is stored as 0, so the file says 0 when it is next written.
    // It must be asked for first: for "60" the search has ended without a match, and there is
    // nothing behind known to read.
    value = text == "60" ? fps_of_the_game : *known;
    return true;
}

// Applies one line to the settings. As each line is applied at once, the last of several with the
// same name that can be understood wins.
void read_line(std::string_view line, const std::string& file, Settings& settings) {
    line = without_comment(line);
    const std::size_t equals = line.find('=');
    // Blank lines, comments and headings end here without a warning.
    if (equals == line.npos) {
        return;
    }
    // Only the first equals sign divides the line; a later one belongs to the value.
    const std::string_view name = runtime::trim(line.substr(0, equals)), value = runtime::trim(line.substr(equals + 1));
    const SettingKey* const key = find_key(name);
    // An unknown name is passed over in silence. Only a known one with a value that can't be
    // parsed goes on to the warning.
    if (!key || parse_setting(settings, *key, runtime::without_quotes(value))) {
        return;
    }
    constexpr std::size_t longest = 100;
    std::string shown(value.substr(0, longest));
    // Control characters would disturb the log line. The cast to u8 matters where char is signed:
    // bytes from 128 up, as in UTF-8 letters, would be negative there and turn into question marks
    // as well.
    std::ranges::replace_if(
        shown, [](char c) { return static_cast<u8>(c) < ' '; }, '?');
    // A failed parse has left the setting alone, so formatting it now shows the value that stays.
    // The name is printed as a C string, which works because the table holds literals that end in
    // a null.
    std::fprintf(stderr, "[KDLX] warning: %s: %s = %s not understood, kept %s\n", file.c_str(), key->name.data(),
                 shown.c_str(), format_setting(settings, *key).c_str());
}

}  // namespace

// The view covers the constant table, so callers may hold it, and references to its rows, as long
// as they like.
std::span<const SettingKey> setting_keys() {
    return keys;
}

// Serves the lines of the file and the environment variables alike. Either the whole value is
// understood and stored, or the result is false and the setting keeps what it had.
bool parse_setting(Settings& settings, const SettingKey& key, std::string_view value) {
    // A string_view need not end in a null, but strtoul, strcasecmp and key_of_name are given a C
    // string.
    const std::string text(value);
    u32& word = word_of(settings, key);
    switch (key.kind.type) {
        case number: {
            char* end;
            // Base 0 takes the notation from the prefix: "0x10" is 16 and "010" is 8. Reading
            // stops at the first character that doesn't fit, so "50%" gives 50.
            const unsigned long read = std::strtoul(text.c_str(), &end, 0);
            // The end stays at the beginning only if no number was found.
            if (end == text.c_str()) {
                return false;
            }
            // Clamped while still an unsigned long. Where that has 64 bits, a cast before it would
            // turn 4294967297 into 1 instead of the largest value allowed. A fov of 10 becomes 80.
            word = static_cast<u32>(std::clamp<unsigned long>(read, key.kind.least, key.kind.most));
            return true;
        }
        case toggle: {
            // Only these four spellings count: "True" or "yes" is refused, not taken as false.
            const bool is_on = text == "true" || text == "1";
            if (!is_on && text != "false" && text != "0") {
                return false;
            }
            toggle_of(settings, key) = is_on;
            return true;
        }
        case key_name: {
            const s32 code = key_of_name(text.c_str());
            // Has to come before the cast, which would make a large key code of a negative answer.
            if (code < 0) {
                return false;
            }
            word = static_cast<u32>(code);
            return true;
        }
        case fps_limit:
            return parse_fps_limit(text, word);
        default: {
            const auto names = names_of(key.kind.type);
            // Case doesn't matter for names: "FullScreen" matches index 2 and is stored as
            // DisplayFullscreen.
            const auto same = [&](const char* name) { return strcasecmp(name, text.c_str()) == 0; };
            const auto known = std::ranges::find_if(names, same);
            // Only the sneak button may be absent. For pad_a and the others of the pad map, "none"
            // isn't accepted here.
            const bool is_none = key.kind.type == sneak_input && same("none");
            if (known == names.end() && !is_none) {
                return false;
            }
            word = is_none ? u32{PadNone} : static_cast<u32>(known - names.begin());
            return true;
        }
    }
}

// Gives the text that parse_setting reads back. take_edits also compares these texts to find which
// settings somebody has edited, so equal values must always give equal text.
std::string format_setting(const Settings& settings, const SettingKey& key) {
    const auto quoted = [](const char* name) { return std::string("'") + name + "'"; };
    // The accessors take a Settings that can be changed; the casts here only let them serve for
    // reading.
    const u32 word = word_of(const_cast<Settings&>(settings), key);
    switch (key.kind.type) {
        case number:
            return std::to_string(word);
        case toggle:
            return toggle_of(const_cast<Settings&>(settings), key) ? "true" : "false";
        case key_name:
            return quoted(name_of_key(word));
        case fps_limit:
            // The unlocked rate is stored as 1000, a number that parse_fps_limit would refuse, so
            // it must go out by its name.
            return word == fps_unlocked ? quoted("unlocked") : std::to_string(word);
        default: {
            const auto names = names_of(key.kind.type);
            // PadNone lies past the last input. This has to precede the line below, which would
            // otherwise write the last button's name for it.
            if (key.kind.type == sneak_input && word >= names.size()) {
                return quoted("none");
            }
            // A value past the end of the list shows the last name instead of reading beyond it:
            // an aspect of 7 gives 'stretch'.
            return quoted(names[std::min<std::size_t>(word, names.size() - 1)]);
        }
    }
}

void copy_setting(Settings& to, const Settings& from, const SettingKey& key) {
    // A toggle must be copied as a single bool. Copied as a word, vsync would take intro_skip,
    // cutscene_skip and cutscene_bars along, which lie in the bytes after it.
    if (key.kind.type == toggle) {
        toggle_of(to, key) = toggle_of(const_cast<Settings&>(from), key);
    } else {
        word_of(to, key) = word_of(const_cast<Settings&>(from), key);
    }
}

// Changes only the settings that the file names; the rest keep what the caller has put in.
// load_settings therefore passes the defaults, and take_edits a copy of what the file said last,
// which it drops if this fails.
bool read_settings(const std::filesystem::path& path, Settings& settings) {
    constexpr std::size_t largest = 1 << 20;  // all beyond is no settings file any more
    std::error_code error;
    std::ifstream file;
    if (std::filesystem::is_regular_file(path, error)) {  // others may never end
        file.open(path, std::ios::binary);
    }
    if (!file) {
        return false;
    }
    std::string text(largest, '\0');
    file.read(text.data(), static_cast<std::streamsize>(text.size()));
    // A file shorter than the buffer is the normal case; gcount tells how much of it was filled,
    // and the zeros after that must not be taken for text.
    text.resize(static_cast<std::size_t>(file.gcount()));
    const std::string name = path.filename();
    for_each_line(runtime::without_mark(text), [&](std::string_view line) { read_line(line, name, settings); });
    // Reaching the end early also sets the stream's fail bit, so only bad() tells a real read
    // error here. Lines that came in before such an error have been applied by then.
    return !file.bad();
}

/// A file can be replaced although its owner wants it to stay as it is.
static bool is_write_protected(const std::filesystem::path& path) {
    using std::filesystem::perms;
    std::error_code error;
    // For a missing file, status reports perms::unknown, which has the owner's write bit set along
    // with the others. It thus counts as writable, and a first settings file can be made.
    return (status(path, error).permissions() & perms::owner_write) == perms::none;
}

// Builds the complete text from the table and replaces the file with it. Comments that somebody
// has added and names that the table doesn't know are therefore gone after the next save.
bool write_settings(const std::filesystem::path& path, const Settings& settings) {
    std::string text(file_head);
    for (const SettingKey& key : keys) {
        // A commented row begins with a blank line and its comment, which sets groups apart:
        // height follows width directly and shares its explanation.
        text.append(key.comment ? std::string("\n# ") + key.comment + "\n" : "");
        text.append(key.name).append(" = ").append(format_setting(settings, key)).append("\n");
    }
    // A write-protected file is refused without a failed system call, so strerror below would
    // report whatever error came last. This gives it "permission denied" to say.
    errno = EACCES;
    // The order matters: the protection is checked first, so that replace_file doesn't run on a
    // protected file.
    if (is_write_protected(path) || !runtime::replace_file(path, text)) {
        std::fprintf(stderr, "[KDLX] warning: %s: can't write %s: %s\n", path.filename().c_str(), path.c_str(),
                     std::strerror(errno));
        return false;
    }
    return true;
}

}  // namespace app
