// The glow in the hero's hand while he casts the unlock spell.
#include "title/effects/spells/unlock_spell_glow.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/drifting_sparks.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_sprite.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/spells/unlock_spell_effect.h"

namespace title {

// Runs the glow of a spell: two sprites over each other, drifting sparks and a light. A command
// turns directly into the state of the same number, updates fade the phase and end it, and drawing
// moves the sparks, sets the light and shows the rest. A launch passes the progress on as
// strength. There are two sets of sparks, one of them for the mirrored scene, and each draw moves
// and shows just the set that belongs to it.
static void unlock_spell_glow_command(Ptr<UnlockSpellGlow> effect, EffectCommand command, f32 value) {
    // Done for every command, even for one that is ignored below.
    effect_light_follow(effect->light, effect);
    // Guards the cast below, which relies on the commands from start to stop having the same
    // numbers as their states.
    if (command < EffectCommand::start || command > EffectCommand::stop) {
        return;
    }
    phase_begin(*effect, static_cast<EffectState>(command), value);
    if (command == EffectCommand::start) {
        effect_light_attach_to_rooms(effect->light);
        effect_light_apply(effect->light);
    }
}
GUEST_FUNCTION(sub_000FF560, unlock_spell_glow_command);

static void unlock_spell_glow_launch(Ptr<UnlockSpellGlow> effect, const Mat4* offset, u32 use_strength,
                                     AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    // While the glow still grows, its progress is the strength, so a launch at 0.4 is a weak one.
    // In any other state the strength is 1.
    const f32 strength = effect->state == EffectState::running ? effect->progress : 1;
    unlock_spell_effect_launch(effect, offset, strength, use_strength, hit_routine, hit_argument, speed);
}
GUEST_FUNCTION(sub_000FF640, unlock_spell_glow_launch);

static void unlock_spell_glow_update(Ptr<UnlockSpellGlow> effect) {
    // The end of the phase alone is not enough: the light stays in the rooms and the state is kept
    // until the last of these sparks is gone.
    if (phase_fade(*effect) && effect_geometry_count_live(effect->sparks) == 0) {
        effect_light_detach_from_rooms(effect->light);
        effect->state = EffectState::idle;
    }
}
GUEST_FUNCTION(sub_000FF6A0, unlock_spell_glow_update);

static Ptr<UnlockSpellGlow> unlock_spell_glow_create(Ptr<char> name) {
    constexpr Number red{0x1FB56C, 0.33333334}, green{0x20C1D0, 0.25}, blue{0x20C1CC, 0.1};
    const auto effect = effect_create<UnlockSpellGlow>(name, unlock_spell_glow_node_type);
    if (effect) {
        effect->update = unlock_spell_glow_update;
        effect->get_state = phased_effect_get_state;
        effect->command = unlock_spell_glow_command;
        effect->reset = phased_effect_reset;
        effect->launch = unlock_spell_glow_launch;
        effect_material_init_glow(effect->glow);
        effect->glow.colour = {red, green, blue, 1};
        effect_material_init(effect->spark_material, spark_texture_name, BlendMode::add);
        // Each set has a timer and motions of its own, so a draw of the mirrored scene does not
        // push the sparks of the normal one forward.
        drifting_sparks_create(effect->sparks, 30);
        drifting_sparks_create(effect->mirrored_sparks, 30);
        effect->light = effect_light_create_for(effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_000FF980, unlock_spell_glow_create);

GUEST_FUNCTION(sub_000FF9A0, unlock_spell_glow_destroy);
void unlock_spell_glow_destroy(Ptr<UnlockSpellGlow> effect) {
    // The light goes first and the list removal last, because the steps between still read the
    // effect.
    effect_light_destroy_of(effect, effect->light);
    effect_material_release(effect->glow);
    effect_material_release(effect->spark_material);
    drifting_sparks_destroy(effect->sparks);
    drifting_sparks_destroy(effect->mirrored_sparks);
    effect_list_remove(effect);
}

// Moves one set of sparks and adds at most one new spark in each period of 0.05 seconds. New ones
// begin at the given place, and only while the glow runs or is held.
static void move_sparks(const UnlockSpellGlow& effect, DriftingSparks& sparks, const Vec3& place) {
    constexpr Number period{0x1FABBC, 0.05};
    constexpr f64 least_size = 4;
    const bool emits = effect.state == EffectState::running || effect.state == EffectState::holding;
    // The timer is asked before the state, so it is served in each draw of this set.
    particles_step(
        sparks, sparks.motions, emission_is_due(sparks.emission_timer, period) && emits,
        [&](Sprite& sprite, DriftMotion& motion) { drifting_spark_begin(sprite, motion, place, least_size); },
        drifting_spark_move);
}

GUEST_FUNCTION(sub_000FFA20, unlock_spell_glow_draw);
void unlock_spell_glow_draw(Ptr<UnlockSpellGlow> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number glow_sizes[] = {Number{0x1FC8B0, 40}, Number{0x1FBF9C, 20}};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    const Vec3& place = matrix.translation();
    DriftingSparks& sparks = *scene_is_mirrored ? effect->mirrored_sparks : effect->sparks;
    // Comes before the check whether the object is off, so that sparks and light stay up to date
    // while nothing is drawn.
    move_sparks(*effect, sparks, place);

    const bool bursts = effect->state == EffectState::bursting;  // the light goes out at once, and the glow fades
    // A burst gives the light no reach from its first frame; in other states the reach follows the
    // strength of the phase.
    effect_light_set(effect->light, {1, 1, 0, 0}, bursts ? 0 : phase_strength(*effect) * effect_light_reach);
    if (effect_object_is_off(effect)) {
        return;
    }
    render_reset_draw_state();
    // Spark positions are in the world, so the transform must be the identity here.
    render_set_world(identity);
    sprites_draw(effect->spark_material, sparks);
    // The same glow is drawn twice at one place, first at size 40 and then at 20, which gives it a
    // core inside a wider halo.
    for (const Number size : glow_sizes) {
        effect->glow.size = size;
        effect_sprite_draw(effect->glow, CameraSpace::of(place),
                           bursts ? 1 - effect->progress : phase_strength(*effect));
    }
}

}  // namespace title
