// An action in which a character chases the hero and gives up after a time.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character whose chases depend on times. More may follow.
struct TimedChaseData {
    f32 running_time;   // seconds since the last chase; begins at 10
    f32 throw_heading;  // to which a throwing character turns, radians
    b8 is_thrower;
    b8 keeps_ground_strictly;  // its height changes by small steps only
    u8 unknown_10[2];
};
static_assert(offsetof(TimedChaseData, keeps_ground_strictly) == 9);

/// Releases the body model, the walker and the class block of a character with a plain action record as its block.
void timed_chase_action_release(Ptr<ActorRecord> character);

/// Begins the action and its clock.
void timed_chase_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs the action for one frame: the character roams, notices and chases the hero, and gives up in time.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> timed_chase_action_update{
    0x000B5E50};

}  // namespace title
