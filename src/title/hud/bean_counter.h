// Shows the bag, the bean count and the kind of a picked-up bean for a few seconds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Copies the 17 kind names into their slots.
inline constexpr Original<void()> bean_counter_load_names{0x00011000};

/// Level set-up of the counter: captions, kind names and bag pictures; nothing is shown yet.
inline constexpr Original<void()> bean_counter_load{0x000111A0};

/// Returns the number of the bag picture, 0 to 11, for the present bean count and bag.
inline constexpr Original<u32()> bean_counter_picture_index{0x00011310};

/// Shows the counter for the present bean count, with a random kind caption when asked.
inline constexpr Original<void(bool pick_kind)> bean_counter_refresh{0x00011390};

/// Releases the bag pictures at level tear-down.
inline constexpr Original<void()> bean_counter_release{0x00011400};

/// Counts the display time down and draws bag, count and caption.
inline constexpr Original<void()> bean_counter_draw{0x00011420};

/// Returns the name of the current kind and picks one first when none is set.
inline constexpr Original<Ptr<char>()> bean_counter_kind_name{0x000116B0};

}  // namespace title
