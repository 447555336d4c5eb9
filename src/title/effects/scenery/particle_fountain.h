// Carries a fountain of a hundred particles.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

struct ParticleFountain : EffectObject {
    EffectMaterial material;        // nothing is drawn with it
    s32 particle_count;             // 100
    Ptr<Particle> particles;        // owned; the emitter borrows them
    Ptr<BufferRecord> sprite_list;  // owned; nothing is drawn with it
    Ptr<ParticleEmitter> emitter;   // null when its definition is not registered
    u8 unknown_352[16];
};
static_assert(sizeof(ParticleFountain) == 368);

/// Build routine of the particle definition: fills random start values and parameters before the first emitter.
void particle_fountain_build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params);

/// Builds an effect with its material, room for 100 particles and a running particle emitter, and returns it.
Ptr<ParticleFountain> particle_fountain_construct(Ptr<char> name);

/// Create routine of the effect name table: builds and returns the effect.
Ptr<ParticleFountain> particle_fountain_create(Ptr<char> name);

/// Destroy callback: ends the emitter and frees its particles, vertex record and material.
void particle_fountain_destroy(Ptr<ParticleFountain> effect);

/// Registers the node type and the particle definition on first use and counts the use.
void particle_fountain_register();

/// Drops a use; the last one removes the particle definition and the node type.
void particle_fountain_unregister();

inline constexpr Ptr<u32> particle_fountain_node_type{0x351548};

inline constexpr Text fountain_name{0x20BF88, "fountain"};      // of the particle definition
inline constexpr Text puff_texture_name{0x20BF94, "puff.tga"};  // also of the sprites of other classes

}  // namespace title
