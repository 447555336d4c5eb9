// Starts the engine's heap, renderer, sound emitters and draw list in the right order.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/engine_config.h"

namespace title {

inline constexpr Ptr<u32> engine_is_started{0x36EAD8};

/// Starts heap, renderer, sound emitters and draw list, and returns true.
bool engine_startup_run(Ptr<EngineConfig> config);

}  // namespace title
