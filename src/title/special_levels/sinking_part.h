// Lets one part of a level sink out of sight and remembers it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<Mat4> sinking_part_place{0x3402A0};             // in the world
inline constexpr Ptr<Ptr<SceneFrame>> sinking_part{held<0x3402E4>};  // null while its room is switched off
inline constexpr Ptr<f32> sinking_end{0x3402E8};                     // game time; 0: it does not sink
inline constexpr Ptr<b8> part_is_sunk{0x3402EC};

inline constexpr Ptr<char> sinking_level_room_b_name{0x200840};  // room whose links change
inline constexpr Ptr<char> sinking_level_room_c_name{0x200844};  // room whose links change
inline constexpr Ptr<char> sinking_level_room_h_name{0x20084C};  // room whose links change
inline constexpr Ptr<char> sinking_level_room_g_name{0x200854};  // room whose links change
inline constexpr Ptr<char> sinking_level_room_f_name{0x20085C};  // room whose links change; holds the sinking part
inline constexpr Ptr<char> sinking_level_room_e_name{0x200864};  // room whose links change
inline constexpr Ptr<char> sinking_level_room_a_name{0x200938};  // room whose links change
inline constexpr Ptr<char> sinking_part_name{0x209AE0};
inline constexpr Ptr<char> sinking_level_room_d_name{0x209AE8};  // room whose links change

/// Finds the sinking part when its room is activated and puts a sunk one at its saved place.
void sinking_part_room_activated(Ptr<RoomRecord> room, u32 user_word);

/// Forgets the sinking part when its room is deactivated.
void sinking_part_room_deactivated(Ptr<RoomRecord> room, u32 user_word);

/// Level set-up that takes one room part out as the following backdrop, removes ten room links and registers the room
/// callbacks.
void sinking_part_set_up();

/// Moves the following backdrop and lowers the sinking part until its time is over.
void sinking_part_update();

/// Starts the timed sinking of the part.
void sinking_part_start();

}  // namespace title
