// Drives a guarding character that steps out, chases and grabs the hero and glides back home.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// A character that guards its home and chases the hero.
struct GuardingCharacter {
    enum Phase : s32 {
        beginning = 0,
        waiting = 1,
        stepping_out = 2,
        gliding_home = 3,
        acting_start = 4,
        acting = 5,
        hit = 6,
        defeated = 7,
        gone = 8,
    };

    Phase phase;
    u8 unknown_4[4];
    Ptr<NavGrid> grid;
    ActionRecord action;
    Ptr<f32> health;  // property of the character; may be null
    u8 unknown_704[68];
    f32 start_health;  // health when it began to act
    f32 chase_time;    // game time before which it starts no chase
    u8 unknown_780[4];
    Mat4 home;         // its place at home
    Mat4 glide_start;  // where the glide home began
    Vec3 home_position;
    f32 glide_parameter;  // 0 to 1 on the way home
    f32 wait_end;         // game time until which it stays at home
    f32 chase_end;        // game time at which it gives up a chase
    u8 unknown_936[8];
};
static_assert(sizeof(GuardingCharacter) == 944);

void guarding_character_enter(Ptr<ActorRecord> character);

/// Lets an acting guard react to a hit, and takes note of any message.
void guarding_character_take_message(Ptr<ActorRecord> character);

/// Drives a guarding character: waits at home, steps out, chases and grabs the hero, glides home.
void guarding_character_update(Ptr<ActorRecord> character);

inline constexpr Number guard_range_squared{0x204404, 160000};  // squared distance within which it notices the hero

}  // namespace title
