// Marks the edge of the screen that some televisions do not show, for developers.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> safe_area_is_on{0x34FA38};  // nothing in the title sets it

// Where the shown part of the screen ends
inline constexpr Ptr<const f32> safe_area_right{0x20B014};
inline constexpr Ptr<const f32> safe_area_bottom{0x20B018};

inline constexpr Ptr<char> safe_area_text{0x20B000};

/// Marks the edge of the screen, which some televisions do not show.
void safe_area_draw();

}  // namespace title
