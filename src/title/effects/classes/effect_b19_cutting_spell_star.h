// Runs the star of rays with its light, falling points and child effect from which the cutting spell is cast.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Points that fall and shrink, with the sprites that show them.
struct FallingPoints : EffectGeometry {
    Ptr<FallMotion> motions;  // one for each sprite; owned
    f32 emission_timer;       // seconds since a point appeared
};
static_assert(sizeof(FallingPoints) == 28);

/// Effect of class B19. Runs the star of rays with its light, falling points and child effect from which the cutting
/// spell is cast.
struct EffectB19 : PhasedEffect {
    u32 target;  // address of the object it is tied to; 0: none, 1: its other look
    EffectSprite glow;
    EffectMaterial ray_material;  // without textures
    u32 ray_count;                // 30
    Ptr<EffectRay> rays;          // owned
    Vec4 low_colour;              // red, green, blue, alpha; light and rays get colours between it and high_colour
    Vec4 high_colour;
    EffectMaterial dark_ray_material;  // without textures
    f32 dark_ray_scale;                // factor of the length of dark rays
    Ptr<EffectObject> linked_effect;   // started by command 3; null: none
    EffectMaterial point_material;
    Vec4 point_colour;              // red, green, blue, alpha
    FallingPoints points;           // 50
    FallingPoints mirrored_points;  // 50; moved and drawn instead of the others while is_mirrored is set
    /// Second effect, drawn at the same place; null where the level hides its class; owned.
    Ptr<EffectObject> child;
    Ptr<EffectLight> light;  // owned
    u8 unknown_820[12];
};
static_assert(sizeof(EffectB19) == 832);

/// Ray of the star of class B19.
struct EffectRay {
    s32 is_pulsing;  // 0: waits until the progress of the effect passes start
    f32 phase;       // 0 to 1; at the end it gets new values
    f32 phase_speed;
    f32 angle;       // on the screen; radians
    f32 half_width;  // an angle, by which the ray also turns in each frame drawn; radians
    f32 length;
    Vec3 colour_mix;  // red, green, blue; 0: low_colour, 1: high_colour of the effect
    f32 start;        // 0 to 1
};
static_assert(sizeof(EffectRay) == 40);

/// Motion of a falling point of class B19.
struct FallMotion {
    f32 age;          // 0 to 1
    f32 size;         // at the start
    f32 fall_time;    // seconds
    f32 fall_factor;  // of its fall: 1, or -1 in a mirror
};
static_assert(sizeof(FallMotion) == 16);

inline constexpr Ptr<u32> effect_b19_node_type{0x353764};
inline constexpr Ptr<u32> effect_b19_users{0x353768};

inline constexpr Ptr<const f32> star_ray_speed{0x20C2E4};  // least phase_speed of a ray
inline constexpr Ptr<const f32> star_ray_speed_spread{0x20C2E8};

/// Gives a ray new random values: mode 0 makes it run at once, mode 1 makes it wait for the effect's progress.
inline constexpr Original<void(Ptr<EffectRay> ray, s32 mode, f32 phase)> effect_b19_seed_ray{0x00109320};

/// Commands 1 to 4 let the effect grow, hold, fade while it starts its linked effect, or fade; command 1 also attaches
/// the light and seeds all rays.
inline constexpr Original<void(Ptr<EffectB19> effect, EffectCommand command, f32 value)> effect_b19_command{0x001093C0};

/// Makes the effect idle and clears the lives and the timer of its ordinary point set.
inline constexpr Original<void(Ptr<EffectB19> effect)> effect_b19_reset{0x001095A0};

/// Launch handler: casts the cutting spell from a running effect, and restarts the child effect in every state.
inline constexpr Original<void(Ptr<EffectB19> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b19_launch{0x001095F0};

/// Runs the phase and the rays, switches the light by the object's visibility and ends a fade after the last point is
/// gone.
inline constexpr Original<void(Ptr<EffectB19> effect)> effect_b19_update{0x00109660};

/// Builds a B19 effect with its rays, two point sets, light and child effect, and returns it.
inline constexpr Original<Ptr<EffectB19>(Ptr<char> name, u32 node_type, u32 size)> effect_b19_construct{0x00109930};

/// Creates a B19 effect, a flickering star of rays with falling points, a light and a child effect.
inline constexpr Original<Ptr<EffectB19>(Ptr<char> name)> effect_b19_create{0x00109BF0};

/// Destroy callback: destroys child effect and light and frees rays, points and materials.
inline constexpr Original<void(Ptr<EffectB19> effect)> effect_b19_destroy{0x00109C10};

/// Aims the effect at an object (its address), or stores 0 for no target or 1 for its other look, and returns the
/// value.
inline constexpr Original<u32(Ptr<EffectObject> effect, u32 target)> effect_b19_set_target{0x0010A8F0};

/// Chains a second effect, which starts whenever this one gets command 3, and returns it; 0 ends the chain.
inline constexpr Original<Ptr<EffectObject>(Ptr<EffectB19> effect, Ptr<EffectObject> linked)>
    effect_b19_set_linked_effect{0x0010A900};

}  // namespace title
