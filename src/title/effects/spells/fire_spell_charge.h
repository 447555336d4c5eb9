// Runs the ball of sprites with its rays, burst and light from which the fire spell is cast.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Particles that rise and shrink, with the sprites that show them.
struct RisingParticles : EffectGeometry {
    Ptr<RiseMotion> motions;  // one for each sprite; owned
    f32 emission_timer;       // seconds since particles appeared
};
static_assert(sizeof(RisingParticles) == 28);

struct FireSpellCharge : CommandedEffect {
    s32 shows_rays;  // 1: the rays show while it is running
    EffectState state;
    f32 progress;  // of the state, 0 to 1
    f32 rate;      // progress in a second
    EffectMaterial particle_material;
    Vec4 particle_colour;                // red, green, blue, alpha
    RisingParticles particles;           // 150
    RisingParticles mirrored_particles;  // 150; moved and drawn instead of the others while is_mirrored is set
    EffectMaterial ray_material;
    s32 ray_point_count;  // 20; a ray has one segment less
    Vec4 ray_colour;      // red, green, blue, alpha
    s32 ray_count;        // 10
    Ptr<FireRay> rays;    // owned
    EffectMaterial burst_material;
    EffectGeometry burst_sprites;
    u32 burst_is_due;                        // the next draw throws all burst_sprites
    Ptr<FireBurstParticle> burst_particles;  // one for each of burst_sprites; owned
    f32 burst_timer;                         // for which the burst has still to be moved on
    Ptr<EffectLight> light;                  // hangs on the effect; owned
    u8 unknown_712[8];
};
static_assert(sizeof(FireSpellCharge) == 720);

/// Flight of a sprite in the burst.
struct FireBurstParticle {
    Vec3 velocity;
    s32 is_falling;  // it fades from then on
};
static_assert(sizeof(FireBurstParticle) == 16);

/// Curved ray.
struct FireRay {
    f32 angle;       // on the screen; radians, kept within 0 to 1
    f32 turn_speed;  // in a second, backwards
    f32 length;
    f32 curl;        // angle by which its end lies ahead of its begin; radians
    f32 half_width;  // at its begin, an angle; radians
    f32 scroll;      // of the texture, 0 to 1
};
static_assert(sizeof(FireRay) == 24);

/// Motion of a rising particle.
struct RiseMotion {
    f32 age;          // 0 to 1
    f32 size;         // at the start
    f32 rise_factor;  // of its speed upwards: 1, or -1 in a mirror
};
static_assert(sizeof(RiseMotion) == 12);

void fire_spell_charge_destroy(Ptr<FireSpellCharge> effect);

/// Lets rays show while the effect grows. For a particle ball the value is the object whose sound goes with it.
void fire_spell_charge_set_rays(Ptr<EffectObject> effect, u32 shows_rays);

inline constexpr Ptr<u32> fire_spell_charge_node_type{0x353990};

}  // namespace title
