// Lets one part of a level sink out of sight and remembers it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Finds the sinking part when its room is activated and puts a sunk one at its saved place.
void sinking_part_room_activated(Ptr<RoomRecord> room, u32 user_word);

/// Forgets the sinking part when its room is deactivated.
void sinking_part_room_deactivated(Ptr<RoomRecord> room, u32 user_word);

/// At the start of its level: finds the part that sinks and the backdrop that follows, and parts rooms that do not see
/// one another.
void sinking_part_set_up();

/// Moves the following backdrop and lowers the sinking part until its time is over.
void sinking_part_update();

/// Starts the timed sinking of the part.
void sinking_part_start();

inline constexpr Ptr<Ptr<SceneFrame>> sinking_part{held<0x3402E4>};  // null while its room is switched off
inline constexpr Ptr<f32> sinking_end{0x3402E8};                     // game time; 0: it does not sink
inline constexpr Ptr<b8> part_is_sunk{0x3402EC};

inline constexpr Text sinking_level_room_b_name{0x200840, "s2"};  // room whose links change
inline constexpr Text sinking_level_room_f_name{0x20085C, "s6"};  // room whose links change; holds the sinking part
inline constexpr Text sinking_part_name{0x209AE0, "lift"};

}  // namespace title
