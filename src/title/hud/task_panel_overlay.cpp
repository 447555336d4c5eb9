// Shows for a while that the list of tasks has changed.
#include "title/hud/task_panel_overlay.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/hud_count.h"
#include "title/progress/task_list.h"
#include "title/system/game_state.h"

namespace title {

/// False when the time has run out.
static bool count_down() {
    // The time stands still during a quest notice, so the picture keeps its remaining time and is
    // still drawn.
    if (*game_state != GameState::quest_notice) {
        hud_count_pass_time(*task_panel_time, *task_panel_picture);
    }
    if (*task_panel_time > 0) {
        return true;
    }
    // This runs once per showing, in the frame where the time reaches 0; later frames stop at the
    // caller's first test and never get here.
    resource_drop_demand_later(*task_panel_picture);
    return false;
}

GUEST_FUNCTION(sub_00052420, task_panel_overlay_draw);
void task_panel_overlay_draw() {
    if (!(*task_panel_time > 0) || !count_down()) {
        return;
    }
    if (const ResourceUse<TextureRecord> picture{*task_panel_picture}) {
        render_reset_draw_state();
        render_set_world(identity);
        // Opacity is the remaining time capped at 1: 2.5 draws fully opaque, 0.4 at 0.4.
        screen_picture_draw(picture, 32, 330, 160, 458, {1, 1, 1, std::min(*task_panel_time, 1.0f)});
    }
}

}  // namespace title
