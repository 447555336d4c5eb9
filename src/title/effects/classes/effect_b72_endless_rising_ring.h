// Lets sprites rise on a ring, fade towards the top and begin again below.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B72. Lets sprites rise on a ring, fade towards the top and begin again below.
struct EffectB72 : SpriteEffect {};
static_assert(sizeof(EffectB72) == 400);

inline constexpr Ptr<u32> effect_b72_node_type{0x3545A0};
inline constexpr Ptr<u32> effect_b72_users{0x3545A4};

inline constexpr Ptr<const f32> warm_sprite_green{0x20C73C};  // 0 to 255

/// Builds an idle B72 effect with its 75 sprites on a ring and returns it.
inline constexpr Original<Ptr<EffectB72>(Ptr<char> name, u32 node_type, u32 size)> effect_b72_construct{0x0012CC30};

/// Creates a B72 effect, a ring of sprites that rise again and again.
inline constexpr Original<Ptr<EffectB72>(Ptr<char> name)> effect_b72_create{0x0012CDC0};

/// Draw callback: queues the effect, or when called back lets the sprites rise and draws them.
inline constexpr Original<void(Ptr<EffectB72> effect, const Mat4& matrix, bool draw_now)> effect_b72_draw{0x0012CDE0};

}  // namespace title
