// The light of the light spell.
#include "title/effects/spells/light_spell_glow.h"

#include <string>

#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_names.h"
#include "title/effects/effect_particles.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/scenery/particle_fountain.h"
#include "title/effects/scenery/winged_motes.h"
#include "title/lights/scene_lights.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Builds, steers and ends a radiant light with turning, pulsing rays and a companion effect of
// motes. Commands set the phase; the update reads it to set the light on the rooms and to move the
// rays, while puffs and sparks move in the draw function. The start command attaches the light to
// the rooms, and the update detaches it and goes idle once the fade is over and nothing flies any
// more. The effect owns its light, records and companion and gives them up when destroyed.
static constexpr std::size_t longest_name = 120;

/// Once the light is there, half of its rays are longer and point upwards.
static void seed_ray(LightSpellGlowRay& ray, const LightSpellGlow& effect) {
    constexpr Number speed_spread{0x1FB5A0, 1.2}, least_speed{0x1FB608, 0.6}, turn_speed_spread{0x1FB5F4, 0.25},
        length_spread{0x1FAC6C, 10}, least_length{0x1FB4D4, 15}, width_spread{0x1FB5F4, 0.25},
        least_width{0x1FAC38, 0.1};
    constexpr Number least_upward_speed{0x1FABE4, 0.2}, upward_angles{0x1FB5EC, 0.4}, farthest_from_up{0x1FABE4, 0.2},
        upward_length_spread{0x1FC8B0, 40}, least_upward_length{0x1FBC88, 30};
    constexpr u32 chance_bit = 0x40;
    // While the light still grows, rays point all ways; upward ones need the holding or stopping
    // phase.
    const bool is_there = effect.state == EffectState::holding || effect.state == EffectState::stopping;
    const bool is_upward = is_there && !(random_u32() & chance_bit);
    // The phase itself is left to the caller: the reset picks one at random, and move_rays carries
    // the remainder over. As move_rays doubles the speed, an upward ray at 0.5 pulses once in a
    // second.
    ray.phase_speed = is_upward ? random_f32() * 0.5 + least_upward_speed : random_f32() * speed_spread + least_speed;
    // Angle 0 points up. An upward ray lies within 0.2 radians, about 11 degrees, to either side
    // of it.
    ray.angle = is_upward ? random_f32() * upward_angles - farthest_from_up : random_f32() * effect_full_turn;
    ray.turn_speed = random_f32() * turn_speed_spread;
    if (random_u32() % 2) {
        ray.turn_speed = -ray.turn_speed;
    }
    // Upward rays are 30 to 70 long, the others 15 to 25.
    ray.length = is_upward ? random_f32() * upward_length_spread + least_upward_length
                           : random_f32() * length_spread + least_length;
    ray.half_width = random_f32() * width_spread + least_width;
    ray.colour_mix = {random_f32(), random_f32(), random_f32()};
}

static void light_spell_glow_command(Ptr<LightSpellGlow> effect, EffectCommand command, f32 value) {
    switch (command) {
        case EffectCommand::start:
            phase_begin(*effect, EffectState::running, value);
            // Paired with the detaching in the update, which comes when the effect goes idle.
            effect_light_attach_to_rooms(effect->light);
            effect_light_apply(effect->light);
            if (effect->companion) {
                winged_motes_scatter(effect->companion);
            }
            break;
        case EffectCommand::hold:
            phase_begin(*effect, EffectState::holding, value);
            // This mark lies outside the effect: holding sets it and the stop command clears it,
            // so whoever holds the light must also stop it.
            scene_light_set_spell_burns(true);
            break;
        case EffectCommand::stop:
            phase_begin(*effect, EffectState::stopping, value);
            scene_light_set_spell_burns(false);
            break;
        default:
            break;
    }
}
GUEST_FUNCTION(sub_001200C0, light_spell_glow_command);

static void light_spell_glow_reset(Ptr<LightSpellGlow> effect) {
    for (LightSpellGlowRay& ray : items(effect->rays, effect->ray_count)) {
        seed_ray(ray, *effect);
        // Different phases keep the rays from pulsing in step.
        ray.phase = random_f32();
    }
    for (f32& age : items(effect->puff_ages, effect->puff_sprites.sprite_count)) {
        age = 0;
    }
    for (FallingSpark& spark : items(effect->sparks, effect->spark_sprites.sprite_count)) {
        spark.age = 0;
    }
    effect->puff_timer = effect->spark_timer = 0;
    effect->state = EffectState::idle;
}
GUEST_FUNCTION(sub_00120190, light_spell_glow_reset);

/// While the player looks through the hero's eyes, the light goes out at once.
static bool nothing_flies(LightSpellGlow& effect) {
    // Puffs and sparks age in light_spell_glow_draw, so outside this camera mode the end of the
    // effect waits until drawing has used them up.
    return *camera_mode == CameraMode::look_around || (effect_geometry_count_live(effect.puff_sprites) == 0 &&
                                                       effect_geometry_count_live(effect.spark_sprites) == 0);
}

static void move_rays(LightSpellGlow& effect) {
    const f64 step = *effect_frame_time * 2.0;
    for (LightSpellGlowRay& ray : items(effect.rays, effect.ray_count)) {
        ray.angle += ray.turn_speed * step;
        ray.phase += ray.phase_speed * step;
        // At phase 1 the drawn length is 0, so the jump to a new angle and length can't be seen.
        // Subtracting 1 instead of setting 0 keeps the time left over: 1.04 goes on as 0.04.
        if (ray.phase > 1) {
            seed_ray(ray, effect);
            ray.phase -= 1;
        }
    }
}

static void light_spell_glow_update(Ptr<LightSpellGlow> effect) {
    effect_light_switch(effect->light, !effect->is(SceneFrame::hidden));
    // The fade is asked first, so it is served in every update; the sprites are counted only once
    // it reports the end.
    if (phase_fade(*effect) && nothing_flies(*effect)) {
        effect_light_detach_from_rooms(effect->light);
        if (effect->companion) {
            winged_motes_set_opacity(effect->companion, 0);
        }
        effect->state = EffectState::idle;
    }
    // Catches an effect that was idle before as well as one that has just ended, so neither sets
    // the light again after it was detached.
    if (effect->state == EffectState::idle) {
        return;
    }
    // With the usual colours, blue is (0.1 + 0.5) / 2 = 0.3 while red and green stay 1. The sum
    // also averages alpha, which is then replaced by 0.
    Vec4 colour = (effect->first_ray_colour + effect->second_ray_colour) * 0.5f;
    colour.w = 0;
    effect_light_set(effect->light, colour, phase_strength(*effect) * effect_light_reach);
    move_rays(*effect);
}
GUEST_FUNCTION(sub_00120240, light_spell_glow_update);

static void create_layers(LightSpellGlow& effect) {
    // Puffs and sparks are placed in the world, which is why the drawing sets an identity matrix
    // for them.
    constexpr u32 flame_flags = SpriteFlag::turned | SpriteFlag::in_world;
    effect_material_init(effect.ray_material, nullptr, BlendMode::add);
    effect.ray_count = effect_records_create(effect.rays, 30);
    effect_material_init_glow(effect.glow);
    effect_material_init(effect.puff_material, puff_texture_name, BlendMode::blend);
    particles_create(effect.puff_sprites, effect.puff_ages, 30, flame_flags);
    effect_material_init(effect.spark_material, glow_texture_name, BlendMode::add);
    particles_create(effect.spark_sprites, effect.sparks, 50, flame_flags);
    effect_material_init(effect.halo_material, Text{0x20C634, "halo.tga"}, BlendMode::add);
}

static void choose_colours(LightSpellGlow& effect) {
    constexpr Number glow_size{0x1FC8B0, 40}, glow_yellow{0x1FB608, 0.6}, glow_blue{0x1FB5FC, 0.3},
        first_ray_blue{0x1FAC38, 0.1}, puff_blue{0x1FB5FC, 0.3}, spark_blue{0x1FB5EC, 0.4};
    effect.glow.size = glow_size;
    effect.glow.colour = {glow_yellow, glow_yellow, glow_blue, 1};
    effect.first_ray_colour = {1, 1, first_ray_blue, 1};
    effect.second_ray_colour = {1, 1, 0.5, 1};
    effect.puff_colour = {1, 1, puff_blue, 0.5};
    effect.spark_colour = {1, 1, spark_blue, 1};
}

static Ptr<WingedMotes> create_companion(const LightSpellGlow& effect) {
    std::string name = effect.name ? effect.name.get() : "";
    // The cut leaves at most 120 + 6 characters. Effects whose names agree in the first 120 give
    // their motes the same name.
    name = name.substr(0, longest_name) + Text{0x20C62C, " motes"}.get();
    const auto companion = effect_create_by_class_name(Text{0x20A82C, "motes"}, GuestText(name)).as<WingedMotes>();
    // The class may yield no effect, so each use of the companion's own functions tests it first.
    // It starts invisible, and drawing gives it the strength of the light.
    if (companion) {
        winged_motes_set_opacity(companion, 0);
    }
    return companion;
}

// Node type and size come from the caller, so a class with a longer record can build on this one
// and then change its colours. Returns null if the effect can't be created.
GUEST_FUNCTION(sub_001204D0, light_spell_glow_construct);
Ptr<LightSpellGlow> light_spell_glow_construct(Ptr<char> name, u32 node_type, u32 size) {
    const auto effect = effect_object_create(name, node_type, size).as<LightSpellGlow>();
    if (effect) {
        effect->update = light_spell_glow_update;
        effect->get_state = phased_effect_get_state;
        effect->command = light_spell_glow_command;
        effect->reset = light_spell_glow_reset;
        create_layers(*effect);
        choose_colours(*effect);
        effect->light = effect_light_create_for(effect);
        effect->companion = create_companion(*effect);
    }
    return effect;
}

static Ptr<LightSpellGlow> light_spell_glow_create(Ptr<char> name) {
    return light_spell_glow_construct(name, *light_spell_glow_node_type, sizeof(LightSpellGlow));
}
GUEST_FUNCTION(sub_00120840, light_spell_glow_create);

GUEST_FUNCTION(sub_00120860, light_spell_glow_destroy);
void light_spell_glow_destroy(Ptr<LightSpellGlow> effect) {
    if (effect->companion) {
        scene_frame_destroy(effect->companion);
    }
    effect_light_destroy_of(effect, effect->light);
    heap_free(effect->sparks);
    heap_free(effect->puff_ages);
    heap_free(effect->rays);
    effect_geometry_destroy(effect->puff_sprites);
    effect_geometry_destroy(effect->spark_sprites);
    // The glow is a material with more fields; the cast gives the list a single pointer type,
    // without which it wouldn't compile.
    for (EffectMaterial* material : {&effect->ray_material, &effect->puff_material, &effect->spark_material,
                                     &effect->halo_material, static_cast<EffectMaterial*>(&effect->glow)}) {
        effect_material_release(*material);
    }
    // Comes last, since everything above still reads the effect's fields.
    effect_list_remove(effect);
}

}  // namespace title
