// Tells a creature whether the hero is near, in front of it or within reach.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace AwarenessFlags {
/// Bits: how the hero stands to an actor. The ranges come from its AwarenessSettings.
enum AwarenessFlag : u32 {
    ahead = 0x1,      // in the front half, within the first range
    heard = 0x2,      // within the second range, and audible
    seen = 0x4,       // in front, within the third range
    faced = 0x8,      // straight in front, within the range that the caller gives
    in_front = 0x10,  // at any distance
    same_level = 0x20,
};
}  // namespace AwarenessFlags
using AwarenessFlags::AwarenessFlag;

/// Ranges within which a creature notices the hero.
struct AwarenessSettings {
    u8 unknown_0[20];
    f32 side_range;     // within which it notices the hero anywhere before it
    f32 hearing_range;  // within which it notices an audible hero on all sides
    f32 front_range;    // within which it notices the hero in front; also the goal radius of a chase
};
static_assert(sizeof(AwarenessSettings) == 32);

/// Returns flags telling whether the hero is at the actor's level, in front of it and within its ranges.
u32 hero_awareness_flags(Ptr<ActorRecord> actor, Ptr<AwarenessSettings> settings, f32 range);

/// As the awareness flags, whatever the hero's height and control mode.
u32 hero_awareness_flags_any_level(Ptr<ActorRecord> actor, Ptr<AwarenessSettings> settings, f32 range);

/// Tells whether a sphere placed ahead of the actor touches the hero.
bool hero_awareness_reach_test(Ptr<ActorRecord> actor, const Vec3& position, const Vec3& direction, f32 reach,
                               f32 radius);

}  // namespace title
