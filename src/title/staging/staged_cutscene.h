// Shows, hides, lights and starts things at the right moment of each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the events of the current cutscene that its clock has passed: shows, hides, starts, stops and lights named
/// objects.
inline constexpr Original<void()> staged_cutscene_update{0x000E2590};

}  // namespace title
