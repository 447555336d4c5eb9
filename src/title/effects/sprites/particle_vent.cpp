// Particles that rise from a disc: grey ones while it warms up, and bright ones that hurt the hero while it is lit.
#include "title/effects/sprites/particle_vent.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/sound/object_sound.h"
#include "title/spells/bolt_burst.h"
#include "title/system/case_table.h"

namespace title {

// Runs a disc of rising particles whose state decides what appears: dim ones while it is holding,
// coloured ones while it is running, none while it is stopping. Commands set the state, or the
// cycle in the update moves it on by timers and switches a sound, found as a part of the owner, on
// and off. The draw does the particle work: it adds new ones, moves the old ones and, while the
// disc is lit, writes the height they reach into the level object's volume. Without an owner or
// such a part the cycle runs silently.
static void play_sound(const ParticleVent& effect, bool plays) {
    const auto sound =
        effect.owner ? named_object_find_part(effect.owner, disc_sound_suffix).as<ObjectSound>() : nullptr;
    if (sound && plays) {
        object_sound_attach_continuous(sound);
    } else if (sound) {
        object_sound_detach(sound);
    }
}

static void particle_vent_command(Ptr<ParticleVent> effect, EffectCommand command, f32 value) {
    // The shared start and stop handler below never sees a hold, as this effect begins that phase
    // itself.
    if (command == EffectCommand::hold) {  // warms up
        phase_begin(*effect, EffectState::holding, value);
        return;
    }
    phased_effect_command_start_stop(effect, command, value);
    // A stop also ends the cycle, or the next update would go on timing its parts and light the
    // disc again. The sound is detached just here, since a disc that was not cycling did not
    // switch it on.
    if (command == EffectCommand::stop && effect->is_cycling) {
        effect->is_cycling = false;
        play_sound(*effect, false);
    }
}
GUEST_FUNCTION(sub_0010CE00, particle_vent_command);

/// Goes on to the next part of the cycle when its time has come, and returns whether it has.
static bool cycle(ParticleVent& effect) {
    constexpr f32 warm_up_time = 1;
    const bool is_lit = effect.state == EffectState::running, warms_up = effect.state == EffectState::holding;
    effect.cycle_timer += *effect_frame_time;
    // Each part has its own length: lit_time while lit, one second for the warm-up and out_time in
    // any other state. With the usual times the disc is out, warming up and lit for about a second
    // each.
    if (!(effect.cycle_timer > (is_lit ? effect.lit_time : warms_up ? warm_up_time : effect.out_time))) {
        return false;
    }
    // The time beyond the end is dropped. With a lit_time of 2 and frames of 0.3 seconds the part
    // ends at 2.1, and the next one begins at 0, not at 0.1.
    effect.cycle_timer = effect.progress = 0;
    if (warms_up) {
        effect.state = EffectState::running;
    } else {
        effect.state = is_lit ? EffectState::stopping : EffectState::holding;
        // The sound begins with the warm-up and ends when the disc goes out; the step from warm-up
        // to lit leaves it playing.
        play_sound(effect, !is_lit);
    }
    return true;
}

/// A state either lasts or ends when its phase is over.
struct VentPhase {
    u32 place;
    bool lasts;
};
static constexpr VentPhase vent_phases[] = {{0x10CF86, true}, {0x10CFB4, false}};

constexpr Ptr<const u32> vent_phase_entries{0x10CFF0};  // what the end of each of the five states brings

static void particle_vent_update(Ptr<ParticleVent> effect) {
    constexpr u32 state_count = 5;
    // In the frame of a change the new part keeps its progress of 0, as the phase is not advanced
    // until the next update.
    if (effect->is_cycling && cycle(*effect)) {
        return;
    }
    const VentPhase* phase = find_case(vent_phases, items(vent_phase_entries, state_count), effect->state);
    if (phase && phase_advance(*effect)) {
        // A lasting state stays as it is with full progress, and the other kind falls back to idle
        // with none. This must come before the state is changed only in sense, not in effect, as
        // both lines read the phase alone.
        effect->progress = phase->lasts ? 1 : 0;
        effect->state = phase->lasts ? effect->state : EffectState::idle;
    }
}
GUEST_FUNCTION(sub_0010CE70, particle_vent_update);

static Ptr<ParticleVent> particle_vent_create(Ptr<char> name) {
    const auto effect = effect_create<ParticleVent>(name, particle_vent_node_type);
    if (effect) {
        effect->update = particle_vent_update;
        effect->get_state = phased_effect_get_state;
        effect->command = particle_vent_command;
        effect_material_init(effect->material, burst_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->particles, 300, SpriteFlag::turned | SpriteFlag::in_world);
        constexpr Number usual_size{0x1FAC3C, 1.5}, usual_radius{0x1FB4D4, 15};
        // In units of 50, so usual particles begin with a size of 75.
        effect->particle_size = usual_size;
        effect->disc_radius = usual_radius;
        effect->rise_speed = effect->out_time = effect->lit_time = 1;
    }
    return effect;
}
GUEST_FUNCTION(sub_0010D150, particle_vent_create);

static void begin_particle(const ParticleVent& effect, Sprite& sprite, VentParticle& particle, const Mat4& matrix) {
    constexpr Number size{0x1FABD0, 50}, least_speed{0x1FAC2C, 0.8}, speed_spread{0x1FABE4, 0.2};
    constexpr u32 dim_grey = 0xFF0C0C0C;
    // Overwrites the whole record, so age and height, which are not named, go back to 0 for a slot
    // that is used again. A random number of 0.5 gives a rise speed of 0.9.
    particle = {.size = static_cast<f32>(effect.particle_size * size),
                .rise_speed = static_cast<f32>(random_f32() * speed_spread + least_speed),
                .is_dim = effect.state == EffectState::holding};
    const auto side = [] { return random_f32() - 0.5; };
    // The direction lies flat in the disc's own space and has length 1, so the next random number
    // alone sets the distance from the middle. The matrix then puts the place into the world,
    // where the particle stays even if the disc moves.
    const Vec3 way = normalised(Vec3{side(), 0, side()});
    sprite.position = transform(way * (effect.disc_radius * random_f32()), matrix);
    sprite.set_size(particle.size);
    sprite.set_colour(effect.colour);
    if (particle.is_dim) {
        sprite.colour = dim_grey;
    }
}

/// What a lit disc touches reaches up to its highest particle.
static void report_height(ParticleVent& effect, f32 height) {
    if (effect.state == EffectState::running && height > effect.greatest_height) {
        effect.greatest_height = height;
        // The volume stands on the disc and ends at the highest particle, so centre and half
        // height are the same number: a height of 80 gives 40 for both, which spans 0 to 80.
        for (const Ptr<f32> output : {effect.volume_centre_y, effect.volume_half_height}) {
            if (output) {
                *output = height / 2;
            }
        }
    }
}

static void move_particle(ParticleVent& effect, Sprite& sprite, VentParticle& particle, const Mat4& matrix) {
    constexpr Number speed{0x1FABB8, 100}, drift{0x1FAC6C, 10};
    constexpr f64 full_colour = 255;
    constexpr Number warm_up_grey{0x20C328, 12.75};  // grey of particles that appear in the warm-up, 0 to 255
    const f64 seconds = *effect_frame_time;
    const f32 rise = particle.rise_speed * effect.rise_speed * seconds * speed;
    // Counted apart from the position, which is in the world and does not tell how far the
    // particle is above the disc.
    particle.height += rise;
    // Follows the effect's own upward axis, so particles of a tilted disc rise at a slant.
    sprite.position += matrix.axis(1) * rise;
    sprite.position += matrix.axis(0) * (seconds * random_f32() * drift);
    sprite.position += matrix.axis(2) * (seconds * random_f32() * drift);
    report_height(effect, particle.height);

    // Brings the grey to the range of 0 to 1 that the colour takes: 12.75 / 255 is 0.05.
    const f64 grey = warm_up_grey / full_colour;
    const Vec4 colour = particle.is_dim ? Vec4{grey, grey, grey, 1} : effect.colour;
    particle_darken(sprite, particle.age, particle.size, colour, seconds);
}

GUEST_FUNCTION(sub_0010D170, particle_vent_draw);
void particle_vent_draw(Ptr<ParticleVent> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number period{0x1FD06C, 0.016666668};
    constexpr int particles_in_period = 3;
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Has to be set before the step below, where both new and moving particles read it.
    effect->colour = {0.5f, 0.5f, 0.5f, 1};
    // Begins anew in each draw, because report_height can only raise it; otherwise the volume
    // would never shrink again.
    effect->greatest_height = 0;
    const bool is_due = emission_is_due(effect->emission_timer, period);
    // The timer gives one yes or no for a draw, so at most three particles appear in it: at 30
    // draws a second no more than 90, although the period alone would allow 180. While stopping
    // none appear, but the old ones still move.
    particles_step(
        effect->sprites, effect->particles, is_due && effect->state != EffectState::stopping ? particles_in_period : 0,
        [&](Sprite& sprite, VentParticle& particle) { begin_particle(*effect, sprite, particle, matrix); },
        [&](Sprite& sprite, VentParticle& particle) { move_particle(*effect, sprite, particle, matrix); });
    // The sprites already hold world positions, so the effect's matrix must not be applied a
    // second time.
    render_set_world(identity);
    render_reset_draw_state();
    sprites_draw(effect->material, effect->sprites);
}

GUEST_FUNCTION(sub_0010D840, particle_vent_set_radius);
void particle_vent_set_radius(Ptr<ParticleVent> effect, f32 radius) {
    // Counts for particles that appear from now on; those in the air keep their places.
    effect->disc_radius = radius;
}

GUEST_FUNCTION(sub_0010D860, particle_vent_set_particle_size);
void particle_vent_set_particle_size(Ptr<ParticleVent> effect, f32 size) {
    // A size of 3 is stored as 1.5, which is the usual size and becomes 75 in begin_particle.
    effect->particle_size = size / 2;
}

GUEST_FUNCTION(sub_0010D880, particle_vent_set_rise_speed);
void particle_vent_set_rise_speed(Ptr<ParticleVent> effect, f32 speed) {
    // Read for each particle in each draw, so those already in the air change their speed too.
    effect->rise_speed = speed;
}

GUEST_FUNCTION(sub_0010D8A0, particle_vent_set_cycling);
void particle_vent_set_cycling(Ptr<ParticleVent> effect, u32 cycling) {
    // Leaves state, timer and sound as they are; the stop command is what ends a cycle together
    // with its sound.
    effect->is_cycling = cycling;
}

GUEST_FUNCTION(sub_0010D8B0, particle_vent_set_out_time);
void particle_vent_set_out_time(Ptr<ParticleVent> effect, f32 time) {
    // The cycle compares with this in each update, so a time shorter than what has already passed
    // ends the part at the next one.
    effect->out_time = time;
}

GUEST_FUNCTION(sub_0010D8D0, particle_vent_set_lit_time);
void particle_vent_set_lit_time(Ptr<ParticleVent> effect, f32 time) {
    effect->lit_time = time;
}

GUEST_FUNCTION(sub_0010D8F0, particle_vent_set_owner);
void particle_vent_set_owner(Ptr<ParticleVent> effect, Ptr<NamedObject> owner) {
    // The sound is looked up through the owner at each switch, so the owner should be set before
    // the cycle begins and stay the same while it sounds.
    effect->owner = owner;
}

}  // namespace title
