// Moves the hero while he jumps or falls, until he lands, hangs on a ledge or collapses.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/walking/airborne.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/level_object_slots.h"
#include "title/camera/shot_camera.h"
#include "title/collision/collision_query.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/attachment.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/hurt/health.h"
#include "title/hero/walking/animated_moves.h"
#include "title/hero/walking/launched_flight.h"
#include "title/hero/walking/movement_step.h"
#include "title/hero/walking/placement.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/anim_play_record.h"
#include "title/objects/named_object_parts.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"

namespace title {

using Body = HeroAirborneState;

GUEST_REGISTERS(sub_00098040, triangle_normal, EAX, EDI);
void triangle_normal(const CollisionHit& triangle, Vec3& out) {
    const Vec3& corner = triangle.corners[0].xyz();
    out = normalised(cross(triangle.corners[1].xyz() - corner, triangle.corners[2].xyz() - corner));
}

namespace {

using Hero = Ptr<ActorRecord>;

constexpr char landing_sound_suffix[] = "landing";  // behind his name

/// Speed and direction of the jump. Only a strong throw has its own direction; a weak one just lifts him.
Vec3 launch_velocity(Hero hero, Body& body, const AirborneRequest& request) {
    constexpr Number usual_speed{0x1FABD8, 300}, ferry_speed{0x204E88, 340};
    constexpr Vec3 jump_direction{0, 3, 4}, lift_direction{0, 2, 1};  // in his own space

    const bool is_on_ferry = *current_level == Level::light_lesson && *ferry_trigger;
    const f64 speed = is_on_ferry ? f64{ferry_speed} : f64{usual_speed};
    const auto ahead = [&](const Vec3& direction) {
        return rotate(normalised(direction) * static_cast<f32>(speed), scene_frame_world(hero->frame));
    };
    body.kind = Body::jump_at_edge;
    if (request.kind != AirborneRequest::throw_off) {
        return ahead(jump_direction);
    }
    body.kind = request.launch == Body::second_launch ? Body::second_launch : Body::first_launch;
    return speed > request.strength ? ahead(lift_direction) : normalised(request.direction) * request.strength;
}

void start_motion(Hero hero, Ptr<Body> body, Ptr<AirborneRequest> request) {
    body->velocity = launch_velocity(hero, *body, *request);
    const bool is_jump = body->kind == Body::jump_at_edge;
    body->start_model = is_jump ? HeroModel::jumping_off : HeroModel::second_jumping_off;
    body->flight_model = is_jump ? HeroModel::in_air : HeroModel::second_in_air;
    hero_play(body->start_model, PlayMode::once);

    const Mat4& world = scene_frame_world(hero->frame);
    body->phase = Body::jumping_off;
    body->position = world.translation();
    body->start_root = hero_node_place(hero, 0);
    body->direction = normalised(Vec3{body->velocity.x, 0, body->velocity.z});
    body->displacement = {};
    body->body_scale = hero->volume.half_extents.z / *body_depth_unit;
    body->contact = 0;
    body->has_landed = false;
    body->roll_distance = 0;
    body->time = 0;
}
GUEST_SUBSTITUTE(sub_00098090, start_motion);

/// The player can turn the hero a little while he flies, near the direction in which he jumped off.
void steer(Hero hero, Body& body) {
    constexpr Number least_cosine{0x203D58, 0.70710677};
    constexpr f64 turn_speed = 2;  // radians in a second
    const Vec3 stick = stick_direction();
    if (*camera_shot_count != 0 || length_squared(stick) == 0) {
        return;
    }
    Mat4 place = scene_frame_world(hero->frame);
    const Vec3 wanted = normalised(stick);
    const f64 angle =
        std::min(math_arccosine(std::clamp<f32>(dot(wanted, place.axis(2)), -1, 1)), *frame_duration * turn_speed);
    mat4_rotate_y(place, static_cast<f32>(dot(wanted, place.axis(0)) < 0 ? -angle : angle));
    if (dot(place.axis(2), body.direction) > least_cosine) {
        const f32 speed = static_cast<f32>(length(Vec2{body.velocity.x, body.velocity.z}));
        body.velocity.x = place.axis(2).x * speed;
        body.velocity.z = place.axis(2).z * speed;
        scene_frame_move(hero->frame, place);
    }
}

/// Way that the roll after a hard landing has covered at each animation frame.
constexpr Array<const f32, 12> landing_roll_distances{0x2176E0};

/// How far the roll has carried him at the present frame of its animation.
f64 roll_distance(Hero hero) {
    constexpr s32 last = 11;
    const f64 frame = actor_animation_frame(hero);
    const s32 index = math_floor_to_int(static_cast<f32>(frame));
    if (index >= last) {
        return landing_roll_distances[last];
    }
    return landing_roll_distances[index] +
           (landing_roll_distances[index + 1] - landing_roll_distances[index]) * (frame - index);
}

/// The way of this frame: of the fall, or of the roll behind it.
Vec3 next_move(Hero hero, Body& body) {
    constexpr Number ground_pull{0x205B58, -10};
    constexpr Number gravity{0x204454, 1000};
    if (body.phase != Body::rolling) {
        body.velocity.y =
            static_cast<f32>(std::max(body.velocity.y - *frame_duration * gravity, f64{launched_flight_fall_limit}));
        return body.velocity * *frame_duration;
    }
    const f64 distance = roll_distance(hero), way = distance - body.roll_distance;
    body.roll_distance = static_cast<f32>(distance);
    Vec3 move = scene_frame_world(hero->frame).axis(2) * static_cast<f32>(way);
    if (body.contact == 1 || body.has_landed) {
        move.x = move.z = 0;
    }
    move.y = ground_pull;  // keeps him on the ground
    return move;
}

void publish_support(Body& body, const CharacterMoveRecord& move) {
    *hero_support = move.ground_frame;
    *hero_support_object = move.ground_object;
    *hero_support_placement = Ptr<Mat4>::of(body.place_on_support);
}

/// What he touches without being able to stand on it pushes him off, straight things in any direction.
void push_off(Hero hero, const Body& body, Mat4& place) {
    constexpr f64 speed = 120;  // units a second
    constexpr f32 reach = 10;   // beyond his feet
    const Vec3 middle = transform(hero->volume.centre, place);
    SegmentHit hit{};
    if (!line_hits(middle, middle - Vec3{0, hero->volume.half_extents.y + reach, 0}, body.colliders, hit)) {
        return;
    }
    Vec3 away;
    triangle_normal(hit.triangle, away);
    if (away.y > math_cosine(*steepest_ground)) {
        return;
    }
    away.y = 0;
    if (length_squared(away) == 0) {
        away = {random_f32() - 0.5, 0, random_f32() - 0.5};
    }
    Mat4 pushed = identity;
    pushed.translation() = middle + normalised(away) * static_cast<f32>(speed * *frame_duration);
    if (body_has_room(pushed, hero->volume.half_extents, body.colliders, 0, *steepest_ground)) {
        place.translation() += pushed.translation() - middle;
    }
}

/// A ledge within reach of his hands ends the jump.
bool catches_ledge(Hero hero, Body& body) {
    // Vertical speed above which the hero still takes hold of ledges.
    constexpr Number ledge_catch_speed{0x206290, -900};
    if (!(body.velocity.y > ledge_catch_speed) || body.phase == Body::rolling) {
        return false;
    }
    NodePairProbe probe{{body.hand_nodes[0], body.hand_nodes[1]}, body.first_hand_grip, body.second_hand_grip};
    if (!hero_node_pair_probe(hero, probe)) {
        return false;
    }
    body.hang_matrix = probe.hang_matrix;
    body.hang_frame = probe.frame;
    return true;
}

/// He lands softly, or rolls and loses health. Without any left he collapses.
Body::Result land(Hero hero, Body& body) {
    constexpr Number bars_of_health{0x1FABC8, 0.01}, loss_factor{0x205484, -0.01};
    constexpr f64 rate = 24;
    const f64 impact = -body.velocity.y;
    if (!(impact > *safe_fall)) {
        return Body::has_ended;
    }
    if (const Ptr<NamedObject> sound = named_object_find_part(hero, GuestText(landing_sound_suffix))) {
        object_sound_attach(sound.as<ObjectSound>());
    }
    const f64 loss = std::fabs((impact - *safe_fall) * *landing_damage_factor * loss_factor);
    hero_health_change(static_cast<f32>(-loss));
    if (!(hero_health_get() * bars_of_health - loss > 0)) {
        return Body::collapses;
    }
    hero_play_at(HeroModel::landing_roll, PlayMode::once, rate);
    body.phase = Body::rolling;
    body.landing_root = body.start_root;
    body.roll_distance = static_cast<f32>(landing_roll_distances[0]);
    body.contact = 0;
    body.has_landed = false;
    return Body::goes_on;
}

u8 move_body(Hero hero, Ptr<Body> body) {
    body->time += *frame_duration;
    steer(hero, *body);
    if (body->phase == Body::jumping_off && !actor_is_animated(hero)) {
        body->phase = Body::in_air;
        hero_play(body->flight_model, PlayMode::loop);
    }
    Mat4 place = scene_frame_world(hero->frame);
    CharacterMoveRecord move = hero_move_request(hero, next_move(hero, *body));
    move.colliders = Ptr<GatherBuffer>::of(body->colliders);
    hero_move(hero, place, move);
    const bool stands = move.result_flags & CharacterMoveRecord::stands_on_ground;
    if (!stands) {
        push_off(hero, *body, place);
    }
    body->contact = (move.result_flags & CharacterMoveRecord::blocked_by_wall) != 0;
    body->has_landed = body->has_landed || (body->phase == Body::rolling && body->contact);  // the roll is over
    body->displacement += place.translation() - body->position;
    body->position = place.translation();
    scene_frame_move(hero->frame, place);

    if (catches_ledge(hero, *body)) {
        return Body::hangs;
    }
    if (stands) {
        publish_support(*body, move);
        if (move.ground_frame) {
            body->place_on_support = place * rigid_inverse(scene_frame_world(move.ground_frame));
        }
    }
    if (body->phase == Body::rolling) {
        return actor_is_animated(hero) ? Body::goes_on : Body::has_ended;
    }
    return stands && body->velocity.y <= 0 ? land(hero, *body) : Body::goes_on;
}
GUEST_SUBSTITUTE(sub_000987F0, move_body);

}  // namespace

}  // namespace title
