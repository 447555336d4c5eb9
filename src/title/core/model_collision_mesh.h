// Works out a model's size and the mesh that characters can bump into.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Works out a model's box, centre and radius from all its vertices.
inline constexpr Original<void(Ptr<ModelDef> model)> model_collision_mesh_measure_bounds{0x0016CD60};

/// Joins the parts that can be bumped into to one mesh and returns its collision tree, or 0.
inline constexpr Original<Ptr<CollisionTree>(Ptr<ModelDef> model)> model_collision_mesh_build{0x0016CF70};

}  // namespace title
