// Ten squares that face the camera and turn on the screen.
#include "title/effects/sprites/turning_squares.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"

namespace title {

// Draws ten textured squares of random size around one shared centre, each turning on the screen
// at its own speed and facing the camera. Creation fills in the squares once, and a later start
// does not scatter them again. The shared phase callbacks handle commands and progress, while the
// draw function turns the squares and scales them by the strength of the phase.
static Ptr<TurningSquares> turning_squares_create(Ptr<char> name) {
    constexpr Number least_size{0x1FBF9C, 20}, size_spread{0x1FB4D4, 15};
    const auto effect = effect_create<TurningSquares>(name, turning_squares_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, Text{0x20C35C, "turning square.tga"}, BlendMode::blend);
        effect->square_count = effect_records_create(effect->squares, 10);
        for (TurningSquare& square : items(effect->squares, effect->square_count)) {
            square.angle = random_f32() * effect_full_turn;
            // From 20 to 35.
            square.size = random_f32() * size_spread + least_size;
            // The speed is 3 to 6 radians in a second before the direction is chosen.
            square.turn_speed = random_turn_speed((random_f32() + 1) * 3);
        }
    }
    return effect;
}
GUEST_FUNCTION(sub_0010F2F0, turning_squares_create);

GUEST_FUNCTION(sub_0010F340, turning_squares_draw);
void turning_squares_draw(Ptr<TurningSquares> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    const Vec3 centre = CameraSpace::of(matrix.translation());
    render_reset_draw_state();
    const CameraSpace space;
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (TurningSquare& square : items(effect->squares, effect->square_count)) {
        // The angle is stored back, so the turning advances with each call that draws and pauses
        // while the effect is not drawn.
        turn_on(square.angle, square.turn_speed);
        // The stored size stays that of the full-grown square; the strength is applied afresh each
        // time, so growing and shrinking do not add up.
        screen_square_draw(run, centre, square.size * phase_strength(*effect), effect_colour(1, 1, 1, 1), square.angle);
    }
}

}  // namespace title
