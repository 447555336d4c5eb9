// Lets a flat ring widen and darken, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B70. Lets a flat ring widen and darken, once for each start.
struct EffectB70 : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(EffectB70) == 384);

inline constexpr Ptr<u32> effect_b70_node_type{0x354590};
inline constexpr Ptr<u32> effect_b70_users{0x354594};

/// Command 1 starts the ring anew at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB70> effect, EffectCommand command, f32 value)> effect_b70_command{0x0012BBA0};

/// Builds an idle B70 effect and returns it.
inline constexpr Original<Ptr<EffectB70>(Ptr<char> name, u32 node_type, u32 size)> effect_b70_construct{0x0012BBE0};

/// Creates a B70 effect, a flat ring that widens and darkens once.
inline constexpr Original<Ptr<EffectB70>(Ptr<char> name)> effect_b70_create{0x0012BC40};

/// Draw callback: queues the effect while its parent is shown, or when called back draws the ring.
inline constexpr Original<void(Ptr<EffectB70> effect, const Mat4& matrix, bool draw_now)> effect_b70_draw{0x0012BC60};

}  // namespace title
