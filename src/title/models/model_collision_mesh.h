// Works out a model's size and the mesh that characters can bump into, from its text definition.
#pragma once

#include "guest/guest.h"

namespace title {

struct ModelDef;
struct CollisionTree;

/// Works out the model's box and radius from the vertices of all parts.
void model_collision_mesh_measure_bounds(Ptr<ModelDef> model);

/// Joins the parts that can be bumped into to one mesh and returns its collision tree; null when there are none.
Ptr<CollisionTree> model_collision_mesh_build(Ptr<ModelDef> model);

}  // namespace title
