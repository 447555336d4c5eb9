// Carries a level object along a path, turned the way it goes if wanted.
#include "title/navigation/path_follower.h"

#include <bit>

#include "title/actors/actor_record.h"
#include "title/maths/curve_path.h"
#include "title/navigation/point_curve_advance.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

/// It lies in the object itself, from the word on in which others have their controller.
static Ptr<PathFollowerBlock> follower_of(Ptr<ActorRecord> object) {
    // The cast takes the address of the controller field, not the pointer stored in it.
    return Ptr<Ptr<void>>::of(object->controller).as<PathFollowerBlock>();
}

// The walk fields of the record serve as script input here: walk_grid holds the curve and
// walk_path the speed. path_parameter is not named, so it becomes 0.
GUEST_RETURNING(sub_00079670, path_follower_create, 0);
void path_follower_create(Ptr<ActorRecord> object) {
    // The bits are taken over unchanged, not converted as a number: an address of 0x3F800000 is a
    // speed of 1.0.
    const f32 speed = std::bit_cast<f32>(object->walk_path.address);
    *follower_of(object) = {.path = object->walk_grid.as<CurvePath>(),
                            .speed = speed,
                            .faces_path = object->walk_value == 1,
                            .state = PathFollowerBlock::before_path};
}

GUEST_FUNCTION(sub_000798E0, path_follower_update);
void path_follower_update(Ptr<ActorRecord> object) {
    path_follower_step(object, follower_of(object));
}

/// Once it moves, the object passes from room to room.
static void place_on_path(Ptr<SceneFrame> frame, const Vec3& point, Vec3 direction, const PathFollowerBlock& follower) {
    // Starting from the present matrix keeps the rotation when faces_path is off.
    Mat4 place = scene_frame_world(frame);
    if (follower.faces_path) {
        // Without its height the direction only turns the object about the upright axis, so it
        // does not tilt on slopes.
        direction.y = 0;
        path_follower_face(place, normalised(direction));
    }
    place.translation() = point;
    scene_frame_place(frame, place, follower.state == PathFollowerBlock::moving);
}

GUEST_FUNCTION(sub_00079720, path_follower_step);
void path_follower_step(Ptr<ActorRecord> object, Ptr<PathFollowerBlock> follower) {
    constexpr s32 steps = 10;
    const Ptr<CurvePath> path = follower->path;
    // Checked on each step, before the path is read further. With at_end set, neither branch below
    // runs and the object stays where it is.
    if (!path || path->point_count < 2) {
        follower->state = PathFollowerBlock::at_end;
    }
    if (follower->state == PathFollowerBlock::before_path) {
        Vec4 point, direction;
        follower->path_parameter = 0;
        curve_path_evaluate(path, 0, &point, &direction);
        place_on_path(object->frame, point.xyz(), direction.xyz(), *follower);
        scene_frame_skip_blend(object->frame);
        // Set only after place_on_path, which hands the state on: the first placement must still
        // count as not moving.
        follower->state = PathFollowerBlock::moving;
    } else if (follower->state == PathFollowerBlock::moving) {
        // The advance leaves the direction alone where the curve hardly changes, so it needs a
        // value beforehand.
        Vec3 point, direction{};
        // The slope is measured anew in each of the ten sub-steps. The point is the one from
        // before the last sub-step's advance, so the parameter is already slightly ahead of it.
        point_curve_advance(path, follower->path_parameter, point, &direction, follower->speed, steps);
        place_on_path(object->frame, point, direction, *follower);
        const bool is_at_end = follower->path_parameter >= static_cast<f32>(path->point_count - 1);
        if (is_at_end && path->is_closed) {
            // A whole lap is taken off: with 5 points, 4.2 becomes -0.8.
            follower->path_parameter -= static_cast<f32>(path->point_count);
        } else if (is_at_end) {
            follower->state = PathFollowerBlock::at_end;
        }
    }
}

// The direction must be a unit vector and not vertical, since it is stored as it is and crossed
// with up. (0, 0, 1) gives axis 0 as (1, 0, 0) and axis 1 as (0, 1, 0). The translation is left
// alone.
GUEST_FUNCTION(sub_000796B0, path_follower_face);
void path_follower_face(Mat4& matrix, const Vec3& direction) {
    constexpr Vec3 up{0, 1, 0};
    matrix.axis(2) = direction;
    matrix.axis(0) = normalised(cross(up, direction));
    matrix.axis(1) = normalised(cross(matrix.axis(2), matrix.axis(0)));
}

}  // namespace title
