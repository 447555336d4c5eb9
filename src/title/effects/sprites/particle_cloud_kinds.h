// Gives each kind of clouds its colours, speeds and sizes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// What an emitter of kind 5 remembers, so that it emits only while it moves fast.
struct CloudEmitterData {
    u32 control;         // set and read by the control handlers of its definition
    Vec3 last_position;  // of the node at the last update, in the world
};
static_assert(sizeof(CloudEmitterData) == 16);

/// The kinds exist as long as effects of the class can be created.
void particle_clouds_acquire();
void particle_clouds_release();

// Names of the kinds of particles
inline constexpr Text particle_kind_1_name{0x20C43C, "kind 1"};
inline constexpr Text particle_kind_2_name{0x20C448, "kind 2"};
inline constexpr Text particle_kind_3_name{0x20C45C, "kind 3"};
inline constexpr Text particle_kind_4_name{0x20C474, "kind 4"};
inline constexpr Text particle_kind_5_name{0x20C488, "kind 5"};
inline constexpr Text particle_kind_6_name{0x20C498, "kind 6"};
inline constexpr Text particle_kind_7_name{0x20C4A4, "kind 7"};
inline constexpr Text particle_kind_8_name{0x20C4B4, "kind 8"};
inline constexpr Text particle_kind_9_name{0x20C4C4, "kind 9"};
inline constexpr Text particle_kind_10_name{0x20C4D4, "kind 10"};
inline constexpr Text particle_kind_11_name{0x20C4E4, "kind 11"};
inline constexpr Text particle_kind_12_name{0x20C4F4, "kind 12"};
inline constexpr Text particle_kind_13_name{0x20C500, "kind 13"};
inline constexpr Text particle_kind_14_name{0x20C510, "kind 14"};

// Fill the start values and parameters of a kind. Only the game's own code knows those of these kinds.

using ParticleBuild = void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params);
inline constexpr Original<ParticleBuild> particle_kind_4_build{0x00113DF0};
inline constexpr Original<ParticleBuild> particle_kind_5_build{0x00113FC0};
inline constexpr Original<ParticleBuild> particle_kind_6_build{0x001142D0};
inline constexpr Original<ParticleBuild> particle_kind_7_build{0x001147D0};
inline constexpr Original<ParticleBuild> particle_kind_9_build{0x001149A0};
inline constexpr Original<ParticleBuild> particle_kind_10_build{0x00114BF0};
inline constexpr Original<ParticleBuild> particle_kind_11_build{0x00114E40};
inline constexpr Original<ParticleBuild> particle_kind_12_build{0x001150C0};
inline constexpr Original<ParticleBuild> particle_kind_13_build{0x00115340};

}  // namespace title
