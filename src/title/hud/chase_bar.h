// Shows during the flight how near the hero has come to whom he follows.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<b8> chase_bar_is_visible{0x322D14};
inline constexpr Ptr<Ptr<ResourceRecord>> chase_bar_pictures{0x322D18};  // 4 entries

/// 2 entries; two distances on one scale, which place the icons.
inline constexpr Ptr<f32> chase_bar_distances{0x322D30};

/// Set when the widget is shown; its drawing is not known.
inline constexpr Ptr<f32> chase_bar_value{0x322D38};

/// What the caller asked for when it was shown.
inline constexpr Ptr<u8> chase_bar_choice{0x322D3C};

inline constexpr Ptr<char> chase_bar_picture_4_name{0x1FAFE0};
inline constexpr Ptr<char> chase_bar_picture_3_name{0x1FAFF4};
inline constexpr Ptr<char> chase_bar_picture_2_name{0x1FB000};
inline constexpr Ptr<char> chase_bar_picture_1_name{0x1FB010};

/// Takes the four pictures of the bar at level set-up; the bar is hidden.
void chase_bar_load();

/// Releases the four pictures of the bar at level tear-down.
void chase_bar_release();

/// Draws the chase bar each frame while it is visible.
inline constexpr Original<void()> chase_bar_draw{0x0001A630};

/// Shows the chase bar and keeps the caller's choice.
void chase_bar_show(u8 choice);

/// Stores the two values that place the widget's icons.
void chase_bar_set_position(f32 first, f32 second);

/// Hides the chase bar and lets its pictures go.
void chase_bar_hide();

}  // namespace title
