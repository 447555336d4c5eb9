// The violet ray burst in blue, with narrow rays.
#include "title/effects/rays/blue_ray_burst.h"

#include "title/effects/rays/violet_ray_burst.h"

namespace title {

// Lends the violet burst's create and draw routines a node type, a ray width of a third and three
// colours of its own, of which the middle one is pure blue at half strength.
static Ptr<RayBurst> blue_ray_burst_create(Ptr<char> name) {
    constexpr Number ray_width{0x1FB56C, 0.33333334};
    return ray_burst_create(name, blue_ray_burst_node_type, ray_width);
}
GUEST_FUNCTION(sub_00137E40, blue_ray_burst_create);

GUEST_FUNCTION(sub_00137EB0, blue_ray_burst_draw);
void blue_ray_burst_draw(Ptr<RayBurst> effect, const Mat4& matrix, bool draw_now) {
    const f32 dim = dim_ray, bright = bright_ray;
    ray_burst_draw(effect, matrix, draw_now, {{0, dim, bright}, {0, 0, 0.5f}, {dim, dim, bright}});
}

}  // namespace title
