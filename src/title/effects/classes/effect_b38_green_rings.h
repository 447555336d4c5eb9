// Shows spinning green rings that stay where they were started, widen and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/turning_arcs.h"
#include "title/records.h"

namespace title {

struct EffectB38 : AnchoredArcsEffect {};
static_assert(sizeof(EffectB38) == 416);

inline constexpr Ptr<u32> effect_b38_node_type{0x353968};
inline constexpr Ptr<u32> effect_b38_users{0x35396C};

void effect_b38_draw(Ptr<EffectB38> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
