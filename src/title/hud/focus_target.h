// Holds the object that the hero is aimed at and the script settings of the aiming.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Takes an object out of the hero's focus if it is there; returns the focus object as it was before.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> object)> focus_target_drop{0x00152860};

/// Requires a clear line from the hero when the value is not 0.
inline constexpr Original<void(f32 value)> focus_target_set_sight_test{0x00152890};

/// Has the candidate list rebuilt at the short interval when the value is not 0.
inline constexpr Original<void(f32 value)> focus_target_set_quick_rebuild{0x001528B0};

/// Switches the height test off for 0 and on for any other value.
inline constexpr Original<void(f32 value)> focus_target_set_height_test{0x001528D0};

/// Sets how strongly a height difference counts in the height test.
inline constexpr Original<void(f32 value)> focus_target_set_height_factor{0x001528F0};

/// Loads the marker picture and sets the selection's defaults at level set-up.
inline constexpr Original<void()> focus_target_load{0x00152900};

/// Releases the marker picture at level tear-down.
inline constexpr Original<void()> focus_target_release{0x00152CB0};

}  // namespace title
