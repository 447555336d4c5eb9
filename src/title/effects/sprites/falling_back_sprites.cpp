// Fifty sprites that are thrown up and fade while they fall back.
#include "title/effects/sprites/falling_back_sprites.h"

#include "title/drawing/render_light.h"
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
#include "title/system/heap.h"

namespace title {

// Throws sprites outwards and up from the effect's place and lets them fall under a steady pull. A
// start command sets burst_is_due, the next draw throws all sprites and clears it, and later draws
// move them on. The update ends the effect when its time is over or no sprite is live any more.
// Positions are in the world, so sprites in flight do not follow an effect that moves.
static void falling_back_sprites_command(Ptr<FallingBackSprites> effect, EffectCommand command, f32 value) {
    constexpr Number speed{0x1FB5FC, 0.3};
    phased_effect_command_start(effect, command, value * speed);
    // Joined with or, so that another command before the next draw does not cancel a burst that is
    // still due.
    effect->burst_is_due |= command == EffectCommand::start;
}
GUEST_FUNCTION(sub_001189B0, falling_back_sprites_command);

/// Ends with its time or with its last sprite.
static void falling_back_sprites_update(Ptr<FallingBackSprites> effect) {
    phased_effect_update_run(effect);
    // Before the first draw after a start the sprites may still be spent from the last burst;
    // without the test of burst_is_due the effect would end before it had thrown anything.
    if (effect->state == EffectState::running && !effect->burst_is_due &&
        effect_geometry_count_live(effect->sprites) == 0) {
        effect->progress = 1;
        effect->state = EffectState::idle;
    }
}
GUEST_FUNCTION(sub_001189F0, falling_back_sprites_update);

static Ptr<FallingBackSprites> falling_back_sprites_create(Ptr<char> name) {
    const auto effect = effect_create<FallingBackSprites>(name, falling_back_sprites_node_type);
    if (effect) {
        effect->update = falling_back_sprites_update;
        effect->get_state = phased_effect_get_state;
        effect->command = falling_back_sprites_command;
        effect_material_init(effect->material, Text{0x20C554, "thrown sprite.tga"}, BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->particles, 50, SpriteFlag::in_world);
    }
    return effect;
}
GUEST_FUNCTION(sub_00118B10, falling_back_sprites_create);

GUEST_FUNCTION(sub_00118B30, falling_back_sprites_destroy);
void falling_back_sprites_destroy(Ptr<FallingBackSprites> effect) {
    heap_free(effect->particles);
    effect_geometry_destroy(effect->sprites);
    // Comes last, because the particles and sprites are reached through the effect.
    material_effect_destroy(effect);
}

static void throw_sprite(Sprite& sprite, ThrownSprite& particle, const Vec3& centre) {
    constexpr Number least_speed{0x207C34, 80}, speed_spread{0x1FB604, 180}, least_rise{0x1FAC70, 70},
        rise_spread{0x1FABB8, 100}, disc_radius{0x1FB4D4, 15}, size_spread{0x20509C, 1.5};
    const f64 bearing = random_f32() * effect_full_turn;
    const f64 speed = least_speed + random_f32() * speed_spread;
    // One direction serves both the starting point and the velocity, so sprites move away from the
    // centre and do not cross it.
    const Vec3 outwards{math_cosine(bearing), 0, math_sine(bearing)};
    particle.velocity = {speed * outwards.x, least_rise + random_f32() * rise_spread, speed * outwards.z};
    sprite.position = centre + outwards * (random_f32() * disc_radius);
    sprite.set_size(1 + random_f32() * size_spread);
    // Brings back full alpha after the fading of an earlier flight.
    sprite.colour = 0xFFFFFFFF;
    particle.is_falling = false;
    particle.start_height = sprite.position.y;
}

static void fly(Sprite& sprite, ThrownSprite& particle) {
    constexpr Number thrown_sprite_fall{0x20C570, 130};  // speed that a sprite loses upwards in a second
    const f64 seconds = *effect_frame_time;
    particle.velocity.y -= seconds * thrown_sprite_fall;
    // The top is taken once, in the frame where the upward speed turns negative: a sprite thrown
    // up at 130 gets there after about a second.
    if (!particle.is_falling && particle.velocity.y < 0) {
        particle.is_falling = true;
        particle.top_height = sprite.position.y;
    }
    sprite.position += particle.velocity * seconds;
    if (particle.is_falling) {
        const f64 way = particle.top_height - particle.start_height, left = sprite.position.y - particle.start_height;
        // Alpha follows the height that is left: 15 above the start after a top of 60 gives 0.25.
        // If a long first frame uses up all the upward speed, top and start are the same and the
        // test avoids a division by zero.
        sprite.set_alpha(way > 0 ? left / way : 0);
        if (left < 0) {
            // Below its starting height the sprite has no width and is no longer seen.
            sprite.half_width = 0;
        }
    }
}

GUEST_FUNCTION(sub_00118B70, falling_back_sprites_draw);
void falling_back_sprites_draw(Ptr<FallingBackSprites> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    for_each_particle(effect->sprites, effect->particles, [&](Sprite& sprite, ThrownSprite& particle) {
        if (effect->burst_is_due) {
            throw_sprite(sprite, particle, matrix.translation());
        } else {
            fly(sprite, particle);
        }
    });
    // Cleared after the loop, since clearing it inside would throw the first sprite and leave the
    // others behind.
    effect->burst_is_due = false;
    render_reset_draw_state();
    sprites_draw(effect->material, effect->sprites);
}

}  // namespace title
