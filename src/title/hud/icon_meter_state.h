// Links a counted value of an object to the timed icon on the screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActorStateData of the icon meter: a value whose changes move the timed icon.
struct IconMeter {
    bool is_running;
    f32 value;       // lowered by others
    f32 last_value;  // of the frame before
    f32 full_value;  // at the start
};
static_assert(sizeof(IconMeter) == 16);

/// Allocates the 16-byte meter record of the object.
inline constexpr Original<void(Ptr<ActorRecord> object)> icon_meter_state_enter{0x00058CC0};

/// Moves the timed icon by the share by which the counted value changed since the last frame.
inline constexpr Original<void(Ptr<ActorRecord> object)> icon_meter_state_update{0x00058CE0};

/// Shows the timed icon and takes the present value as the meter's full value.
inline constexpr Original<void(Ptr<ActorRecord> object)> icon_meter_state_start{0x00058D20};

}  // namespace title
