// The cloud of the knock-back spell.
#include "title/effects/spells/knock_back_spell_cloud.h"

#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/spells/fire_spell_ball.h"
#include "title/effects/trailing_cloud.h"

namespace title {

// Builds, moves and draws a blue additive cloud that leaves a stream of particles behind it.
// Creation sets up the material and the cloud and gives the cloud's sprites their fixed, darker
// colour; each draw that goes ahead first moves the cloud, handing over the brighter colour for
// the stream, and then draws it. The shared trailing cloud does the work, and this code supplies
// colours, period and material.
static constexpr u32 particle_colour = 0xFF00197F, cloud_colour = 0xFF001933;

static Ptr<KnockBackSpellCloud> knock_back_spell_cloud_create(Ptr<char> name) {
    const auto effect = effect_create<KnockBackSpellCloud>(name, knock_back_spell_cloud_node_type);
    if (effect) {
        effect->update = sprite_effect_update_fade;  // the trail is where others have their sprites
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, glow_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        trailing_cloud_create(effect->cloud);
        trailing_cloud_place(effect->cloud, 1);
        for (Sprite& sprite : effect->cloud.cloud) {
            sprite.colour = cloud_colour;
        }
    }
    return effect;
}
GUEST_FUNCTION(sub_00118990, knock_back_spell_cloud_create);

GUEST_FUNCTION(sub_00118210, knock_back_spell_cloud_destroy);
// The cloud goes first, because it lies inside the effect that the second call destroys.
void knock_back_spell_cloud_destroy(Ptr<KnockBackSpellCloud> effect) {
    trailing_cloud_destroy(effect->cloud);
    material_effect_destroy(effect);
}

GUEST_FUNCTION(sub_00118620, knock_back_spell_cloud_scatter);
void knock_back_spell_cloud_scatter(Ptr<KnockBackSpellCloud> effect, f32 scale) {
    trailing_cloud_place(effect->cloud, scale);
}

GUEST_FUNCTION(sub_00118260, knock_back_spell_cloud_draw);
void knock_back_spell_cloud_draw(Ptr<KnockBackSpellCloud> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        // Moved before it is drawn, with the same matrix for both, so the picture shows this
        // frame's place.
        trailing_cloud_move(effect->cloud, *effect, matrix, dense_particle_period, particle_colour);
        trailing_cloud_draw(effect->cloud, effect->material, matrix);
    }
}

}  // namespace title
