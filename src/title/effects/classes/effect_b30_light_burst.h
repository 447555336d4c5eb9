// Runs a burst of light that lights the rooms and can send off the knock-back spell.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B30. Runs a burst of light that lights the rooms and can send off the knock-back spell.
struct EffectB30 : PhasedEffect {
    s32 flash_is_requested;  // the next draw throws flecks and sparks
    EffectSprite glow;       // its colour is also that of the light
    EffectMaterial ray_material;
    s32 ray_count;           // 15
    Ptr<EffectB30Ray> rays;  // owned
    EffectMaterial flash_material;
    EffectGeometry flash_sprites;   // 20
    Vec4 flash_colour;              // red, green, blue, alpha, as all its colours
    Ptr<EffectB30Fleck> flecks;     // of the flash, one for each of its sprites; owned
    EffectMaterial spark_material;  // of sparks and sparkles
    EffectGeometry spark_sprites;   // 200
    Vec4 spark_colour;
    Ptr<EffectB30Spark> sparks;      // one for each of their sprites; owned
    EffectGeometry sparkle_sprites;  // 50
    Ptr<EffectB30Sparkle> sparkles;  // one for each of their sprites, in a block with room for 20 bytes each; owned
    f32 emission_timer;              // seconds since a sparkle appeared
    u8 unknown_808[16];
    Ptr<EffectLight> light;  // follows the effect; owned
    u8 unknown_828[4];
};
static_assert(sizeof(EffectB30) == 832);

/// Growing fleck of the flash of class B30.
struct EffectB30Fleck {
    f32 age;        // 0 to 1
    f32 rise_time;  // seconds since the flash; it rises ever faster
};
static_assert(sizeof(EffectB30Fleck) == 8);

/// Ray of class B30.
struct EffectB30Ray {
    f32 phase;        // 0 to 1; at the end it gets a new angle
    f32 phase_speed;  // 1
    f32 angle;        // on the screen; radians
    f32 length;       // half of it
    Vec3 colour;      // mixed with that of the glow
};
static_assert(sizeof(EffectB30Ray) == 28);

/// Spark that class B30 throws out with its flash.
struct EffectB30Spark {
    f32 age;  // 0 to 1
    Vec3 velocity;
    f32 shrink_rate;  // size that it loses in its life; also its first size
};
static_assert(sizeof(EffectB30Spark) == 20);

/// Sparkle that falls from an effect of class B30.
struct EffectB30Sparkle {
    f32 age;          // 0 to 1, in seconds
    f32 shrink_rate;  // size that it loses in its life; also its first size
    f32 fall_speed;   // grows by 1 in a second
};
static_assert(sizeof(EffectB30Sparkle) == 12);

inline constexpr Ptr<u32> effect_b30_node_type{0x353928};
inline constexpr Ptr<u32> effect_b30_users{0x35392C};

inline constexpr Ptr<char> light_ray_texture_name{0x20C3EC};

/// Commands 1 to 4 fade the light in, hold it, fade it out with a flash, or fade it out; command 1 also attaches the
/// light and renews the rays.
inline constexpr Original<void(Ptr<EffectB30> effect, EffectCommand command, f32 value)> effect_b30_command{0x001109C0};

/// Launch handler: sends a knock-back bolt off from the effect; its strength is the fade level while fading in,
/// else 1.0.
inline constexpr Original<void(Ptr<EffectB30> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b30_launch{0x00110AB0};

/// Reset handler, run right after creation: gives the rays random angles, sets the flash and spark colours and makes
/// the effect idle.
inline constexpr Original<void(Ptr<EffectB30> effect)> effect_b30_reset{0x00110B10};

/// Runs the fade and the rays, switches the light by the visibility of the object, and ends a fade-out after the last
/// particle is gone.
inline constexpr Original<void(Ptr<EffectB30> effect)> effect_b30_update{0x00110C30};

/// Builds a B30 effect with its rays, three particle sets and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB30>(Ptr<char> name, u32 node_type, u32 size)> effect_b30_construct{0x00110EC0};

/// Creates a B30 effect, a burst of light with a glow, rays, sparkles and a flash.
inline constexpr Original<Ptr<EffectB30>(Ptr<char> name)> effect_b30_create{0x001110F0};

/// Destroy callback: destroys the light and frees rays, particles and materials.
inline constexpr Original<void(Ptr<EffectB30> effect)> effect_b30_destroy{0x00111110};

}  // namespace title
