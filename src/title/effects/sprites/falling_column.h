// Lets yellowish sprites fall through a standing column.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct FallingColumn : SpriteEffect {};
static_assert(sizeof(FallingColumn) == 400);

inline constexpr Ptr<u32> falling_column_node_type{0x353998};
inline constexpr Ptr<u32> falling_column_users{0x35399C};

/// Height below which a sprite begins again 40 higher up.
inline constexpr Ptr<const f32> falling_column_bottom{0x2061B0};

inline constexpr Ptr<char> falling_sprite_texture_name{0x20C5C8};

void falling_column_draw(Ptr<FallingColumn> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
