// Tests segments, spheres, boxes and intervals against one another.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when a segment that starts outside a sphere enters it; writes the entry point unless its address is 0.
inline constexpr Original<bool(const Vec3& start, const Vec3& end, const Vec3& centre, f32 radius, Vec3* entry)>
    collision_shape_segment_hits_sphere{0x00172C80};

/// True when two spheres overlap.
inline constexpr Original<bool(const Vec3& centre_a, f32 radius_a, const Vec3& centre_b, f32 radius_b)>
    collision_shape_spheres_overlap{0x00172DB0};

/// True when two intervals overlap by more than the margin; writes the overlap depth.
inline constexpr Original<bool(f32 low_a, f32 high_a, f32 low_b, f32 high_b, f32& depth)>
    collision_shape_intervals_overlap{0x00172DF0};

/// True when a sphere and a triangle overlap by more than the margin.
inline constexpr Original<bool(const Vec3& centre, f32 radius, const Vec3& a, const Vec3& b, const Vec3& c)>
    collision_shape_sphere_hits_triangle{0x00172E50};

/// True when a segment reaches a box centred at the origin; writes the entry point unless its address is 0.
inline constexpr Original<bool(const Vec3& start, const Vec3& end, const Vec3& half_extents, Vec3* entry),
                          Registers<ESI, EAX, EDI>>
    collision_shape_segment_hits_box{0x00174B90};

}  // namespace title
