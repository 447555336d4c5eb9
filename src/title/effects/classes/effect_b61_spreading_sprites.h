// Lets fifty sprites fly out of a place, spread and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B61. Lets fifty sprites fly out of a place, spread and fade.
struct EffectB61 : SpriteEffect {
    Ptr<Vec3> goals;  // to which the sprites fly, from the place of the effect; owned
    Ptr<f32> speeds;  // of the sprites, 1 to 2; owned
    u8 unknown_408[8];
};
static_assert(sizeof(EffectB61) == 416);

inline constexpr Ptr<u32> effect_b61_node_type{0x354530};
inline constexpr Ptr<u32> effect_b61_users{0x354534};

/// Command 1 starts the burst at the given rate, command 4 goes straight to its fading phase at a scaled rate.
inline constexpr Original<void(Ptr<EffectB61> effect, EffectCommand command, f32 value)> effect_b61_command{0x00124E80};

/// Runs the burst and then its fading phase, and makes the effect idle after both.
inline constexpr Original<void(Ptr<EffectB61> effect)> effect_b61_update{0x00124EF0};

/// Builds an idle B61 effect with fifty sprites, their random goals and speeds, and returns it.
inline constexpr Original<Ptr<EffectB61>(Ptr<char> name, u32 node_type, u32 size)> effect_b61_construct{0x00124FB0};

/// Creates a B61 effect, a burst of fifty sprites that fly out, spread and fade.
inline constexpr Original<Ptr<EffectB61>(Ptr<char> name)> effect_b61_create{0x001250E0};

/// Destroy callback: frees the sprites, their goals and speeds and the material.
inline constexpr Original<void(Ptr<EffectB61> effect)> effect_b61_destroy{0x00125100};

/// Draw callback: queues the effect, or when called back places the sprites by the progress and draws them.
inline constexpr Original<void(Ptr<EffectB61> effect, const Mat4& matrix, bool draw_now)> effect_b61_draw{0x00125140};

}  // namespace title
