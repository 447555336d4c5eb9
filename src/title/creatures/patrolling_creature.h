// A creature that patrols and catches the hero.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

struct PatrollingCreature {
    enum Step : s32 { beginning, acting };

    Step step;
    u8 unknown_4[8];
    ActionRecord action;          // of kind 15
    Ptr<f32> hit_count_property;  // hits that the creature stands
    u8 unknown_704[68];
    f32 hits_left;  // copy of the property when the action begins
};
static_assert(sizeof(PatrollingCreature) == 776);

/// Gives the creature its controller with a patrol, a walker and its hit count.
inline constexpr Original<void(Ptr<ActorRecord> creature)> patrolling_creature_create{0x00066170};

/// Begins its action once its models are loaded, then runs it every frame.
void patrolling_creature_update(Ptr<ActorRecord> creature);

}  // namespace title
