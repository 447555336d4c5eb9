// Lets two round walls of light rise and then fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B60. Lets two round walls of light rise and then fade.
struct EffectB60 : MaterialEffect {
    f32 scroll;  // of the texture, 0 to 1
};
static_assert(sizeof(EffectB60) == 384);

inline constexpr Ptr<u32> effect_b60_node_type{0x354528};
inline constexpr Ptr<u32> effect_b60_users{0x35452C};

/// Height of the lower edge of both walls, from the place of the effect.
inline constexpr Ptr<const f32> light_wall_bottom{0x205B6C};

/// Also the least outward speed of the sprites of class B40 and the radius of the rings of class B75.
inline constexpr Ptr<const f32> second_light_wall_radius{0x207C34};

/// Runs the rise and then the fade, and makes the effect idle after both.
inline constexpr Original<void(Ptr<EffectB60> effect)> effect_b60_update{0x00124470};

/// Builds an idle B60 effect with its material and returns it.
inline constexpr Original<Ptr<EffectB60>(Ptr<char> name, u32 node_type, u32 size)> effect_b60_construct{0x00124530};

/// Creates a B60 effect, two round walls of light that rise and then fade.
inline constexpr Original<Ptr<EffectB60>(Ptr<char> name)> effect_b60_create{0x001245B0};

/// Draw callback: queues the effect, or when called back scrolls the texture and draws both walls.
inline constexpr Original<void(Ptr<EffectB60> effect, const Mat4& matrix, bool draw_now)> effect_b60_draw{0x001245D0};

}  // namespace title
