// Shows fourteen kinds of particle clouds that levels, spells and cutscenes place and switch.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/records.h"

namespace title {

struct ParticleClouds : CommandedEffect {
    Ptr<MeshPanelNode> panel;  // shows the particles of its emitter; owned
    u8 unknown_276[12];
};
static_assert(sizeof(ParticleClouds) == 288);

void particle_clouds_draw(Ptr<ParticleClouds> effect, const Mat4& matrix, bool draw_now);
void particle_clouds_destroy(Ptr<ParticleClouds> effect);

inline constexpr Ptr<u32> particle_clouds_node_type{0x353940};

}  // namespace title
