// The hero's frame: timers, hits, colliders and services, then the routine of the hero's state, then the offered
// actions and the button that takes them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the hero's frame, and before it the commands of the debugging tool and of test scripts.
void hero_update(Ptr<ActorRecord> hero);
void hero_update_unhooked(Ptr<ActorRecord> hero);

inline constexpr Ptr<Vec3> hero_jolt{0x337F74};      // added to his moves while hero_is_jolted
inline constexpr Ptr<b8> hero_is_jolted{0x338AE5};   // by a quake
inline constexpr Ptr<b8> action_is_taken{0x33E08C};  // the action control has been used in this frame

/// Seconds until the hero's health stops falling; -1: it does not fall.
inline constexpr Ptr<f32> drain_time{0x33E0A0};

}  // namespace title
