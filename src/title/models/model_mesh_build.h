// Turns the geometry of a model file into a drawable mesh and frees it again.
#pragma once

#include "guest/guest.h"

namespace title {

struct DataFileBuffer;
struct DataItemReader;
struct ModelMesh;
struct PartDef;
struct PartMesh;
struct StageList;

/// Leaves out triangles with corners that the file does not describe. In a strip, the corner before takes their place.
void model_mesh_mend_corners(PartMesh& mesh);

/// Builds the mesh of a part; null when it has no triangles, or what cannot be drawn.
Ptr<ModelMesh> model_mesh_build(Ptr<PartDef> part);

/// Takes the geometry of the next part from a compiled model file and builds its mesh, under the same conditions.
Ptr<ModelMesh> model_mesh_take(DataItemReader& items, Ptr<StageList> stages);
Ptr<ModelMesh> model_mesh_read(Ptr<DataFileBuffer> file, Ptr<StageList> stages);

void model_mesh_release(Ptr<ModelMesh> mesh);

}  // namespace title
