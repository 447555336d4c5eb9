// Shows a ring of upright curtains of light that pulse, in the size that the level gives.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds an idle B46 effect with ten random phases and returns it.
inline constexpr Original<Ptr<EffectB46>(Ptr<char> name, u32 node_type, u32 size)> effect_b46_construct{0x0011B9A0};

/// Creates a B46 effect, a ring of upright curtains of light that pulse.
inline constexpr Original<Ptr<EffectB46>(Ptr<char> name)> effect_b46_create{0x0011BA60};

/// Draw callback: queues the effect, or when called back moves the phases and draws the fifty curtains.
inline constexpr Original<void(Ptr<EffectB46> effect, const Mat4& matrix, bool draw_now)> effect_b46_draw{0x0011BA80};

/// Sets how wide the ring is; the level object set-up calls it.
inline constexpr Original<void(Ptr<EffectB46> effect, f32 scale)> effect_b46_set_radius_scale{0x0011C290};

/// Sets how high the curtains are; the level object set-up calls it.
inline constexpr Original<void(Ptr<EffectB46> effect, f32 scale)> effect_b46_set_height_scale{0x0011C2B0};

/// Registers effect class B46 on first use, makes the shared random tables of its fifty curtains anew and counts the
/// use.
inline constexpr Original<void()> effect_b46_register{0x0011C2D0};

/// Drops a use of effect class B46 and frees its node type with the last one.
inline constexpr Original<void()> effect_b46_unregister{0x0011C4E0};

}  // namespace title
