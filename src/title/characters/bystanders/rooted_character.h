// Makes and frees the record of the characters who never leave their place.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// CharacterClassRecord of a character without a walker.
struct RootedCharacter {
    s32 state;
    ActionRecord action;
    u8 unknown_692[8];
    f32 property;  // rooted_character_property; its use is not known, nor that of the next number
    u8 unknown_704[4];
    f32 unknown_708;
    f32 damage;  // property, else 0.2
    u8 unknown_716[24];
    Ptr<SceneFrame> effect_frame;  // of its part with the effect; null: none
    u8 unknown_744[8];
};
static_assert(sizeof(RootedCharacter) == 752);

void rooted_character_create(Ptr<ActorRecord> character);
void rooted_character_release(Ptr<ActorRecord> character);

}  // namespace title
