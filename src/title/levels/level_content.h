// Loads the objects and scripts of a level or sub-level, sets the hero up in it and releases it again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Owner of the places to which level objects send the hero.
inline constexpr Ptr<Ptr<NamedObject>> hero_target_root{held<0x356524>};

/// 69 entries; which place in level_set_up_places sets up a level, from level 6 on.
inline constexpr Ptr<const u8> level_set_up_cases{0x1479F0};
inline constexpr Ptr<const u32> level_set_up_places{0x1479C8};  // 10 entries

inline constexpr Ptr<b8> all_slots_are_released{0x356A64};  // set while the whole level is torn down

/// Finds the hero's object, hides some of its frames and switches off the parts it does not start the level with.
void level_content_set_hero();

/// Sets the hero and camera up and runs the set-up routine that the level number selects.
void level_content_set_up_level();

/// Loads the objects and scripts of a level or sub-level into the next level slot.
void level_content_load(Ptr<char> name, Ptr<char> entry);

/// Releases the level slot of that name and returns to the parent level if there is one.
void level_content_release(Ptr<char> name);

/// Releases every level slot from the last to the first.
void level_content_release_all();

}  // namespace title
