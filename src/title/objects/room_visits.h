// Moves an object into another room for a while and undoes all such moves at once.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Hangs an object under the named room and remembers its old one.
void object_visit_room(Ptr<NamedObject> object, Ptr<char> room_name);

/// Undoes all remembered moves, newest first.
void room_visits_end();

inline constexpr Ptr<u32> visiting_object_count{0x32DE28};

}  // namespace title
