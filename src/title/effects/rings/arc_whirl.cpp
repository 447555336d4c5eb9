// Seventy-five flat arcs that turn around a place, brighter towards one end.
#include "title/effects/rings/arc_whirl.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/turning_arcs.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"

namespace title {

// Gives each effect its own set of arcs with random shapes, speeds and greys, made once at
// creation. A drawing first turns the whole set and then draws it with the effect's material, so
// the arcs move only in calls that draw. Creation, turning and drawing all reach the arcs through
// the same span.
static std::span<TurningArc> arcs_of(ArcWhirl& effect) {
    return items(effect.arcs, effect.arc_count);
}

static void create_arc(TurningArc& arc) {
    constexpr Number radius_spread{0x1FABB8, 100}, lift{0x1FB690, 60}, least_speed{0x1FB5F4, 0.25},
        speed_spread{0x1FAC3C, 1.5}, least_grey{0x1FABE4, 0.2}, grey_spread{0x1FAC2C, 0.8}, least_rise{0x1FAC6C, 10};
    constexpr f64 least_size = 5;
    arc.angle = random_f32() * effect_half_turn;
    arc.length = 1 + random_f32();
    // With a random number of 0.5 each time, radius is 55, half_width 7.5, height -30, end_height
    // -15, turn_speed 1 and grey 0.6.
    arc.radius = least_size + random_f32() * radius_spread;
    arc.half_width = least_size * (1 + random_f32());
    arc.height = lift * (random_f32() - 1);
    // Builds on height, which must be set before it, so that each arc ends higher than it begins.
    arc.end_height = arc.height + least_rise * (1 + random_f32());
    arc.turn_speed = least_speed + random_f32() * speed_spread;
    // One random number serves all three channels, which keeps the arc free of any tint.
    const f32 grey = least_grey + random_f32() * grey_spread;
    arc.colour = {grey, grey, grey, 1};
}

static Ptr<ArcWhirl> arc_whirl_create(Ptr<char> name) {
    const auto effect = effect_create<ArcWhirl>(name, arc_whirl_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, arc_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::repeats);
        effect->arc_count = effect_records_create(effect->arcs, 75);
        // arcs_of reads both arcs and arc_count, so it can be used only after the records exist
        // and the count is stored.
        std::ranges::for_each(arcs_of(*effect), create_arc);
    }
    return effect;
}
GUEST_FUNCTION(sub_00135350, arc_whirl_create);

GUEST_FUNCTION(sub_001353A0, arc_whirl_draw);
void arc_whirl_draw(Ptr<ArcWhirl> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number turn_speed{0x1FAC6C, 10};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // The new angles are stored in the arcs themselves, and the next drawing goes on from there.
    arcs_turn(arcs_of(*effect), turn_speed);
    render_reset_draw_state();
    render_set_world(matrix);
    flat_arcs_draw(*effect, effect->material, arcs_of(*effect));
}

}  // namespace title
