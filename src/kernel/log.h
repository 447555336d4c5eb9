// The kernel's own log, xbox_kernel.log: one line for each call that is worth one.
#pragma once

#include "guest/types.h"

namespace kernel {

enum class LogLevel : u8 { error, warning, information, debug, trace };

/// Begins the file anew. Lines written before this are dropped.
void log_open(const char* path = "xbox_kernel.log");

/// Writes a line when XBOX_LOG_LEVEL (0 to 4, 2 if unset) includes its level.
[[gnu::format(printf, 3, 4)]] void log(LogLevel level, const char* tag, const char* format, ...);

}  // namespace kernel
