// Shows the dark blue cloud with its stream of particles that flies with the knock-back spell.
#pragma once

#include "guest/guest.h"
#include "title/effects/trailing_cloud.h"
#include "title/records.h"

namespace title {

struct KnockBackSpellCloud : MaterialEffect {
    TrailingCloud cloud;
};
static_assert(sizeof(KnockBackSpellCloud) == 432);

void knock_back_spell_cloud_destroy(Ptr<KnockBackSpellCloud> effect);
void knock_back_spell_cloud_draw(Ptr<KnockBackSpellCloud> effect, const Mat4& matrix, bool draw_now);

/// Scatters the cloud anew, as large as the scale says.
void knock_back_spell_cloud_scatter(Ptr<KnockBackSpellCloud> effect, f32 scale);

inline constexpr Ptr<u32> knock_back_spell_cloud_node_type{0x353970};

}  // namespace title
