// The hash under which shaders and pipelines are kept, also in files: it never changes.
#pragma once

#include <type_traits>

#include "guest/types.h"

namespace gpu {

/// Fast enough to notice changed textures by.
u64 hash_of(const void* data, u64 length, u64 seed);

/// Of a record without unused bytes.
template <class T>
requires std::has_unique_object_representations_v<T> u64 hash_of(const T& record, u64 seed = 0) {
    return hash_of(&record, sizeof(T), seed);
}

}  // namespace gpu
