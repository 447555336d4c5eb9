// Compiled shaders on disk, so that each is compiled only once on a machine.
//
// The program appends what it compiles to shaders.bin. base_shaders.bin, which may come with the program, serves the
// shaders that are missing there. Both hold "KDSH", the version 1, and then entries: key (u64), hash of the source
// text (u64), size in bytes (u32), the low half of the code's hash (u32), the code.
#pragma once

#include <filesystem>
#include <span>
#include <vector>

#include "guest/types.h"

namespace gpu::cache {

/// Before all else. Opening again closes what was open.
void open_shaders(const std::filesystem::path& folder);
void close_shaders();

/// The SPIR-V that was once compiled for this key from a text with this hash; empty when there is none. Shaders added
/// in this run are only found in the next.
std::vector<u32> find_shader(u64 key, u64 source_hash, bool* from_base = nullptr);

void add_shader(u64 key, u64 source_hash, std::span<const u32> code);

}  // namespace gpu::cache
