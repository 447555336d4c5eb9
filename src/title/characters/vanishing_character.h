// A character who acts, hits the hero when he is near and at last vanishes.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// Record of the character that floats, hits the hero and at last vanishes in an effect.
struct VanishingCharacter {
    static constexpr s32 is_hit = 4;  // a state

    u8 unknown_0[4];
    Ptr<NavGrid> grid;
    u8 unknown_8[4];
    s32 state;            // 0 to 7; 1: acts, 5 and 7: end in the effect
    ActionRecord action;  // its lift is held between the two limits below
    u8 unknown_704[20];
    f32 highest_lift;
    f32 lowest_lift;
    u8 unknown_732[16];
};
static_assert(sizeof(VanishingCharacter) == 748);

/// Three properties of the vanishing character whose values its record keeps; their use is not known.
inline constexpr Ptr<char> vanishing_third_property{0x204A8C};

inline constexpr Ptr<char> vanishing_second_property{0x204A98};
inline constexpr Ptr<char> vanishing_first_property{0x204AA8};
inline constexpr Ptr<char> vanishing_effect_suffix{0x204ABC};  // object with the effect in which the character vanishes

/// Builds the character's record with its model and walker when its behaviour state begins.
inline constexpr Original<void(Ptr<ActorRecord> character)> vanishing_character_create{0x00063C00};

/// Moves the value at +72 one step up or down, depending on the current action.
inline constexpr Original<Ptr<VanishingCharacter>(Ptr<ActorRecord> character)> vanishing_character_ramp_step{
    0x00063CB0};

/// Runs the character's eight states: acts, hits the hero when he is near and at last vanishes in an effect.
inline constexpr Original<void(Ptr<ActorRecord> character)> vanishing_character_update{0x00063D40};

/// Answers a hit message with state 4 and its animation and uses the message up.
void vanishing_character_take_hit(Ptr<ActorRecord> character);

/// Releases the character's model, walker and record when its behaviour state ends.
inline constexpr Original<void(Ptr<ActorRecord> character)> vanishing_character_destroy{0x00064050};

}  // namespace title
