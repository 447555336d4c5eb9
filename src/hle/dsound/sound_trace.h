// What the log tells about sound when the environment asks for it.
#pragma once

#include "hle/dsound/voice.h"

namespace hle {

/// Whether RECOMP_DSOUND_TRACE is on: each sound call is logged.
bool trace_on();

/// Logs a voice's new position when RECOMP_DS3D_TRACE is on, twice a second for each voice at most:
/// for finding sounds that are too loud, too faint or misplaced.
void trace_position(const Voice& voice);

}  // namespace hle
