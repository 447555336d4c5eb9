// Keeps a part of the level, such as its sky, around the view.
#include "title/special_levels/following_backdrop.h"

#include <utility>

#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_pivot.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_000D64E0, following_backdrop_update);
void following_backdrop_update() {
    const Ptr<SceneFrame> frame = *following_backdrop, view = *view_camera;
    const Ptr<ParentLink> link = frame ? frame->parent_link() : nullptr;
    const Ptr<ParentLink> view_link = view ? view->parent_link() : nullptr;
    if (!link || !view_link) {
        return;
    }
    if (link->frame != view_link->frame) {
        scene_frame_unlink(frame, link->frame);
        scene_frame_attach(view_link->frame, frame, SceneLink::is_visitor);
    }
    Mat4 place = scene_frame_world(frame);
    place.translation() = scene_frame_world(view).translation() - scene_frame_pivot(frame);
    scene_frame_place(frame, place);
}

GUEST_FUNCTION(sub_000D6650, following_backdrop_release);
void following_backdrop_release() {
    if (const Ptr<SceneFrame> frame = std::exchange(*following_backdrop, nullptr)) {
        scene_frame_destroy(frame);
    }
}

}  // namespace title
