// What holds the flying hero: walls, the ground, the border of the flying area and his path.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/minigames/flight_movement.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/walking/ground_probe.h"
#include "title/hero/walking/movement_step.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/planar_maths.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_properties.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_0006D3B0, flight_movement_hold_to_path);
void flight_movement_hold_to_path(Ptr<FlightRecord> flight, Mat4& matrix, Vec3& axis, const Vec3& point, f32 radius) {
    constexpr Number share{0x1FB5F4, 0.25};  // of the way back, in a frame
    Vec3 offset = matrix.translation();
    axis *= static_cast<f32>(dot(offset, axis) - dot(point, axis));
    offset -= axis;
    offset -= point;
    const f32 way = static_cast<f32>(normalise(offset));
    if (way > radius) {
        matrix.translation() -= offset * ((way - radius) * share);
        flight->speed = std::max(flight->speed, 0.0f);
    }
}

GUEST_FUNCTION(sub_0006BA30, flight_landing_update);
void flight_landing_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    if (actor_is_animated(hero)) {
        return;
    }
    FlightRecord& flight = controller->flight;
    Mat4 place = scene_frame_world(hero->frame);
    flight_play(hero_models[HeroModel::standing].model, PlayMode::loop, 0);
    mat4_reset_rotation(place);
    mat4_rotate_y(place, flight.yaw);
    place.translation() -= flight.air_offset;
    place.translation().y = *flight_ground_height;
    scene_frame_move(hero->frame, place);
    scene_frame_skip_blend(hero->frame);
    event_post(*flight_end_event, hero, hero.address);
    flight.state = FlightRecord::finishing;
}

// What follows stands in for code of the game that nobody knows.

namespace {

constexpr Number circuit_centre_x{0x205024, 0};  // of the flying area
constexpr Number circuit_centre_z{0x205028, 0};

/// How far a place lies outside the closed border, negative inside. Without a border everything is inside.
f32 way_outside(const Vec3& place) {
    constexpr Text circuit_path_name{0x20502C, "flight border"};  // closed border of the flying area
    const Ptr<TypePath> border = named_object_find_path(nullptr, circuit_path_name);
    if (!border || border->path.point_count < 2) {
        return -1;
    }
    const Vec2 centre{circuit_centre_x, circuit_centre_z}, from_centre = Vec2{place.x, place.z} - centre;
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

constexpr Ptr<f32> circuit_overshoot{0x334FF0};  // how far the hero is outside the flying area

/// Turns him back to the middle, the faster the farther he is outside.
void hold_back(Ptr<FlightRecord> flight, Mat4& matrix) {
    constexpr s32 held_back = 7;
    constexpr f64 greatest_share = 0.5;  // of his turn, in a frame
    constexpr Number far_outside{0x1FB5B0, 16};
    const Vec3& place = matrix.translation();
    const f32 way = way_outside(place);
    if (!(way > 0)) {
        return;
    }
    *circuit_state = held_back;
    *circuit_overshoot = way;
    const auto inwards = static_cast<f32>(math_arctangent_2(circuit_centre_x - place.x, circuit_centre_z - place.z));
    const f64 share = std::min(std::sqrt(way / far_outside), 1.0) * greatest_share;
    flight->yaw += static_cast<f32>(planar_angle_difference(flight->yaw, inwards) * share);
}
GUEST_SUBSTITUTE(sub_0006B0C0, hold_back);

/// A step through the world takes no notice of ceilings, as it is made for who walks.
void stay_below_ceiling(Mat4& body, const Vec3& start, f32 half_height, Ptr<GatherBuffer> colliders) {
    f32& height = body.translation().y;
    const GuestLocal<SegmentHit> hit;
    const Vec3 below{body.translation().x, std::min(start.y, height), body.translation().z};
    if (line_hits(below, body.translation() + Vec3{0, half_height, 0}, *colliders, *hit)) {
        height = std::min(height, hit->point.y - half_height);
    }
}

constexpr Ptr<Vec3> flight_surface_normal{0x3326F4};  // of the surface that the flying hero met last

/// Lets his body slide along what is in its way; however he leans, it is upright. Only what he flies straight into is a
/// wall that throws him off.
u32 slide(const Ptr<ActorRecord> hero, const Vec3& start, Mat4& matrix, Ptr<GatherBuffer> colliders) {
    constexpr u32 moves = 8;
    constexpr f64 least_share = 0.25;  // of his way on which he must still get along a wall
    constexpr Number half_width{0x1FBC88, 30};
    const Vec3 way = matrix.translation() - start;
    const Vec3 lean = rotate(hero->volume.centre, matrix) - hero->volume.centre;
    Mat4 body = identity;
    body.translation() = start + lean;
    CharacterMoveRecord move{};
    move.request_flags = moves;
    move.move = way;
    move.half_width = move.half_depth = half_width;
    move.colliders = colliders;
    movement_step_run(hero, body, move);
    stay_below_ceiling(body, start, hero->volume.half_extents.y, colliders);
    matrix.translation() = body.translation() - lean;

    u32 met = move.result_flags & CharacterMoveRecord::stands_on_ground ? u32{SurfaceFlag::ground} : 0;
    if (move.result_flags & (CharacterMoveRecord::touched_something | CharacterMoveRecord::blocked_by_wall)) {
        const bool has_normal = length_squared(move.wall_normal) > 0;
        *flight_surface_normal = has_normal ? move.wall_normal : -normalised(way);
        if (dot(matrix.translation() - start, way) < length_squared(way) * least_share) {
            met |= SurfaceFlag::wall | SurfaceFlag::undo;
        }
    }
    return met;
}

/// Finds the height at which he would stand. Where he cannot land below him, the ground beside him counts, too.
u32 find_ground(const ActorRecord& hero, const Mat4& matrix, const GatherBuffer& colliders) {
    constexpr f32 depth = 250, near_distance = 100;
    constexpr u32 landing_surface = passable_surface;
    constexpr Number aside{0x1FBF9C, 20};
    constexpr Vec3 sides[] = {{0, 0, 0}, {1, 0, 0}, {-1, 0, 0}, {0, 0, 1}};
    bool is_near = false;
    for (const Vec3& side : sides) {
        Mat4 below = matrix;
        below.translation() += side * aside - Vec3{0, depth / 2, 0};
        f32 height = 0;
        CollisionHit triangle{};
        if (!hero_ground_probe_height(below, {0, depth / 2, 0}, colliders, height, 0, nullptr, &triangle)) {
            break;
        }
        height += hero.volume.half_extents.y - hero.volume.centre.y;  // the game adds a number that fits its own hero
        *flight_ground_height = is_near ? std::max(*flight_ground_height, height) : height;
        is_near = true;
        if (triangle.surface_flags & landing_surface) {
            break;
        }
    }
    return is_near && matrix.translation().y - *flight_ground_height < near_distance ? u32{SurfaceFlag::near_ground}
                                                                                     : 0;
}

u32 probe_surface(Ptr<ActorRecord> hero, Ptr<HeroController>, Mat4& matrix) {
    constexpr f32 reach = 250;
    const Vec3 start = scene_frame_world(hero->frame).translation();
    const GuestLocal<GatherBuffer> colliders;
    collider_gather(start, reach, *colliders, hero);
    const u32 met = slide(hero, start, matrix, colliders);
    return met | find_ground(*hero, matrix, *colliders);
}
GUEST_SUBSTITUTE(sub_0006A9E0, probe_surface);

/// He bobs in place until the player steers or his animation is over.
void hover(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    FlightRecord& flight = controller->flight;
    Mat4 place = scene_frame_world(hero->frame);
    flight_bob_step(flight, place);
    flight_surface_probe(hero, controller, place);
    flight_move(hero, place);
    const Ptr<InputControl> controls = (*active_pad)->controls;
    const bool steers = controls[*move_horizontal_control].value != 0 || controls[*move_vertical_control].value != 0 ||
                        controls[*action_control].value != 0;
    const Ptr<MultiPartModel> model = flight.playing_random_model;
    if (steers || !model || (flight.random_model_plays && !multi_part_model_is_playing(model))) {
        flight.state = FlightRecord::flying;
    } else if (!flight.random_model_plays && multi_part_model_is_ready(model)) {
        flight_play(model, PlayMode::once, *flight_start_blend);
        flight.random_model_plays = 1;
    }
}
GUEST_SUBSTITUTE(sub_0006B540, hover);

/// The surface throws him back as hard as he has flown against it, the ground less so.
void start_bounce(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number upwards{0x205070, -0.1}, ground_share{0x1FB5F4, 0.25};
    constexpr Number bounce_rise{0x205068, 5};  // added to the height when the flying hero bounces off
    FlightRecord& flight = controller->flight;
    const Vec3 normal = normalised(*flight_surface_normal);
    const Vec3 way = scene_frame_world(hero->frame).axis(2) * flight.speed;
    flight.velocity = normal * static_cast<f32>(std::abs(dot(way, normal)));
    if (flight.contacts & FlightRecord::move_was_undone) {
        constexpr Number bounce_heading{0x205074, -0.1};  // towards which a bounce turns the flying hero
        flight.yaw += bounce_heading;
    }
    if (flight.contacts & FlightRecord::dives_into_ground) {
        flight.pitch_rate = upwards;
        flight.velocity *= ground_share;
    }
    flight.velocity.y += bounce_rise;
    flight.contacts &=
        ~(FlightRecord::dives_into_ground | FlightRecord::touches_surface | FlightRecord::move_was_undone);
    flight.speed = 0;
    flight_rider_play_row(controller, FlightRow::bouncing, FlightRow::bouncing);
    if (flight_sounds[0]) {
        object_sound_attach(flight_sounds[0]);
    }
    flight.state = FlightRecord::drifting_off;
}
GUEST_SUBSTITUTE(sub_0006B720, start_bounce);

}  // namespace

}  // namespace title
