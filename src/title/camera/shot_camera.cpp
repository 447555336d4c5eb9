// The timed camera shots that level scripts queue.
#include "title/camera/shot_camera.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/camera/follow_camera.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/hero/hold.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/angles.h"
#include "title/maths/curve_path.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_objects.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Plays timed shots from a queue whose slot 0 is the one on screen. The first shot queued holds
// the hero and starts at once; others wait behind it. Each update shows slot 0 and, when its time
// is over and another waits, moves the queue down and starts the next. The last shot stays until
// the mode is left, which frees the hero, resets the projection and empties the queue. The
// requested mode counts as well as the present one, so a shot just queued is noticed before the
// mode changes.
static bool is_shot_mode() {
    return *camera_mode == CameraMode::timed_shot || *next_camera_mode == CameraMode::timed_shot;
}

GUEST_FUNCTION(sub_00018470, shot_camera_is_running);
u32 shot_camera_is_running() {
    const CameraShot& shot = camera_shots[0];
    // While another shot waits, the clock does not matter. A last shot that starts at 10 and takes
    // 3 seconds runs up to and including 13.
    return is_shot_mode() && (*camera_shot_count > 1 || shot.start_time + shot.duration >= *game_clock);
}

constexpr Ptr<Mat4> shot_hero_matrix{0x3203F0};  // the hero's place when the first shot began

GUEST_FUNCTION(sub_000188D0, shot_camera_queue_shot);
void shot_camera_queue_shot(Ptr<TypePath> path, Ptr<NamedObject> path_object, Ptr<NamedObject> target, f32 duration,
                            u32 cut) {
    if (!path || !path_object || !path_object->frame || !target || !target->frame) {
        return;
    }
    // A last shot whose time is over still lies in slot 0. Setting the count to 0 lets the new one
    // take its place and start at once instead of waiting behind it.
    if (!shot_camera_is_running()) {
        *camera_shot_count = 0;
        hero_hold_start();
        scene_frame_copy_world_matrix((*hero_actor)->frame, *shot_hero_matrix);
    } else if (*camera_shot_count == u32{camera_shots.size()}) {
        return;
    }
    const u32 index = (*camera_shot_count)++;
    // A shot takes over the zoom at which the one before it ends, so the picture does not jump in
    // size between them. The times set here are provisional for a waiting shot: its start is set
    // again when it reaches slot 0.
    const f32 now = *game_clock, zoom = index > 0 ? camera_shots[index - 1].zoom_to : 1;
    camera_shots[index] = {
        .path = path,
        .path_owner = path_object,
        .start_time = now,
        .duration = duration,
        .first_target = target,
        .target = target,
        .turn_start = now,
        .turn_time = 0,
        .zoom_from = zoom,
        .zoom_to = zoom,
        .zoom_start = now,
        .zoom_time = 0,
        .is_cut = cut,
    };
    if (index == 0) {
        shot_camera_start_shot();
    }
    *next_camera_mode = CameraMode::timed_shot;
}

GUEST_FUNCTION(sub_00018390, shot_camera_set_target);
void shot_camera_set_target(Ptr<NamedObject> target, f32 seconds) {
    if (target && target->frame) {
        // Only the shot on screen is changed. Its first target stays, as the turn begins there.
        camera_shots[0].target = target;
        camera_shots[0].turn_start = *game_clock;
        camera_shots[0].turn_time = seconds;
    }
}

GUEST_FUNCTION(sub_000183C0, shot_camera_set_zoom);
void shot_camera_set_zoom(f32 from, f32 to, f32 seconds) {
    camera_shots[0].zoom_from = from;
    camera_shots[0].zoom_to = to;
    camera_shots[0].zoom_start = *game_clock;
    camera_shots[0].zoom_time = seconds;
    // Waiting shots copied the earlier zoom when they were queued. Without this, the picture would
    // fall back to it at the next shot.
    for (u32 i = 1; i < *camera_shot_count; ++i) {
        camera_shots[i].zoom_from = camera_shots[i].zoom_to = to;
    }
}

GUEST_FUNCTION(sub_00018460, shot_camera_clear);
void shot_camera_clear() {
    *camera_shot_count = 0;
}

/// Whether a level has released what the shot shows.
static bool is_lost(const CameraShot& shot) {
    const auto has_frame = [](Ptr<NamedObject> object) { return object && object->frame; };
    // Everything that show follows without a check of its own is tested here, so this has to be
    // asked before each picture.
    return !shot.path || !has_frame(shot.path_owner) || !has_frame(shot.first_target) || !has_frame(shot.target);
}

GUEST_FUNCTION(sub_00018330, shot_camera_start_shot);
void shot_camera_start_shot() {
    if (const Ptr<ParentLink> link = (*view_camera)->parent_link(); link && link->frame) {
        scene_frame_unlink(link->frame, *view_camera);
    }
    // For a lost shot the view stays without a parent, and the next update ends that shot.
    const Ptr<SceneFrame> target = is_lost(camera_shots[0]) ? nullptr : camera_shots[0].first_target->frame;
    if (const Ptr<ParentLink> link = target ? target->parent_link() : nullptr) {
        scene_frame_attach(link->frame, *view_camera, SceneLink::is_visitor);
    }
    // Time spent in the queue does not count: a shot of 3 seconds queued at 10 that gets its turn
    // at 14 lasts until 17.
    camera_shots[0].start_time = camera_shots[0].turn_start = *game_clock;
    cutscene_bars_close();
}

/// The camera looks at the upper half of its target, and turns from the first target to the next. For the middle of the
/// first one it takes the half sizes, and so looks a little past it: the paths of the levels are laid for that.
static Vec3 look_at_point(const CameraShot& shot) {
    const auto point_of = [](const NamedObject& object, const Vec3& middle) {
        return transform(middle + Vec3{0, object.half_extents.y * 0.5f, 0}, scene_frame_world(object.frame));
    };
    const Vec3 from = point_of(*shot.first_target, shot.first_target->half_extents);
    // This is the usual case, as shots are queued with a turn time of 0. It also keeps the
    // division below from a zero.
    if (!(shot.turn_time > 0)) {
        return from;
    }
    const f32 share = std::min((*game_clock - shot.turn_start) / shot.turn_time, 1.0f);
    // The squared sine falls from 1 to 0 as the share rises, slowly at both ends. At a third of
    // the time the first target still weighs 0.75, at half 0.5, and at the end only the new target
    // counts.
    const f32 sine = static_cast<f32>(math_sine(static_cast<f32>(right_angle * share - right_angle)));
    return from * (sine * sine) + point_of(*shot.target, shot.target->centre) * (1 - sine * sine);
}

static Vec3 path_point(const CameraShot& shot) {
    CurvePath& path = shot.path->path;
    Vec4 point{0, 0, 0, 1};
    // A path without points leaves the eye at the origin of the path's owner.
    if (path.point_count > 0) {
        const f32 share = shot.duration == 0 ? 0 : (*game_clock - shot.start_time) / shot.duration;
        // The parameter counts in points: with 5 points and 4 seconds, the eye is at the second
        // point after 1 second. The points lie in the owner's space, so the path moves along with
        // it.
        curve_path_evaluate(Ptr<CurvePath>::of(path), share * static_cast<f32>(path.point_count - 1), &point, nullptr);
    }
    return transform(point.xyz(), scene_frame_world(shot.path_owner->frame));
}

static f32 zoom_of(const CameraShot& shot) {
    // Without a zoom time the start value holds, not the end value. Otherwise the change is even:
    // from 1 to 3 in 4 seconds gives 1.5 after the first.
    if (shot.zoom_time == 0) {
        return shot.zoom_from;
    }
    const f32 share = std::clamp((*game_clock - shot.zoom_start) / shot.zoom_time, 0.0f, 1.0f);
    return (1 - share) * shot.zoom_from + share * shot.zoom_to;
}

static void show(CameraShot& shot) {
    const Vec3 eye = path_point(shot);
    Mat4 view = identity;
    mat4_set_look_at_rolled(view, eye, look_at_point(shot), 0);
    view.translation() = eye;
    scene_frame_move(*view_camera, view);

    const f32 zoom = zoom_of(shot);
    *projection_scale_x = static_cast<f32>(zoom * default_x_scale);
    *projection_scale_y = static_cast<f32>(zoom * default_y_scale);
    // The flag is cleared after one picture, so that only the jump to this shot goes unblended and
    // the movement along the path stays smooth.
    if (shot.is_cut) {
        scene_frame_skip_blend(*view_camera);
        shot.is_cut = 0;
    }
}

GUEST_FUNCTION(sub_000184C0, shot_camera_update);
void shot_camera_update() {
    CameraShot& shot = camera_shots[0];
    if (*camera_shot_count == 0) {
        return;
    }
    if (is_lost(shot)) {
        // The end now lies before the start, so the test below passes on to a waiting shot in this
        // same update, and shot_camera_is_running no longer counts a last one.
        shot.duration = -1;  // it is over
    } else {
        show(shot);
    }
    if (*game_clock > shot.start_time + shot.duration && *camera_shot_count > 1) {
        --*camera_shot_count;
        // The count is already lowered: of three shots, slots 1 and 2 move to 0 and 1. The ranges
        // overlap, which a forward copy allows because it writes below where it reads.
        std::copy_n(camera_shots.begin() + 1, *camera_shot_count, camera_shots.begin());
        shot_camera_start_shot();
    }
}

// The shots wrote the projection scales with each picture, so the defaults must be put back here,
// or the last zoom would remain.
GUEST_FUNCTION(sub_00018420, shot_camera_exit);
void shot_camera_exit() {
    hero_hold_end();
    *projection_scale_x = *default_projection_x;
    *projection_scale_y = *default_projection_y;
    *camera_shot_count = 0;
    cutscene_bars_open();
    follow_camera_place();
}

}  // namespace title
