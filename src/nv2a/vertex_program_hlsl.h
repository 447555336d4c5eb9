// Writes the chip's vertex programs as vertex shaders.
#pragma once

#include <span>
#include <string>

#include "nv2a/shader_interface.h"
#include "nv2a/vertex_program.h"

namespace nv2a {

/// What such a shader reads, in b0.
struct ProgramConstants {
    std::array<Register, program_constants> constants;
    VertexInputs attributes;  // of all vertices, where there is no array of them
    Vec4 surface;             // 2 / width, -2 / height, 1 / largest depth: programs count pixels
    Vec4 fog{};               // see fog_constants
};

/// With these, shaders hand on how much the fog leaves of each vertex, as fog_factor says. With zeros it is the
/// distance.
Vec4 fog_constants(const Fog& fog);

/// The vertex shader for a program up to its last instruction. `arrays` has a bit for each attribute that vertices
/// bring along, as TEXCOORD0 to TEXCOORD15. What a program writes into constants is lost.
std::string vertex_program_hlsl(std::span<const VertexInstruction> program, u32 arrays);

}  // namespace nv2a
