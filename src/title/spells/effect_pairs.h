// Sends pairs of effects from a caster towards the hero.
#pragma once

#include "guest/guest.h"
#include "title/effects/borrowed_effects.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// One of three pairs of effects that fly side by side.
struct EffectPairSlot {
    u8 flight[120];                  // as in an EffectControllerSlot; the flight routines take the slot for one
    Ptr<SceneFrame> homes[2];        // parents to which the effects return; by their use
    Ptr<EffectObject> first_effect;  // borrowed from named_effects; null: none
    Ptr<EffectObject> second_effect;
    EffectSlotState state;
    u8 unknown_140[12];
    f32 angle;  // by which the pair is tilted; by its use
};
static_assert(sizeof(EffectPairSlot) == 156);

/// Places a frame at a distance in front of a base matrix, tilted by an angle.
void effect_pair_place_frame(Ptr<SceneFrame> frame, const Mat4& base, f32 distance, f32 angle);

/// Three pairs of effects can fly at once.
void effect_pair_init();

/// Sends a pair of borrowed effects from its caster towards the hero; does nothing when all three slots fly.
inline constexpr Original<void(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, bool use_strength,
                               AnyCallback hit_routine, u32 hit_argument, f32 speed)>
    effect_pair_launch{0x000ECF70};

/// Moves the flying pairs, lets them burst where they strike or end, and gives their effects back.
inline constexpr Original<void()> effect_pair_update{0x000ED150};

inline constexpr Array<EffectPairSlot, 3> effect_pair_slots{held<0x34BB40>};

}  // namespace title
