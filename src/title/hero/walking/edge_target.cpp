// Searches for the spot across a gap or step that the hero can reach from an edge.
#include "title/hero/walking/edge_target.h"

#include "title/actors/actor_record.h"
#include "title/collision/collision_query.h"
#include "title/hero/acting.h"
#include "title/hero/controller.h"
#include "title/hero/walking/edge_probe.h"
#include "title/hero/walking/ground_probe.h"
#include "title/maths/matrix.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;

/// Nothing may be in the way from his body to where it would be.
bool way_is_free(Hero hero, HeroController& controller, const Mat4& target) {
    constexpr Number drop{0x1FB4D4, 15};
    Vec3 start = hero->volume.centre;
    start.y -= hero->volume.half_extents.y * 0.5f;
    start = transform(start, scene_frame_world(hero->frame));
    Vec3 end = transform(hero->volume.centre, target);
    start.y = end.y = static_cast<f32>(start.y - drop);
    SegmentHit hit{};
    return !line_hits(start, end, controller.colliders, hit);
}

/// Looks for ground at one point, on which he has room and to which the way is free.
bool try_spot(Hero hero, HeroController& controller, const GatherBuffer& colliders, const Mat4& probe,
              EdgeTarget& target) {
    constexpr Number lift{0x1FB5FC, 0.3};                   // in heights of the body that has to fit
    constexpr Number landing_height_share{0x205908, 0.85};  // of the body's height that has to fit on the spot found
    const Vec3& half_extents = hero->volume.half_extents;
    const Vec3 centre = rotate(hero->volume.centre, probe);

    Mat4 feet = identity;
    feet.translation() = probe.translation() + centre;
    feet.translation().y -= half_extents.y;
    f32 height = 0;
    Ptr<SceneFrame> frame;
    CollisionHit ground{};
    if (!hero_ground_probe_height(feet, {half_extents.x, half_extents.y * 0.5f, half_extents.z}, colliders, height, 0,
                                  &frame, &ground) ||
        ground.surface_flags == forbidden_surface || !frame) {
        return false;
    }

    const f32 standing = height + half_extents.y;
    const f32 body_height = static_cast<f32>(half_extents.y * landing_height_share);
    Mat4 body = probe;
    body.translation() += centre;
    body.translation().y = static_cast<f32>(standing + body_height * lift);
    if (!body_has_room(body, {half_extents.x, body_height, half_extents.z}, colliders, passable_surface)) {
        return false;
    }
    body.translation().y = standing;
    body.translation() -= centre;
    if (!way_is_free(hero, controller, body)) {
        return false;
    }
    target.placement = body;
    target.probe = probe;
    target.frame_world = scene_frame_world(frame);
    target.frame = frame;
    return true;
}

bool search_ahead(Hero hero, HeroController& controller, const GatherBuffer& colliders, const Mat4& place,
                  EdgeTarget& target) {
    constexpr Number share{0x1FB5F4, 0.25}, scale{0x1FAC3C, 1.5};
    constexpr int steps[] = {3, 4, 2, 1};  // the likeliest distances first
    for (u32 mode = 0; mode < 2; ++mode) {
        const Vec3& offset = controller.gap_jump_offsets[mode];
        if (length_squared(offset) == 0) {  // he has no such jump: he would land where he stands
            continue;
        }
        for (const int step : steps) {
            Mat4 probe = place;
            probe.translation() +=
                rotate({offset.x, offset.y, static_cast<f32>(step * share * offset.z * scale)}, place);
            if (try_spot(hero, controller, colliders, probe, target)) {
                target.mode = mode;
                return true;
            }
        }
    }
    return false;
}

}  // namespace

GUEST_FUNCTION(sub_0007FB60, hero_edge_target_search);
bool hero_edge_target_search(Ptr<ActorRecord> hero, Ptr<HeroController> controller, EdgeTarget& target,
                             const LedgeEdge& edge) {
    constexpr Number least_cosine{0x203D58, 0.70710677};
    constexpr f32 reach = 1000;

    const Mat4 place = scene_frame_world(hero->frame);
    const GuestLocal<GatherBuffer> colliders;
    collider_gather(place.translation(), reach, *colliders, hero);
    target = {};
    if (search_ahead(hero, *controller, *colliders, place, target)) {
        return true;
    }
    // Straight out from the edge there may be something that he misses as he stands.
    Mat4 turned = place;
    place_face(turned, normalised(Vec3{edge.outward.x, 0, edge.outward.z}));
    return edge.is_found && dot(turned.axis(2), place.axis(2)) > least_cosine &&
           search_ahead(hero, *controller, *colliders, turned, target);
}

}  // namespace title
