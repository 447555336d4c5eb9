// The item that the hero throws and takes back: its flight with bounces, its rest, and the effect at it.
#include "title/hero/carrying/follower_slot.h"

#include <cmath>

#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/collision/collision_query.h"
#include "title/effects/borrowed_effects.h"
#include "title/hero/walking/movement_step.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_object_switching.h"
#include "title/obstacles/colliders.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

constexpr f32 effect_time = 4;  // seconds
constexpr f32 rest_time = 5;    // seconds

GUEST_FUNCTION(sub_00097000, follower_slot_effect_active);
u32 follower_slot_effect_active() {
    return *follower_phase == FollowerPhase::effect_running;
}

GUEST_FUNCTION(sub_00097060, follower_slot_effect_running);
u32 follower_slot_effect_running() {
    return *follower_effect_is_running;
}

constexpr Ptr<f32> follower_effect_time{0x33E170};  // seconds until its effect ends

GUEST_FUNCTION(sub_00097010, follower_slot_effect_start);
void follower_slot_effect_start() {
    *follower_phase = FollowerPhase::effect_running;
    *follower_effect_time = effect_time;
    const Ptr<SceneFrame> frame = (*hero_follower)->frame;
    *follower_place = scene_frame_world(frame).translation();  // it may still have been flying
    follower_effect_play(frame, *follower_place, true);
}

namespace {

void take_back() {
    *follower_phase = FollowerPhase::with_hero;
    named_object_switch_off(*hero_follower);
}

/// The item flies through the hero as if he were not there.
void gather_obstacles(const Vec3& place, GatherBuffer& colliders) {
    constexpr f32 reach = 100;
    collider_gather(place, reach, colliders, *hero_follower);
    for (u32 i = 0; i < colliders.count; ++i) {
        if (colliders.entries[i].owner == *hero_actor) {
            colliders.entries[i] = {};
        }
    }
}

constexpr Ptr<f32> follower_rest_time{0x33E16C};  // seconds for which it can still be picked up
constexpr Ptr<f32> follower_place_w{0x33E168};    // fourth number of the row from which follower_place was copied

/// Thrown back by the surface, and slowed down along it. The item lies still once it hardly rises any more.
void bounce(const CollisionHit& surface, const Vec4& place) {
    constexpr f32 kept_along = 0.5f;
    constexpr Number least_rise{0x1FAC10, 50};

    const Vec3& corner = surface.corners[0].xyz();
    const Vec3 normal = normalised(cross(surface.corners[1].xyz() - corner, surface.corners[2].xyz() - corner));
    Vec3& velocity = *follower_velocity;
    velocity += normal * static_cast<f32>(dot(normal, velocity) * follower_bounce);
    velocity.x *= kept_along;
    velocity.z *= kept_along;
    if (least_rise > std::fabs(velocity.y)) {
        *follower_rest_time = rest_time;
        *follower_effect_time = effect_time;
        *follower_place = place.xyz();
        *follower_place_w = place.w;
        *follower_phase = FollowerPhase::lying;
    }
}

/// Something that moves has struck the item: it jumps off anywhere.
void jump_off() {
    constexpr f32 speed = 200;
    const f64 side = random_f32();
    *follower_velocity = normalised(Vec3{side, 1, 1 - side}) * speed;
}

/// Moves the item by a part of the frame and returns which part was not used up.
f64 fly(f64 remaining, Ptr<GatherBuffer> colliders) {
    constexpr u32 moves_by_itself = 184;
    const Ptr<SceneFrame> frame = (*hero_follower)->frame;
    Mat4 world = scene_frame_world(frame);
    const Vec3 start = world.translation();

    CharacterMoveRecord request{};
    request.request_flags = moves_by_itself;
    request.move = *follower_velocity * static_cast<f32>(*frame_duration * remaining);
    request.colliders = colliders;
    request.pass_limit = 5;
    Mat4 reached = identity;
    reached.translation() = start;
    movement_step_run((*hero_follower).as<ActorRecord>(), reached, request);

    const f64 way = length(request.move);
    remaining = way == 0 ? 0 : remaining - distance(start, reached.translation()) / way;
    world.translation() = reached.translation();
    scene_frame_move(frame, world);

    if (request.result_flags & CharacterMoveRecord::touched_surface) {
        bounce(request.ground_triangle, world.rows[3]);
    }
    if ((request.result_flags & CharacterMoveRecord::touched_something) && *follower_phase != FollowerPhase::lying) {
        jump_off();
    }
    return remaining;
}

void update_flight() {
    constexpr Number longest_flight{0x1FAE78, 15}, gravity{0x20443C, 2000};
    constexpr Number least_remainder{0x1FABC8, 0.01};
    constexpr Number follower_fall_limit{0x206264, -1500};  // vertical speed that the fall does not pass
    constexpr int bounce_limit = 5;

    *follower_flight_time += *frame_duration;
    if (*follower_flight_time > longest_flight) {
        follower_slot_effect_start();
    }
    f32& rise = follower_velocity->y;
    rise -= *frame_duration * gravity;
    if (rise < follower_fall_limit) {
        rise = follower_fall_limit;
    }
    const GuestLocal<GatherBuffer> colliders;
    gather_obstacles(scene_frame_world((*hero_follower)->frame).translation(), *colliders);
    f64 remaining = 1;
    for (int i = 0; i < bounce_limit && (i == 0 || remaining > least_remainder); ++i) {
        remaining = fly(remaining, colliders);
    }
}

f64 distance_squared_to_hero() {
    return distance_squared(*follower_place, hero_position());
}

void update_rest() {
    constexpr Number reach_squared{0x1FABC0, 150};
    if (reach_squared > distance_squared_to_hero()) {
        take_back();
        item_award(Item::follower);
        return;
    }
    *follower_rest_time -= *frame_duration;
    if (*follower_rest_time < 0) {
        take_back();
    }
}

void update_effect() {
    constexpr Number follower_near_distance_squared{0x20625C, 10000};
    if (follower_near_distance_squared > distance_squared_to_hero()) {
        *follower_is_near = true;
    }
    *follower_effect_time -= *frame_duration;
    *follower_effect_is_running = true;
    if (*follower_effect_time < 0) {
        take_back();
    }
}

}  // namespace

GUEST_FUNCTION(sub_00097070, follower_slot_update);
void follower_slot_update() {
    if (!*hero_follower) {  // what the last level left must not go on in this one
        *follower_phase = FollowerPhase::with_hero;
        *follower_effect_is_running = *follower_is_near = false;
        return;
    }
    switch (*follower_phase) {
        case FollowerPhase::with_hero:
            *follower_effect_is_running = false;
            *follower_is_near = false;
            named_object_switch_off(*hero_follower);
            break;
        case FollowerPhase::flying:
            update_flight();
            break;
        case FollowerPhase::lying:
            update_rest();
            break;
        case FollowerPhase::effect_running:
            update_effect();
            break;
    }
}

}  // namespace title
