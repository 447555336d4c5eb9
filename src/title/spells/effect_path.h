// Moves launched effects along their way and tells what they hit.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Turns a homing effect towards where its target is now.
void effect_path_aim_again(EffectControllerSlot& slot);

/// Sets the rate of the slot's second counter.
void effect_path_set_acceleration(EffectControllerSlot& slot, f32 value);

/// Moves the effect on along its way by one frame and aims a homing one again.
void effect_path_step(EffectControllerSlot& slot);

/// Writes the place and direction of the flying effect.
void effect_path_get_matrix(EffectControllerSlot& slot, Mat4& out);

/// Tells whether an effect of that size has met anything but its shooter in its last step, and what. The title's own
/// effects ask 0xE0690, whose parameters nobody knows.
bool effect_path_hit_test(const Vec3& from, const Vec3& to, f32 radius, Ptr<NamedObject> shooter, SegmentHit& hit);

inline constexpr Ptr<const Vec3> effect_up{0x21ADC0};

}  // namespace title
