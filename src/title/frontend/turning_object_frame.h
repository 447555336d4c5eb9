// Scene frames that make level objects bob and turn.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates the 240-byte scene frame of a bobbing or turning level object, not yet active.
inline constexpr Original<Ptr<SceneFrame>(Ptr<char> name)> turning_object_frame_create{0x00031A80};

/// Node-type callback that moves the bobbing phase of the frame's object on by the time passed and has the object
/// turned.
inline constexpr Original<void(Ptr<SceneFrame> frame)> turning_object_frame_update{0x00031AB0};

/// Registers the node type of these frames at its first call and counts every call.
inline constexpr Original<void()> turning_object_frame_register{0x00031BA0};

}  // namespace title
