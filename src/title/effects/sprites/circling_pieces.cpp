// Six pieces that circle around where the effect was started, sink and fade.
#include "title/effects/sprites/circling_pieces.h"

#include "title/drawing/render_light.h"
#include "title/effects/bent_strips.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/particles/particle_burst.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"

namespace title {

// Scatters six pieces on circles around an anchor, and turns and sinks them until the phase has
// run out. A start rescatters them, asks for a new anchor and requests one burst of particles; the
// next actual draw takes the anchor and passes the burst on. The update advances just the
// progress, which sets the fading, while the draw moves the pieces by the frame time. Commands
// other than a start are ignored.
static void scatter_pieces(CirclingPieces& effect) {
    constexpr Number greatest_radius{0x20626C, 150}, least_size{0x1FB5F0, 0.75}, least_fall{0x1FB5EC, 0.4},
        fall_spread{0x1FABE4, 0.2};
    const auto angle = [] { return random_f32() * effect_full_turn; };
    for (CirclingPiece& piece : items(effect.pieces, effect.count)) {
        piece.angle = angle();
        piece.turn_speed = random_turn_speed(random_f32());
        piece.radius = random_f32() * greatest_radius;
        piece.turns = {angle(), angle(), angle()};
        piece.height = 0;
        // From 0.75 to 1.5.
        piece.size = (1 + random_f32()) * least_size;
        // From 0.4 to 0.6, which draw_pieces multiplies by 100: a piece sinks 40 to 60 units in a
        // second.
        piece.fall_speed = random_f32() * fall_spread + least_fall;
    }
}

static void circling_pieces_command(Ptr<CirclingPieces> effect, EffectCommand command, f32 value) {
    constexpr Number speed{0x205464, 0.15};
    if (command == EffectCommand::start) {
        // The value is scaled down, so 1 begins the phase with 0.15.
        phase_begin(*effect, EffectState::running, value * speed);
        effect->wants_anchor = true;
        // Left to the draw because the place of the burst comes from its matrix.
        effect->burst_is_requested = true;
        scatter_pieces(*effect);
    }
}
GUEST_FUNCTION(sub_0010E190, circling_pieces_command);

static Ptr<CirclingPieces> circling_pieces_create(Ptr<char> name) {
    const auto effect = effect_create<CirclingPieces>(name, circling_pieces_node_type);
    if (effect) {
        effect->update = phased_effect_update_run;
        effect->get_state = phased_effect_get_state;
        effect->command = circling_pieces_command;
        effect->wants_anchor = true;
        effect_material_init(effect->material, Text{0x20C338, "piece.tga"}, BlendMode::blend);
        // Later loops use the count that comes back, so the pieces must be made before they are
        // scattered.
        effect->count = effect_records_create(effect->pieces, 6);
        scatter_pieces(*effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_0010E290, circling_pieces_create);

static void draw_pieces(CirclingPieces& effect) {
    constexpr Number fall_speed{0x1FABB8, 100}, fading_begin{0x1FAC2C, 0.8}, length{0x1FD058, 40}, width{0x1FBF9C, 20},
        height{0x1FAC6C, 10};
    constexpr f64 fading_slope = 5;
    // Opaque up to a progress of 0.8, where the formula gives 1 or more; then 0.9 gives 0.5 and 1
    // gives 0.
    const u32 colour = effect_colour(1, 1, 1, 1 - (effect.progress - fading_begin) * fading_slope);
    const CurrentMaterial material(effect.material);
    for (CirclingPiece& piece : items(effect.pieces, effect.count)) {
        // Changes the stored angles, so how far a piece has turned depends on the frames drawn,
        // not on the progress.
        tumble(piece.angle, piece.turns, piece.turn_speed);
        // A fall speed of 0.5 in a frame of 0.02 seconds lowers the piece by 0.5 * 0.02 * 100 = 1.
        piece.height -= piece.fall_speed * *effect_frame_time * fall_speed;
        bent_strip_draw(effect.anchor + ring_point(piece.radius, piece.angle, piece.height), piece.turns,
                        Vec3{width, height, length} * piece.size, colour);
    }
}

GUEST_FUNCTION(sub_0010E2B0, circling_pieces_draw);
void circling_pieces_draw(Ptr<CirclingPieces> effect, const Mat4& matrix, bool draw_now) {
    // Leaving here moves no piece and keeps the burst request for the draw that follows.
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Must come before draw_pieces, which places the pieces around the anchor and not around the
    // matrix.
    anchor_take(*effect, matrix);
    if (effect->burst_is_requested) {
        constexpr Number brightness{0x201028, 0.5};
        const f32 grey = brightness;
        const Vec4 colour{grey, grey, grey, 1};
        particle_burst_request(matrix.translation(), colour, colour);
        // Cleared at once, so a start gives one burst however many frames are drawn.
        effect->burst_is_requested = false;
    }
    render_reset_draw_state();
    draw_pieces(*effect);
}

}  // namespace title
