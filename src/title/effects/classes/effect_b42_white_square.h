// Shows one white textured square that always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B42. Shows one white textured square that always faces the camera.
struct EffectB42 : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(EffectB42) == 384);

inline constexpr Ptr<u32> effect_b42_node_type{0x353988};
inline constexpr Ptr<u32> effect_b42_users{0x35398C};

inline constexpr Ptr<char> facing_square_texture_name{0x20C574};

/// Moves the fade clock, which only the state query shows, and makes a stopped effect idle at its end.
inline constexpr Original<void(Ptr<EffectB42> effect)> effect_b42_update{0x00119020};

/// Builds a B42 effect with its material and returns it; it shows without any command.
inline constexpr Original<Ptr<EffectB42>(Ptr<char> name, u32 node_type, u32 size)> effect_b42_construct{0x001190B0};

/// Creates a B42 effect, a white textured square that always faces the camera.
inline constexpr Original<Ptr<EffectB42>(Ptr<char> name)> effect_b42_create{0x00119110};

/// Draw callback: queues the effect, or when called back draws the square in every state.
inline constexpr Original<void(Ptr<EffectB42> effect, const Mat4& matrix, bool draw_now)> effect_b42_draw{0x00119150};

}  // namespace title
