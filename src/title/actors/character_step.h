// Moves a character one frame along its path, in step with its walking animation.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stops the character's current animation where it is, so that its action can start the next one.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> character_step_stop_animation{
    0x000AA560};

/// Asks the walker for a path away from a threat, by one of two searches; 0 when a path was stored.
inline constexpr Original<u32(Ptr<ActorRecord> character, Ptr<ActionRecord> action, const Vec3& position,
                              const Vec3& threat)>
    character_step_find_escape{0x000AAC90};

/// Advances the character along its point path at its walking speed and turns it along the path.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action, f32& parameter)>
    character_step_path{0x000AAE70};

/// Moves the character one frame along its fitted curve while its animation frame allows a step; true at the end of the
/// curve.
inline constexpr Original<bool(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> character_step_curve{0x000AAF20};

/// Moves the character one frame along its waypoints and lets its height follow them.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action, Ptr<WaypointCursor> cursor)>
    character_step_waypoints{0x000AB010};

/// Moves the character one frame along its walker's path while its animation frame allows a step; returns the movement
/// result, 0 when held.
inline constexpr Original<u32(Ptr<ActorRecord> character, Ptr<ActionRecord> action, Ptr<WalkerRecord> walker, u8 mode)>
    character_step_walker{0x000AB130};

}  // namespace title
