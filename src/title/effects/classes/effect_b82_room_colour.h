// Lights the rooms of a level in a colour that scripts can change gently.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB82 : PhasedEffect {
    Ptr<EffectLight> light;  // owned
    Vec3 old_colour;         // of the preset that is left
    u8 unknown_300[4];
    s32 preset;           // row of light_presets
    f32 change_progress;  // 0 when a preset is selected, 1 when it is reached
    u8 unknown_312[8];
};
static_assert(sizeof(EffectB82) == 320);

inline constexpr Ptr<u32> effect_b82_node_type{0x354920};
inline constexpr Ptr<u32> effect_b82_users{0x354924};

/// Of the lights of the classes B82, B86 and B87 at full strength.
inline constexpr Ptr<const f32> soft_effect_light_reach{0x20C70C};

void effect_b82_destroy(Ptr<EffectB82> effect);

/// Starts the change of the light to another preset colour. Unknown presets and other effects are left alone.
void effect_b82_select_preset(Ptr<EffectB82> effect, s32 preset);

/// Draws nothing, but lets the light change.
void effect_b82_draw(Ptr<EffectB82> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
