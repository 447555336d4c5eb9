// A character who reacts when certain effects of the hero are near and in sight.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/records.h"

namespace title {

/// CharacterClassRecord of a character that reacts to spells.
struct SpellWaryCharacter {
    enum State : s32 {
        beginning = 0,
        acting = 1,
        reacting = 2,
        waiting_for_effect = 3,
    };

    static constexpr u8 thrown_object = 1, follower = 2;  // what makes an effect

    State state;
    u8 unknown_4[4];
    Ptr<NavGrid> grid;  // on which it walks
    ActionRecord action;
    Ptr<f32> health;  // property; may be null
    u8 unknown_704[68];
    u8 noticed_effect;  // thrown_object or follower
    f32 start_health;
    CharacterModelSlot reaction_model;
};
static_assert(sizeof(SpellWaryCharacter) == 788);

void spell_wary_character_create(Ptr<ActorRecord> character);

/// Runs the character's action, and a reaction while one of two hero effects is near and in sight.
void spell_wary_character_update(Ptr<ActorRecord> character);

void spell_wary_character_release(Ptr<ActorRecord> character);

}  // namespace title
