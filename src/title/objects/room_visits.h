// Moves an object into another room for a while and undoes all such moves at once.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Rooms that the lent objects came from, null for none.
inline constexpr Ptr<Ptr<RoomRecord>> visited_from_rooms{held<0x329EA0, 32>};

inline constexpr Ptr<Ptr<NamedObject>> visiting_objects{held<0x32DDA0, 32>};  // in order of moving
inline constexpr Ptr<u32> visiting_object_count{0x32DE28};

/// Hangs an object under the named room and remembers its old one.
void object_visit_room(Ptr<NamedObject> object, Ptr<char> room_name);

/// Undoes all remembered moves, newest first.
void room_visits_end();

}  // namespace title
