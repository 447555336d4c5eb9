// The text at the foot of the screen, how long it stands still and how fast it scrolls then.
#include "title/hud/caption_line.h"

#include <cstring>

#include "title/system/game_state.h"
#include "title/system/shared_values.h"
#include "title/system/title_timer.h"
#include "title/text/game_text.h"

namespace title {

constexpr u32 caption_size = 1024;

static f32 seconds_now() {
    const u32 ticks = static_cast<u32>(title_timer_read(*title_clock));
    return static_cast<f32>(f64{ticks} / *stopwatch_rate);
}

static bool is_language(f32 language) {
    return static_cast<s64>(language) == *game_language;
}

GUEST_FUNCTION(sub_0004FFC0, caption_line_show)
void caption_line_show(Ptr<char> text) {
    constexpr Ptr<const f32> usual_speed = shared_number_1FB5F4;
    constexpr f32 usual_hold = 3;
    *caption_scroll = 0;
    *caption_scroll_start = 0;
    *caption_speed = static_cast<f32>(*usual_speed);
    caption_line_set_hold(usual_hold);

    const std::size_t length = text ? strnlen(text.get(), caption_size - 1) : 0;
    std::memmove(caption_text.get(), text.get(), length);
    caption_text[length] = '\0';
}

GUEST_FUNCTION(sub_0004F6A0, caption_line_clear)
void caption_line_clear() {
    *caption_text = '\0';
}

GUEST_FUNCTION(sub_0004FF10, caption_line_set_hold)
void caption_line_set_hold(f32 hold) {
    *caption_clock = seconds_now();
    *caption_scroll_time = *caption_clock + hold;
}

GUEST_FUNCTION(sub_0004FF60, caption_line_set_hold_for_language)
void caption_line_set_hold_for_language(f32 hold, f32 language) {
    if (is_language(language)) {
        caption_line_set_hold(hold);
    }
}

GUEST_FUNCTION(sub_0004FEC0, caption_line_set_speed)
void caption_line_set_speed(f32 speed) {
    *caption_speed = speed;
    *caption_scroll_start = *caption_scroll;
}

GUEST_FUNCTION(sub_0004FEE0, caption_line_set_speed_for_language)
void caption_line_set_speed_for_language(f32 speed, f32 language) {
    if (is_language(language)) {
        caption_line_set_speed(speed);
    }
}

GUEST_FUNCTION(sub_000510B0, caption_line_restart_scroll)
f64 caption_line_restart_scroll(f32 speed) {
    caption_line_set_speed(speed);
    caption_line_set_hold(0);
    return *caption_clock;
}

}  // namespace title
