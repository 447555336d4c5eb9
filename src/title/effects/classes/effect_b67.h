// Shows a single flare with pulsing rays, falling sparks and a light.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command 1 starts one run at the given rate and lets the light shine on the rooms; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB67> effect, u32 command, f32 value)> effect_b67_command{0x001296F0};

/// Fades in, then out, lets the rays pulse and detaches the light at the end.
inline constexpr Original<void(Ptr<EffectB67> effect)> effect_b67_update{0x00129760};

/// Builds an idle B67 effect with its rays, sparks and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB67>(Ptr<char> name, u32 node_type, u32 size)> effect_b67_construct{0x001298E0};

/// Creates a B67 effect, a single flare with rays, falling sparks and a light.
inline constexpr Original<Ptr<EffectB67>(Ptr<char> name)> effect_b67_create{0x00129C20};

/// Destroy callback: destroys the light and frees rays, sparks and materials.
inline constexpr Original<void(Ptr<EffectB67> effect)> effect_b67_destroy{0x00129C40};

/// Draw callback: queues the effect, or when called back moves the sparks, refreshes the light and draws rays, sparks
/// and glow.
inline constexpr Original<void(Ptr<EffectB67> effect, const Mat4& matrix, bool draw_now)> effect_b67_draw{0x00129CC0};

/// Registers effect class B67 on first use and counts the use.
inline constexpr Original<void()> effect_b67_register{0x0012A480};

/// Drops a use of effect class B67 and frees its node type with the last one.
inline constexpr Original<void()> effect_b67_unregister{0x0012A4D0};

}  // namespace title
