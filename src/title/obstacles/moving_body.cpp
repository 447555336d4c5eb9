// A loose body moves as far as it can in each frame, bounces off what it touches and uses up the rest of the frame.
#include "title/obstacles/moving_body.h"

#include <algorithm>
#include <cmath>

#include "title/collision/collision_query.h"
#include "title/hero/walking/airborne.h"
#include "title/obstacles/colliders.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

GUEST_FUNCTION(sub_00064080, moving_body_start);
void moving_body_start(MovingBody& body, const MovingBodyStart& start) {
    body.position = start.position;
    body.half_extents = start.half_extents;
    body.velocity = start.velocity;
    body.gravity = start.gravity;
    body.bounce = start.bounce;
    body.step_length = std::min({start.half_extents.x, start.half_extents.y, start.half_extents.z});
    body.is_moving = true;
}

GUEST_FUNCTION(sub_000CC100, moving_body_release);
void moving_body_release(FlightBuffer& buffer) {
    if (buffer.block) {
        heap_free(buffer.block);
        buffer.block = nullptr;
        buffer.size = 0;
    }
}

namespace {

void drop_entries_without_frame(GatherBuffer& colliders) {
    for (GatherEntry& entry : items(Ptr<GatherEntry>::of(colliders.entries[0]), colliders.count)) {
        if (!entry.frame) {
            entry = {};
        }
    }
}

/// Whether the body has room where it is; else `touched` tells what it touches.
bool has_room(const MovingBody& body, const GatherBuffer& colliders, Ptr<CollisionHit> touched) {
    const GuestLocal<Mat4> place(identity);
    place->translation() = body.position;
    BodyMoveRecord test{};
    test.placement = place;
    test.half_extents = body.half_extents;
    test.colliders = Ptr<const GatherBuffer>::of(colliders);
    test.pass_limit = 1;
    test.triangle = touched;
    return collider_body_resolve(test);
}

/// Moves the body for a time, in steps that are no longer than it is itself. Returns whether it had room all the way.
bool move(MovingBody& body, f32 time, const GatherBuffer& colliders, Ptr<CollisionHit> touched) {
    body.velocity.y -= body.gravity * time;
    const Vec3 way = body.velocity * time;
    const f32 distance = static_cast<f32>(length(way));
    if (body.step_length > distance || !(body.step_length > 0)) {
        body.position += way;
        return has_room(body, colliders, touched);
    }
    const u32 step_count = static_cast<u32>(distance / body.step_length);
    const Vec3 step = way * (1 / distance) * body.step_length;
    for (u32 i = 0; i < step_count; ++i) {
        body.position += step;
        if (!has_room(body, colliders, touched)) {
            return false;
        }
    }
    const f32 rest = distance - static_cast<f32>(step_count) * body.step_length;
    if (rest == 0) {
        return true;
    }
    body.position += normalised(way) * rest;
    return has_room(body, colliders, touched);
}

/// Throws a velocity back from a surface. Returns false when the body comes to rest there.
bool bounce(Vec3& velocity, f32 factor, const CollisionHit& surface) {
    constexpr f32 least_rise = 1;
    constexpr Number kept_along{0x1FAC2C, 0.8};
    Vec3 normal;
    triangle_normal(surface, normal);
    const f32 speed_into = static_cast<f32>(dot(normal, velocity));
    if (speed_into == 0) {
        return false;
    }
    velocity += normal * (0 - (factor + 1) * speed_into);
    if (std::fabs(velocity.y) < least_rise) {
        return false;
    }
    velocity.x *= kept_along;
    velocity.z *= kept_along;
    return true;
}

}  // namespace

GUEST_FUNCTION(sub_00064100, moving_body_update);
void moving_body_update(MovingBody& body, GatherBuffer& colliders) {
    constexpr Number least_interval{0x1FABC8, 0.01}, end_of_frame{0x1FB4E0, 0.99};
    constexpr int last_pass = 6, search_limit = 5;

    if (!body.is_moving) {
        return;
    }
    drop_entries_without_frame(colliders);

    // Shares of the frame: up to which the body has moved, at which it touched something, and to be tried next. What it
    // can move without touching anything is found by halving.
    f32 reached = 0, blocked = 1, next = 1;
    Vec3 position = body.position, velocity = body.velocity;  // at `reached`
    bool has_touched = false;
    const GuestLocal<CollisionHit> touched;
    for (int pass = 0; pass <= last_pass; ++pass) {
        body.position = position;
        body.velocity = velocity;
        if (move(body, *frame_duration * (next - reached), colliders, touched)) {
            position = body.position;
            velocity = body.velocity;
            reached = next;
            next = (blocked + next) * 0.5f;
        } else {
            body.position = position;
            body.velocity = velocity;
            has_touched = true;
            blocked = next;
            next = (next + reached) * 0.5f;
        }
        if (std::fabs(blocked - reached) >= least_interval && pass != search_limit) {
            continue;
        }
        if (next >= end_of_frame) {
            return;
        }
        if (has_touched) {
            if (!bounce(velocity, body.bounce, *touched)) {
                body.is_moving = false;
                return;
            }
            blocked = 1;
            has_touched = false;
        }
    }
}

}  // namespace title
