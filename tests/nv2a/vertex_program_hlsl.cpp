// Runs vertex programs on the card, and expects what the processor computes.
#include "nv2a/vertex_program_hlsl.h"

#include <bit>
#include <cmath>
#include <memory>
#include <random>

#include "nv2a/hlsl_text.h"
#include "platform/graphics/canvas.h"
#include "support/vertex_assembler.h"

namespace nv2a {
namespace {

// Each column of the target shows another value that the program has computed.
constexpr u32 columns = 8;
// The pixel centre of column 2 is at 2.5, which int() cuts to 2, the first texture coordinate. Fog
// fills x alone, and the eighth column is padding. expected_values() must keep this order.
constexpr char show_varyings[] = R"(
float4 main(Varyings input) : SV_Target {
    float4 shown[8] = {input.diffuse, input.specular, input.texcoord0, input.texcoord1, input.texcoord2,
                       input.texcoord3, float4(input.fog, 0.0, 0.0, 0.0), float4(0.0, 0.0, 0.0, 0.0)};
    return shown[int(input.position.x)];
}
)";

// Draws one triangle over a target of 8 x 1 pixels with the translated program as its vertex
// shader, then reads the pixels back as registers. The program must give equal results in all
// three corners, so that interpolation leaves them unchanged.
class VertexProgramHlsl : public Canvas {
  protected:
    std::vector<Register> draw(std::span<const VertexInstruction> instructions, const VertexProgram& program,
                               const VertexInputs& inputs) {
        constexpr u32 arrays = 1;  // only positions differ
        const auto vertex = shader(graphics::Stage::vertex, vertex_program_hlsl(instructions, arrays));
        const auto pixel = shader(graphics::Stage::pixel, join(varyings_hlsl, show_varyings));
        const graphics::VertexElement positions[] = {{graphics::Semantic::texcoord, graphics::VertexFormat::float4}};
        // The target holds 32-bit floats, so that negative values and values above 1 survive until
        // they are read back.
        const auto pipeline = graphics::pipeline_create(device(), {.vertex = vertex.get(),
                                                                   .pixel = pixel.get(),
                                                                   .elements = positions,
                                                                   .colour = graphics::Format::rgba32_float});
        const auto shown = graphics::texture_create(
            device(), {.format = graphics::Format::rgba32_float, .width = columns, .height = 1, .target = true});
        if (!pipeline || !shown) {
            // Adds the generated shader text to the message. The empty result makes the caller's
            // check of the size stop the test.
            ADD_FAILURE() << graphics::last_error().text << vertex_program_hlsl(instructions, arrays);
            return {};
        }
        // In pixels: a triangle 16 wide and 2 high covers the target, since even the farthest
        // centre (7.5, 0.5) gives 7.5 / 16 + 0.5 / 2 = 0.72, below 1. z and w do not vary.
        const Register corners[] = {{0, 0, 50, 2}, {2 * columns, 0, 50, 2}, {0, 2, 50, 2}};
        const graphics::Slice vertices = graphics::scratch(*commands, sizeof(corners));
        std::memcpy(vertices.data, corners, sizeof(corners));
        graphics::set_targets(*commands, {shown.get()});
        graphics::set_pipeline(*commands, *pipeline);
        graphics::set_primitive(*commands, graphics::Primitive::triangles);
        graphics::set_vertices(*commands, 0, vertices.buffer, vertices.offset, sizeof(Register));
        // The other inputs travel with the constants. The scale maps 8 pixels across and 1 down to
        // the 2 units of clip space, with y turned over, and z from 50 to 0.5.
        graphics::set_constants(*commands, graphics::Stage::vertex, 0,
                                ProgramConstants{program.constants, inputs, {2.0f / columns, -2, 1.0f / 100, 0}});
        EXPECT_TRUE(graphics::draw(*commands, 3)) << graphics::last_error().text;
        const std::vector<u8> bytes = graphics::texture_read(*commands, *shown);
        // Eight pixels of 16 bytes give eight registers, one for each column.
        std::vector<Register> values(bytes.size() / sizeof(Register));
        std::memcpy(values.data(), bytes.data(), bytes.size());
        return values;
    }
};

// Puts the processor's results in the order of the columns. The two colours are limited to 0 to 1,
// as they are on the card, while texture coordinates and fog keep their range.
std::vector<Register> expected_values(const ShadedVertex& vertex) {
    const auto limited = [](Register colour) {
        for (f32& part : colour) {
            part = std::clamp(part, 0.0f, 1.0f);
        }
        return colour;
    };
    std::vector<Register> values{limited(vertex.diffuse), limited(vertex.specular)};
    for (const Vec4& texcoord : vertex.texcoords) {
        values.push_back(std::bit_cast<Register>(texcoord));
    }
    values.push_back({vertex.fog.x, 0, 0, 0});
    return values;
}

/// Random programs and what they read.
class RandomPrograms {
  public:
    // Braces evaluate their parts from left to right, so the numbers are drawn in a fixed order.
    Register value() { return {number(), number(), number(), number()}; }

    /// An instruction with one input and one constant for all its operands.
    VertexInstruction instruction() {
        // Leaves out output 0, the position, because a random value there would move the triangle
        // off the target.
        constexpr u8 outputs[] = {3, 4, 5, 9, 10, 11, 12};
        // Temporaries stop at 11, as 12 stands for the position when read.
        VertexInstruction made{
            .vector = static_cast<VectorOperation>(any(16)),
            .scalar = static_cast<ScalarOperation>(any(8)),
            .a = operand(),
            .b = operand(),
            .c = operand(),
            .relative = any(4) == 0,
            .temporary = static_cast<u8>(any(12)),
            .vector_mask = static_cast<u8>(any(16)),
            .scalar_mask = static_cast<u8>(any(16)),
            .output = outputs[any(7)],
            .output_mask = static_cast<u8>(any(16)),
            .from_scalar = any(2) != 0,
        };
        // The encoding has one field for the input index and one for the constant index, so
        // operands of the same kind must agree or the words could not hold them. Here B and C
        // follow A.
        for (VertexOperand* const other : {&made.b, &made.c}) {
            other->index = other->kind == made.a.kind ? made.a.index : other->index;
        }
        // Covers B and C being alike but unlike A: with A a temporary, B constant 7 and C constant
        // 20, the loop changes nothing and C becomes 7.
        made.c.index = made.c.kind == made.b.kind ? made.b.index : made.c.index;
        return made;
    }

  private:
    u32 any(u32 count) { return static_cast<u32>(random_()) % count; }
    // Steps of 0.001 from -2 to 2, small enough that ten instructions seldom leave the range that
    // is compared.
    f32 number() { return static_cast<f32>(any(4001)) / 1000 - 2; }
    VertexOperand operand() {
        VertexOperand result{static_cast<VertexOperand::Kind>(any(3)), 0, any(2) != 0, {}};
        // Not the position, which is another in each corner.
        result.index = static_cast<u8>(1 + any(result.kind == VertexOperand::Kind::constant ? 191 : 11));
        for (u8& component : result.swizzle) {
            component = static_cast<u8>(any(4));
        }
        return result;
    }

    // A fixed seed makes the same programs in each run, so a failing round can be repeated. The
    // numbers come straight from the generator, whose sequence the C++ standard fixes, and not
    // through a library distribution.
    std::mt19937 random_{5};
};

/// Compares what is drawn with what is right, but for numbers that are too large to be exact; returns how many count.
u32 compare(std::span<const Register> drawn, std::span<const Register> expected) {
    u32 compared = 0;
    for (u32 i = 0; i < expected.size(); ++i) {
        for (u32 part = 0; part < 4; ++part) {
            const f32 right = expected[i][part];
            // Infinities and NaN are skipped too, as the two sides may reach them differently. The
            // caller must pass at least as many drawn values as expected ones.
            if (std::isfinite(right) && std::fabs(right) < 1e6f) {
                // The tolerance is 0.001 up to a size of 1 and relative beyond it: 500 may be off
                // by 0.5.
                EXPECT_NEAR(drawn[i][part], right, 1e-3f * std::max(1.0f, std::fabs(right)))
                    << "value " << i << ", part " << part;
                ++compared;
            }
        }
    }
    return compared;
}

TEST_F(VertexProgramHlsl, ComputesWhatTheProcessorDoes) {
    RandomPrograms random;
    u32 compared = 0;
    for (u32 round = 0; round < 30; ++round) {
        SCOPED_TRACE(round);
        const auto program = std::make_unique<VertexProgram>();
        VertexInputs inputs;
        std::ranges::generate(program->constants, [&] { return random.value(); });
        std::ranges::generate(inputs, [&] { return random.value(); });
        // The same z and w as the corners in draw(). x and y differ there, but the random
        // instructions do not read input 0, and the position is not among the compared values.
        inputs[0] = {0, 0, 50, 2};
        std::vector<VertexInstruction> instructions(10);
        std::ranges::generate(instructions, [&] { return random.instruction(); });
        // Places the triangle and carries the end flag, without which the processor would refuse
        // the program.
        instructions.push_back(
            {.vector = VectorOperation::mov, .a = input(0), .output = 0, .output_mask = 15, .is_last = true});
        // The processor gets the encoded words, while draw() translates the same instructions
        // directly.
        for (const VertexInstruction& instruction : instructions) {
            for (const u32 word : vertex_instruction_encode(instruction)) {
                nv2a_vsh_program_word(*program, word);
            }
        }

        ShadedVertex vertex{};
        ASSERT_TRUE(nv2a_vsh_run(*program, inputs, vertex));
        const std::vector<Register> drawn = draw(instructions, *program, inputs);
        // Has to stop the test here, because compare() indexes the drawn values without checking
        // how many there are.
        ASSERT_EQ(drawn.size(), columns);
        compared += compare(drawn, expected_values(vertex));
    }
    // Each round offers at most 7 * 4 = 28 numbers, 840 in 30 rounds. Asking for more than 500
    // keeps the test from passing because nearly everything was skipped.
    EXPECT_GT(compared, 500u);
}

}  // namespace
}  // namespace nv2a
