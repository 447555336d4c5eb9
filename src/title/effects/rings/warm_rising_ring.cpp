// A ring of warm sprites that shine until the effect is stopped.
#include "title/effects/rings/warm_rising_ring.h"

#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/glows/streaming_glow.h"
#include "title/effects/rings/wide_rising_ring.h"
#include "title/effects/sprites/climbing_column.h"

namespace title {

// Keeps 75 sprites rising on a ring of radius 40 and gives them a warm tint. The creator and the
// draw function only supply measures, material and colour; the shared rising ring functions place,
// move and draw the sprites. The measures are not stored in the effect, so creation and every draw
// must take them from this one function to agree.
static RisingRing measures() {
    constexpr Number radius{0x1FD058, 40}, height{0x1FAC54, 60}, least_size{0x204FAC, 2.5}, bright_height{0x1FBF9C, 20},
        fading{0x204F9C, 0.025};
    return {.sprite_count = 75,
            .radius = radius,
            .height = height,
            .least_size = least_size,
            .bright_height = bright_height,
            .fading = fading};
}

static Ptr<SpriteEffect> warm_rising_ring_create(Ptr<char> name) {
    const auto effect = rising_ring_create(name, warm_rising_ring_node_type, measures());
    if (effect) {
        effect_material_init(effect->material, column_texture_name, BlendMode::add);
    }
    return effect;
}
GUEST_FUNCTION(sub_0012CDC0, warm_rising_ring_create);

static void colour(Sprite& sprite, f64 brightness) {
    constexpr Number warm_sprite_green{0x20C73C, 191.25};  // 0 to 255
    // Green is 0.75 of the brightness. Blue is read through its pointer for each sprite, so a
    // changed value shows at once.
    const f64 green = warm_sprite_green / 255, blue = *warm_sprite_blue / 255;
    sprite.set_colour(brightness, brightness * green, brightness * blue, brightness);
}

GUEST_FUNCTION(sub_0012CDE0, warm_rising_ring_draw);
void warm_rising_ring_draw(Ptr<SpriteEffect> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        // The move has to come first, as it also sets the colours that are drawn next.
        rising_ring_move(*effect, measures(), colour);
        rising_ring_draw(*effect, matrix);
    }
}

}  // namespace title
