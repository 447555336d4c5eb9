// The cloud of the knock-back spell.
#include "title/effects/classes/effect_b39_knock_back_cloud.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/classes/effect_b10_fire_spell_ball.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/heap.h"
#include "title/system/shared_values.h"

namespace title {

static constexpr u32 particle_count = 150, cloud_count = 50;
static constexpr u32 particle_colour = 0xFF00197F, cloud_colour = 0xFF001933;

// Half axes of the cloud, and sizes of its sprites, at scale 1.
static constexpr Ptr<const f32> cloud_width = shared_number_205698, cloud_height = shared_number_1FAC6C,
                                cloud_depth = shared_number_205010, cloud_sprite_size = shared_number_1FB4D4;

static constexpr Ptr<const f32> particle_size = shared_number_1FAC6C, particle_size_spread = shared_number_1FAE78,
                                particle_offset = shared_number_1FBC88;

static Ptr<EffectB39> effect_b39_create(Ptr<char> name) {
    const auto effect = effect_create<EffectB39>(name, effect_b39_node_type);
    if (effect) {
        effect->update = sprite_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, glow_texture_name, BlendModes::add,
                             MaterialFlags::usual | MaterialFlags::one_sided);
        particles_create(effect->sprites, effect->particles, particle_count,
                         SpriteFlags::turned | SpriteFlags::in_world);
        particles_create(effect->cloud, effect->cloud_sizes, cloud_count, SpriteFlags::turned);
        effect_b39_place_cloud(effect, 1);
    }
    return effect;
}
GUEST_FUNCTION(sub_00118990, effect_b39_create)

GUEST_FUNCTION(sub_00118210, effect_b39_destroy)
void effect_b39_destroy(Ptr<EffectB39> effect) {
    heap_free(effect->cloud_sizes);
    effect_geometry_destroy(effect->cloud);
    sprite_array_effect_destroy(effect);
}

GUEST_FUNCTION(sub_00118620, effect_b39_place_cloud)
void effect_b39_place_cloud(Ptr<EffectB39> effect, f32 scale) {
    constexpr f64 size_spread = 5;
    for_each_particle(effect->cloud, effect->cloud_sizes, [&](Sprite& sprite, f32& size) {
        const Vec3 direction = random_direction();
        const Vec3 place{direction.x * random_f32(), direction.y * random_f32(), direction.z * random_f32()};
        sprite.position = {place.x * scale * *cloud_width, place.y * scale * *cloud_height,
                           place.z * scale * *cloud_depth};
        size = (size_spread * random_f32() + *cloud_sprite_size) * scale * scale;
        sprite.set_size(size);
        sprite.colour = cloud_colour;
    });
}

static void emit_particle(Sprite& sprite, TrailParticle& particle, const Mat4& matrix) {
    particle.size = *particle_size + *particle_size_spread * random_f32();
    particle.age = 0;
    const auto offset = [&] { return (*particle_offset * random_f32() - *particle_size) * particle.spread; };
    const Vec3& along = matrix.axis(2);
    sprite.position = matrix.translation() + Vec3{offset() * along.x, offset() * along.y, offset() * along.z};
    sprite.set_size(particle.size);
    sprite.colour = particle_colour;
}

static void age_particle(Sprite& sprite, TrailParticle& particle) {
    constexpr f64 lives_in_second = 2;
    particle.age += *effect_frame_time * lives_in_second;
    sprite.set_size(particle.age > 1 ? 0 : (1 - particle.age) * particle.size);
}

/// Two particles appear for each period that has passed.
static int count_new_particles(f32& timer) {
    int count = 0;
    for (timer += *effect_frame_time; timer > *dense_particle_period; timer -= *dense_particle_period) {
        count += 2;
    }
    return count;
}

static void move_particles(EffectB39& effect, const Mat4& matrix) {
    const bool emits = effect.state != EffectStates::stopping;
    const int new_particles = count_new_particles(effect.emission_timer);
    particles_step(
        effect.sprites, effect.particles, emits ? new_particles : 0,
        [&](Sprite& sprite, TrailParticle& particle) { emit_particle(sprite, particle, matrix); }, age_particle);
}

static void fade_cloud(EffectB39& effect) {
    const f32 strength = effect.state == EffectStates::stopping ? 1 - effect.progress : 1;
    for_each_particle(effect.cloud, effect.cloud_sizes,
                      [&](Sprite& sprite, f32 size) { sprite.set_size(size * strength); });
}

GUEST_FUNCTION(sub_00118260, effect_b39_draw)
void effect_b39_draw(Ptr<EffectB39> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    move_particles(*effect, matrix);
    fade_cloud(*effect);
    render_reset_draw_state();
    render_set_world(matrix);
    const CurrentMaterial material(effect->material);
    effect_geometry_draw(effect->sprites);
    effect_geometry_draw(effect->cloud);
}

}  // namespace title
