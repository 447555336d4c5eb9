// Keeps flat objects turned to the camera.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<SceneFrame>> billboards{0x342B38};  // 100 entries

/// 100 entries; 0 and 1: upright, 2 and 3: also up and down; 0 and 2 are not set up yet.
inline constexpr Ptr<u8> billboard_modes{0x342CC8};

inline constexpr Ptr<s32> billboard_count{0x342D2C};

inline constexpr Ptr<const f32> billboard_pitch_offset{0x21AD28};  // radians

inline constexpr Ptr<char> billboard_part_name{0x209CF8};      // part of that object
inline constexpr Ptr<char> two_axis_billboard_name{0x209D00};  // object whose part turns to the camera up and down too

/// Empties the table of frames that turn to the camera.
inline constexpr Original<void()> billboard_clear_all{0x000DC3F0};

/// Lets an object, or its named sub-frame, turn to the camera from now on.
inline constexpr Original<void(Ptr<NamedObject> object)> billboard_add{0x000DC400};

/// Turns all listed frames to the camera once per frame.
inline constexpr Original<void()> billboard_update_all{0x000DC470};

}  // namespace title
