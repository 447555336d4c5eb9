// Keeps flat objects turned to the camera.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<Ptr<SceneFrame>> billboards{held<0x342B38, 100>};

enum class BillboardMode : u8 {
    new_upright = 0,  // not turned yet
    upright = 1,
    new_tilting = 2,
    tilting = 3,  // turns up and down, too
};
inline constexpr Ptr<BillboardMode> billboard_modes{0x342CC8};  // 100 entries

inline constexpr Ptr<s32> billboard_count{0x342D2C};

inline constexpr Ptr<const f32> billboard_pitch_offset{0x21AD28};  // radians

inline constexpr Ptr<char> billboard_part_name{0x209CF8};      // part of that object
inline constexpr Ptr<char> two_axis_billboard_name{0x209D00};  // object whose part turns to the camera up and down too

/// Empties the table of frames that turn to the camera.
void billboard_clear_all();

/// Lets an object, or its named sub-frame, turn to the camera from now on.
void billboard_add(Ptr<NamedObject> object);

/// Turns all listed frames to the camera once per frame. With which side, and how those that also turn up and down
/// combine both angles, only the game's own code knows.
inline constexpr Original<void()> billboard_update_all{0x000DC470};

}  // namespace title
