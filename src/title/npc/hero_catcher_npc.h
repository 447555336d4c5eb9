// A character who patrols, catches the hero when he is near and works with an object in between.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Second address of hero_catcher_npc_create: bind that function to it as well.
inline constexpr Original<void(Ptr<ActorRecord> character)> hero_catcher_npc_create_entry{0x00073452};

/// Builds the class record of the hero-catching character (class 2) with its walker.
inline constexpr Original<void(Ptr<ActorRecord> character)> hero_catcher_npc_create{0x00073480};

/// Lets the character patrol, catch the hero when he is near and work with an object between catches.
inline constexpr Original<void(Ptr<ActorRecord> character)> hero_catcher_npc_update{0x00073520};

/// Plays the hit animation and enters state 2 when the pending message is a hit, and clears the message block.
inline constexpr Original<void(Ptr<ActorRecord> character)> hero_catcher_npc_handle_hit{0x00073B50};

}  // namespace title
