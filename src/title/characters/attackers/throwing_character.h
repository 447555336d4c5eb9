// Drives a character that throws an object at a hero in sight and can be defeated.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/navigation/arc_motion.h"
#include "title/records.h"

namespace title {

/// A character that throws an object at the hero.
struct ThrowingCharacter {
    enum Phase : s32 {
        beginning = 0,
        idle = 1,
        hit = 2,
        recovering = 3,
        defeated = 4,
        vanishing = 5,
        winding_up = 7,
        object_flying = 8,
        throwing = 9,
        turning = 10,
    };

    f32 range;  // distance it may walk; its window is twice as wide
    Ptr<NavGrid> grid;
    Phase phase;
    ActionRecord action;
    u8 unknown_700[8];
    Ptr<f32> health;  // property of the character; may be null
    u8 unknown_712[8];
    Ptr<NamedObject> thrown_object;  // shown while it flies
    Ptr<NamedObject> held_object;    // shown in the hand; the flight starts there
    f32 wait_spread;                 // random part of the wait between two throws, seconds
    f32 least_wait;                  // seconds
    f32 wait_end;                    // game time
    f32 turn_end;                    // game time at which it stops turning to the hero
    ArcMotion flight;
    Vec3 throw_target;  // where the hero stood
    u8 unknown_836[4];
    b8 is_defeated;  // a strong hit came during the throw; it falls once the object lands
    u8 unknown_841[3];
};
static_assert(sizeof(ThrowingCharacter) == 844);

void throwing_character_enter(Ptr<ActorRecord> character);

/// Lets a throwing character react to a hit or fall, and takes note of any message.
void throwing_character_take_message(Ptr<ActorRecord> character);

/// Drives a throwing character: waits, turns to the hero, throws an object along a flight path and plays hits and
/// defeat.
void throwing_character_update(Ptr<ActorRecord> character);

}  // namespace title
