// Shows a burst of spinning bands of light that stays where it was started.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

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

inline constexpr Ptr<u32> effect_b21_node_type{0x3538E0};
inline constexpr Ptr<u32> effect_b21_users{0x3538E4};

void effect_b21_destroy(Ptr<EffectB21> effect);
void effect_b21_draw(Ptr<EffectB21> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
