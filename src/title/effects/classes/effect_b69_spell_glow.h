// A glow with a wavering star, sparks and a light, from which a spell can be fired.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B69. Runs a glow with sparks and a light from which a spell can be fired.
struct EffectB69 : PhasedEffect {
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
static_assert(sizeof(EffectB69) == 672);

inline constexpr Ptr<u32> effect_b69_node_type{0x354588};
inline constexpr Ptr<u32> effect_b69_users{0x35458C};

/// Radians along the whole rim of the star; the first wave has waver_frequency_1.
inline constexpr Ptr<const f32> star_wave_frequency_2{0x20C730};

inline constexpr Ptr<const f32> star_wave_frequency_3{0x20C734};  // radians along the whole rim of the star

inline constexpr Ptr<char> star_texture_name{0x20C714};

/// Command 1 fades the effect in with its light; 3, only after 1, and 4 fade it out.
inline constexpr Original<void(Ptr<EffectB69> effect, EffectCommand command, f32 value)> effect_b69_command{0x0012AC30};

/// Launch handler: fires a prepared spell effect from this one, with its present strength while it fades in and at full
/// strength after command 3.
inline constexpr Original<void(Ptr<EffectB69> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b69_launch{0x0012AD30};

/// Runs fade and phases, switches the light by visibility and ends a stopped effect once its last sprite is gone.
inline constexpr Original<void(Ptr<EffectB69> effect)> effect_b69_update{0x0012ADB0};

/// Builds a B69 effect with its sprites and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB69>(Ptr<char> name, u32 node_type, u32 size)> effect_b69_construct{0x0012B010};

/// Creates a B69 effect, a glow with a wavering star, falling sparks and a light.
inline constexpr Original<Ptr<EffectB69>(Ptr<char> name)> effect_b69_create{0x0012B1C0};

/// Destroy callback: destroys the light and frees sprites, motion records and materials.
inline constexpr Original<void(Ptr<EffectB69> effect)> effect_b69_destroy{0x0012B1E0};

/// Draw callback: queues the effect, or when called back moves the sparks, refreshes the light and draws star, sparks
/// and glow.
inline constexpr Original<void(Ptr<EffectB69> effect, const Mat4& matrix, bool draw_now)> effect_b69_draw{0x0012B250};

}  // namespace title
