// What holds the flying hero: walls, the ground, the border of the flying area and his path.
#include "title/minigames/flight_movement.h"

#include <algorithm>
#include <vector>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/collision/colliders.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/walking/airborne.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/models/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/object_sound.h"
#include "title/objects/object_type_file.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_0006D3B0, flight_movement_hold_to_path);
void flight_movement_hold_to_path(Ptr<FlightRecord> flight, Mat4& matrix, Vec3& axis, const Vec3& point, f32 radius) {
    constexpr Ptr<const f32> share{0x1FB5F4};  // of the way back, in a frame
    Vec3 offset = matrix.translation();
    axis *= static_cast<f32>(dot(offset, axis) - dot(point, axis));
    offset -= axis;
    offset -= point;
    const f32 way = static_cast<f32>(normalise(offset));
    if (way > radius) {
        matrix.translation() -= offset * ((way - radius) * *share);
        flight->speed = std::max(flight->speed, 0.0f);
    }
}

GUEST_FUNCTION(sub_0006BA30, flight_landing_update);
void flight_landing_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    if (multi_part_model_is_playing(hero->models.last_played)) {
        return;
    }
    FlightRecord& flight = controller->flight;
    Mat4 place = scene_frame_world(hero->frame);
    flight_play(hero_models[HeroModel::standing].model, PlayMode::loop, 0);
    mat4_reset_rotation(place);
    mat4_rotate_y(place, flight.yaw);
    place.translation() -= flight.air_offset;
    place.translation().y = *flight_ground_height;
    scene_frame_place(hero->frame, place, true);
    scene_frame_skip_blend(hero->frame);
    event_post(*flight_end_event, hero, hero.address);
    flight.state = FlightRecord::finishing;
}

// The rest is our reading: the game's own arithmetic is not known.

namespace {

/// How far a place lies outside the closed border, negative inside. Without a border everything is inside.
f32 way_outside(const Vec3& place) {
    const Ptr<TypePath> border = named_object_find_path(nullptr, circuit_path_name);
    if (!border || border->path.point_count < 2) {
        return -1;
    }
    const Vec2 centre{*circuit_centre_x, *circuit_centre_z}, from_centre = Vec2{place.x, place.z} - centre;
    const auto turn = [](const Vec2& a, const Vec2& b) { return a.x * b.y - a.y * b.x; };
    const auto points = items(border->path.points, border->path.point_count);
    for (std::size_t i = 0; i < points.size(); ++i) {
        const Vec4 &first = points[i], &second = points[(i + 1) % points.size()];
        const Vec2 a = Vec2{first.x, first.z} - centre, b = Vec2{second.x, second.z} - centre;
        const f32 sense = turn(a, b);
        if (sense != 0 && turn(a, from_centre) * sense >= 0 && turn(from_centre, b) * sense >= 0) {
            const Vec2 along = normalised(b - a);
            return (turn(from_centre - a, along)) * (sense > 0 ? 1.0f : -1.0f);
        }
    }
    return -1;
}

bool is_outside(Ptr<FlightRecord>, const Mat4& matrix) {
    return way_outside(matrix.translation()) > 0;
}
GUEST_SUBSTITUTE(sub_0006AEE0, is_outside);

void hold_back(Ptr<FlightRecord>, Mat4& matrix) {
    constexpr s32 held_back = 7;
    constexpr f32 share = 0.25f;  // of the way back, in a frame
    const f32 way = way_outside(matrix.translation());
    if (way > 0) {
        *circuit_state = held_back;
        *circuit_overshoot = way;
        const Vec3 centre{*circuit_centre_x, matrix.translation().y, *circuit_centre_z};
        matrix.translation() += normalised(centre - matrix.translation()) * (way * share);
    }
}
GUEST_SUBSTITUTE(sub_0006B0C0, hold_back);

/// Lets his body slide along what it meets on its way.
u32 probe_surface(Ptr<ActorRecord> hero, Ptr<HeroController>, Mat4& matrix) {
    constexpr f32 reach = 250, near_ground = 100;
    const Vec3 start = scene_frame_world(hero->frame).translation(), way = matrix.translation() - start;
    const GuestLocal<GatherBuffer> colliders;
    const GuestLocal<SegmentHit> hit;
    collider_gather(start, reach, *colliders, hero);
    u32 met = 0;

    const f32 size = std::max(hero->volume.half_extents.x, hero->volume.half_extents.z);
    const Vec3 middle = start + rotate(hero->volume.centre, matrix), end = middle + way + normalised(way) * size;
    const SegmentQuery ahead{
        .start = {middle.x, middle.y, middle.z, 1}, .end = {end.x, end.y, end.z, 1}, .colliders = colliders};
    if (length_squared(way) > 0 && collider_segment_query(ahead, *hit)) {
        triangle_normal(hit->triangle, *flight_surface_normal);
        met |= SurfaceFlags::wall | SurfaceFlags::undo;
    }
    const Vec3 feet = matrix.translation();
    const SegmentQuery down{.start = {feet.x, middle.y, feet.z, 1},
                            .end = {feet.x, feet.y - near_ground, feet.z, 1},
                            .colliders = colliders};
    if (collider_segment_query(down, *hit)) {
        *flight_ground_height = hit->point.y;
        met |= SurfaceFlags::near_ground;
        if (feet.y < hit->point.y) {
            matrix.translation().y = hit->point.y;
            met |= SurfaceFlags::ground;
        }
    }
    return met;
}
GUEST_SUBSTITUTE(sub_0006A9E0, probe_surface);

/// He bobs in place until the player steers or his animation is over.
void hover(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    FlightRecord& flight = controller->flight;
    Mat4 place = scene_frame_world(hero->frame);
    flight_bob_step(Ptr<FlightRecord>::of(flight), place);
    flight_surface_probe(hero, controller, place);
    scene_frame_place(hero->frame, place, true);
    if (*flight_companion) {
        scene_frame_place((*flight_companion)->frame, place, true);
    }
    const Ptr<InputControl> controls = (*active_pad)->controls;
    const bool steers = controls[*move_horizontal_control].value != 0 || controls[*move_vertical_control].value != 0 ||
                        controls[*action_control].value != 0;
    const Ptr<MultiPartModel> model = flight.playing_random_model;
    if (model && multi_part_model_is_ready(model)) {
        flight_play(model, PlayMode::once, *flight_start_blend);
        flight.playing_random_model = nullptr;
    } else if (steers || (!model && !multi_part_model_is_playing(hero->models.last_played))) {
        flight.state = FlightRecord::flying;
    }
}
GUEST_SUBSTITUTE(sub_0006B540, hover);

/// He is thrown off along the surface's normal.
void start_bounce(Ptr<ActorRecord>, Ptr<HeroController> controller) {
    constexpr Ptr<const f32> upwards{0x205070};
    constexpr s32 bounce_row = 59;
    FlightRecord& flight = controller->flight;
    const f32 speed = flight.speed;
    flight.velocity = normalised(*flight_surface_normal) * speed;
    flight.velocity.y += *bounce_rise;
    if (flight.contacts & FlightRecord::dives_into_ground) {
        flight.pitch_rate = *upwards;
    }
    flight.speed = 0;
    flight_rider_play_row(controller, bounce_row, bounce_row);
    if (*flight_sounds) {
        object_sound_attach(*flight_sounds, false);
    }
    flight.state = FlightRecord::drifting_off;
}
GUEST_SUBSTITUTE(sub_0006B720, start_bounce);

}  // namespace

}  // namespace title
