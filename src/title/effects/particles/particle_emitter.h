// Runs particle emitters: spawning, starting, stopping and moving their particles each frame.
#pragma once

#include "guest/guest.h"
#include "title/effects/particles/particle_definition.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"
#include "title/scene/typed_object.h"

namespace title {

/// One particle, which is also a vertex record of its panel.
struct Particle {
    Vec3 position;
    u32 drawn_colour;   // ARGB; as in a sprite of a panel, up to rotation_step
    Vec2 first_corner;  // of the texture
    Vec2 second_corner;
    f32 half_width;  // 0 or less: the particle is free and not drawn
    f32 half_height;
    u32 rotation_step;  // 0 to 31
    Vec3 velocity;
    Vec4 colour;   // red, green, blue, alpha
    f32 rotation;  // 0 at first; by its use
    f32 spin;      // by its use
};
static_assert(sizeof(Particle) == 80);

/// Running emitter of a particle kind; a typed object.
struct ParticleEmitter : TypedObject {
    AnimPlayRecord play;  // its only member
    u32 is_emitting;
    Ptr<ParticleDef> definition;
    ParticleParams params;
    u32 particle_count;
    Ptr<Particle> particles;     // mostly the vertices of the panel that shows them
    u32 particles_are_borrowed;  // who spawned the emitter owns them
    f32 update_time;             // frame time of the last update; -1: none yet
    f32 emission_timer;          // 0 at each start
    u32 control;                 // value for the definition's handlers, often the address of a record of theirs
    u8 unknown_368[4];
};
static_assert(sizeof(ParticleEmitter) == 372);

/// Spawn handler of the definition-file types: starts the emitter.
void particle_emitter_handle_spawn(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node);

/// Release handler of the definition-file types: stops the emitter.
void particle_emitter_handle_release(Ptr<ParticleEmitter> emitter);

/// Gives one particle random start values from the shape block and the parameters.
void particle_emitter_start_particle(Ptr<Particle> particle, Ptr<ParticleShapeBlock> shape, ParticleParams& params);

/// Moves, colours, sizes and ages the particles of an emitter by one time step.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, f32 time_step)> particle_emitter_simulate{0x0017DDF0};

/// Creates an emitter of a named definition, with the caller's particle array or its own; null for a count of 0 or an
/// unknown name.
Ptr<ParticleEmitter> particle_emitter_spawn(Ptr<char> name, u32 count, Ptr<SceneFrame> node, Ptr<Particle> particles);

/// Type handler: runs the release handler, frees the emitter's own particles and drops its use of the definition.
void particle_emitter_release(Ptr<ParticleEmitter> emitter);

/// Starts emitting and sets both timers of the emitter to 0.
void particle_emitter_start(Ptr<ParticleEmitter> emitter);

/// Stops emitting; the living particles run out.
void particle_emitter_stop(Ptr<ParticleEmitter> emitter);

/// Type handler: per-frame step that runs the update handler, moves the particles and emits new ones.
inline constexpr Original<bool(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4* matrix)>
    particle_emitter_update{0x0017E9B0};

/// Gives the definition's handler a control value; without one the emitter keeps it.
void particle_emitter_set_control(Ptr<ParticleEmitter> emitter, u32 value);

/// Returns the emitter's control value, or what the definition's handler makes of it.
u32 particle_emitter_get_control(Ptr<ParticleEmitter> emitter);

/// Registers the typed-object type of particle emitters and empties the definition registry on the first call; counts
/// every call.
void particle_emitter_register();

/// Drops one use and with the last one frees the definition registry and the emitter type.
void particle_emitter_unregister();

/// What moves the sprites of a panel: an emitter or an animated value. Null for other frames.
Ptr<TypedObject> particle_panel_handler(Ptr<SceneFrame> frame);

/// Lets the sprites of a panel move, or stops them.
void particle_panel_switch(Ptr<SceneFrame> frame, bool is_on);

inline constexpr Ptr<u32> particle_emitter_type{0x373CA8};  // type of the typed objects that are emitters

}  // namespace title
