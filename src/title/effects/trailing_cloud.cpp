// The cloud keeps its place around the effect, and its trail stays in the world.
#include "title/effects/trailing_cloud.h"

#include <algorithm>

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/maths/random_numbers.h"
#include "title/system/heap.h"

namespace title {

// Keeps a cloud of sprites around a moving effect and leaves a trail of shrinking particles behind
// it. The cloud is scattered once by trailing_cloud_place and then only changes size, while
// trailing_cloud_move adds and ages the particles of the trail. Both are drawn with one material.
static constexpr u32 trail_sprite_count = 150, cloud_sprite_count = 50;

void trailing_cloud_create(TrailingCloud& cloud) {
    // Trail sprites get world positions when they begin, so they carry the in_world flag; those of
    // the cloud are placed relative to the effect and do not.
    particles_create(cloud.trail, cloud.particles, trail_sprite_count, SpriteFlag::turned | SpriteFlag::in_world);
    particles_create(cloud.cloud, cloud.cloud_sizes, cloud_sprite_count, SpriteFlag::turned);
}

void trailing_cloud_destroy(TrailingCloud& cloud) {
    heap_free(cloud.particles);
    heap_free(cloud.cloud_sizes);
    effect_geometry_destroy(cloud.trail);
    effect_geometry_destroy(cloud.cloud);
}

void trailing_cloud_place(TrailingCloud& cloud, f64 scale) {
    constexpr Number width{0x205698, 40}, height{0x1FAC6C, 10}, depth{0x205010, 25}, sprite_size{0x1FB4D4, 15};
    constexpr f64 sprite_size_spread = 5;
    for_each_particle(cloud.cloud, cloud.cloud_sizes, [&](Sprite& sprite, f32& size) {
        const Vec3 direction = random_direction();
        // Each coordinate gets a random factor of its own, which fills the inside of the cloud and
        // not just its surface.
        const Vec3 place{direction.x * random_f32(), direction.y * random_f32(), direction.z * random_f32()};
        sprite.position = {place.x * scale * width, place.y * scale * height, place.z * scale * depth};
        // Sizes go with the square of the scale: at 0.5 the places are half as far out, but sizes
        // of 15 to 20 become 3.75 to 5. The size is stored because trailing_cloud_move scales from
        // it.
        size = (sprite_size_spread * random_f32() + sprite_size) * scale * scale;
        sprite.set_size(size);
    });
}

static void begin_particle(Sprite& sprite, TrailParticle& particle, const Mat4& matrix, u32 colour) {
    constexpr Number least_size{0x1FAC6C, 10}, size_spread{0x1FAE78, 15};
    constexpr Number least_offset{0x1FAC6C, 10}, offset_spread{0x1FBC88, 30};  // from -10 to 20
    particle.size = least_size + size_spread * random_f32();
    particle.age = 0;
    // Each call gives a new random number, so the three coordinates are shifted by different
    // amounts and the particle need not lie on the axis itself.
    const auto offset = [&] { return (offset_spread * random_f32() - least_offset) * particle.spread; };
    const Vec3& along = matrix.axis(2);
    sprite.position = matrix.translation() + Vec3{offset() * along.x, offset() * along.y, offset() * along.z};
    sprite.set_size(particle.size);
    sprite.colour = colour;
}

static void age_particle(Sprite& sprite, TrailParticle& particle) {
    constexpr f64 lives_in_second = 2;
    particle.age += *effect_frame_time * lives_in_second;
    // A particle lives for half a second and has half its size after a quarter. Past age 1 the
    // size is held at 0, as it would otherwise turn negative.
    sprite.set_size(particle.age > 1 ? 0 : (1 - particle.age) * particle.size);
}

static int count_new_particles(f32& timer, f64 period) {
    timer += *effect_frame_time;
    int count = 0;
    // With a period of 0.01 seconds, a frame of 0.033 gives three rounds, so six particles, and
    // leaves 0.003 for the next frame. The limit also ends the loop for a period of 0.
    while (timer > period && count < int{trail_sprite_count}) {
        timer -= period;
        count += 2;
    }
    timer = std::min<f64>(timer, period);  // after a frame too long for all of them
    return count;
}

void trailing_cloud_move(TrailingCloud& cloud, const PhasedEffect& effect, const Mat4& matrix, f64 period, u32 colour) {
    const bool stops = effect.state == EffectState::stopping;
    // Counted even while the effect stops, so the timer does not pile up time.
    const int new_particles = count_new_particles(cloud.emission_timer, period);
    particles_step(
        cloud.trail, cloud.particles, stops ? 0 : new_particles,
        [&](Sprite& sprite, TrailParticle& particle) { begin_particle(sprite, particle, matrix, colour); },
        age_particle);
    // Applied to the stored sizes and not to the current ones, so the shrinking does not build up
    // from frame to frame.
    const f32 strength = stops ? 1 - effect.progress : 1;
    for_each_particle(cloud.cloud, cloud.cloud_sizes,
                      [&](Sprite& sprite, f32 size) { sprite.set_size(size * strength); });
}

void trailing_cloud_draw(TrailingCloud& cloud, EffectMaterial& material, const Mat4& matrix) {
    render_reset_draw_state();
    render_set_world(matrix);
    const CurrentMaterial current(material);
    effect_geometry_draw(cloud.trail);
    effect_geometry_draw(cloud.cloud);
}

}  // namespace title
