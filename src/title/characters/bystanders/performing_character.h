// Drives a character on a fixed spot that plays a set sequence when the hero comes close.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/records.h"

namespace title {

/// A character that reacts to the hero from a fixed spot.
struct PerformingCharacter {
    enum Phase : s32 {
        beginning = 0,
        waiting = 1,
        reacting = 2,
        playing_first_model = 3,
        playing_second_model = 4,
        playing_third_model = 5,
        calming_down = 6,
    };

    Phase phase;
    u8 unknown_4[8];
    ActionRecord action;
    Ptr<f32> health;  // property of the character; may be null
    u8 unknown_704[72];
    f32 next_reaction;                   // game time
    CharacterModelSlot extra_models[3];  // played one after the other
};
static_assert(sizeof(PerformingCharacter) == 804);

void performing_character_enter(Ptr<ActorRecord> character);
void performing_character_exit(Ptr<ActorRecord> character);

/// Drives a character on a fixed spot that plays a fixed animation sequence when the hero comes close in front of it.
void performing_character_update(Ptr<ActorRecord> character);

/// A standing character noticed the hero in this frame; others then see him too.
inline constexpr Ptr<b8> character_reacts{0x331BEC};

}  // namespace title
