// The light of all green rings together.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/rings/green_ring_light.h"

#include <algorithm>
#include <vector>

#include "guest/substitute.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/rings/green_rings.h"
#include "title/effects/rings/light_walls.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/empty_handler.h"

namespace title {

// Draws a glowing ring round the place of each green ring that is not idle, and drives one green
// light by the strongest of them. The update keeps the light with the effect and attaches it to
// the rooms once. The draw searches the live effects anew, so the rings need not report to this
// effect. Commands do nothing here, since what is shown follows from the rings' own phases.
static void green_ring_light_update(Ptr<GreenRingLight> effect) {
    effect_light_follow(effect->light, effect);
    if (!effect->light_is_attached) {
        effect_light_attach_to_rooms(effect->light);
        effect->light_is_attached = true;
    }
}
GUEST_FUNCTION(sub_0012EAA0, green_ring_light_update);

static Ptr<GreenRingLight> green_ring_light_create(Ptr<char> name) {
    const auto effect = effect_create<GreenRingLight>(name, green_ring_light_node_type);
    if (effect) {
        const AnyCallback nothing(empty_handler);
        effect->update = green_ring_light_update;
        effect->get_state = phased_effect_get_state;
        // Both callbacks get a handler that does nothing, so callers can send commands without a
        // special case for this class.
        effect->command.address = effect->launch.address = nothing.address;
        effect_material_init(effect->material, nullptr, BlendMode::add);
        effect->light = effect_light_create_for(effect);
        effect_light_apply(effect->light);
    }
    return effect;
}
GUEST_FUNCTION(sub_0012EC70, green_ring_light_create);

GUEST_FUNCTION(sub_0012EC90, green_ring_light_destroy);
// The rooms have to let go of the light before it is destroyed, or they would keep a pointer to
// it.
void green_ring_light_destroy(Ptr<GreenRingLight> effect) {
    effect_light_detach_from_rooms(effect->light);
    effect_light_destroy_of(effect, effect->light);
    material_effect_destroy(effect);
}

// The game's own drawing is not known in all its formulas.

namespace {

std::vector<Ptr<PhasedEffect>> find_rings() {
    std::vector<Ptr<PhasedEffect>> rings;
    for (const Ptr<EffectObject> effect : live_effects.first(*effect_count)) {
        // The type is compared first because the state may be read only once the object is known
        // to be a phased effect.
        if (effect->type == *green_rings_node_type && effect.as<PhasedEffect>()->state != EffectState::idle) {
            rings.push_back(effect.as<PhasedEffect>());
        }
    }
    return rings;
}

// Bright at half the outer radius and black at the rim. With strength 0.5, green is 0.2 and red
// and blue are 0.1.
void draw_ring(const PhasedEffect& ring, const Vec3& centre, const PrimitiveRun& run) {
    constexpr Number green_share{0x1FB5EC, 0.4}, pale_share{0x1FABE4, 0.2};
    constexpr int segment_count = 20;
    constexpr f64 alpha = 0.8;
    const f64 strength = phase_strength(ring), pale = strength * pale_share, outer = second_light_wall_radius;
    const u32 colour = effect_colour(pale, strength * green_share, pale, alpha), dark = effect_colour(0, 0, 0, alpha);
    for (int i = 0; i < segment_count; ++i) {
        const f64 begin = i * band_step, end = (i + 1) * band_step;
        run.add_quad({centre + ring_point(outer, begin), dark, {0, 1}}, {centre + ring_point(outer, end), dark, {1, 1}},
                     {centre + ring_point(outer / 2, end), colour, {1, 0}},
                     {centre + ring_point(outer / 2, begin), colour, {0, 0}});
    }
}

void draw(Ptr<GreenRingLight> effect, const Mat4& matrix, bool draw_now) {
    // The first call merely queues the effect; light and rings are handled when it is called again
    // with draw_now set.
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    const std::vector<Ptr<PhasedEffect>> rings = find_rings();
    f32 strength = 0;
    for (const Ptr<PhasedEffect> ring : rings) {
        // The strongest ring counts, not the sum: strengths 0.4 and 0.7 give 0.7, so many rings do
        // not over-light the rooms.
        strength = std::max(strength, phase_strength(*ring));
    }
    // Set before the return below. Without rings the strength is 0, which takes the light's reach
    // to 0; after the return, the last glow would stay.
    effect_light_set(effect->light, {0.3f, 1, 0.3f, 0}, strength * effect_light_reach);
    if (rings.empty() || effect_object_is_off(effect)) {
        return;
    }
    // The corners are built round world positions, so no further matrix may move them.
    render_set_world(identity);
    render_reset_draw_state();
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (const Ptr<PhasedEffect> ring : rings) {
        Mat4 place;
        scene_frame_interpolated_matrix(ring, place);
        // Only the position of the ring's frame is used, so these rings lie flat however the frame
        // is turned.
        draw_ring(*ring, place.translation(), run);
    }
}
GUEST_SUBSTITUTE(sub_0012ECE0, draw);

}  // namespace

}  // namespace title
