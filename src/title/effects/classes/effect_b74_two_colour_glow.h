// A glow with falling particles that can change between two colours.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b19_cutting_spell_star.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B74. Runs a glow with falling particles that can change between two colours.
struct EffectB74 : ColouredEffect {
    f32 colour_blend;  // 0: green, 1: red
    EffectSprite glow;
    EffectMaterial spark_material;
    Vec4 spark_colour;              // red, green, blue, alpha
    FallingPoints sparks;           // 25, in the world
    FallingPoints mirrored_sparks;  // 25; moved and drawn instead of the others while is_mirrored is set
};
static_assert(sizeof(EffectB74) == 576);

inline constexpr Ptr<u32> effect_b74_node_type{0x3548D4};
inline constexpr Ptr<u32> effect_b74_users{0x3548D8};

/// Works out the colours of glow and particles from the present blend.
inline constexpr Original<void(Ptr<EffectB74> effect), Registers<EAX>> effect_b74_mix_colours{0x0012E1C0};

/// Runs the fade and the colour blend and makes a stopped effect idle once its last particle is gone.
inline constexpr Original<void(Ptr<EffectB74> effect)> effect_b74_update{0x0012E2B0};

/// Builds an idle B74 effect with two sets of 25 particles and returns it.
inline constexpr Original<Ptr<EffectB74>(Ptr<char> name, u32 node_type, u32 size)> effect_b74_construct{0x0012E3C0};

/// Creates a B74 effect, a glow from which particles fall, in one of two colours.
inline constexpr Original<Ptr<EffectB74>(Ptr<char> name)> effect_b74_create{0x0012E530};

/// Destroy callback: frees both particle sets and both materials.
inline constexpr Original<void(Ptr<EffectB74> effect)> effect_b74_destroy{0x0012E550};

/// Draw callback: queues the effect, or when called back moves and draws the particle set of this pass and the glow.
inline constexpr Original<void(Ptr<EffectB74> effect, const Mat4& matrix, bool draw_now)> effect_b74_draw{0x0012E5B0};

}  // namespace title
