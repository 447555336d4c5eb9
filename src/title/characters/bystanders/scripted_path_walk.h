// Lets a character walk ahead of the hero along a path under the control of the level script, and wait where the hero
// falls behind.
#pragma once

#include "guest/guest.h"
#include "title/characters/path_join.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that a level script sends along its path. More may follow.
struct ScriptedPathWalkData : PathJoinData {
    f32 stop_end;        // value of pause_time after which a stopped walker may walk on
    f32 gait_time;       // game clock after which it chooses between walking and running
    f32 stop_parameter;  // path parameter beyond which it may stop
    u8 unknown_148;
    b8 may_go;               // signal of the script
    f32 stop_heading;        // heading in which it stopped; nothing reads it
    f32 hero_heading;        // heading towards the hero
    b8 hero_counts_as_near;  // it walks on as if the hero stood beside it
    b8 is_held;              // by the script
    f32 asked_radius;        // of the route's turns
    s8 start_point;          // it joins the path behind this point; -1: anywhere
    u8 unknown_169[3];
};
static_assert(sizeof(ScriptedPathWalkData) == 172);

/// Starts the script-driven walk at its waiting state.
void scripted_path_walk_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Lets a script-driven character set off, walk or run ahead of the hero, wait for the hero and turn to it.
void scripted_path_walk_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
