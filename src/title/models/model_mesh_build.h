// Turns the geometry of a model file into a drawable mesh and frees it again.
#pragma once

#include "guest/guest.h"

namespace title {

struct DataFileBuffer;
struct DataItemReader;
struct ModelMesh;
struct PartDef;
struct StageList;

/// Builds the mesh of a part; null when it has no triangles, or what cannot be drawn.
Ptr<ModelMesh> model_mesh_build(Ptr<PartDef> part);

/// Takes the geometry of the next part from a compiled model file and builds its mesh, under the same conditions.
Ptr<ModelMesh> model_mesh_take(DataItemReader& items, Ptr<StageList> stages);
Ptr<ModelMesh> model_mesh_read(Ptr<DataFileBuffer> file, Ptr<StageList> stages);

void model_mesh_release(Ptr<ModelMesh> mesh);

}  // namespace title
