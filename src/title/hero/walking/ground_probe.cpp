// Looks for the ground under a place.
#include "title/hero/walking/ground_probe.h"

#include "title/actors/actor_record.h"
#include "title/collision/collision_query.h"
#include "title/files/file_stream.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/walking/airborne.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"

namespace title {

// Finds the surface below a placement in two ways. The height probe casts one vertical segment
// through the middle of the placement and hands on height, object and triangle of what it meets.
// The walkable probe casts down from the centre of the hero's body, judges slope and mark through
// find_ground, and tries a second place before it gives up. Both take their slope limit from
// steepest_ground, and on failure both leave the caller's outputs untouched.
GUEST_FUNCTION(sub_0007ED20, hero_ground_probe_height);
bool hero_ground_probe_height(const Mat4& placement, const Vec3& extents, const GatherBuffer& colliders, f32& height,
                              u8, Ptr<SceneFrame>* object, CollisionHit* triangle) {
    const Vec3& middle = placement.translation();
    SegmentQuery down{};
    // The segment reaches as far up as down: with the middle at height 100 and extents.y 50 it
    // runs from 150 to 50.
    down.start = {middle.x, middle.y + extents.y, middle.z, 1};
    down.end = {middle.x, middle.y - extents.y, middle.z, 1};
    down.colliders = Ptr<const GatherBuffer>::of(colliders);
    down.direction = {0, -1, 0};
    // A level floor's normal lies half a turn from the downward direction, and a floor tilted by
    // 50 degrees lies at 130.
    down.angle = static_cast<f32>(half_turn - *steepest_ground);
    SegmentHit hit{};
    if (!collider_segment_query(down, hit)) {
        return false;
    }
    height = hit.point.y;
    if (object) {
        *object = hit.frame;
    }
    if (triangle) {
        *triangle = hit.triangle;
    }
    return true;
}

namespace {

enum class Ground { none, plain, marked };

/// The ground below the middle of the hero's body, or below a place before or behind it.
Ground find_ground(const ActorRecord& hero, const HeroController& controller, const Mat4& placement, f32 depth,
                   f64 ahead) {
    Vec3 top = hero.volume.centre;
    // Added in the body's own space, before the transform, so the second place turns with him.
    top.z = static_cast<f32>(top.z + ahead);
    Vec3 bottom = top;
    bottom.y = top.y - hero.volume.half_extents.y - depth;
    SegmentHit hit{};
    if (!line_hits(transform(top, placement), transform(bottom, placement), controller.colliders, hit)) {
        return Ground::none;
    }
    Vec3 normal;
    triangle_normal(hit.triangle, normal);
    // The height of a unit normal is the cosine of the slope, so steeper ground gives a smaller
    // value.
    if (!(normal.y > math_cosine(*steepest_ground))) {
        return Ground::none;
    }
    return hit.triangle.surface_flags & forbidden_surface ? Ground::marked : Ground::plain;
}

}  // namespace

GUEST_FUNCTION(sub_0007E5C0, hero_ground_probe_walkable);
bool hero_ground_probe_walkable(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const Mat4& placement, f32 depth,
                                bool* marked) {
    constexpr Number second_place{0x1FAC6C, 10};

    Ground ground = find_ground(*hero, *controller, placement, depth, 0);
    // Without an answer for the mark, marked ground counts as a miss, and the second place may
    // still save him.
    if (ground == Ground::none || (ground == Ground::marked && !marked)) {
        ground = find_ground(*hero, *controller, placement, depth, second_place);
    }
    if (ground == Ground::none || (ground == Ground::marked && !marked)) {
        return false;
    }
    if (marked) {
        *marked = ground == Ground::marked;
    }
    return true;
}

}  // namespace title
