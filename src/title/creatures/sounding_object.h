// Objects with a sound of their own, which scripts start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Record of such an object. What its values mean to it, only the game's own code knows.
struct SoundingObjectData {
    u32 state;  // 2: started
    u8 unknown_4[44];
    u16 unknown_48;  // 500 at the start
    u8 unknown_50[74];
    Ptr<ObjectSound> sound;
    u32 unknown_128;  // 2 at the start
    b8 unknown_132;
    b8 unknown_133;
};

/// Sets the start values in the object's record and lets its sound be heard from now on.
inline constexpr Original<void(Ptr<ActorRecord> object)> sounding_object_start{0x0009F8B0};

/// Neither this nor its arguments are explained yet.
inline constexpr Original<void()> sounding_object_unused_routine{0x0009FC50};

}  // namespace title
