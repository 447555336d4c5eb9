// The burst of class B86 with narrow rays in blue.
#include "title/effects/classes/effect_b87_dense_ray_burst.h"

#include "title/effects/classes/effect_b86_ray_burst.h"
#include "title/system/shared_values.h"

namespace title {

static Ptr<EffectB86> effect_b87_create(Ptr<char> name) {
    return ray_burst_create(name, effect_b87_node_type, *shared_number_1FB56C);
}
GUEST_FUNCTION(sub_00137E40, effect_b87_create)

GUEST_FUNCTION(sub_00137EB0, effect_b87_draw)
void effect_b87_draw(Ptr<EffectB86> effect, const Mat4& matrix, bool draw_now) {
    const f32 dim = *shared_number_1FB5FC, bright = *shared_number_1FB608;
    ray_burst_draw(effect, matrix, draw_now, {{0, dim, bright}, {0, 0, 0.5f}, {dim, dim, bright}});
}

}  // namespace title
