// What the widgets that count things have in common.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws a square picture in the lower left corner of the screen, and a golden number on it. An opacity of 1 is full.
void hud_count_draw(Ptr<TextureRecord> picture, f32 size, s32 count, f32 opacity);

/// Counts the time that a widget still shows down, to 0 at the least, as fast at any frame rate. It fades at its end.
/// The time begins when the widget's picture is there: a slow disk would have it over before anybody sees it.
void hud_count_pass_time(f32& time, Ptr<ResourceRecord> picture = nullptr);
f32 hud_count_opacity(f32 time);

inline constexpr Number hud_count_step{0x1FAA10, 0.02};  // of that time, 60 times a second

}  // namespace title
