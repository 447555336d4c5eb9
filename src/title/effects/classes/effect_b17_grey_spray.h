// Sprays fifty grey sprites in all directions, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B17. Sprays fifty grey sprites in all directions, once for each start.
struct EffectB17 : SpriteEffect {
    Ptr<FlyingSprite> courses;  // one for each sprite; owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB17) == 416);

inline constexpr Ptr<u32> effect_b17_node_type{0x353754};
inline constexpr Ptr<u32> effect_b17_users{0x353758};

/// Command 1 sprays the fifty sprites in new random directions at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB17> effect, EffectCommand command, f32 value)> effect_b17_command{0x00108970};

/// Builds an idle B17 effect with its fifty sprites and returns it.
inline constexpr Original<Ptr<EffectB17>(Ptr<char> name, u32 node_type, u32 size)> effect_b17_construct{0x00108B70};

/// Creates a B17 effect, a one-time spray of grey sprites in all directions.
inline constexpr Original<Ptr<EffectB17>(Ptr<char> name)> effect_b17_create{0x00108C80};

/// Draw callback: queues the effect, or when called back places the sprites by the progress and draws them.
inline constexpr Original<void(Ptr<EffectB17> effect, const Mat4& matrix, bool draw_now)> effect_b17_draw{0x00108CA0};

}  // namespace title
