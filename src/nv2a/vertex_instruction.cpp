// Takes the fields of a vertex instruction out of its four words; the first word holds none.
#include "nv2a/vertex_instruction.h"

namespace nv2a {

// Cuts the four words into bit fields and returns them as a plain record. A small helper extracts
// each field, and a second one builds the three operands from their kind, temporary number, sign
// and swizzle. Nothing is checked against the number of registers, so whoever runs the instruction
// must do that.
VertexInstruction vertex_instruction_decode(const std::array<u32, 4>& words) {
    const auto bits = [&words](u32 word, u32 first, u32 count) { return words[word] >> first & ((1u << count) - 1); };
    const u32 input = bits(1, 9, 4), constant = bits(1, 13, 8);

    // All three operands share one input index and one constant index.
    const auto operand = [&](u32 kind, u32 temporary, u32 negate, u32 swizzle) {
        // Constant is the starting point, so kinds 0 and 3 both end up as constants.
        VertexOperand result{VertexOperand::Kind::constant, static_cast<u8>(constant), negate != 0, {}};
        if (kind == 1) {
            result.kind = VertexOperand::Kind::temporary;
            result.index = static_cast<u8>(temporary);
        } else if (kind == 2) {
            result.kind = VertexOperand::Kind::input;
            result.index = static_cast<u8>(input);
        }
        for (u32 i = 0; i < 4; ++i) {
            // The choice for x sits in the top two bits: 0x1B is 00 01 10 11 and reads x, y, z, w
            // in order.
            result.swizzle[i] = swizzle >> (6 - 2 * i) & 3;
        }
        return result;
    };

    // The temporary number of C straddles two words: its upper two bits end word 2 and its lower
    // two begin word 3.
    return {
        .vector = static_cast<VectorOperation>(bits(1, 21, 4)),
        .scalar = static_cast<ScalarOperation>(bits(1, 25, 3)),
        .a = operand(bits(2, 26, 2), bits(2, 28, 4), bits(1, 8, 1), bits(1, 0, 8)),
        .b = operand(bits(2, 11, 2), bits(2, 13, 4), bits(2, 25, 1), bits(2, 17, 8)),
        .c = operand(bits(3, 28, 2), bits(2, 0, 2) << 2 | bits(3, 30, 2), bits(2, 10, 1), bits(2, 2, 8)),
        .relative = bits(3, 1, 1) != 0,
        .temporary = static_cast<u8>(bits(3, 20, 4)),
        .vector_mask = static_cast<u8>(bits(3, 24, 4)),
        .scalar_mask = static_cast<u8>(bits(3, 16, 4)),
        .output = static_cast<u8>(bits(3, 3, 8)),
        .output_mask = static_cast<u8>(bits(3, 12, 4)),
        .to_constant = bits(3, 11, 1) == 0,
        .from_scalar = bits(3, 2, 1) != 0,
        .is_last = bits(3, 0, 1) != 0,
    };
}

}  // namespace nv2a
