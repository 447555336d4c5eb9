// An action in which a character guards a path, chases the hero and returns to his path.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that guards its path. More may follow.
struct PathGuardData {
    u8 unknown_0[4];
    Vec3 path_position;       // last position on the path
    f32 path_parameter;       // point number and fraction
    f32 last_path_parameter;  // at which it comes back to the path
};
static_assert(offsetof(PathGuardData, last_path_parameter) == 20);

/// Starts the action with the states 60 to 89 at the path point nearest to the character.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> path_guard_action_enter{
    0x000B4A80};

/// Per-frame update of the action with states 60 to 79 and 285: walks a path, chases the hero and returns to the path.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> path_guard_action_update{
    0x000B4BA0};

}  // namespace title
