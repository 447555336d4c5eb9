// A glow with a wavering star, sparks and a light, from which a spell can be fired.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Runs a glow with sparks and a light from which a spell can be fired.
struct SpellGlow : PhasedEffect {
    u8 unknown_284[4];
    f32 star_size;  // 0 to 1; from it the star shrinks when it fades out
    EffectSprite glow;
    EffectMaterial star_material;
    f32 emission_timer;  // seconds since a spark appeared
    EffectMaterial spark_material;
    EffectGeometry sprites;    // 50 for the sparks, in the world
    Ptr<FallingSpark> sparks;  // one for each sprite; owned
    f32 star_phases[3];        // of the waves along the star's rim; the third one runs backwards
    Vec4 colour;               // of star and light; red, green, blue, alpha
    Ptr<EffectLight> light;    // hangs on the effect; owned
    u8 unknown_660[12];
};
static_assert(sizeof(SpellGlow) == 672);

void spell_glow_destroy(Ptr<SpellGlow> effect);

/// Also moves the sparks. Nobody knows exactly how the waves shape the star.
inline constexpr Original<void(Ptr<SpellGlow> effect, const Mat4& matrix, bool draw_now)> spell_glow_draw{0x0012B250};

inline constexpr Ptr<u32> spell_glow_node_type{0x354588};

}  // namespace title
