// Throws fifty fading sprites apart, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B77. Throws fifty fading sprites apart, once for each start.
struct EffectB77 : SpriteEffect {
    Ptr<FlyingSprite> courses;  // one for each sprite; owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB77) == 416);

inline constexpr Ptr<u32> effect_b77_node_type{0x3548F8};
inline constexpr Ptr<u32> effect_b77_users{0x3548FC};

/// Command handler: 1 starts a new burst that runs at the given rate; others do nothing.
inline constexpr Original<void(Ptr<EffectB77> effect, EffectCommand command, f32 value)> effect_b77_command{0x00130930};

/// Update callback: moves the burst on and ends it.
inline constexpr Original<void(Ptr<EffectB77> effect)> effect_b77_update{0x00130B30};

/// Builds an idle effect with fifty sprites and returns it.
inline constexpr Original<Ptr<EffectB77>(Ptr<char> name, u32 node_type, u32 size)> effect_b77_construct{0x00130B90};

/// Create routine of the effect name table: builds and returns a B77 effect.
inline constexpr Original<Ptr<EffectB77>(Ptr<char> name)> effect_b77_create{0x00130CA0};

/// Draw callback: queues the effect, or when called back draws the sprites further out and fainter as the burst runs.
inline constexpr Original<void(Ptr<EffectB77> effect, const Mat4& matrix, bool draw_now)> effect_b77_draw{0x00130D00};

}  // namespace title
