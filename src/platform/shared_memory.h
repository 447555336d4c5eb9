// Memory that other programs of the same user can reach by a name, and nobody else.
#pragma once

#include <cstddef>
#include <string>

namespace platform {

struct SharedMemory {
    std::string path;  // where the others find it
    void* data;        // null: it cannot be shared
};

/// Creates the memory, or opens it when another program has created it before. It outlives both.
SharedMemory share_memory(const std::string& name, std::size_t size);

}  // namespace platform
