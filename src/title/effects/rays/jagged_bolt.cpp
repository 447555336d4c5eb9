// Bolts that flare up and go out. What uses them sets their way before each start.
#include "title/effects/rays/jagged_bolt.h"

#include <iterator>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

static Ptr<JaggedBolt> jagged_bolt_create(Ptr<char> name) {
    constexpr u32 clamped_down = 2;
    const auto effect = effect_create<JaggedBolt>(name, jagged_bolt_node_type);
    if (effect) {
        effect->update = phased_effect_update_run_and_stop;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start;
        const Ptr<char> textures[] = {first_bolt_texture_name, second_bolt_texture_name};
        for (std::size_t i = 0; EffectMaterial & material : effect->materials) {
            effect_material_init(material, textures[i++], BlendModes::blend,
                                 MaterialFlags::usual | MaterialFlags::repeats);
            material.block.clamping[0] = clamped_down;
        }
    }
    return effect;
}
GUEST_FUNCTION(sub_000FE9B0, jagged_bolt_create);

GUEST_FUNCTION(sub_000FE9D0, jagged_bolt_destroy);
void jagged_bolt_destroy(Ptr<JaggedBolt> effect) {
    for (EffectMaterial& material : effect->materials) {
        effect_material_release(material);
    }
    effect_list_remove(effect);
}

static Vec3 at_hero_height(const Vec3& point) {
    constexpr Ptr<const f32> below_hero{0x1FBF9C};
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!hero || !hero->frame) {
        return point;
    }
    const f32 height = scene_frame_world(hero->frame).translation().y - *below_hero;
    return {point.x, height, point.z};
}

GUEST_FUNCTION(sub_000FED50, jagged_bolt_set_start);
void jagged_bolt_set_start(Ptr<JaggedBolt> effect, const Vec3& point) {
    effect->start = at_hero_height(point);
}

GUEST_FUNCTION(sub_000FEDB0, jagged_bolt_set_bend);
void jagged_bolt_set_bend(Ptr<JaggedBolt> effect, const Vec3& point) {
    effect->bend = at_hero_height(point);
}

GUEST_FUNCTION(sub_000FEE10, jagged_bolt_set_target);
void jagged_bolt_set_target(Ptr<JaggedBolt> effect, const Vec3& point) {
    effect->target = at_hero_height(point);
}

GUEST_FUNCTION(sub_000FEE70, jagged_bolt_set_material);
void jagged_bolt_set_material(Ptr<JaggedBolt> effect, u32 selector) {
    effect->selected_material = selector;
}

// The game's own bolts branch. Here they are one ribbon that strays from its way at random.

static void build_path(Ptr<JaggedBolt> effect) {
    constexpr f64 farthest_stray = 6, least_width = 2, width_spread = 3;
    constexpr s32 last = std::size(JaggedBolt{}.points) - 1;
    for (s32 i = 0; i <= last; ++i) {
        const f32 along = 2 * i / static_cast<f32>(last);
        const Vec3 place = along < 1 ? interpolate(effect->start, effect->bend, along)
                                     : interpolate(effect->bend, effect->target, along - 1);
        const bool is_end = i == 0 || i == last;
        effect->points[i] = is_end ? place : place + random_direction() * static_cast<f32>(farthest_stray);
        effect->widths[i] = is_end ? 0 : least_width + random_f32() * width_spread;
    }
    effect->runs[0] = {.weight = -1, .first_point = 0, .last_point = last};
    effect->run_count = 1;
}
GUEST_SUBSTITUTE(sub_000FEE80, build_path);

static void draw(Ptr<JaggedBolt> effect, const Mat4& matrix, bool draw_now) {
    constexpr f64 texture_length = 10;  // in points
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    render_reset_draw_state();
    render_set_world(identity);
    const CurrentMaterial material(effect->materials[effect->selected_material != 0]);
    const u32 colour = effect_colour(1, 1, 1, phase_strength(*effect));
    const Vec3& view = scene_camera_world->axis(2);
    for (const BoltRun& piece : std::span(effect->runs).first(effect->run_count)) {
        const PrimitiveRun run(PrimitiveKinds::triangle_strip);
        for (s32 i = piece.first_point; i <= piece.last_point; ++i) {
            const Vec3 along = effect->target - effect->start;
            const Vec3 across = normalised(cross(along, view)) * effect->widths[i];
            run.add({effect->points[i] + across, colour, {i / texture_length, 0}});
            run.add({effect->points[i] - across, colour, {i / texture_length, 1}});
        }
    }
}
GUEST_SUBSTITUTE(sub_000FEA00, draw);

}  // namespace title
