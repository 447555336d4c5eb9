// The cloud of the knock-back spell.
#include "title/effects/classes/effect_b39_knock_back_cloud.h"

#include "title/drawing/sprite_batch.h"
#include "title/effects/classes/effect_b10_fire_spell_ball.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/trailing_cloud.h"

namespace title {

// Runs a cloud of sprites with a stream of particles on top of the shared trailing cloud
// functions. Creation prepares the material and the cloud, and each real draw moves the cloud and
// then draws it with that material. The two colours take different ways: cloud_colour is written
// once into the sprites, while particle_colour is passed along with every move.
static constexpr u32 particle_colour = 0xFF00197F, cloud_colour = 0xFF001933;

static Ptr<EffectB39> effect_b39_create(Ptr<char> name) {
    const auto effect = effect_create<EffectB39>(name, effect_b39_node_type);
    if (effect) {
        effect->update = sprite_effect_update_fade;  // the trail is where others have their sprites
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, glow_texture_name, BlendModes::add,
                             MaterialFlags::usual | MaterialFlags::one_sided);
        trailing_cloud_create(effect->cloud);
        // The colours are set after trailing_cloud_create, so nothing that call writes can replace
        // them.
        for (Sprite& sprite : effect->cloud.cloud) {
            sprite.colour = cloud_colour;
        }
    }
    return effect;
}
GUEST_FUNCTION(sub_00118990, effect_b39_create)

GUEST_FUNCTION(sub_00118210, effect_b39_destroy)
void effect_b39_destroy(Ptr<EffectB39> effect) {
    // The cloud is a member of the effect, so it is torn down before material_effect_destroy gets
    // the effect itself.
    trailing_cloud_destroy(effect->cloud);
    material_effect_destroy(effect);
}

GUEST_FUNCTION(sub_00118620, effect_b39_place_cloud)
void effect_b39_place_cloud(Ptr<EffectB39> effect, f32 scale) {
    trailing_cloud_place(effect->cloud, scale);
}

GUEST_FUNCTION(sub_00118260, effect_b39_draw)
void effect_b39_draw(Ptr<EffectB39> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        // Moving stands inside the check, so a call that does not draw leaves the cloud where it
        // was.
        trailing_cloud_move(effect->cloud, *effect, matrix, *dense_particle_period, particle_colour);
        trailing_cloud_draw(effect->cloud, effect->material, matrix);
    }
}

}  // namespace title
