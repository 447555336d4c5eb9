// Lets flickering sparks appear on a ring, fall and shrink.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B06. Lets flickering sparks appear on a ring, fall and shrink.
struct EffectB06 : PhasedEffect {
    u8 unknown_284[8];
    EffectSprite glow;  // never drawn
    EffectMaterial material;
    Vec4 spark_colour;         // red, green, blue, alpha
    EffectGeometry sprites;    // 200
    Ptr<FallingSpark> sparks;  // one for each sprite; owned
    f32 emission_timer;        // seconds since sparks appeared
    u8 unknown_548[12];
};
static_assert(sizeof(EffectB06) == 560);

inline constexpr Ptr<u32> effect_b06_node_type{0x3526B0};
inline constexpr Ptr<u32> effect_b06_users{0x3526B4};

/// Runs the start and stop timer and makes a stopped effect idle once its last sprite is gone.
inline constexpr Original<void(Ptr<EffectB06> effect)> effect_b06_update{0x00101760};

/// Builds an idle B06 effect with its 200 sprites and returns it.
inline constexpr Original<Ptr<EffectB06>(Ptr<char> name, u32 node_type, u32 size)> effect_b06_construct{0x00101800};

/// Creates a B06 effect, a ring of flickering sparks that fall and shrink.
inline constexpr Original<Ptr<EffectB06>(Ptr<char> name)> effect_b06_create{0x00101910};

/// Destroy callback: frees the sprites and both materials.
inline constexpr Original<void(Ptr<EffectB06> effect)> effect_b06_destroy{0x00101930};

/// Draw callback: queues the effect, or when called back makes, moves and draws the sprites.
inline constexpr Original<void(Ptr<EffectB06> effect, const Mat4& matrix, bool draw_now)> effect_b06_draw{0x00101970};

}  // namespace title
