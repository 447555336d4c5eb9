// Puts a green ring around every running effect of class B38 and lights the rooms green.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B75. Puts a green ring around every running effect of class B38 and lights the rooms green.
struct EffectB75 : MaterialEffect {
    s32 light_is_attached;   // it shines on all rooms
    Ptr<EffectLight> light;  // hangs on the effect; owned
    u8 unknown_388[12];
};
static_assert(sizeof(EffectB75) == 400);

inline constexpr Ptr<u32> effect_b75_node_type{0x3548DC};
inline constexpr Ptr<u32> effect_b75_users{0x3548E0};

/// Switches the light by visibility and attaches it to the rooms the first time.
inline constexpr Original<void(Ptr<EffectB75> effect)> effect_b75_update{0x0012EAA0};

/// Builds a B75 effect with a dark light that hangs on it and returns it.
inline constexpr Original<Ptr<EffectB75>(Ptr<char> name, u32 node_type, u32 size)> effect_b75_construct{0x0012EB00};

/// Creates a B75 effect, which puts green rings and a light around running B38 effects.
inline constexpr Original<Ptr<EffectB75>(Ptr<char> name)> effect_b75_create{0x0012EC70};

/// Destroy callback: detaches and destroys the light and releases the material.
inline constexpr Original<void(Ptr<EffectB75> effect)> effect_b75_destroy{0x0012EC90};

/// Draw callback: queues the effect, or when called back sets the light by the strongest B38 effect and draws a ring
/// round each.
inline constexpr Original<void(Ptr<EffectB75> effect, const Mat4& matrix, bool draw_now)> effect_b75_draw{0x0012ECE0};

}  // namespace title
