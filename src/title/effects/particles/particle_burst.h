// Throws a short burst of coloured particles at any place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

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

inline constexpr Ptr<ParticleBurst> particle_bursts{0x34EC88};  // 5 entries
inline constexpr Ptr<s32> particle_burst_users{0x34EDC8};       // the bursts exist while there are any
inline constexpr Ptr<u32> particle_burst_stamp{0x34EDCC};       // of the next request

inline constexpr Ptr<const f32> fourth_burst_size{0x20A850};  // one of four sizes of the particles
inline constexpr Ptr<const f32> second_burst_size{0x20AF30};  // one of four sizes of the particles

inline constexpr Ptr<char> particle_burst_definition_name{0x20AF50};  // of the particle definition

/// Build routine of the burst particles: fills random start values and parameters before the first emitter.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    particle_burst_build{0x000EEC70};

/// Spawn handler shared by several particle classes: starts an emitter that waits for its trigger.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node)> particle_burst_start_emitter{
    0x000EEF10};

/// Makes the particle class and the five emitters on first use and counts the use.
inline constexpr Original<s32()> particle_burst_init{0x000EEF50};

/// Drops a use and destroys emitters and particle class with the last one.
inline constexpr Original<void()> particle_burst_shutdown{0x000EF140};

/// Asks for a burst of particles at a place, coloured between two colours, in the slot that was used longest ago.
inline constexpr Original<void(const Vec3& position, const Vec4& start_colour, const Vec4& end_colour)>
    particle_burst_request{0x000EF190};

/// Places each requested burst under the room of the view, colours its particles and fires it.
inline constexpr Original<void()> particle_burst_update{0x000EF270};

}  // namespace title
