// Writes vertex programs as the four words of each instruction.
#pragma once

#include <array>

#include "nv2a/vertex_instruction.h"

namespace nv2a {

// Operands made here are not negated and keep their components in order. A test puts them into a
// VertexInstruction, which vertex_instruction_encode packs into words.
constexpr VertexOperand input(u32 index) {
    return {VertexOperand::Kind::input, static_cast<u8>(index), false, {0, 1, 2, 3}};
}
constexpr VertexOperand constant(u32 index) {
    return {VertexOperand::Kind::constant, static_cast<u8>(index), false, {0, 1, 2, 3}};
}
constexpr VertexOperand temporary(u32 index) {
    return {VertexOperand::Kind::temporary, static_cast<u8>(index), false, {0, 1, 2, 3}};
}

/// The inverse of vertex_instruction_decode. All inputs of an instruction are one, and so are all constants.
constexpr std::array<u32, 4> vertex_instruction_encode(const VertexInstruction& i) {
    u32 input = 0, constant = 0;
    for (const VertexOperand& operand : {i.a, i.b, i.c}) {
        // Operands of other kinds add nothing. Different indices would run together, 1 and 2 into
        // 3, so they have to be equal.
        input |= operand.kind == VertexOperand::Kind::input ? operand.index : 0u;
        constant |= operand.kind == VertexOperand::Kind::constant ? operand.index : 0u;
    }
    // Whatever is neither temporary nor input counts as a constant.
    const auto kind = [](const VertexOperand& operand) {
        return operand.kind == VertexOperand::Kind::temporary ? 1u
               : operand.kind == VertexOperand::Kind::input   ? 2u
                                                              : 3u;
    };
    const auto temporary = [](const VertexOperand& operand) {
        return operand.kind == VertexOperand::Kind::temporary ? operand.index : 0u;
    };
    const auto swizzle = [](const VertexOperand& operand) {
        const auto& s = operand.swizzle;
        // Two bits for each component, the first one highest: the order 0, 1, 2, 3 gives 0x1B.
        return u32{s[0]} << 6 | u32{s[1]} << 4 | u32{s[2]} << 2 | s[3];
    };
    // The first word stays zero. The index of a temporary in c is split over two words: 5 puts 1
    // at the bottom of the third and 1 at the top of the fourth. Bit 11 is set when the output
    // does not go to a constant.
    return {0,
            static_cast<u32>(i.scalar) << 25 | static_cast<u32>(i.vector) << 21 | constant << 13 | input << 9 |
                u32{i.a.negate} << 8 | swizzle(i.a),
            temporary(i.a) << 28 | kind(i.a) << 26 | u32{i.b.negate} << 25 | swizzle(i.b) << 17 | temporary(i.b) << 13 |
                kind(i.b) << 11 | u32{i.c.negate} << 10 | swizzle(i.c) << 2 | temporary(i.c) >> 2,
            (temporary(i.c) & 3) << 30 | kind(i.c) << 28 | u32{i.vector_mask} << 24 | u32{i.temporary} << 20 |
                u32{i.scalar_mask} << 16 | u32{i.output_mask} << 12 | (i.to_constant ? 0u : 1u << 11) |
                u32{i.output} << 3 | u32{i.from_scalar} << 2 | u32{i.relative} << 1 | u32{i.is_last}};
}

}  // namespace nv2a
