// The hero's throw, the flight of the object and its effect where it lands.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/carrying/thrown_object.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/effects/borrowed_effects.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/walking/airborne.h"
#include "title/input/pad_port.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_object_switching.h"
#include "title/obstacles/colliders.h"
#include "title/obstacles/flight_obstacle.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_0009CA80, thrown_object_effect_running);
u8 thrown_object_effect_running() {
    return *thrown_effect_is_running;
}

GUEST_FUNCTION(sub_0009CA90, thrown_object_effect_active);
u8 thrown_object_effect_active() {
    return *thrown_object_has_landed;
}

GUEST_FUNCTION(sub_0009CAA0, thrown_object_timer_step);
void thrown_object_timer_step() {
    if (!*thrown_effect_is_running) {
        return;
    }
    *thrown_effect_time -= *frame_duration;
    if (*thrown_effect_time < 0) {
        *thrown_effect_time = -1;
        *thrown_effect_is_running = false;
        *thrown_object_has_landed = false;
    }
}

static void come_to_rest(ThrownObject& thrown) {
    constexpr f32 effect_time = 5;  // seconds
    named_object_switch_off(thrown.object);
    *thrown_effect_time = effect_time;
    *thrown_effect_is_running = true;
    *thrown_object_has_landed = true;
    *thrown_landing_place = thrown.position;
    thrown.is_flying = false;
    follower_effect_play(thrown.object->frame, thrown.position, false);
}

GUEST_FUNCTION(sub_0009CF90, thrown_object_release_enter);
void thrown_object_release_enter(Ptr<ActorRecord>, ThrownObject& thrown) {
    if (thrown.is_flying && thrown.object) {
        come_to_rest(thrown);  // the one before takes effect where it is: there is only one object for all
    }
    hero_play_at(HeroModel::throwing, PlayMode::once, hero_models[HeroModel::throwing].rate * throwing_rate);
    thrown.is_released = false;
    thrown.throw_strength = 0;
    thrown.is_held = true;
}

namespace {

/// The longer the button is held, up to one second, the farther the object flies.
void gather_strength(ThrownObject& thrown) {
    constexpr f32 greatest_strength = 1;
    const InputControl& button = (*active_pad)->controls[thrown.control];
    if (thrown.is_held && button.value != 0) {
        thrown.throw_strength = std::min<f32>(thrown.throw_strength + *frame_duration, greatest_strength);
    } else {
        thrown.is_held = false;
    }
}

/// The object leaves the hero's hand as that points and turns in the air, never twice in quite the same way.
void release(Ptr<ActorRecord> hero, ThrownObject& thrown) {
    constexpr Number strength_factor{0x204FAC, 2.5}, least_strength{0x1FB5F0, 0.75};
    constexpr Number speed_unit{0x204454, 1000};
    constexpr Number stray_scale{0x1FBF9C, 20};

    Mat4 hand;
    pose_object_get_node_matrix(hero->models.pose, thrown.hand_node, hand);
    const Mat4& world = scene_frame_world(hero->frame);
    hand = hand * world;

    const f64 x = random_f32() - 0.5, y = random_f32() - 0.5, z = random_f32() - 0.5;
    const Vec3 stray{x, y, z};
    const f64 speed = (thrown.throw_strength * strength_factor + least_strength) * speed_unit;

    thrown.is_released = true;
    thrown.is_flying = true;
    thrown.position = hand.translation();
    thrown.velocity = normalised(hand.axis(2)) * static_cast<f32>(speed) + stray * static_cast<f32>(stray_scale);
    thrown.spin_axis = normalised(stray);
    thrown.spin_speed = static_cast<f32>(random_f32() * stray_scale);

    const Ptr<SceneFrame> frame = thrown.object->frame;
    scene_frame_change_parent(frame, scene_frame_parent(hero->frame));
    named_object_switch_on(thrown.object);
    scene_frame_place(frame, hand);
    scene_frame_skip_blend(frame);
}

}  // namespace

static bool release_step(Ptr<ActorRecord> hero, Ptr<ThrownObject> thrown) {
    constexpr Number release_frame{0x1FB5B0, 16};
    if (!thrown->is_released && thrown->object) {
        gather_strength(*thrown);
        if (actor_animation_frame(hero) >= release_frame) {
            release(hero, *thrown);
        }
    }
    return !actor_is_animated(hero);
}
GUEST_SUBSTITUTE(sub_0009CFE0, release_step);

namespace {

/// Thrown back by the surface, until it hardly jumps any more: then it rolls, slower and slower.
void bounce(ThrownObject& thrown, const SegmentHit& hit) {
    constexpr Number bounce_factor{0x1FAC3C, 1.5}, least_jump{0x1FABB8, 100};
    constexpr f64 friction = 2;  // part of the speed that rolling takes in a second
    Vec3 normal;
    triangle_normal(hit.triangle, normal);
    const f64 speed_into = dot(normal, thrown.velocity);
    const bool rolls = std::fabs(speed_into) < least_jump;
    thrown.velocity -= normal * static_cast<f32>(speed_into * (rolls ? 1 : f64{bounce_factor}));
    if (rolls) {
        thrown.velocity *= static_cast<f32>(std::max(1 - friction * *frame_duration, 0.0));
    }
    thrown.position = hit.point + normal * (speed_into < 0 ? 1.0f : -1.0f);
}

/// Turns it about its middle, which is where the flight has brought it.
void place_turning(const ThrownObject& thrown) {
    Mat4 place = scene_frame_world(thrown.object->frame);
    const f32 angle = static_cast<f32>(thrown.spin_speed * *frame_duration);
    Vec3 spin_axis = thrown.spin_axis;
    for (int i = 0; i < 3 && angle != 0; ++i) {
        const Vec3 axis = place.axis(i);
        vec3_rotate_about_axis(place.axis(i), axis, spin_axis, angle);
    }
    place.translation() = thrown.position - rotate(thrown.object->centre, place);
    scene_frame_move(thrown.object->frame, place);
}

void fly(Ptr<ActorRecord> hero, Ptr<ThrownObject> thrown) {
    constexpr f32 deepest_fall = 5000;  // below the hero; what falls deeper has left the world
    constexpr Number gravity{0x20443C, 2000}, fastest{0x204480, 10000};

    *last_thrown_object = thrown->object;
    if (!thrown->is_flying) {
        return;
    }
    thrown->velocity.y -= *frame_duration * gravity;
    if (const f64 speed = length(thrown->velocity); speed > fastest) {
        thrown->velocity *= static_cast<f32>(fastest / speed);
    }
    const Vec3 target = thrown->position + thrown->velocity * *frame_duration;
    SegmentHit hit{};
    if (!flight_obstacle_find(thrown->object, thrown->position, target, hit)) {
        thrown->position = target;
    } else {
        constexpr Number thrown_rest_speed{0x2063D8, 20};  // at or below it the thrown object comes to rest
        bounce(*thrown, hit);
        if (length(thrown->velocity) <= thrown_rest_speed) {
            come_to_rest(*thrown);
            return;
        }
    }
    place_turning(*thrown);
    if (scene_frame_world(hero->frame).translation().y - thrown->position.y > deepest_fall) {
        named_object_switch_off(thrown->object);
        thrown->is_flying = false;
    }
}
GUEST_SUBSTITUTE(sub_0009CAF0, fly);

}  // namespace

}  // namespace title
