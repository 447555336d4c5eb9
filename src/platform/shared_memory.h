// Memory that other programs of the same user can reach by a name, and nobody else.
#pragma once

#include <cstddef>
#include <string>

namespace platform {

struct SharedMemory {
    std::string path;  // where the others find it
    void* data;        // null: others than the user could reach it, another program has offered it already, or no room
};

/// Offers memory until the program ends. Who looks for it may have created it before; it outlives both.
SharedMemory offer_memory(const std::string& name, std::size_t size);

}  // namespace platform
