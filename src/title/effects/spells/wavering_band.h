// A wavering band that ties a caster to his target, with its two flickering lights.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

struct WaveringBand : PhasedEffect {
    Ptr<ActorRecord> target;  // to which the band leads; null: none
    EffectMaterial band_material;
    f32 scroll;                   // of the band, 0 to 1
    Ptr<EffectLight> room_light;  // shines on all rooms; owned
    Ptr<EffectLight> hero_light;  // shines on the hero and his companions; owned
    EffectMaterial glow_material;
    u8 unknown_492[4];
};
static_assert(sizeof(WaveringBand) == 496);

void wavering_band_destroy(Ptr<WaveringBand> effect);

/// Draws the band to the target, and the glows on the characters of the duel.
void wavering_band_draw(Ptr<WaveringBand> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> wavering_band_node_type{0x354900};

inline constexpr Text wavering_band_texture_name{0x20C744, "wavering band.tga"};
inline constexpr Text band_node_name{0x20C838, "hand"};  // to which it leads on a target that is not the hero

}  // namespace title
