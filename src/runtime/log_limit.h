// Keeps a message that could repeat without end from filling the log.
#pragma once

#include <atomic>

#include "guest/types.h"

namespace runtime {

/// static runtime::LogLimit limit(20);
/// if (limit.passes()) { ... }
class LogLimit {
  public:
    explicit LogLimit(u32 lines) : lines_(lines) {}

    bool passes() { return lines_ > 0 && lines_-- > 0; }

  private:
    std::atomic<s32> lines_;
};

}  // namespace runtime
