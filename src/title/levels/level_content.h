// Loads the objects and scripts of a level or sub-level, sets the hero up in it and releases it again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Owner of the places to which level objects send the hero.
inline constexpr Ptr<Ptr<NamedObject>> hero_target_root{0x356524};

inline constexpr Ptr<Ptr<NameStringPool>> level_names_pool{0x356530};  // texts of the level's objects
inline constexpr Ptr<bool> all_slots_are_released{0x356A64};           // set while the whole level is torn down

/// Finds the hero's object, hides some of its frames and switches off the parts it does not start the level with.
inline constexpr Original<void()> level_content_set_hero{0x001477A0};

/// Sets the hero and camera up and runs the set-up routine that the level number selects.
inline constexpr Original<void()> level_content_set_up_level{0x00147900};

/// Loads the objects and scripts of a level or sub-level into the next level slot.
inline constexpr Original<void(Ptr<char> name, Ptr<char> entry)> level_content_load{0x00147CB0};

/// Releases the level slot of that name and returns to the parent level if there is one.
inline constexpr Original<void(Ptr<char> name)> level_content_release{0x00147E60};

/// Releases every level slot from the last to the first.
inline constexpr Original<void()> level_content_release_all{0x001480A0};

}  // namespace title
