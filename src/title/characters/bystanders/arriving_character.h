// A character who walks in, glides to his place and then plays idle animations for ever.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/records.h"

namespace title {

/// CharacterClassRecord of a character that walks in.
struct ArrivingCharacter {
    enum State : s32 {
        beginning = 0,
        walking_in = 1,
        gliding_to_target = 2,
        standing = 6,
        waiting_to_idle = 7,
        idling = 8,
    };

    u8 unknown_0[8];
    State state;
    ActionRecord action;              // without a path it does not walk in
    CharacterModelSlot extra_model;   // must be loaded, but nothing plays it
    CharacterModelSlot walk_variant;  // alternates with the walk animation
    u8 unknown_716[8];
    f32 glide;  // 0 to 1 from glide_start to target
    Vec3 glide_start;
    Vec3 target;            // place of the object that it walks to
    s32 frames_to_variant;  // until the walk changes its animation
    s32 next_variant;       // 0: walk_variant, 1: the walk animation
    f32 next_idle_time;     // game clock
};
static_assert(sizeof(ArrivingCharacter) == 764);

/// Makes the character's record. Without a path or a place to go to, it stands where it is from the beginning.
void arriving_character_create(Ptr<ActorRecord> character);

/// Lets the character walk in, glide to its place and then play idle animations for ever.
void arriving_character_update(Ptr<ActorRecord> character);

void arriving_character_release(Ptr<ActorRecord> character);

}  // namespace title
