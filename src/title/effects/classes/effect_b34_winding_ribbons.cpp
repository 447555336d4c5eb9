// Ribbons of light that wind upwards around where the effect was started, brighten, and fade again by themselves.
#include "title/effects/classes/effect_b34_winding_ribbons.h"

#include "title/effects/effect_class.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_list.h"
#include "title/effects/turning_arcs.h"

namespace title {

// Builds effects that carry a set of turning arcs, and starts, turns and draws them. A start
// command raises wants_anchor beside the usual phase start, and the draw routine passes the effect
// and its matrix to anchor_take before it touches the arcs. winding_ribbons_create takes the node
// type and colour from its caller, so other classes can share the set-up.
static void winding_ribbons_command(Ptr<EffectB34> effect, EffectCommand command, f32 value) {
    phased_effect_command_start(effect, command, value);
    // Or-ing keeps a request that is still pending: a command other than start adds false and
    // leaves the flag as it was.
    effect->wants_anchor |= command == EffectCommands::start;
}
GUEST_FUNCTION(sub_001161D0, winding_ribbons_command)

Ptr<EffectB34> winding_ribbons_create(Ptr<char> name, Ptr<u32> node_type, ArcColour colour) {
    const auto effect = effect_create<EffectB34>(name, node_type);
    if (effect) {
        effect->update = phased_effect_update_run_and_stop;
        effect->get_state = phased_effect_get_state;
        effect->command = winding_ribbons_command;
        anchored_arcs_create(*effect, 20, colour);
    }
    return effect;
}

static Ptr<EffectB34> effect_b34_create(Ptr<char> name) {
    return winding_ribbons_create(name, effect_b34_node_type, ArcColour::blue);
}
GUEST_FUNCTION(sub_001163C0, effect_b34_create)

GUEST_FUNCTION(sub_001163E0, effect_b34_draw)
void effect_b34_draw(Ptr<EffectB34> effect, const Mat4& matrix, bool draw_now) {
    constexpr f64 turn_speed = 5;
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    anchor_take(*effect, matrix);
    const std::span<TurningArc> arcs = items(effect->arcs, effect->count);
    // The arcs turn before the check below, so they move on even in a draw that
    // effect_object_is_off keeps from showing them.
    arcs_turn(arcs, turn_speed);
    if (!effect_object_is_off(effect)) {
        anchored_draw_begin(*effect);
        upright_arcs_draw(*effect, effect->material, arcs);
    }
}

}  // namespace title
