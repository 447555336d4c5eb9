// Runs a floating character that roams, chases the hero and hurts on contact.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that floats up and down and chases the hero. More may follow.
struct BobbingChaserData {
    enum HeightMode : u32 {
        floating = 0,
        keeping_height = 1,
        rising_back = 2,
    };

    f32 running_time;      // seconds since the action or its last chase; nothing reads it
    f32 hero_heading;      // heading towards the hero
    Vec3 notice_position;  // where it noticed the hero; nothing reads it
    Vec3 noticed_hero;     // where the hero stood then, raised; nothing reads it
    u8 unknown_32[4];
    f32 base_height;   // around which it floats
    f32 start_height;  // nothing reads it
    HeightMode height_mode;
    f32 target_height;
};
static_assert(offsetof(BobbingChaserData, target_height) == 48);

/// Starts the floating patrol at its present height and finds its place in the group.
void bobbing_chaser_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs a floating character that roams, bobs up and down, chases the hero and hurts the hero on contact.
void bobbing_chaser_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
