// Things in the level that are collected once.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives the borrowed model back and marks the pickup as finished; nothing while it has none.
inline constexpr Original<void(Ptr<PickupObject> pickup)> pickup_object_end{0x0005A9E0};

/// Shows a pooled collect model in the pickup's place and plays it, taken from another pickup when none is free.
inline constexpr Original<void(Ptr<PickupObject> pickup, u32 first_frame, u32 last_frame, f32 rate)>
    pickup_object_borrow_model{0x0005AA50};

/// Ends the pickup and drops its use of the model set, which is freed with its last user.
inline constexpr Original<void(Ptr<PickupObject> pickup)> pickup_object_release{0x0005AD60};

/// Makes a pickup from the loader's template, puts it into behaviour state 19 and returns it.
inline constexpr Original<Ptr<PickupObject>(Ptr<NamedObject> source)> pickup_object_create{0x0005ADC0};

/// Second address of pickup_object_release.
inline constexpr Original<void(Ptr<PickupObject> pickup)> pickup_object_release_entry{0x0005AE40};

/// Makes the pickup wait to be collected.
inline constexpr Original<void(Ptr<PickupObject> pickup)> pickup_object_reset{0x0005AE50};

/// Waits for the end of the collect animation and of the hold time, then makes the pickup vanish.
inline constexpr Original<void(Ptr<PickupObject> pickup)> pickup_object_update{0x0005AE60};

/// Collects a waiting pickup with its animation, sound, event and linked objects; mode 1 first tests its value
/// property.
inline constexpr Original<void(Ptr<PickupObject> pickup, u32 mode)> pickup_object_collect{0x0005AF10};

}  // namespace title
