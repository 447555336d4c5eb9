// The collectibles screen has sparkles of its own, which move like those of the page of saved games.
#include "title/menus/collectibles/sparkle_layer.h"

#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_list.h"
#include "title/menus/sparkle_field.h"

namespace title {

GUEST_FUNCTION(sub_00036A10, sparkle_layer_draw);
void sparkle_layer_draw() {
    render_reset_draw_state();
    material_block_apply(*collectibles_sparkle_material);
    sparkles_draw(*collectibles_sparkles);
}

GUEST_FUNCTION(sub_00036AF0, sparkle_layer_update);
void sparkle_layer_update() {
    sparkles_move(*collectibles_sparkles, static_cast<f32>(effect_frame_steps()));
}

}  // namespace title
