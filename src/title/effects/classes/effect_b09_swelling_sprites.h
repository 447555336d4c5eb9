// Lets ten sprites swell up and vanish inside a small ball.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B09. Lets ten sprites swell up and vanish inside a small ball.
struct EffectB09 : SpriteEffect {
    Ptr<f32> clocks;  // one for each sprite, which swells and shrinks while its clock runs from 0 to 1; owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB09) == 416);

inline constexpr Ptr<u32> effect_b09_node_type{0x3526C8};
inline constexpr Ptr<u32> effect_b09_users{0x3526CC};

inline constexpr Ptr<char> swelling_sprite_texture_name{0x20C208};  // also of class B58

/// Command 1 scatters the ten sprites anew and starts them at the given rate, command 4 lets the run end.
inline constexpr Original<void(Ptr<EffectB09> effect, EffectCommand command, f32 value)> effect_b09_command{0x00102BE0};

/// Advances the sprites' clocks and makes a stopped effect idle when its time is up.
inline constexpr Original<void(Ptr<EffectB09> effect)> effect_b09_update{0x00102D60};

/// Builds an idle B09 effect with its ten sprites and returns it.
inline constexpr Original<Ptr<EffectB09>(Ptr<char> name, u32 node_type, u32 size)> effect_b09_construct{0x00102E30};

/// Creates a B09 effect, ten sprites in a ball that swell and shrink once.
inline constexpr Original<Ptr<EffectB09>(Ptr<char> name)> effect_b09_create{0x00102EC0};

/// Draw callback: queues the effect, or when called back sizes the sprites by their clocks and draws them.
inline constexpr Original<void(Ptr<EffectB09> effect, const Mat4& matrix, bool draw_now)> effect_b09_draw{0x00102EE0};

}  // namespace title
