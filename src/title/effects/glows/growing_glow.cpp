// A glow that grows to its full size and stays until it is stopped.
#include "title/effects/glows/growing_glow.h"

#include "title/drawing/render_light.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"

namespace title {

// Shows one sprite whose size follows the phase strength, multiplied by a factor that can be set
// from outside. Start begins the running phase at the given rate, and stop goes straight to idle
// without a stopping phase, so the glow is gone at the next draw. The shared update moves the
// phase, which the draw only reads.
static void growing_glow_command(Ptr<GrowingGlow> effect, EffectCommand command, f32 value) {
    if (command == EffectCommand::start || command == EffectCommand::stop) {
        phase_begin(*effect, command == EffectCommand::start ? EffectState::running : EffectState::idle, value);
    }
}
GUEST_FUNCTION(sub_00116C20, growing_glow_command);

static Ptr<GrowingGlow> growing_glow_create(Ptr<char> name) {
    const auto effect = effect_create<GrowingGlow>(name, growing_glow_node_type);
    constexpr Number glow_size{0x1FABD0, 50};
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = growing_glow_command;
        effect_material_init_glow(effect->glow);
        effect->glow.size = glow_size;
        // A neutral factor, so the glow has its normal size until growing_glow_set_size is called.
        effect->size = 1;
    }
    return effect;
}
GUEST_FUNCTION(sub_00116CF0, growing_glow_create);

GUEST_FUNCTION(sub_00116D10, growing_glow_destroy);
void growing_glow_destroy(Ptr<GrowingGlow> effect) {
    // The sprite lies inside the effect, so its material is released while the effect is still in
    // the list.
    effect_material_release(effect->glow);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_00116E70, growing_glow_set_size);
void growing_glow_set_size(Ptr<GrowingGlow> effect, f32 size) {
    effect->size = size;
}

GUEST_FUNCTION(sub_00116D30, growing_glow_draw);
void growing_glow_draw(Ptr<GrowingGlow> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number grey{0x1FB5EC, 0.4}, unit{0x1FB4E4, 0.2};
    // The idle test stands first, so effect_draws_last is not called for an idle effect.
    if (effect->state == EffectState::idle || !effect_draws_last(effect, matrix, draw_now)) {
        return;
    }
    render_reset_draw_state();
    const f32 light = grey;
    effect->glow.colour = {light, light, light, 1};
    // At strength 1 and factor 1 the scale is 1 / 2 * 1 * 0.2 = 0.1; a factor of 3 makes it 0.3.
    effect_sprite_draw(effect->glow, CameraSpace::of(matrix.translation()),
                       phase_strength(*effect) / 2 * effect->size * unit);
}

}  // namespace title
