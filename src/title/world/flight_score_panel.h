// Shows the score and the gauge of the flight minigame and keeps the best score.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the pictures of the score panel at level start.
inline constexpr Original<void()> flight_score_panel_load{0x000DCCE0};

/// Releases the pictures of the score panel at level end.
inline constexpr Original<void()> flight_score_panel_release{0x000DCDD0};

/// Hides the panel and gives its pictures back.
inline constexpr Original<void()> flight_score_panel_hide{0x000DCEB0};

/// Draws the panel while the hero flies.
inline constexpr Original<void()> flight_score_panel_draw{0x000DCF90};

/// Sets the filling of the gauge, held within 0.0 to 1.0.
inline constexpr Original<void(f32 fraction)> flight_score_panel_set_gauge{0x000DD730};

/// Sets the score and raises the saved best score when it is beaten.
inline constexpr Original<void(s32 score)> flight_score_panel_set_score{0x000DD760};

/// Returns the score.
inline constexpr Original<s32()> flight_score_panel_get_score{0x000DD780};

/// Shows the panel in one of two layouts with a score of 0.
inline constexpr Original<void(s32 layout, u32 value)> flight_score_panel_show{0x000DD790};

}  // namespace title
