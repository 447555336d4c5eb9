// Fifty sprites that fly apart from above a place and fade.
#include "title/effects/classes/effect_b77_fading_sprites.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/classes/effect_a02_particle_fountain.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/system/shared_values.h"

namespace title {

static constexpr f64 full_colour = 255;

static void effect_b77_command(Ptr<EffectB77> effect, EffectCommand command, f32 value) {
    constexpr Ptr<const f32> first_progress = shared_number_1FAC38, size = shared_number_1FABD0;
    constexpr f64 grey = 150 / full_colour;
    if (command != EffectCommands::start) {
        return;
    }
    phase_begin(*effect, EffectStates::running, value / 4);
    effect->progress = *first_progress;
    for_each_particle(effect->sprites, effect->courses, [&](Sprite& sprite, FlyingSprite& course) {
        course.direction = random_direction();
        course.size = *size;
        sprite.set_size(course.size);
        sprite.set_colour(grey, grey, grey, 1);
    });
}
GUEST_FUNCTION(sub_00130930, effect_b77_command)

static Ptr<EffectB77> effect_b77_create(Ptr<char> name) {
    const auto effect = effect_create<EffectB77>(name, effect_b77_node_type);
    if (effect) {
        effect->update = phased_effect_update_run;
        effect->get_state = phased_effect_get_state;
        effect->command = effect_b77_command;
        effect_material_init(effect->material, puff_texture_name, BlendModes::blend,
                             MaterialFlags::usual | MaterialFlags::one_sided);
        particles_create(effect->sprites, effect->courses, 50, SpriteFlags::turned);
    }
    return effect;
}
GUEST_FUNCTION(sub_00130CA0, effect_b77_create)

static void move_sprites(EffectB77& effect) {
    constexpr Ptr<const f32> width = shared_number_1FABC0, height = shared_number_1FABB8, lift = shared_number_1FD058,
                             first_alpha = shared_number_1FABD0;
    const f64 progress = effect.progress;
    for_each_particle(effect.sprites, effect.courses, [&](Sprite& sprite, const FlyingSprite& course) {
        const Vec3& way = course.direction;
        sprite.position = {way.x * progress * *width, way.y * progress * *height + *lift, way.z * progress * *width};
        sprite.set_alpha((1 - progress) * *first_alpha / full_colour);
    });
}

GUEST_FUNCTION(sub_00130D00, effect_b77_draw)
void effect_b77_draw(Ptr<EffectB77> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        move_sprites(*effect);
        render_set_world(matrix);
        render_reset_draw_state();
        sprites_draw(effect->material, effect->sprites);
    }
}

}  // namespace title
