// Messages that would come again and again.
#pragma once

#include <string>

namespace title {

/// Writes a line to the log, unless it was written before.
void log_once(const std::string& line);

}  // namespace title
