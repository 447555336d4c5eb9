// What the log tells about sound when the environment asks for it.
#pragma once

namespace hle {

/// Whether RECOMP_DSOUND_TRACE is on: each sound call is logged.
bool trace_on();

}  // namespace hle
