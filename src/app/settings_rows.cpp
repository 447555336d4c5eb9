// A table of the settings says how each is shown and changed; the few that follow rules of their own stand in the code.
#include "app/settings_rows.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdio>

#include "app/display_modes.h"
#include "app/keyboard_mouse.h"
#include "app/menu_state.h"
#include "app/pad_bindings.h"

namespace app::rows {

namespace {

constexpr Row heading(const char* label) {
    return {Kind::heading, Id::none, label, false};
}
constexpr Row setting(Id id, const char* label) {
    return {Kind::setting, id, label, false};
}
constexpr Row game_setting(Id id, const char* label) {
    return {Kind::setting, id, label, true};
}

constexpr Row graphics_rows[] = {
    heading("Display"),
    game_setting(Id::display_mode, "Display mode"),
    game_setting(Id::resolution, "Resolution"),
    game_setting(Id::aspect, "Aspect ratio"),
    game_setting(Id::frame_rate, "Frame rate"),
    game_setting(Id::vsync, "Vsync"),
    game_setting(Id::field_of_view, "Field of view"),
    heading("Resolution"),
    setting(Id::internal_height, "Internal resolution"),
    game_setting(Id::render_scale, "Render scale"),
    setting(Id::max_render_height, "Max render height"),
    heading("Anti-aliasing and filtering"),
    game_setting(Id::msaa, "MSAA"),
    game_setting(Id::smaa, "SMAA"),
    game_setting(Id::anisotropic_filtering, "Anisotropic filtering"),
    heading("Picture"),
    game_setting(Id::brightness, "Brightness"),
    setting(Id::contrast, "Contrast"),
    game_setting(Id::bloom, "Bloom"),
    setting(Id::bloom_strength, "Bloom strength"),
    game_setting(Id::sharpen, "Sharpen"),
    game_setting(Id::fps_counter, "FPS counter"),
};
constexpr Row audio_rows[] = {
    heading("Output"),
    setting(Id::speakers, "Speakers"),
};
constexpr Row controls_rows[] = {
    heading("Controller"),
    game_setting(Id::controller, "Use controller"),
    game_setting(Id::background_input, "Controller in background"),
    game_setting(Id::vibration, "Vibration"),
    game_setting(Id::vibration_strength, "Vibration strength"),
    game_setting(Id::invert_camera_x, "Invert camera X"),
    game_setting(Id::invert_camera_y, "Invert camera Y"),
    game_setting(Id::deadzone_left, "Left stick deadzone"),
    setting(Id::sensitivity_left, "Left stick sensitivity"),
    game_setting(Id::deadzone_right, "Right stick deadzone"),
    game_setting(Id::sensitivity_right, "Camera speed"),
    setting(Id::pad_sneak, "Sneak toggle button"),
    {Kind::button_map, Id::none, "Button remapping", false},
    heading("Keyboard and mouse"),
    game_setting(Id::keyboard_mouse, "Keyboard and mouse"),
    game_setting(Id::mouse_sensitivity, "Mouse sensitivity"),
    game_setting(Id::mouse_invert_y, "Invert mouse Y"),
    game_setting(Id::move_mode, "Movement keys pace"),
    setting(Id::pace_sneak, "Sneak speed"),
    setting(Id::pace_walk, "Walk speed"),
    {Kind::key_bindings, Id::none, "Key bindings", false},
};
constexpr Row gameplay_rows[] = {
    heading("Cutscenes"),
    game_setting(Id::cutscene_skip, "Cutscene fast-forward"),
    game_setting(Id::intro_skip, "Skip start-up logos"),
    game_setting(Id::cutscene_bars, "Cutscene bars (16:9)"),
};
constexpr Row accessibility_rows[] = {
    heading("Colour blindness"),
    setting(Id::colorblind, "Correction filter"),
    setting(Id::colorblind_strength, "Strength"),
};
constexpr Row enhancements_rows[] = {
    heading("Tibbly Quapp's beans"),
    setting(Id::bean_names, "Announce bean kinds"),
};
constexpr Row debug_rows[] = {
    heading("Logs"),
    setting(Id::debug_logs, "Write debug logs"),
};

constexpr struct {
    const char* name;
    std::span<const Row> rows;
} pages[page_count] = {
    {"Graphics", graphics_rows},
    {"Audio", audio_rows},
    {"Controls", controls_rows},
    {"Gameplay", gameplay_rows},
    {"Accessibility", accessibility_rows},
    {"Enhancements", enhancements_rows},
    {"Debug", debug_rows},
};
constexpr u32 game_pages[] = {3, 0, 2};  // those that the game's own menus have, too

struct Choice {
    u32 value;
    const char* label;
};
constexpr Choice display_modes[] = {
    {DisplayWindowed, "Windowed"}, {DisplayBorderless, "Borderless"}, {DisplayFullscreen, "Fullscreen"}};
constexpr Choice aspects[] = {{Aspect4To3, "4:3"}, {Aspect16To9, "16:9"}, {AspectStretch, "Stretch"}};
constexpr Choice frame_rates[] = {{fps_of_the_game, "Game's rate (60 fps)"},
                                  {30, "30 fps"},
                                  {120, "120 fps"},
                                  {144, "144 fps"},
                                  {165, "165 fps"},
                                  {240, "240 fps"},
                                  {fps_unlocked, "Unlocked"}};
constexpr Choice heights[] = {{0, "Follow window"}, {480, "480 (Xbox, 1x)"},  {720, "720 (1.5x)"},
                              {960, "960 (2x)"},    {1080, "1080 (2.25x)"},   {1440, "1440 (3x)"},
                              {1920, "1920 (4x)"},  {2160, "2160 (4.5x, 4K)"}};
constexpr Choice samples[] = {{0, "Off"}, {2, "2x"}, {4, "4x"}, {8, "8x"}};
constexpr Choice anisotropies[] = {{0, "Game's"}, {2, "2x"}, {4, "4x"}, {8, "8x"}, {16, "16x"}};
constexpr Choice speaker_sets[] = {{2, "Stereo"}, {6, "5.1 surround"}};
constexpr Choice paces[] = {
    {MoveSneak, move_mode_names[0]}, {MoveWalk, move_mode_names[1]}, {MoveRun, move_mode_names[2]}};
constexpr Choice colour_filters[] = {{ColorBlindOff, "Off"},
                                     {ColorBlindProtanopia, "Protanopia (red-weak)"},
                                     {ColorBlindDeuteranopia, "Deuteranopia (green-weak)"},
                                     {ColorBlindTritanopia, "Tritanopia (blue-weak)"}};
constexpr std::array<Choice, PadInputCount + 1> sneak_buttons = [] {
    std::array<Choice, PadInputCount + 1> choices{{{PadNone, "None"}}};
    for (u32 i = 0; i < PadInputCount; ++i) {
        choices[i + 1] = {i, pad_input_names[i]};
    }
    return choices;
}();

/// How a setting is shown and changed.
struct Rule {
    Id id;
    u16 offset;                       // in Settings
    std::span<const Choice> choices;  // or
    struct {
        s32 least, most, step;
    } range = {};  // or neither: a toggle
    const char* suffix = "";
    const char* zero = nullptr;  // shown for the number 0
};

constexpr Rule rules[] = {
    {Id::display_mode, offsetof(Settings, display_mode), display_modes},
    {Id::aspect, offsetof(Settings, aspect), aspects},
    {Id::frame_rate, offsetof(Settings, fps_limit), frame_rates},
    {Id::vsync, offsetof(Settings, vsync)},
    {Id::field_of_view, offsetof(Settings, fov), {}, {80, 130, 5}, "%"},
    {Id::internal_height, offsetof(Settings, internal_height), heights},
    {Id::render_scale, offsetof(Settings, render_percent), {}, {25, 200, 5}, "%"},
    {Id::max_render_height, offsetof(Settings, render_max_height), {}, {0, 4320, 120}, " lines", "No limit"},
    {Id::msaa, offsetof(Settings, msaa), samples},
    {Id::smaa, offsetof(Settings, smaa)},
    {Id::anisotropic_filtering, offsetof(Settings, anisotropic_filtering), anisotropies},
    {Id::brightness, offsetof(Settings, brightness), {}, {0, 100, 5}},
    {Id::contrast, offsetof(Settings, contrast), {}, {0, 100, 5}},
    {Id::bloom, offsetof(Settings, bloom)},
    {Id::bloom_strength, offsetof(Settings, bloom_strength), {}, {0, 100, 5}},
    {Id::sharpen, offsetof(Settings, sharpen), {}, {0, 100, 10}, "", "Off"},
    {Id::fps_counter, offsetof(Settings, fps_counter)},
    {Id::speakers, offsetof(Settings, speakers), speaker_sets},
    {Id::keyboard_mouse, offsetof(Settings, keyboard_mouse)},
    {Id::mouse_sensitivity, offsetof(Settings, mouse_sensitivity), {}, {1, 100, 5}},
    {Id::mouse_invert_y, offsetof(Settings, mouse_invert_y)},
    {Id::move_mode, offsetof(Settings, move_mode), paces},
    {Id::pace_sneak, offsetof(Settings, pace_sneak), {}, {5, 100, 5}, "%"},
    {Id::pace_walk, offsetof(Settings, pace_walk), {}, {5, 100, 5}, "%"},
    {Id::controller, offsetof(Settings, controller)},
    {Id::background_input, offsetof(Settings, background_input)},
    {Id::deadzone_left, offsetof(Settings, deadzone_left), {}, {0, 50, 5}, "%"},
    {Id::sensitivity_left, offsetof(Settings, sensitivity_left), {}, {25, 200, 25}, "%"},
    {Id::deadzone_right, offsetof(Settings, deadzone_right), {}, {0, 50, 5}, "%"},
    {Id::sensitivity_right, offsetof(Settings, sensitivity_right), {}, {25, 200, 25}, "%"},
    {Id::invert_camera_x, offsetof(Settings, invert_camera_x)},
    {Id::invert_camera_y, offsetof(Settings, invert_camera_y)},
    {Id::pad_sneak, offsetof(Settings, pad_sneak), sneak_buttons},
    {Id::vibration, offsetof(Settings, vibration)},
    {Id::vibration_strength, offsetof(Settings, vibration_strength), {}, {0, 100, 10}, "%"},
    {Id::cutscene_skip, offsetof(Settings, cutscene_skip)},
    {Id::intro_skip, offsetof(Settings, intro_skip)},
    {Id::cutscene_bars, offsetof(Settings, cutscene_bars)},
    {Id::colorblind, offsetof(Settings, colorblind), colour_filters},
    {Id::colorblind_strength, offsetof(Settings, colorblind_strength), {}, {0, 100, 10}, "%"},
    {Id::bean_names, offsetof(Settings, bean_names)},
    {Id::debug_logs, offsetof(Settings, debug_logs)},
};
static_assert(std::size(rules) == static_cast<u32>(Id::count) - 1);  // all but the resolution

constexpr struct {
    Id id;
    const char* text;
} notes[] = {
    {Id::bloom, "A glow round the 3D scene's bright parts, under the HUD."},
    {Id::speakers,
     "Takes effect the next time the game starts. 5.1 needs the system's speaker setup set to 5.1\n"
     "(or a 5.1 HDMI receiver). Without effect if vexa_run.log says \"sounds have no left and right\"."},
    {Id::move_mode, "Mouse wheel in game:  down  Sneak  <  Walk  <  Run  up"},
    {Id::pad_sneak, "Corvel sneaks with a gentle push of the stick; the toggle holds that pace."},
    {Id::cutscene_skip,
     "Hold Start or Back: runs it to its own end, muted and with the picture held, so nothing it sets\n"
     "up is missed."},
    {Id::intro_skip, "The QZ and Hallbrook logo movies; takes effect at the next start."},
    {Id::colorblind, "Shifts the colours a colour-blind player confuses toward ones they can tell apart."},
    {Id::bean_names, "Off: the kind is no longer said aloud when Corvel picks up a bean."},
    {Id::debug_logs,
     "vexa_run.log and xbox_kernel.log beside the game, for reporting a problem.\n"
     "Takes effect the next time the game starts."},
};

const Rule* rule_of(Id id) {
    const auto rule = std::ranges::find(rules, id, &Rule::id);
    return rule == std::end(rules) ? nullptr : rule;
}

bool is_toggle(const Rule& rule) {
    return rule.choices.empty() && rule.range.step == 0;
}
bool& toggle_of(Settings& settings, const Rule& rule) {
    return *(reinterpret_cast<bool*>(&settings) + rule.offset);
}
u32& number_of(Settings& settings, const Rule& rule) {
    return *reinterpret_cast<u32*>(reinterpret_cast<char*>(&settings) + rule.offset);
}

/// The index of a step from one of `count` things to its neighbour, round the ends.
std::size_t neighbour(std::size_t index, s32 way, std::size_t count) {
    return (index + count + static_cast<std::size_t>(way)) % count;
}

void step(Settings& settings, const Rule& rule, s32 way) {
    if (is_toggle(rule)) {
        toggle_of(settings, rule) ^= true;
        return;
    }
    u32& number = number_of(settings, rule);
    if (!rule.choices.empty()) {
        const auto now = std::ranges::find(rule.choices, number, &Choice::value);
        const auto index = static_cast<std::size_t>(now - rule.choices.begin());
        const bool is_known = now != rule.choices.end();
        number = rule.choices[is_known ? neighbour(index, way, rule.choices.size()) : 0].value;
        return;
    }
    // A number between the steps goes to the next one.
    const auto& [least, most, size] = rule.range;
    const s32 value = static_cast<s32>(number);
    const s32 next = way > 0 ? (value / size + 1) * size : ((value + size - 1) / size - 1) * size;
    number = static_cast<u32>(std::clamp(next, least, most));
}

void step_resolution(Settings& settings, s32 way) {
    using platform::WindowSize;
    std::vector<WindowSize> sizes = window_sizes_of(settings.aspect);
    sizes.insert(sizes.begin(), WindowSize{});  // the desktop's
    const WindowSize now{static_cast<s32>(settings.width), static_cast<s32>(settings.height)};
    const auto place = std::ranges::find(sizes, now);
    const std::size_t index = place == sizes.end() ? 0 : static_cast<std::size_t>(place - sizes.begin());
    const WindowSize next = sizes[neighbour(index, way, sizes.size())];
    settings.width = static_cast<u32>(next.width);
    settings.height = static_cast<u32>(next.height);
}

/// The window takes a size of the new aspect, and the picture follows at once as long as the game has not begun.
void follow_aspect(Settings& settings) {
    const platform::WindowSize size{static_cast<s32>(settings.width), static_cast<s32>(settings.height)};
    if (size.width && size.height && !fits_aspect(size, settings.aspect)) {
        if (const auto sizes = window_sizes_of(settings.aspect); !sizes.empty()) {
            settings.width = static_cast<u32>(sizes[0].width);
            settings.height = static_cast<u32>(sizes[0].height);
        }
    }
    if (app::start_page_is_open) {
        set_boot_aspect(settings.aspect);
    }
}

void reset(Settings& settings, const Row& row) {
    Settings first;
    if (row.kind == Kind::key_bindings) {
        std::ranges::copy(first.keys, settings.keys);
    } else if (row.kind == Kind::button_map) {
        std::ranges::copy(first.pad_map, settings.pad_map);
    } else if (row.id == Id::resolution) {
        settings.width = first.width;
        settings.height = first.height;
    } else if (const Rule* const rule = rule_of(row.id); rule && row.id != Id::aspect) {
        if (is_toggle(*rule)) {
            toggle_of(settings, *rule) = toggle_of(first, *rule);
        } else {
            number_of(settings, *rule) = number_of(first, *rule);
        }
    }
}

/// A row of a page in the game's own menus; null when there is none.
const Row* game_row(u32 page, u32 index) {
    for (const Row& row : page < std::size(game_pages) ? rows_of(game_pages[page]) : std::span<const Row>()) {
        if (row.in_game && index-- == 0) {
            return &row;
        }
    }
    return nullptr;
}

}  // namespace

std::span<const Row> rows_of(u32 page) {
    return page < page_count ? pages[page].rows : std::span<const Row>();
}

const char* page_name(u32 page) {
    return page < page_count ? pages[page].name : "";
}

std::string value_text(const Row& row) {
    const std::scoped_lock guard(ui_lock());
    Settings& settings = app::settings();
    if (row.id == Id::resolution) {
        const bool is_desktop = !settings.width || !settings.height;
        return is_desktop ? "Desktop" : std::to_string(settings.width) + " x " + std::to_string(settings.height);
    }
    const Rule* const rule = rule_of(row.id);
    if (!rule) {
        return "";
    }
    if (is_toggle(*rule)) {
        return toggle_of(settings, *rule) ? "On" : "Off";
    }
    const u32 number = number_of(settings, *rule);
    if (const auto choice = std::ranges::find(rule->choices, number, &Choice::value); choice != rule->choices.end()) {
        const bool waits = row.id == Id::aspect && settings.aspect != boot_aspect() && !app::start_page_is_open;
        return std::string(choice->label) + (waits ? " (next start)" : "");
    }
    return number == 0 && rule->zero ? rule->zero : std::to_string(number) + rule->suffix;
}

void take_step(const Row& row, s32 delta) {
    if (row.kind != Kind::setting || delta == 0) {
        return;
    }
    const s32 way = delta > 0 ? 1 : -1;
    const std::scoped_lock guard(ui_lock());
    Settings& settings = app::settings();
    if (row.id == Id::resolution) {
        step_resolution(settings, way);
    } else if (const Rule* const rule = rule_of(row.id)) {
        step(settings, *rule, way);
    }
    if (row.id == Id::aspect) {
        follow_aspect(settings);
    }
    if (row.id == Id::display_mode || row.id == Id::resolution || row.id == Id::aspect) {
        apply_display();
    }
    save_settings();
}

void set_defaults(u32 page) {
    const std::scoped_lock guard(ui_lock());
    for (const Row& row : rows_of(page)) {
        reset(settings(), row);
    }
    save_settings();
    apply_display();
}

bool is_shown(const Row& row) {
    const std::scoped_lock guard(ui_lock());
    switch (row.id) {
        case Id::render_scale:
        case Id::max_render_height:
            return settings().internal_height == 0;
        case Id::cutscene_bars:
            return settings().aspect == Aspect16To9;
        default:
            return true;
    }
}

bool is_enabled(const Row& row) {
    const std::scoped_lock guard(ui_lock());
    const Settings& settings = app::settings();
    switch (row.id) {
        case Id::vibration_strength:
            return settings.vibration;
        case Id::colorblind_strength:
            return settings.colorblind != ColorBlindOff;
        case Id::bloom_strength:
            return settings.bloom;
        default:
            return row.kind != Kind::key_bindings || settings.keyboard_mouse;
    }
}

const char* help_line(const Row& row) {
    const std::scoped_lock guard(ui_lock());
    const Settings& settings = app::settings();
    constexpr u32 fps_of_the_console = 60;
    switch (row.id) {
        case Id::resolution:
            return settings.display_mode == DisplayBorderless
                       ? "Borderless covers the monitor; the size is for windowed / fullscreen."
                       : nullptr;
        case Id::frame_rate:
            return settings.fps_limit > fps_of_the_console
                       ? "Draws more frames than the Xbox did; the game itself still steps 25 times a second. With "
                         "vsync on, the monitor's rate caps it."
                       : nullptr;
        case Id::controller:
            return settings.controller ? nullptr : "The game ignores the controller; keyboard and mouse still play.";
        case Id::background_input:
            return settings.background_input ? "The controller still plays while another window has the focus."
                                             : "The controller is ignored while another window has the focus.";
        default: {
            const auto note = std::ranges::find(notes, row.id, &std::remove_cvref_t<decltype(notes[0])>::id);
            return note == std::end(notes) ? nullptr : note->text;
        }
    }
}

u32 game_row_count(u32 page) {
    u32 count = 0;
    while (game_row(page, count)) {
        ++count;
    }
    return count;
}

const char* game_row_label(u32 page, u32 index) {
    const Row* const row = game_row(page, index);
    return row ? row->label : "";
}

const char* game_row_value(u32 page, u32 index) {
    static char text[48];
    const Row* const row = game_row(page, index);
    std::snprintf(text, sizeof(text), "%s", row ? value_text(*row).c_str() : "");
    return text;
}

const char* game_row_help(u32 page, u32 index) {
    const Row* const row = game_row(page, index);
    return row ? help_line(*row) : nullptr;
}

void game_row_step(u32 page, u32 index, s32 delta) {
    if (const Row* const row = game_row(page, index)) {
        take_step(*row, delta);
    }
}

}  // namespace app::rows
