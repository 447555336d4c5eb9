// Beams of light in the colour of the level, with rings, rising particles and a light.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Runs beams of light in the colour of the level, with a light and up to two further effects.
struct LightBeams : PhasedEffect {
    u32 takes_new_centre;  // the next draw takes its place as the centre
    Vec3 ring_centre;      // of bands and particles, in the world
    EffectMaterial band_material;
    s32 band_count;       // 20
    Ptr<BeamBand> bands;  // owned
    EffectMaterial particle_material;
    EffectGeometry sprites;               // of the rising particles, above and below the centre
    f32 emission_timer;                   // seconds since a particle appeared
    Ptr<EffectObject> driven_effects[2];  // of the level, which start and stop with it; null: none
    u8 unknown_532[16];
    Ptr<EffectLight> light;  // owned
    s32 light_is_attached;   // it shines on all rooms
    u8 unknown_556[4];
};
static_assert(sizeof(LightBeams) == 560);

/// Band that turns around the beams.
struct BeamBand {
    f32 angle;   // at which it begins; radians
    f32 length;  // angle that it covers; radians
    f32 radius;
    f32 half_height;  // of the band itself
    f32 height;       // of its middle line; both are assumed
    f32 turn_speed;
    Vec4 colour;  // red, green, blue, alpha
};
static_assert(sizeof(BeamBand) == 40);

void light_beams_destroy(Ptr<LightBeams> effect);

/// Also moves bands and particles.
void light_beams_draw(Ptr<LightBeams> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> light_beams_node_type{0x35455C};

}  // namespace title
