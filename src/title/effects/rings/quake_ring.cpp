// A ring that grows over the ground. Who sends it finds out by itself when it reaches the hero.
#include "title/effects/rings/quake_ring.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_draw_queue.h"
#include "title/effects/effect_material.h"
#include "title/effects/ring_band.h"
#include "title/effects/rings/sprouting_rings.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"

namespace title {

// Draws one ring that spreads from the effect's place, swelling in height and opacity up to the
// middle of its phase and fading again after it. A start command sets the phase going, and
// draw_ring derives all measures from the progress and the scale. Drawing is put off to the effect
// queue, which holds the effect with its matrix until its turn. Nothing here tests what the ring
// touches.
static void quake_ring_command(Ptr<QuakeRing> effect, EffectCommand command, f32 value) {
    constexpr Number speed{0x1FB5F0, 0.75};
    // The value is slowed to three quarters on its way to the shared handler, so 2 becomes 1.5.
    phased_effect_command_start(effect, command, value * speed);
}
GUEST_FUNCTION(sub_00112540, quake_ring_command);

static Ptr<QuakeRing> quake_ring_create(Ptr<char> name) {
    const auto effect = effect_create<QuakeRing>(name, quake_ring_node_type);
    if (effect) {
        effect->update = phased_effect_update_run_past_end;
        effect->get_state = phased_effect_get_state;
        effect->command = quake_ring_command;
        effect_material_init(effect->material, rising_band_texture_name, BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::repeats);
        // Without this the radius would be multiplied by whatever the field held until someone
        // called quake_ring_set_scale.
        effect->scale = 1;
    }
    return effect;
}
GUEST_FUNCTION(sub_001125F0, quake_ring_create);

static void draw_ring(QuakeRing& effect) {
    constexpr Number reach{0x1FABA8, 200}, widening{0x205494, 1.2}, least_height{0x1FBC88, 30},
        height_spread{0x1FABB8, 100}, texture_top{0x1FAC38, 0.1}, side_angle{0x20C264, 0.31415927};
    const f64 radius = effect.scale * effect.progress * reach;
    // Half a turn of sine is 0 at both ends and 1 in the middle, so the ring appears and vanishes
    // without a jump. At progress 0.5 and scale 1 the radius is 100, the top radius 120 and the
    // height 130. The scale changes the radii but not the height.
    const f64 strength = math_sine(effect.progress * effect_half_turn);
    const CurrentMaterial material(effect.material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    ring_band_draw(run,
                   {.radius = radius,
                    .top_radius = radius * widening,
                    .height = strength * height_spread + least_height,
                    .side_count = 20,
                    .side_angle = side_angle,
                    .texture_step = 0.5,
                    .texture_top = texture_top},
                   effect_colour(1, 1, 1, strength));
}

/// The ring covers all else: it waits for the end of the frame.
GUEST_FUNCTION(sub_00112610, quake_ring_draw);
void quake_ring_draw(Ptr<QuakeRing> effect, const Mat4& matrix, bool draw_now) {
    if (effect->state == EffectState::idle) {
        return;
    }
    // Geometry is made only while the queue is being drawn. At other times the effect is queued,
    // unless draw_now is set, in which case the call does nothing.
    if (*effect_queue_is_drawn) {
        Mat4 place = identity;
        place.translation() = matrix.translation();
        render_reset_draw_state();
        render_set_world(place);
        draw_ring(*effect);
    } else if (!draw_now) {
        effect_draw_queue_add(effect, matrix);
    }
}

GUEST_FUNCTION(sub_00112A90, quake_ring_set_scale);
// The radius is worked out anew at each draw, so a change in the middle of a run shows at once as
// a jump in size.
void quake_ring_set_scale(Ptr<QuakeRing> effect, f32 scale) {
    effect->scale = scale;
}

GUEST_FUNCTION(sub_00112AB0, quake_ring_get_scale);
f64 quake_ring_get_scale(Ptr<QuakeRing> effect) {
    return effect->scale;
}

}  // namespace title
