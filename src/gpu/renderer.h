// The renderer behind gpu::Backend, for who wants to choose its device.
#pragma once

#include "gpu/backend.h"

namespace gpu {

/// As create_backend, which takes the default options.
std::unique_ptr<Backend> create_renderer(const graphics::DeviceOptions& options);

}  // namespace gpu
