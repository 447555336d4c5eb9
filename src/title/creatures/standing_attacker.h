// An enemy that stands still, fires at the hero and strikes him when he is near.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// Record of a creature that attacks from where it stands.
struct StandingAttackerRecord {
    enum State : s32 {
        beginning = 0,
        waiting = 1,
        striking = 2,
        vanishing = 3,
        firing = 4,
    };

    State state;
    ActionRecord action;
    f32 strike_distance;  // from the hero
    f32 attack_distance;  // nothing reads it
    Vec3 hero_position;
    Vec3 from_hero;     // from the hero to the creature
    f32 shot_interval;  // seconds
    s32 sound_number;   // 1 or 2, by its name
    s32 shots_left;     // 0 or 1
};
static_assert(sizeof(StandingAttackerRecord) == 736);

/// Makes the record of a standing attacker with its action record, strike distance and time between shots.
void standing_attacker_create(Ptr<ActorRecord> creature);

/// Runs a standing attacker for one frame: waiting, firing, striking the hero and vanishing after a hit.
void standing_attacker_update(Ptr<ActorRecord> creature);

}  // namespace title
