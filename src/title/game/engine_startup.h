// Starts the engine's heap, renderer, sound emitters and draw list in the right order.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/engine_config.h"

namespace title {

inline constexpr Ptr<u32> engine_is_started{0x36EAD8};

/// Copies the configuration and starts heap, renderer, sound emitters and draw list in order; returns true.
inline constexpr Original<bool(Ptr<EngineConfig> config)> engine_startup_run{0x001774E0};

}  // namespace title
