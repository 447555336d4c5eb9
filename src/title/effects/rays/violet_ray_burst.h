// Shows a burst of pulsing coloured rays with a light and a second effect.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_shapes.h"
#include "title/records.h"

namespace title {

/// The violet and the blue burst, which differ in their rays.
struct RayBurst : MaterialEffect {
    u32 ray_count;
    Ptr<PulsingRay> rays;     // owned
    Ptr<EffectLight> light;   // owned
    Ptr<EffectObject> child;  // second effect, drawn at the same place; null where the level hides its class; owned
    u8 unknown_396[4];
};
static_assert(sizeof(RayBurst) == 400);

/// Create and draw the effects of both classes. The width is a factor.
Ptr<RayBurst> ray_burst_create(Ptr<char> name, Ptr<u32> node_type, f64 ray_width);
void ray_burst_draw(Ptr<RayBurst> effect, const Mat4& matrix, bool draw_now, const Vec3 (&colours)[ray_group_count]);

void violet_ray_burst_destroy(Ptr<RayBurst> effect);
void violet_ray_burst_draw(Ptr<RayBurst> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> violet_ray_burst_node_type{0x355984};

// Channels of the rays' colours.
inline constexpr Number dim_ray{0x1FB5FC, 0.3}, bright_ray{0x1FB608, 0.6};

}  // namespace title
