// Cuts the geometry of a list object out of the surfaces around it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes an object's geometry from the surfaces around it.
inline constexpr Original<void(Ptr<ListObject> object)> list_object_geometry_build{0x000E5980};

}  // namespace title
