// The point of a frame about which parts of a level turn and swing.
#pragma once

#include "guest/guest.h"
#include "title/scene/scene_frame.h"

namespace title {

/// In the frame's own space; models keep it in the words that frames have to spare.
inline Vec3 scene_frame_pivot(Ptr<SceneFrame> frame) {
    Vec3 pivot;
    std::memcpy(&pivot, frame->extra, sizeof(pivot));
    return pivot;
}

}  // namespace title
