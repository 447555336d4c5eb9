// Names lie back to back in chunks, which live as long as their pool.
#include "title/system/name_string_pool.h"

#include <algorithm>
#include <cstring>

#include "title/system/heap.h"
#include "title/system/list_records.h"

namespace title {

/// Adds a chunk that takes at least a text of this size, or returns null when memory is short.
static Ptr<NameStringChunk> add_chunk(Ptr<NameStringPool> pool, u32 size) {
    const Ptr<NameStringChunk> chunk = heap_new<NameStringChunk>();
    const Ptr<char> names = heap_new<char>(std::max(pool->chunk_size, size));
    if (!chunk || !names) {
        heap_free(names);
        heap_free(chunk);
        return nullptr;
    }
    chunk->names = names;
    list_node_insert(pool->chunks, chunk->link, chunk);
    return chunk;
}

/// The newest chunk that a text of this size does not fill to its end.
static Ptr<NameStringChunk> find_chunk(Ptr<NameStringPool> pool, u32 size) {
    for (const Ptr<NameStringChunk> chunk : records<NameStringChunk>(pool->chunks)) {
        if (chunk->used_size + size < pool->chunk_size) {
            return chunk;
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_001527C0, name_string_pool_add);
Ptr<char> name_string_pool_add(Ptr<NameStringPool> pool, Ptr<char> name) {
    const u32 size = static_cast<u32>(std::strlen(name.get())) + 1;
    const Ptr<NameStringChunk> with_space = find_chunk(pool, size);
    const Ptr<NameStringChunk> chunk = with_space ? with_space : add_chunk(pool, size);
    if (!chunk) {
        return nullptr;
    }
    const Ptr<char> copy = chunk->names + chunk->used_size;
    std::memcpy(copy.get(), name.get(), size);
    chunk->used_size += size;
    return copy;
}

GUEST_FUNCTION(sub_00152760, name_string_pool_create);
Ptr<NameStringPool> name_string_pool_create(u32 chunk_size) {
    const Ptr<NameStringPool> pool = heap_new<NameStringPool>();
    if (pool) {
        pool->chunk_size = chunk_size;
    }
    return pool;
}

GUEST_FUNCTION(sub_00152780, name_string_pool_destroy);
void name_string_pool_destroy(Ptr<NameStringPool> pool) {
    if (!pool) {
        return;
    }
    while (const Ptr<ListNode> node = pool->chunks.first) {
        list_node_unlink(*node);
        const auto chunk = node->owner.as<NameStringChunk>();
        heap_free(chunk->names);
        heap_free(chunk);
    }
    heap_free(pool);
}

}  // namespace title
