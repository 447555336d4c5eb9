// Shows one glowing sprite that grows at its place and always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B35. Shows one glowing sprite that grows at its place and always faces the camera.
struct EffectB35 : PhasedEffect {
    f32 size;  // factor
    EffectSprite glow;
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB35) == 416);

inline constexpr Ptr<u32> effect_b35_node_type{0x353950};  // node type
inline constexpr Ptr<u32> effect_b35_users{0x353954};      // never falls

/// Command 1 lets the sprite grow at the given rate, command 4 makes it vanish at once.
inline constexpr Original<void(Ptr<EffectB35> effect, EffectCommand command, f32 value)> effect_b35_command{0x00116C20};

/// Builds an idle B35 effect of size 1.0 and returns it.
inline constexpr Original<Ptr<EffectB35>(Ptr<char> name, u32 node_type, u32 size)> effect_b35_construct{0x00116C70};

/// Creates a B35 effect, one glowing square that always faces the camera.
inline constexpr Original<Ptr<EffectB35>(Ptr<char> name)> effect_b35_create{0x00116CF0};

/// Destroy callback: releases the material and takes the effect out of the effect list.
inline constexpr Original<void(Ptr<EffectB35> effect)> effect_b35_destroy{0x00116D10};

/// Draw callback: passes a running effect on to the draw list, then to the deferred queue, and draws it in the deferred
/// pass.
inline constexpr Original<void(Ptr<EffectB35> effect, const Mat4& matrix, bool draw_now)> effect_b35_draw{0x00116D30};

/// Sets the size factor of the sprite.
inline constexpr Original<void(Ptr<EffectB35> effect, f32 size)> effect_b35_set_size{0x00116E70};

}  // namespace title
