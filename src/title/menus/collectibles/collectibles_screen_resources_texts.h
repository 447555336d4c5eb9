// The texts of the image that collectibles_screen_resources reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Each: of one of collectibles_sounds; which one is not known.
inline constexpr Ptr<char> page_sound_name_2{0x1FB144};
inline constexpr Ptr<char> page_sound_name_1{0x1FB184};

inline constexpr Ptr<char> first_inventory_name_key{0x201578};      // of inventory entry 1
inline constexpr Ptr<char> first_inventory_picture_name{0x201594};  // of inventory entry 1

/// Each: of one of collectibles_sounds; which one is not known.
inline constexpr Ptr<char> page_sound_name_6{0x2015B8};
inline constexpr Ptr<char> page_sound_name_5{0x2015E0};
inline constexpr Ptr<char> page_sound_name_4{0x201604};
inline constexpr Ptr<char> page_sound_name_3{0x201624};

/// Each: of one of icon_pictures; which one is not known.
inline constexpr Ptr<char> icon_picture_name_6{0x20164C};
inline constexpr Ptr<char> icon_picture_name_5{0x201668};
inline constexpr Ptr<char> icon_picture_name_3{0x201680};
inline constexpr Ptr<char> icon_picture_name_2{0x2016A4};
inline constexpr Ptr<char> icon_picture_name_1{0x2016C0};

inline constexpr Ptr<char> corner_panel_name{0x2016D8};
inline constexpr Ptr<char> cursor_frame_name{0x2016F0};
inline constexpr Ptr<char> slot_frame_name{0x201708};
inline constexpr Ptr<char> first_slot_picture_name{0x201720};      // of slot_pictures[0]
inline constexpr Ptr<char> dimmed_flight_name{0x20174C};           // presumably of dimmed_flight_picture
inline constexpr Ptr<char> fourth_album_picture_name{0x201764};    // presumably of fourth_album_picture
inline constexpr Ptr<char> owned_card_thumbnail_name{0x201778};    // presumably of owned_card_thumbnail
inline constexpr Ptr<char> missing_card_thumbnail_name{0x20178C};  // presumably of missing_card_thumbnail
inline constexpr Ptr<char> unknown_card_picture_name{0x20179C};    // presumably of unknown_card_picture
inline constexpr Ptr<char> map_marker_name{0x2017BC};

}  // namespace title
