// Gives characters and objects lights of their own that follow the light sources around them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the mask of lights that do not shine on the models of a frame tree.
inline constexpr Original<void(Ptr<SceneFrame> frame, u32 excluded_lights)> light_table_set_light_mask{0x000EA7C0};

/// Gives an object or frame three lights of its own, or counts one more use of them; does nothing when the table is
/// full.
inline constexpr Original<void(Ptr<void> owner, u32 shown, u32 owner_is_frame)> light_table_acquire{0x000EA810};

/// Drops a use of the lights of an owner, frees them with the last one and returns the uses left.
inline constexpr Original<u32(Ptr<void> owner)> light_table_release{0x000EAAD0};

/// Has the lights of an owner worked out once more and then left as they are.
inline constexpr Original<void(Ptr<void> owner)> light_table_hold{0x000EAB80};

/// Has the lights of an owner follow the light sources around it all the time.
inline constexpr Original<void(Ptr<void> owner)> light_table_follow{0x000EABC0};

/// Gives lights of their own to the hero, his companion and the fixed objects of the level.
inline constexpr Original<void()> light_table_load_level{0x000EC4C0};

/// Registers the resource type of the light files and empties the table.
inline constexpr Original<void()> light_table_init{0x000ECDF0};

/// Frees the lights of all entries and unregisters the resource type.
inline constexpr Original<void()> light_table_shutdown{0x000ECE40};

}  // namespace title
