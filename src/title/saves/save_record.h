// Lays down what a saved game holds and copies it between the running game and a slot.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Replaces the running game's record by a slot image and applies its options.
inline constexpr Original<void(Ptr<SaveRecord> slot)> save_record_load{0x00024320};

/// Stamps the running game's record with time, date and options and copies it into a slot image.
inline constexpr Original<void(Ptr<SaveRecord> slot)> save_record_snapshot{0x000243E0};

}  // namespace title
