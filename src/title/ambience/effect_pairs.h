// Sends pairs of effects from a caster towards the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Places a frame at a distance in front of a base matrix, tilted by an angle.
inline constexpr Original<void(Ptr<SceneFrame> frame, const Mat4& base, f32 distance, f32 angle)>
    effect_pair_place_frame{0x000ECEA0};

/// Takes a use of the effect-spawn service and frees the three slots.
inline constexpr Original<void()> effect_pair_init{0x000ECF30};

/// Sends a pair of borrowed effects from its caster towards the hero; does nothing when all three slots fly.
inline constexpr Original<void(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, bool use_strength,
                               AnyCallback hit_routine, u32 hit_argument, f32 speed)>
    effect_pair_launch{0x000ECF70};

/// Moves the flying pairs, lets them burst where they strike or end, and gives their effects back.
inline constexpr Original<void()> effect_pair_update{0x000ED150};

}  // namespace title
