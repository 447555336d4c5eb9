// Plays a burst of particles where a bolt hits.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// One of five emitters for the burst where a bolt hits.
struct BoltBurstSlot {
    Ptr<MeshPanelNode> panel;
    Ptr<ParticleEmitter> emitter;
    u32 last_use;     // number of the burst; the slot with the lowest one is taken next
    u32 is_attached;  // 0 before the first burst
};
static_assert(sizeof(BoltBurstSlot) == 16);

/// Build routine of the burst particles: fills 50 random start values and the parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)> bolt_burst_build{
    0x000E70E0};

/// First user: registers the burst particles and creates their five stopped emitters.
void bolt_burst_init();

/// Last user: destroys the five emitters and removes the burst particles.
void bolt_burst_shutdown();

/// Starts the least recently used burst emitter where a bolt has hit.
void bolt_burst_start(const Vec3& position);

inline constexpr Text burst_texture_name{0x20A92C, "burst.tga"};  // also that of several effect classes

}  // namespace title
