// Tells whether a box touches a triangle, for the plain box query.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when a plane meets a box centred at the origin.
inline constexpr Original<bool(const Vec3& normal, const Vec3& half_extents, f32 offset), Registers<ESI, EAX>>
    box_triangle_overlap_plane{0x0001AC50};

/// True when an oriented box and a triangle overlap or touch.
inline constexpr Original<bool(const Mat4& box, const Vec3& half_extents, const CollisionHit& triangle),
                          Registers<EAX, EDX, ECX>>
    box_triangle_overlap_world{0x0001AD40};

/// True when an oriented box and a triangle overlap or touch; same test as box_triangle_overlap_world.
inline constexpr Original<bool(const Mat4& box, const CollisionHit& triangle, const Vec3& half_extents),
                          Registers<EAX, ECX>>
    box_triangle_overlap_model{0x00173F30};

}  // namespace title
