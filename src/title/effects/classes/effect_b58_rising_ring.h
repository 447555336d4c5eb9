// Lets 150 sprites rise on a ring and fade towards the top.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B58. Lets 150 sprites rise on a ring and fade towards the top.
struct EffectB58 : SpriteEffect {};
static_assert(sizeof(EffectB58) == 400);

inline constexpr Ptr<u32> effect_b58_node_type{0x354518};
inline constexpr Ptr<u32> effect_b58_users{0x35451C};

/// Builds an idle B58 effect with its 150 sprites on the ring and returns it.
inline constexpr Original<Ptr<EffectB58>(Ptr<char> name, u32 node_type, u32 size)> effect_b58_construct{0x00123740};

/// Creates a B58 effect, a ring of 150 sprites that rise and fade towards the top.
inline constexpr Original<Ptr<EffectB58>(Ptr<char> name)> effect_b58_create{0x001238D0};

/// Draw callback: queues the effect, or when called back lets the sprites rise and draws them.
inline constexpr Original<void(Ptr<EffectB58> effect, const Mat4& matrix, bool draw_now)> effect_b58_draw{0x00123920};

}  // namespace title
