// Particles that appear on a ball around a place. Such balls also fly as bolts.
#include "title/effects/sprites/particle_ball.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/objects/named_object_parts.h"
#include "title/scene/scene_draw_list.h"
#include "title/sound/object_sound.h"
#include "title/spells/bolt_burst.h"
#include "title/system/heap.h"

namespace title {

// Commands switch the ball between running and stopping, updates advance its progress and report
// its volume, and draws begin, move and darken the particles. A start also attaches the object's
// sound, and a burst detaches it. Stopping needs both paths: draws let the remaining particles run
// out without adding new ones, and an update returns the state to idle once none is live. An
// object without a sound part is simply silent.
static void play_sound(const ParticleBall& effect, bool plays) {
    const auto sound =
        effect.object ? named_object_find_part(effect.object, Text{0x20C37C, " sound"}).as<ObjectSound>() : nullptr;
    if (sound && plays) {
        object_sound_attach_continuous(sound);
    } else if (sound) {
        object_sound_detach(sound);
    }
}

// A burst is what stops this effect; other commands leave state, progress and sound untouched. The
// value becomes the progress in a second. It must be above 0 for a burst, since progress has to
// pass 1 before the effect can become idle.
void particle_ball_command(Ptr<ParticleBall> effect, EffectCommand command, f32 value) {
    const bool starts = command == EffectCommand::start;
    if (!starts && command != EffectCommand::burst) {
        return;
    }
    play_sound(*effect, starts);
    effect->state = starts ? EffectState::running : EffectState::stopping;
    effect->progress = 0;
    effect->rate = value;
    if (starts) {
        effect_geometry_clear(effect->sprites);
    }
}
GUEST_FUNCTION(sub_0010F830, particle_ball_command);

/// Tells the level object in which space the ball hurts the hero.
static void report_volume(const ParticleBall& effect) {
    // The width and height follow the scale, but the depth does not. At scale 2 the volume reaches
    // 40 to each side, and in depth it always spans -60 to 0, because its centre lies one half
    // depth behind the origin.
    constexpr Number half_size{0x1FBF9C, 20}, half_depth{0x1FABF0, 30};
    const auto report = [](Ptr<f32> output, f64 value) {
        if (output) {
            *output = value;
        }
    };
    report(effect.volume_half_width, effect.scale * half_size);
    report(effect.volume_half_height, effect.scale * half_size);
    report(effect.volume_half_depth, half_depth);
    report(effect.volume_centre_z, -half_depth);
}

static void particle_ball_update(Ptr<ParticleBall> effect) {
    // Done before the test for idle, so the volume stays current even when the ball is not shown.
    report_volume(*effect);
    if (effect->state == EffectState::idle) {
        return;
    }
    effect->progress += effect->rate * *effect_frame_time;
    if (effect->progress > 1) {
        // Back at 1, the next step passes it again, so the live sprites are counted anew on each
        // later update until none is left.
        effect->progress = 1;
        if (effect->state == EffectState::stopping && effect_geometry_count_live(effect->sprites) == 0) {
            effect->state = EffectState::idle;
        }
    }
}
GUEST_FUNCTION(sub_0010F910, particle_ball_update);

GUEST_FUNCTION(sub_0010F820, particle_ball_get_state);
u32 particle_ball_get_state(Ptr<ParticleBall> effect) {
    return effect->state;
}

static Ptr<ParticleBall> particle_ball_create(Ptr<char> name) {
    const auto effect = effect_create<ParticleBall>(name, particle_ball_node_type);
    if (effect) {
        effect->update = particle_ball_update;
        effect->get_state = particle_ball_get_state;
        effect->command = particle_ball_command;
        effect_material_init(effect->material, burst_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->particles, 150, SpriteFlag::in_world);
        // Places and sizes are multiplied by the scale, so a ball whose scale is never set still
        // gets its plain size.
        effect->scale = 1;
    }
    return effect;
}
GUEST_FUNCTION(sub_00110050, particle_ball_create);

// The list removal comes last, after the lines that still read the effect's fields.
GUEST_FUNCTION(sub_0010FA20, particle_ball_destroy);
void particle_ball_destroy(Ptr<ParticleBall> effect) {
    heap_free(effect->particles);
    effect_geometry_destroy(effect->sprites);
    effect_material_release(effect->material);
    effect_list_remove(effect);
}

static void move_particles(ParticleBall& effect, const Vec3& centre) {
    constexpr Number period{0x1FD06C, 0.016666668}, size{0x204FA8, 80};
    constexpr f64 radius = 5;
    // At most one particle begins in a frame, in the first free sprite. With a period of a 60th of
    // a second that is up to 60 a second; when all 150 are live, none begins.
    bool is_due = emission_is_due(effect.emission_timer, period);
    // Written anew in each call, so a colour set from elsewhere does not last.
    const Vec4& colour = effect.colour = {0.5f, 0.5f, 0.5f, 1};
    for_each_particle(effect.sprites, effect.particles, [&](Sprite& sprite, FadingParticle& particle) {
        if (!sprite.is_free() || !is_due) {
            // This also brings back those that a new start has hidden before their end.
            particle_darken(sprite, particle.age, particle.size, colour, *effect_frame_time);
        } else if (effect.state != EffectState::stopping) {
            // The scale counts only at this moment: at scale 2 a new particle lies on a radius of
            // 10 with size 160, and a later change does not reach it through this function.
            fading_particle_begin(sprite, particle, centre, effect.scale * radius, effect.scale * size, colour);
            is_due = false;
        }
    });
}

GUEST_FUNCTION(sub_0010FA60, particle_ball_draw);
void particle_ball_draw(Ptr<ParticleBall> effect, const Mat4& matrix, bool draw_now) {
    if (effect->state == EffectState::idle) {
        return;
    }
    // A queued call must not move the particles, or they would advance twice in one frame.
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    move_particles(*effect, matrix.translation());
    // Particles are placed in world space around the centre of their first frame, so a moving ball
    // leaves them behind.
    render_set_world(identity);
    render_reset_draw_state();
    sprites_draw(effect->material, effect->sprites);
}

GUEST_FUNCTION(sub_0010FEB0, particle_ball_set_scale);
void particle_ball_set_scale(Ptr<ParticleBall> effect, f32 scale) {
    effect->scale = scale;
}

GUEST_FUNCTION(sub_0010FED0, particle_ball_set_launch_value);
void particle_ball_set_launch_value(Ptr<ParticleBall> effect, f32 value) {
    effect->launch_value = value;
}

GUEST_FUNCTION(sub_0010FEF0, particle_ball_get_launch_value);
f64 particle_ball_get_launch_value(Ptr<ParticleBall> effect) {
    return effect->launch_value;
}

}  // namespace title
