// Creates an effect from the name of its class.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates an effect of a named class, some names replaced by another; 0 for an unknown class.
inline constexpr Original<Ptr<EffectObject>(Ptr<char> class_name, Ptr<char> object_name)> effect_create_by_class_name{
    0x000E4F10};

}  // namespace title
