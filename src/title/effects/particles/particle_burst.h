// Throws a short burst of coloured particles at any place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// One of five sprays of particles, made ready to go off at once.
struct ParticleBurst {
    Ptr<MeshPanelNode> panel;      // owned
    Ptr<ParticleEmitter> emitter;  // owned
    u32 stamp;                     // number of its last request; the oldest burst is taken again
    s32 is_attached;               // the panel hangs in a room
    s32 is_armed;                  // goes off in the next update
    Vec3 position;                 // in the world
    Vec4 first_colour;             // red, green, blue, alpha; the alpha is never read
    Vec4 last_colour;              // the colours of the particles lie between the two
};
static_assert(sizeof(ParticleBurst) == 64);

// What kinds of bursts share

constexpr u32 burst_particle_count = 30;

/// Registers a kind of particles that go off all at once.
void burst_kind_register(Ptr<char> kind, AnyCallback build);

/// Fills random start values: particles fly up and outwards from a disc, shrink and fall.
void burst_kind_fill(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params,
                     const Ptr<const f32> (&sizes)[4], f32 size_rate);

/// Makes a panel with an emitter that waits; null when there is no memory.
Ptr<MeshPanelNode> burst_panel_create(Ptr<char> kind, Ptr<char> texture, Ptr<ParticleEmitter>& emitter);

/// Lets all particles go off at a place of the world, below a parent.
void burst_panel_fire(Ptr<MeshPanelNode> panel, Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> parent,
                      const Vec3& position);

/// Build routine of the burst particles: fills random start values and parameters before the first emitter.
void particle_burst_build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params);

/// Spawn handler shared by several particle classes: starts an emitter that waits for its trigger.
void particle_burst_start_emitter(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node);

/// Makes the particle class and the five emitters on first use and counts the use.
s32 particle_burst_init();

/// Drops a use and destroys emitters and particle class with the last one.
void particle_burst_shutdown();

/// Asks for a burst of particles at a place, coloured between two colours, in the slot that was used longest ago.
void particle_burst_request(const Vec3& position, const Vec4& start_colour, const Vec4& end_colour);

/// Places each requested burst under the room of the view, colours its particles and fires it.
void particle_burst_update();

inline constexpr Array<ParticleBurst, 5> particle_bursts{held<0x34EC88>};
inline constexpr Ptr<u32> particle_burst_stamp{0x34EDCC};  // of the next request

inline constexpr Text particle_burst_definition_name{0x20AF50, "spray"};  // of the particle definition

}  // namespace title
