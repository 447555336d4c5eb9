// The hero pushes it over an edge, and it falls faster and faster until it lies on the ground.
#include "title/objects/movers/falling_object.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_record.h"
#include "title/collision/collision_geometry.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/objects/movers/sliding_object.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

using Faller = FallingObjectRecord;

// Drops an object straight down to the ground below it, upright or while it tips over. Creation
// stores its placement, the start looks for ground and sets position, speed and state in the
// record, and each update then moves the object one step until it rests. Position, ground and
// speed are shared by both kinds of fall.
GUEST_FUNCTION(sub_000C5470, falling_object_create);
void falling_object_create(Ptr<ActorRecord> object) {
    if (const Ptr<Faller> record = sliding_object_begin<Faller>(object)) {
        record->placement = scene_frame_world(object->frame);
        record->first_position = record->placement.translation();
    }
    // Set even when there is no record, so such an object is no focus target either.
    object->flags |= NamedObject::no_focus_target;
}

GUEST_FUNCTION(sub_000C5AC0, falling_object_start);
bool falling_object_start(Ptr<ActorRecord> object) {
    constexpr Ptr<const f64> probe_height{0x204FA0};
    // With the object at height 100, the probe ends at -4900; ground further down is not found and
    // the fall does not start.
    constexpr Number probe_depth{0x1FAFDC, 5000};
    constexpr f32 least_fall = 2, start_speed = 2;
    const Ptr<Faller> record = sliding_object_record<Faller>(object);
    if (!record || record->state != Faller::at_rest) {
        return false;
    }
    const Vec3 place = scene_frame_world(object->frame).translation();
    Vec3 from = place, to = place, contact;
    from.y = static_cast<f32>(place.y + *probe_height);
    to.y = static_cast<f32>(place.y - probe_depth);
    // The contact is filled only on a hit, so the probe must be tested first. The drop is measured
    // from the raised probe point, not from the object's own place.
    if (!falling_object_probe(object, from, to, contact) || std::abs(from.y - contact.y) < least_fall) {
        return false;
    }
    record->start = record->position = place;
    // Only the height comes from the contact; x and z stay the object's own, which keeps the fall
    // vertical.
    record->ground = {place.x, contact.y, place.z};
    record->speed = start_speed;
    record->tip_angle = 0;
    record->state = Faller::falling;
    return true;
}

GUEST_FUNCTION(sub_000C5930, falling_object_probe);
bool falling_object_probe(Ptr<ActorRecord> object, const Vec3& from, const Vec3& to, Vec3& contact) {
    const GuestLocal<GatherBuffer> colliders;
    // The reach is the full height difference around the midpoint, twice what a vertical segment
    // needs. Sideways distance is not counted, so the two ends should lie above one another.
    collider_gather((from + to) * 0.5f, std::abs(from.y - to.y), *colliders, object);
    for (GatherEntry& entry : std::span(colliders->entries, colliders->count)) {
        if (!entry.frame) {
            entry.owner = nullptr;
        }
    }
    SegmentQuery query{};
    query.start.xyz() = from;
    query.end.xyz() = to;
    query.colliders = colliders;
    SegmentHit hit{};
    const bool is_hit = collider_segment_query(query, hit);
    // On a miss the contact keeps its old value, so callers must check the result.
    if (is_hit) {
        contact = hit.point;
    }
    return is_hit;
}

namespace {

f32 fall_step(Faller& record) {
    constexpr Number top_speed{0x1FABD0, 50};
    constexpr f32 acceleration = 3;
    // Speed grows before it is used: from 2 the first step uses 5, then 8, and the sixteenth
    // reaches the limit of 50. Call this once per update, as each call accelerates.
    record.speed = std::min(record.speed + acceleration, f32{top_speed});
    return record.speed * sliding_object_steps();
}

void fall(Ptr<ActorRecord> object, Faller& record) {
    record.position.y -= fall_step(record);
    // A step may pass the ground, so the height is set back to it. From 12 above, with one step
    // per update, 5 leaves 7 and the next 8 lands.
    if (record.position.y <= record.ground.y) {
        record.position.y = record.ground.y;
        record.state = Faller::at_rest;
    }
    scene_frame_move(object->frame, record.position);
}

/// The axis about which it tips over, at right angles to the direction.
Vec3 tip_axis(const Vec3& direction) {
    // Only directions exactly along x or z give an axis: (1, 0, 0) gives (0, 0, 1), and (0, 0, 1)
    // gives (-1, 0, 0). Others give zero, and the object falls without turning.
    if (std::abs(direction.x) == 1) {
        return {0, 0, direction.x};
    }
    return {std::abs(direction.z) == 1 ? -direction.z : 0, 0, 0};
}

/// It turns about its middle, and lies on the ground when that is as high above it as in the object itself.
void tip_over(Ptr<ActorRecord> object, Faller& record) {
    constexpr Number angle_step{0x1FB4D4, 15}, last_angle{0x1FAC10, 50};
    const Vec3 axis = tip_axis(record.tip_direction);
    // Each update turns a fresh copy of the stored placement by the whole angle so far (15, 30,
    // 45, then 50), so turns do not pile up.
    Mat4 place = record.placement;
    place.translation() = {};
    Vec3 middle = transform(object->centre, place);
    if (axis.x != 0 || axis.z != 0) {
        record.tip_angle = std::min(record.tip_angle + f32{angle_step}, f32{last_angle});
        const f32 angle = static_cast<f32>(record.tip_angle * radians_per_degree);
        collision_geometry_turn_matrix(place, {axis.x, axis.y, axis.z, angle}, &middle);
    }
    record.position.y -= fall_step(record);
    middle += record.position;
    if (record.ground.y + object->centre.y < middle.y) {
        place.translation() += record.position;
        scene_frame_move(object->frame, place);
        return;
    }
    // The turned placement is kept for later, and its translation is replaced after the copy so
    // that the object ends exactly on the ground point.
    record.state = Faller::at_rest;
    record.placement = place;
    record.placement.translation() = record.ground;
    scene_frame_place(object->frame, record.placement);
}

}  // namespace

GUEST_FUNCTION(sub_000C54F0, falling_object_update);
void falling_object_update(Ptr<ActorRecord> object) {
    const Ptr<Faller> record = sliding_object_record<Faller>(object);
    if (record && record->state == Faller::falling) {
        fall(object, *record);
    } else if (record && record->state == Faller::tipping_over) {
        tip_over(object, *record);
    }
}

}  // namespace title
