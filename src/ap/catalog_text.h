// The catalog that comes with the program.
#pragma once

namespace ap {

/// As JSON. Locations are in the order of their keys, and items in that of their ids.
extern const char* const catalog_text;

}  // namespace ap
