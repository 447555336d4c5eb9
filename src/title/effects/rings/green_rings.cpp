// Green rings that spin where the effect was started, and widen while they fade.
#include "title/effects/rings/green_rings.h"

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/turning_arcs.h"

namespace title {

// Runs a set of spinning arcs that stays where it was started. A start asks for an anchor, which
// the next draw that is not skipped takes from its matrix; the update moves the phase and slows it
// for the way out. The arcs themselves are turned in the draw.
static void green_rings_command(Ptr<GreenRings> effect, EffectCommand command, f32 value) {
    phased_effect_command_start_stop(effect, command, value);
    // Added with "or", so another command that arrives before the draw cannot cancel a waiting
    // request.
    effect->wants_anchor |= command == EffectCommand::start;
}
GUEST_FUNCTION(sub_00117750, green_rings_command);

/// Fades in, and out again more slowly.
static void green_rings_update(Ptr<GreenRings> effect) {
    constexpr Number fading_speed{0x1FB5FC, 0.3};
    // Remembered before the shared update, which may change the state. The rate is thus cut once,
    // at the change; testing the state alone would shrink it again in each update.
    const bool grows = effect->state == EffectState::running;
    phased_effect_update_run_and_stop(effect);
    if (grows && effect->state == EffectState::stopping) {
        effect->rate *= fading_speed;
    }
}
GUEST_FUNCTION(sub_001177A0, green_rings_update);

static Ptr<GreenRings> green_rings_create(Ptr<char> name) {
    constexpr f64 least_radius = 5;
    constexpr f32 half_width = 5, height = 1;
    const auto effect = effect_create<GreenRings>(name, green_rings_node_type);
    if (effect) {
        effect->update = green_rings_update;
        effect->get_state = phased_effect_get_state;
        effect->command = green_rings_command;
        anchored_arcs_create(*effect, least_radius, ArcColour::green);
        // The arcs exist only after the call above, so their sizes are set here.
        for (TurningArc& arc : items(effect->arcs, effect->count)) {
            arc.half_width = half_width;
            arc.height = height;
        }
    }
    return effect;
}
GUEST_FUNCTION(sub_00117A10, green_rings_create);

GUEST_FUNCTION(sub_00117A60, green_rings_draw);
void green_rings_draw(Ptr<GreenRings> effect, const Mat4& matrix, bool draw_now) {
    constexpr f64 turn_speed = 5;
    if (!effect_draws_now(effect, matrix, draw_now) || effect_object_is_off(effect)) {
        return;
    }
    anchor_take(*effect, matrix);
    const std::span<TurningArc> arcs = items(effect->arcs, effect->count);
    arcs_turn(arcs, turn_speed);
    anchored_draw_begin(*effect);
    flat_arcs_draw(*effect, effect->material, arcs);
}

}  // namespace title
