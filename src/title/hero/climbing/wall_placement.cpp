// Checks that a place with the back to a wall is free and allowed.
#include "title/hero/climbing/wall_placement.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/collision/collision_query.h"
#include "title/hero/acting.h"
#include "title/hero/controller.h"
#include "title/hero/walking/airborne.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/matrix.h"
#include "title/models/model_collision_query.h"
#include "title/models/model_instance.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_volumes.h"
#include "title/system/text_compare.h"

namespace title {

// Finds a place where the hero can stand with his back to a wall and checks it.
// hero_wall_placement_probe casts a low segment ahead or behind, turns him away from the surface
// hit and passes the place to hero_wall_placement_validate. That asks for a permitted volume, for
// wall at a greater height behind him and for surroundings that face his way. The last check uses
// the shared collision query, which must be open while hero_wall_placement_collect fills it.
constexpr Number probe_height{0x1FB4D4, 15};  // above his feet
constexpr f32 probe_reach = 4;                // in depths of his body

/// What is gathered around the hero without the things at which he cannot stand.
static void leave_out_ignored(const GatherBuffer& colliders, GatherBuffer& out) {
    // Entries without a frame are dropped too, so an empty slot in ignored_walls matches nothing.
    // The filtered copy serves the first segment alone; validation gets the full buffer.
    out.count = 0;
    for (u32 i = 0; i < colliders.count; ++i) {
        const GatherEntry& entry = colliders.entries[i];
        if (entry.frame && entry.frame != ignored_walls[0] && entry.frame != ignored_walls[1]) {
            out.entries[out.count++] = entry;
        }
    }
}

static bool is_wall(Ptr<SceneFrame> frame) {
    constexpr Text no_wall_name{0x20591C, "gate"};
    return frame && frame != ignored_walls[0] && frame != ignored_walls[1] && !text_equals(frame->name, no_wall_name);
}

GUEST_FUNCTION(sub_000812F0, hero_wall_placement_probe);
bool hero_wall_placement_probe(Ptr<ActorRecord> hero, Ptr<HeroController> controller, WallPlacement& result,
                               s8 direction, const Mat4& world) {
    constexpr f32 distance = 30;
    const VolumeDef& body = hero->volume;
    const Vec3 start{body.centre.x, static_cast<f32>(body.centre.y - body.half_extents.y + probe_height),
                     body.centre.z};
    const Vec3 from = transform(start, world);
    // The sign of direction picks front or back. A half depth of 10 gives a segment of 40.
    const Vec3 to = transform(start + Vec3{0, 0, direction * body.half_extents.z * probe_reach}, world);

    const GuestLocal<GatherBuffer> walls;
    leave_out_ignored(controller->colliders, *walls);
    SegmentHit hit{};
    if (!line_hits(from, to, *walls, hit) || !is_wall(hit.frame)) {
        return false;
    }

    Vec3 normal;
    triangle_normal(hit.triangle, normal);
    // Flattened before the sign test, so that a sloping wall still gives an upright place.
    normal.y = 0;
    if (dot(normal, to - from) > 0) {  // the back of a thin wall
        normal = -normal;
    }
    normalise(normal);
    Mat4 place = identity;
    place_face(place, normal);
    // It is the start of the segment, not his root, that ends up 30 units from the wall.
    place.translation() = hit.point + normal * distance - rotate(start, place);
    if (!hero_wall_placement_validate(hero, controller->colliders, place)) {
        return false;
    }
    // Written after validation, so a failed probe leaves result alone. Clearing it also sets the
    // mode to with_animation.
    result = {};
    result.placement = place;
    result.is_found = true;
    result.normal = normal;
    return true;
}

/// The wall must go on behind him, and be none that he slides off.
static bool has_wall_behind(const VolumeDef& body, GatherBuffer& colliders, const Mat4& placement) {
    constexpr Number height_share{0x1FAC2C, 0.8};
    const Vec3 start{body.centre.x, static_cast<f32>(body.centre.y + body.half_extents.y * height_share),
                     body.centre.z};
    // He faces away from the wall, so it lies towards negative z. The reach has to exceed the 30
    // units of distance: a half depth of 10 gives 40, which passes the surface by 10.
    const Vec3 end = start - Vec3{0, 0, body.half_extents.z * probe_reach};
    SegmentHit hit{};
    return collider_segment_test(transform(start, placement), transform(end, placement), colliders, hit, 0) &&
           !(hit.frame && text_equals(hit.frame->name, slippery_wall_name));
}

/// Whatever his body touches there must face the way he does.
static bool fits_the_wall(const VolumeDef& body, const GatherBuffer& colliders, const Mat4& placement) {
    constexpr u32 most_triangles = 150;
    constexpr Number width_share{0x201130, 0.9}, least_cosine{0x201130, 0.9}, half_depth{0x1FB4D4, 15};
    constexpr f32 step = 5;  // height that he steps over

    Mat4 box = placement;
    box.translation() += rotate(body.centre, placement);
    // Raising the box by 5 and shortening its half height by 5 leaves the top where it was and
    // lifts the underside by 10. A floor inside the box would fail the test below, as its normal
    // is at right angles to his direction.
    box.translation().y += step;
    const Vec3 half_extents{static_cast<f32>(body.half_extents.x * width_share), body.half_extents.y - step,
                            half_depth};
    collision_query_begin();
    hero_wall_placement_collect(box, half_extents, colliders);
    const auto hits = items(*collision_hits, *collision_hit_count);
    // Normals up to about 25 degrees from his direction pass: 20 degrees gives 0.94, 30 gives 0.87
    // and is refused. More than 150 triangles refuse the place unread, and none at all accept it.
    const bool fits = hits.size() <= most_triangles && std::ranges::none_of(hits, [&](const CollisionHit& hit) {
                          Vec3 normal;
                          triangle_normal(hit, normal);
                          return least_cosine > dot(normal, placement.axis(2));
                      });
    // The hits are read from the query's shared list, so the verdict is formed before the query
    // ends.
    collision_query_end();
    return fits;
}

GUEST_FUNCTION(sub_000810B0, hero_wall_placement_validate);
bool hero_wall_placement_validate(Ptr<ActorRecord> hero, GatherBuffer& colliders, const Mat4& placement) {
    const Ptr<VolumeDef> permitted = *ledge_volume;
    // Without a permitted volume each place is refused. The point tested is that of node 0, moved
    // to the new place.
    return permitted && event_volume_contains_point(permitted, transform(hero_node_place(hero, 0), placement)) &&
           has_wall_behind(hero->volume, colliders, placement) && fits_the_wall(hero->volume, colliders, placement);
}

GUEST_FUNCTION(sub_00081040, hero_wall_placement_collect);
void hero_wall_placement_collect(const Mat4& box, const Vec3& half_extents, const GatherBuffer& colliders) {
    for (u32 i = 0; i < colliders.count; ++i) {
        // Entries without a frame have no model to test; the others must be model instances.
        if (const Ptr<SceneFrame> frame = colliders.entries[i].frame) {
            model_collision_query_box(frame.as<ModelInstance>(), box, half_extents, scene_frame_world(frame));
        }
    }
}

}  // namespace title
