// Stands in until there is a renderer.
#include "gpu/backend.h"

namespace gpu {

[[gnu::weak]] std::unique_ptr<Backend> CreateBackend() {
    return nullptr;
}

}  // namespace gpu
