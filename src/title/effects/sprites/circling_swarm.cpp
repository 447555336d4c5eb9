// A hundred pairs of small pieces that circle around where the effect was started.
#include "title/effects/sprites/circling_swarm.h"

#include "title/drawing/render_light.h"
#include "title/effects/bent_strips.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"

namespace title {

// The effect is stopped by the second command, and drifts apart in the second state.
static constexpr EffectCommand drift_apart = EffectCommand::hold;
// The update ends the effect in this state alone; a finished running state waits for the command.
static constexpr EffectState drifting_apart = EffectState::holding;

static void scatter_pieces(CirclingSwarm& effect) {
    constexpr Number least_radius{0x1FABD0, 50}, radius_spread{0x1FAF34, 200}, depth{0x1FABA8, 200},
        height_spread{0x1FAB38, 300}, least_size{0x1FB5F0, 0.75}, speed_spread{0x1FAC2C, 0.8},
        least_speed{0x20C1AC, 1.6};
    const auto angle = [] { return random_f32() * effect_full_turn; };
    for (SwarmPiece& piece : items(effect.pieces, effect.count)) {
        piece.angle = angle();
        // From 50 to 250.
        piece.radius = random_f32() * radius_spread + least_radius;
        piece.turns = {angle(), angle(), angle()};
        // From 200 below the anchor to 100 above it.
        piece.height = random_f32() * height_spread - depth;
        piece.size = (random_f32() + 1) * least_size;
        // Passes on 1.6 to 2.4.
        piece.turn_speed = random_turn_speed(random_f32() * speed_spread + least_speed);
    }
}

static void circling_swarm_command(Ptr<CirclingSwarm> effect, EffectCommand command, f32 value) {
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value);
        effect->wants_anchor = true;
        // New places are drawn for a start only. Drifting apart keeps the pieces and the anchor,
        // so that the swarm on the screen is the one that scatters.
        scatter_pieces(*effect);
    } else if (command == drift_apart) {
        phase_begin(*effect, drifting_apart, value);
    }
}
GUEST_FUNCTION(sub_00113350, circling_swarm_command);

static void circling_swarm_update(Ptr<CirclingSwarm> effect) {
    // When the phase is over, the progress is pinned to 1 in each update. The running state then
    // stays, and the swarm circles at full size until it is told to drift apart; drifting apart
    // turns idle instead.
    if (effect->state != EffectState::idle && phase_advance(*effect)) {
        effect->progress = 1;
        if (effect->state == drifting_apart) {
            effect->state = EffectState::idle;
        }
    }
}
GUEST_FUNCTION(sub_001133C0, circling_swarm_update);

static Ptr<CirclingSwarm> circling_swarm_create(Ptr<char> name) {
    const auto effect = effect_create<CirclingSwarm>(name, circling_swarm_node_type);
    if (effect) {
        effect->update = circling_swarm_update;
        effect->get_state = phased_effect_get_state;
        effect->command = circling_swarm_command;
        effect->wants_anchor = true;
        effect_material_init(effect->material, Text{0x20C414, "swarm.tga"}, BlendMode::blend);
        // The count that comes back bounds the loops over the pieces, scatter_pieces below
        // included.
        effect->count = effect_records_create(effect->pieces, 100);
        scatter_pieces(*effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_001134E0, circling_swarm_create);

/// The pieces come out of the ground below the anchor, and drift apart at their own heights.
static void draw_pieces(CirclingSwarm& effect) {
    constexpr Number depth{0x1FABA8, 200}, length{0x1FABD0, 50}, width{0x1FC8B0, 40}, height{0x1FAC6C, 10};
    const f64 progress = effect.progress;
    const bool grows = effect.state == EffectState::running;
    // While drifting, the pieces stay opaque up to a progress of 0.5, where the formula gives 1;
    // at 0.75 the alpha is 0.5 and at 1 it is 0.
    const u32 colour = effect_colour(0.5, 0.6, 0.5, grows ? 1 : (1 - progress) * 2);
    const CurrentMaterial material(effect.material);
    for (SwarmPiece& piece : items(effect.pieces, effect.count)) {
        // Called once for a pair and before the inner loop, so both pieces share the same angles.
        tumble(piece.angle, piece.turns, piece.turn_speed);
        // For a radius of 100, a progress of 0.5 gives 50 while growing and 150 while drifting.
        // Growing ends at 100, where drifting begins with a progress of 0.
        const f64 radius = piece.radius * (grows ? progress : 1 + progress);
        // Rises from 200 below the anchor to the piece's own height: for a height of 0 it is -200,
        // -100 and 0 at a progress of 0, 0.5 and 1. It therefore meets the fixed height used while
        // drifting.
        const f64 lift = grows ? (piece.height + depth) * progress - depth : piece.height;
        // The negative radius puts the second piece of the pair on the opposite side of the
        // circle, at the same height.
        for (const f64 side : {radius, -radius}) {
            bent_strip_draw(effect.anchor + ring_point(side, piece.angle, lift), piece.turns,
                            Vec3{width, height, length} * piece.size, colour);
        }
    }
}

GUEST_FUNCTION(sub_00113500, circling_swarm_draw);
void circling_swarm_draw(Ptr<CirclingSwarm> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        // draw_pieces reads the anchor, so it has to be taken first. The pieces then stay around
        // it, even if later matrices differ.
        anchor_take(*effect, matrix);
        render_reset_draw_state();
        draw_pieces(*effect);
    }
}

}  // namespace title
