// Vertex programs: keeps the title's program and its constants, and runs it for one vertex after the other.
#pragma once

#include <array>

#include "nv2a/chip_state.h"
#include "nv2a/vertex_instruction.h"

namespace nv2a {

using Register = std::array<f32, 4>;

/// One register for each attribute.
inline constexpr u32 attribute_count = 16;
inline constexpr u32 position_attribute = 0, diffuse_attribute = 3, specular_attribute = 4;
inline constexpr u32 texcoord_attribute = 9;  // the first of four
using VertexInputs = std::array<Register, attribute_count>;

inline constexpr u32 program_slots = 136, program_constants = 192;
inline constexpr u32 viewport_scale_constant = 58, viewport_offset_constant = 59;

struct VertexProgram {
    std::array<std::array<u32, 4>, program_slots> words{};
    std::array<Register, program_constants> constants{};
    u32 start_slot = 0;
    bool writes_constants = false;

    // Where the next word goes, counted in words. Beyond the end it is lost.
    u32 next_word = 0, next_constant = 0;

    // The instructions from the start to the last one; 0 when there is none.
    std::array<VertexInstruction, program_slots> instructions;
    u32 length = 0;
    bool is_decoded = false;
};

void nv2a_vsh_set_load_slot(VertexProgram& program, u32 slot);
void nv2a_vsh_program_word(VertexProgram& program, u32 word);
void nv2a_vsh_set_start_slot(VertexProgram& program, u32 slot);
void nv2a_vsh_set_constant_load(VertexProgram& program, u32 index);
void nv2a_vsh_constant_word(VertexProgram& program, u32 bits);

/// The program as it runs next; empty when it has no end.
std::span<const VertexInstruction> nv2a_vsh_instructions(VertexProgram& program);

/// False, and nothing written, when the program has no end.
bool nv2a_vsh_run(VertexProgram& program, const VertexInputs& inputs, ShadedVertex& out);

/// Logs the program, each one once (RECOMP_VSH_DUMP).
void vertex_program_show(const VertexProgram& program);

}  // namespace nv2a
