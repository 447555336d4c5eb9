// Runs a radiant light that brightens the rooms, with its rays and a second effect of fluttering motes.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct LightSpellGlow : PhasedEffect {
    EffectSprite glow;
    EffectMaterial ray_material;  // without textures
    s32 ray_count;                // 30
    Ptr<LightSpellGlowRay> rays;  // owned
    Vec4 first_ray_colour;        // red, green, blue, alpha, as all its colours
    Vec4 second_ray_colour;       // a ray has a colour between the two
    EffectMaterial puff_material;
    EffectGeometry puff_sprites;  // 30, in the world
    Ptr<f32> puff_ages;           // one for each of puff_sprites, 0 to 1; owned
    f32 puff_timer;               // seconds since a puff appeared
    Vec4 puff_colour;
    EffectMaterial spark_material;
    EffectGeometry spark_sprites;  // 50, in the world
    Ptr<FallingSpark> sparks;      // one for each of spark_sprites; owned
    f32 spark_timer;               // seconds since a spark appeared
    Vec4 spark_colour;
    EffectMaterial halo_material;
    Ptr<EffectLight> light;  // hangs on the effect; owned
    /// Fluttering motes, which only this effect draws; null where the level hides its class; owned.
    Ptr<WingedMotes> companion;
    u8 unknown_920[8];
};
static_assert(sizeof(LightSpellGlow) == 928);

struct LightSpellGlowRay {
    f32 phase;        // of its pulse, 0 to 1; at the end the ray is seeded anew
    f32 phase_speed;  // half of it, in a second
    f32 angle;        // on the screen; radians
    f32 turn_speed;   // half of it, in radians a second; either way
    f32 half_width;   // an angle; radians
    f32 length;       // greatest one
    Vec3 colour_mix;  // of red, green and blue; 0: first_ray_colour, 1: second_ray_colour
};
static_assert(sizeof(LightSpellGlowRay) == 36);

/// Creates an effect of this class, or a coloured one, which goes on where this one ends.
Ptr<LightSpellGlow> light_spell_glow_construct(Ptr<char> name, u32 node_type, u32 size);
void light_spell_glow_destroy(Ptr<LightSpellGlow> effect);

inline constexpr Ptr<u32> light_spell_glow_node_type{0x3544EC};
inline constexpr Ptr<u32> light_spell_glow_users{0x3544F0};

}  // namespace title
