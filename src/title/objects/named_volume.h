// Gives an object its collision volume by name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives an object the volume of that name from its definition, or else its own bounds; returns the volume found or 0.
inline constexpr Original<Ptr<VolumeDef>(Ptr<NamedObject> object, Ptr<char> name)> named_volume_copy{0x000DC370};

}  // namespace title
