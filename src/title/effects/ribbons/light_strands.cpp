// The strands exist while there is an effect of the class.
#include "title/effects/ribbons/light_strands.h"

#include <span>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/rings/arc_whirl.h"
#include "title/effects/turning_arcs.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/system/heap.h"

namespace title {

/// red, green, blue, 0 to 255; a strand has a colour between the two.
constexpr Array<const Vec3, 2> strand_colours{0x21AFFC};

// Each value takes a random number of its own, so no two properties of a strand depend on each
// other. With 0.5 each time, radius is 17.5, half_width 6, height -40, end_height -35 and
// turn_speed 5.25. Radius and turn_speed are stored as halves of what light_strands_draw works
// with.
static void create_strand(LightStrand& strand) {
    constexpr Number least_radius{0x1FAE78, 15}, turn_speed{0x2060A0, 3.5}, height_range{0x1FAE78, 15},
        depth{0x204FA8, 80};
    constexpr f64 length = 4, radius_spread = 5, least_half_width = 4, lowest = -4, least_rise = 4, rise_spread = 2;
    strand.angle = random_f32() * effect_half_turn;
    strand.length = length;
    strand.radius = least_radius + random_f32() * radius_spread;
    strand.half_width = least_half_width * (1 + random_f32());
    strand.height = depth * random_f32() - depth;
    strand.end_height = strand.height + least_rise + random_f32() * rise_spread;
    strand.turn_speed = turn_speed * (1 + random_f32());
    const Vec3 colour = interpolate(strand_colours[0], strand_colours[1], random_f32()) * colour_unit;
    strand.colour = {colour.x, colour.y, colour.z, 1};
    // The two edges get separate random heights, so either may be the higher one and each strand
    // tilts in its own way: 0.5 gives 3.5, 0.2 gives -1.
    strand.outer_height = height_range * random_f32() + lowest;
    strand.inner_height = height_range * random_f32() + lowest;
}

constexpr Ptr<s32> shared_strand_count{0x3544C8};  // 25

static Ptr<LightStrands> light_strands_create(Ptr<char> name) {
    const auto effect = effect_create<LightStrands>(name, light_strands_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, arc_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::repeats);
        // Only the effect that finds a count of 0 makes the table; later ones just raise the
        // count. An effect that could not be created is not counted.
        if ((*light_strands_count)++ == 0) {
            *shared_strand_count = effect_records_create(*shared_strands, 25);
            for (LightStrand& strand : items(*shared_strands, *shared_strand_count)) {
                create_strand(strand);
            }
        }
        // The effect keeps its own copy of pointer and count, which stays valid because the table
        // lives until the count is back at 0.
        effect->strands = *shared_strands;
        effect->strand_count = *shared_strand_count;
    }
    return effect;
}
GUEST_FUNCTION(sub_0011DF30, light_strands_create);

GUEST_FUNCTION(sub_0011DF50, light_strands_destroy);
void light_strands_destroy(Ptr<LightStrands> effect) {
    // The first test keeps the count from falling below 0. With two effects, the first call leaves
    // 1 and the table stays; the second reaches 0 and frees it.
    if (*light_strands_count > 0 && --*light_strands_count == 0) {
        heap_free(*shared_strands);
        *shared_strands = nullptr;
    }
    material_effect_destroy(effect);
}

GUEST_FUNCTION(sub_0011DF90, light_strands_draw);
void light_strands_draw(Ptr<LightStrands> effect, const Mat4& matrix, bool draw_now) {
    // Leaving here also skips the turning, so the strands stand still in calls that draw nothing.
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    render_reset_draw_state();
    render_set_world(matrix);
    // Locals end in reverse order, so the run is over before the material goes; keep this order of
    // the two.
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    const std::span strands = items(effect->strands, effect->strand_count);
    for (std::size_t i = 0; i < strands.size(); ++i) {
        LightStrand& strand = strands[i];
        // The angle is written back to the shared record, so every effect that gets here moves the
        // strands on for all of them.
        turn_on(strand.angle, strand.turn_speed / 2);
        arc_draw(run, *effect, i, strand.angle, strand.length, [&](f64 along) -> ArcBorder {
            // The stored radius is doubled, and the outer edge comes first: 17.5 with a half_width
            // of 6 gives edges at 41 and 29.
            return {{strand.radius * 2 + strand.half_width, strand.radius * 2 - strand.half_width},
                    {strand.outer_height, strand.inner_height},
                    arc_colour(*effect, strand, along)};
        });
    }
}

}  // namespace title
