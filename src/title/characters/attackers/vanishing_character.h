// A character who acts, hits the hero when he is near and at last vanishes.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// Record of the character that floats, hits the hero and at last vanishes in an effect.
struct VanishingCharacter {
    /// What it does in each, only the table of cases tells.
    enum State : s32 {
        starting = 0,
        acting = 1,
        reacting = 3,
        is_hit = 4,
        gone = 5,
        vanishing = 7,
    };

    u8 unknown_0[4];
    Ptr<NavGrid> grid;
    u8 unknown_8[4];
    State state;
    ActionRecord action;  // its lift is held between the two limits below
    u8 unknown_704[20];
    f32 highest_lift;
    f32 lowest_lift;
    u8 unknown_732[4];
    Ptr<PropertyValue> properties[3];  // nothing is known to read them
};
static_assert(sizeof(VanishingCharacter) == 748);

/// Builds the character's record with its model and walker when its behaviour state begins.
void vanishing_character_create(Ptr<ActorRecord> character);

/// Lets the character sink by a step while it attacks, and rise by one else.
Ptr<VanishingCharacter> vanishing_character_ramp_step(Ptr<ActorRecord> character);

/// Runs the character for one frame: it acts, hits the hero when he is near, and at last vanishes in an effect.
void vanishing_character_update(Ptr<ActorRecord> character);

/// Lets the character react when it has been hit.
void vanishing_character_take_hit(Ptr<ActorRecord> character);

/// Releases the character's model, walker and record when its behaviour state ends.
void vanishing_character_destroy(Ptr<ActorRecord> character);

}  // namespace title
