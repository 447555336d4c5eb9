// The light spell shows who is hidden: rays play on the ground while somebody of his kind is near.
#include "title/lights/scene_light_texture.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_class.h"
#include "title/level_files/level_object_loader.h"
#include "title/lights/scene_lights.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_objects.h"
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
    const Vec3 place = scene_frame_world((*hero_actor)->frame).translation();
    const f64 reach = 1000;
    return std::ranges::any_of(items(named_objects, *named_object_count), [&](Ptr<NamedObject> object) {
        return object && is_hidden_kind(*object) &&
               distance(place, scene_frame_world(object->frame).translation()) <= reach;
    });
}

/// Each ray goes out from the middle of the picture and swings to and fro.
static void draw_ray(const PrimitiveRun& run, LightSpellRay& ray) {
    constexpr Ptr<const f32> phase_step{0x1FABBC};
    constexpr Vec2 middle{320, 240};
    constexpr f32 half_angle = 0.05f;
    constexpr u32 white = 0xFFFFFFFF, clear = 0x00FFFFFF;
    ray.phase = static_cast<f32>(std::fmod(ray.phase + *phase_step * effect_frame_steps(), 1.0));
    const f64 angle = ray.angle + ray.swing * std::sin(ray.phase * *effect_full_turn);
    const auto end = [&](f64 direction) {
        const f64 length = ray.length * *light_spell_level;
        return Vec3{static_cast<f32>(middle.x * (1 + length * std::cos(direction))),
                    static_cast<f32>(middle.y * (1 + length * std::sin(direction))), 1};
    };
    run.add({{middle.x, middle.y, 1}, white});
    run.add({end(angle - half_angle), clear});
    run.add({end(angle + half_angle), clear});
}

static void paint() {
    constexpr u32 by_alpha = 4, one = 1, always = 6;
    render_reset_draw_state();
    material_block_apply({.source_blend = by_alpha,
                          .destination_blend = one,
                          .depth_comparison = always,
                          .culling = MaterialBlock::cull_nothing});
    const PrimitiveRun run(PrimitiveKinds::screen_triangles);
    for (LightSpellRay& ray : items(light_spell_rays, 50)) {
        draw_ray(run, ray);
    }
}

static void update() {
    constexpr u8 flags = 35, flags_with_rays = 3;
    if (!*light_spell_holder) {
        *light_spell_holder = named_object_find(light_spell_holder_name);
    }
    *light_spell_picture_is_empty = 0;
    const Ptr<SceneFrame> holder = *light_spell_holder ? (*light_spell_holder)->frame : nullptr;
    if (!holder) {
        return;
    }
    shadow_params_set_flags(holder, flags);
    if (!*light_carrier || !*light_spell_picture) {
        return;
    }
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
