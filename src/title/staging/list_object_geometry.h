// Draws a texture on the surfaces around certain objects, made anew when they move.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes an object's geometry from the surfaces around it.
inline constexpr Original<void(Ptr<ListObject> object)> list_object_geometry_build{0x000E5980};

}  // namespace title
