// Keeps the context action that the player is offered.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Takes back a context action if it is the one offered to the hero.
inline constexpr Original<void(u32 id)> context_action_withdraw{0x0007D2D0};

/// Returns the context action now offered to the player, 0 for none.
inline constexpr Original<u32()> context_action_get{0x00150100};

/// Offers a context action to the player, 0 to withdraw it, unless the hero is held.
inline constexpr Original<void(u32 action)> context_action_offer{0x00151200};

}  // namespace title
