// How characters walk along a path that they may leave, and find back to it.
#pragma once

#include "guest/guest.h"
#include "title/characters/action_steps.h"
#include "title/records.h"

namespace title {

/// Where a character is on its path. It begins the data of several kinds of actions.
struct PathWalkData {
    f32 walk_heading;         // heading when it left its path; nothing reads it
    Vec3 path_position;       // last position on the path
    f32 path_parameter;       // point number and fraction
    f32 last_path_parameter;  // at which it comes back to the path
};
static_assert(sizeof(PathWalkData) == 24);

/// The number of the path's point that lies nearest; -1 for a path without points.
s32 action_nearest_path_point(const ActionRecord& action, const Vec3& place);

/// Moves the character along its path for a frame.
void action_follow_path(const ActionFrame& frame, PathWalkData& data);

/// Looks for the way back to the path. One over the grid begins the state `returning`; where there is none, a curve
/// leads to the nearest free cell in the state `rejoining`. A character that can do neither is hidden until it can.
void action_return_to_path(const ActionFrame& frame, PathWalkData& data, ActionState returning, ActionState rejoining);

/// Whether a character is hidden because it found no way back. Whoever else hides one notes that in its record.
bool character_is_lost(const ActorRecord& character);

/// The character is back on its path and walks on, with the same foot.
void action_resume_path(const ActionFrame& frame, PathWalkData& data);

}  // namespace title
