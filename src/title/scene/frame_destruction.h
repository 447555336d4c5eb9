// Tells a module that keeps frames of others when one of them goes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Called with each frame that is destroyed, while it is still whole; null: nobody wants to know.
inline void (*frame_destruction_listener)(Ptr<SceneFrame> frame) = nullptr;

}  // namespace title
