// Links a counted value of an object to the timed icon on the screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActorStateData of the icon meter: a value whose changes move the timed icon.
struct IconMeter {
    b8 is_running;
    f32 value;       // counted by others; the icon shrinks as it grows
    f32 last_value;  // of the frame before
    f32 full_value;  // at the start
};
static_assert(sizeof(IconMeter) == 16);

/// Gives the object a meter.
void icon_meter_state_enter(Ptr<ActorRecord> object);

/// Moves the timed icon by the share by which the counted value changed since the last frame.
void icon_meter_state_update(Ptr<ActorRecord> object);

/// Shows the timed icon and takes the present value as the meter's full value.
void icon_meter_state_start(Ptr<ActorRecord> object);

}  // namespace title
