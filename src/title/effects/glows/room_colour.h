// Lights the rooms of a level in a colour that scripts can change gently.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct RoomColour : PhasedEffect {
    Ptr<EffectLight> light;  // owned
    Vec3 old_colour;         // of the preset that is left
    u8 unknown_300[4];
    s32 preset;           // row of light_presets
    f32 change_progress;  // 0 when a preset is selected, 1 when it is reached
    u8 unknown_312[8];
};
static_assert(sizeof(RoomColour) == 320);

void room_colour_destroy(Ptr<RoomColour> effect);

/// Starts the change of the light to another preset colour. Unknown presets and other effects are left alone.
void room_colour_select_preset(Ptr<RoomColour> effect, s32 preset);

/// Draws nothing, but lets the light change.
void room_colour_draw(Ptr<RoomColour> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> room_colour_node_type{0x354920};

/// Of the lights of room colour, the violet ray burst and the blue ray burst at full strength.
inline constexpr Number soft_effect_light_reach{0x20C70C, 300};

}  // namespace title
