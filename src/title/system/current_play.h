// What goes on in play at the moment, which nearly every room asks for. Each is set by the room that it belongs to.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<Ptr<NamedObject>> focus_object{held<0x35658C>};  // at which the hero aims, null without one
inline constexpr Ptr<Ptr<NamedObject>> selected_focus_object{held<0x356708>};  // the same at the last selection
inline constexpr Ptr<Ptr<RoomRecord>> camera_room{held<0x31FA20>};             // null while it is unknown
inline constexpr Ptr<s8> door_passage_step{0x340411};    // -1: none yet, 1 to 3 while the hero goes through a door
inline constexpr Ptr<b8> cutscene_is_running{0x33FF10};  // suppresses notices, rumble and other things of play
inline constexpr Ptr<s32> flight_shows_hud{0x3360B8};    // health bars and chase bar show during a flight
inline constexpr Ptr<u32> proximity_is_high{0x34E620};   // lets the lights of the level change
inline constexpr Ptr<b8> hub_is_set_up{0x35692C};

/// By level number; the table proper begins with level 6.
inline constexpr Array<const Ptr<char>, 76> level_names{0x21BB58};

}  // namespace title
