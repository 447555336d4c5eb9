// Ribbons of light that wind upwards around where the effect was started, brighten, and fade again by themselves.
#include "title/effects/ribbons/darkening_ribbons.h"

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/turning_arcs.h"

namespace title {

// Sets up winding ribbons for several classes and draws them around an anchor. A start command
// begins the phase and raises wants_anchor; the next immediate draw passes its matrix to
// anchor_take, turns the arcs and shows them.
static void winding_ribbons_command(Ptr<WindingRibbons> effect, EffectCommand command, f32 value) {
    phased_effect_command_start(effect, command, value);
    // The flag is merged in, so another command before the next draw does not cancel a request
    // that is still waiting.
    effect->wants_anchor |= command == EffectCommand::start;
}
GUEST_FUNCTION(sub_001161D0, winding_ribbons_command);

// The classes differ in node type and colour and share the least radius of 20. The result is null
// if the effect could not be created.
Ptr<WindingRibbons> winding_ribbons_create(Ptr<char> name, Ptr<u32> node_type, ArcColour colour) {
    constexpr Number least_radius{0x1FBF9C, 20};
    const auto effect = effect_create<WindingRibbons>(name, node_type);
    if (effect) {
        effect->update = phased_effect_update_run_and_stop;
        effect->get_state = phased_effect_get_state;
        effect->command = winding_ribbons_command;
        anchored_arcs_create(*effect, least_radius, colour);
    }
    return effect;
}

static Ptr<WindingRibbons> darkening_ribbons_create(Ptr<char> name) {
    return winding_ribbons_create(name, darkening_ribbons_node_type, ArcColour::blue);
}
GUEST_FUNCTION(sub_001163C0, darkening_ribbons_create);

GUEST_FUNCTION(sub_001163E0, darkening_ribbons_draw);
void darkening_ribbons_draw(Ptr<WindingRibbons> effect, const Mat4& matrix, bool draw_now) {
    constexpr f64 turn_speed = 5;
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Anchor and turning come before the test for being switched off, so hidden ribbons take their
    // place and go on turning.
    anchor_take(*effect, matrix);
    const std::span<TurningArc> arcs = items(effect->arcs, effect->count);
    arcs_turn(arcs, turn_speed);
    if (!effect_object_is_off(effect)) {
        anchored_draw_begin(*effect);
        upright_arcs_draw(*effect, effect->material, arcs);
    }
}

}  // namespace title
