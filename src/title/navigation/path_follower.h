// Carries a level object along a path, turned the way it goes if wanted.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Path, speed and place of a carried level object.
struct PathFollowerBlock {
    enum State : u32 {
        before_path = 0,
        moving = 1,
        at_end = 2,
    };

    Ptr<CurvePath> path;
    f32 speed;
    b8 faces_path;  // turns along the path, else keeps its rotation
    State state;
    f32 path_parameter;  // point number and fraction
};
static_assert(sizeof(PathFollowerBlock) == 20);

/// Fills the path block inside an object with what a script has given it: path, speed and whether it faces along the
/// path.
void path_follower_create(Ptr<ActorRecord> object);

/// Turns the rotation rows of a matrix so that it faces along a direction.
void path_follower_face(Mat4& matrix, const Vec3& direction);

/// Puts the object on its path, then moves it along each frame and stops it at the end of an open path.
void path_follower_step(Ptr<ActorRecord> object, Ptr<PathFollowerBlock> follower);

/// Runs one step of an object with its own path block.
void path_follower_update(Ptr<ActorRecord> object);

}  // namespace title
