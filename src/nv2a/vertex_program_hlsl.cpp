// Each instruction becomes a block that reads all its operands before it writes anything.
#include "nv2a/vertex_program_hlsl.h"

#include "nv2a/hlsl_text.h"

namespace nv2a {
namespace {

// Turns a decoded vertex program into the text of an HLSL vertex shader by joining strings.
// vertex_program_hlsl puts fixed helper functions first, then an entry point that declares all
// registers, one braced block for each instruction, and an ending that makes the outputs out of
// the registers. The blocks, the result tables and the write helpers agree on the local names a,
// b, c, vec and scalar, so a change to one of these needs the others to follow. fog_constants is
// the counterpart on the CPU: it fills the four numbers that fog_of in the shader text switches
// on.
constexpr u32 position_register = 12;  // this temporary is the position

// The comparisons in smaller and larger are written out because their order decides what a NaN
// gives: each comparison with it is false, so b is taken. constant() sends an index outside 0 to
// 191 to constant 0; a negative one turns into a huge unsigned number and fails the same test.
// limited_reciprocal takes the sign from the bits of x, so that -0.0 gives the negative limit. In
// fog_of, part == part is false only for NaN, which then counts as 1.0.
constexpr std::string_view beginning = R"(
cbuffer ProgramConstants : register(b0) {
    float4 constants[192];
    float4 attributes[16];
    float4 surface;
    float4 fog;  // kind, bias, scale, whether the sign is lost
};

float4 constant(int index) {
    return constants[uint(index) < 192 ? index : 0];
}
float4 smaller(float4 a, float4 b) {
    return float4(a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y, a.z < b.z ? a.z : b.z, a.w < b.w ? a.w : b.w);
}
float4 larger(float4 a, float4 b) {
    return float4(b.x <= a.x ? a.x : b.x, b.y <= a.y ? a.y : b.y, b.z <= a.z ? a.z : b.z, b.w <= a.w ? a.w : b.w);
}
float4 reciprocal(float x) {
    return x == 0.0 ? asfloat(0x7F800000) : 1.0 / x;
}
float4 limited_reciprocal(float x) {
    float size = clamp(1.0 / abs(x), asfloat(0x1F7FFFFD), asfloat(0x5F82C2DC));
    return asfloat(asuint(size) | (asuint(x) & 0x80000000));
}
float4 power_of_two(float x) {
    return float4(exp2(floor(x)), x - floor(x), exp2(x), 1.0);
}
float4 logarithm(float x) {
    float infinity = asfloat(0x7F800000), exponent = floor(log2(abs(x)));
    return x == 0.0 ? float4(-infinity, 1.0, -infinity, 1.0)
                    : float4(exponent, abs(x) / exp2(exponent), log2(abs(x)), 1.0);
}
float4 light(float4 c) {
    float power = clamp(c.w, -127.99609, 127.99609);
    float shine = c.y > 0.0 ? pow(c.y, power) : power == 0.0 ? 1.0 : power < 0.0 ? asfloat(0x7F800000) : 0.0;
    return float4(1.0, max(c.x, 0.0), c.x > 0.0 ? shine : 0.0, 1.0);
}
float fog_of(float distance) {
    if (fog.x == 0.0) {
        return distance;
    }
    float way = fog.z * distance;
    float part = fog.x == 1.0 ? 1.0 : fog.x == 2.0 ? exp2(16.0 * way) + fog.y - 1.5
                 : fog.x == 3.0 ? exp2(-32.0 * way * way) + fog.y - 1.5 : way + fog.y - 1.0;
    part = fog.w != 0.0 ? abs(part) : part;
    return part == part ? saturate(part) : 1.0;
}

struct VertexOutput {
    Varyings varyings;
    [[vk::builtin("PointSize")]] float point_size : PSIZE;
};
)";

// Turns pixels into clip space. With a width of 640, surface.x is 2 / 640, so x = 320 gives 0 and
// x = 640 gives 1; y = 0 gives 1, the upper edge. The multiplication by r12.w cancels the division
// by w that the rasterizer does afterwards, while w itself still serves perspective interpolation.
constexpr std::string_view ending = R"(
    VertexOutput result;
    result.varyings.position =
        float4(r12.x * surface.x - 1.0, r12.y * surface.y + 1.0, r12.z * surface.z, 1.0) * r12.w;
    result.varyings.diffuse = saturate(o3);
    result.varyings.specular = saturate(o4);
    result.varyings.texcoord0 = o9;
    result.varyings.texcoord1 = o10;
    result.varyings.texcoord2 = o11;
    result.varyings.texcoord3 = o12;
    result.varyings.fog = fog_of(o5.x);
    result.point_size = 1.0;
    return result;
}
)";

// In the order of the operations.
constexpr const char* vector_results[] = {"",
                                          "a",
                                          "a * b",
                                          "a + c",
                                          "a * b + c",
                                          "dot(a.xyz, b.xyz)",
                                          "dot(a.xyz, b.xyz) + b.w",
                                          "dot(a, b)",
                                          "float4(1.0, a.y * b.y, a.z, b.w)",
                                          "smaller(a, b)",
                                          "larger(a, b)",
                                          "float4(a.x < b.x, a.y < b.y, a.z < b.z, a.w < b.w)",
                                          "float4(b.x <= a.x, b.y <= a.y, b.z <= a.z, b.w <= a.w)",
                                          "a",
                                          "a",
                                          "a"};
// Indexed by the number of the scalar operation. These read operand c alone, and most give a
// single float, which the assignment to the float4 scalar repeats in all four components, so that
// any write mask finds its value.
constexpr const char* scalar_results[] = {"",
                                          "c",
                                          "reciprocal(c.x)",
                                          "limited_reciprocal(c.x)",
                                          "1.0 / sqrt(abs(c.x))",
                                          "power_of_two(c.x)",
                                          "logarithm(c.x)",
                                          "light(c)"};

// Gives text such as "-v3.xyzw" or "constant(a0 + 58).xxxx". Only r0 to r12 are declared in the
// shader, so a read of temporary 13 or above becomes r0 to keep the text compilable. is_relative
// matters for constants only.
std::string operand(const VertexOperand& source, bool is_relative) {
    std::string text = source.negate ? "-" : "";
    switch (source.kind) {
        case VertexOperand::Kind::temporary:
            text += numbered("r#", source.index <= position_register ? source.index : 0);
            break;
        case VertexOperand::Kind::input:
            text += numbered("v#", source.index);
            break;
        case VertexOperand::Kind::constant:
            text += numbered(is_relative ? "constant(a0 + #)" : "constant(#)", source.index);
            break;
    }
    text += '.';
    for (const u8 component : source.swizzle) {
        text += "xyzw"[component];
    }
    return text;
}

// The highest of the four mask bits is x: mask 10 is binary 1010 and gives "r2.xz = vec.xz;". With
// mask 0 there must be no text at all, since a lone "." does not compile.
std::string write(const std::string& target, const char* value, u32 mask) {
    std::string components = ".";
    for (u32 i = 0; i < 4; ++i) {
        if (mask & 8 >> i) {
            components += "xyzw"[i];
        }
    }
    return mask ? join("        ", target, components, " = ", value, components, ";\n") : "";
}

// A write to a temporary above r12 is dropped, whereas operand() reads such a register as r0.
std::string write_temporary(u32 index, const char* value, u32 mask) {
    return index <= position_register ? write(numbered("r#", index), value, mask) : "";
}

// Output 0 has no variable of its own: it is r12, which later instructions can read back as a
// temporary. Outputs from 13 on are not declared and are dropped, like writes to constants.
std::string write_output(const VertexInstruction& instruction) {
    constexpr u32 output_count = 13;
    if (instruction.to_constant || instruction.output >= output_count) {
        return "";
    }
    const std::string target = instruction.output ? numbered("o#", instruction.output) : "r12";
    return write(target, instruction.from_scalar ? "scalar" : "vec", instruction.output_mask);
}

// One instruction can hold a vector and a scalar operation side by side. Both have to see the
// registers as they were before it, so the operands are copied to a, b and c and the results wait
// in vec and scalar until both are computed. The braces let each block declare these names anew.
std::string block(const VertexInstruction& instruction) {
    const bool has_vector = instruction.vector != VectorOperation::nop;
    const bool has_scalar = instruction.scalar != ScalarOperation::nop;
    const auto read = [&](const VertexOperand& source) { return operand(source, instruction.relative); };
    std::string text = join("    {\n        float4 a = ", read(instruction.a), ", b = ", read(instruction.b),
                            ", c = ", read(instruction.c), ";\n        float4 vec = 0.0, scalar = 0.0;\n");
    if (has_vector) {
        text += join("        vec = ", vector_results[static_cast<u32>(instruction.vector)], ";\n");
    }
    if (has_scalar) {
        text += join("        scalar = ", scalar_results[static_cast<u32>(instruction.scalar)], ";\n");
    }
    // This operation sets only a0 and no temporary. The small addition lifts values just below a
    // whole number: 2.9995 gives 3, where floor alone gives 2. The clamp keeps the conversion to
    // int in range.
    if (instruction.vector == VectorOperation::arl) {
        text += "        a0 = int(floor(clamp(a.x + 0.001, -16777216.0, 16777216.0)));\n";
    } else if (has_vector) {
        text += write_temporary(instruction.temporary, "vec", instruction.vector_mask);
    }
    // Beside a vector operation, arl included, the scalar result goes to r1 whatever the
    // instruction names. It is written second, so it wins where both halves write the same
    // component of r1.
    if (has_scalar) {
        text += write_temporary(has_vector ? 1 : instruction.temporary, "scalar", instruction.scalar_mask);
    }
    return text + write_output(instruction) + "    }\n";
}

}  // namespace

// Kind starts at 1 because fog_of takes 0 for "hand on the distance". Without fog the kind is 1,
// which leaves the vertex untouched with a part of 1.0. Mode 0x803, for example, gives kind 3 with
// the sign lost; a mode not listed here counts as linear.
Vec4 fog_constants(const Fog& fog) {
    enum { none = 1, exponential, exponential_squared, linear };
    const u32 mode = fog.mode;
    const u32 kind = !fog.is_on                       ? none
                     : mode == 0x800 || mode == 0x802 ? exponential
                     : mode == 0x801 || mode == 0x803 ? exponential_squared
                                                      : linear;
    const bool loses_sign = mode >= 0x802 && mode <= 0x804;
    return {static_cast<f32>(kind), fog.bias, fog.scale, static_cast<f32>(loses_sign)};
}

// Each attribute becomes a variable v# in one of two ways: with arrays = 9, v0 and v3 are
// parameters of main and the other fourteen are read from attributes[]. An operand can therefore
// name any of them.
std::string vertex_program_hlsl(std::span<const VertexInstruction> program, u32 arrays) {
    std::string inputs, others;
    for (u32 i = 0; i < attribute_count; ++i) {
        if (arrays >> i & 1) {
            inputs += numbered(inputs.empty() ? "float4 v# : TEXCOORD#" : ", float4 v# : TEXCOORD#", i);
        } else {
            others += numbered("    float4 v# = attributes[#];\n", i);
        }
    }
    std::string text = join(varyings_hlsl, beginning, "\nVertexOutput main(", inputs, ") {\n", others);
    for (u32 i = 0; i < position_register; ++i) {
        text += numbered("    float4 r# = 0.0;\n", i);
    }
    // So all passes over a triangle get the same depth.
    text += numbered("    precise float4 r# = 0.0;\n", position_register);
    // There is no o0, see write_output. Colours and texture coordinates start with 1 in w, so a
    // program that writes only xyz leaves a usable alpha or divisor.
    for (u32 i = 1; i <= 12; ++i) {
        const bool has_alpha = i == 3 || i == 4 || i >= 9;
        text += numbered(has_alpha ? "    float4 o# = float4(0.0, 0.0, 0.0, 1.0);\n" : "    float4 o# = 0.0;\n", i);
    }
    text += "    int a0 = 0;\n";
    for (const VertexInstruction& instruction : program) {
        text += block(instruction);
    }
    return join(text, ending);
}

}  // namespace nv2a
