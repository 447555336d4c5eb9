// Helps the crab to wander, to run at the hero and to find free ground.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts a walk to a random place; false while no path is found.
bool crab_movement_start_wander(CreatureController& controller);

/// Starts a run towards the hero; false while no path is found.
bool crab_movement_start_approach(CreatureController& controller);

/// Tries ten points along a direction and gives the first that lies in a permitted box.
bool crab_movement_find_spot(const Vec3& direction, const Vec3& origin, Vec3& out);

/// Decides how a hit moves the crab: 1 or 2 thrown to the target, another positive value not at all, else an ordinary
/// jump.
inline constexpr Original<s32(Ptr<ActorRecord> crab, Ptr<CreatureController> controller, CrabThrowTarget& target)>
    crab_movement_choose_throw{0x00066840};

/// Gives the point where the crab's jump after a hit ends.
inline constexpr Original<void(Ptr<ActorRecord> crab, Ptr<CreatureController> controller, Vec3& end)>
    crab_movement_find_jump_end{0x00066C30};

/// Returns the level distance between crab and hero and gives the offset.
inline constexpr Original<f64(Ptr<ActorRecord> crab, CreatureController& controller, Vec3& offset)>
    crab_movement_measure_hero{0x00067060};

/// Aims the crab anew after it has bitten the hero.
inline constexpr Original<void(Ptr<ActorRecord> crab, CreatureController& controller)> crab_movement_leave_hero{
    0x00067190};

}  // namespace title
