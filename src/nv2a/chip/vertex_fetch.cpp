// Converts the elements of vertex arrays.
#include "nv2a/chip/vertex_fetch.h"

#include <algorithm>
#include <cstring>

#include "guest/memory.h"
#include "nv2a/combiner_evaluation.h"

namespace nv2a {

namespace {

/// A field of a word as a number with a sign.
constexpr f32 signed_field(u32 word, u32 first_bit, u32 bits) {
    // The left shift drops the bits above the field and puts its sign bit on top; the right shift
    // then copies that sign down. For 11 bits from bit 11, it shifts left by 10 and right by 21,
    // and a field of all ones gives -1.
    return static_cast<f32>(static_cast<s32>(word << (32 - first_bit - bits)) >> (32 - bits));
}

template <class T>
void convert(const u8* element, u32 components, f32 scale, Register& out) {
    for (u32 i = 0; i < components; ++i) {
        T number;
        // Copied byte by byte, because a title may place elements at addresses that do not suit
        // the type.
        std::memcpy(&number, element + i * sizeof(T), sizeof(T));
        out[i] = static_cast<f32>(number) / scale;
    }
}

Register convert(const u8* element, const VertexArray& array) {
    // Components that the array lacks keep these values: two floats give (x, y, 0, 1).
    Register out{0, 0, 0, 1};
    const u32 components = std::min(array.components, 4u);
    u32 word;
    switch (static_cast<ArrayType>(array.type)) {
        case ArrayType::colour:
            std::memcpy(&word, element, sizeof(word));
            // The word has blue in its lowest byte, but the register gets red first: 0xFFFF0000
            // becomes (1, 0, 0, 1).
            return rc_unpack(word);
        case ArrayType::normalised_shorts:
            convert<s16>(element, components, 32767, out);
            break;
        case ArrayType::floats:
            convert<f32>(element, components, 1, out);
            break;
        case ArrayType::bytes:
            convert<u8>(element, components, 255, out);
            break;
        case ArrayType::shorts:
            convert<s16>(element, components, 1, out);
            break;
        case ArrayType::packed:
            std::memcpy(&word, element, sizeof(word));
            return {signed_field(word, 0, 11) / 1023, signed_field(word, 11, 11) / 1023,
                    signed_field(word, 22, 10) / 511, 1};
    }
    return out;
}

}  // namespace

// Must agree with what convert reads for each type, since read checks only this many bytes against
// the memory. Colours and packed words take 4 whatever their number of components.
u32 element_size(u32 type, u32 components) {
    components = std::min(components, 4u);
    switch (static_cast<ArrayType>(type)) {
        case ArrayType::colour:
        case ArrayType::packed:
            return 4;
        case ArrayType::normalised_shorts:
        case ArrayType::shorts:
            return 2 * components;
        case ArrayType::floats:
            return 4 * components;
        case ArrayType::bytes:
            return components;
    }
    return 0;
}

VertexReader::VertexReader(const GraphicsChip& chip) : memory_(chip_memory(0, guest::ram_size)) {
    for (u32 attribute = 0; attribute < attribute_count; ++attribute) {
        const VertexArray array = vertex_array(chip, attribute);
        const u32 size = element_size(array.type, array.components);
        // An array that lacks an address, components, a stride or a known type is left out, so its
        // attribute keeps the value it had.
        if (array.address && array.components && array.stride && size) {
            sources_[count_++] = {attribute, array, size};
        }
    }
}

// Lays the attributes of a vertex one behind the other in the order of their numbers. Three floats
// and a colour lie at 0 and 12, and make a vertex of 16 bytes.
VertexReader::VertexReader(const GraphicsChip& chip, std::span<const u8> vertices, u32& vertex_size)
    : memory_(vertices) {
    vertex_size = 0;
    for (u32 attribute = 0; attribute < attribute_count; ++attribute) {
        VertexArray array = vertex_array(chip, attribute);
        const u32 size = element_size(array.type, array.components);
        if (array.components && size) {
            // Here the address is an offset into `vertices`, not into the console's memory.
            array.address = vertex_size;
            sources_[count_++] = {attribute, array, size};
            // Each attribute begins on a whole word: three shorts are 6 bytes but take up 8.
            vertex_size += (size + 3) / 4 * 4;
        }
    }
    for (u32 i = 0; i < count_; ++i) {
        // The stride is the size of the whole vertex, known only once every attribute has been
        // counted.
        sources_[i].array.stride = vertex_size;
    }
}

u32 VertexReader::arrays() const {
    u32 arrays = 0;
    for (const Source& source : std::span(sources_).first(count_)) {
        arrays |= 1u << source.attribute;
    }
    return arrays;
}

u32 VertexReader::find(u32 attribute, ArrayType type, u32 components) const {
    // Position and specular colour never stand in for another attribute, even where type and
    // components fit.
    constexpr u32 with_own_meaning = 1 << position_attribute | 1 << specular_attribute;
    if (arrays() >> attribute & 1) {
        return attribute;
    }
    for (const Source& source : std::span(sources_).first(count_)) {
        if (source.array.type == static_cast<u32>(type) && source.array.components == components &&
            !(with_own_meaning >> source.attribute & 1)) {
            return source.attribute;
        }
    }
    return attribute;
}

void VertexReader::read(u32 index, VertexInputs& inputs) const {
    for (const Source& source : std::span(sources_).first(count_)) {
        // Worked out in 64 bits, so that a large index times the stride cannot wrap around and
        // land inside the memory again.
        const u64 place = source.array.address + u64{index} * source.array.stride;
        // The whole element has to fit, not just its first byte.
        inputs[source.attribute] = place + source.size <= memory_.size() ? convert(memory_.data() + place, source.array)
                                                                         : Register{0, 0, 0, 1};
    }
}

}  // namespace nv2a
