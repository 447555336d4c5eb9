// Lets yellowish sprites fall through a standing column.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB44 : SpriteEffect {};
static_assert(sizeof(EffectB44) == 400);

inline constexpr Ptr<u32> effect_b44_node_type{0x353998};
inline constexpr Ptr<u32> effect_b44_users{0x35399C};

/// Height below which a sprite begins again 40 higher up.
inline constexpr Ptr<const f32> falling_column_bottom{0x2061B0};

inline constexpr Ptr<char> falling_sprite_texture_name{0x20C5C8};

void effect_b44_draw(Ptr<EffectB44> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
