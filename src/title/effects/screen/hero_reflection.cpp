// A reflection is the tree of an object drawn once more through a mirror matrix.
#include "title/effects/screen/hero_reflection.h"

#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"

namespace title {

GUEST_FUNCTION(sub_0013B0B0, hero_reflection_reset)
void hero_reflection_reset() {
    *reflected_object = nullptr;
}

GUEST_FUNCTION(sub_0013B0D0, hero_reflection_draw_tree)
void hero_reflection_draw_tree(Ptr<SceneFrame> frame, const Mat4& matrix) {
    if (frame->is(SceneFrame::hidden)) {
        return;
    }
    if (const AnyCallback draw = node_types[frame->type].draw) {
        Mat4 place;
        scene_frame_interpolated_matrix(frame, place);
        draw.as<NodeDraw>()(frame, place * matrix, false);
    }
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_child]; link; link = link->next) {
        hero_reflection_draw_tree(link->frame, matrix);
    }
}

}  // namespace title
