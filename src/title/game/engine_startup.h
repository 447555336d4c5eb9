// Starts the engine's heap, renderer, sound emitters and draw list in the right order.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/engine_config.h"

namespace title {

/// Starts heap, renderer, sound emitters and draw list, and returns true.
bool engine_startup_run(Ptr<EngineConfig> config);

}  // namespace title
