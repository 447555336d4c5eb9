// What each operation of a vertex program computes, and how programs are loaded and end.
#include "nv2a/vertex_program.h"

#include <gtest/gtest.h>

#include <bit>
#include <cmath>
#include <limits>
#include <memory>

#include "support/vertex_assembler.h"

namespace nv2a {
namespace {

// Loads short programs word by word, runs them on the processor and compares the outputs with
// results worked out by hand. The fixture owns the program, its inputs and the shaded vertex; a
// test calls begin(), then add() for each instruction, then run(). Constants stay loaded between
// programs, so a loop can set them once and replace just the instructions. The tests go from
// single operations to relative addressing, write masks and programs that have no end.
constexpr f32 infinity = std::numeric_limits<f32>::infinity();
constexpr u32 diffuse = 3;

class VertexProgramTest : public testing::Test {
  protected:
    // Goes through the encoder and the loading call, so instructions arrive as raw words;
    // successive calls fill successive slots.
    void add(const VertexInstruction& instruction) {
        for (const u32 word : vertex_instruction_encode(instruction)) {
            nv2a_vsh_program_word(*program_, word);
        }
    }
    // Sets the load position once; the four words that follow fill x to w, passed as the bits of
    // the floats.
    void set_constant(u32 index, const Register& value) {
        nv2a_vsh_set_constant_load(*program_, index);
        for (const f32 number : value) {
            nv2a_vsh_constant_word(*program_, std::bit_cast<u32>(number));
        }
    }
    // Loads and starts at the same slot, so calling it again overwrites the former program from
    // its first instruction.
    void begin(u32 slot = 0) {
        nv2a_vsh_set_load_slot(*program_, slot);
        nv2a_vsh_set_start_slot(*program_, slot);
    }
    // Returns diffuse because the tests send their main result to output 3; other outputs can be
    // read from vertex_ afterwards.
    Register run() {
        EXPECT_TRUE(nv2a_vsh_run(*program_, inputs_, vertex_));
        return vertex_.diffuse;
    }

    std::unique_ptr<VertexProgram> program_ = std::make_unique<VertexProgram>();
    VertexInputs inputs_{};
    ShadedVertex vertex_{};
};

void expect_near(const Register& got, const Register& expected, const std::string& what) {
    for (u32 i = 0; i < 4; ++i) {
        // Infinities are compared directly, since their difference is not a number. The tolerance
        // is relative, so an expected 0 has to be met exactly.
        if (std::isinf(expected[i])) {
            EXPECT_EQ(got[i], expected[i]) << what << ", component " << i;
        } else {
            EXPECT_NEAR(got[i], expected[i], std::fabs(expected[i]) * 1e-6) << what << ", component " << i;
        }
    }
}

TEST_F(VertexProgramTest, VectorOperations) {
    // The y parts of A and B are equal, which separates slt (0) from sge (1). The sum takes A and
    // C, not B: 1 + 0.5 = 1.5. The dot products share 5 + 4 + 21 = 30; dph adds the -8 of B, dp4
    // adds 4 * -8.
    const Register a{1, -2, 3, 4}, b{5, -2, 7, -8}, c{0.5f, 1, 2, 3};
    const struct {
        VectorOperation operation;
        Register result;
    } cases[] = {
        {VectorOperation::mov, a},
        {VectorOperation::mul, {5, 4, 21, -32}},
        {VectorOperation::add, {1.5f, -1, 5, 7}},
        {VectorOperation::mad, {5.5f, 5, 23, -29}},
        {VectorOperation::dp3, {30, 30, 30, 30}},
        {VectorOperation::dph, {22, 22, 22, 22}},
        {VectorOperation::dp4, {-2, -2, -2, -2}},
        {VectorOperation::dst, {1, 4, 3, -8}},
        {VectorOperation::min, {1, -2, 3, -8}},
        {VectorOperation::max, {5, -2, 7, 4}},
        {VectorOperation::slt, {1, 0, 1, 0}},
        {VectorOperation::sge, {0, 1, 0, 1}},
        {VectorOperation{14}, a},
    };
    inputs_[1] = a;
    set_constant(100, b);
    set_constant(101, c);
    for (const auto& [operation, result] : cases) {
        begin();
        // An instruction has a single constant index for its operands, so the second constant has
        // to reach C through a temporary.
        add({.vector = VectorOperation::mov, .a = constant(101), .temporary = 4, .vector_mask = 15});
        add({.vector = operation,
             .a = input(1),
             .b = constant(100),
             .c = temporary(4),
             .output = diffuse,
             .output_mask = 15,
             .is_last = true});
        expect_near(run(), result, "operation " + std::to_string(static_cast<u32>(operation)));
    }
}

TEST_F(VertexProgramTest, ScalarOperations) {
    // Limits for rcc, which keeps the size of its result between the two: 1 / 0 is held at the
    // largest, and 1 / -1e30 is raised in size to the smallest, keeping its sign.
    const f32 largest = std::bit_cast<f32>(0x5F82'C2DC), smallest = std::bit_cast<f32>(0x1F7F'FFFD);
    const auto all = [](f32 number) { return Register{number, number, number, number}; };
    // For scalar inputs the sign is dropped by rsq, 1 / sqrt(4) = 0.5, and by log, where -8 gives
    // exponent 3 and mantissa 1. For exp, 2.5 splits into 2^2 = 4 and the fraction 0.5. For lit,
    // the third part is y to the power w, 0.5^2 = 0.25, and becomes 0 when x is negative.
    const struct {
        ScalarOperation operation;
        Register c, result;
    } cases[] = {
        {ScalarOperation::mov, {1, 2, 3, 4}, {1, 2, 3, 4}},
        {ScalarOperation::rcp, {4, 0, 0, 0}, all(0.25f)},
        {ScalarOperation::rcp, {-0.0f, 0, 0, 0}, all(infinity)},
        {ScalarOperation::rcc, {0, 0, 0, 0}, all(largest)},
        {ScalarOperation::rcc, {-0.0f, 0, 0, 0}, all(-largest)},
        {ScalarOperation::rcc, {-1e30f, 0, 0, 0}, all(-smallest)},
        {ScalarOperation::rsq, {-4, 0, 0, 0}, all(0.5f)},
        {ScalarOperation::exp, {2.5f, 0, 0, 0}, {4, 0.5f, std::exp2(2.5f), 1}},
        {ScalarOperation::log, {-8, 0, 0, 0}, {3, 1, 3, 1}},
        {ScalarOperation::log, {0, 0, 0, 0}, {-infinity, 1, -infinity, 1}},
        {ScalarOperation::lit, {0.5f, 0.5f, 0, 2}, {1, 0.5f, 0.25f, 1}},
        {ScalarOperation::lit, {-1, 0.5f, 0, 2}, {1, 0, 0, 1}},
    };
    for (const auto& [operation, c, result] : cases) {
        inputs_[2] = c;
        begin();
        add({.scalar = operation,
             .c = input(2),
             .output = diffuse,
             .output_mask = 15,
             .from_scalar = true,
             .is_last = true});
        expect_near(run(), result, "operation " + std::to_string(static_cast<u32>(operation)));
    }
}

TEST_F(VertexProgramTest, AddressesConstantsRelatively) {
    set_constant(0, {9, 9, 9, 9});
    set_constant(3, {3, 3, 3, 3});
    // The address is rounded down, but 2.9995 is near enough to 3 to count as 3. Then -0.5 becomes
    // -1, and 4 - 1 reads constant 3. Sums outside the constants, such as 4 - 8 or 4 + 200, read
    // constant 0, hence the 9.
    const struct {
        f32 address;
        u32 constant;
        f32 result;
    } cases[] = {{2.9995f, 0, 3}, {-0.5f, 4, 3}, {-8, 4, 9}, {200, 4, 9}, {infinity, 4, 9}};
    for (const auto& [address, index, result] : cases) {
        inputs_[0] = {address, 0, 0, 0};
        begin();
        add({.vector = VectorOperation::arl, .a = input(0)});
        add({.vector = VectorOperation::mov,
             .a = constant(index),
             .relative = true,
             .output = diffuse,
             .output_mask = 15,
             .is_last = true});
        EXPECT_EQ(run()[0], result) << address;
    }
}

TEST_F(VertexProgramTest, WritesTemporariesOutputsAndConstants) {
    inputs_[0] = {1, 2, 3, 4};
    begin(130);
    // The highest mask bit is x, so this writes x and y; z of the position keeps its starting
    // value, 0.
    add({.vector = VectorOperation::mov, .a = input(0), .output = 0, .output_mask = 0b1100});
    // Beside a vector operation, the scalar one writes temporary 1; the position can be read as temporary 12.
    add({.vector = VectorOperation::mul,
         .scalar = ScalarOperation::mov,
         .a = input(0),
         .b = input(0),
         .c = temporary(12),
         .temporary = 2,
         .vector_mask = 15,
         .scalar_mask = 15});
    // Temporary 1 is the position and temporary 2 the squares 1, 4, 9, 16. The sums are 2, 6 and
    // 9; w is masked out and stays at 1.
    add({.vector = VectorOperation::add, .a = temporary(1), .c = temporary(2), .output = 3, .output_mask = 0b1110});
    add({.vector = VectorOperation::mov, .a = temporary(2), .output = 7, .output_mask = 15, .to_constant = true});
    add({.vector = VectorOperation::mov, .a = temporary(2), .output = 9, .output_mask = 0b1000, .is_last = true});
    expect_near(run(), {2, 6, 9, 1}, "sum");
    EXPECT_EQ(vertex_.position.y, 2);
    EXPECT_EQ(vertex_.position.z, 0);
    EXPECT_EQ(vertex_.texcoords[0].x, 1);
    EXPECT_EQ(vertex_.texcoords[0].w, 1);
    // Without writes_constants the write to constant 7 is dropped, although the program still
    // runs.
    EXPECT_EQ(program_->constants[7][3], 0);
    program_->writes_constants = true;
    run();
    // The fourth input squared, 4 * 4.
    EXPECT_EQ(program_->constants[7][3], 16);
}

TEST_F(VertexProgramTest, ProgramsWithoutEndDoNotRun) {
    begin(134);
    // Slots 134 and 135 hold instructions without an end flag. The flags are on the third and
    // fourth, which are not stored, so running must fail at the end of memory.
    for (u32 i = 0; i < 4; ++i) {  // the last two lie beyond the chip's memory
        add({.is_last = i > 1});
    }
    EXPECT_FALSE(nv2a_vsh_run(*program_, inputs_, vertex_));
    // A start far outside the memory has to be refused as well.
    nv2a_vsh_set_start_slot(*program_, ~0u);
    EXPECT_FALSE(nv2a_vsh_run(*program_, inputs_, vertex_));
}

}  // namespace
}  // namespace nv2a
