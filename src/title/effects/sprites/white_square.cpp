// A white square that faces the camera. It shows all the time, whatever it is told.
#include "title/effects/sprites/white_square.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/scene/scene_draw_list.h"

namespace title {

// Draws one textured square of fixed size that faces the camera at the place of the effect.
// Creation installs the shared phase callbacks, so commands and state queries are still answered,
// but the draw function reads neither the state nor the progress.
static Ptr<WhiteSquare> white_square_create(Ptr<char> name) {
    const auto effect = effect_create<WhiteSquare>(name, white_square_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, Text{0x20C574, "facing square.tga"}, BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::one_sided);
    }
    return effect;
}
GUEST_FUNCTION(sub_00119110, white_square_create);

GUEST_FUNCTION(sub_00119150, white_square_draw);
void white_square_draw(Ptr<WhiteSquare> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number half_edge{0x1FAC6C, 10};
    // There is no test for the idle state here, so the square is queued even if no start was ever
    // given.
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    render_reset_draw_state();
    const CameraSpace space;
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    // Only the translation of the matrix is used, so turning or scaling the effect does not change
    // the square. Its edge is 20 long.
    screen_square_draw(run, CameraSpace::of(matrix.translation()), half_edge, effect_colour(1, 1, 1, 1));
}

}  // namespace title
