// The smallest and the largest of some numbers.
#pragma once

#include <algorithm>

#include "guest/types.h"

namespace nv2a {

struct NumberRange {
    f32 low = 0, high = 0;
    bool is_empty = true;

    void add(f32 number) {
        low = is_empty ? number : std::min(low, number);
        high = is_empty ? number : std::max(high, number);
        is_empty = false;
    }
    f32 length() const { return high - low; }
};

}  // namespace nv2a
