// Reads the value of a property, or of an event's parameter, as what its type means by it.
#pragma once

#include <bit>

#include "title/script/property_value.h"

namespace title {

/// Can be null.
inline Ptr<char> value_text(const PropertyValue& value) {
    return Ptr<char>{value.words[0]};
}

inline f32 value_number(const PropertyValue& value) {
    return std::bit_cast<f32>(value.words[0]);
}

}  // namespace title
