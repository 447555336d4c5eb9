// Shows a burst of spinning bands of light that stays where it was started.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B21. Shows a burst of spinning bands of light that stays where it was started.
struct EffectB21 : PhasedEffect {
    s32 place_is_pending;  // the next draw sets place
    Mat4 place;            // in the world, where the effect stays from its first drawn frame on
    EffectMaterial large_material;
    u32 large_band_count;            // 2
    Ptr<EffectB21Band> large_bands;  // owned
    EffectMaterial small_material;   // without textures
    u32 small_band_count;            // 25
    Ptr<EffectB21Band> small_bands;  // owned
};
static_assert(sizeof(EffectB21) == 560);

/// Turning band of class B21.
struct EffectB21Band {
    f32 angle;   // at which it begins; radians
    f32 length;  // angle that it covers; radians
    f32 radius;
    f32 half_height;
    f32 start_height;  // of its middle where it begins
    f32 end_height;    // of its middle after ten segments; a small band has only four
    f32 turn_speed;    // either way
};
static_assert(sizeof(EffectB21Band) == 28);

inline constexpr Ptr<u32> effect_b21_node_type{0x3538E0};
inline constexpr Ptr<u32> effect_b21_users{0x3538E4};

inline constexpr Ptr<const f32> large_band_least_radius{0x1FB5E4};  // least radius of the large bands of B21

/// Command 1 starts a new burst of bands with new random sizes and turns; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB21> effect, EffectCommand command, f32 value)> effect_b21_command{0x0010B4D0};

/// Runs the progress, turns and sinks the large bands, turns and widens the small ones, and ends the run.
inline constexpr Original<void(Ptr<EffectB21> effect)> effect_b21_update{0x0010B720};

/// Builds an idle B21 effect with two large and twenty-five small bands and returns it.
inline constexpr Original<Ptr<EffectB21>(Ptr<char> name, u32 node_type, u32 size)> effect_b21_construct{0x0010B8B0};

/// Creates a B21 effect, a burst of spinning bands that stays where it was started.
inline constexpr Original<Ptr<EffectB21>(Ptr<char> name)> effect_b21_create{0x0010B960};

/// Destroy callback: frees both groups of bands and their materials.
inline constexpr Original<void(Ptr<EffectB21> effect)> effect_b21_destroy{0x0010B980};

/// Draw callback: queues the effect, or when called back takes the place of a new run and draws all bands.
inline constexpr Original<void(Ptr<EffectB21> effect, const Mat4& matrix, bool draw_now)> effect_b21_draw{0x0010B9C0};

}  // namespace title
