// Lights the rooms of a level in a colour that scripts can change gently.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

/// Effect of class B82. Lights the rooms of a level in a colour that scripts can change gently.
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

/// 5 entries; red, green and blue of class B82; the number of rows is not known, there are nine at most.
inline constexpr Ptr<const Vec4> light_presets{0x21B070};

/// Command handler: 1 attaches the light to every room and lets it grow at the given rate; others do nothing.
inline constexpr Original<void(Ptr<EffectB82> effect, EffectCommand command, f32 value)> effect_b82_command{0x00134C80};

/// Update callback: shows the light while the effect shows and moves its fade on.
inline constexpr Original<void(Ptr<EffectB82> effect)> effect_b82_update{0x00134CE0};

/// Builds an idle effect with a light in the first preset colour and returns it.
inline constexpr Original<Ptr<EffectB82>(Ptr<char> name, u32 node_type, u32 size)> effect_b82_construct{0x00134DC0};

/// Create routine of the effect name table: builds and returns a B82 effect.
inline constexpr Original<Ptr<EffectB82>(Ptr<char> name)> effect_b82_create{0x00134F30};

/// Destroy callback: frees the light.
inline constexpr Original<void(Ptr<EffectB82> effect)> effect_b82_destroy{0x00134F50};

/// Starts the change of the light to another preset colour.
inline constexpr Original<void(Ptr<EffectB82> effect, s32 preset)> effect_b82_select_preset{0x00134F80};

/// Draw callback: queues the effect, or when called back gives the light its blended colour and strength; draws
/// nothing.
inline constexpr Original<void(Ptr<EffectB82> effect, const Mat4& matrix, bool draw_now)> effect_b82_draw{0x00134FD0};

}  // namespace title
