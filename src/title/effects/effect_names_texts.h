// The texts of the image that effect_names reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Effect class that is made as replacing_effect_name instead.
inline constexpr Ptr<char> replaced_effect_name_1{0x20A814};

inline constexpr Ptr<char> replaced_effect_name_2{0x20A834};  // likewise, except in level 53
inline constexpr Ptr<char> replacing_effect_name{0x20A83C};
inline constexpr Ptr<char> hidden_effect_class_4{0x20CB30};     // effect class that is made in level 6 only
inline constexpr Ptr<char> effect_class_for_6{0x20CB7C};        // made instead of replaced_effect_class_6
inline constexpr Ptr<char> level_27_hidden_class_15{0x20CB9C};  // effect class that is not made in level 27

/// Effect class that is made in levels 29, 30, 66 and 67 only.
inline constexpr Ptr<char> duel_effect_class_5{0x20CBE0};

inline constexpr Ptr<char> level_27_hidden_class_14{0x20CC58};  // effect class that is not made in level 27

/// Each: effect class that is made in levels 29, 30, 66 and 67 only.
inline constexpr Ptr<char> duel_effect_class_4{0x20CC7C};
inline constexpr Ptr<char> duel_effect_class_1{0x20CC90};

/// Each: effect class that is made as another one: 1 and 2 as replacing_effect_name, 3 and 6 as effect_class_for_3 and
/// _6, 4 and 5 as duel_effect_class_1 and _4.
inline constexpr Ptr<char> replaced_effect_class_5{0x20CCA0};
inline constexpr Ptr<char> replaced_effect_class_2{0x20CCD0};

/// Effect class that is made in levels 29, 30, 66 and 67 only.
inline constexpr Ptr<char> duel_effect_class_2{0x20CCF8};

inline constexpr Ptr<char> hidden_effect_class_3{0x20CD08};  // effect class that is made in level 6 only
inline constexpr Ptr<char> hidden_effect_class_2{0x20CD14};  // effect class that is made in level 6 only

/// Effect class that is made in levels 29, 30, 66 and 67 only.
inline constexpr Ptr<char> duel_effect_class_3{0x20CD3C};

/// Effect class that is not made in levels 7, 8, 10 to 13, 15 to 23, 25, 27, 29 to 31, 66 and 67.
inline constexpr Ptr<char> limited_effect_class_2{0x20CD9C};

inline constexpr Ptr<char> effect_class_for_3{0x20CDC4};  // made instead of replaced_effect_class_3

/// Effect class that is made as another one: 1 and 2 as replacing_effect_name, 3 and 6 as effect_class_for_3 and _6, 4
/// and 5 as duel_effect_class_1 and _4.
inline constexpr Ptr<char> replaced_effect_class_3{0x20CDFC};

inline constexpr Ptr<char> level_27_hidden_class_13{0x20CE38};  // effect class that is not made in level 27
inline constexpr Ptr<char> level_27_hidden_class_12{0x20CE54};  // effect class that is not made in level 27
inline constexpr Ptr<char> level_27_hidden_class_11{0x20CE60};  // effect class that is not made in level 27

/// Effect class that is made as another one: 1 and 2 as replacing_effect_name, 3 and 6 as effect_class_for_3 and _6, 4
/// and 5 as duel_effect_class_1 and _4.
inline constexpr Ptr<char> replaced_effect_class_4{0x20CE70};

inline constexpr Ptr<char> level_27_hidden_class_10{0x20CE7C};  // effect class that is not made in level 27
inline constexpr Ptr<char> hidden_effect_class_1{0x20CE88};     // effect class that is made in level 6 only

/// Effect class that is not made in levels 29, 30, 66 and 67.
inline constexpr Ptr<char> limited_effect_class_5{0x20CEA8};

/// Effect class that is not made in levels 9, 12, 16, 20, 27, 29, 30, 66 and 67.
inline constexpr Ptr<char> limited_effect_class_1{0x20CEB8};

inline constexpr Ptr<char> level_27_hidden_class_9{0x20CEC8};  // effect class that is not made in level 27
inline constexpr Ptr<char> level_27_hidden_class_8{0x20CED8};  // effect class that is not made in level 27

/// Effect class that is not made in levels 9, 12, 27, 29, 30, 66 and 67.
inline constexpr Ptr<char> limited_effect_class_3{0x20CEE8};

/// Each: effect class that is not made in level 27.
inline constexpr Ptr<char> level_27_hidden_class_7{0x20CEF4};
inline constexpr Ptr<char> level_27_hidden_class_6{0x20CF00};
inline constexpr Ptr<char> level_27_hidden_class_5{0x20CF10};
inline constexpr Ptr<char> level_27_hidden_class_4{0x20CF20};
inline constexpr Ptr<char> level_27_hidden_class_3{0x20CF2C};

/// Effect class that is not made in levels 27, 29, 30, 66 and 67.
inline constexpr Ptr<char> limited_effect_class_4{0x20CF34};

inline constexpr Ptr<char> level_27_hidden_class_2{0x20CF4C};  // effect class that is not made in level 27
inline constexpr Ptr<char> level_27_hidden_class_1{0x20CF58};  // effect class that is not made in level 27

/// Effect class that is made as another one: 1 and 2 as replacing_effect_name, 3 and 6 as effect_class_for_3 and _6, 4
/// and 5 as duel_effect_class_1 and _4.
inline constexpr Ptr<char> replaced_effect_class_1{0x20CF64};

/// Each: name of an effect that is not made in levels 29, 30, 66 and 67.
inline constexpr Ptr<char> duel_hidden_effect_19{0x20CF6C};
inline constexpr Ptr<char> duel_hidden_effect_18{0x20CF88};
inline constexpr Ptr<char> duel_hidden_effect_17{0x20CFA8};
inline constexpr Ptr<char> duel_hidden_effect_16{0x20CFC8};
inline constexpr Ptr<char> duel_hidden_effect_15{0x20CFE4};
inline constexpr Ptr<char> duel_hidden_effect_14{0x20CFF8};
inline constexpr Ptr<char> duel_hidden_effect_13{0x20D010};
inline constexpr Ptr<char> duel_hidden_effect_12{0x20D02C};
inline constexpr Ptr<char> duel_hidden_effect_11{0x20D044};
inline constexpr Ptr<char> duel_hidden_effect_10{0x20D05C};
inline constexpr Ptr<char> duel_hidden_effect_9{0x20D078};
inline constexpr Ptr<char> duel_hidden_effect_8{0x20D094};
inline constexpr Ptr<char> duel_hidden_effect_7{0x20D0AC};
inline constexpr Ptr<char> duel_hidden_effect_6{0x20D0C8};
inline constexpr Ptr<char> duel_hidden_effect_5{0x20D0E8};
inline constexpr Ptr<char> duel_hidden_effect_4{0x20D100};
inline constexpr Ptr<char> duel_hidden_effect_3{0x20D118};
inline constexpr Ptr<char> duel_hidden_effect_2{0x20D134};
inline constexpr Ptr<char> duel_hidden_effect_1{0x20D14C};

inline constexpr Ptr<char> level_16_hidden_effect{0x20D168};  // name of an effect that is not made in level 16
inline constexpr Ptr<char> level_9_hidden_effect{0x20D178};   // name of an effect that is not made in level 9

/// Name of an effect that is not made in levels 6, 12 and 20.
inline constexpr Ptr<char> level_12_hidden_effect{0x20D18C};

/// Each: name of an effect that is not made in levels 7, 8, 10, 11, 13, 15, 17, 18, 19, 21, 22, 23, 25 and 31.
inline constexpr Ptr<char> hidden_effect_4{0x20D19C};
inline constexpr Ptr<char> hidden_effect_3{0x20D1BC};
inline constexpr Ptr<char> hidden_effect_2{0x20D1DC};
inline constexpr Ptr<char> hidden_effect_1{0x20D1FC};

/// Of names of effects that are not made in levels 7, 8, 10, 11, 13, 15, 17, 18, 19, 21, 22, 23, 25 and 31; 22
/// characters count.
inline constexpr Ptr<char> hidden_effect_prefix{0x20D22C};

/// Effect class that is made as another one: 1 and 2 as replacing_effect_name, 3 and 6 as effect_class_for_3 and _6, 4
/// and 5 as duel_effect_class_1 and _4.
inline constexpr Ptr<char> replaced_effect_class_6{0x20D244};

}  // namespace title
