// Runs the ball of sprites with its rays, burst and light from which the fire spell is cast.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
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

/// Effect of class B43. Runs the ball of sprites with its rays, burst and light from which the fire spell is cast.
struct EffectB43 : CommandedEffect {
    s32 shows_rays;  // 1: the rays show in state 1
    EffectState state;
    f32 progress;  // of the state, 0 to 1
    f32 rate;      // progress in a second
    EffectMaterial particle_material;
    Vec4 particle_colour;                // red, green, blue, alpha
    RisingParticles particles;           // 150
    RisingParticles mirrored_particles;  // 150; moved and drawn instead of the others while is_mirrored is set
    EffectMaterial ray_material;
    s32 ray_point_count;     // 20; a ray has one segment less
    Vec4 ray_colour;         // red, green, blue, alpha
    s32 ray_count;           // 10
    Ptr<EffectB43Ray> rays;  // owned
    EffectMaterial burst_material;
    EffectGeometry burst_sprites;
    u32 burst_is_due;                             // the next draw throws all burst_sprites
    Ptr<EffectB43BurstParticle> burst_particles;  // one for each of burst_sprites; owned
    f32 burst_timer;                              // time for which the burst has still to be moved on; 0 at its start
    Ptr<EffectLight> light;                       // hangs on the effect; owned
    u8 unknown_712[8];
};
static_assert(sizeof(EffectB43) == 720);

/// Flight of a sprite in the burst of class B43.
struct EffectB43BurstParticle {
    Vec3 velocity;
    s32 is_falling;  // it fades from then on
};
static_assert(sizeof(EffectB43BurstParticle) == 16);

/// Curved ray of class B43.
struct EffectB43Ray {
    f32 angle;       // on the screen; radians, kept within 0 to 1
    f32 turn_speed;  // in a second, backwards
    f32 length;
    f32 curl;        // angle by which its end lies ahead of its begin; radians
    f32 half_width;  // at its begin, an angle; radians
    f32 scroll;      // of the texture, 0 to 1
};
static_assert(sizeof(EffectB43Ray) == 24);

/// Motion of a rising particle of class B43.
struct RiseMotion {
    f32 age;          // 0 to 1
    f32 size;         // at the start
    f32 rise_factor;  // of its speed upwards: 1, or -1 in a mirror
};
static_assert(sizeof(RiseMotion) == 12);

inline constexpr Ptr<u32> effect_b43_node_type{0x353990};
inline constexpr Ptr<u32> effect_b43_users{0x353994};

inline constexpr Ptr<char> fire_burst_texture_name{0x20C590};
inline constexpr Ptr<char> fire_ray_texture_name{0x20C5AC};

/// Commands 1 to 4 start the effect and its light, hold it, end it with a burst, or let it fade out, at the given rate
/// (the burst at a scaled one).
inline constexpr Original<void(Ptr<EffectB43> effect, EffectCommand command, f32 value)> effect_b43_command{0x00119550};

/// Launch handler: fires the fire spell from a running effect; the strength is its progress, or 1.0 while it holds.
inline constexpr Original<void(Ptr<EffectB43> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b43_launch{0x00119660};

/// Runs the phase, turns the rays, and makes an ending effect idle and detaches its light once its sprites are gone.
inline constexpr Original<void(Ptr<EffectB43> effect)> effect_b43_update{0x001196D0};

/// Builds an idle B43 effect with its three sprite sets, ten rays and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB43>(Ptr<char> name, u32 node_type, u32 size)> effect_b43_construct{0x00119920};

/// Creates a B43 effect, a ball of rising sprites with a fan of rays, a burst and a light, from which the fire spell
/// flies.
inline constexpr Original<Ptr<EffectB43>(Ptr<char> name)> effect_b43_create{0x00119C50};

/// Destroy callback: destroys the light and frees the sprites, the rays and all materials.
inline constexpr Original<void(Ptr<EffectB43> effect)> effect_b43_destroy{0x00119C70};

/// Sets the word +272 and returns it: the fan of rays of a B43 effect shows while it is 1; for a B28 effect it is the
/// owner.
inline constexpr Original<u32(Ptr<EffectObject> effect, u32 value)> effect_b43_set_rays{0x0011AD40};

}  // namespace title
