// The way of a launched effect bends from the direction in which it left into the direction of its target.
#include "title/spells/effect_path.h"

#include <algorithm>
#include <cmath>

#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/spells/effect_spawn.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_000E0240, effect_path_aim_again);
// Changes the heading only. Start, path_length and blend_length stay as they were at launch, so a
// moving target alters the direction but not when the bend is complete.
void effect_path_aim_again(EffectControllerSlot& slot) {
    if (slot.mode != EffectControllerSlot::homing || !slot.target) {
        return;
    }
    const Vec3 point = effect_target_point(slot.target, slot.target_node, slot.target_height);
    // Measured from the start and not from the present place, because effect_path_get_matrix
    // always reckons from the start.
    slot.heading.xyz() = normalised(point - slot.start.xyz());
}

GUEST_FUNCTION(sub_000E0390, effect_path_set_acceleration);
void effect_path_set_acceleration(EffectControllerSlot& slot, f32 value) {
    constexpr Number unit{0x1FABCC, 400};
    slot.counter_acceleration = value * unit;
}

GUEST_FUNCTION(sub_000E03B0, effect_path_step);
// The counter runs by frame_duration, but the way grows by a fixed amount for each call: speed 1
// adds 40 however long the frame was. Call it once a frame.
void effect_path_step(EffectControllerSlot& slot) {
    constexpr Number step{0x1FD058, 40};
    slot.counter_speed += slot.counter_acceleration * *frame_duration;
    slot.counter -= *frame_duration * slot.counter_speed;
    slot.travelled += slot.speed * step;
    effect_path_aim_again(slot);
}

namespace {

/// How far the flight has turned into its heading: 0 to 1.
f64 turned_share(const EffectControllerSlot& slot) {
    // A length of about 0 marks a straight flight. Share 0 keeps it on launch_direction and avoids
    // the division below.
    constexpr Number none_below{0x20A048, -0.0001}, none_above{0x1FAB18, 0.0001};
    if (slot.blend_length > none_below && slot.blend_length < none_above) {
        return 0;
    }
    return slot.travelled > slot.blend_length ? 1 : f64{slot.travelled} / slot.blend_length;
}

constexpr Number half_turn{0x20A044, 3.1415927};

/// Flies up and down again on the way to the target, and falls beyond it.
f64 lob_height(const EffectControllerSlot& slot) {
    // Halfway the lob adds a third of a unit, at the target 0, and at one and a half times the
    // path it is 5 below. Both branches give 0 at the target, so there is no jump.
    constexpr Number rise{0x1FB56C, 0.33333334}, fall{0x1FAC6C, 10};
    if (slot.path_length == 0) {
        return 0;
    }
    const f64 share = f64{slot.travelled} / slot.path_length;
    return share < 1 ? std::sin(share * half_turn) * rise : -(share - 1) * fall;
}

}  // namespace

GUEST_FUNCTION(sub_000E0410, effect_path_get_matrix);
void effect_path_get_matrix(EffectControllerSlot& slot, Mat4& out) {
    const bool is_aimed = slot.mode == EffectControllerSlot::homing || slot.mode == EffectControllerSlot::lobbed;
    const f64 share = turned_share(slot);
    // Aimed effects rise and sink gently.
    const f64 height_share = is_aimed ? (1 + std::sin((share - 0.5) * half_turn)) * 0.5 : share;

    const Vec4 &launch = slot.launch_direction, &heading = slot.heading;
    const auto blend = [](f32 from, f32 to, f64 weight) { return (1 - weight) * from + weight * to; };
    // Not of unit length during a bend. With launch and heading at right angles and half turned it
    // is about 0.71 long, so after 100 travelled the effect is only about 71 from its start.
    const Vec3 way{blend(launch.x, heading.x, share), blend(launch.y, heading.y, height_share),
                   blend(launch.z, heading.z, share)};

    const Vec3 forward = normalised(way), right = normalised(cross(*effect_up, forward));
    out = identity;
    out.axis(0) = right;
    out.axis(1) = cross(forward, right);
    out.axis(2) = forward;
    out.translation() = slot.start.xyz() + way * slot.travelled;
    // Added after the axes are set, so a lobbed effect does not tip with its arc.
    if (slot.mode == EffectControllerSlot::lobbed) {
        out.translation().y += lob_height(slot);
    }
}

bool effect_path_hit_test(const Vec3& from, const Vec3& to, f32 radius, Ptr<NamedObject> shooter, SegmentHit& hit) {
    const Vec3 step = to - from;
    const f64 way = length(step);
    // An effect that stood still hits nothing, and the division by the way below needs this test.
    if (way == 0) {
        return false;
    }
    // Lengthens the line by the radius, so that the front of the effect is tested. A step of 40
    // with radius 10 is tested over 50.
    const Vec3 front = to + step * static_cast<f32>(radius / way);
    const GuestLocal<GatherBuffer> colliders;
    // The reach around the new place covers the whole line: in that example 50, with the old place
    // 40 away and the front 10.
    collider_gather(to, static_cast<f32>(way + radius), *colliders, shooter);
    SegmentQuery query{};
    query.start = {from.x, from.y, from.z, 1};
    query.end = {front.x, front.y, front.z, 1};
    query.colliders = colliders;
    return collider_segment_query(query, hit);
}

}  // namespace title
