// Unpacks leaves: a palette of vertices, then half a byte for each corner that names one of them.
#include "title/collision/collision_tree.h"

#include <algorithm>
#include <atomic>
#include <cstdio>

#include "title/files/resource_loader.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Half a byte can name 16 entries, 0 to 15.
constexpr u32 palette_limit = 16;

/// The bytes of a packed leaf. Behind the end there are zeros.
class PackedBytes {
  public:
    PackedBytes(const u8* begin, u32 size) : next_(begin), end_(begin + size) {}

    // Reading past the end gives 0 and sets a flag that stays set, so a caller can read on and ask
    // once when it is done.
    u8 take() { return is_at_end() ? (overran_ = true, u8{0}) : *next_++; }
    u16 take_vertex() {
        // The high byte comes first in the data. It is taken in a statement of its own because the
        // operands of `|` may be evaluated in either order.
        const u32 high = take();
        return static_cast<u16>(high << 8 | take());
    }
    u32 take_half() {
        // Fetches a byte on every other call and gives its high half first: 0x3A yields 3, then
        // 10.
        is_low_half_ = !is_low_half_;
        if (is_low_half_) {
            byte_ = take();
            return byte_ >> 4;
        }
        return byte_ & 15u;
    }
    bool overran() const { return overran_; }

  private:
    bool is_at_end() const { return next_ == end_; }

    const u8 *next_, *end_;
    u8 byte_ = 0;
    bool is_low_half_ = false;
    bool overran_ = false;
};

/// Unpacks up to eight triangles; returns false when the data ends early or names vertices that it does not list.
bool unpack(const CollisionNode& leaf, u32 data_size, CollisionTriangle* out) {
    // The data is a header byte, the palette and the corners. The header's top bit says that the
    // palette is stored as steps, and its low six bits give the palette's size.
    PackedBytes bytes(leaf.packed_triangles.get(), data_size);
    const u32 header = bytes.take();
    const bool has_steps = header & 0x80;
    // Cut to what the array holds; a larger size is still reported as unsound further down.
    const u32 palette_size = std::min(header & 0x3F, palette_limit);
    // Zeros, so that a corner naming an entry beyond the palette's size reads vertex 0 and nothing
    // undefined.
    u16 palette[palette_limit]{};
    // With steps, the first vertex is present even when the size is 0.
    if (has_steps || palette_size) {
        palette[0] = bytes.take_vertex();
    }
    for (u32 i = 1; i < palette_size; ++i) {
        // A step is stored as one less than the gap to the previous vertex: after 100, a byte of 4
        // gives 105. Without steps each vertex takes two bytes.
        palette[i] = has_steps ? static_cast<u16>(palette[i - 1] + bytes.take() + 1) : bytes.take_vertex();
    }
    // Unsound data does not end the unpacking. The output is filled as far as it goes, and the
    // result tells whether to use it.
    bool is_sound = (header & 0x3F) <= palette_limit && leaf.triangle_count() <= packed_triangle_limit;
    for (u32 i = 0; i < std::min(leaf.triangle_count(), packed_triangle_limit); ++i) {
        for (u16& vertex : out[i].vertices) {
            const u32 entry = bytes.take_half();
            is_sound &= entry < palette_size;
            vertex = palette[entry];
        }
        // One surface serves the whole leaf; it lies in the upper 16 bits of the leaf's word.
        out[i].surface = static_cast<u16>(leaf.leaf >> 16);
    }
    return is_sound && !bytes.overran();
}

}  // namespace

// The span points either to the leaf's own list or into the buffer, so the buffer must live as
// long as the span is used.
std::span<const CollisionTriangle> collision_tree_triangles(const CollisionNode& leaf,
                                                            CollisionTriangle (&buffer)[packed_triangle_limit]) {
    if (!leaf.is_packed() || leaf.triangle_count() == 0) {
        return items(leaf.triangles, leaf.triangle_count());
    }
    // A node does not hold the size of its data, so this allows the most that a sound leaf can
    // take: 1 + 32 + 12 = 45 bytes. The verdict of `unpack` is dropped here;
    // `collision_tree_mend_leaf` is what checks it against the real size.
    constexpr u32 longest = 1 + 2 * palette_limit + packed_triangle_limit * 3 / 2;
    unpack(leaf, longest, buffer);
    return std::span(buffer).first(std::min(leaf.triangle_count(), packed_triangle_limit));
}

// Callers must look at the returned pointer, not at the buffer, which stays untouched for a leaf
// that is not packed. The buffer needs room for eight triangles.
GUEST_FUNCTION(sub_00173590, collision_tree_get_triangles);
Ptr<CollisionTriangle> collision_tree_get_triangles(Ptr<CollisionNode> leaf, Ptr<CollisionTriangle> buffer) {
    if (!leaf->is_packed()) {
        return leaf->triangles;
    }
    collision_tree_triangles(*leaf, *buffer.as<CollisionTriangle[packed_triangle_limit]>());
    return buffer;
}

bool collision_tree_mend_leaf(CollisionNode& leaf, u32 data_size, u32 vertex_count) {
    const auto is_open = [&](const CollisionTriangle& triangle) {
        return std::ranges::max(triangle.vertices) >= vertex_count;
    };
    const u32 count = leaf.triangle_count();
    if (count == 0) {
        return true;
    }
    if (leaf.is_packed()) {
        CollisionTriangle triangles[packed_triangle_limit];
        // `unpack` must come first: it fails for more than eight triangles, which keeps `triangles
        // + count` within the array.
        return unpack(leaf, data_size, triangles) && std::none_of(triangles, triangles + count, is_open);
    }
    // Counts whole triangles that the data covers: 20 bytes hold two of 8 bytes, whatever the leaf
    // claims.
    const u32 present = std::min<u32>(count, data_size / sizeof(CollisionTriangle));
    // Moves the triangles to keep to the front of the leaf's own list, in their old order. What is
    // left behind them is the number dropped.
    const u32 open = static_cast<u32>(std::ranges::remove_if(items(leaf.triangles, present), is_open).size());
    if (open || present < count) {
        std::fprintf(stderr, "[MODEL] %s: a leaf of the collision tree has %u of its %u triangles\n",
                     resource_name_being_read().c_str(), present - open, count);
        // A count of 0 would turn the leaf into a node with children, so an emptied leaf gets the
        // flag alone.
        leaf.leaf = present > open ? present - open : CollisionNode::packed_flag;
    }
    return true;
}

CollisionMemoryScope::CollisionMemoryScope() : bytes_before_(heap_bytes_in_use()) {}

// The difference is unsigned and wraps when memory was freed, and adding it still lowers the
// total: from 100 bytes to 60, it adds 2^32 - 40.
CollisionMemoryScope::~CollisionMemoryScope() {
    // Models load on several threads.
    std::atomic_ref(*collision_memory) += heap_bytes_in_use() - bytes_before_;
}

}  // namespace title
