// Reads the switch once.
#include "hle/dsound/sound_trace.h"

#include "platform/switches.h"

namespace hle {

bool trace_on() {
    static const bool is_on = platform::is_switched_on("RECOMP_DSOUND_TRACE");
    return is_on;
}

}  // namespace hle
