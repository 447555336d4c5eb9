// Interprets vertex programs.
#include "nv2a/vertex_program.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdlib>
#include <limits>

namespace nv2a {

namespace {

// Stores a vertex program as it is loaded word by word and runs it on one vertex at a time.
// Loading words or moving the start slot only marks the program as not decoded; the next request
// for its instructions decodes it from the start slot to the instruction marked last. A run then
// carries these out in order on registers of its own and copies the results into the shaded
// vertex. Constants belong to the program, so those that a run writes are seen by the vertices
// after it.
constexpr u32 position_register = 12;  // this temporary is output 0

struct Registers {
    std::array<Register, 13> temporaries{};  // with the position
    std::array<Register, 13> outputs{};      // without
    s32 address = 0;
};

void decode(VertexProgram& program) {
    // Set even if no end is found, so that a broken program is not decoded again for each vertex.
    program.is_decoded = true;
    program.length = 0;
    for (u32 slot = program.start_slot; slot < program_slots; ++slot) {
        VertexInstruction& instruction = program.instructions[program.length++];
        instruction = vertex_instruction_decode(program.words[slot]);
        for (VertexOperand* operand : {&instruction.a, &instruction.b, &instruction.c}) {
            // The field has four bits but there are only 13 temporaries. Numbers 13 to 15 become 0
            // here because read indexes the array without a check.
            if (operand->kind == VertexOperand::Kind::temporary && operand->index > position_register) {
                operand->index = 0;
            }
        }
        if (instruction.is_last) {
            return;
        }
    }
    // No instruction was marked last before the slots ran out, or the start slot lies beyond them.
    // An empty program makes nv2a_vsh_run return false.
    program.length = 0;
}

Register read(const VertexOperand& operand, bool is_relative, const VertexProgram& program, const VertexInputs& inputs,
              const Registers& registers) {
    const Register* source = nullptr;
    switch (operand.kind) {
        case VertexOperand::Kind::temporary:
            source = &registers.temporaries[operand.index];
            break;
        case VertexOperand::Kind::input:
            source = &inputs[operand.index];
            break;
        case VertexOperand::Kind::constant: {
            // A negative address wraps as an unsigned number and the sum wraps back: 10 with -3
            // gives 7. With 2 and -3 the sum stays huge, fails the range test and reads constant
            // 0.
            const u32 index = operand.index + (is_relative ? static_cast<u32>(registers.address) : 0);
            source = &program.constants[index < program_constants ? index : 0];
            break;
        }
    }
    Register value;
    for (u32 i = 0; i < 4; ++i) {
        value[i] = (*source)[operand.swizzle[i]];
    }
    if (operand.negate) {
        for (f32& number : value) {
            number = -number;
        }
    }
    return value;
}

/// Calls a function with the numbers of each component.
template <class Function>
Register each(const Register& a, const Register& b, Function function) {
    return {function(a[0], b[0]), function(a[1], b[1]), function(a[2], b[2]), function(a[3], b[3])};
}

Register all(f32 value) {
    return {value, value, value, value};
}

Register vector_result(VectorOperation operation, const Register& a, const Register& b, const Register& c) {
    const f32 dot3 = a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
    switch (operation) {
        case VectorOperation::mul:
            return each(a, b, [](f32 x, f32 y) { return x * y; });
        case VectorOperation::add:
            // The second term of an addition is operand C, not B.
            return each(a, c, [](f32 x, f32 y) { return x + y; });
        case VectorOperation::mad:
            return {a[0] * b[0] + c[0], a[1] * b[1] + c[1], a[2] * b[2] + c[2], a[3] * b[3] + c[3]};
        case VectorOperation::dp3:
            return all(dot3);
        case VectorOperation::dph:
            // Counts the w of A as 1.
            return all(dot3 + b[3]);
        case VectorOperation::dp4:
            return all(dot3 + a[3] * b[3]);
        case VectorOperation::dst:
            return {1, a[1] * b[1], a[2], b[3]};
        case VectorOperation::min:
            // Comparisons with NaN are false, so min and max both return the component of B if
            // either one is NaN.
            return each(a, b, [](f32 x, f32 y) { return x < y ? x : y; });
        case VectorOperation::max:
            return each(a, b, [](f32 x, f32 y) { return y <= x ? x : y; });
        case VectorOperation::slt:
            return each(a, b, [](f32 x, f32 y) { return x < y ? 1.0f : 0.0f; });
        case VectorOperation::sge:
            return each(a, b, [](f32 x, f32 y) { return y <= x ? 1.0f : 0.0f; });
        default:
            // Reached by mov, arl and the numbers without a name; arl needs the copy of A only if
            // the instruction also writes an output.
            return a;
    }
}

/// 1 / x, kept away from 0 and infinity.
f32 limited_reciprocal(f32 x) {
    const f32 smallest = std::bit_cast<f32>(0x1F7F'FFFD), largest = std::bit_cast<f32>(0x5F82'C2DC);
    const f32 reciprocal = 1 / x;
    const f32 size = std::fabs(reciprocal);
    // Zero gives an infinite reciprocal and so the largest size, with its sign kept; an infinite x
    // gives the smallest. NaN fails both tests and passes through.
    return size < smallest || size > largest ? std::copysign(size < smallest ? smallest : largest, reciprocal)
                                             : reciprocal;
}

Register logarithm(f32 x) {
    constexpr f32 infinity = std::numeric_limits<f32>::infinity();
    // Handled apart because the division below would be 0 / 0 and give NaN for y.
    if (x == 0) {
        return {-infinity, 1, -infinity, 1};
    }
    // Splits the size into a power of two and a factor from 1 up to 2: -10 gives exponent 3,
    // factor 1.25 and a logarithm of about 3.32.
    const f32 size = std::fabs(x), exponent = std::floor(std::log2(size));
    return {exponent, size / std::exp2(exponent), std::log2(size), 1};
}

/// How a light of this power shines: C holds the cosines towards the light and the half-way vector, and the power.
Register light(const Register& c) {
    const f32 limit = std::bit_cast<f32>(0x42FF'FE01);
    // Facing away from the light leaves no shine. A negative half-way cosine is raised to 0, since
    // pow gives NaN for a negative base with a fractional power. Cosines of 0.5 and a power of 2
    // give 0.25.
    const f32 shine = c[0] > 0 ? std::pow(std::max(c[1], 0.0f), std::clamp(c[3], -limit, limit)) : 0;
    return {1, std::max(c[0], 0.0f), shine, 1};
}

Register scalar_result(ScalarOperation operation, const Register& c) {
    const f32 x = c[0];
    switch (operation) {
        case ScalarOperation::rcp:
            // The test also catches -0, for which the division would give minus infinity.
            return all(x == 0 ? std::numeric_limits<f32>::infinity() : 1 / x);
        case ScalarOperation::rcc:
            return all(limited_reciprocal(x));
        case ScalarOperation::rsq:
            return all(1 / std::sqrt(std::fabs(x)));
        case ScalarOperation::exp:
            // For 2.5 this is 4, 0.5, about 5.66 and 1.
            return {std::exp2(std::floor(x)), x - std::floor(x), std::exp2(x), 1};
        case ScalarOperation::log:
            return logarithm(x);
        case ScalarOperation::lit:
            return light(c);
        default:
            return c;
    }
}

void write(Register& target, const Register& value, u32 mask) {
    for (u32 i = 0; i < 4; ++i) {
        // Bit 3 stands for x, so mask 10 writes x and z.
        if (mask & 8 >> i) {
            target[i] = value[i];
        }
    }
}

void write_output(const VertexInstruction& instruction, const Register& value, VertexProgram& program,
                  Registers& registers) {
    if (instruction.to_constant) {
        // Writes to constants are dropped unless the program allows them and the index is in
        // range.
        if (program.writes_constants && instruction.output < program_constants) {
            write(program.constants[instruction.output], value, instruction.output_mask);
        }
    } else if (instruction.output < registers.outputs.size()) {
        // Output 0 shares its storage with temporary 12, so a program can read back the position
        // it has written.
        write(instruction.output ? registers.outputs[instruction.output] : registers.temporaries[position_register],
              value, instruction.output_mask);
    }
}

/// An address too large for a number is as far out of range as the largest one.
s32 address_of(f32 x) {
    const f32 limit = 1 << 24;
    // Only NaN differs from itself, and it becomes 0. The clamp comes before the cast, which is
    // undefined for values outside s32. The small addition lifts values just below a whole number:
    // 2.9995 gives 3, while -1.5 still gives -2.
    return x == x ? static_cast<s32>(std::floor(std::clamp(x + 0.001f, -limit, limit))) : 0;
}

void carry_out(const VertexInstruction& instruction, VertexProgram& program, const VertexInputs& inputs,
               Registers& registers) {
    const auto operand = [&](const VertexOperand& source) {
        return read(source, instruction.relative, program, inputs, registers);
    };
    // Read before anything is written, so that the vector and the scalar operation both see the
    // registers as they were before this instruction.
    const Register c = operand(instruction.c);
    Register vector{}, scalar{};
    const bool has_vector = instruction.vector != VectorOperation::nop;
    const bool has_scalar = instruction.scalar != ScalarOperation::nop;
    if (has_scalar) {
        scalar = scalar_result(instruction.scalar, c);
    }
    if (has_vector) {
        const Register a = operand(instruction.a);
        vector = vector_result(instruction.vector, a, operand(instruction.b), c);
        // The address changes only after all operands are read, so it first counts for the next
        // instruction.
        if (instruction.vector == VectorOperation::arl) {
            registers.address = address_of(a[0]);
        } else if (instruction.temporary <= position_register) {
            write(registers.temporaries[instruction.temporary], vector, instruction.vector_mask);
        }
    }
    if (has_scalar) {
        // Beside a vector operation the scalar one writes temporary 1. It does so second, so its
        // components win if both write that register.
        const u32 temporary = has_vector ? 1 : instruction.temporary;
        if (temporary <= position_register) {
            write(registers.temporaries[temporary], scalar, instruction.scalar_mask);
        }
    }
    // Takes the full results, whatever the masks of the temporaries. Coming last, it also wins if
    // the temporary was register 12 and the output is 0.
    if (instruction.output_mask) {
        write_output(instruction, instruction.from_scalar ? scalar : vector, program, registers);
    }
}

/// A slot that far out is beyond the end wherever the next words go.
u32 first_word(u32 slot) {
    // Without the limit a slot of 0x40000000 times 4 would wrap to 0 and overwrite the first slot.
    return 4 * std::min(slot, 1u << 16);
}

}  // namespace

void nv2a_vsh_set_load_slot(VertexProgram& program, u32 slot) {
    program.next_word = first_word(slot);
}

void nv2a_vsh_program_word(VertexProgram& program, u32 word) {
    // Advances even when the word is dropped. Place 9 is word 1 of slot 2.
    const u32 place = program.next_word++;
    if (place / 4 < program_slots) {
        program.words[place / 4][place % 4] = word;
        program.is_decoded = false;
    }
}

void nv2a_vsh_set_start_slot(VertexProgram& program, u32 slot) {
    program.start_slot = slot;
    program.is_decoded = false;
}

void nv2a_vsh_set_constant_load(VertexProgram& program, u32 index) {
    program.next_constant = first_word(index);
}

void nv2a_vsh_constant_word(VertexProgram& program, u32 bits) {
    const u32 place = program.next_constant++;
    if (place / 4 < program_constants) {
        // No new decoding is needed, since instructions hold only the indices of constants.
        program.constants[place / 4][place % 4] = std::bit_cast<f32>(bits);
    }
}

std::span<const VertexInstruction> nv2a_vsh_instructions(VertexProgram& program) {
    if (!program.is_decoded) {
        // The environment is asked once per process; the program is then shown before each
        // decoding.
        static const bool is_shown = std::getenv("RECOMP_VSH_DUMP") != nullptr;
        if (is_shown) {
            vertex_program_show(program);
        }
        decode(program);
    }
    // The span points into the program itself, so it must not outlive it, and a later decoding
    // changes what it shows.
    return std::span(program.instructions).first(program.length);
}

bool nv2a_vsh_run(VertexProgram& program, const VertexInputs& inputs, ShadedVertex& out) {
    const std::span<const VertexInstruction> instructions = nv2a_vsh_instructions(program);
    // The output vertex is left untouched in this case.
    if (instructions.empty()) {
        return false;
    }
    Registers registers;
    // Colours and texture coordinates start with 1 as their fourth number, which stays if the
    // program does not write it.
    for (const u32 coloured : {3, 4, 9, 10, 11, 12}) {
        registers.outputs[coloured][3] = 1;
    }
    for (const VertexInstruction& instruction : instructions) {
        carry_out(instruction, program, inputs, registers);
    }
    const auto vector = [](const Register& value) { return std::bit_cast<Vec4>(value); };
    const auto& outputs = registers.outputs;
    out = {.position = vector(registers.temporaries[position_register]),
           .diffuse = outputs[3],
           .specular = outputs[4],
           .fog = vector(outputs[5]),
           .texcoords = {vector(outputs[9]), vector(outputs[10]), vector(outputs[11]), vector(outputs[12])}};
    return true;
}

}  // namespace nv2a
