// Points that turn at random, like those of placed_points.
#include "title/effects/random_counter_list.h"

#include "title/drawing/material_block.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/placed_points.h"
#include "title/files/resource_cache.h"
#include "title/maths/random_numbers.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Runs a list of randomly turning points through init, update, draw and shutdown, with all its
// state at fixed guest addresses. Init empties the list and marks it open. Update and draw go by
// the stored count, so they do nothing while it is 0, and draw relies on a buffer and material
// that have been set up beforehand.
static std::span<PlacedPoint> all_points() {
    return items(*random_counter_entries, *random_counter_count);
}

GUEST_FUNCTION(sub_000F4930, random_counter_list_init)
void random_counter_list_init() {
    *random_counter_entries = nullptr;
    *random_counter_count = 0;
    *random_counter_buffer = nullptr;
    *random_counter_list_is_open = 1;
}

GUEST_FUNCTION(sub_000F4950, random_counter_list_shutdown)
void random_counter_list_shutdown() {
    heap_free(*random_counter_entries);
    // Texture and buffer go together: without a buffer there is no counted fetch to take back and
    // no texture to release.
    if (*random_counter_buffer) {
        buffer_record_destroy(*random_counter_buffer);
        --(*random_counter_texture)->fetch_count;
        resource_release(*random_counter_texture);
    }
}

GUEST_FUNCTION(sub_000F4A20, random_counter_list_update)
void random_counter_list_update() {
    constexpr f32 last_turn = 31;
    for (PlacedPoint& point : all_points()) {
        // Each call is one step, whatever the frame time. A point at 31 that rises to 32 starts
        // again at 0.
        point.turn += random_u32() % 2 == 0;
        if (point.turn > last_turn) {
            point.turn = 0;
        }
    }
}

GUEST_FUNCTION(sub_000F4990, random_counter_list_draw)
void random_counter_list_draw() {
    if (all_points().empty()) {
        return;
    }
    Mat4 camera;
    scene_frame_interpolated_matrix(*view_camera, camera);
    render_set_view(*view_camera, camera);
    render_set_viewport(-1, 1, -1, 1);
    render_set_world(identity);
    material_block_apply(*random_counter_material);
    sprite_batch_draw_standard(*random_counter_buffer, *random_counter_entries, SpriteFlags::in_world);
}

}  // namespace title
