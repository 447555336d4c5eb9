// Keeps the list of object kinds in the scene with what draws, measures and destroys each.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Copies a 20-byte node-type descriptor into a free slot and returns the slot index as the type's handle.
inline constexpr Original<u32(const NodeType& descriptor)> node_type_register{0x0016B1E0};

/// Frees a node type's slot for reuse.
inline constexpr Original<void(u32 handle)> node_type_release{0x0016B250};

/// Resets the node types and registers the plain frame type on its first call; counts every call.
inline constexpr Original<void()> node_type_start_module{0x0016B260};

}  // namespace title
