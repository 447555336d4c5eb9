// Moves an object into another room for a while and undoes all such moves at once.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 32 entries; rooms that the lent objects came from, null for none.
inline constexpr Ptr<Ptr<RoomRecord>> lent_object_rooms{0x329EA0};

inline constexpr Ptr<Ptr<NamedObject>> lent_objects{0x32DDA0};  // 32 entries; in order of moving
inline constexpr Ptr<u32> lent_object_count{0x32DE28};

/// Hangs an object under the named room and remembers its old one.
void attach_pair_move(Ptr<NamedObject> object, Ptr<char> room_name);

/// Undoes all remembered moves, newest first.
void attach_pairs_undo();

}  // namespace title
