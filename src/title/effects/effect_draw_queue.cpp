// The queue of effects that are drawn when the rest of the scene is.
#include "title/effects/effect_draw_queue.h"

#include <algorithm>
#include <span>

#include "title/drawing/render_transform.h"
#include "title/effects/effect_list.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/game_state.h"
#include "title/system/log_once.h"

namespace title {

// Keeps waiting effects and copies of their world matrices under the same index, with
// queued_effect_count marking the part in use. Adding appends, drawing walks from the front and
// then sets the count to 0, and a reset sets only the count. An effect destroyed while it waits
// must be taken out first, or the draw would read its type through a stale pointer.
constexpr Array<Ptr<EffectObject>, 50> queued_effects{held<0x3507D0>};
constexpr Array<Mat4, 50> queued_effect_matrices{0x3508A0};  // world matrices of queued_effects

GUEST_FUNCTION(sub_000F5D60, effect_draw_queue_add);
void effect_draw_queue_add(Ptr<EffectObject> effect, const Mat4& matrix) {
    const u32 place = *queued_effect_count;
    if (place < u32{queued_effects.size()}) {
        queued_effects[place] = effect;
        queued_effect_matrices[place] = matrix;
        *queued_effect_count = place + 1;
    } else {
        log_once("[EFFECT] too many effects wait for the scene: some are not drawn");
    }
}

GUEST_FUNCTION(sub_000F5DA0, effect_draw_queue_draw);
void effect_draw_queue_draw() {
    if (*queued_effect_count == 0) {
        return;
    }
    *effect_queue_is_drawn = 1;
    if (const Ptr<CameraNode> camera = *view_camera) {
        Mat4 camera_world;
        scene_frame_interpolated_matrix(camera, camera_world);
        render_set_view(camera, camera_world);
    }
    for (u32 i = 0; i < *queued_effect_count; ++i) {  // an effect may queue others while it is drawn
        // Null is a slot that effect_draw_queue_remove has blanked.
        if (const Ptr<EffectObject> effect = queued_effects[i]) {
            node_types[effect->type].draw.as<EffectDraw>()(effect, queued_effect_matrices[i], true);
        }
    }
    *effect_queue_is_drawn = 0;
    *queued_effect_count = 0;
}

GUEST_FUNCTION(sub_000F5D50, effect_draw_queue_reset);
void effect_draw_queue_reset() {
    *queued_effect_count = 0;
}

void effect_draw_queue_remove(Ptr<EffectObject> effect) {
    // Slots are blanked and not closed up, so the others keep their matrices: A, B, A without A
    // becomes null, B, null, and the count stays 3.
    const std::span effects(queued_effects.begin(), *queued_effect_count);
    std::replace(effects.begin(), effects.end(), effect, Ptr<EffectObject>{});
}

}  // namespace title
