// Values of named properties and of script arguments.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Value of a named property, and value area of a script argument.
struct PropertyValue {
    u32 words[4];  // by the property's type: a float, the address of a text, four words or three floats
};
static_assert(sizeof(PropertyValue) == 16);

}  // namespace title
