// Runs the star of rays with its light, falling points and child effect from which the cutting spell is cast.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct FallMotion : FallingSpark {
    f32 fall_factor;  // of its fall: 1, or -1 in a mirror
};
static_assert(sizeof(FallMotion) == 16);

/// Points that fall and shrink, with the sprites that show them.
struct FallingPoints : EffectGeometry {
    Ptr<FallMotion> motions;  // one for each sprite; owned
    f32 emission_timer;       // seconds since a point appeared
};
static_assert(sizeof(FallingPoints) == 28);

struct StarRay {
    s32 is_pulsing;  // 0: waits until the progress of the effect passes start, and then shoots out once
    f32 phase;       // 0 to 1; at the end it gets new values
    f32 phase_speed;
    f32 angle;       // on the screen; radians
    f32 half_width;  // an angle, by which the ray also turns in each of the console's frames; radians
    f32 length;
    Vec3 colour_mix;  // red, green, blue; 0: low_colour, 1: high_colour of the effect
    f32 start;        // 0 to 1
};
static_assert(sizeof(StarRay) == 40);

struct CuttingSpellStar : PhasedEffect {
    u32 target;  // address of the object it is tied to; 0: none, 1: its other look
    EffectSprite glow;
    EffectMaterial ray_material;  // without textures
    u32 ray_count;                // 30
    Ptr<StarRay> rays;            // owned
    Vec4 low_colour;              // red, green, blue, alpha; light and rays get colours between it and high_colour
    Vec4 high_colour;
    EffectMaterial dark_ray_material;  // without textures
    f32 dark_ray_scale;                // factor of the length of dark rays
    Ptr<EffectObject> linked_effect;   // started when this one bursts; null: none
    EffectMaterial point_material;
    Vec4 point_colour;              // red, green, blue, alpha
    FallingPoints points;           // 50
    FallingPoints mirrored_points;  // 50; moved and drawn instead of the others while a mirror shows the scene
    /// Second effect, drawn at the same place; null where the level hides its class; owned.
    Ptr<EffectObject> child;
    Ptr<EffectLight> light;  // owned
    u8 unknown_820[12];
};
static_assert(sizeof(CuttingSpellStar) == 832);

void cutting_spell_star_destroy(Ptr<CuttingSpellStar> effect);

/// Aims the effect at an object (its address), or stores 0 for no target or 1 for its other look.
void cutting_spell_star_set_target(Ptr<EffectObject> effect, u32 target);

/// Chains a second effect, which starts whenever this one bursts; null ends the chain.
void cutting_spell_star_set_linked_effect(Ptr<CuttingSpellStar> effect, Ptr<EffectObject> linked);

inline constexpr Ptr<u32> cutting_spell_star_node_type{0x353764};

}  // namespace title
