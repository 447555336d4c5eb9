// Turns one part of a character's model, such as the head, toward the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> negative_node_turn_limit{0x2053D4};  // radians; to the other side

/// Turns one node of the character's model a step toward the hero, or back to rest and off when the flag is clear.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action, bool on)> node_turn_update{
    0x000AA580};

}  // namespace title
