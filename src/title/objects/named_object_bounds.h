// Measures the box and the volume of a level object from its models.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Widens a box by the models of a frame tree, as seen from the reference matrix.
void named_object_grow_bounds(Ptr<SceneFrame> frame, Vec3& minimum, Vec3& maximum, const Mat4& reference);

/// Works out an object's box from its models, and its volume from the box unless the definition has one.
void named_object_measure(Ptr<NamedObject> object);

/// Keeps the lights of a mask from all visible models of a frame tree.
void named_object_set_light_mask(Ptr<SceneFrame> frame, u32 mask);

}  // namespace title
