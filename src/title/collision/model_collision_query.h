// Asks what a box, sphere or line touches on one model of the level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> query_excluded_surfaces{0x322D40};  // mask of surface flags that queries pass through
inline constexpr Ptr<u32> surfaces_without_cone{0x322D44};    // mask of surface flags that the cone does not leave out

/// Finds the triangles of a model instance that touch an oriented box, leaving out surfaces of the mask and the cone.
inline constexpr Original<bool(Ptr<ModelInstance> instance, const Mat4& box, const Vec3& half_extents,
                               const Mat4& model_matrix, u32 excluded_surfaces)>
    model_collision_query_filtered_box{0x0001BA70};

/// Finds the nearest triangle of a model instance along a segment and cuts the segment off there.
inline constexpr Original<bool(Ptr<ModelInstance> instance, const Vec3& start, Vec3& end, Vec3& hit_point, Vec3* normal,
                               CollisionHit* hit)>
    model_collision_query_nearest_hit{0x0001BE30};

/// Finds the triangles of a model instance that touch a sphere.
inline constexpr Original<bool(Ptr<ModelInstance> instance, const Mat4& sphere, const Vec3& prune_extents, f32 radius,
                               const Mat4& hit_matrix)>
    model_collision_query_sphere{0x00170100};

/// Finds the triangles of a model instance that touch an oriented box.
inline constexpr Original<bool(Ptr<ModelInstance> instance, const Mat4& box, const Vec3& half_extents,
                               const Mat4& model_matrix)>
    model_collision_query_box{0x00170160};

/// Finds the triangles of a model instance along a segment; the hit end starts as the segment's end.
inline constexpr Original<bool(Ptr<ModelInstance> instance, const Vec3& start, const Vec3& end, Vec3& hit_end,
                               Vec3* normal, CollisionHit* hit)>
    model_collision_query_segment{0x001701B0};

}  // namespace title
