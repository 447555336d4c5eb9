// Moves a character one frame along its path, in step with its walking animation.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stops the character's current animation where it is, so that its action can start the next one.
void character_step_stop_animation(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Asks the walker for a path away from a threat, by one of two searches; 0 when a path was stored.
u32 character_step_find_escape(Ptr<ActorRecord> character, Ptr<ActionRecord> action, const Vec3& position,
                               const Vec3& threat);

/// Advances the character along its point path at its walking speed and turns it along the path.
void character_step_path(Ptr<ActorRecord> character, Ptr<ActionRecord> action, f32& parameter);

/// Moves the character one frame along its fitted curve while its animation frame allows a step; true at the end of the
/// curve.
bool character_step_curve(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Moves the character one frame along its waypoints and lets its height follow them.
void character_step_waypoints(Ptr<ActorRecord> character, Ptr<ActionRecord> action, Ptr<WaypointCursor> cursor);

/// Moves the character one frame along its walker's path while its animation frame allows a step; returns the movement
/// result, 0 when held.
u32 character_step_walker(Ptr<ActorRecord> character, Ptr<ActionRecord> action, Ptr<WalkerRecord> walker, u8 mode);

}  // namespace title
