// The glow at the centre of effects: a square that faces the camera.
#include "title/effects/effect_sprite.h"

#include "title/drawing/primitive_batch.h"
#include "title/effects/effect_class.h"
#include "title/system/game_state.h"

namespace title {

static constexpr Number least_size{0x201130, 0.9};
static constexpr Number size_spread{0x1FABE4, 0.2};

void effect_sprite_draw(EffectSprite& sprite, const Vec3& place, f32 scale) {
    // Size of a glow while play is suspended; otherwise it is random.
    constexpr Number still_glow_factor{0x20CA58, 0.95};
    const f64 share = shell_query_is_play_suspended()
                          ? f64{still_glow_factor}
                          : least_size + flicker(Ptr<EffectSprite>::of(sprite)) * size_spread;
    const f32 half = static_cast<f32>(sprite.size * share) * scale;
    const u32 colour = effect_colour(sprite.colour);
    const auto corner = [&](f32 x, f32 y, const Vec2& texture) -> BatchVertex {
        return {place + Vec3{x, y, 0}, colour, texture};
    };

    const CameraSpace space;
    const CurrentMaterial material(sprite);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (int i = 0; i < 2; ++i) {  // twice as bright
        run.add_quad(corner(-half, -half, {0, 0}), corner(-half, half, {0, 1}), corner(half, half, {1, 1}),
                     corner(half, -half, {0, 1}));
    }
}

static void effect_sprite_draw_entry(EffectSprite& sprite, f32 x, f32 y, f32 z, f32 scale) {
    effect_sprite_draw(sprite, {x, y, z}, scale);
}
GUEST_FUNCTION(sub_0013C7F0, effect_sprite_draw_entry);

}  // namespace title
