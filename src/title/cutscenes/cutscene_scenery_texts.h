// The texts of the image that cutscene_scenery reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Each: effect shown instead of the worn frames.
inline constexpr Ptr<char> worn_effect_8_name{0x1FACE0};
inline constexpr Ptr<char> worn_effect_7_name{0x1FACF4};
inline constexpr Ptr<char> worn_effect_6_name{0x1FAD08};
inline constexpr Ptr<char> worn_effect_5_name{0x1FAD1C};
inline constexpr Ptr<char> worn_effect_4_name{0x1FAD30};
inline constexpr Ptr<char> worn_effect_3_name{0x1FAD48};
inline constexpr Ptr<char> worn_effect_2_name{0x1FAD5C};
inline constexpr Ptr<char> worn_effect_1_name{0x1FAD70};

inline constexpr Ptr<char> worn_frame_1_name{0x1FADA0};     // frame of an actor that is drawn only in cutscenes
inline constexpr Ptr<char> numbered_name_format{0x1FC89C};  // base name and number
inline constexpr Ptr<char> worn_frame_5_name{0x208A78};     // frame of an actor that is drawn only in cutscenes
inline constexpr Ptr<char> worn_frame_4_name{0x208A80};     // frame of an actor that is drawn only in cutscenes
inline constexpr Ptr<char> worn_frame_3_name{0x208A88};     // frame of an actor that is drawn only in cutscenes
inline constexpr Ptr<char> worn_frame_2_name{0x208A94};     // frame of an actor that is drawn only in cutscenes

/// Seven characters; actor of cutscene 27 without worn frames.
inline constexpr Ptr<char> first_bare_actor_name{0x208AB0};

inline constexpr Ptr<char> numbered_part_format{0x208ABC};  // base name and number

}  // namespace title
