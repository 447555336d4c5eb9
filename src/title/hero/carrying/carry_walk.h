// Walks the hero with the carried object, which frees itself when he takes too long or has no health left.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Walks the hero with the object under stick control and lets the object free itself when his time or health runs out.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_carry_walk_update{
    0x0008C0A0};

}  // namespace title
