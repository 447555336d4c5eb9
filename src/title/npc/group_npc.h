// Drives the group characters that roam together, hit the hero and react to him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs one frame of a group member: hits the hero it touches, then its eleven-state behaviour and its placement.
inline constexpr Original<void(Ptr<ActorRecord> character)> group_npc_update{0x00075A70};

}  // namespace title
