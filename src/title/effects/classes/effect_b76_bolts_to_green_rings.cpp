// Bolts that branch at random around a glow. Some lead to rings of class B38, which give all of them their strength.
#include "title/effects/classes/effect_b76_bolts_to_green_rings.h"

#include <algorithm>
#include <vector>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/branching_bolts.h"
#include "title/effects/classes/effect_b33_particle_clouds.h"
#include "title/effects/classes/effect_b38_green_rings.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"

namespace title {

// Draws bolts from a glow to the running effects of class B38. The draw callback does nearly all
// the work: it gathers the running rings afresh, takes the greatest of their strengths for light
// and glow, renews the bolts that are due and draws those whose target is still among the rings.
// The update only makes the light follow the effect. Commands go to an empty handler, so the
// strength comes from the rings alone. Bolts and light belong to the effect from creation until
// the destroy callback gives them back.
static std::span<B76Bolt> bolts_of(EffectB76& effect) {
    return items(effect.bolts, effect.bolt_count);
}

static void effect_b76_update(Ptr<EffectB76> effect) {
    effect_light_follow(effect->light, effect);
}
GUEST_FUNCTION(sub_0012FEF0, effect_b76_update)

static Ptr<EffectB76> effect_b76_create(Ptr<char> name) {
    constexpr Ptr<const f32> glow_size{0x204FA8};
    const auto effect = effect_create<EffectB76>(name, effect_b76_node_type);
    if (effect) {
        effect->update = effect_b76_update;
        effect->get_state = endless_effect_get_state;
        effect->command = AnyCallback(empty_handler).as<void(Ptr<EffectObject>, EffectCommand, f32)>();
        effect_material_init(effect->material, nullptr, BlendModes::add);
        effect->bolt_count = effect_records_create(effect->bolts, 25);
        for (B76Bolt& bolt : bolts_of(*effect)) {
            // Random timers keep the 25 bolts from starting in step.
            bolt.timer = random_f32();
        }
        effect->shortest_segment = 10;
        effect->longest_segment = 40;
        effect->light = effect_light_create_for(effect);
        effect_material_init_glow(effect->glow);
        effect->glow.size = *glow_size;
        effect->glow.colour = {0.2f, 0.4f, 0.2f, 1};
    }
    return effect;
}
GUEST_FUNCTION(sub_00130100, effect_b76_create)

GUEST_FUNCTION(sub_00130120, effect_b76_destroy)
void effect_b76_destroy(Ptr<EffectB76> effect) {
    // The effect's own parts go first, since these calls still read its fields;
    // material_effect_destroy has to stay last.
    heap_free(effect->bolts);
    effect_material_release(effect->glow);
    effect_light_destroy_of(effect, effect->light);
    material_effect_destroy(effect);
}

namespace {

bool is_ring(Ptr<EffectObject> effect) {
    // The type is compared first, because the state may only be read as that of an EffectB38 once
    // the class is certain.
    return effect->type == *effect_b38_node_type && effect.as<EffectB38>()->state != EffectStates::idle;
}

std::vector<Ptr<EffectB38>> running_rings() {
    std::vector<Ptr<EffectB38>> rings;
    for (const Ptr<EffectObject> effect : items(live_effects, *effect_count)) {
        if (is_ring(effect)) {
            rings.push_back(effect.as<EffectB38>());
        }
    }
    return rings;
}

// Gives a due bolt a new target and a new path from place to it. Without rings the bolt is
// switched off and keeps its old target, which is why draw_bolts tests is_live.
void renew(EffectB76& effect, B76Bolt& bolt, const Vec3& place, std::span<const Ptr<EffectB38>> rings) {
    if (rings.empty()) {
        bolt.is_live = false;
        return;
    }
    // The comparison serves as index: with two rings a random number up to 0.5 picks ring 1 and a
    // greater one ring 0. Any other count gives index 0, which exists because the empty list has
    // been dealt with above.
    bolt.target = rings[rings.size() == 2 && random_f32() <= 0.5];
    Mat4 target;
    scene_frame_interpolated_matrix(bolt.target, target);
    branching_bolt_renew(bolt, {effect.shortest_segment, effect.longest_segment, 1}, place, &target.translation());
}

// Reads the target, so it may only be called for a bolt whose target was found among the present
// rings. At strength 1 red is 0.3 and blue 0.5; at 0 all parts are 0.
u32 colour_of(const B76Bolt& bolt) {
    constexpr Ptr<const f32> green{0x1FAF30};
    const f64 strength = phase_strength(*bolt.target);
    return effect_colour(strength * 0.3f, strength * *green, strength / 2, 0);
}

void draw_bolts(EffectB76& effect, const Vec3& place, std::span<const Ptr<EffectB38>> rings) {
    render_reset_draw_state();
    const CurrentMaterial material(effect.material);
    for (B76Bolt& bolt : bolts_of(effect)) {
        if (branching_bolt_is_due(bolt)) {
            renew(effect, bolt, place, rings);
        }
        // A bolt keeps its target between renewals, while the ring may have become idle or left
        // the effect list. The search compares pointers only, so an old target is not read before
        // it is found.
        if (bolt.is_live && std::ranges::count(rings, bolt.target)) {
            branching_bolt_draw(bolt, colour_of(bolt));
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_00130170, effect_b76_draw)
void effect_b76_draw(Ptr<EffectB76> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    if (*scene_is_mirrored) {
        return;
    }
    const std::vector<Ptr<EffectB38>> rings = running_rings();
    f32 strength = 0;
    for (const Ptr<EffectB38> ring : rings) {
        strength = std::max(strength, phase_strength(*ring));
    }
    // Set before the test for being off, so the light follows the rings even then. Without rings
    // the strength stays 0 and so does the reach.
    effect_light_set(effect->light, {0.5f, 1, 0.5f, 0}, strength * *effect_light_reach);
    if (!effect_object_is_off(effect)) {
        draw_bolts(*effect, matrix.translation(), rings);
        effect_sprite_draw(effect->glow, CameraSpace::of(matrix.translation()), strength);
    }
}

}  // namespace title
