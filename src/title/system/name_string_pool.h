// Keeps copies of the names of objects that the game creates while it runs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Memory of a NameStringPool in which names lie back to back.
struct NameStringChunk {
    ListNode link;    // in the pool; its payload is the chunk itself
    u32 used_size;    // bytes
    Ptr<char> names;  // chunk_size bytes of the title heap; each name ends with its 0
};
static_assert(sizeof(NameStringChunk) == 20);

/// Memory chunks that hold the names of objects made at run time.
struct NameStringPool {
    u32 chunk_size;   // bytes; 2048 for the objects of a level, 256 for the collectibles screen
    ListHead chunks;  // newest first
    u8 unknown_8[8];
};
static_assert(sizeof(NameStringPool) == 16);

/// Creates an empty pool for object names and returns it.
Ptr<NameStringPool> name_string_pool_create(u32 chunk_size);

/// Frees a string pool with all names in it.
void name_string_pool_destroy(Ptr<NameStringPool> pool);

/// Copies a name into the pool and returns the copy, which stays valid as long as the pool.
Ptr<char> name_string_pool_add(Ptr<NameStringPool> pool, Ptr<char> name);

inline constexpr Ptr<Ptr<NameStringPool>> level_names_pool{0x356530};  // texts of the level's objects

}  // namespace title
