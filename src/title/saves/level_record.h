// Remembers the state of every level that the player leaves.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Puts the saved values and part flags of a record back into an object.
inline constexpr Original<void(Ptr<LevelRecord> record, Ptr<NamedObject> object)> level_record_restore{0x00024580};

/// Writes an object's saved values and part flags into a record.
inline constexpr Original<void(Ptr<LevelRecord> record, Ptr<NamedObject> object)> level_record_store{0x00024840};

/// Stores the state of the level that is being left and the completion figure; only levels 6 to 31.
inline constexpr Original<void()> level_record_store_current{0x00024960};

}  // namespace title
