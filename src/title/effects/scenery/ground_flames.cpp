// The sprites belong to a child of another class, which draws them.
#include "title/effects/scenery/ground_flames.h"

#include <cmath>

#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_names.h"
#include "title/effects/scenery/torch_flames.h"
#include "title/level_files/placed_effects.h"
#include "title/maths/random_numbers.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

/// The nearer to the middle, the larger a sprite may be.
static void scatter_sprites(Ptr<TorchFlames> child, u32 bound) {
    // The squared distance from the middle to a corner of the square, 20 * 20 + 20 * 20, so that
    // the share below runs from 0 in the middle to 1 in a corner.
    constexpr f64 radius_squared = 800;
    constexpr Number edge{0x1FD058, 40}, half_edge{0x1FBF9C, 20};
    const auto random = [&] { return static_cast<f32>(random_f32() * edge - half_edge); };
    // Starting at 1 makes one sprite less than the bound: 19 for 20.
    for (u32 i = 1; i < bound; ++i) {
        const f32 x = random(), z = random();
        const f64 share = std::sqrt(f64{x} * x + f64{z} * z) / std::sqrt(radius_squared);
        const u32 sprite = torch_flames_add_element(child, {x, 0, z});
        // At x = 10 and z = 10 the share is 0.5, so the random part scales by 1; in a corner it
        // vanishes and the size is exactly 1.
        torch_flames_set_size(child, sprite, static_cast<f32>(1 + (1 - share) * 2 * random_f32()));
        torch_flames_set_unlit(child, sprite, false);
    }
}

GUEST_FUNCTION(sub_000F8480, ground_flames_create);
Ptr<GroundFlames> ground_flames_create(Ptr<char> name) {
    const auto effect = effect_create<GroundFlames>(name, ground_flames_node_type);
    if (effect) {
        effect->sprite_bound = 20;
        effect->child = effect_create_by_class_name(sprite_class_name, name).as<TorchFlames>();
        // The sprites are scattered around the origin, as the place of the effect first becomes
        // known in the draw callback.
        effect->sprites_are_local = 1;
        // An effect whose child could not be created is still returned; its draw callback then
        // does nothing.
        if (effect->child) {
            scatter_sprites(effect->child, effect->sprite_bound);
        }
    }
    return effect;
}

GUEST_FUNCTION(sub_000F85C0, ground_flames_destroy);
void ground_flames_destroy(Ptr<GroundFlames> effect) {
    if (effect->child) {
        scene_frame_destroy(effect->child);
        effect->child = nullptr;
    }
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_000F85E0, ground_flames_draw);
void ground_flames_draw(Ptr<GroundFlames> effect, const Mat4& matrix, bool draw_now) {
    const Ptr<TorchFlames> child = effect->child;
    if (!child) {
        return;
    }
    if (draw_now) {
        // Calls the draw callback of the child's own type with draw_now set, so the child draws at
        // once instead of being queued.
        node_types[child->type].draw.as<EffectDraw>()(child, matrix, true);
        return;
    }
    // Runs once, and adds only the translation: a sprite at (10, 0, -5) drawn at (100, 0, 200)
    // moves to (110, 0, 195). Later moves of the effect do not carry the sprites along.
    if (effect->sprites_are_local) {
        for (TorchFlame& element : items(child->elements, child->element_count)) {
            element.position += matrix.translation();
        }
        effect->sprites_are_local = 0;
    }
    draw_list_add(effect, matrix);
}

}  // namespace title
