// Tells a creature whether the hero is near, in front of it or within reach.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns flags telling whether the hero is at the actor's level, in front of it and within its ranges.
inline constexpr Original<u32(Ptr<ActorRecord> actor, Ptr<AwarenessSettings> settings, f32 range)> hero_awareness_flags{
    0x000A2950};

/// As the awareness flags, whatever the hero's height and control mode.
inline constexpr Original<u32(Ptr<ActorRecord> actor, Ptr<AwarenessSettings> settings, f32 range)>
    hero_awareness_flags_any_level{0x000A2BB0};

/// Tells whether a sphere placed ahead of the actor touches the hero.
inline constexpr Original<bool(Ptr<ActorRecord> actor, const Vec3& position, const Vec3& direction, f32 reach,
                               f32 radius)>
    hero_awareness_reach_test{0x000A2F10};

}  // namespace title
