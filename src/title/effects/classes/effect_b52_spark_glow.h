// Shows a glow from which flickering sparks fall, and can send a pair of flying effects off.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B52. Shows a glow from which flickering sparks fall, and can send a pair of flying effects off.
struct EffectB52 : PhasedEffect {
    EffectSprite glow;
    EffectMaterial spark_material;
    EffectGeometry sprites;    // of the sparks, in the world
    Ptr<FallingSpark> sparks;  // one for each sprite; owned
    f32 emission_timer;        // seconds since a spark appeared
    Vec4 spark_colour;         // red, green, blue, alpha
    u8 unknown_540[4];
};
static_assert(sizeof(EffectB52) == 544);

inline constexpr Ptr<u32> effect_b52_node_type{0x3544E4};
inline constexpr Ptr<u32> effect_b52_users{0x3544E8};

/// Launch handler: sends a pair of flying effects off from this effect.
inline constexpr Original<void(Ptr<EffectB52> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b52_launch{0x0011F8B0};

/// Lets the progress rise to 1.0 and makes a stopped effect idle once no spark is left.
inline constexpr Original<void(Ptr<EffectB52> effect)> effect_b52_update{0x0011F8E0};

/// Builds an idle B52 effect with a glow and fifty free sparks and returns it.
inline constexpr Original<Ptr<EffectB52>(Ptr<char> name, u32 node_type, u32 size)> effect_b52_construct{0x0011F990};

/// Creates a B52 effect, a glow from which flickering sparks fall.
inline constexpr Original<Ptr<EffectB52>(Ptr<char> name)> effect_b52_create{0x0011FA90};

/// Destroy callback: frees the sparks and both materials.
inline constexpr Original<void(Ptr<EffectB52> effect)> effect_b52_destroy{0x0011FAB0};

/// Draw callback: queues the effect, or when called back makes, moves and ages the sparks and draws them with the glow.
inline constexpr Original<void(Ptr<EffectB52> effect, const Mat4& matrix, bool draw_now)> effect_b52_draw{0x0011FAF0};

}  // namespace title
