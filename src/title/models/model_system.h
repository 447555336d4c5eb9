// Starts the model system once, registering its file kinds, grammars and classes, and offers three small services for
// attachments and animations.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// First start-up: registers the model node type, model file kind and model grammar and creates the shared texture
/// transforms; returns the start-up count.
inline constexpr Original<u32(u32 record_count)> model_system_start{0x00170210};

/// Second start-up: registers the pose and attachment classes and the skeleton and animation files, and builds the pose
/// cache.
inline constexpr Original<void(u32 pose_cache_entries)> model_system_start_posing{0x00172A50};

}  // namespace title
