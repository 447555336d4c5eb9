// Runs a character that goes after the hero, attacks, and walks home when it loses the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the following action: remembers where the character began and how near it wants to come.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> hero_follow_action_enter{
    0x000B3320};

/// Runs a character that idles at its place, goes after the hero, attacks, and walks home when it loses the hero.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> hero_follow_action_update{
    0x000B3510};

}  // namespace title
