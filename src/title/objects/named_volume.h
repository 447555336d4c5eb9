// Gives an object its collision volume by name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives an object the volume of that name from its definition, or else its own bounds; returns the volume found or 0.
Ptr<VolumeDef> named_volume_copy(Ptr<NamedObject> object, Ptr<char> name);

}  // namespace title
