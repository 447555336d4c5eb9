// A creature that strolls, hits the hero when it touches him and gives way when it is hit.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

struct StrollingCreature {
    enum State : s32 {
        beginning = 0,
        setting_off = 1,
        strolling = 2,
        hit = 4,
        yielding = 5,
        resting = 6,  // after it has given way
    };

    State state;
    u8 unknown_4[4];
    ActionRecord action;          // of kind 4
    Ptr<f32> hit_count_property;  // hits that the creature stands
    u8 yield_data[276];           // how it gives way
};
static_assert(sizeof(StrollingCreature) == 976);

/// Gives the creature its controller with the common action record and its hit count.
inline constexpr Original<void(Ptr<ActorRecord> creature)> strolling_creature_create{0x00069370};

/// Lets the creature react when it has been hit on its stroll.
void strolling_creature_take_hit(Ptr<ActorRecord> creature);

/// Sends the hero a hit message when the creature touches him and he has no other message waiting.
inline constexpr Original<void(Ptr<ActorRecord> creature)> strolling_creature_touch_hero{0x00069400};

/// Runs it for one frame: it strolls, hits the hero it touches and gives way when it is hit.
inline constexpr Original<void(Ptr<ActorRecord> creature)> strolling_creature_update{0x000694C0};

}  // namespace title
