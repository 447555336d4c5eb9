// The ball of fire that the hero charges: its phases, its rays and the spell that flies from it.
#include "title/effects/spells/fire_spell_charge.h"

#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/spells/fire_spell_ball.h"
#include "title/effects/sprites/particle_ball.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/spells/bolt_slots.h"
#include "title/system/case_table.h"
#include "title/system/heap.h"
#include "title/system/log_once.h"

namespace title {

// Runs the charge as a machine of states: a command picks a state, its rate and a progress of 0,
// and the update routine raises the progress frame by frame. Full progress ends a burst or a stop
// only when the sprites are gone, and then the effect becomes idle and its light leaves the rooms.
// Commands and states are both looked up through tables of entries, and one that matches no row
// changes nothing. The burst is handed to the draw routine by a flag, and a launch turns the
// progress into the strength of the spell.
static std::span<FireRay> rays_of(FireSpellCharge& effect) {
    return items(effect.rays, effect.ray_count);
}

// Each change of state by a command goes through here, so that the progress never carries over
// from the state before. The rate is progress in a second: at 2 the phase is full after half a
// second.
static void begin_phase(FireSpellCharge& effect, EffectState state, f32 rate) {
    effect.state = state;
    effect.progress = 0;
    effect.rate = rate;
}

/// What a command does, by the state that it leads to.
struct FireCommand {
    // Entry in the table of commands by which find_case recognises this row.
    u32 place;
    EffectState state;
};
static constexpr FireCommand fire_commands[] = {{0x119569, EffectState::running},
                                                {0x1195B0, EffectState::holding},
                                                {0x1195E4, EffectState::bursting},
                                                {0x11961A, EffectState::stopping}};

constexpr Ptr<const u32> fire_command_entries{0x119650};  // what each of the four commands does

static void fire_spell_charge_command(Ptr<FireSpellCharge> effect, EffectCommand command, f32 value) {
    // The number is unsigned, so a command below start wraps to a very large one and fails the
    // range test below.
    const u32 number = command - EffectCommand::start;
    const FireCommand* known = find_case(fire_commands, fire_command_entries, number);
    // Logs a number from 0 to 3 whose table entry has no row here. Numbers outside that range are
    // ignored without a message.
    if (!known && number < std::size(fire_commands)) {
        log_once("[EFFECT] the fire spell has a command that nobody knows");
    }
    // Idle stands for an unknown command; no branch below handles it, so the effect stays as it
    // is.
    const EffectState state = known ? known->state : EffectState::idle;
    // A burst cannot be held or stopped, but a start or another burst replaces it.
    const bool bursts = effect->state == EffectState::bursting;
    if (state == EffectState::running) {
        begin_phase(*effect, state, value);
        effect_light_begin(effect->light);
    } else if (state == EffectState::holding && !bursts) {
        begin_phase(*effect, state, value);
    } else if (state == EffectState::bursting) {
        // Half the rate makes the burst last twice as long as the value says: a value of 1 gives a
        // rate of 0.5 and so two seconds. The drawing doubles the rate again when it moves the
        // burst's sprites.
        begin_phase(*effect, state, value / 2);
        effect->burst_is_due = true;
    } else if (state == EffectState::stopping && !bursts && effect->state != EffectState::idle) {
        begin_phase(*effect, state, value);
    }
}
GUEST_FUNCTION(sub_00119550, fire_spell_charge_command);

static void fire_spell_charge_launch(Ptr<FireSpellCharge> effect, const Mat4* offset, u32 use_strength,
                                     AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    // A launch in another state does nothing. While the charge grows its progress is the strength,
    // for example 0.4; once it is held the strength is 1, because begin_phase has set the progress
    // back to 0.
    if (effect->state == EffectState::running || effect->state == EffectState::holding) {
        const f32 strength = effect->state == EffectState::running ? effect->progress : 1;
        fire_slot_launch(effect, offset, strength, use_strength, hit_routine, hit_argument, speed);
    }
}
GUEST_FUNCTION(sub_00119660, fire_spell_charge_launch);

/// How a state goes on.
struct FirePhase {
    u32 place;
    // A phase that does not advance leaves the progress at the 0 that begin_phase gave it and
    // lasts until a command comes; the rays go on turning.
    bool advances = true;
    bool ends = false;  // when the progress is full and all particles are gone
    bool awaits_burst = false;
};
static constexpr FirePhase fire_phases[] = {{.place = 0x1196EB},
                                            {.place = 0x119826, .advances = false},
                                            {.place = 0x119729, .ends = true, .awaits_burst = true},
                                            {.place = 0x1197B7, .ends = true}};

// A phase that does not end never runs out, so its progress stays at 1 until the next command.
static bool has_run_out(FireSpellCharge& effect, const FirePhase& phase) {
    return phase.ends && effect_geometry_count_live(effect.particles) == 0 &&
           (!phase.awaits_burst || effect_geometry_count_live(effect.burst_sprites) == 0);
}

/// Adds to a number that goes round from 0 to 1.
static void go_round(f32& number, f64 step) {
    // One correction is made at most, so the step has to be smaller than 1. From 0.1 a step of
    // -0.3 leads to -0.2 and then to 0.8.
    number += step;
    if (number < 0) {
        number += 1;
    }
    if (number > 1) {
        number -= 1;
    }
}

constexpr Ptr<const u32> fire_state_entries{0x119904};  // how each of the five states goes on

static void fire_spell_charge_update(Ptr<FireSpellCharge> effect) {
    constexpr s32 state_count = 5;
    constexpr u32 place_of_idle = 0x119901;
    const FirePhase* phase = find_case(fire_phases, items(fire_state_entries, state_count), effect->state);
    // The idle state has no row and leaves here quietly, before the rays are turned. The state is
    // compared with the count first, so that the table is not read past its end.
    if (!phase) {
        if (effect->state < state_count && fire_state_entries[effect->state] != place_of_idle) {
            log_once("[EFFECT] the fire spell has a state that nobody knows");
        }
        return;
    }
    if (phase->advances) {
        effect->progress += effect->rate * *effect_frame_time;
        // The progress is held at 1, so the next positive step passes 1 again and the test for the
        // end is repeated in each update until the particles are gone.
        if (effect->progress > 1) {
            effect->progress = 1;
            if (has_run_out(*effect, *phase)) {
                effect->progress = 0;
                effect->state = EffectState::idle;
                effect_light_detach_from_rooms(effect->light);
                return;
            }
        }
    }
    for (FireRay& ray : rays_of(*effect)) {
        go_round(ray.angle, -ray.turn_speed * *effect_frame_time);
        go_round(ray.scroll, -*effect_frame_time);
    }
}
GUEST_FUNCTION(sub_001196D0, fire_spell_charge_update);

// Gives each ray its own speed, from 0.5 to 3.5, and its own length, from 10 to 50, so that the
// rays do not move as one.
static void create_ray(FireRay& ray) {
    constexpr Number least_length{0x1FAC6C, 10}, length_spread{0x1FD058, 40}, curl{0x1FAC3C, 1.5},
        half_width{0x1FABE4, 0.2};
    ray.angle = random_f32() * effect_full_turn;
    ray.turn_speed = 0.5 + random_f32() * 3;
    ray.length = length_spread * random_f32() + least_length;
    ray.curl = curl;
    ray.half_width = half_width;
    ray.scroll = random_f32();
}

static Ptr<FireSpellCharge> fire_spell_charge_create(Ptr<char> name) {
    constexpr u32 particle_count = 150, burst_count = 75;
    const auto effect = effect_create<FireSpellCharge>(name, fire_spell_charge_node_type);
    if (!effect) {
        return effect;
    }
    effect->update = fire_spell_charge_update;
    effect->get_state = particle_ball_get_state;  // its state is in the same place
    effect->command = fire_spell_charge_command;
    effect->launch = fire_spell_charge_launch;

    effect_material_init(effect->particle_material, fire_texture_name, BlendMode::add);
    for (RisingParticles* particles : {&effect->particles, &effect->mirrored_particles}) {
        // The motions lie in the same record as the geometry that they belong to, and each of the
        // two pools has its own timer.
        particles_create(*particles, particles->motions, particle_count, SpriteFlag::turned | SpriteFlag::in_world);
    }
    effect_material_init(effect->ray_material, Text{0x20C5AC, "fire ray.tga"}, BlendMode::add,
                         MaterialFlag::usual | MaterialFlag::repeats);
    effect->ray_point_count = 20;
    // The blue here is the greatest that a ray can have; the drawing multiplies it by the progress
    // and lets it fall towards the ray's end.
    effect->ray_colour = {1, 0, 1, 1};
    // This has to come before the loop, because rays_of takes its length from the count stored
    // here.
    effect->ray_count = effect_records_create(effect->rays, 10);
    std::ranges::for_each(rays_of(*effect), create_ray);
    effect_material_init(effect->burst_material, Text{0x20C590, "fire burst.tga"}, BlendMode::blend);
    particles_create(effect->burst_sprites, effect->burst_particles, burst_count, SpriteFlag::in_world);
    effect->light = effect_light_create_for(effect);
    return effect;
}
GUEST_FUNCTION(sub_00119C50, fire_spell_charge_create);

GUEST_FUNCTION(sub_00119C70, fire_spell_charge_destroy);
// The light goes first, since it hangs on the effect. The arrays of motions, rays and burst
// particles are separate from the geometries and are freed on their own.
void fire_spell_charge_destroy(Ptr<FireSpellCharge> effect) {
    effect_light_destroy_of(effect, effect->light);
    heap_free(effect->burst_particles);
    heap_free(effect->rays);
    effect_geometry_destroy(effect->burst_sprites);
    for (RisingParticles* particles : {&effect->particles, &effect->mirrored_particles}) {
        heap_free(particles->motions);
        effect_geometry_destroy(*particles);
    }
    for (EffectMaterial* material : {&effect->particle_material, &effect->ray_material, &effect->burst_material}) {
        effect_material_release(*material);
    }
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_0011AD40, fire_spell_charge_set_rays);
// The type is not tested here, so the caller has to pass a fire spell charge. Rays are drawn for
// the value 1 alone, while the age of new particles depends on whether the value is other than 0.
void fire_spell_charge_set_rays(Ptr<EffectObject> effect, u32 shows_rays) {
    effect.as<FireSpellCharge>()->shows_rays = shows_rays;
}

}  // namespace title
