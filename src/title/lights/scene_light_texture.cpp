// The light spell shows who is hidden: rays play on the ground while somebody of his kind is near.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/lights/scene_light_texture.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_light.h"
#include "title/drawing/texcoord_layer.h"
#include "title/effects/effect_class.h"
#include "title/level_files/level_object_loader.h"
#include "title/lights/scene_lights.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_objects.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/shadows/shadow_record.h"
#include "title/shadows/shadow_texture_pool.h"
#include "title/system/game_state.h"

namespace title {

// For images without the game's own code, which alone knows how it paints the rays

static bool is_hidden_kind(const NamedObject& object) {
    constexpr u32 kinds[] = {33, 36, 54};
    return std::ranges::count(kinds, object.behaviour_state) != 0 && object.frame &&
           !object.frame->is(SceneFrame::hidden);
}

/// Whether the hero has somebody near him whom the light can show.
static bool somebody_is_near() {
    if (!*hero_actor || !(*hero_actor)->frame) {
        return false;
    }
    const Vec3 place = hero_position();
    constexpr Number reach{0x204454, 1000};
    return std::ranges::any_of(named_objects.first(*named_object_count), [&](Ptr<NamedObject> object) {
        return object && is_hidden_kind(*object) &&
               distance(place, scene_frame_world(object->frame).translation()) <= reach;
    });
}

/// Each ray goes out from the middle of the picture, swings to and fro, and is longest halfway.
static void draw_ray(const PrimitiveRun& run, LightSpellRay& ray, u32 inner_colour, u32 outer_colour) {
    constexpr Number least_length{0x1FAF30, 0.7}, length_range{0x1FB5FC, 0.3}, quarter_turn{0x20AD18, 1.5707964};
    constexpr Number reach_x{0x1FC6B8, 320}, reach_y{0x1FAFD4, 240};
    constexpr Vec2 middle{320, 240};
    constexpr f32 half_angle = 0.05f;
    ray.phase = static_cast<f32>(std::fmod(ray.phase + light_spell_ray_step * effect_frame_steps(), 1.0));
    const f64 wave = math_sine(static_cast<f32>(ray.phase * effect_half_turn));
    const f64 length = ray.length * (least_length + length_range * wave) * *light_spell_level;
    const f64 angle = ray.angle + quarter_turn + ray.swing * wave;
    const auto end = [&](f64 direction) {
        return Vec3{static_cast<f32>(middle.x + reach_x * length * std::cos(direction)),
                    static_cast<f32>(middle.y + reach_y * length * std::sin(direction)), 1};
    };
    run.add({{middle.x, middle.y, 1}, inner_colour});
    run.add({end(angle - half_angle), outer_colour});
    run.add({end(angle + half_angle), outer_colour});
}

/// The rays are strong while the light spell shows something, and faint otherwise.
static void paint() {
    constexpr Number least{0x1FABE4, 0.2}, range{0x1FAC2C, 0.8};
    render_reset_draw_state();
    texcoord_layers_apply(0, nullptr);
    material_block_apply({.source_blend = MaterialBlock::by_alpha,
                          .destination_blend = MaterialBlock::in_full,
                          .depth_comparison = MaterialBlock::always_visible,
                          .culling = MaterialBlock::cull_nothing});
    const f32 strength = static_cast<f32>(least + range * *proximity_light_level);
    const u32 inner = primitive_batch_pack_colour(1, 1, 1, strength), outer = primitive_batch_pack_colour(1, 1, 1, 0);
    const PrimitiveRun run(PrimitiveKind::screen_triangles);
    for (LightSpellRay& ray : light_spell_rays) {
        draw_ray(run, ray, inner, outer);
    }
}

static void update() {
    constexpr u8 flags = 35, flags_with_rays = 3;
    if (!*light_spell_holder) {
        *light_spell_holder = named_object_find(Text{0x20AF10, "light holder"});
    }
    *light_spell_picture_is_empty = 0;
    const Ptr<SceneFrame> holder = *light_spell_holder ? (*light_spell_holder)->frame : nullptr;
    if (!holder) {
        return;
    }
    shadow_params_set_flags(holder, flags);
    if (!*light_spell_burns || !*light_spell_picture) {
        return;
    }
    light_node_pop(light_node_push_linked(holder));  // asks for the shadow that the main light throws
    *light_spell_picture_is_empty = !somebody_is_near();
    constexpr Vec4 nothing{0, 0, 0, 0};
    render_frame_begin(&nothing, *light_spell_picture);
    if (!*light_spell_picture_is_empty) {
        shadow_params_set_flags(holder, flags_with_rays);
        paint();
    }
    render_frame_end();
}
GUEST_SUBSTITUTE(sub_000EDC00, update);

}  // namespace title
