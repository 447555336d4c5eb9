// Makes and frees the record of the characters of class 3, who never walk.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds the class record of a class 3 character, which has no walker, from its properties.
inline constexpr Original<void(Ptr<ActorRecord> character)> npc_class_3_create{0x000744C0};

/// Releases the body model and frees the class record of a class 3 character.
inline constexpr Original<void(Ptr<ActorRecord> character)> npc_class_3_release{0x000749E0};

}  // namespace title
