// Writes small files so that whatever happens meanwhile, each is the old one or the new one.
#pragma once

#include <filesystem>
#include <string_view>

namespace runtime {

/// Puts a file into the place of the one that has this name; false with errno when the old one stays.
bool replace_file(const std::filesystem::path& path, std::string_view content);

}  // namespace runtime
