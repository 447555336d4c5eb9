// Passes render states and textures on to Direct3D only when they have changed.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Passes a render state on to Direct3D only when its value differs from the last one set.
inline constexpr Original<void(u32 value, u8 state), Registers<EDI>> render_state_cache_set{0x00138AA0};

/// Binds a texture to a stage and sets its U and V addressing, each only when it changed.
inline constexpr Original<void(Ptr<void> texture, u8 stage, u8 clamp_flags), Registers<EAX>>
    render_state_cache_bind_texture{0x00138EF0};

}  // namespace title
