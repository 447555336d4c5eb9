// A beam between white and green, of two bands that cross along it.
#include "title/effects/rays/beam_flash.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/maths/random_numbers.h"

namespace title {

// Flashes a beam as two flat bands that cross along its length. A start begins the running phase
// and picks a tint, the shared phase update moves the progress on, and the draw reads both
// together with the two ends, which have to be set from outside.
static void beam_flash_command(Ptr<BeamFlash> effect, EffectCommand command, f32 value) {
    constexpr Number blue{0x1FB5FC, 0.3};
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value);
        const Vec4 tint{0, 1, static_cast<f32>(blue), 1}, white{1, 1, 1, 1};
        // One random number blends all channels. At 0.5 the mix is {0.5, 1, 0.65, 1}, and halved
        // it is {0.25, 0.5, 0.325, 0.5}.
        effect->colour = interpolate(white, tint, static_cast<f32>(random_f32())) * 0.5f;
    }
}
GUEST_FUNCTION(sub_000FDEB0, beam_flash_command);

static Ptr<BeamFlash> beam_flash_create(Ptr<char> name) {
    const auto effect = effect_create<BeamFlash>(name, beam_flash_node_type);
    if (effect) {
        effect->update = phased_effect_update_run;
        effect->get_state = phased_effect_get_state;
        effect->command = beam_flash_command;
        effect_material_init(effect->material, nullptr, BlendMode::add);
    }
    return effect;
}
GUEST_FUNCTION(sub_000FE070, beam_flash_create);

GUEST_FUNCTION(sub_000FE090, beam_flash_draw);
void beam_flash_draw(Ptr<BeamFlash> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number half_width{0x1FAC6C, 10};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    const Vec3 along = normalised(effect->end - effect->begin);
    // Level and at right angles to the beam: {1, 0, 0} gives {0, 0, -1}, and the cross product
    // below then gives {0, 1, 0} for the second band.
    const Vec3 sideways = normalised(Vec3{along.z, 0, -along.x});  // of an upright beam: along z
    // The material adds its colour to the picture, so fading to black makes the beam vanish.
    const u32 colour = effect_colour(effect->colour * (1 - effect->progress));
    render_reset_draw_state();
    render_set_world(identity);
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (const Vec3& direction : {sideways, cross(along, sideways)}) {
        const Vec3 across = direction * static_cast<f32>(half_width);
        run.add_quad({effect->begin - across, colour}, {effect->begin + across, colour}, {effect->end + across, colour},
                     {effect->end - across, colour});
    }
}

}  // namespace title
