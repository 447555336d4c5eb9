// One instruction of the chip's vertex programs as a plain record.
#pragma once

#include <array>

#include "guest/types.h"

namespace nv2a {

/// Works on vectors. 14 and 15 occur as numbers only and copy A.
enum class VectorOperation : u8 { nop, mov, mul, add, mad, dp3, dph, dp4, dst, min, max, slt, sge, arl };

/// Works on operand C beside the vector operation.
enum class ScalarOperation : u8 { nop, mov, rcp, rcc, rsq, exp, log, lit };

struct VertexOperand {
    enum class Kind : u8 { temporary, input, constant };
    Kind kind;
    u8 index;
    bool negate;
    std::array<u8, 4> swizzle;  // the component (0 x to 3 w) read for x, y, z and w
};

/// Write masks: x is bit 3, y bit 2, z bit 1, w bit 0.
struct VertexInstruction {
    VectorOperation vector;
    ScalarOperation scalar;
    VertexOperand a, b, c;
    bool relative;  // the address register is added to the index of constants

    u8 temporary;      // written by the vector operation, or by the scalar one when that is alone
    u8 vector_mask;    // of the write to the temporary
    u8 scalar_mask;    // the same for the scalar operation; beside a vector operation it writes temporary 1
    u8 output;         // index of an output register, or of a constant
    u8 output_mask;    // 0: no output is written
    bool to_constant;  // the output is a constant
    bool from_scalar;  // the output takes the scalar result, else the vector result
    bool is_last;      // the program ends here
};

VertexInstruction vertex_instruction_decode(const std::array<u32, 4>& words);

}  // namespace nv2a
