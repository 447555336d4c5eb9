// Nobody comes nearer to the sky, however far he goes.
#include "title/special_levels/following_backdrop.h"

#include <utility>

#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_pivot.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Keeps a backdrop centred on the camera, so that travelling never brings it closer. Each update
// first moves it into the camera's room when the two differ, then places it around the eye; the
// update does nothing while either frame is absent or without a parent.
void backdrop_keep_around_view(Ptr<SceneFrame> backdrop) {
    const Ptr<SceneFrame> view = *view_camera;
    const Ptr<SceneFrame> parent = scene_frame_parent(backdrop), room = scene_frame_parent(view);
    if (parent != room) {
        if (parent) {
            scene_frame_unlink(backdrop, parent);
        }
        if (room) {
            scene_frame_attach(room, backdrop, SceneLink::is_visitor);
        }
    }
    const auto place_around = [&](const Vec3& eye) {
        Mat4 world = scene_frame_world(backdrop);
        // Only the position changes, so the backdrop does not turn with the camera. Taking off the
        // pivot puts that point, not the frame's origin, at the eye.
        world.translation() = eye - scene_frame_pivot(backdrop);
        scene_frame_place(backdrop, world);
    };
    // Pictures show both between their places of two ticks, of which several may have passed since the last picture.
    scene_frame_sync(view);
    // Placed at the old eye first, with blending cut there, then at the new one: pictures in
    // between blend along the camera's own way.
    place_around(view->previous_world().translation());
    scene_frame_skip_blend(backdrop);
    place_around(view->world().translation());
}

GUEST_FUNCTION(sub_000D64E0, following_backdrop_update);
void following_backdrop_update() {
    const Ptr<SceneFrame> backdrop = *following_backdrop, view = *view_camera;
    if (backdrop && view && scene_frame_parent(backdrop) && scene_frame_parent(view)) {
        backdrop_keep_around_view(backdrop);
    }
}

GUEST_FUNCTION(sub_000D6650, following_backdrop_release);
void following_backdrop_release() {
    if (const Ptr<SceneFrame> frame = std::exchange(*following_backdrop, nullptr)) {
        scene_frame_destroy(frame);
    }
}

}  // namespace title
