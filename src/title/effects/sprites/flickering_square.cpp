// An upright square that flickers, and grows and shrinks once for each start.
#include "title/effects/sprites/flickering_square.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/facing_matrix.h"

namespace title {

// Draws one square that stands at the effect's place and takes its orientation from the shared
// facing matrix. The start command hands twice its value to the phased start, and the shared
// update runs the phases. The draw turns the strength of the phase into the size, while the
// flicker changes the alpha alone. Nothing is kept between frames besides the phase and the
// material.
static void flickering_square_command(Ptr<FlickeringSquare> effect, EffectCommand command, f32 value) {
    phased_effect_command_start(effect, command, value * 2);
}
GUEST_FUNCTION(sub_00116EE0, flickering_square_command);

static Ptr<FlickeringSquare> flickering_square_create(Ptr<char> name) {
    const auto effect = effect_create<FlickeringSquare>(name, flickering_square_node_type);
    if (effect) {
        effect->update = phased_effect_update_run_and_stop;
        effect->get_state = phased_effect_get_state;
        effect->command = flickering_square_command;
        effect_material_init(effect->material, Text{0x20C538, "flickering square.tga"}, BlendMode::add);
    }
    return effect;
}
GUEST_FUNCTION(sub_00117020, flickering_square_create);

/// Texture coordinates: lower left, lower right, upper left, upper right.
constexpr Array<const Vec2, 4> flickering_square_corners{0x21AFC4};

GUEST_FUNCTION(sub_00117040, flickering_square_draw);
void flickering_square_draw(Ptr<FlickeringSquare> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number half_width{0x1FB690, 60}, half_height{0x204FA8, 80}, least_alpha{0x1FAF30, 0.7},
        alpha_spread{0x1FB5FC, 0.3};
    // The object is tested second, so this happens only in a call that really draws.
    if (!effect_draws_now(effect, matrix, draw_now) || effect_object_is_off(effect)) {
        return;
    }
    render_reset_draw_state();
    // A copy, since the translation is replaced and the facing matrix is shared with others.
    Mat4 place = *facing_matrix;
    place.translation() = matrix.translation();
    render_set_world(place);

    // Alpha is at least 0.7 and gains up to 0.3 from the flicker, so the square wavers without
    // going out.
    const u32 colour = effect_colour(1, 1, 1, least_alpha + alpha_spread * flicker(effect));
    // Both are measured from the centre: at full strength the square is 120 wide and 160 high, at
    // half strength 60 by 80, and at 0 it has no area.
    const f64 width = phase_strength(*effect) * half_width, height = phase_strength(*effect) * half_height;
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    // The corners go round the edge from the lower right, but the table is stored row by row,
    // hence the indices 1, 3, 2, 0. Position and index have to be changed together or the texture
    // is twisted.
    run.add_quad({{width, -height, 0}, colour, flickering_square_corners[1]},
                 {{width, height, 0}, colour, flickering_square_corners[3]},
                 {{-width, height, 0}, colour, flickering_square_corners[2]},
                 {{-width, -height, 0}, colour, flickering_square_corners[0]});
}

}  // namespace title
