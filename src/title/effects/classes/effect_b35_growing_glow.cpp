// A glow that grows to its full size and stays until it is stopped.
#include "title/effects/classes/effect_b35_growing_glow.h"

#include "title/drawing/render_light.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"

namespace title {

// Shows one glow sprite at the translation of the matrix it is drawn with, sized by the strength
// of the current phase. Start and stop both go through phase_begin with the value of the command,
// and other commands are ignored. Stop asks for the idle state directly, and the draw routine
// shows nothing in that state.
static void effect_b35_command(Ptr<EffectB35> effect, EffectCommand command, f32 value) {
    if (command == EffectCommands::start || command == EffectCommands::stop) {
        phase_begin(*effect, command == EffectCommands::start ? EffectStates::running : EffectStates::idle, value);
    }
}
GUEST_FUNCTION(sub_00116C20, effect_b35_command)

static Ptr<EffectB35> effect_b35_create(Ptr<char> name) {
    const auto effect = effect_create<EffectB35>(name, effect_b35_node_type);
    constexpr Ptr<const f32> glow_size{0x1FABD0};
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = effect_b35_command;
        effect_material_init_glow(effect->glow);
        effect->glow.size = *glow_size;
        // With a factor of 1 the glow keeps its plain size until effect_b35_set_size is called.
        effect->size = 1;
    }
    return effect;
}
GUEST_FUNCTION(sub_00116CF0, effect_b35_create)

GUEST_FUNCTION(sub_00116D10, effect_b35_destroy)
void effect_b35_destroy(Ptr<EffectB35> effect) {
    // The glow is a member of the effect, so its material is released before the effect itself
    // goes to effect_list_remove.
    effect_material_release(effect->glow);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_00116E70, effect_b35_set_size)
void effect_b35_set_size(Ptr<EffectB35> effect, f32 size) {
    effect->size = size;
}

GUEST_FUNCTION(sub_00116D30, effect_b35_draw)
void effect_b35_draw(Ptr<EffectB35> effect, const Mat4& matrix, bool draw_now) {
    constexpr Ptr<const f32> grey{0x1FB5EC}, unit{0x1FB4E4};
    // The idle test comes first, so an idle effect never reaches effect_draws_last.
    if (effect->state == EffectStates::idle || !effect_draws_last(effect, matrix, draw_now)) {
        return;
    }
    render_reset_draw_state();
    const f32 light = *grey;
    effect->glow.colour = {light, light, light, 1};
    // The factors multiply: at strength 1 and size 1 the sprite gets half of unit, and at size 2
    // the whole of it.
    effect_sprite_draw(effect->glow, CameraSpace::of(matrix.translation()),
                       phase_strength(*effect) / 2 * effect->size * *unit);
}

}  // namespace title
