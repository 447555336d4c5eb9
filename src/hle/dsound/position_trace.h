// Logs where 3-D sounds are placed, for finding sounds that are too loud, too faint or misplaced.
#pragma once

#include "hle/dsound/voice_mixer.h"

namespace hle {

/// Logs a voice's new position when RECOMP_DS3D_TRACE is on, twice a second for each voice at most.
void trace_position(const Voice& voice);

}  // namespace hle
