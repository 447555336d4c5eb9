// A flare that flashes up once and then fades.
#include "title/effects/glows/rayed_flare.h"

#include <algorithm>
#include <span>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/effect_sprite.h"
#include "title/effects/glows/room_colour.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/system/heap.h"

namespace title {

// Runs a flare that needs only a start: the update turns the end of the running phase into a fade
// and the end of the fade into idle, and a stop command has no effect. The update also moves the
// rays and keeps the light at the effect, while the draw moves the sparks, sets the colour and
// reach of the light and then draws rays, sparks and glow in this order. The span made here is
// valid only after create_rays has set the array and its count, and until the effect is destroyed.
static std::span<PulsingRay> rays_of(const RayedFlare& effect) {
    return items(effect.rays, effect.ray_count);
}

static void rayed_flare_command(Ptr<RayedFlare> effect, EffectCommand command, f32 value) {
    constexpr Number rate{0x205464, 0.15};
    if (command == EffectCommand::start) {
        // A value of 2 begins the phase at rate 0.3. A start during a flare begins it anew.
        phase_begin(*effect, EffectState::running, value * rate);
        effect_light_begin(effect->light);
    }
}
GUEST_FUNCTION(sub_001296F0, rayed_flare_command);

static void rayed_flare_update(Ptr<RayedFlare> effect) {
    constexpr f32 fading_rate = 0.5;
    // This comes before the state is looked at, so the light keeps to the effect in each phase.
    effect_light_follow(effect->light, effect);
    if (effect->state == EffectState::running) {
        if (phase_advance(*effect)) {
            // The fade has a rate of its own, whatever value came with the start command.
            phase_begin(*effect, EffectState::stopping, fading_rate);
        } else {
            // The rays pulse only in the running phase. During the fade they keep their last
            // phases and just shorten with the strength.
            pulsing_rays_move(rays_of(*effect));
        }
    } else if (phase_fade(*effect)) {
        effect_light_detach_from_rooms(effect->light);
        effect->state = EffectState::idle;
    }
}
GUEST_FUNCTION(sub_00129760, rayed_flare_update);

static void create_rays(RayedFlare& effect) {
    constexpr Number second_least{0x1FB600, 160}, second_spread{0x1FABF0, 30}, third_least{0x1FB4D4, 15},
        longest{0x1FAC68, 120}, first_spread{0x1FAC54, 60};
    // Each pair holds a least length and a spread for one group of rays. The constant named
    // longest is used twice, as the least length of the first group and as the spread of the
    // third.
    const RayLengths lengths[] = {{longest, first_spread}, {second_least, second_spread}, {third_least, longest}};
    effect_material_init(effect.ray_material, nullptr, BlendMode::add);
    // The count must be stored before the next line, because rays_of builds its span from it.
    effect.ray_count = effect_records_create(effect.rays, 40);
    pulsing_rays_create(rays_of(effect), lengths);
}

static Ptr<RayedFlare> rayed_flare_create(Ptr<char> name) {
    constexpr Number glow_size{0x1FB4D4, 15}, glow_violet{0x205464, 0.15}, glow_green{0x1FB5FC, 0.3},
        spark_violet{0x1FB5EC, 0.4};
    const auto effect = effect_create<RayedFlare>(name, rayed_flare_node_type);
    if (effect) {
        effect->update = rayed_flare_update;
        effect->get_state = phased_effect_get_state;
        effect->command = rayed_flare_command;
        effect_material_init_glow(effect->glow);
        effect->glow.size = glow_size;
        // The value named violet serves as both red and blue, which gives a dim green of 0.15,
        // 0.3, 0.15. The spark colour below is built in the same way.
        effect->glow.colour = {glow_violet, glow_green, glow_violet, 1};
        effect_material_init(effect->spark_material, glow_texture_name, BlendMode::add);
        particles_create(effect->sparks, effect->sparks.motions, 100, SpriteFlag::turned);
        effect->spark_colour = {spark_violet, 1, spark_violet, 1};
        create_rays(*effect);
        effect->light = effect_light_create_for(effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_00129C20, rayed_flare_create);

GUEST_FUNCTION(sub_00129C40, rayed_flare_destroy);
void rayed_flare_destroy(Ptr<RayedFlare> effect) {
    effect_light_destroy_of(effect, effect->light);
    // The rays and the motions are heap blocks of their own, reached only through pointers in the
    // effect, so they are freed before the list lets go of it.
    heap_free(effect->rays);
    heap_free(effect->sparks.motions);
    effect_geometry_destroy(effect->sparks);
    effect_material_release(effect->ray_material);
    effect_material_release(effect->spark_material);
    effect_material_release(effect->glow);
    effect_list_remove(effect);
}

static void move_sparks(RayedFlare& effect, const Vec3& place) {
    constexpr Number period{0x1FABBC, 0.05}, half_edge{0x1FB4D4, 15}, edge{0x1FBC88, 30}, fall{0x1FB690, 60};
    // The timer test stands left of the state test so that it is called in each draw, whatever the
    // state. New sparks appear only while running, at most one in a draw, but those already in the
    // air go on falling during the fade.
    const bool emits = emission_is_due(effect.sparks.emission_timer, period) && effect.state == EffectState::running;
    const Vec4& colour = effect.spark_colour;
    particles_step(
        effect.sparks, effect.sparks.motions, emits,
        [&](Sprite& sprite, FallMotion& spark) { falling_spark_begin(sprite, spark, place, colour, half_edge, edge); },
        [&](Sprite& sprite, FallMotion& spark) { falling_spark_move(sprite, spark, colour, fall); });
}

static void draw_rays(RayedFlare& effect, const Vec3& centre) {
    constexpr Number size{0x1FB5EC, 0.4}, brightness{0x1FB608, 0.6}, paleness{0x1FB5FC, 0.3};
    const f64 bright = brightness, pale = paleness;
    // One colour for each group of rays: green, a darker green and a pale green. ray_group must
    // give 0 to 2 here, so another group needs an entry in this table as well as in the lengths of
    // create_rays.
    const u32 colours[] = {effect_colour(0, bright, 0, 1), effect_colour(0, 0.5, 0, 1),
                           effect_colour(pale, bright, pale, 1)};
    const CameraSpace space;
    const CurrentMaterial material(effect.ray_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    const std::span<const PulsingRay> rays = rays_of(effect);
    for (std::size_t i = 0; i < rays.size(); ++i) {
        const PulsingRay& ray = rays[i];
        // A phase of 0 gives a pulse of 0, 0.25 gives 0.5 and 0.5 gives 1; after that it falls
        // again, so the movement has no jump when the phase wraps.
        const f64 pulse = (1 - math_cosine(ray.phase * effect_full_turn)) / 2;
        // The pulse moves a ray between half and full length. A ray of length 100 at strength 1 is
        // drawn 20 long at pulse 0 and 40 long at pulse 1.
        const f64 length = (1 + pulse) / 2 * ray.length * size * phase_strength(effect);
        screen_ray_draw(run, centre, ray.angle, ray.half_width, length, colours[ray_group(i)]);
    }
}

GUEST_FUNCTION(sub_00129CC0, rayed_flare_draw);
void rayed_flare_draw(Ptr<RayedFlare> effect, const Mat4& matrix, bool draw_now) {
    constexpr f32 glow_rate = 4;
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    move_sparks(*effect, matrix.translation());
    effect_light_set(effect->light, {1, 0.3f, 1, 0}, phase_strength(*effect) * soft_effect_light_reach);
    // The test comes after the sparks and the light have been brought up to date, so both go on
    // while the object is off and only the drawing is left out.
    if (effect_object_is_off(effect)) {
        return;
    }
    const Vec3 centre = CameraSpace::of(matrix.translation());
    render_reset_draw_state();
    draw_rays(*effect, centre);
    // Spark positions are already in the world, so the matrix of the effect must not be applied to
    // them again.
    render_set_world(identity);
    sprites_draw(effect->spark_material, effect->sparks);
    const bool begins = effect->state == EffectState::running;
    // The glow opens faster than the phase runs: progress 0.1 gives 0.4, and from 0.25 on it has
    // its full size. In the fade it follows the phase strength like the rays.
    const f32 strength = begins ? std::min(effect->progress * glow_rate, 1.0f) : phase_strength(*effect);
    effect_sprite_draw(effect->glow, centre, strength);
    // The same sprite again at half the scale, in the middle of the first.
    effect_sprite_draw(effect->glow, centre, strength / 2);
}

}  // namespace title
