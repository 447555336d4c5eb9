// The hero's frame: timers, hits, colliders and services, then the routine of the hero's state, then the offered
// actions and the button that takes them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Vec3> hero_jolt{0x337F74};      // added to his moves while hero_is_jolted
inline constexpr Ptr<b8> hero_is_jolted{0x338AE5};   // by a quake
inline constexpr Ptr<b8> action_is_taken{0x33E08C};  // the action control has been used in this frame

/// Seconds until the hero's health stops falling; -1: it does not fall.
inline constexpr Ptr<f32> drain_time{0x33E0A0};

inline constexpr Ptr<f32> hero_jolt_angle{0x33E0D4};  // random, radians; drawn when a quake begins to jolt the hero

/// Change of the hero's health in a second while drain_time runs.
inline constexpr Ptr<const f32> health_drain{0x2061B4};

inline constexpr Ptr<char> too_few_beans_script{0x206160};  // of an object that wants ten beans
inline constexpr Ptr<char> beans_paid_script{0x206170};     // of an object that wants ten beans
inline constexpr Ptr<char> first_flight_music_name{0x20617C};
inline constexpr Ptr<char> flight_music_name{0x206198};

/// Of the world object, started when the hero stands on ferry_trigger.
inline constexpr Ptr<char> ferry_ride_script{0x2061B8};

/// Runs the hero's frame, and before it the commands of the debugging tool and of test scripts.
void hero_update(Ptr<ActorRecord> hero);
void hero_update_unhooked(Ptr<ActorRecord> hero);

}  // namespace title
