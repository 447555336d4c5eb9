// Shows the bag, the bean count and the kind of a picked-up bean for a few seconds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Fills in the names of the 17 kinds of beans.
void bean_counter_load_names();

/// Loads pictures and captions, at the start of a level. Nothing shows yet.
void bean_counter_load();

/// Returns the number of the bag picture, 0 to 11, for the present bean count and bag.
u32 bean_counter_picture_index();

/// Shows the counter for the present bean count, with a random kind caption when asked.
void bean_counter_refresh(bool pick_kind = false);

inline void bean_counter_refresh_with_new_kind() {
    bean_counter_refresh(true);
}

/// Releases the bag pictures at level tear-down.
void bean_counter_release();

/// Counts the display time down and draws bag, count and caption.
void bean_counter_draw();

/// Returns the name of the current kind and picks one first when none is set.
Ptr<char> bean_counter_kind_name();

inline constexpr Array<Ptr<ResourceRecord>, 12> bean_bag_pictures{0x31F2C0};
inline constexpr Ptr<Ptr<ResourceRecord>> shown_bean_bag_picture{0x31F2F0};  // null while the counter is hidden

/// The counter shows while it is above 0 and fades below 1.
inline constexpr Ptr<f32> bean_counter_time{0x31F2F4};

/// Of the bean picked up last, 1 to 17; 0: none.
inline constexpr Ptr<u32> bean_kind{0x31F2F8};

inline constexpr Ptr<char> bean_names{0x31F340};  // 544 entries; 17 names of 32 bytes

/// The small bag from empty to full, then the big one.
inline constexpr Array<const Ptr<char>, 12> bean_bag_picture_names{0x210F60};

}  // namespace title
