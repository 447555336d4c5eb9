// Shows a burst of spinning bands of light that stays where it was started.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct SpinningBand {
    f32 angle;   // at which it begins; radians
    f32 length;  // angle that it covers; radians
    f32 radius;
    f32 half_height;
    f32 start_height;  // of its middle where it begins
    f32 end_height;    // of its middle after ten segments; a small band has only four
    f32 turn_speed;    // either way
};
static_assert(sizeof(SpinningBand) == 28);

struct SpinningBands : PhasedEffect {
    s32 place_is_pending;  // the next draw sets place
    Mat4 place;            // in the world, where the effect stays from its first drawn frame on
    EffectMaterial large_material;
    u32 large_band_count;           // 2
    Ptr<SpinningBand> large_bands;  // owned
    EffectMaterial small_material;  // without textures
    u32 small_band_count;           // 25
    Ptr<SpinningBand> small_bands;  // owned
};
static_assert(sizeof(SpinningBands) == 560);

void spinning_bands_destroy(Ptr<SpinningBands> effect);
void spinning_bands_draw(Ptr<SpinningBands> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> spinning_bands_node_type{0x3538E0};

}  // namespace title
