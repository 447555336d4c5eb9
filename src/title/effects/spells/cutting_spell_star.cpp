// The star in the hero's hand while he casts the cutting spell.
#include "title/effects/spells/cutting_spell_star.h"

#include <algorithm>

#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_names.h"
#include "title/effects/effect_particles.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/cutting_spell_effect.h"
#include "title/system/heap.h"

namespace title {

// Builds and runs a star of rays with a light, two sets of falling points and a child effect.
// Commands begin a phase, and a start also attaches the light to rooms and gives all rays new
// values. The update then advances the phase and the rays, and takes the star to idle once it has
// faded. The draw routine reads the same rays, and it is there that the points move. Launching
// casts the spell itself.
static std::span<StarRay> rays_of(CuttingSpellStar& effect) {
    return items(effect.rays, effect.ray_count);
}

// Speeds run from 0.35 to 0.8, lengths from 15 to 25 and half widths from 0.1 to 0.35. The phase
// comes from the caller, so that a ray that starts again can keep what it ran over.
static void seed_ray(StarRay& ray, bool is_pulsing, f64 phase) {
    constexpr Number least_speed{0x20C2E4, 0.35}, speed_spread{0x20C2E8, 0.45}, least_length{0x1FB4D4, 15},
        length_spread{0x1FAC6C, 10}, least_width{0x1FAC38, 0.1}, width_spread{0x1FB5F4, 0.25};
    ray.phase = phase;
    ray.phase_speed = least_speed + speed_spread * random_f32();
    ray.is_pulsing = is_pulsing;
    ray.start = is_pulsing ? 0 : random_f32();
    ray.angle = effect_full_turn * random_f32();
    ray.length = least_length + length_spread * random_f32();
    ray.half_width = least_width + width_spread * random_f32();
    ray.colour_mix = {random_f32(), random_f32(), random_f32()};
}

/// Two of five rays wait for their turn: of a negative number the game takes a negative remainder.
static void seed_rays(CuttingSpellStar& effect) {
    for (StarRay& ray : rays_of(effect)) {
        // The signed remainder lies between -99 and 99. A negative one never waits, and of the
        // others 20 to 99 do: 80% of one half is 40%. So 57 waits, while 12 and -57 pulse.
        const bool waits = static_cast<s32>(random_u32()) % 100 > 19;
        // Pulsing rays begin at random phases, so that they do not all grow together.
        seed_ray(ray, !waits, waits ? 0 : random_f32());
    }
}

// Compares addresses only and never reads the effect, which may be gone by now: the star does not
// own its linked effect.
static bool is_live(Ptr<EffectObject> effect) {
    const auto effects = live_effects.first(*effect_count);
    return effect && std::ranges::find(effects, effect) != effects.end();
}

static void cutting_spell_star_command(Ptr<CuttingSpellStar> effect, EffectCommand command, f32 value) {
    if (command < EffectCommand::start || command > EffectCommand::stop) {
        return;
    }
    // The command becomes the state by its number, so the two enumerations must keep matching
    // values from start to stop.
    phase_begin(*effect, static_cast<EffectState>(command), value);
    if (command == EffectCommand::start) {
        effect->rate = value * 2;
        effect_light_attach_to_rooms(effect->light);
        effect_light_apply(effect->light);
        seed_rays(*effect);
    } else if (command == EffectCommand::burst && is_live(effect->linked_effect)) {
        effect_object_command(effect->linked_effect, EffectCommand::start, 1);
    }
}
GUEST_FUNCTION(sub_001093C0, cutting_spell_star_command);

static void cutting_spell_star_launch(Ptr<CuttingSpellStar> effect, const Mat4* offset, u32 /*use_strength*/,
                                      AnyCallback /*hit_routine*/, u32 /*hit_argument*/, f32 /*speed*/) {
    // In other states no spell is cast, but the child below is started all the same.
    if (effect->state == EffectState::running || effect->state == EffectState::holding) {
        cutting_spell_effect_cast(effect, offset);
    }
    if (effect->child) {
        effect_object_command(effect->child, EffectCommand::start, 1);
    }
}
GUEST_FUNCTION(sub_001095F0, cutting_spell_star_launch);

static void move_ray(StarRay& ray, f32 progress) {
    // A waiting ray stands still at phase 0 until the progress passes its start.
    if (ray.is_pulsing || progress > ray.start) {
        // With the factor 2 the phase gains 0.7 to 1.6 a second, so a ray lasts from about 0.6 to
        // 1.4 seconds.
        ray.phase += ray.phase_speed * *effect_frame_time * 2;
        if (ray.phase > 1) {
            // The excess is carried over: a phase of 1.03 starts again at 0.03. The ray pulses
            // from then on, even if it had waited before.
            seed_ray(ray, true, ray.phase - 1);
        }
    }
}

static void cutting_spell_star_update(Ptr<CuttingSpellStar> effect) {
    constexpr f32 grown = 2;  // the last rays begin after the star has its full size
    effect_light_follow(effect->light, effect);
    if (effect->state == EffectState::running) {
        phase_advance(*effect);
        // Holds the progress at 2, the value at which the dark rays reach their full scale in the
        // drawing.
        effect->progress = std::min(effect->progress, grown);
    } else if (phase_fade(*effect) && effect_geometry_count_live(effect->points) == 0) {
        // Reached only when no point is live any more. An idle star does not move its points, so
        // going idle earlier would stop them in mid fall.
        effect_light_detach_from_rooms(effect->light);
        effect->state = EffectState::idle;
    }
    // Asked again after the change above, so a star that has just become idle leaves its rays
    // alone.
    if (effect->state != EffectState::idle) {
        for (StarRay& ray : rays_of(*effect)) {
            move_ray(ray, effect->progress);
        }
    }
}
GUEST_FUNCTION(sub_00109660, cutting_spell_star_update);

// Each set gets 50 sprites and a motion for each of them.
static void create_points(FallingPoints& points) {
    particles_create(points, points.motions, 50, SpriteFlag::turned | SpriteFlag::in_world);
}

static Ptr<CuttingSpellStar> cutting_spell_star_create(Ptr<char> name) {
    constexpr Number low{0x1FB5FC, 0.3}, high{0x1FB608, 0.6}, glow_size{0x1FC8B0, 40};
    const auto effect = effect_create<CuttingSpellStar>(name, cutting_spell_star_node_type);
    // Without an effect there is nothing to fill in, and the caller gets null.
    if (!effect) {
        return effect;
    }
    effect->update = cutting_spell_star_update;
    effect->get_state = phased_effect_get_state;
    effect->command = cutting_spell_star_command;
    effect->reset = phased_effect_reset;
    effect->launch = cutting_spell_star_launch;
    effect_material_init(effect->ray_material, nullptr, BlendMode::add);
    effect_material_init(effect->dark_ray_material, nullptr, BlendMode::blend);
    effect_material_init_glow(effect->glow);
    effect_material_init_glow(effect->point_material);
    effect->glow.size = glow_size;
    effect->glow.colour = {0.5f, 0.5f, 0.5f, 1};
    effect->low_colour = {low, low, low, 1};
    effect->high_colour = {high, high, high, 1};
    effect->point_colour = {1, 1, 1, 1};
    create_points(effect->points);
    create_points(effect->mirrored_points);
    // The loops over the rays rely on this count.
    effect->ray_count = effect_records_create(effect->rays, 30);
    effect->light = effect_light_create_for(effect);
    // Can be null, so its users check it first.
    effect->child = effect_create_by_name(Text{0x20C2EC, "ray child"}, Text{0x20AF24, "child"});
    return effect;
}
GUEST_FUNCTION(sub_00109BF0, cutting_spell_star_create);

GUEST_FUNCTION(sub_00109C10, cutting_spell_star_destroy);
void cutting_spell_star_destroy(Ptr<CuttingSpellStar> effect) {
    // Only the child is destroyed with the star. The linked effect belongs to someone else.
    if (effect->child) {
        scene_frame_destroy(effect->child);
    }
    effect_light_destroy_of(effect, effect->light);
    heap_free(effect->rays);
    for (FallingPoints* points : {&effect->points, &effect->mirrored_points}) {
        // The motions are an array of their own beside the sprites, so they are freed separately.
        heap_free(points->motions);
        effect_geometry_destroy(*points);
    }
    effect_material_release(effect->dark_ray_material);
    effect_material_release(effect->ray_material);
    effect_material_release(effect->point_material);
    effect_material_release(effect->glow);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_0010A8F0, cutting_spell_star_set_target);
// The effect must be a CuttingSpellStar, as the cast does not check it. With 0 the glow is weak
// and waiting rays stay hidden; 1 adds the dark rays.
void cutting_spell_star_set_target(Ptr<EffectObject> effect, u32 target) {
    effect.as<CuttingSpellStar>()->target = target;
}

GUEST_FUNCTION(sub_0010A900, cutting_spell_star_set_linked_effect);
void cutting_spell_star_set_linked_effect(Ptr<CuttingSpellStar> effect, Ptr<EffectObject> linked) {
    effect->linked_effect = linked;
}

}  // namespace title
