// An object that falls when the ground below it is gone.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Record of an object that can fall.
struct FallingObjectRecord {
    enum State : s32 {
        at_rest = 0,
        falling = 1,
        tipping_over = 2,
    };

    State state;
    Ptr<void> former_controller;  // controller of the object when the record was made
    u8 unknown_8[8];
    f32 speed;            // units in a frame
    Vec3 start;           // of the fall
    Vec3 ground;          // where it lands
    Vec3 first_position;  // where the level put it
    u8 unknown_56[8];
    f32 tip_angle;  // degrees
    u8 unknown_68[12];
    Mat4 placement;  // at rest
    u8 unknown_144[8];
    Vec3 tip_direction;  // only an x or z of 1 or -1 counts
    u8 unknown_164[80];
    Vec3 position;
};
static_assert(sizeof(FallingObjectRecord) == 256);

/// Makes the record of an object that can fall and remembers its placement.
void falling_object_create(Ptr<ActorRecord> object);

/// Moves a falling object down for one frame, straight or turning, until it lies on the ground.
void falling_object_update(Ptr<ActorRecord> object);

/// Tells whether a segment meets anything but the object itself and gives the contact point.
bool falling_object_probe(Ptr<ActorRecord> object, const Vec3& from, const Vec3& to, Vec3& contact);

/// Lets an object at rest fall when the ground below it is far enough down; true when it falls.
bool falling_object_start(Ptr<ActorRecord> object);

}  // namespace title
