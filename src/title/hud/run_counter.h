// Shows the count of a run of one of four kinds and keeps the best result of each.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the run counter's picture at level set-up; the counter is hidden.
void run_counter_load();

/// Shows the run counter for its display time.
void run_counter_show();

/// Releases the run counter's picture at level tear-down.
void run_counter_release();

/// Counts the display time down and draws the picture with the run count.
void run_counter_draw();

/// Starts a counted run of one of four kinds.
void run_counter_start(u32 kind);

/// Ends the run, keeps the best result of its kind and returns the count.
s32 run_counter_end();

inline constexpr Ptr<Ptr<TextureRecord>> run_counter_texture{0x322CCC};
inline constexpr Ptr<f32> run_counter_time{0x322CD0};  // the counter shows while it is above 0 and fades below 1
inline constexpr Ptr<b8> count_is_running{0x322CD8};   // a counting challenge
inline constexpr Ptr<u32> count_kind{0x322CDC};        // of the counting challenge, 1 to 4; 0: none

/// Also one of icon_pictures, presumably the challenge.
inline constexpr Text run_counter_picture_name{0x1FAF40, "hud\\run counts.tga"};

}  // namespace title
