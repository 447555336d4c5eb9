// Two rings around a place, which stand upright however its frame is turned.
#include "title/effects/rings/sprouting_rings.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/ring_band.h"

namespace title {

// Draws two upright rings, one inside the other, that grow from the ground and sink back as the
// phase strength changes. The sprouting rings supply only their node type and measures, while
// upright_rings_create and upright_rings_draw do the work and can serve another class with other
// measures. One scroll value in the effect moves both textures, with opposite signs.
static Ptr<UprightRings> sprouting_rings_create(Ptr<char> name) {
    return upright_rings_create(name, sprouting_rings_node_type);
}
GUEST_FUNCTION(sub_00104920, sprouting_rings_create);

GUEST_FUNCTION(sub_00104940, sprouting_rings_draw);
void sprouting_rings_draw(Ptr<UprightRings> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number first_radius{0x1FABD0, 50}, second_radius{0x205010, 25}, widening{0x205494, 1.2},
        height{0x1FAF34, 200};
    // The tops are wider than the feet by a fifth: radius 50 opens to 60, and 25 to 30.
    const auto ring = [&](f64 radius) -> UprightRing { return {radius, radius * widening, height}; };
    upright_rings_draw(effect, matrix, draw_now, ring(first_radius), ring(second_radius));
}

Ptr<UprightRings> upright_rings_create(Ptr<char> name, Ptr<u32> node_type) {
    const auto effect = effect_create<UprightRings>(name, node_type);
    if (effect) {
        effect->update = phased_effect_update_fade_and_rewind;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        // The repeat flag is needed because the texture coordinate runs far past 1: twenty sides
        // of 0.5 each lay the image ten times around a ring.
        effect_material_init(effect->material, rising_band_texture_name, BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::repeats);
    }
    return effect;
}

// Only the height follows the strength, while radii and alpha stay fixed. A strength of 0.5 makes
// a ring of 200 stand 100 high, and at 0 it is flat. Twenty sides of 0.31415927 radians close the
// circle.
static void draw_ring(const PrimitiveRun& run, const UprightRing& ring, f64 strength, f64 scroll) {
    constexpr Number side_angle{0x20C264, 0.31415927}, texture_top{0x1FABBC, 0.05};
    ring_band_draw(run,
                   {.radius = ring.radius,
                    .top_radius = ring.top_radius,
                    .height = ring.height * strength,
                    .side_count = 20,
                    .side_angle = side_angle,
                    .texture_step = 0.5,
                    .texture_top = texture_top,
                    .texture_begin = scroll},
                   effect_colour(1, 1, 1, 0.8));
}

void upright_rings_draw(Ptr<UprightRings> effect, const Mat4& matrix, bool draw_now, const UprightRing& first,
                        const UprightRing& second) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    effect->scroll += *effect_frame_time;
    // One whole unit of scroll is one repeat of the image, so taking 1 away does not show: 1.05
    // goes on as 0.05. It is taken only once per draw, which keeps the range as long as a frame
    // adds no more than 1.
    if (effect->scroll > 1) {
        effect->scroll -= 1;
    }
    render_reset_draw_state();
    Mat4 place = identity;
    // Only the position is copied from the matrix; its rotation would tilt the rings and its scale
    // would change their measures.
    place.translation() = matrix.translation();
    render_set_world(place);
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    draw_ring(run, first, phase_strength(*effect), effect->scroll);
    draw_ring(run, second, phase_strength(*effect), -effect->scroll);
}

}  // namespace title
