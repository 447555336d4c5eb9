// Gives each kind of particles of effect B33 its colours, speeds and sizes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// What an emitter of kind 5 remembers, so that it emits only while it moves fast.
struct EffectB33EmitterData {
    u32 control;         // set and read by the control handlers of its definition
    Vec3 last_position;  // of the node at the last update, in the world
};
static_assert(sizeof(EffectB33EmitterData) == 16);

/// Distance in a frame above which a node emits the particles of kind 5.
inline constexpr Ptr<const f32> emitting_least_step{0x20C438};

inline constexpr Ptr<const Vec3> particle_kind_6_colours{0x21AFAC};  // 2 entries; presumably two colours

/// Build routine of particle kind 1: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_1{0x001138C0};

/// Build routine of particle kind 2: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_2{0x00113A70};

/// Build routine of particle kind 3: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_3{0x00113C30};

/// Build routine of particle kind 4: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_4{0x00113DF0};

/// Build routine of particle kind 5: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_5{0x00113FC0};

/// Spawn handler of particle kind 5: gives the emitter a block that remembers the last place of its node.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node)> effect_b33_spawn_kind_5{0x00114180};

/// Release handler of particle kind 5: frees that block.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter)> effect_b33_release_kind_5{0x001141E0};

/// Update handler of particle kind 5: emits only while its node moves fast and the hero is in state 20.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4* matrix)>
    effect_b33_update_kind_5{0x00114200};

/// Build routine of particle kind 6: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_6{0x001142D0};

/// Build routine of particle kind 7 and kind 8: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_7{0x001147D0};

/// Build routine of particle kind 9: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_9{0x001149A0};

/// Build routine of particle kind 10: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_10{0x00114BF0};

/// Build routine of particle kind 11: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_11{0x00114E40};

/// Build routine of particle kind 12: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_12{0x001150C0};

/// Build routine of particle kind 13: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_13{0x00115340};

/// Build routine of particle kind 14: fills its start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    effect_b33_build_kind_14{0x00115510};

}  // namespace title
