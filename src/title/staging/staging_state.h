// Opens and closes the staging of a cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Opens a staged cutscene; the first one clears all marks of the scene.
inline constexpr Original<void()> staging_state_open{0x000E2330};

/// Closes one level of cutscene staging and, with the last one, releases the lights and effects that the staging
/// created.
inline constexpr Original<void()> staging_state_close{0x000E2460};

}  // namespace title
