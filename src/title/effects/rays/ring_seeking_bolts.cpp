// Bolts that branch at random around a glow. Some lead to green rings, which give all of them their
// strength.
#include "title/effects/rays/ring_seeking_bolts.h"

#include <algorithm>
#include <vector>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/branching_bolts.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/effects/rings/green_rings.h"
#include "title/effects/sprites/particle_clouds.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"

namespace title {

// Draws branching bolts from a glow to green rings found in the list of live effects, and takes
// its strength from them. It has no phase of its own: commands do nothing, and without running
// rings the light and the glow get strength 0 and no bolt is drawn. Each draw collects the rings,
// sets the light by the strongest, renews the bolts that are due and colours each bolt by the fade
// of its ring. A bolt keeps its ring between draws, so that pointer is checked against the fresh
// list before it is used.
static std::span<RingSeekingBolt> bolts_of(RingSeekingBolts& effect) {
    return items(effect.bolts, effect.bolt_count);
}

static void ring_seeking_bolts_update(Ptr<RingSeekingBolts> effect) {
    // Only the light needs updating, as bolts and glow are worked out while drawing.
    effect_light_follow(effect->light, effect);
}
GUEST_FUNCTION(sub_0012FEF0, ring_seeking_bolts_update);

static Ptr<RingSeekingBolts> ring_seeking_bolts_create(Ptr<char> name) {
    constexpr Number shortest_segment{0x1FAC6C, 10}, longest_segment{0x1FD058, 40}, glow_size{0x204FA8, 80},
        dim{0x1FABE4, 0.2}, green{0x1FB5EC, 0.4};
    const auto effect = effect_create<RingSeekingBolts>(name, ring_seeking_bolts_node_type);
    if (effect) {
        effect->update = ring_seeking_bolts_update;
        effect->get_state = endless_effect_get_state;
        // The shared empty handler is cast to the signature of a command, so callers can send
        // commands to this effect without a special case.
        effect->command = AnyCallback(empty_handler).as<void(Ptr<EffectObject>, EffectCommand, f32)>();
        effect_material_init(effect->material, nullptr, BlendMode::add);
        effect->bolt_count = effect_records_create(effect->bolts, 25);
        for (RingSeekingBolt& bolt : bolts_of(*effect)) {
            // Different first timers keep the bolts from being renewed in step.
            bolt.timer = random_f32();
        }
        effect->shortest_segment = shortest_segment;
        effect->longest_segment = longest_segment;
        effect->light = effect_light_create_for(effect);
        effect_material_init_glow(effect->glow);
        // Size and colour are set once, after the glow is initialised; later draws change only the
        // strength they pass.
        effect->glow.size = glow_size;
        effect->glow.colour = {dim, green, dim, 1};
    }
    return effect;
}
GUEST_FUNCTION(sub_00130100, ring_seeking_bolts_create);

GUEST_FUNCTION(sub_00130120, ring_seeking_bolts_destroy);
void ring_seeking_bolts_destroy(Ptr<RingSeekingBolts> effect) {
    // The parts owned by the effect are released before the effect itself, whose fields name them.
    heap_free(effect->bolts);
    effect_material_release(effect->glow);
    effect_light_destroy_of(effect, effect->light);
    material_effect_destroy(effect);
}

namespace {

bool is_ring(Ptr<EffectObject> effect) {
    // The type is compared first, since the cast to GreenRings is valid only for a match. Rings
    // that are stopping still count, as only idle ones are left out.
    return effect->type == *green_rings_node_type && effect.as<GreenRings>()->state != EffectState::idle;
}

std::vector<Ptr<GreenRings>> running_rings() {
    std::vector<Ptr<GreenRings>> rings;
    // Only the first effect_count entries of the list are in use.
    for (const Ptr<EffectObject> effect : live_effects.first(*effect_count)) {
        if (is_ring(effect)) {
            rings.push_back(effect.as<GreenRings>());
        }
    }
    return rings;
}

void renew(RingSeekingBolts& effect, RingSeekingBolt& bolt, const Vec3& place, std::span<const Ptr<GreenRings>> rings) {
    // With no ring to lead to, the bolt is put out; it stays dark until a later renewal finds one.
    if (rings.empty()) {
        bolt.is_live = false;
        return;
    }
    // The condition serves as the index. With two rings, a random 0.3 picks index 1 and 0.8 picks
    // index 0; with any other number of rings the first is taken.
    bolt.target = rings[rings.size() == 2 && random_f32() <= 0.5];
    Mat4 target;
    scene_frame_interpolated_matrix(bolt.target, target);
    // The size is fixed at 1, so a fading ring dims its bolts without shortening their segments.
    branching_bolt_renew(bolt, {effect.shortest_segment, effect.longest_segment, 1}, place, &target.translation());
}

u32 colour_of(const RingSeekingBolt& bolt) {
    constexpr Number red{0x1FB5FC, 0.3}, green{0x1FAF30, 0.7};
    // Reads the ring through the bolt, so the target must still be a live ring. At strength 0.5
    // the colour is red 0.15, green 0.35 and blue 0.25.
    const f64 strength = phase_strength(*bolt.target);
    return effect_colour(strength * red, strength * green, strength / 2, 0);
}

void draw_bolts(RingSeekingBolts& effect, const Vec3& place, std::span<const Ptr<GreenRings>> rings) {
    render_reset_draw_state();
    const CurrentMaterial material(effect.material);
    for (RingSeekingBolt& bolt : bolts_of(effect)) {
        if (branching_bolt_is_due(bolt)) {
            renew(effect, bolt, place, rings);
        }
        // A ring may have gone idle or disappeared since the bolt was renewed. Comparing pointers
        // with the current list avoids reading such a ring and hides the bolt until it is due
        // again.
        if (bolt.is_live && std::ranges::count(rings, bolt.target)) {
            branching_bolt_draw(bolt, colour_of(bolt));
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_00130170, ring_seeking_bolts_draw);
void ring_seeking_bolts_draw(Ptr<RingSeekingBolts> effect, const Mat4& matrix, bool draw_now) {
    // The first pass only queues the effect with its matrix; the real drawing happens in a call
    // with draw_now set.
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    if (*scene_is_mirrored) {
        return;
    }
    const std::vector<Ptr<GreenRings>> rings = running_rings();
    // Starts at 0, the result when no ring runs. The strongest ring decides: fades of 0.2 and 0.7
    // give 0.7, and so a light that reaches 350.
    f32 strength = 0;
    for (const Ptr<GreenRings> ring : rings) {
        strength = std::max(strength, phase_strength(*ring));
    }
    effect_light_set(effect->light, {0.5f, 1, 0.5f, 0}, strength * effect_light_reach);
    if (!effect_object_is_off(effect)) {
        draw_bolts(*effect, matrix.translation(), rings);
        effect_sprite_draw(effect->glow, CameraSpace::of(matrix.translation()), strength);
    }
}

}  // namespace title
