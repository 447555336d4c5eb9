// Loads the objects and scripts of a level or sub-level, sets the hero up in it and releases it again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Finds the hero's object, hides some of its frames and switches off the parts it does not start the level with.
void level_content_set_hero();

/// Finds the hero, gives him the camera, and sets up what only this level has.
void level_content_set_up_level();

/// Loads the objects and scripts of a level, or of a sub-level within it.
void level_content_load(Ptr<char> name, Ptr<char> entry);

/// Releases what was loaded last, if that is its name. After a sub-level the level around it goes on.
void level_content_release(Ptr<char> name);

/// Releases the level with all sub-levels.
void level_content_release_all();

/// Owner of the places to which level objects send the hero.
inline constexpr Ptr<Ptr<NamedObject>> hero_target_root{held<0x356524>};

inline constexpr Ptr<b8> all_slots_are_released{0x356A64};  // set while the whole level is torn down

/// Rooms that are switched on or off when a sub-level comes or goes.
inline constexpr Text sub_level_room_2_name{0x20088C, "sub b"};

/// Object that is frozen apart from the others of its room.
inline constexpr Text first_companion_name{0x2085A0, "companion 1"};

/// Part of the hero's model that is hidden at level set-up.
inline constexpr Text carried_lamp_name{0x208AC4, "carried lamp"};

inline constexpr Text companion_frame_name{0x208DE4, "ribbon"};  // hidden at level set-up

}  // namespace title
