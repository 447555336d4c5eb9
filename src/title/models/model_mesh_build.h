// Turns the geometry of a model file into a drawable mesh and frees it again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds a drawable mesh with vertex buffer, indices, skin and morph data; returns 0 without vertices or indices.
inline constexpr Original<Ptr<ModelMesh>(Ptr<PartDef> part)> model_mesh_build{0x0018EFC0};

/// Reads a mesh's source data from a compiled model file and builds the mesh from it.
inline constexpr Original<Ptr<ModelMesh>(Ptr<DataFileBuffer> reader, Ptr<StageList> stages)> model_mesh_read{
    0x0018F7D0};

/// Frees a mesh with everything it owns; 0 does nothing.
inline constexpr Original<void(Ptr<ModelMesh> mesh)> model_mesh_release{0x0018F8B0};

}  // namespace title
