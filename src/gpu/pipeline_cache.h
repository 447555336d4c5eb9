// The driver's compiled pipelines on disk, and the opening and closing of all caches.
//
// The file is named after the program, with "_pipelines.bin" behind it. It holds the driver's own data, which only the
// same card and driver can use, and behind that its hash (u64), since not every driver notices damage.
#pragma once

#include <chrono>
#include <filesystem>

#include "gpu/cache_file.h"
#include "platform/graphics/graphics.h"

namespace gpu::cache {

/// Opens the shaders, the pipeline list and the device's pipelines. When the program ends, they are saved.
void open_caches(graphics::Device& device, const std::filesystem::path& folder = cache_folder());

/// Ends all building and saves; comes before the device's end.
void close_caches();

using Clock = std::chrono::steady_clock;

/// Once a frame. Saves in the background when ten seconds have passed without a new pipeline.
void save_when_idle(Clock::time_point now = Clock::now());

}  // namespace gpu::cache

namespace gpu {

/// Writes the file if the driver has compiled pipelines since it was written.
void save_pipeline_cache();

}  // namespace gpu
