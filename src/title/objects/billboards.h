// Keeps flat objects turned to the camera.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

enum class BillboardMode : u8 {
    new_upright = 0,  // not turned yet
    upright = 1,
    new_tilting = 2,
    tilting = 3,  // turns up and down, too
};

/// Empties the table of frames that turn to the camera.
void billboard_clear_all();

/// Lets an object, or its named sub-frame, turn to the camera from now on.
void billboard_add(Ptr<NamedObject> object);

/// Turns all listed frames to the camera once per frame. With which side, and how those that also turn up and down
/// combine both angles, only the game's own code knows.
inline constexpr Original<void()> billboard_update_all{0x000DC470};

inline constexpr Ptr<s32> billboard_count{0x342D2C};

}  // namespace title
