// Emitters: where their particles start, and how long an emitter lives.
#include "title/effects/particles/particle_emitter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "guest/substitute.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_type.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/animated_value.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/scene_frame.h"
#include "title/scene/typed_object.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Creates emitters from registered definitions, fills their particles with random start values,
// and moves, retires and replaces those particles on each update. A spawn copies the definition's
// parameters into the emitter, while the shape block stays shared through the definition until its
// last emitter goes. A half width above 0 marks a living particle, and spawning, movement and
// emission all rely on that one field. An update moves first and emits afterwards, so a place
// freed in a step can be filled again in the same step. particle_emitter_register has to run
// before the first spawn, because it provides the type that emitters carry.
GUEST_FUNCTION(sub_0017DCC0, particle_emitter_start_particle);
void particle_emitter_start_particle(Ptr<Particle> particle, Ptr<ParticleShapeBlock> shape, ParticleParams& params) {
    // Rotation and spin come before the shape check, so they are set even without a shape; the
    // other fields then keep their old values.
    particle->rotation = 0;
    particle->spin = params.spin;
    if (!shape) {
        return;
    }
    // A count of 0 gives index 0 without drawing a random number. With 5 entries a random 17 picks
    // entry 17 % 5 = 2.
    const auto pick = [](s32 count) { return count > 0 ? random_u32() % static_cast<u32>(count) : 0; };
    const u32 offset = pick(shape->offset_count);
    if (shape->offsets) {
        particle->position = shape->offsets[offset];
    }
    if (shape->velocities) {
        // Equal counts alone decide this: an entry added to just one of the two lists turns the
        // pairs into independent picks.
        const bool is_paired = shape->velocity_count == shape->offset_count;
        const Vec3 direction = shape->velocities[is_paired ? offset : pick(shape->velocity_count)];
        // With a least speed of 2, a range of 3 and a random 0.5, the entry is multiplied by 3.5.
        // Entries are not normalised here, so their own length counts too.
        particle->velocity = direction * static_cast<f32>(params.least_speed + random_f32() * params.speed_range);
    }
    if (shape->colours) {
        particle->colour = shape->colours[pick(shape->colour_count)];
    }
    if (shape->sizes) {
        const Vec2 size = shape->sizes[pick(shape->size_count)];
        particle->half_width = size.x;
        particle->half_height = size.y;
    }
    if (shape->rectangles) {
        const Vec4 rectangle = shape->rectangles[pick(shape->rectangle_count)];
        particle->second_corner = {rectangle.x, rectangle.y};
        particle->first_corner = {rectangle.z, rectangle.w};
    }
}

GUEST_FUNCTION(sub_0017E810, particle_emitter_spawn);
Ptr<ParticleEmitter> particle_emitter_spawn(Ptr<char> name, u32 count, Ptr<SceneFrame> node, Ptr<Particle> particles) {
    const Ptr<ParticleDef> definition = count ? particle_def_find(name) : nullptr;
    if (!definition) {
        return nullptr;
    }
    // Runs again whenever the count is back at 0, because the release of the last emitter clears
    // the shape.
    if (definition->emitter_count == 0) {
        definition->build(Ptr<Ptr<ParticleShapeBlock>>::of(definition->shape),
                          Ptr<ParticleParams>::of(definition->params));
    }
    const auto type = static_cast<u16>(*particle_emitter_type);
    const auto emitter = typed_object_create_with_member(type, sizeof(ParticleEmitter)).as<ParticleEmitter>();
    if (!emitter) {
        return nullptr;
    }
    // Counted only once the object exists, since it is particle_emitter_release that takes the
    // count back.
    ++definition->emitter_count;
    emitter->definition = definition;
    emitter->params = definition->params;
    // Negative, so that the first update takes the frame's duration instead of a difference from a
    // time never noted.
    emitter->update_time = -1;
    emitter->particles_are_borrowed = particles != nullptr;
    emitter->particles = particles ? particles : heap_new<Particle>(count);
    // When there is no memory for an own array the count becomes 0, so the loops over the
    // particles do nothing.
    emitter->particle_count = emitter->particles ? count : 0;
    for (u32 i = 0; i < emitter->particle_count; ++i) {
        const Ptr<Particle> particle = emitter->particles + i;
        particle_emitter_start_particle(particle, definition->shape, emitter->params);
        // Overrides the random size so that every place begins free; emit draws fresh values when
        // it fills one.
        particle->half_width = 0;
    }
    // Comes last so that the handler gets a complete emitter. Emission begins only if something
    // calls particle_emitter_start, as particle_emitter_handle_spawn does.
    if (definition->spawn) {
        definition->spawn(emitter, node);
    }
    return emitter;
}

GUEST_FUNCTION(sub_0017E920, particle_emitter_release);
void particle_emitter_release(Ptr<ParticleEmitter> emitter) {
    const Ptr<ParticleDef> definition = emitter->definition;
    // Runs while the particles and the shape still exist, so the handler can read them.
    if (definition->release) {
        definition->release(emitter);
    }
    if (!emitter->particles_are_borrowed) {
        heap_free(emitter->particles);
    }
    if (--definition->emitter_count == 0) {
        // A shape owned by a particle type is only let go, not freed. The pointer is cleared
        // either way, and the next spawn builds the shape anew.
        if (!particle_type_owns(definition->shape)) {
            heap_free(definition->shape);
        }
        definition->shape = nullptr;
    }
}

GUEST_FUNCTION(sub_0017E980, particle_emitter_start);
void particle_emitter_start(Ptr<ParticleEmitter> emitter) {
    emitter->is_emitting = 1;
    emitter->params.running_time = 0;
    // Drops the fraction of a particle left from an earlier run. Living particles are not touched.
    emitter->emission_timer = 0;
}

GUEST_FUNCTION(sub_0017E9A0, particle_emitter_stop);
void particle_emitter_stop(Ptr<ParticleEmitter> emitter) {
    // Updates still move the particles, but the running time and the emission timer stand still.
    emitter->is_emitting = 0;
}

GUEST_FUNCTION(sub_00179350, particle_emitter_handle_spawn);
void particle_emitter_handle_spawn(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame>) {
    particle_emitter_start(emitter);
}

GUEST_FUNCTION(sub_00179360, particle_emitter_handle_release);
void particle_emitter_handle_release(Ptr<ParticleEmitter> emitter) {
    particle_emitter_stop(emitter);
}

GUEST_FUNCTION(sub_0017ED50, particle_emitter_set_control);
void particle_emitter_set_control(Ptr<ParticleEmitter> emitter, u32 value) {
    // With a handler the emitter's own control field is not written here, so the handler has to
    // store whatever a getter needs later.
    if (const auto set_control = emitter->definition->set_control) {
        set_control(emitter, value);
    } else {
        emitter->control = value;
    }
}

GUEST_FUNCTION(sub_0017ED80, particle_emitter_get_control);
u32 particle_emitter_get_control(Ptr<ParticleEmitter> emitter) {
    const auto get_control = emitter->definition->get_control;
    return get_control ? get_control(emitter, emitter->control) : emitter->control;
}

constexpr Ptr<s32> particle_use_count{0x373CB0};
constexpr Ptr<u32> unused_particle_word{0x373CA0};  // only cleared

GUEST_FUNCTION(sub_0017EDA0, particle_emitter_register);
void particle_emitter_register() {
    // Only the step from 0 to 1 sets things up; a later call must not empty a registry already in
    // use.
    if ((*particle_use_count)++ == 0) {
        *particle_emitter_type = typed_object_register_type(
            {.evaluate =
                 Callback<bool(Ptr<TypedObject>, Ptr<SceneFrame>, const Mat4*)>{particle_emitter_update.address},
             .release_object = particle_emitter_release});
        *particle_definitions = nullptr;
        *unused_particle_word = 0;
        *particle_definition_capacity = 0;
    }
}

GUEST_FUNCTION(sub_0017EE00, particle_emitter_unregister);
void particle_emitter_unregister() {
    // Two calls of particle_emitter_register need two of these before anything is freed.
    if (--*particle_use_count == 0) {
        heap_free(*particle_definitions);
        *particle_definitions = nullptr;
        *particle_definition_capacity = 0;
        typed_object_unregister_type(*particle_emitter_type);
    }
}

// How particles move, for images without the game's own code. Behaviours of the kinds 2 to 7 have no effect here.

/// The colour as a sprite has it.
static u32 pack_colour(const Vec4& colour) {
    // Rounds to the nearest step: 0.5 gives 127.5 + 0.5 = 128. Channels must lie between 0 and 1,
    // as a larger one would spill into the neighbouring byte.
    const auto byte = [](f32 channel) { return static_cast<u32>(static_cast<s32>(channel * 255 + 0.5f)); };
    return byte(colour.w) << 24 | byte(colour.x) << 16 | byte(colour.y) << 8 | byte(colour.z);
}

/// Moves all living particles. One that has faded or shrunk to nothing is free.
static void move_particles(Ptr<ParticleEmitter> emitter, f32 step) {
    // A full turn has 32 steps, so a rotation of pi gives step 16.
    constexpr f32 turns_per_radian = 32 / (2 * std::numbers::pi_v<f32>);
    const ParticleParams& params = emitter->params;
    Vec3 acceleration{};
    for (const ParticleBehaviour& behaviour : params.behaviours) {
        acceleration += behaviour.kind == 1 ? behaviour.acceleration : Vec3{};
    }
    const Vec3 gain = acceleration * step;
    const auto& [red, green, blue, alpha] = params.colour_rates;
    const Vec4 colour_change = Vec4{red, green, blue, alpha} * step;
    const f32 width_change = params.size_rates[0] * step, height_change = params.size_rates[1] * step;
    const auto limited = [](f32 channel) { return std::min(std::max(channel, 0.0f), 1.0f); };
    for (Particle& particle : items(emitter->particles, emitter->particle_count)) {
        // Written as a negation so that a half width that is not a number also counts as free.
        if (!(particle.half_width > 0)) {
            continue;
        }
        // The velocity changes first, so the new speed already counts in this step: from rest, an
        // acceleration of -10 over 0.02 seconds gives -0.2 and a move of -0.004.
        particle.velocity += gain;
        particle.position += particle.velocity * step;
        const Vec4 colour = particle.colour + colour_change;
        particle.colour = {limited(colour.x), limited(colour.y), limited(colour.z), limited(colour.w)};
        particle.drawn_colour = pack_colour(particle.colour);
        particle.half_width += width_change;
        particle.half_height += height_change;
        particle.rotation += particle.spin * step;
        // The signed value turns unsigned before the remainder, so turning backwards wraps
        // correctly: -1 becomes 4294967295, and % 32 gives 31.
        particle.rotation_step = static_cast<u32>(static_cast<s32>(particle.rotation * turns_per_radian)) % 32;
        // The exact test for 0 works because the alpha was limited just above. The negative rate
        // is required so that a particle that starts transparent and fades in is not freed.
        if (particle.half_width < 0 || (alpha < 0 && particle.colour.w == 0)) {
            particle.half_width = 0;
        }
    }
}
GUEST_SUBSTITUTE(sub_0017DDF0, move_particles);

/// Lets so many free places of the emitter hold new particles.
static void emit(Ptr<ParticleEmitter> emitter, u32 count, Ptr<SceneFrame> node) {
    // Particles of such a panel are placed in the world once, when they are emitted, so later
    // movement of the panel does not carry them along.
    const bool is_in_world =
        node && node->type == *mesh_panel_type && node.as<MeshPanelNode>()->draw_flags & SpriteFlag::in_world;
    // Takes free places from the front. When they run out, the remaining particles are lost, as
    // the timer has already given them up.
    for (u32 i = 0; i < emitter->particle_count && count; ++i) {
        const Ptr<Particle> particle = emitter->particles + i;
        if (particle->half_width > 0) {
            continue;
        }
        particle_emitter_start_particle(particle, emitter->definition->shape, emitter->params);
        // Movement has already run in this update, so without this the particle would keep an
        // outdated drawn colour until the next one.
        particle->drawn_colour = pack_colour(particle->colour);
        if (is_in_world) {
            const Mat4& world = scene_frame_world(node);
            particle->position = transform(particle->position, world);
            particle->velocity = rotate(particle->velocity, world);
        }
        --count;
    }
}

constexpr Ptr<b8> particles_are_paused{0x373CAC};  // the definitions' update handlers are not called

static bool update_emitter(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4* matrix) {
    constexpr Number longest_step{0x1FAC08, 0.04};
    // Comes before the movement, so parameters that the handler changes count in this same step.
    if (emitter->definition->update && !*particles_are_paused) {
        emitter->definition->update(emitter, node, matrix);
    }
    // A clock that went back gives a step of 0, and half a second without updates is cut to 0.04.
    // The frame duration of a first update is not limited.
    const f32 last_time = std::exchange(emitter->update_time, *frame_clock_seconds);
    // The first update counts, too: some emitters emit in a single one.
    const f32 step =
        last_time < 0 ? *frame_duration : std::clamp<f32>(emitter->update_time - last_time, 0, longest_step);
    move_particles(emitter, step);
    if (emitter->is_emitting) {
        emitter->params.running_time += step;
        emitter->emission_timer += step * emitter->params.emission_rate;  // particles that are due
        // Whole particles are emitted and the fraction is kept: a rate of 30 over 0.04 seconds
        // makes 1.2, so one appears and 0.2 waits.
        const f32 due = std::floor(emitter->emission_timer);
        emitter->emission_timer -= due;
        // Limited before the cast, because a negative rate makes the due number negative and an
        // unsigned value cannot hold that.
        emit(emitter, static_cast<u32>(std::clamp<f32>(due, 0, emitter->particle_count)), node);
    }
    return true;
}
GUEST_SUBSTITUTE(sub_0017E9B0, update_emitter);

Ptr<TypedObject> particle_panel_handler(Ptr<SceneFrame> frame) {
    return frame && frame->type == *mesh_panel_type ? frame.as<MeshPanelNode>()->handler : nullptr;
}

void particle_panel_switch(Ptr<SceneFrame> frame, bool is_on) {
    const Ptr<TypedObject> handler = particle_panel_handler(frame);
    if (!handler) {
        return;
    }
    // Any handler that is not an emitter is taken for an AnimatedValue without a check, so a panel
    // may carry only these two kinds.
    if (handler->type != *particle_emitter_type) {
        handler.as<AnimatedValue>()->is_active = is_on;
    } else if (is_on) {
        // Switching on an emitter that already runs sets its timers back to 0.
        particle_emitter_start(handler.as<ParticleEmitter>());
    } else {
        particle_emitter_stop(handler.as<ParticleEmitter>());
    }
}

}  // namespace title
