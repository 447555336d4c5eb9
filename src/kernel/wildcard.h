// Patterns of file names, like "*.sav".
#pragma once

#include <string_view>

namespace kernel {

/// Whether a name fits a pattern, without regard to case: * stands for any characters, ? for one.
bool matches_wildcard(std::string_view name, std::string_view pattern);

}  // namespace kernel
