// Writes vertex programs into the log as lines that a developer can read.
#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

#include "nv2a/vertex_program.h"

namespace nv2a {

namespace {

// Prints a vertex program to stderr, one line for each instruction, directly from the raw words,
// so it does not matter whether the program has been decoded before. vertex_program_show first
// walks from the start slot to the last instruction to find the length and a hash, and goes over
// the same slots again to print them only if that hash is new.
constexpr const char* vector_names[] = {"nop", "mov", "mul", "add", "mad", "dp3", "dph",   "dp4",
                                        "dst", "min", "max", "slt", "sge", "arl", "mac14", "mac15"};
constexpr const char* scalar_names[] = {"nop", "mov", "rcp", "rcc", "rsq", "exp", "log", "lit"};

// Gives text such as "-c[a0.x+58].xyzw".
std::string operand_text(const VertexOperand& operand, bool is_relative) {
    std::string text = operand.negate ? "-" : "";
    switch (operand.kind) {
        case VertexOperand::Kind::temporary:
            text += 'R' + std::to_string(operand.index);
            break;
        case VertexOperand::Kind::input:
            text += 'v' + std::to_string(operand.index);
            break;
        case VertexOperand::Kind::constant:
            text += std::string("c[") + (is_relative ? "a0.x+" : "") + std::to_string(operand.index) + ']';
            break;
    }
    text += '.';
    for (const u8 component : operand.swizzle) {
        text += "xyzw"[component];
    }
    return text;
}

void show(u32 slot, const VertexInstruction& i) {
    std::fprintf(stderr, "  [VSH] %3u %-4s %-4s A=%s B=%s C=%s  R%u mac%X ilu%X out%s%u m%X%s%s\n", slot,
                 vector_names[static_cast<u32>(i.vector)], scalar_names[static_cast<u32>(i.scalar)],
                 operand_text(i.a, i.relative).c_str(), operand_text(i.b, i.relative).c_str(),
                 operand_text(i.c, i.relative).c_str(), i.temporary, i.vector_mask, i.scalar_mask,
                 i.to_constant ? "c" : "o", i.output, i.output_mask, i.from_scalar ? " ilu" : " mac",
                 i.is_last ? " FINAL" : "");
}

}  // namespace

void vertex_program_show(const VertexProgram& program) {
    constexpr std::size_t most_programs = 16;
    // Shared by all calls and without a lock, so only one thread at a time may list programs.
    static std::vector<u32> shown;  // by their hashes
    // A start slot beyond the end gives an empty range instead of a read past the words.
    const u32 first = std::min(program.start_slot, program_slots);
    u32 end = first, hash = 0x811C'9DC5;
    // end is also raised after the last instruction, so it ends up one past it, or at
    // program_slots when none is marked as last.
    for (bool is_last = false; end < program_slots && !is_last; ++end) {
        for (const u32 word : program.words[end]) {
            hash = (hash ^ word) * 0x0100'0193;
        }
        is_last = vertex_instruction_decode(program.words[end]).is_last;
    }
    // The start slot is not hashed: the same words elsewhere count as shown.
    if (shown.size() == most_programs || std::ranges::count(shown, hash)) {
        return;
    }
    shown.push_back(hash);
    std::fprintf(stderr, "  [VSH] program at slot %u:\n", program.start_slot);
    for (u32 slot = first; slot < end; ++slot) {
        show(slot, vertex_instruction_decode(program.words[slot]));
    }
}

}  // namespace nv2a
