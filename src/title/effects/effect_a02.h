// Carries a fountain of a hundred particles.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Build routine of the particle definition: fills random start values and parameters before the first emitter.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_a02_build_particles{0x000F5F30};

/// Builds an effect with its material, room for 100 particles and a running particle emitter, and returns it.
inline constexpr Original<Ptr<EffectA02>(Ptr<char> name)> effect_a02_construct{0x000F60F0};

/// Create routine of the effect name table: builds and returns an A02 effect.
inline constexpr Original<Ptr<EffectA02>(Ptr<char> name)> effect_a02_create{0x000F6190};

/// Destroy callback: ends the emitter and frees its particles, vertex record and material.
inline constexpr Original<void(Ptr<EffectA02> effect)> effect_a02_destroy{0x000F61B0};

/// Registers the node type and the particle definition on first use and counts the use.
inline constexpr Original<void()> effect_a02_register{0x000F61F0};

/// Drops a use; the last one removes the particle definition and the node type.
inline constexpr Original<void()> effect_a02_unregister{0x000F6240};

}  // namespace title
