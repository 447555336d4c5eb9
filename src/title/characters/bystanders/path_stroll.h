// Lets a character stroll along a path, pause, and stop to look at the hero.
#pragma once

#include "guest/guest.h"
#include "title/characters/path_join.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that strolls along its path. More may follow.
struct PathStrollData : PathJoinData {
    b8 height_is_free;  // its height may change by any step in a frame
    f32 asked_radius;   // of the route's turns
    s8 start_point;     // it joins the path behind this point; -1: anywhere
    u8 unknown_145[3];
};
static_assert(sizeof(PathStrollData) == 148);

/// Starts the strolling action at its joining state.
void path_stroll_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Lets a character join its path, stroll along it with pauses and idle animations, and stop when it sees the hero.
void path_stroll_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Whether a stroller goes on only when what it shows has ended. Who shows something else meanwhile ends that state.
bool path_stroll_waits_for_animation(const ActionRecord& action);

/// First frame, last frame and rate of the animation at the end of a character.
inline constexpr Text defeat_frames_property{0x206FA0, "defeat frames"};

}  // namespace title
