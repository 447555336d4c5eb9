// Pairs of petals on their circles.
#include "title/effects/sprites/sinking_petals.h"

#include <algorithm>

#include "title/drawing/render_light.h"
#include "title/effects/bent_strips.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"

namespace title {

// Gives each pair of petals a random circle, turn, size and pace at height 0, which happens at
// creation and again at each start. A start also begins the run and asks for a new anchor, which
// the next draw takes from its matrix; the petals then circle that place even if the effect moves.
// The draw lowers the pairs and hands them to petals_draw with one alpha for all. The functions
// with petal in their names are shared with another class of swarm, which brings its own node
// type.
static void scatter(PetalSwarm& effect) {
    constexpr Number turn_speed{0x1FABBC, 0.05}, farthest{0x1FABC0, 150}, size{0x1FB5F0, 0.75};
    for (PetalPair& pair : items(effect.pairs, effect.count)) {
        pair.angle = petal_random_angle();
        pair.turn_speed = random_turn_speed(random_f32() * turn_speed);
        pair.radius = random_f32() * farthest;
        pair.turns = petal_random_turns();
        pair.height = 0;
        pair.size = (random_f32() + 1) * size;
        pair.pace = random_f32() + 1;
    }
}

// Only a start does anything; a stop is ignored and the run plays to its end.
static void sinking_petals_command(Ptr<PetalSwarm> effect, EffectCommand command, f32 value) {
    constexpr Number rate{0x205464, 0.15};
    if (command == EffectCommand::start) {
        petals_start(*effect, value * rate);
        scatter(*effect);
    }
}
GUEST_FUNCTION(sub_0011CD20, sinking_petals_command);

static Ptr<PetalSwarm> sinking_petals_create(Ptr<char> name) {
    const auto effect = petals_create(name, sinking_petals_node_type);
    if (effect) {
        effect->command = sinking_petals_command;
        // Fills the pairs so that a draw before the first start does not read unset values.
        scatter(*effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_0011CE00, sinking_petals_create);

GUEST_FUNCTION(sub_0011CE20, sinking_petals_draw);
void sinking_petals_draw(Ptr<PetalSwarm> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number fall_speed{0x1FABB8, 100}, fading_begin{0x1FAC2C, 0.8};
    constexpr f64 fading_rate = 5;
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    anchor_take(*effect, matrix);
    for (PetalPair& pair : items(effect->pairs, effect->count)) {
        // A pair with a pace of 1.5 sinks 3 units in a frame of 0.02 seconds.
        pair.height -= pair.pace * *effect_frame_time * fall_speed;
    }
    // Full alpha up to a progress of 0.8, then a straight fall: 0.5 at 0.9 and 0 at 1. The max
    // keeps it from going above 1 earlier.
    petals_draw(*effect, 1 - std::max(effect->progress - fading_begin, 0.0) * fading_rate);
}

// Leaves the command handler and the first values of the pairs to the caller, as
// sinking_petals_create shows.
Ptr<PetalSwarm> petals_create(Ptr<char> name, Ptr<u32> node_type) {
    const auto effect = effect_create<PetalSwarm>(name, node_type);
    if (effect) {
        effect->update = phased_effect_update_run;
        effect->get_state = phased_effect_get_state;
        effect_material_init(effect->material, Text{0x20C608, "petal.tga"}, BlendMode::blend);
        effect->count = effect_records_create(effect->pairs, 25);
        effect->wants_anchor = true;
    }
    return effect;
}

void petals_start(PetalSwarm& effect, f32 rate) {
    phase_begin(effect, EffectState::running, rate);
    effect.wants_anchor = true;
}

f32 petal_random_angle() {
    return random_f32() * effect_full_turn;
}

Vec3 petal_random_turns() {
    // Braces evaluate from left to right, so the random numbers go to x, y and z in that order.
    return {petal_random_angle(), petal_random_angle(), petal_random_angle()};
}

// Turns the pairs as well as drawing them, so a second call in a frame would turn them twice as
// fast.
void petals_draw(PetalSwarm& effect, f64 alpha) {
    constexpr Number width{0x1FBF9C, 20}, height{0x1FAC6C, 10}, length{0x1FD058, 40};
    const u32 colour = effect_colour(0.7, 0.6, 0.7, alpha);
    render_reset_draw_state();
    // Named so that it lives to the end of the function and covers all the strips.
    const CurrentMaterial material(effect.material);
    for (PetalPair& pair : items(effect.pairs, effect.count)) {
        tumble(pair.angle, pair.turns, pair.turn_speed);
        const Vec3 middle = effect.anchor + Vec3{0, pair.height, 0}, away = ring_point(pair.radius, pair.angle);
        // A pair of size 1.125 gets petals of 22.5 by 11.25 by 45.
        const Vec3 size = Vec3{width, height, length} * pair.size;
        bent_strip_draw(middle + away, pair.turns, size, colour);
        bent_strip_draw(middle - away, pair.turns, size, colour);
    }
}

}  // namespace title
