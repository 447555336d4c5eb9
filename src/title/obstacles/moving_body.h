// Lets a loose body fall and bounce until it comes to rest.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Thrown thing that falls, bounces and comes to rest. More may follow.
struct MovingBody {
    Vec3 position;  // in the world
    Vec3 half_extents;
    Vec3 velocity;  // units in a second
    f32 gravity;
    f32 bounce;       // share of the speed that a bounce leaves
    f32 step_length;  // smallest of half_extents; longer moves are cut into such steps
    b8 is_moving;
    u8 unknown_49[3];
};
static_assert(offsetof(MovingBody, is_moving) == 48);

/// Memory in which a flying thing keeps what it can run into.
struct FlightBuffer {
    u8 unknown_0[16];
    u32 size;
    Ptr<void> block;
};
static_assert(sizeof(FlightBuffer) == 24);

/// Place, size, speed, gravity and bounce of a thrown thing.
struct MovingBodyStart {
    Vec3 half_extents;
    Vec3 position;
    Vec3 velocity;
    f32 gravity;
    f32 bounce;
};
static_assert(sizeof(MovingBodyStart) == 44);

/// Gives a body its place, size, velocity, gravity and bounce and sets it moving.
void moving_body_start(MovingBody& body, const MovingBodyStart& start);

/// Lets a body fall, move and bounce off the gathered colliders for one frame until it comes to rest.
void moving_body_update(MovingBody& body, GatherBuffer& colliders);

/// Frees the buffer's memory, if it has any.
void moving_body_release(FlightBuffer& buffer);

}  // namespace title
