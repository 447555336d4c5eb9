// Starts the follower effect at the hero's thrown item and tells others whether it runs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

namespace FollowerPhases {
/// What the item does that the hero throws and takes back.
enum FollowerPhase : u8 {
    with_hero = 0,
    flying = 1,
    lying = 2,
    effect_running = 3,
};
}  // namespace FollowerPhases
using FollowerPhases::FollowerPhase;

/// Whether its effect runs.
u32 follower_slot_effect_active();

/// Lets the follower effect run where the thrown item lies, for its time.
void follower_slot_effect_start();

/// Whether its effect runs or has run, for as long as it is away from the hero.
u32 follower_slot_effect_running();

/// Steps the thrown item: flight with bounces, rest until the hero takes it up, or running effect.
void follower_slot_update();

inline constexpr Ptr<Ptr<NamedObject>> hero_follower{held<0x33E148>};  // part of the hero that he throws
inline constexpr Ptr<FollowerPhase> follower_phase{0x33E14C};
inline constexpr Ptr<Vec3> follower_velocity{0x33E150};
inline constexpr Ptr<Vec3> follower_place{0x33E15C};  // where it lies

inline constexpr Ptr<b8> follower_effect_is_running{0x33E174};
inline constexpr Ptr<f32> follower_flight_time{0x33E178};  // seconds since the throw
inline constexpr Ptr<b8> follower_is_near{0x33E17C};       // the hero takes it back

inline constexpr Number follower_bounce{0x206260, -1.5};  // times the speed towards the surface

}  // namespace title
