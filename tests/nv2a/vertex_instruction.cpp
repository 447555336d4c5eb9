// The fields of vertex instructions.
#include "nv2a/vertex_instruction.h"

#include <gtest/gtest.h>

namespace nv2a {
namespace {

// Packs known values into the words of an instruction, decodes them and checks each field. The
// first word is all ones, and none of that may leak into the result. Neighbouring fields hold
// different values, so that a wrong shift shows.
TEST(VertexInstruction, ReadsEveryField) {
    const u32 word1 = 4u << 25 | 13u << 21 | 200u << 13 | 9u << 9 | 1u << 8 | 0x1B;
    const u32 word2 = 11u << 28 | 1u << 26 | 0u << 25 | 0xFFu << 17 | 5u << 13 | 2u << 11 | 1u << 10 | 0x00u << 2 | 2u;
    const u32 word3 = 1u << 30 | 3u << 28 | 15u << 24 | 12u << 20 | 8u << 16 | 3u << 12 | 1u << 11 | 10u << 3 | 7u;
    const VertexInstruction made = vertex_instruction_decode({0xFFFFFFFF, word1, word2, word3});

    const auto expect = [](const VertexOperand& operand, VertexOperand::Kind kind, u32 index, bool negate,
                           std::array<u8, 4> swizzle) {
        EXPECT_EQ(operand.kind, kind);
        EXPECT_EQ(operand.index, index);
        EXPECT_EQ(operand.negate, negate);
        EXPECT_EQ(operand.swizzle, swizzle);
    };
    // The swizzle 0x1B is 00 01 10 11 in bits, with x in the highest pair, so it leaves the order
    // as it is.
    expect(made.a, VertexOperand::Kind::temporary, 11, true, {0, 1, 2, 3});
    // B also carries the temporary number 5, but its kind is input, so the index is 9 from the
    // shared input field.
    expect(made.b, VertexOperand::Kind::input, 9, false, {3, 3, 3, 3});
    expect(made.c, VertexOperand::Kind::constant, 200, true, {0, 0, 0, 0});

    EXPECT_EQ(made.scalar, ScalarOperation::rsq);
    EXPECT_EQ(made.vector, VectorOperation::arl);
    EXPECT_EQ(made.vector_mask, 15);
    EXPECT_EQ(made.temporary, 12);
    EXPECT_EQ(made.scalar_mask, 8);
    EXPECT_EQ(made.output_mask, 3);
    EXPECT_EQ(made.output, 10);
    EXPECT_FALSE(made.to_constant);
    EXPECT_TRUE(made.from_scalar && made.relative && made.is_last);

    // The temporary of C is split over two words.
    EXPECT_EQ(vertex_instruction_decode({0, 0, 2, 1u << 30 | 1u << 28}).c.index, 9);
}

}  // namespace
}  // namespace nv2a
