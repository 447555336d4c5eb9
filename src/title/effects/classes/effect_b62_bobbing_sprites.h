// Lets ten sprites fly out of a place and bob up and down until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B62. Lets ten sprites fly out of a place and bob up and down until the effect is stopped.
struct EffectB62 : SpriteEffect {
    Ptr<Vec3> goals;      // to which the sprites fly, from the place of the effect; owned
    Ptr<f32> speeds;      // of the sprites, 1 to 2; owned
    Ptr<f32> bob_phases;  // of the sprites, 0 to 1; below 0 until the sprite has arrived; owned
    u8 unknown_412[4];
};
static_assert(sizeof(EffectB62) == 416);

inline constexpr Ptr<u32> effect_b62_node_type{0x354538};
inline constexpr Ptr<u32> effect_b62_users{0x35453C};

inline constexpr Ptr<char> bobbing_sprite_texture_name{0x20C670};

/// Command 1 lets the sprites fly out at the given rate, command 4 lets them fade out at a scaled rate.
inline constexpr Original<void(Ptr<EffectB62> effect, EffectCommand command, f32 value)> effect_b62_command{0x001254D0};

/// Lets the progress rise to 1.0 and makes a stopped effect idle at its end.
inline constexpr Original<void(Ptr<EffectB62> effect)> effect_b62_update{0x00125570};

/// Builds an idle B62 effect with ten sprites, their random goals and speeds, and returns it.
inline constexpr Original<Ptr<EffectB62>(Ptr<char> name, u32 node_type, u32 size)> effect_b62_construct{0x00125600};

/// Creates a B62 effect, ten sprites that fly out of a place and then bob up and down.
inline constexpr Original<Ptr<EffectB62>(Ptr<char> name)> effect_b62_create{0x00125750};

/// Destroy callback: frees the sprites, their three arrays and the material.
inline constexpr Original<void(Ptr<EffectB62> effect)> effect_b62_destroy{0x00125770};

/// Draw callback: queues the effect, or when called back moves or fades the sprites and draws them.
inline constexpr Original<void(Ptr<EffectB62> effect, const Mat4& matrix, bool draw_now)> effect_b62_draw{0x001257C0};

}  // namespace title
