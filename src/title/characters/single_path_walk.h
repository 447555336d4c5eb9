// Walks a character once along its path and stops at the end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that walks its path once. More may follow.
struct SinglePathWalkData {
    u8 unknown_0[128];
    f32 path_progress;  // index of a point of the path
    f32 walk_speed;     // what the walk speed property gives, copied in every frame
};
static_assert(offsetof(SinglePathWalkData, walk_speed) == 132);

/// Starts the single walk along the path at its first state.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> single_path_walk_enter{
    0x000C4890};

/// Walks the character along its path for one frame and places it; finished once it is past the last point.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> single_path_walk_update{
    0x000C48B0};

}  // namespace title
