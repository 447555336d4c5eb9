// Keeps copies of the names of objects that the game creates while it runs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates an empty pool for object names and returns it.
inline constexpr Original<Ptr<NameStringPool>(u32 chunk_size)> name_string_pool_create{0x00152760};

/// Frees a string pool with all names in it.
inline constexpr Original<void(Ptr<NameStringPool> pool)> name_string_pool_destroy{0x00152780};

/// Copies a name into the pool and returns the copy, which stays valid as long as the pool.
inline constexpr Original<Ptr<char>(Ptr<NameStringPool> pool, Ptr<char> name)> name_string_pool_add{0x001527C0};

}  // namespace title
