// Memory of the card, given out in pieces of large blocks, and the buffers in it.
#include <algorithm>

#include "platform/graphics/vulkan.h"

namespace graphics {

namespace {

// Cuts card memory out of large VkDeviceMemory blocks and builds buffers on the pieces.
// memory_allocate looks for a hole in a block of the right type and kind, makes a new block when
// there is none, and moves on to another memory type when that fails; memory_free returns a piece
// to the holes of its block and may give the whole block back. Both hold device.memory_lock while
// they work, and the block helpers rely on that. A buffer joins a Vulkan handle to one such piece.
constexpr VkDeviceSize block_size = 64 << 20;
constexpr VkDeviceSize own_block_size = 16 << 20;  // from here on a request gets a block of its own

u32 memory_type_find(const Device& device, u32 allowed, MemoryUse use);
MemoryBlock* block_create(Device& device, VkDeviceSize size, u32 type, bool images);
bool block_take(MemoryBlock& block, const VkMemoryRequirements& needs, Allocation& result);
void block_trim(Device& device, MemoryBlock& block);

}  // namespace

bool memory_allocate(Device& device, const VkMemoryRequirements& needs, MemoryUse use, bool image, Allocation& result) {
    std::lock_guard guard(device.memory_lock);
    u32 allowed = needs.memoryTypeBits;
    // A full memory is no reason to fail while another one will do.
    while (allowed) {
        u32 type = memory_type_find(device, allowed, use);
        if (type == VK_MAX_MEMORY_TYPES) {
            break;
        }
        bool own = needs.size >= own_block_size;
        for (auto& block : device.blocks) {
            // Buffers and images never share a block, so bufferImageGranularity cannot matter
            // between them. block_take stands last because it already changes the block when it
            // succeeds.
            if (!own && block->type == type && block->images == image && block_take(*block, needs, result)) {
                return true;
            }
        }
        MemoryBlock* block = block_create(device, own ? needs.size : block_size, type, image);
        // Where 64 MiB cannot be had, a request for 1 MiB may still get a block of just 1 MiB.
        // Such a block is not kept as a spare by block_trim, since its size differs from
        // block_size.
        if (!block && !own) {
            block = block_create(device, needs.size, type, image);
        }
        if (block) {
            // A new block is one hole from offset 0, which suits any alignment, and it is at least
            // as large as the request, so this take finds room.
            return block_take(*block, needs, result);
        }
        // Strikes out the type that failed, so the next turn picks the next best one: allowed
        // 0b0110 becomes 0b0100 after type 1. Every turn clears a bit, which ends the loop.
        allowed &= ~(1u << type);
    }
    return fail(Failure::out_of_memory, "the graphics card has no memory left");
}

void memory_free(Device& device, Allocation& allocation) {
    // An allocation that was never filled, or was freed before, has no block and is left alone.
    if (!allocation.block) {
        return;
    }
    std::lock_guard guard(device.memory_lock);
    auto& holes = allocation.block->holes;
    // The holes are sorted by offset, so only the two neighbours can touch the new one. With holes
    // 0+256 and 768+256, freeing 512 bytes at 256 first joins the next hole to give 256+768, then
    // the previous one to give 0+1024. Without the joining, block_is_empty would not recognise a
    // free block.
    auto hole = holes.emplace(allocation.offset, allocation.size).first;
    auto next = std::next(hole);
    if (next != holes.end() && hole->first + hole->second == next->first) {
        hole->second += next->second;
        holes.erase(next);
    }
    if (hole != holes.begin()) {
        auto previous = std::prev(hole);
        if (previous->first + previous->second == hole->first) {
            previous->second += hole->second;
            holes.erase(hole);
            hole = previous;
        }
    }
    block_trim(device, *allocation.block);
    // block_trim may have destroyed the block, so the pointer to it must not stay behind. Clearing
    // it also makes a second call do nothing.
    allocation = {};
}

// ---- Buffers ----

Owned<Buffer> buffer_create(Device& device, u32 size, BufferUse use) {
    if (size == 0) {
        fail(Failure::invalid, "a buffer of 0 bytes");
        return nullptr;
    }
    return buffer_create(device, size, use == BufferUse::readback ? MemoryUse::readback : MemoryUse::card);
}

// The size must not be 0 here, as Vulkan forbids it; the overload above checks that for its
// callers.
Owned<Buffer> buffer_create(Device& device, u32 size, MemoryUse use) {
    Owned<Buffer> buffer(new Buffer{&device, {}, size, {}});
    VkBufferCreateInfo create{VK_STRUCTURE_TYPE_BUFFER_CREATE_INFO};
    create.size = size;
    create.usage = VK_BUFFER_USAGE_TRANSFER_SRC_BIT | VK_BUFFER_USAGE_TRANSFER_DST_BIT |
                   VK_BUFFER_USAGE_VERTEX_BUFFER_BIT | VK_BUFFER_USAGE_INDEX_BUFFER_BIT |
                   VK_BUFFER_USAGE_UNIFORM_BUFFER_BIT;
    if (!check(vkCreateBuffer(device.handle, &create, nullptr, &buffer->handle), "making a buffer")) {
        return nullptr;
    }
    VkMemoryRequirements needs;
    vkGetBufferMemoryRequirements(device.handle, buffer->handle, &needs);
    if (!memory_allocate(device, needs, use, false, buffer->memory) ||
        !check(vkBindBufferMemory(device.handle, buffer->handle, buffer->memory.block->memory, buffer->memory.offset),
               "making a buffer")) {
        return nullptr;
    }
    return buffer;
}

void Release::operator()(Buffer* buffer) const {
    // The handle goes before its memory, because a freed piece can be handed out again at once. A
    // buffer that got no memory passes through as well, since memory_free returns on an empty
    // allocation.
    release_later(*buffer->device, [buffer] {
        vkDestroyBuffer(buffer->device->handle, buffer->handle, nullptr);
        memory_free(*buffer->device, buffer->memory);
        delete buffer;
    });
}

u32 buffer_size(const Buffer& buffer) {
    return buffer.size;
}

// Null when the memory's block is not mapped, which depends on the type that was found and not
// just on the use that was asked for.
const u8* buffer_data(const Buffer& buffer) {
    return buffer.memory.data;
}

namespace {

/// The first allowed type with the most of the properties that the use would like; VK_MAX_MEMORY_TYPES for none.
u32 memory_type_find(const Device& device, u32 allowed, MemoryUse use) {
    // Coherent memory is demanded along with visible memory, so that mapped data needs no flush or
    // invalidate calls.
    constexpr VkMemoryPropertyFlags reachable =
        VK_MEMORY_PROPERTY_HOST_VISIBLE_BIT | VK_MEMORY_PROPERTY_HOST_COHERENT_BIT;
    VkMemoryPropertyFlags needed = use == MemoryUse::card ? 0 : reachable;
    VkMemoryPropertyFlags liked =
        use == MemoryUse::readback ? VK_MEMORY_PROPERTY_HOST_CACHED_BIT : VK_MEMORY_PROPERTY_DEVICE_LOCAL_BIT;
    constexpr VkDeviceSize small_heap = 512 << 20;  // a window of the card's memory that others need too
    // Slow, and only for devices that were opened for it.
    constexpr VkMemoryPropertyFlags forbidden =
        VK_MEMORY_PROPERTY_DEVICE_COHERENT_BIT_AMD | VK_MEMORY_PROPERTY_DEVICE_UNCACHED_BIT_AMD;

    u32 best = VK_MAX_MEMORY_TYPES;
    for (u32 type = 0; type < device.memory_types.memoryTypeCount; type++) {
        VkMemoryPropertyFlags flags = device.memory_types.memoryTypes[type].propertyFlags;
        VkDeviceSize heap = device.memory_types.memoryHeaps[device.memory_types.memoryTypes[type].heapIndex].size;
        if (!(allowed & (1u << type)) || (flags & needed) != needed || flags & forbidden) {
            continue;
        }
        // For uploads, card memory wins at once only if its heap is larger than 512 MiB. With a
        // 256 MiB heap the type is merely a candidate for best, and an earlier plain host-visible
        // type stays ahead of it.
        if ((flags & liked) && (use != MemoryUse::upload || heap > small_heap)) {
            return type;
        }
        if (best == VK_MAX_MEMORY_TYPES) {
            best = type;
        }
    }
    return best;
}

MemoryBlock* block_create(Device& device, VkDeviceSize size, u32 type, bool images) {
    VkMemoryAllocateInfo allocate{VK_STRUCTURE_TYPE_MEMORY_ALLOCATE_INFO};
    allocate.allocationSize = size;
    allocate.memoryTypeIndex = type;
    VkDeviceMemory memory;
    // Fails without a message, as memory_allocate still has a smaller block or another type to
    // try.
    if (vkAllocateMemory(device.handle, &allocate, nullptr, &memory) != VK_SUCCESS) {
        return nullptr;
    }
    void* data = nullptr;
    // Mapped once for the life of the block, because Vulkan does not allow mapping the same memory
    // twice and the pieces share this pointer. Freeing the memory unmaps it.
    if (device.memory_types.memoryTypes[type].propertyFlags & VK_MEMORY_PROPERTY_HOST_VISIBLE_BIT && !images) {
        vkMapMemory(device.handle, memory, 0, VK_WHOLE_SIZE, 0, &data);
    }
    // Allocations point at their block, so each one is held by its own pointer and keeps its
    // address while the list grows.
    device.blocks.push_back(
        std::make_unique<MemoryBlock>(MemoryBlock{memory, size, type, images, static_cast<u8*>(data), {{0, size}}}));
    return device.blocks.back().get();
}

bool block_take(MemoryBlock& block, const VkMemoryRequirements& needs, Allocation& result) {
    for (auto hole = block.holes.begin(); hole != block.holes.end(); ++hole) {
        // A copy, not a reference: start and size are still needed after the hole is erased.
        auto [start, size] = *hole;
        // Rounds the start up to the alignment. A hole at 100 of 1000 bytes, asked for 300 at
        // alignment 256, gives offset 256 and end 556; the holes left are 100+156 and 556+544. The
        // padding stays a hole, so it can be joined again later.
        VkDeviceSize offset = (start + needs.alignment - 1) / needs.alignment * needs.alignment;
        VkDeviceSize end = offset + needs.size;
        if (end > start + size) {
            continue;
        }
        block.holes.erase(hole);
        if (offset > start) {
            block.holes[start] = offset - start;
        }
        if (end < start + size) {
            block.holes[end] = start + size - end;
        }
        result = {&block, offset, needs.size, block.data ? block.data + offset : nullptr};
        return true;
    }
    return false;
}

// Relies on memory_free joining neighbours: a free block has exactly one hole, as large as itself.
// A block that is fully taken has no hole at all, hence the first test.
bool block_is_empty(const MemoryBlock& block) {
    return !block.holes.empty() && block.holes.begin()->second == block.size;
}

/// Gives an empty block back, but keeps one of each kind for what comes next.
void block_trim(Device& device, MemoryBlock& block) {
    if (!block_is_empty(block)) {
        return;
    }
    bool spare = std::ranges::any_of(device.blocks, [&](auto& other) {
        return other.get() != &block && other->type == block.type && other->images == block.images &&
               block_is_empty(*other);
    });
    // Keeping one empty block avoids allocating and freeing over and over when a single piece
    // comes and goes. Blocks of other sizes go back at once.
    if (!spare && block.size == block_size) {
        return;
    }
    vkFreeMemory(device.handle, block.memory, nullptr);
    // This destroys the block, so the reference is dead from here on.
    std::erase_if(device.blocks, [&](auto& other) { return other.get() == &block; });
}

}  // namespace

}  // namespace graphics
