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

inline constexpr Ptr<Vec3> curtain_second_feet{0x3539A8};  // 50 entries; on the ground, at the other end of the curtain

/// 50 entries; of the highest curtain, above curtain_first_feet.
inline constexpr Ptr<Vec3> curtain_first_tops{0x353C00};

/// 50 entries; on the ground, where a curtain begins; shared by all such effects, as all tables of curtains.
inline constexpr Ptr<Vec3> curtain_first_feet{0x353E58};

/// 50 entries; of the highest curtain, above curtain_second_feet.
inline constexpr Ptr<Vec3> curtain_second_tops{0x3540B0};

inline constexpr Ptr<u32> light_curtains_node_type{0x354308};
inline constexpr Ptr<f32> curtain_colour_mixes{0x354310};  // 50 entries; 0: the first of curtain_colours, 1: the second

/// 50 entries; which of the ten phases of an effect moves each curtain.
inline constexpr Ptr<s32> curtain_pulses{0x3543D8};

inline constexpr Ptr<u32> light_curtains_users{0x3544A0};

inline constexpr Ptr<const f32> curtain_radius_share{0x2060B4};  // of radius_scale that counts outside level 29

/// 2 entries; red, green, blue, 0 to 255; a curtain has a colour between the two.
inline constexpr Ptr<const Vec3> curtain_colours{0x21AFE4};

inline constexpr Ptr<char> curtain_texture_name{0x20C5F4};

void light_curtains_draw(Ptr<LightCurtains> effect, const Mat4& matrix, bool draw_now);

/// Scatters the curtains that all effects of the class have in common.
void light_curtains_prepare();

/// Set how wide the ring is, and how high its curtains are. Objects of a level have properties for both.
void light_curtains_set_radius_scale(Ptr<LightCurtains> effect, f32 scale);
void light_curtains_set_height_scale(Ptr<LightCurtains> effect, f32 scale);

}  // namespace title
