// Moves launched effects along their way and tells what they hit.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const Vec3> effect_up{0x21ADC0};

/// Turns a homing effect towards where its target is now.
inline constexpr Original<void(Ptr<EffectControllerSlot> slot)> effect_path_aim_again{0x000E0240};

/// Sets the rate of the slot's second counter.
inline constexpr Original<void(Ptr<EffectControllerSlot> slot, f32 value)> effect_path_set_acceleration{0x000E0390};

/// Moves the effect on along its way by one frame and aims a homing one again.
inline constexpr Original<void(Ptr<EffectControllerSlot> slot)> effect_path_step{0x000E03B0};

/// Writes the place and direction of the flying effect.
inline constexpr Original<void(Ptr<EffectControllerSlot> slot, Mat4& out)> effect_path_get_matrix{0x000E0410};

/// Tells whether a moving effect met a collider and what it met; the argument list is a choice.
inline constexpr Original<bool(Ptr<EffectControllerSlot> slot, const Vec3& from, const Vec3& to, f32 radius,
                               SegmentHit& hit)>
    effect_path_hit_test{0x000E0690};

}  // namespace title
