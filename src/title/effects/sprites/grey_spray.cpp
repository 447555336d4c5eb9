// Sprites that fly apart from above a place and fade.
#include "title/effects/sprites/grey_spray.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/scenery/particle_fountain.h"

namespace title {

// Fifty sprites fly out along random directions, and their places follow directly from the
// progress of the effect instead of adding up from frame to frame. Starting picks the directions
// and the look, and drawing turns direction, progress and reach into position and alpha. Creating,
// starting and drawing are shared with other classes, which pass their own measures. The same
// measures must go to the start and to each draw, as the effect does not keep them.
static Spray grey_spray() {
    constexpr Number half_width{0x1FABB8, 100}, first_progress{0x1FABE4, 0.2}, size{0x1FBF9C, 20};
    const f32 width = half_width;
    return {.first_progress = first_progress, .sprite_size = size, .reach = {width, size, width}};
}

static void grey_spray_command(Ptr<SprayEffect> effect, EffectCommand command, f32 value) {
    constexpr Number rate{0x1FABE4, 0.2};
    if (command == EffectCommand::start) {
        spray_start(*effect, grey_spray(), value * rate);
    }
}
GUEST_FUNCTION(sub_00108970, grey_spray_command);

// Only the node type and the command are its own; spray_create leaves the command for its caller
// to set.
static Ptr<SprayEffect> grey_spray_create(Ptr<char> name) {
    const auto effect = spray_create(name, grey_spray_node_type);
    if (effect) {
        effect->command = grey_spray_command;
    }
    return effect;
}
GUEST_FUNCTION(sub_00108C80, grey_spray_create);

GUEST_FUNCTION(sub_00108CA0, grey_spray_draw);
void grey_spray_draw(Ptr<SprayEffect> effect, const Mat4& matrix, bool draw_now) {
    spray_draw(effect, matrix, draw_now, grey_spray());
}

Ptr<SprayEffect> spray_create(Ptr<char> name, Ptr<u32> node_type) {
    const auto effect = effect_create<SprayEffect>(name, node_type);
    if (effect) {
        effect->update = phased_effect_update_run;
        effect->get_state = phased_effect_get_state;
        effect_material_init(effect->material, puff_texture_name, BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->courses, 50, SpriteFlag::turned);
    }
    return effect;
}

void spray_start(SprayEffect& effect, const Spray& spray, f32 rate) {
    constexpr f64 grey = 150 / 255.0;
    phase_begin(effect, EffectState::running, rate);
    // Set after phase_begin so that this value is the one that stands. At 0.2 the sprites first
    // show a fifth of the way out.
    effect.progress = spray.first_progress;
    for_each_particle(effect.sprites, effect.courses, [&](Sprite& sprite, FlyingSprite& course) {
        // Only the direction is stored here; the position and the final alpha come with the next
        // draw.
        course.direction = random_direction();
        sprite.set_size(spray.sprite_size);
        sprite.set_colour(grey, grey, grey, 1);
    });
}

void spray_draw(Ptr<SprayEffect> effect, const Mat4& matrix, bool draw_now, const Spray& spray) {
    constexpr Number lift{0x1FD058, 40}, first_alpha{0x1FABD0, 50};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    const f64 progress = effect->progress;
    for_each_particle(effect->sprites, effect->courses, [&](Sprite& sprite, const FlyingSprite& course) {
        const Vec3& way = course.direction;
        // With the grey measures and progress 0.2, a sprite flying along x is at (20, 40, 0) and
        // one flying straight up at (0, 44, 0). The lift is not scaled, so the centre stays 40 up.
        sprite.position = {way.x * progress * spray.reach.x, way.y * progress * spray.reach.y + lift,
                           way.z * progress * spray.reach.z};
        // All sprites share one progress and so fade together: alpha is about 0.16 at progress 0.2
        // and 0 at 1.
        sprite.set_alpha((1 - progress) * first_alpha / 255);
    });
    render_set_world(matrix);
    render_reset_draw_state();
    sprites_draw(effect->material, effect->sprites);
}

}  // namespace title
