// Builds the small 3-D scene in which the collectibles screen shows cards, items and books.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates the model whose pages turn while a presentation is open, loaded now or in the background.
inline constexpr Original<void(Ptr<char> name, bool queued)> presentation_scene_create_second_model{0x00033610};

/// Creates the model that opens and closes a presentation, loaded now or in the background.
inline constexpr Original<void(Ptr<char> name, bool queued)> presentation_scene_create_first_model{0x000337D0};

/// Releases the pictures of the card presentation and returns to the second page; true when it also ended a spoken
/// line.
inline constexpr Original<bool()> presentation_scene_end_cards{0x00033B60};

/// Releases the models, lights, camera and names of the current presentation; does nothing without one.
inline constexpr Original<void()> presentation_scene_release{0x00033C50};

/// Builds the scene of one of seven presentation kinds without changing the screen's state.
inline constexpr Original<void(u32 kind, bool queued)> presentation_scene_open_kind{0x00037C80};

/// Opens the card album for the card presentation (screen state 6) or the award presentation (14).
inline constexpr Original<void(u32 state)> presentation_scene_open_cards{0x000380B0};

/// Opens the marked presentation (screen state 7).
inline constexpr Original<void()> presentation_scene_open_marked{0x00039AE0};

/// Opens the item detail presentation (screen state 10).
inline constexpr Original<void()> presentation_scene_open_item_detail{0x0003A640};

/// Opens the row presentation (screen state 9) and remembers the state before it.
inline constexpr Original<void()> presentation_scene_open_row{0x0003AE40};

/// Opens the grid presentation (screen state 8).
inline constexpr Original<void()> presentation_scene_open_grid{0x0003B1B0};

}  // namespace title
