// Hero state 58, in which he throws an item from his hand.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 58: plays the use animation and marks the item as still in the hand.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<void> throw_block)> follower_throw_enter{0x00097620};

/// Releases the item at the set point of the use animation; true when the animation has ended.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<void> throw_block)> follower_throw_step{0x00097660};

}  // namespace title
