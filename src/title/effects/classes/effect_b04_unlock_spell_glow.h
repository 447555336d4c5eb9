// Shows a glow with drifting sparks and a light, from which the unlock spell flies off.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Sparks that drift and spin, with the sprites that show them; B05 uses it too.
struct DriftingSparks : EffectGeometry {
    Ptr<DriftMotion> motions;  // one for each sprite; owned
    f32 emission_timer;        // seconds since a spark appeared
};
static_assert(sizeof(DriftingSparks) == 28);

/// Motion of a drifting spark; B05 uses it too.
struct DriftMotion {
    Vec3 direction;   // each part -1 to 1
    f32 age;          // seconds; the spark is gone after one
    f32 spin_speed;   // turns in a second
    f32 spin;         // 0 to 1 turn
    f32 rise_factor;  // of its vertical motion: 1, or -1 in a mirror; class B05 has no use for it
};
static_assert(sizeof(DriftMotion) == 28);

/// Effect of class B04. Shows a glow with drifting sparks and a light, from which the unlock spell flies off.
struct EffectB04 : PhasedEffect {
    EffectSprite glow;  // drawn twice, in two sizes
    EffectMaterial spark_material;
    DriftingSparks sparks;           // 30
    DriftingSparks mirrored_sparks;  // 30; moved and drawn instead of the others while is_mirrored is set
    Ptr<EffectLight> light;          // owned
    u8 unknown_556[4];
};
static_assert(sizeof(EffectB04) == 560);

inline constexpr Ptr<u32> effect_b04_node_type{0x3526A0};
inline constexpr Ptr<u32> effect_b04_users{0x3526A4};

inline constexpr Ptr<const f32> spark_glow_blue{0x20C1CC};
inline constexpr Ptr<const f32> spark_glow_green{0x20C1D0};  // its red is shared_number_1FB56C

inline constexpr Ptr<char> spark_texture_name{0x20C1B8};  // also of class B05

/// Commands 1 to 4 let the glow rise, hold, end with its light cut, or end with its light fading; each also switches
/// the light by the object's visibility.
inline constexpr Original<void(Ptr<EffectB04> effect, EffectCommand command, f32 value)> effect_b04_command{0x000FF560};

/// Launch handler: lets the unlock spell's bolt fly from this effect; the strength is its progress.
inline constexpr Original<void(Ptr<EffectB04> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b04_launch{0x000FF640};

/// Runs the phase and, after an ending phase, waits for the last sprite before it detaches the light and goes idle.
inline constexpr Original<void(Ptr<EffectB04> effect)> effect_b04_update{0x000FF6A0};

/// Builds a B04 effect with two sprite sets and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB04>(Ptr<char> name, u32 node_type, u32 size)> effect_b04_construct{0x000FF7D0};

/// Creates a B04 effect, a glow with drifting sparks and a light.
inline constexpr Original<Ptr<EffectB04>(Ptr<char> name)> effect_b04_create{0x000FF980};

/// Destroy callback: destroys the light and frees materials, sprites and their motion records.
inline constexpr Original<void(Ptr<EffectB04> effect)> effect_b04_destroy{0x000FF9A0};

/// Draw callback: queues the effect, or when called back makes, moves and draws the sprites and refreshes light and
/// glow.
inline constexpr Original<void(Ptr<EffectB04> effect, const Mat4& matrix, bool draw_now)> effect_b04_draw{0x000FFA20};

}  // namespace title
