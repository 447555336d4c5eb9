// Bends a mesh to its skeleton and facial shapes and draws it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Allocates the scratch buffers and the skinning palette that all mesh draws share and clears the pose work record.
inline constexpr Original<void()> model_mesh_init{0x0018EF70};

/// Deforms the mesh by morph weights and skinning palette when it has them, and draws it.
inline constexpr Original<void(Ptr<ModelMesh> mesh, u32 unused)> model_mesh_draw{0x0018FA80};

}  // namespace title
