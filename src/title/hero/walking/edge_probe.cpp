// Looks for edges of the ground.
#include "title/hero/walking/edge_probe.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "title/actors/actor_record.h"
#include "title/collision/collision_geometry.h"
#include "title/collision/collision_query.h"
#include "title/hero/acting.h"
#include "title/hero/controller.h"
#include "title/hero/walking/airborne.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"

namespace title {

namespace {

/// Triangles near a place, and how many there were behind each collider with a shape.
struct NearTriangles {
    // A copy of the shared hit list, taken before the query ends. The edge search builds a second
    // NearTriangles while still reading the first, so a view of the shared list would not do.
    std::vector<CollisionHit> triangles;
    // Running totals, one for each gathered entry that has a frame, in the order of the entries.
    std::array<u16, 750> counts;

    NearTriangles(const Mat4& placement, const Vec3& extents, const GatherBuffer& colliders) {
        const GuestLocal<std::array<u16, 750>> running;
        Ptr<u16> cursor = running.ptr().as<u16>();
        collision_query_begin();
        collider_gather_collect_triangles(placement, extents, colliders, &cursor);
        const std::span<CollisionHit> hits = items(*collision_hits, *collision_hit_count);
        triangles.assign(hits.begin(), hits.end());
        collision_query_end();
        counts = *running;
    }

    /// The frame of the collider to which a triangle belongs.
    Ptr<SceneFrame> frame_of(std::size_t triangle, const GatherBuffer& colliders) const {
        const u16* count = counts.data();
        for (const GatherEntry& entry : std::span(colliders.entries, colliders.count)) {
            // The first total above the index marks the owner. With totals 4, 4, 9, triangle 5
            // belongs to the third entry with a frame, and the second added none. The frame is
            // tested first, so an entry without one uses up no total.
            if (entry.frame && *count++ > triangle) {
                return entry.frame;
            }
        }
        return nullptr;
    }
};

}  // namespace

// Goes through the three sides of each flat enough triangle and narrows both limits with each side
// accepted, so the last one written to edge is the result. A later side must be no worse in
// distance and in height alike; an equal one replaces the earlier.
GUEST_FUNCTION(sub_0007DFF0, hero_edge_probe_find);
bool hero_edge_probe_find(const Mat4& placement, const Vec3& extents, const GatherBuffer& colliders, f32 clearance,
                          f32 distance_limit, f32 height_limit, LedgeEdge& edge) {
    constexpr Number least_level{0x203D58, 0.70710677}, space_offset{0x2058FC, -0.6};
    constexpr std::size_t most_triangles = 300;

    // On failure the other fields keep what they held, so callers have to test this one first.
    edge.is_found = false;
    const NearTriangles near(placement, extents, colliders);
    if (near.triangles.size() > most_triangles) {
        return false;
    }
    const Vec3& point = placement.translation();
    const Vec3 space{clearance * 0.5f, clearance * 0.5f, extents.x};  // that has to be free beyond the edge
    for (std::size_t i = 0; i < near.triangles.size(); ++i) {
        const CollisionHit& triangle = near.triangles[i];
        Vec3 normal;
        triangle_normal(triangle, normal);
        // Skips ground that slopes by about 45 degrees or more.
        if (!(normal.y > least_level)) {
            continue;
        }
        for (int corner = 0; corner < 3; ++corner) {
            const Vec3 &start = triangle.corners[corner].xyz(), &end = triangle.corners[(corner + 1) % 3].xyz();
            Vec3 foot;
            const f64 distance = collision_geometry_line_distance(start, end, point, foot, false);
            const f64 height = std::fabs(foot.y - point.y);
            if (distance < 0 || height > height_limit || distance > distance_limit) {
                continue;
            }
            const Vec3 direction = end - start, away = normalised(cross(normal, direction));
            Mat4 beyond = identity;
            beyond.axis(0) = away;
            beyond.axis(1) = normal;
            beyond.axis(2) = normalised(direction);
            // The offset is negative, so the box lies on the side of -away, which is also stored
            // as outward. With a clearance of 25 its middle is 15 units from the foot and it spans
            // 2.5 to 27.5. Ground that continues past a side shared by two triangles fills this
            // box, which rules that side out.
            beyond.translation() = foot + away * static_cast<f32>(clearance * space_offset);
            if (!body_has_room(beyond, space, colliders, passable_surface | forbidden_surface)) {
                continue;
            }
            distance_limit = static_cast<f32>(distance);
            height_limit = static_cast<f32>(height);
            const NearTriangles around(beyond, space, colliders);
            const bool is_marked = std::ranges::any_of(
                around.triangles, [](const CollisionHit& each) { return each.surface_flags & forbidden_surface; });
            edge = {start, end, foot, -away, true, near.frame_of(i, colliders), is_marked, {}};
        }
    }
    return edge.is_found;
}

// Searches around the offset point, then shifts the placement so that this point lands on the edge
// while its rotation stays. With no rotation, an offset of (0, 0, 10) and a foot at z 12 give a
// placement at z 2. Without an edge, out is left untouched.
GUEST_FUNCTION(sub_000840B0, hero_edge_probe_place);
bool hero_edge_probe_place(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const Vec3& offset,
                           const Mat4& placement, Mat4& out) {
    constexpr Number width_factor{0x205494, 1.2};

    const Vec3 way = rotate(offset, placement);
    Mat4 probe = placement;
    probe.translation() += way;
    const Vec3& body = hero->volume.half_extents;
    const Vec3 extents{static_cast<f32>(body.x * width_factor), body.y * 0.5f, body.z};
    LedgeEdge edge{};
    if (!hero_edge_probe_find(probe, extents, controller->colliders, 25, 20, 20, edge)) {
        return false;
    }
    out = placement;
    out.translation() = edge.foot - way;
    return true;
}

}  // namespace title
