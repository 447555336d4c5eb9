// Keeps the light sources that a level places.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/records.h"

namespace title {

struct PlacedLights : EffectObject {
    u16 light_flags;              // of the effect as a single light source, as in LightDataRecord
    Vec3 colour;                  // of the single source
    f32 strength;                 // of the single source
    f32 unknown_260;              // 1
    u16 point_count;              // 0: the effect itself is the only source
    u16 point_capacity;           // grows by 10
    Ptr<LightDataRecord> points;  // light sources in the world; owned
};
static_assert(sizeof(PlacedLights) == 272);

Ptr<PlacedLights> placed_lights_create(Ptr<char> name);
void placed_lights_destroy(Ptr<PlacedLights> effect);

/// Draws nothing.
void placed_lights_draw(Ptr<PlacedLights> effect, const Mat4& matrix, bool draw_now);

/// Hands a ready array of points over to the effect, which frees it in the end.
void placed_lights_set_points(Ptr<PlacedLights> effect, u16 count, Ptr<LightDataRecord> points);

/// Appends a point without flags and returns its index.
u32 placed_lights_add_point(Ptr<PlacedLights> effect, const Vec3& position, const Vec3& direction);

// Set or clear a flag of a point, or of the effect itself while it has no points.

void placed_lights_show_in_group_b(Ptr<PlacedLights> effect, u32 point, u32 on);
void placed_lights_show_in_group_a(Ptr<PlacedLights> effect, u32 point, u32 on);
void placed_lights_set_property_flag(Ptr<PlacedLights> effect, u32 point, u32 on);
void placed_lights_set_loader_flag(Ptr<PlacedLights> effect, u32 point, u32 on);

inline constexpr Ptr<u32> placed_lights_node_type{0x3515D8};

}  // namespace title
