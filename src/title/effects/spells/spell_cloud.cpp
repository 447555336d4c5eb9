// The cloud of a spell that is cast with more or less strength.
#include "title/effects/spells/spell_cloud.h"

#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/trailing_cloud.h"

namespace title {

// Runs a cloud with a trail of glowing sprites whose colour tells the strength of a spell. The
// shared trailing cloud does the moving and drawing; the code here supplies its material, its size
// and the colour that belongs to the strength. Drawing moves the cloud first and then shows it.
// Size and strength are set separately, and neither changes the other.
static void spell_cloud_update(Ptr<SpellCloud> effect) {
    phase_fade_with_sprites(*effect, effect->cloud.trail);
}
GUEST_FUNCTION(sub_0012C210, spell_cloud_update);

static Ptr<SpellCloud> spell_cloud_create(Ptr<char> name) {
    const auto effect = effect_create<SpellCloud>(name, spell_cloud_node_type);
    if (effect) {
        effect->update = spell_cloud_update;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        effect_material_init(effect->material, glow_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        trailing_cloud_create(effect->cloud);
        // Has to follow the creation of the cloud, because it walks through the particles made
        // there.
        spell_cloud_set_size(effect, 1);
    }
    return effect;
}
GUEST_FUNCTION(sub_0012CC10, spell_cloud_create);

GUEST_FUNCTION(sub_0012C2C0, spell_cloud_destroy);
void spell_cloud_destroy(Ptr<SpellCloud> effect) {
    trailing_cloud_destroy(effect->cloud);
    effect_material_release(effect->material);
    effect_list_remove(effect);
}

// Gives the packed colour for a strength. Below 0.8 it is a fixed orange; above, red falls and
// green rises: 0.9 gives a share of 0.5 and so red 0.25 and green 0.45, and 1 gives red 0 and
// green 0.6. At 0.8 the formula yields red 0.5 and green 0.3, which matches the fixed orange, so
// there is no jump.
static u32 colour_of(f32 strength) {
    constexpr Number change_begin{0x1FAC2C, 0.8}, green{0x1FB5FC, 0.3};
    constexpr u32 orange = 0xFF7F4C00;
    constexpr f64 change_rate = 5;
    if (strength < change_begin) {
        return orange;
    }
    const f64 share = (strength - change_begin) * change_rate;
    // A temporary sprite, used just to pack the four channels into one number.
    Sprite sprite{};
    sprite.set_colour((1 - share) / 2, (1 + share) * green, 0, 1);
    return sprite.colour;
}

GUEST_FUNCTION(sub_0012C760, spell_cloud_set_size);
void spell_cloud_set_size(Ptr<SpellCloud> effect, f32 size) {
    trailing_cloud_place(effect->cloud, size);
    // Goes over as many particles as the trail has sprites, whether or not they are live.
    for (TrailParticle& particle : items(effect->cloud.particles, effect->cloud.trail.sprite_count)) {
        particle.spread = size;
    }
}

GUEST_FUNCTION(sub_0012C950, spell_cloud_set_strength);
void spell_cloud_set_strength(Ptr<SpellCloud> effect, f32 strength) {
    effect->strength = strength;
    // Recolours the cloud's own sprites at once. The trail is not touched here; it gets the stored
    // strength's colour through the next draw.
    for (Sprite& sprite : effect->cloud.cloud) {
        sprite.colour = colour_of(strength);
    }
}

GUEST_FUNCTION(sub_0012CA40, spell_cloud_get_colour);
void spell_cloud_get_colour(Ptr<SpellCloud> effect, Vec4& colour) {
    // The first sprite can stand for the whole cloud because setting the strength gives them all
    // one colour.
    const u32 packed = effect->cloud.cloud.sprites->colour;
    const auto channel = [&](int shift) -> f32 { return (packed >> shift & 0xFF) * colour_unit; };
    // Alpha lies in the top byte, then red, green and blue: 0xFF7F4C00 yields 127, 76, 0 and 255
    // before scaling.
    colour = {channel(16), channel(8), channel(0), channel(24)};
}

GUEST_FUNCTION(sub_0012C310, spell_cloud_draw);
void spell_cloud_draw(Ptr<SpellCloud> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number period{0x1FD06C, 0.016666668};
    if (effect_draws_now(effect, matrix, draw_now)) {
        trailing_cloud_move(effect->cloud, *effect, matrix, period, colour_of(effect->strength));
        trailing_cloud_draw(effect->cloud, effect->material, matrix);
    }
}

}  // namespace title
