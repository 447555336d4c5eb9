// Switches the lights and shadows of named things for each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Restarts the lights of the table's objects when a cutscene starts.
inline constexpr Original<void()> cutscene_light_table_start{0x000CE390};

/// Starts or releases the lights and shadows of the table's objects for the current cutscene.
inline constexpr Original<void(bool on)> cutscene_light_table_switch{0x000CE680};

}  // namespace title
