// The burst of light: its phases, its rays, and the spell that it sends off.
#include "title/effects/spells/knock_back_spell_charge.h"

#include <algorithm>

#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/scenery/particle_fountain.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_frame.h"
#include "title/spells/bolt_slots.h"
#include "title/system/heap.h"

namespace title {

// Runs a charge whose rays live in short cycles while its phase grows, holds, bursts or stops. A
// command begins the phase, the update routine advances it and the rays, and when the phase is
// full and the particles are gone, the effect becomes idle and its light leaves the rooms. A burst
// waits longer than a stop, since its flash and last rays have to finish too. A launch takes its
// strength from the progress of the growing phase.
static constexpr u32 ray_count = 15, fleck_count = 20, spark_count = 200, sparkle_count = 50;

static std::span<KnockBackRay> rays_of(KnockBackSpellCharge& effect) {
    return items(effect.rays, static_cast<u32>(effect.ray_count));
}

// Leaves the phase alone, because the callers treat it differently: a reset draws it at random,
// and a finished cycle carries its remainder over.
static void renew(KnockBackRay& ray) {
    constexpr Number length{0x1FBF9C, 20};
    ray.phase_speed = 1;
    ray.angle = static_cast<f32>(random_f32() * effect_full_turn);
    ray.length = static_cast<f32>(length);
    ray.colour = {0.5f, 0.5f, 0.5f};
}

// Creation merely reserves the rays; this gives them and the two colours their values. Random
// phases keep the rays from ending their cycles together.
static void knock_back_spell_charge_reset(Ptr<KnockBackSpellCharge> effect) {
    constexpr Number faintness{0x1FAC38, 0.1}, flash_blue{0x1FB5FC, 0.3}, spark_alpha{0x1FAF30, 0.7};
    const f32 faint = faintness;
    for (KnockBackRay& ray : rays_of(*effect)) {
        renew(ray);
        ray.phase = static_cast<f32>(random_f32());
    }
    effect->flash_colour = {1, faint, flash_blue, faint};
    effect->spark_colour = {1, faint, faint, static_cast<f32>(spark_alpha)};
    effect->state = EffectState::idle;
}
GUEST_FUNCTION(sub_00110B10, knock_back_spell_charge_reset);

static void knock_back_spell_charge_command(Ptr<KnockBackSpellCharge> effect, EffectCommand command, f32 value) {
    // The cast below needs a command in this range, and it relies on states having the same
    // numbers as the commands that lead to them.
    if (command < EffectCommand::start || command > EffectCommand::stop) {
        return;
    }
    // The present state is not looked at here, so a hold or a stop is also passed on during a
    // burst.
    phase_begin(*effect, EffectState(command), value);
    if (command == EffectCommand::start) {
        for (KnockBackRay& ray : rays_of(*effect)) {
            ray.phase = static_cast<f32>(random_f32());
        }
        // Counterpart of the detaching in the update routine when the effect has run out.
        effect_light_attach_to_rooms(effect->light);
        effect_light_apply(effect->light);
    } else if (command == EffectCommand::burst) {
        effect->flash_is_requested = true;
    }
}
GUEST_FUNCTION(sub_001109C0, knock_back_spell_charge_command);

static void turn_rays(KnockBackSpellCharge& effect) {
    constexpr Number turns_in_second{0x20127C, 6};
    for (KnockBackRay& ray : rays_of(effect)) {
        // At 60 frames in a second a ray with speed 1 gains 0.1 in each update, so a cycle takes a
        // sixth of a second.
        ray.phase += ray.phase_speed * *effect_frame_time * turns_in_second;
        // In a burst a ray stops at 1 instead of beginning anew; has_run_out waits for just that.
        if (ray.phase > 1 && effect.state == EffectState::bursting) {
            ray.phase = 1;
        } else if (ray.phase > 1) {
            // Taking off 1 instead of setting 0 keeps the rhythm: 1.05 goes on at 0.05.
            ray.phase -= 1;
            renew(ray);
        }
    }
}

/// Whether all particles are gone, and the last rays of a flash.
static bool has_run_out(KnockBackSpellCharge& effect) {
    const bool has_particles =
        effect_geometry_count_live(effect.spark_sprites) || effect_geometry_count_live(effect.sparkle_sprites);
    // Sparks and sparkles delay the end in any state. Once they are gone a stop is over, while a
    // burst still has to pass the test below.
    if (has_particles || effect.state != EffectState::bursting) {
        return !has_particles;
    }
    return !effect_geometry_count_live(effect.flash_sprites) &&
           std::ranges::none_of(rays_of(effect), [](const KnockBackRay& ray) { return ray.phase < 1; });
}

static void knock_back_spell_charge_update(Ptr<KnockBackSpellCharge> effect) {
    // The light follows the effect before the test for idle, so it keeps up with the effect even
    // while nothing shows.
    effect_light_follow(effect->light, effect);
    if (effect->state == EffectState::idle) {
        return;
    }
    // Holding skips phase_advance, so its progress does not move.
    if (effect->state != EffectState::holding && phase_advance(*effect)) {
        effect->progress = 1;
        // A running phase that is full stays at 1 and waits for a command; it does not end by
        // itself.
        if (effect->state != EffectState::running && has_run_out(*effect)) {
            effect_light_detach_from_rooms(effect->light);
            effect->state = EffectState::idle;
            return;
        }
    }
    turn_rays(*effect);
}
GUEST_FUNCTION(sub_00110C30, knock_back_spell_charge_update);

static void knock_back_spell_charge_launch(Ptr<KnockBackSpellCharge> effect, const Mat4* offset, u32 use_strength,
                                           AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    // While the charge grows, a progress of 0.3 launches with strength 0.3. In each other state
    // the strength is 1, and no state prevents the launch.
    const f32 strength = effect->state == EffectState::running ? effect->progress : 1;
    knock_back_slot_launch(effect, offset, strength, use_strength, hit_routine, hit_argument, speed);
}
GUEST_FUNCTION(sub_00110AB0, knock_back_spell_charge_launch);

static Ptr<KnockBackSpellCharge> knock_back_spell_charge_create(Ptr<char> name) {
    const auto effect = effect_create<KnockBackSpellCharge>(name, knock_back_spell_charge_node_type);
    if (!effect) {
        return effect;
    }
    effect->update = knock_back_spell_charge_update;
    effect->get_state = phased_effect_get_state;
    effect->command = knock_back_spell_charge_command;
    effect->reset = knock_back_spell_charge_reset;
    effect->launch = knock_back_spell_charge_launch;

    constexpr u8 one_sided = MaterialFlag::usual | MaterialFlag::one_sided;
    constexpr Number glow_size{0x1FC8B0, 40};
    effect_material_init_glow(effect->glow);
    effect->glow.size = static_cast<f32>(glow_size);
    effect_material_init(effect->ray_material, Text{0x20C3EC, "light ray.tga"}, BlendMode::add);
    effect_material_init(effect->flash_material, puff_texture_name, BlendMode::blend, one_sided);
    effect_material_init(effect->spark_material, glow_texture_name, BlendMode::add, one_sided);

    // rays_of takes its length from the count stored here, so the rays can be reached only after
    // this.
    effect->ray_count = effect_records_create(effect->rays, ray_count);
    particles_create(effect->flash_sprites, effect->flecks, fleck_count, SpriteFlag::turned | SpriteFlag::in_world);
    particles_create(effect->spark_sprites, effect->sparks, spark_count, SpriteFlag::in_world);
    particles_create(effect->sparkle_sprites, effect->sparkles, sparkle_count, SpriteFlag::in_world);
    effect->light = effect_light_create_for(effect);
    return effect;
}
GUEST_FUNCTION(sub_001110F0, knock_back_spell_charge_create);

GUEST_FUNCTION(sub_00111110, knock_back_spell_charge_destroy);
// The light is destroyed first, while the effect that it belongs to is still whole. Records and
// geometries are separate allocations, and the effect leaves its list only after its members are
// released.
void knock_back_spell_charge_destroy(Ptr<KnockBackSpellCharge> effect) {
    effect_light_destroy_of(effect, effect->light);
    // Converting to Ptr<void> lets one loop free records of four different types.
    for (const Ptr<void> records :
         {Ptr<void>{effect->sparkles}, Ptr<void>{effect->sparks}, Ptr<void>{effect->flecks}, Ptr<void>{effect->rays}}) {
        heap_free(records);
    }
    for (EffectGeometry* sprites : {&effect->spark_sprites, &effect->sparkle_sprites, &effect->flash_sprites}) {
        effect_geometry_destroy(*sprites);
    }
    for (EffectMaterial* material : {&effect->ray_material, &effect->flash_material, &effect->spark_material}) {
        effect_material_release(*material);
    }
    effect_material_release(effect->glow);
    effect_list_remove(effect);
}

}  // namespace title
