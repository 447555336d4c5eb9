// Moves an object into another room for a while and undoes all such moves at once.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Hangs an object under the named room and remembers its old room.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<char> room_name)> attach_pair_move{0x00026110};

/// Undoes all remembered moves, newest first.
inline constexpr Original<void()> attach_pairs_undo{0x00026190};

}  // namespace title
