// A white square that faces the camera. It shows all the time, whatever it is told.
#include "title/effects/classes/effect_b42_white_square.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/scene/scene_draw_list.h"

namespace title {

// Draws one textured square at the translation of its matrix. The shared phase handlers are
// installed and take commands, but the draw routine never reads the state or strength of the
// phase, so neither changes the size or colour of the square.
static Ptr<EffectB42> effect_b42_create(Ptr<char> name) {
    const auto effect = effect_create<EffectB42>(name, effect_b42_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, facing_square_texture_name, BlendModes::blend,
                             MaterialFlags::usual | MaterialFlags::one_sided);
    }
    return effect;
}
GUEST_FUNCTION(sub_00119110, effect_b42_create)

GUEST_FUNCTION(sub_00119150, effect_b42_draw)
void effect_b42_draw(Ptr<EffectB42> effect, const Mat4& matrix, bool draw_now) {
    constexpr Ptr<const f32> half_edge{0x1FAC6C};
    // The first call only puts the effect and its matrix on the draw list; drawing waits for a
    // call with draw_now set.
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    render_reset_draw_state();
    const CameraSpace space;
    // These locals are destroyed in reverse order when the function ends: the run first, then the
    // material, then the camera space.
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKinds::triangles);
    screen_square_draw(run, CameraSpace::of(matrix.translation()), *half_edge, effect_colour(1, 1, 1, 1));
}

}  // namespace title
