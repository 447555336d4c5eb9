// Sparks that fall from an upright ring. Once started, they never end by themselves.
#include "title/effects/rings/falling_spark_ring.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/system/heap.h"

namespace title {

// Lets sparks appear at random on an upright ring and hands them to a shared function that moves
// them on. The update handles the fade of the phase together with the sprites; the draw emits and
// moves the sparks and then shows them. New sparks come only in the running state, while those
// already there go on.
static void falling_spark_ring_update(Ptr<FallingSparkRing> effect) {
    phase_fade_with_sprites(*effect, effect->sprites);
}
GUEST_FUNCTION(sub_00101760, falling_spark_ring_update);

static Ptr<FallingSparkRing> falling_spark_ring_create(Ptr<char> name) {
    const auto effect = effect_create<FallingSparkRing>(name, falling_spark_ring_node_type);
    if (effect) {
        effect->update = falling_spark_ring_update;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start;
        effect_material_init_glow(effect->material);
        // The in-world flag is not given: positions are relative to the effect, whose matrix the
        // draw sets.
        particles_create(effect->sprites, effect->sparks, 200, SpriteFlag::turned);
    }
    return effect;
}
GUEST_FUNCTION(sub_00101910, falling_spark_ring_create);

GUEST_FUNCTION(sub_00101930, falling_spark_ring_destroy);
void falling_spark_ring_destroy(Ptr<FallingSparkRing> effect) {
    heap_free(effect->sparks);
    effect_geometry_destroy(effect->sprites);
    effect_material_release(effect->material);
    effect_list_remove(effect);
}

static void move_sparks(FallingSparkRing& effect) {
    constexpr Number period{0x1FABBC, 0.05}, blue{0x1FAC38, 0.1}, radius{0x1FC8B0, 40}, fall{0x1FC8B0, 40};
    constexpr f64 size_spread = 5, lives_in_second = 0.5;
    const Vec4 yellow{1, 1, static_cast<f32>(blue), 1};
    // The timer comes first in the condition, so it is also moved on when the effect is not
    // running.
    const bool emits = emission_is_due(effect.emission_timer, period) && effect.state == EffectState::running;
    // Five sparks each 0.05 seconds make at most 100 a second; at half a life a second, that fills
    // the 200 records.
    particles_step(
        effect.sprites, effect.sparks, emits ? 5 : 0,
        [&](Sprite& sprite, FallingSpark& spark) {
            // The size, 1 to 6, is kept in the record as well as in the sprite, so later steps can
            // start from it.
            spark = {.age = 0, .size = static_cast<f32>(1 + random_f32() * size_spread), .fall_time = 0};
            const Vec3 place = ring_point(radius, random_f32() * effect_full_turn);
            // The ring point lies on the ground; using its z as height stands the circle up,
            // facing along z.
            sprite.position = {place.x, place.z, 0};
            sprite.set_size(spark.size);
            sprite.set_colour(yellow);
        },
        [&](Sprite& sprite, FallingSpark& spark) { falling_spark_move(sprite, spark, yellow, fall, lives_in_second); });
}

GUEST_FUNCTION(sub_00101970, falling_spark_ring_draw);
void falling_spark_ring_draw(Ptr<FallingSparkRing> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Comes before the check for a switched-off object, so hidden sparks keep falling and are up
    // to date when they show again.
    move_sparks(*effect);
    if (!effect_object_is_off(effect)) {
        render_reset_draw_state();
        render_set_world(matrix);
        sprites_draw(effect->material, effect->sprites);
    }
}

}  // namespace title
