// Shows a ring of upright curtains of light that pulse, in the size that the level gives.
#pragma once

#include "guest/guest.h"
#include "title/effects/edge_rays.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct LightCurtains : MaterialEffect {
    RayPulses pulses;  // of the curtains
    f32 height_scale;
    f32 radius_scale;
    u8 unknown_468[12];
};
static_assert(sizeof(LightCurtains) == 480);

void light_curtains_draw(Ptr<LightCurtains> effect, const Mat4& matrix, bool draw_now);

/// Scatters the curtains that all effects of the class have in common.
void light_curtains_prepare();

/// Set how wide the ring is, and how high its curtains are. Objects of a level have properties for both.
void light_curtains_set_radius_scale(Ptr<LightCurtains> effect, f32 scale);
void light_curtains_set_height_scale(Ptr<LightCurtains> effect, f32 scale);

inline constexpr Ptr<u32> light_curtains_node_type{0x354308};

inline constexpr Number curtain_radius_share{0x2060B4, 0.65};  // of radius_scale that counts outside level 29

}  // namespace title
