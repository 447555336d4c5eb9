// The settings file, vexa.toml: a line `key = value` for each setting, with comments that explain them.
#pragma once

#include <filesystem>
#include <span>
#include <string>

#include "app/settings.h"

namespace app {

enum class SettingType : u8 {
    number,
    toggle,
    display_mode,
    aspect,
    colorblind,
    fps_limit,
    key_name,
    pad_input,
    sneak_input,  // or none
};

struct SettingKind {
    SettingType type;
    u32 least = 0, most = 0;  // of a number

    constexpr SettingKind(SettingType its_type, u32 from = 0, u32 to = 0) : type(its_type), least(from), most(to) {}
};

/// A setting as the file has it.
struct SettingKey {
    std::string_view name;
    SettingKind kind;
    u16 offset;                      // in Settings
    const char* variable = nullptr;  // of the environment, which wins over the file
    const char* comment = nullptr;   // for the player, above the setting's line
};

std::span<const SettingKey> setting_keys();

/// Reads a value; false when it makes no sense, and the setting stays as it is.
bool parse_setting(Settings& settings, const SettingKey& key, std::string_view text);
std::string format_setting(const Settings& settings, const SettingKey& key);
void copy_setting(Settings& to, const Settings& from, const SettingKey& key);

/// Reads what the file says and leaves the other settings as they are; logs what it cannot understand. False when the
/// file cannot be read.
bool read_settings(const std::filesystem::path& path, Settings& settings);

/// Replaces the file, or leaves it as it is and logs why.
bool write_settings(const std::filesystem::path& path, const Settings& settings);

}  // namespace app
