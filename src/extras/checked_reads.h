// Looks at records that may have gone, or that other threads are changing.
#pragma once

#include <algorithm>
#include <string>

#include "guest/guest.h"
#include "guest/memory.h"

namespace extras {

/// The record, or null when none can lie there.
template <class T>
Ptr<T> checked(Ptr<T> record) {
    return record && guest::memory_is_mapped(record.address, sizeof(T)) ? record : nullptr;
}

/// As much of a text as there is, "?" without one.
inline std::string checked_text(Ptr<const char> text, u32 limit = 32) {
    const guest::Region* const region = text ? guest::memory_region(text.address) : nullptr;
    if (!region) {
        return "?";
    }
    const u32 left = region->size - (text.address - region->address);
    const char* const begin = text.get();
    return {begin, std::find(begin, begin + std::min(left, limit), '\0')};
}

/// The name of an object.
template <class Object>
std::string checked_name(Ptr<Object> object, u32 limit = 32) {
    return checked(object) ? checked_text(object->name, limit) : "?";
}

}  // namespace extras
