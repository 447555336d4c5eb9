// Reads the attributes of vertices from the arrays in which the title keeps them.
#pragma once

#include "nv2a/chip/draw_settings.h"

namespace nv2a {

/// How an array holds its numbers.
enum class ArrayType : u32 {
    colour = 0,             // one word A8R8G8B8
    normalised_shorts = 1,  // -1 to 1
    floats = 2,
    bytes = 4,  // 0 to 1
    shorts = 5,
    packed = 6,  // one word with 11, 11 and 10 bits, -1 to 1
};

/// Bytes of one element; 0 for types that do not exist.
u32 element_size(u32 type, u32 components);

/// The arrays of a draw. What has no array keeps the latest value that the title has set by itself; an element outside
/// of the memory is (0, 0, 0, 1).
class VertexReader {
  public:
    /// For arrays in the console's memory.
    explicit VertexReader(const GraphicsChip& chip);
    /// For vertices that stand in the commands. `vertex_size` gets the bytes of one.
    VertexReader(const GraphicsChip& chip, std::span<const u8> vertices, u32& vertex_size);

    /// A bit for each attribute that has an array.
    u32 arrays() const;
    /// This attribute where it has an array or no other one will do: the first of the same kind stands in for it.
    u32 find(u32 attribute, ArrayType type, u32 components) const;
    void read(u32 index, VertexInputs& inputs) const;

  private:
    struct Source {
        u32 attribute;
        VertexArray array;
        u32 size;  // bytes of one element
    };
    std::span<const u8> memory_;
    std::array<Source, attribute_count> sources_;
    u32 count_ = 0;
};

}  // namespace nv2a
