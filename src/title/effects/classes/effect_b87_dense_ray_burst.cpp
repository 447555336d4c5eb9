// The burst of class B86 with narrow rays in blue.
#include "title/effects/classes/effect_b87_dense_ray_burst.h"

#include "title/effects/classes/effect_b86_ray_burst.h"

namespace title {

// The effect is an EffectB86 too; the node type and ray width passed to ray_burst_create set it
// apart as class B87.
static Ptr<EffectB86> effect_b87_create(Ptr<char> name) {
    constexpr Ptr<const f32> ray_width{0x1FB56C};
    return ray_burst_create(name, effect_b87_node_type, *ray_width);
}
GUEST_FUNCTION(sub_00137E40, effect_b87_create)

GUEST_FUNCTION(sub_00137EB0, effect_b87_draw)
void effect_b87_draw(Ptr<EffectB86> effect, const Mat4& matrix, bool draw_now) {
    constexpr Ptr<const f32> brightness{0x1FB608};
    const f32 dim = 0.3f, bright = *brightness;
    // Red and green stay at 0.3 or below in these three colours, which keeps the rays blue.
    ray_burst_draw(effect, matrix, draw_now, {{0, dim, bright}, {0, 0, 0.5f}, {dim, dim, bright}});
}

}  // namespace title
