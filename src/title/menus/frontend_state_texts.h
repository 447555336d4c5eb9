// The texts of the image that frontend_state reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> logo_format{0x1FB508};         // file of logo_picture; takes an entry of logo_names
inline constexpr Ptr<char> frontend_text_name{0x1FB524};  // of the font and the string table; at most three characters
inline constexpr Ptr<char> second_slider_name{0x1FB8D8};
inline constexpr Ptr<char> first_slider_name{0x1FB8F8};
inline constexpr Ptr<char> right_arrow_name{0x1FB91C};
inline constexpr Ptr<char> left_arrow_name{0x1FB938};

/// Each: button that steps through the gallery; one of three, by platform.
inline constexpr Ptr<char> right_button_name_3{0x1FB954};
inline constexpr Ptr<char> left_button_name_3{0x1FB97C};
inline constexpr Ptr<char> right_button_name_2{0x1FB9A4};
inline constexpr Ptr<char> left_button_name_2{0x1FB9C8};
inline constexpr Ptr<char> right_button_name_1{0x1FB9EC};
inline constexpr Ptr<char> left_button_name_1{0x1FBA04};

/// Of the buttons that turn pages, for platform_text_choose.
inline constexpr Ptr<char> left_button_names[] = {left_button_name_1, left_button_name_2, left_button_name_3};
inline constexpr Ptr<char> right_button_names[] = {right_button_name_1, right_button_name_2, right_button_name_3};

inline constexpr Ptr<char> buttons_name_3{0x1FBA1C};  // buttons of a pad; by platform
inline constexpr Ptr<char> undrawn_name{0x1FBA88};
inline constexpr Ptr<char> backdrop_name{0x1FBA9C};
inline constexpr Ptr<char> language_picture_name_12{0x1FBABC};
inline constexpr Ptr<char> language_picture_name_11{0x1FBADC};
inline constexpr Ptr<char> language_picture_name_10{0x1FBAF8};
inline constexpr Ptr<char> language_picture_name_9{0x1FBB18};
inline constexpr Ptr<char> language_picture_name_8{0x1FBB38};
inline constexpr Ptr<char> language_picture_name_7{0x1FBB58};
inline constexpr Ptr<char> language_picture_name_6{0x1FBB78};
inline constexpr Ptr<char> language_picture_name_5{0x1FBB94};
inline constexpr Ptr<char> language_picture_name_4{0x1FBBB4};
inline constexpr Ptr<char> language_picture_name_3{0x1FBBD0};
inline constexpr Ptr<char> language_picture_name_2{0x1FBBF0};
inline constexpr Ptr<char> language_picture_name_0{0x1FBC10};
inline constexpr Ptr<char> language_picture_name_1{0x1FBC30};   // also language 16
inline constexpr Ptr<char> language_picture_name_13{0x1FBC50};  // also languages 14 and 15
inline constexpr Ptr<char> page_10_movie{0x1FBD34};
inline constexpr Ptr<char> menu_movie{0x1FBE00};  // runs behind the main menu

}  // namespace title
