// The text at the foot of the screen, how long it stands still and how fast it scrolls then.
#include "title/hud/caption_line.h"

#include <cstring>
#include <utility>

#include "guest/substitute.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_restore.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/title_timer.h"
#include "title/text/button_icon_text.h"
#include "title/text/game_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

constexpr u32 caption_size = 1024;

static bool is_language(f32 language) {
    return static_cast<s64>(language) == *game_language;
}

GUEST_FUNCTION(sub_0004FFC0, caption_line_show);
void caption_line_show(Ptr<char> text) {
    constexpr Number usual_speed{0x1FB5F4, 0.25};
    constexpr f32 usual_hold = 3;
    *caption_scroll = 0;
    *caption_scroll_start = 0;
    *caption_speed = static_cast<f32>(usual_speed);
    caption_line_set_hold(usual_hold);

    const std::size_t length = text ? strnlen(text.get(), caption_size - 1) : 0;
    if (length) {
        std::memmove(caption_text.get(), text.get(), length);
    }
    caption_text[length] = '\0';
}

GUEST_FUNCTION(sub_0004F6A0, caption_line_clear);
void caption_line_clear() {
    *caption_text = '\0';
}

constexpr Ptr<f32> caption_clock{0x331668};        // seconds, at the last update of the caption
constexpr Ptr<f32> caption_scroll_time{0x3315B4};  // time in seconds at which the caption begins to scroll

GUEST_FUNCTION(sub_0004FF10, caption_line_set_hold);
void caption_line_set_hold(f32 hold) {
    *caption_clock = static_cast<f32>(title_clock_seconds());
    *caption_scroll_time = *caption_clock + hold;
}

GUEST_FUNCTION(sub_0004FF60, caption_line_set_hold_for_language);
void caption_line_set_hold_for_language(f32 hold, f32 language) {
    if (is_language(language)) {
        caption_line_set_hold(hold);
    }
}

GUEST_FUNCTION(sub_0004FEC0, caption_line_set_speed);
void caption_line_set_speed(f32 speed) {
    *caption_speed = speed;
    *caption_scroll_start = *caption_scroll;
}

GUEST_FUNCTION(sub_0004FEE0, caption_line_set_speed_for_language);
void caption_line_set_speed_for_language(f32 speed, f32 language) {
    if (is_language(language)) {
        caption_line_set_speed(speed);
    }
}

GUEST_FUNCTION(sub_000510B0, caption_line_restart_scroll);
f64 caption_line_restart_scroll(f32 speed) {
    caption_line_set_speed(speed);
    caption_line_set_hold(0);
    return *caption_clock;
}

void caption_line_resume() {
    const f32 now = static_cast<f32>(title_clock_seconds());
    *caption_scroll_time += now - std::exchange(*caption_clock, now);
}

namespace {

/// While something else has the screen, a caption shows only as long as one of the scripts that speak there runs.
bool is_visible() {
    if (*game_state < GameState::paused || *game_state > GameState::level_change) {
        return true;
    }
    const auto runs = [](Ptr<char> script) {
        const Ptr<ScriptProgram> program = named_object_find_script(*root_object, script);
        return program && script_context_is_running(*root_object, program);
    };
    return named_object_find(shared_object_name) && (runs(Text{0x2037EC, "talk1"}) || runs(Text{0x2037E4, "talk2"}));
}

/// Some languages scroll faster or slower than others.
f64 language_factor() {
    constexpr Ptr<const f32> factors[] = {Number{0x1FAA0C, 1}, Number{0x1FB4DC, 1.15}, Number{0x2037E0, 0.6}};
    constexpr u8 factors_of_languages[12] = {};  // from language 2 on; only the game's own code tells them
    const u32 index = *game_language - 2;
    return index < std::size(factors_of_languages) ? f64{*factors[factors_of_languages[index]]} : 1;
}

/// Moves a caption that is higher than its strip.
void scroll() {
    constexpr Number strip_height{0x1FABD0, 50};
    if (!(*icon_text_height > strip_height)) {
        return;
    }
    *caption_clock = static_cast<f32>(title_clock_seconds());
    if (*caption_clock > *caption_scroll_time) {
        const f64 frames = (f64{*caption_clock} - *caption_scroll_time) * *ticks_per_second;
        *caption_scroll = static_cast<f32>(*caption_scroll_start + frames * *caption_speed * language_factor());
    }
}

void draw() {
    if (!*caption_text || !is_visible()) {
        return;
    }
    render_reset_draw_state();
    render_enable_lighting(false);
    text_set_scale(1);
    text_set_window(32, 399, 576, 50);
    text_set_pen(288, -*caption_scroll);
    text_set_colour(1, 1, 1, 1);
    text_set_wrapped_layout(TextAlignment::centred, TextAlignment::below);
    text_reset_material();
    *icon_text_height = 0;
    if (player_options->has_subtitles) {
        button_icon_text_draw(text_format, caption_text);
    }
    scroll();
    render_set_window(0, 0, 640, 480);
    text_use_whole_screen();
}

}  // namespace
GUEST_SUBSTITUTE(sub_00050A00, draw);

}  // namespace title
