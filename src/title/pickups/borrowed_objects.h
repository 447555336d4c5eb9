// Takes up to three characters away from their own behaviour for a staged walk through a door and hands them back.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Empties the three entries and the state of the borrowed objects.
inline constexpr Original<void()> borrowed_objects_clear{0x00062ED0};

/// Takes an object away from its own behaviour and prepares its entry; nothing for 0 or an excluded name.
inline constexpr Original<void(u32 index, Ptr<ActorRecord> object)> borrowed_object_take{0x00062EF0};

/// Hands back the objects of the last run and starts the sequence with three new ones.
inline constexpr Original<void(Ptr<ActorRecord> first, Ptr<ActorRecord> second, Ptr<ActorRecord> third)>
    borrowed_objects_start{0x000630F0};

/// Runs the sequence of one borrowed object for one frame.
inline constexpr Original<void(Ptr<BorrowedObjectEntry> entry)> borrowed_object_update{0x00063310};

/// Runs the three entries for one frame and reports the end of the sequence.
inline constexpr Original<void()> borrowed_objects_update{0x00063B90};

}  // namespace title
