// Finds files of the host by names without regard to case, below a folder that no path may leave.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "kernel/status.h"

namespace kernel {

/// Where a path leads on the host.
struct HostPlace {
    std::string path;
    bool exists = false;
    bool is_folder = false;
};

/// Follows names separated by \ or / from a root folder. The last one may be missing, for files to be created.
/// Names that the console does not allow, and links that leave the root, are refused.
u32 find_in_root(const std::string& root, std::string_view path, std::size_t longest_name, HostPlace& place);

/// The names in a folder as the title sees them, sorted without regard to case. Empty when it cannot be read.
std::vector<std::string> names_in_folder(const std::string& folder);

/// The host's name of a title's name: UTF-8 instead of one byte for each character.
std::string to_host_name(std::string_view title_name);

/// A name, or a whole path, without differences of case.
std::string fold_case(std::string_view name);

}  // namespace kernel
