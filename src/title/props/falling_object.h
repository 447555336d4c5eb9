// An object that falls when the ground below it is gone.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the record of an object that can fall and remembers its placement.
inline constexpr Original<void(Ptr<ActorRecord> object)> falling_object_create{0x000C5470};

/// Moves a falling object down for one frame, straight or turning, until it lies on the ground.
inline constexpr Original<void(Ptr<ActorRecord> object)> falling_object_update{0x000C54F0};

/// Tells whether a segment meets anything but the object itself and gives the contact point.
inline constexpr Original<bool(Ptr<ActorRecord> object, const Vec3& from, const Vec3& to, Vec3& contact)>
    falling_object_probe{0x000C5930};

/// Lets an object at rest fall when the ground below it is far enough down; true when it falls.
inline constexpr Original<bool(Ptr<ActorRecord> object)> falling_object_start{0x000C5AC0};

}  // namespace title
