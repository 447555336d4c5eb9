// Lets yellowish sprites fall through a standing column.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct FallingColumn : SpriteEffect {};
static_assert(sizeof(FallingColumn) == 400);

void falling_column_draw(Ptr<FallingColumn> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> falling_column_node_type{0x353998};

}  // namespace title
