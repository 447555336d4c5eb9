// Bolts that come from a glow, with another glow where they reach for.
#include "title/effects/rays/reaching_bolts.h"

#include <algorithm>
#include <optional>

#include "title/actors/actor_record.h"
#include "title/creatures/opponents/beam_opponent.h"
#include "title/cutscenes/staging_state.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/branching_bolts.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/spells/wavering_band_glows.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/spells/effect_spawn.h"
#include "title/system/heap.h"

namespace title {

// Draws branching bolts from the place of the effect to a target that is looked up anew at each
// draw, with a glow at the source, a second one at the target and a bluish light. Commands set the
// phase, update fades it and decides when the effect is idle, and draw renews bolts whose time is
// up. Bolts are renewed only while the effect runs, so after a stop the remaining ones die out one
// by one. Draw and update share unseen_time, which draw sets back to 0 and update hands to
// phase_is_spent.
static void reaching_bolts_command(Ptr<ReachingBolts> effect, EffectCommand command, f32 value) {
    switch (command) {
        case EffectCommand::start:
            phase_begin(*effect, EffectState::running, value);
            effect_light_begin(effect->light);
            break;
        case EffectCommand::hold:
        case EffectCommand::burst:
        case EffectCommand::stop:
            // The three commands act alike, and only on a running effect, so repeating one during
            // the fade does not begin it again.
            if (effect->state == EffectState::running) {
                // The fade keeps the rate given at the start; the value of the stopping command is
                // ignored.
                phase_begin(*effect, EffectState::stopping, effect->rate);
            }
            break;
    }
}
GUEST_FUNCTION(sub_0011EDE0, reaching_bolts_command);

static void reaching_bolts_update(Ptr<ReachingBolts> effect) {
    effect_light_follow(effect->light, effect);
    // The end of the fade is not enough: phase_is_spent must also agree, judging by the bolts and
    // the time unseen. It is asked only once phase_fade has returned true, and until both hold the
    // light stays attached.
    if (phase_fade(*effect) && phase_is_spent(items(effect->bolts, effect->bolt_count), effect->unseen_time)) {
        effect_light_detach_from_rooms(effect->light);
        effect->state = EffectState::idle;
    }
}
GUEST_FUNCTION(sub_0011EE70, reaching_bolts_update);

static Ptr<ReachingBolts> reaching_bolts_create(Ptr<char> name) {
    constexpr Number shortest{0x1FAC6C, 10}, longest{0x1FD058, 40};
    const auto effect = effect_create<ReachingBolts>(name, reaching_bolts_node_type);
    if (effect) {
        effect->update = reaching_bolts_update;
        effect->get_state = phased_effect_get_state;
        effect->command = reaching_bolts_command;
        effect_material_init(effect->material, nullptr, BlendMode::add);
        effect->bolt_count = effect_records_create(effect->bolts, 25);
        for (BranchingBolt& bolt : items(effect->bolts, effect->bolt_count)) {
            // Random first timers spread the bolts out, so that they do not all fall due in the
            // same frame.
            bolt.timer = random_f32();
        }
        // Both lengths hold for size 1. Draw passes the strength of the phase as the size whenever
        // it renews a bolt.
        effect->shortest_segment = shortest;
        effect->longest_segment = longest;
        effect->light = effect_light_create_for(effect);
        effect_material_init_glow(effect->glow);
        effect_material_init_glow(effect->target_glow);
    }
    return effect;
}
GUEST_FUNCTION(sub_0011F160, reaching_bolts_create);

GUEST_FUNCTION(sub_0011F180, reaching_bolts_destroy);
void reaching_bolts_destroy(Ptr<ReachingBolts> effect) {
    // Bolts, glow materials and light are released while the effect that holds them still exists;
    // the effect itself goes last.
    heap_free(effect->bolts);
    effect_material_release(effect->glow);
    effect_material_release(effect->target_glow);
    effect_light_destroy_of(effect, effect->light);
    material_effect_destroy(effect);
}

/// The opponent of the duel is a target while he throws.
static std::optional<Vec3> find_target() {
    // Object towards which the bolts go when the opponent is no target.
    constexpr Text second_bolt_target_name{0x20C61C, "bolt target"};
    // First choice: the opponent, but only while his controller exists and is in the throwing
    // state. In any other state the search goes on with the second object.
    if (const auto opponent = named_object_find(beam_opponent_name).as<ActorRecord>()) {
        const auto controller = opponent->controller.as<BeamOpponent>();
        if (controller && controller->state == BeamOpponent::throwing) {
            Vec3 hand;
            // The hand is used only if drawn_node_place reports success, as it may otherwise hold
            // no place; the position of the actor stands in for it.
            return drawn_node_place(opponent, aim_node_name, hand) ? hand : actor_position(opponent);
        }
    }
    const Ptr<NamedObject> other = named_object_find(second_bolt_target_name);
    // The second object counts only if it has a frame and that frame is not hidden.
    if (other && other->frame && !other->frame->is(SceneFrame::hidden)) {
        Mat4 place;
        scene_frame_interpolated_matrix(other->frame, place);
        return place.translation();
    }
    // Without a target the bolts are renewed with a null target, and the second glow is left out.
    return {};
}

static void draw_bolts(ReachingBolts& effect, const Vec3& place, const Vec3* target) {
    const u32 colour = effect_colour(0.3, 0.3, 0.7, 0);
    render_reset_draw_state();
    const CurrentMaterial material(effect.material);
    for (BranchingBolt& bolt : items(effect.bolts, effect.bolt_count)) {
        if (branching_bolt_is_due(bolt)) {
            // A bolt that is due counts as dead until it is renewed. In the stopping state nothing
            // renews it, so it vanishes here for good.
            bolt.is_live = false;
            if (effect.state == EffectState::running) {
                branching_bolt_renew(bolt, {effect.shortest_segment, effect.longest_segment, phase_strength(effect)},
                                     place, target);
            }
        }
        // Also reached by bolts that are not yet due, which keep the shape and target of their
        // last renewal.
        if (bolt.is_live) {
            branching_bolt_draw(bolt, colour);
        }
    }
}

// Sets size and colour at each call, so both glows look alike and differ only in place and
// strength.
static void draw_glow(EffectSprite& glow, const Vec3& place, f32 strength) {
    constexpr Number size{0x204FA8, 80}, dim{0x1FABE4, 0.2}, blue{0x1FB5EC, 0.4};
    glow.size = size;
    glow.colour = {dim, dim, blue, 1};
    effect_sprite_draw(glow, CameraSpace::of(place), strength);
}

GUEST_FUNCTION(sub_0011F1E0, reaching_bolts_draw);
void reaching_bolts_draw(Ptr<ReachingBolts> effect, const Mat4& matrix, bool draw_now) {
    // Nothing is drawn in a mirrored scene, and unseen_time is not reset there either.
    if (!effect_draws_now(effect, matrix, draw_now) || *scene_is_mirrored) {
        return;
    }
    const f32 strength = phase_strength(*effect);
    // Comes before the test for off, so the light follows the fade even when the rest is skipped.
    effect_light_set(effect->light, {0.5, 0.5, 1, 0}, strength * effect_light_reach);
    if (effect_object_is_off(effect)) {
        return;
    }
    // Reached only when the effect is really drawn, so the time unseen starts again from 0 at each
    // such draw.
    effect->unseen_time = 0;
    const std::optional<Vec3> target = find_target();
    // The pointer leads into the local optional, so it is valid only during this draw.
    draw_bolts(*effect, matrix.translation(), target ? &*target : nullptr);
    draw_glow(effect->glow, matrix.translation(), strength);
    if (target) {
        // The glow at the target is twice as strong as the one at the source: 0.5 there gives 1
        // here.
        draw_glow(effect->target_glow, *target, strength * 2);
    }
}

}  // namespace title
