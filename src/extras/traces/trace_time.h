// The time in the lines of traces.
#pragma once

#include <chrono>

#include "guest/types.h"

namespace extras {

/// Seconds since the machine was started.
inline f64 trace_time() {
    return std::chrono::duration<f64>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace extras
