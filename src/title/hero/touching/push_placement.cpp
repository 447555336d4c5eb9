// Whether the hero can push an object from where he stands.
#include "title/hero/touching/push_placement.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_record.h"
#include "title/collision/collision_query.h"
#include "title/hero/acting.h"
#include "title/hero/controller.h"
#include "title/maths/matrix.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"

namespace title {

// Two probes against one collider do the work. The first runs from the hero to the middle of the
// frame and gives first_hit and the plane he faces. The second runs from the middle out along that
// plane's normal and gives second_hit, which therefore does not depend on how obliquely he stands.
// The first two results are already written when the second probe fails, so they count only if the
// function returns true.
GUEST_FUNCTION(sub_000831C0, hero_push_placement_find_surface);
bool hero_push_placement_find_surface(Ptr<ActorRecord> hero, Ptr<SceneFrame> frame, Vec3& first_hit, Vec3& normal,
                                      Vec3& second_hit) {
    constexpr Number probe_length{0x205494, 1.2}, least_area{0x204454, 1000};

    // The buffer holds this frame alone, so nothing else that stands between the hero and the
    // object can be hit.
    const GuestLocal<GatherBuffer> alone;
    alone->entries[0] = {GatherEntry::room_part, frame, nullptr};
    alone->count = 1;
    // The plane of a triangle, at twice its area.
    const auto plane = [](const CollisionHit& triangle) {
        const Vec3& corner = triangle.corners[0].xyz();
        return cross(triangle.corners[1].xyz() - corner, triangle.corners[2].xyz() - corner);
    };

    const Vec3 middle = transform(frame->centre.xyz(), scene_frame_world(frame));
    SegmentHit hit{};
    if (!collider_segment_test(actor_position(hero), middle, *alone, hit, 1)) {
        return false;
    }
    first_hit = hit.point;
    normal = normalised(plane(hit.triangle));
    const Vec3 outside = middle + normal * static_cast<f32>(frame->radius * probe_length);
    // Half the length of the cross product is the triangle's area: legs of 50 and 40 give 2000,
    // thus 1000, which just passes.
    if (!collider_segment_test(middle, outside, *alone, hit, 1) || length(plane(hit.triangle)) * 0.5 < least_area) {
        return false;
    }
    second_hit = hit.point;
    return true;
}

/// Whether the object has room to move away from the hero or towards him.
static bool has_room(Ptr<ActorRecord> hero, const GatherBuffer& colliders, const NamedObject& object,
                     const Vec3& normal, const Mat4& placement) {
    constexpr Number depth_margin{0x204A38, 0.3};
    constexpr f32 margin = 2;

    // Share of the object's depth by which the tested space lies out along the surface's normal.
    constexpr Number push_space_offset{0x205900, 0.25};
    const GuestLocal<GatherBuffer> others;
    const std::span all(colliders.entries, colliders.count);
    // The hero and the object are left out, since the tested space overlaps the object and he
    // stands close to it; their own colliders would count as obstacles.
    const auto end =
        std::ranges::copy_if(all, others->entries, [&](const GatherEntry& entry) {
            return entry.owner != Ptr<NamedObject>::of(const_cast<NamedObject&>(object)) && entry.owner != hero;
        }).out;
    others->count = static_cast<u32>(end - others->entries);

    const Vec3& size = object.half_extents;
    Mat4 space = placement;
    space.translation() = transform(object.centre, scene_frame_world(object.frame)) +
                          normal * static_cast<f32>(size.z * push_space_offset);
    // With a half depth of 40 the space lies 10 further out and keeps a half depth of 40 - (12 +
    // 2) = 26.
    const Vec3 margins{margin, margin, static_cast<f32>(size.z * depth_margin) + margin};
    return body_has_room(space, size - margins, *others, passable_surface);
}

GUEST_FUNCTION(sub_0007E830, hero_push_placement_test);
bool hero_push_placement_test(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                              Ptr<SceneFrame> frame, const Vec3&, Vec3& normal, const Vec3& second_hit,
                              ObjectPushPlacement& result) {
    constexpr Number greatest_slope{0x1FABC8, 0.01}, distance{0x204FAC, 2.5};
    constexpr Number reach_squared{0x204530, 4000}, height{0x1FBF9C, 20};

    const Mat4 &world = scene_frame_world(hero->frame), &object_world = scene_frame_world(object->frame);
    // A unit normal may tilt by about half a degree. That leaves it long enough to be normalised
    // once y is cleared, and the caller gets the flattened normal back.
    if (std::fabs(normal.y) > greatest_slope) {
        return false;
    }
    normal.y = 0;
    normalise(normal);
    Mat4 placement = identity;
    place_face(placement, -normal);
    placement.translation() = Vec3{second_hit.x, world.translation().y, second_hit.z} +
                              normal * static_cast<f32>(controller->grip_place.z + distance);
    const Vec3& place = placement.translation();
    // The place has the hero's own height, so the distance is measured horizontally, up to about
    // 63 units.
    if (distance_squared(place, world.translation()) > reach_squared ||
        std::fabs(object_world.translation().y - place.y) > height ||
        dot(object_world.axis(2), placement.axis(2)) < 0) {
        return false;
    }
    // The result is filled before the room is tested, so the return value and not is_found tells
    // whether he can push.
    result = {true, {}, placement, object, frame, {}};
    return has_room(hero, controller->colliders, *object, normal, placement);
}

}  // namespace title
