// Tables say how each setting is shown and changed; the few that follow rules of their own stand in the code below.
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

// Ends up in is_in_game. game_row passes over the rows marked f10_only, while rows_of hands out
// both sorts.
constexpr bool in_game = true, f10_only = false;  // which menus show a row
// Has neither choices nor a step size, and that is how is_toggle knows a switch.
constexpr Values on_or_off;

constexpr Values one_of(std::span<const Choice> choices) {
    return {.choices = choices};
}
// `size` must not be 0: without choices and without a step size, is_toggle would take the row for
// a switch and read its number as a bool. `zero` replaces the whole text of the value 0, suffix
// included: steps(0, 4320, 120, " lines", "No limit") shows 0 as "No limit" and 120 as "120
// lines".
constexpr Values steps(s32 least, s32 most, s32 size, const char* suffix = "", const char* zero = nullptr) {
    return {{}, least, most, size, suffix, zero};
}

// Has no field in Settings, so its kind has to keep it away from code that would use the offset:
// value_text, take_step and reset all look at the kind before they read or write a number.
constexpr Row heading(const char* label) {
    return {label, Row::no_setting, {}, f10_only, nullptr, Kind::heading};
}

constexpr Choice display_modes[] = {
    {DisplayWindowed, "Windowed"}, {DisplayBorderless, "Borderless"}, {DisplayFullscreen, "Fullscreen"}};
constexpr Choice aspects[] = {{Aspect4To3, "4:3"}, {Aspect16To9, "16:9"}, {AspectStretch, "Stretch"}};
// The order here is the order in which the arrows go. A number that is not in the list, 75 for
// instance, is shown as a number, and the next step in either direction sets the first choice.
constexpr Choice frame_rates[] = {{fps_of_the_game, "Game's rate (60 fps)"},
                                  {30, "30 fps"},
                                  {120, "120 fps"},
                                  {144, "144 fps"},
                                  {165, "165 fps"},
                                  {240, "240 fps"},
                                  {fps_unlocked, "Unlocked"}};
// The choice 0 also decides what else is on the page: is_shown hides the render scale and the
// greatest render height while a fixed height is chosen.
constexpr Choice heights[] = {{0, "Follow window"}, {480, "480 (Xbox, 1x)"},  {720, "720 (1.5x)"},
                              {960, "960 (2x)"},    {1080, "1080 (2.25x)"},   {1440, "1440 (3x)"},
                              {1920, "1920 (4x)"},  {2160, "2160 (4.5x, 4K)"}};
constexpr Choice samples[] = {{0, "Off"}, {2, "2x"}, {4, "4x"}, {8, "8x"}};
constexpr Choice anisotropies[] = {{0, "Game's"}, {2, "2x"}, {4, "4x"}, {8, "8x"}, {16, "16x"}};
constexpr Choice speaker_sets[] = {{2, "Stereo"}, {6, "5.1 surround"}};
// The names are picked by plain index, so move_mode_names has to keep the order sneak, walk, run.
constexpr Choice paces[] = {
    {MoveSneak, move_mode_names[0]}, {MoveWalk, move_mode_names[1]}, {MoveRun, move_mode_names[2]}};
constexpr Choice colour_filters[] = {{ColorBlindOff, "Off"},
                                     {ColorBlindProtanopia, "Protanopia (red-weak)"},
                                     {ColorBlindDeuteranopia, "Deuteranopia (green-weak)"},
                                     {ColorBlindTritanopia, "Tritanopia (blue-weak)"}};
// "None" comes first, which moves each pad input up by one: choice 0 is PadNone, choice 1 is input
// 0. The value that is stored is still the input's own number. Filling the array while compiling
// lets the constant rows below point to it.
constexpr std::array<Choice, PadInputCount + 1> sneak_buttons = [] {
    std::array<Choice, PadInputCount + 1> choices{{{PadNone, "None"}}};
    for (u32 i = 0; i < PadInputCount; ++i) {
        choices[i + 1] = {i, pad_input_names[i]};
    }
    return choices;
}();

// The offset says where a value lies and also which row it is, as the special cases below compare
// it. The field's type has to fit the values: on_or_off needs a bool, one_of and steps need a u32,
// because toggle_of and number_of cast without asking. The resolution has empty values since
// step_resolution finds its sizes at run time.
constexpr Row graphics_rows[] = {
    heading("Display"),
    {"Display mode", offsetof(Settings, display_mode), one_of(display_modes), in_game},
    {"Resolution", offsetof(Settings, width), {}, in_game},
    {"Aspect ratio", offsetof(Settings, aspect), one_of(aspects), in_game},
    {"Frame rate", offsetof(Settings, fps_limit), one_of(frame_rates), in_game},
    {"Vsync", offsetof(Settings, vsync), on_or_off, in_game},
    {"Field of view", offsetof(Settings, fov), steps(80, 130, 5, "%"), in_game},
    heading("Resolution"),
    {"Internal resolution", offsetof(Settings, internal_height), one_of(heights), f10_only},
    {"Render scale", offsetof(Settings, render_percent), steps(25, 200, 5, "%"), in_game},
    {"Max render height", offsetof(Settings, render_max_height), steps(0, 4320, 120, " lines", "No limit"), f10_only},
    heading("Anti-aliasing and filtering"),
    {"MSAA", offsetof(Settings, msaa), one_of(samples), in_game},
    {"SMAA", offsetof(Settings, smaa), on_or_off, in_game},
    {"Anisotropic filtering", offsetof(Settings, anisotropic_filtering), one_of(anisotropies), in_game},
    heading("Picture"),
    {"Brightness", offsetof(Settings, brightness), steps(0, 100, 5), in_game},
    {"Contrast", offsetof(Settings, contrast), steps(0, 100, 5), f10_only},
    {"Bloom", offsetof(Settings, bloom), on_or_off, in_game,
     "A glow round the 3D scene's bright parts, under the HUD."},
    {"Bloom strength", offsetof(Settings, bloom_strength), steps(0, 100, 5), f10_only},
    {"Sharpen", offsetof(Settings, sharpen), steps(0, 100, 10, "", "Off"), in_game},
    {"FPS counter", offsetof(Settings, fps_counter), on_or_off, in_game},
};
constexpr Row audio_rows[] = {
    heading("Output"),
    {"Speakers", offsetof(Settings, speakers), one_of(speaker_sets), f10_only,
     "Takes effect the next time the game starts. 5.1 needs the system's speaker setup set to 5.1\n"
     "(or a 5.1 HDMI receiver). Without effect if vexa_run.log says \"sounds have no left and right\"."},
};
// The button map and the key bindings are arrays, so their offsets name the row and are not for
// toggle_of or number_of; their kinds keep value_text and take_step from touching them.
constexpr Row controls_rows[] = {
    heading("Controller"),
    {"Use controller", offsetof(Settings, controller), on_or_off, in_game},
    {"Controller in background", offsetof(Settings, background_input), on_or_off, in_game},
    {"Vibration", offsetof(Settings, vibration), on_or_off, in_game},
    {"Vibration strength", offsetof(Settings, vibration_strength), steps(0, 100, 10, "%"), in_game},
    {"Invert camera X", offsetof(Settings, invert_camera_x), on_or_off, in_game},
    {"Invert camera Y", offsetof(Settings, invert_camera_y), on_or_off, in_game},
    {"Left stick deadzone", offsetof(Settings, deadzone_left), steps(0, 50, 5, "%"), in_game},
    {"Left stick sensitivity", offsetof(Settings, sensitivity_left), steps(25, 200, 25, "%"), f10_only},
    {"Right stick deadzone", offsetof(Settings, deadzone_right), steps(0, 50, 5, "%"), in_game},
    {"Camera speed", offsetof(Settings, sensitivity_right), steps(25, 200, 25, "%"), in_game},
    {"Sneak toggle button", offsetof(Settings, pad_sneak), one_of(sneak_buttons), f10_only,
     "Corvel sneaks with a gentle push of the stick; the toggle holds that pace."},
    {"Button remapping", offsetof(Settings, pad_map), {}, f10_only, nullptr, Kind::button_map},
    heading("Keyboard and mouse"),
    {"Keyboard and mouse", offsetof(Settings, keyboard_mouse), on_or_off, in_game},
    {"Mouse sensitivity", offsetof(Settings, mouse_sensitivity), steps(1, 100, 5), in_game},
    {"Invert mouse Y", offsetof(Settings, mouse_invert_y), on_or_off, in_game},
    {"Movement keys pace", offsetof(Settings, move_mode), one_of(paces), in_game,
     "Mouse wheel in game:  down  Sneak  <  Walk  <  Run  up"},
    {"Sneak speed", offsetof(Settings, pace_sneak), steps(5, 100, 5, "%"), f10_only},
    {"Walk speed", offsetof(Settings, pace_walk), steps(5, 100, 5, "%"), f10_only},
    {"Key bindings", offsetof(Settings, keys), {}, f10_only, nullptr, Kind::key_bindings},
};
constexpr Row gameplay_rows[] = {
    heading("Cutscenes"),
    {"Cutscene fast-forward", offsetof(Settings, cutscene_skip), on_or_off, in_game,
     "Hold Start or Back: runs it to its own end, muted and with the picture held, so nothing it sets\n"
     "up is missed."},
    {"Skip start-up logos", offsetof(Settings, intro_skip), on_or_off, in_game,
     "The QZ and Hallbrook logo movies; takes effect at the next start."},
    {"Cutscene bars (16:9)", offsetof(Settings, cutscene_bars), on_or_off, in_game},
};
constexpr Row accessibility_rows[] = {
    heading("Colour blindness"),
    {"Correction filter", offsetof(Settings, colorblind), one_of(colour_filters), f10_only,
     "Shifts the colours a colour-blind player confuses toward ones they can tell apart."},
    {"Strength", offsetof(Settings, colorblind_strength), steps(0, 100, 10, "%"), f10_only},
};
constexpr Row enhancements_rows[] = {
    heading("Tibbly Quapp's beans"),
    {"Announce bean kinds", offsetof(Settings, bean_names), on_or_off, f10_only,
     "Off: the kind is no longer said aloud when Corvel picks up a bean."},
};
constexpr Row debug_rows[] = {
    heading("Logs"),
    {"Write debug logs", offsetof(Settings, debug_logs), on_or_off, f10_only,
     "vexa_run.log and xbox_kernel.log beside the game, for reporting a problem.\n"
     "Takes effect the next time the game starts."},
};

// A page's number is its place here. The panel counts on that with debug_page, which is 6 and adds
// the travel button to "Debug", and so does game_pages below; a page that is moved or put in
// between needs both changed.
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
// The game's page 0 is "Gameplay", 1 is "Graphics" and 2 is "Controls".
constexpr u32 game_pages[] = {3, 0, 2};  // those that the game's own menus have, too

/// The width stands for both sides.
bool is_resolution(const Row& row) {
    // To be asked before is_toggle: this row has neither choices nor steps, and would pass for a
    // switch there.
    return row.setting == offsetof(Settings, width);
}
bool is_aspect(const Row& row) {
    return row.setting == offsetof(Settings, aspect);
}

// True as well for headings, the resolution, the button map and the key bindings, whose values are
// empty too. Callers have to sort those out first, by kind and by is_resolution.
bool is_toggle(const Row& row) {
    return row.values.choices.empty() && row.values.step == 0;
}
// The offset is in bytes but is added to a pointer to bool, which comes to the same as long as a
// bool takes one byte.
bool& toggle_of(Settings& settings, const Row& row) {
    return *(reinterpret_cast<bool*>(&settings) + row.setting);
}
// Reads and writes four bytes at the offset; a smaller field would take its neighbours along.
u32& number_of(Settings& settings, const Row& row) {
    return *reinterpret_cast<u32*>(reinterpret_cast<char*>(&settings) + row.setting);
}

/// The index of a step from one of `count` things to its neighbour, round the ends.
std::size_t neighbour(std::size_t index, s32 way, std::size_t count) {
    // Adding `count` first keeps a step back from going below zero: from index 0 of 3, way -1
    // gives (0 + 3 - 1) % 3 = 2, the last one. `count` must not be 0; step asks for choices first,
    // and step_resolution puts one size into its list itself.
    return (index + count + static_cast<std::size_t>(way)) % count;
}

void step(Settings& settings, const Row& row, s32 way) {
    // A switch has two states, so both directions flip it.
    if (is_toggle(row)) {
        toggle_of(settings, row) ^= true;
        return;
    }
    u32& number = number_of(settings, row);
    // These names go by the order of the fields in Values, and have to follow when that changes.
    const auto& [choices, least, most, size, suffix, zero] = row.values;
    if (!choices.empty()) {
        const auto now = std::ranges::find(choices, number, &Choice::value);
        const auto index = static_cast<std::size_t>(now - choices.begin());
        const bool is_known = now != choices.end();
        number = choices[is_known ? neighbour(index, way, choices.size()) : 0].value;
        return;
    }
    // A number between the steps goes to the next one.
    const s32 value = static_cast<s32>(number);
    // Steps are multiples of `size` counted from 0, not from `least`. With a size of 5, 83 goes up
    // to (16 + 1) * 5 = 85 and down to (87 / 5 - 1) * 5 = 80, while 85 goes to 90 or 80. `size` is
    // not 0 here, as is_toggle has taken such rows already.
    const s32 next = way > 0 ? (value / size + 1) * size : ((value + size - 1) / size - 1) * size;
    // Numbers stop at their ends, where choices go round. The mouse sensitivity, 1 to 100 by 5,
    // goes from 5 down to 0 and is held at 1; the next step up leads back to 5.
    number = static_cast<u32>(std::clamp(next, least, most));
}

void step_resolution(Settings& settings, s32 way) {
    using platform::WindowSize;
    // Asked anew at each step, because the sizes on offer depend on the aspect.
    std::vector<WindowSize> sizes = window_sizes_of(settings.aspect);
    // It also keeps the list from being empty, which neighbour could not divide by.
    sizes.insert(sizes.begin(), WindowSize{});  // the desktop's
    const WindowSize now{static_cast<s32>(settings.width), static_cast<s32>(settings.height)};
    const auto place = std::ranges::find(sizes, now);
    // A size that is not in the list counts as the desktop's: a step up then leads to the first
    // listed size, a step down to the last.
    const std::size_t index = place == sizes.end() ? 0 : static_cast<std::size_t>(place - sizes.begin());
    const WindowSize next = sizes[neighbour(index, way, sizes.size())];
    settings.width = static_cast<u32>(next.width);
    settings.height = static_cast<u32>(next.height);
}

/// The window takes a size of the new aspect, and the picture follows at once as long as the game has not begun.
void follow_aspect(Settings& settings) {
    const platform::WindowSize size{static_cast<s32>(settings.width), static_cast<s32>(settings.height)};
    // Width or height 0 stands for the desktop and stays, and so does a size that already fits the
    // new aspect.
    if (size.width && size.height && !fits_aspect(size, settings.aspect)) {
        // Without a size for this aspect, the window keeps the one it has.
        if (const auto sizes = window_sizes_of(settings.aspect); !sizes.empty()) {
            settings.width = static_cast<u32>(sizes[0].width);
            settings.height = static_cast<u32>(sizes[0].height);
        }
    }
    // Once the game runs, the picture keeps the aspect it was started with, and value_text adds
    // "(next start)" to the new one.
    if (app::start_page_is_open) {
        set_boot_aspect(settings.aspect);
    }
}

void reset(Settings& settings, const Row& row) {
    // A fresh object holds the default of each field, so the defaults need no table of their own.
    Settings first;
    if (row.kind == Kind::key_bindings) {
        set_default_keys();
    } else if (row.kind == Kind::button_map) {
        std::ranges::copy(first.pad_map, settings.pad_map);
    } else if (is_resolution(row)) {
        // The height has no row of its own, so it is reset along with the width.
        settings.width = first.width;
        settings.height = first.height;
    } else if (row.kind == Kind::setting && !is_aspect(row)) {
        // Headings do not get here, having no field, and neither does the aspect: the defaults of
        // the page leave it as the player chose it.
        if (is_toggle(row)) {
            toggle_of(settings, row) = toggle_of(first, row);
        } else {
            number_of(settings, row) = number_of(first, row);
        }
    }
}

/// Who plays by a pad alone could not switch it on again.
bool is_only_input(const Settings& settings, const Row& row) {
    // False while the controller is off, so that switching it on is never refused. take_step asks
    // this to refuse the step, and help_line to tell the player why.
    return row.setting == offsetof(Settings, controller) && settings.controller && !key_was_pressed;
}

/// A row of a page in the game's own menus; null when there is none.
const Row* game_row(u32 page, u32 index) {
    // `index` counts down on rows with is_in_game alone, so headings and F10 rows take no number.
    // On the game's page 1, "Graphics", index 0 is "Display mode" and 6 is "Render scale", past a
    // heading and "Internal resolution". is_shown has no say here, so a row keeps its index
    // whatever the settings are.
    for (const Row& row : page < std::size(game_pages) ? rows_of(game_pages[page]) : std::span<const Row>()) {
        if (row.is_in_game && index-- == 0) {
            return &row;
        }
    }
    return nullptr;
}

}  // namespace

// A page that does not exist has no rows, so loops over it do nothing. The rows are constants, and
// pointers to them stay valid.
std::span<const Row> rows_of(u32 page) {
    return page < page_count ? pages[page].rows : std::span<const Row>();
}

const char* page_name(u32 page) {
    return page < page_count ? pages[page].name : "";
}

std::string value_text(const Row& row) {
    if (row.kind != Kind::setting) {
        return "";
    }
    // Whoever draws the menus holds this lock already when the panel asks for a value, so it has
    // to be one that the same thread can take again.
    const std::scoped_lock guard(ui_lock());
    Settings& settings = app::settings();
    if (is_resolution(row)) {
        const bool is_desktop = !settings.width || !settings.height;
        return is_desktop ? "Desktop" : std::to_string(settings.width) + " x " + std::to_string(settings.height);
    }
    if (is_toggle(row)) {
        return toggle_of(settings, row) ? "On" : "Off";
    }
    const u32 number = number_of(settings, row);
    const Values& values = row.values;
    if (const auto choice = std::ranges::find(values.choices, number, &Choice::value); choice != values.choices.end()) {
        // On the start page nothing waits, as follow_aspect passes the new aspect on at once.
        const bool waits = is_aspect(row) && settings.aspect != boot_aspect() && !app::start_page_is_open;
        return std::string(choice->label) + (waits ? " (next start)" : "");
    }
    // Rows with steps get here, having no choices to find, and so do numbers that their row's
    // choices do not list.
    return number == 0 && values.zero ? values.zero : std::to_string(number) + values.suffix;
}

void take_step(const Row& row, s32 delta) {
    // The panel calls this in each frame for the rows it draws, mostly with 0. Leaving here keeps
    // it from writing the file each time.
    if (row.kind != Kind::setting || delta == 0) {
        return;
    }
    // However large `delta` is, it makes one step; neighbour and the sums in step count on 1 or
    // -1.
    const s32 way = delta > 0 ? 1 : -1;
    const std::scoped_lock guard(ui_lock());
    Settings& settings = app::settings();
    if (is_only_input(settings, row)) {
        return;
    }
    if (is_resolution(row)) {
        step_resolution(settings, way);
    } else {
        step(settings, row, way);
    }
    // The order matters: follow_aspect needs the new aspect that step has just set, and may change
    // the window's size. Display and file come after it, so that both get the final size.
    if (is_aspect(row)) {
        follow_aspect(settings);
    }
    if (changes_display(row)) {
        apply_display();
    }
    save_settings();
}

// The panel also asks this to switch off the repeating of held arrows and keys; otherwise, one
// long press would change the window again and again.
bool changes_display(const Row& row) {
    return row.setting == offsetof(Settings, display_mode) || is_resolution(row) || is_aspect(row);
}

// Resets the rows that is_shown hides at the moment, too, and writes the file once for the whole
// page.
void set_defaults(u32 page) {
    const std::scoped_lock guard(ui_lock());
    for (const Row& row : rows_of(page)) {
        reset(settings(), row);
    }
    save_settings();
    // Other pages leave the window the size that the player has given it.
    if (std::ranges::any_of(rows_of(page), is_resolution)) {
        apply_display();
    }
}

bool is_shown(const Row& row) {
    const std::scoped_lock guard(ui_lock());
    switch (row.setting) {
        case offsetof(Settings, render_percent):
        case offsetof(Settings, render_max_height):
            // Scale and limit belong to a picture that follows the window; a fixed internal height
            // leaves them nothing to say.
            return settings().internal_height == 0;
        case offsetof(Settings, cutscene_bars):
            return settings().aspect == Aspect16To9;
        default:
            return true;
    }
}

// The panel greys such a row out, and asks again before it takes a step, since draw_bar reads keys
// and pad by itself and can return a step for a greyed row as well.
bool is_enabled(const Row& row) {
    const std::scoped_lock guard(ui_lock());
    const Settings& settings = app::settings();
    switch (row.setting) {
        case offsetof(Settings, vibration_strength):
            return settings.vibration;
        case offsetof(Settings, colorblind_strength):
            return settings.colorblind != ColorBlindOff;
        case offsetof(Settings, bloom_strength):
            return settings.bloom;
        case offsetof(Settings, keys):
            return keyboard_mouse_is_on();
        default:
            return true;
    }
}

// Texts that depend on the present settings stand here, and the other rows use the one from their
// table. Null means no note below the row. What is returned are constant texts, so they outlast
// the lock.
const char* help_line(const Row& row) {
    const std::scoped_lock guard(ui_lock());
    const Settings& settings = app::settings();
    constexpr u32 fps_of_the_console = 60;
    switch (row.setting) {
        case offsetof(Settings, width):
            return settings.display_mode == DisplayBorderless
                       ? "Borderless covers the monitor; the size is for windowed / fullscreen."
                       : nullptr;
        case offsetof(Settings, fps_limit):
            // 120 brings the note, 30 does not.
            return settings.fps_limit > fps_of_the_console
                       ? "Draws more frames than the Xbox did; the game itself still steps 25 times a second. With "
                         "vsync on, the monitor's rate caps it."
                       : nullptr;
        case offsetof(Settings, controller):
            if (is_only_input(settings, row)) {
                return "Only keyboard or mouse can switch it off: without them, nobody could play on.";
            }
            return settings.controller ? nullptr : "The game ignores the controller; keyboard and mouse still play.";
        case offsetof(Settings, background_input):
            return settings.background_input ? "The controller still plays while another window has the focus."
                                             : "The controller is ignored while another window has the focus.";
        default:
            return row.help;
    }
}

u32 game_row_count(u32 page) {
    u32 count = 0;
    // The first index without a row is the count: 3 for the game's page 0, whose heading is not
    // counted, and 0 for a page that does not exist.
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
    // Shared by all calls: the next one overwrites the text, so a caller who needs two values has
    // to copy the first. Longer texts are cut after 47 characters.
    static char text[48];
    const Row* const row = game_row(page, index);
    std::snprintf(text, sizeof(text), "%s", row ? value_text(*row).c_str() : "");
    return text;
}

const char* game_row_help(u32 page, u32 index) {
    const Row* const row = game_row(page, index);
    // Null for a row without help as well as for no row at all.
    return row ? help_line(*row) : nullptr;
}

void game_row_step(u32 page, u32 index, s32 delta) {
    // An index past the last row changes nothing.
    if (const Row* const row = game_row(page, index)) {
        take_step(*row, delta);
    }
}

}  // namespace app::rows
