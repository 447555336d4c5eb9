// A character who patrols and whom a hit turns into a prop for a while.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/records.h"

namespace title {

/// CharacterClassRecord of a character that takes things in hand.
struct Changeling {
    enum State : s32 {
        beginning = 0,
        acting = 1,
        hit = 2,
        prop_is_due = 3,
        replaced_by_prop = 4,
        recovering = 5,
    };

    f32 walk_size;  // of its walker's window, in units
    Ptr<NavGrid> grid;
    State state;
    ActionRecord action;
    CharacterModelSlot extra_model;  // its prop has the same one
    u8 unknown_708[8];
    Ptr<f32> health;  // property; may be null
    u8 unknown_720[4];
    f32 prop_time;          // game clock at which it comes back, unless the prop is in use
    Ptr<ActorRecord> prop;  // the hero can carry it meanwhile
    u8 unknown_732[4];
    Vec3 home;  // where it stood when it was made
};
static_assert(sizeof(Changeling) == 748);

void changeling_create(Ptr<ActorRecord> character);

/// Lets the character patrol. When it was hit, a prop takes its place for a while.
inline constexpr Original<void(Ptr<ActorRecord> character)> changeling_update{0x00074B20};

/// Taken off the hero's health when he touches an object-handling character.
inline constexpr Ptr<f32> changeling_damage{0x336104};

inline constexpr Text changeling_extra_suffix{0x20555C, "handler"};  // name of an animation model

}  // namespace title
