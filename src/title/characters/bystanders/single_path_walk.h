// Walks a character once along its path and stops at the end.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that walks its path once. More may follow.
struct SinglePathWalkData {
    u8 unknown_0[128];
    f32 path_progress;  // index of a point of the path
    f32 walk_speed;     // what the walk speed property gives, copied in every frame
};
static_assert(offsetof(SinglePathWalkData, walk_speed) == 132);

// Its states.
constexpr ActionState single_walk_start{282}, single_walking{283}, single_walk_over{284};

/// Starts the single walk along the path at its first state.
void single_path_walk_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Walks the character along its path for one frame and places it; finished once it is past the last point.
void single_path_walk_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
