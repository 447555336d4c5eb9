// Makes scene nodes that show the particles of one emitter.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates a panel with a stopped emitter of a kind, which is the panel's handler. Its particles add to what lies
/// behind them, or cover it by their alpha. Null when there is no memory.
Ptr<MeshPanelNode> particle_panel_create(Ptr<char> name, Ptr<char> kind, Ptr<char> texture, u32 particle_count,
                                         bool adds);

/// Destroys a panel with its emitter; both may be missing.
void particle_panel_destroy(Ptr<MeshPanelNode> panel);

/// The emitter of a panel; null without one.
Ptr<ParticleEmitter> particle_panel_emitter(Ptr<MeshPanelNode> panel);

}  // namespace title
