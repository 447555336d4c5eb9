// The texts of the image that action_hud reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> no_flight_picture_name{0x20E59C};
inline constexpr Ptr<char> action_hud_extra_picture_name{0x20E5B4};
inline constexpr Ptr<char> button_frame_5_name{0x20E5D0};
inline constexpr Ptr<char> button_frame_4_name{0x20E5E8};
inline constexpr Ptr<char> button_frame_3_name{0x20E600};
inline constexpr Ptr<char> button_frame_2_name{0x20E618};
inline constexpr Ptr<char> button_frame_1_name{0x20E630};
inline constexpr Ptr<char> action_45_picture_name{0x20E648};
inline constexpr Ptr<char> action_36_picture_name{0x20E658};
inline constexpr Ptr<char> action_35_picture_name{0x20E668};
inline constexpr Ptr<char> action_34_picture_name{0x20E678};
inline constexpr Ptr<char> flight_picture_name{0x20E680};
inline constexpr Ptr<char> unlock_spell_picture_name{0x20E68C};
inline constexpr Ptr<char> bounce_spell_picture_name{0x20E698};
inline constexpr Ptr<char> action_6_picture_name{0x20E6A4};
inline constexpr Ptr<char> action_hud_panel_3_name{0x20E730};
inline constexpr Ptr<char> action_hud_panel_2_name{0x20E748};
inline constexpr Ptr<char> action_hud_panel_1_name{0x20E75C};

}  // namespace title
