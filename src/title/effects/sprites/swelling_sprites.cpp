// Each sprite shows once for each start, after a delay of its own.
#include "title/effects/sprites/swelling_sprites.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"

namespace title {

// Shows ten sprites once each, at random places and after random delays, whenever the effect is
// started. A start command puts the sprites inside a ball of radius 30 and winds their clocks back
// below zero, the update moves the clocks on, and the draw function turns each clock into a size.
// The clock alone decides whether a sprite is seen: outside 0 to 1 its size is 0.
static void swelling_sprites_command(Ptr<SwellingSprites> effect, EffectCommand command, f32 value) {
    constexpr Number radius{0x1FBC88, 30};
    phased_effect_command_start_stop(effect, command, value);
    if (command == EffectCommand::start) {
        for_each_particle(effect->sprites, effect->clocks, [&](Sprite& sprite, f32& clock) {
            const Vec3 direction = random_direction();
            sprite.position = direction * static_cast<f32>(random_f32() * radius);
            sprite.set_size(0);
            sprite.set_colour(1, 1, 1, 1);
            // The negative part is the delay. At a rate of 0.5 a second, a clock of -0.4 passes 0
            // after 0.8 seconds and reaches 1 after 2.8.
            clock = -random_f32();
        });
    }
}
GUEST_FUNCTION(sub_00102BE0, swelling_sprites_command);

static void swelling_sprites_update(Ptr<SwellingSprites> effect) {
    constexpr f32 stopped = 2;  // the last sprites have begun and ended by then
    if (effect->state == EffectState::idle) {
        return;
    }
    phase_advance(*effect);
    if (effect->state == EffectState::running) {
        // Progress is held at 1 while the effect runs, but the clocks below go on and are not
        // wound back, so a long run shows no sprite a second time.
        effect->progress = std::min(effect->progress, 1.0f);
    } else if (effect->progress > stopped) {
        effect->progress = stopped;
        effect->state = EffectState::idle;
        return;
    }
    for_each_particle(effect->sprites, effect->clocks,
                      [&](Sprite&, f32& clock) { clock += effect->rate * *effect_frame_time; });
}
GUEST_FUNCTION(sub_00102D60, swelling_sprites_update);

static Ptr<SwellingSprites> swelling_sprites_create(Ptr<char> name) {
    constexpr f32 ended = 2;
    const auto effect = effect_create<SwellingSprites>(name, swelling_sprites_node_type);
    if (effect) {
        effect->update = swelling_sprites_update;
        effect->get_state = phased_effect_get_state;
        effect->command = swelling_sprites_command;
        effect_material_init(effect->material, swelling_sprite_texture_name, BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->clocks, 10);
        // A clock past 1 counts as finished, so the sprites have no size until the first start
        // winds the clocks back.
        for_each_particle(effect->sprites, effect->clocks, [&](Sprite&, f32& clock) { clock = ended; });
    }
    return effect;
}
GUEST_FUNCTION(sub_00102EC0, swelling_sprites_create);

GUEST_FUNCTION(sub_00102EE0, swelling_sprites_draw);
void swelling_sprites_draw(Ptr<SwellingSprites> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number size{0x1FAC6C, 10};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    for_each_particle(effect->sprites, effect->clocks, [&](Sprite& sprite, f32 clock) {
        const bool shows = clock >= 0 && clock <= 1;
        // Half a sine wave over the life of the sprite: size 0 at clock 0, 10 at 0.5 and 0 again
        // at 1.
        sprite.set_size(shows ? math_sine(clock * effect_half_turn) * size : 0);
    });
    render_reset_draw_state();
    render_set_world(matrix);
    sprites_draw(effect->material, effect->sprites);
}

}  // namespace title
