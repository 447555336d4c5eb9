// Gathers the combiners' words from the places that hold them.
#include "nv2a/combiner_settings.h"

#include <algorithm>
#include <cstddef>

namespace nv2a {
namespace {

/// Where a row of words holds each setting. The first six are the first of eight words, one for each stage.
struct Places {
    // Places count in words of 32 bits from the start of the row, not in bytes.
    u32 colour_inputs, alpha_inputs, colour_outputs, alpha_outputs, constant0, constant1;
    // Each of these is a single word.
    u32 final_abcd, final_efg, final_constant0, final_constant1, control, texture_modes, clip_plane_mode;
};

CombinerSettings gather(const u32* words, const Places& places);
bool word_reads(u32 inputs, u32 source);

// Methods are numbered in bytes, four to a word: 0x100 is word 64.
constexpr u32 place(Method method) {
    return static_cast<u32>(method) / 4;
}

}  // namespace

// The words are indexed by method, so each setting is found at its method's own place.
CombinerSettings combiner_settings_from_methods(const MethodWords& words) {
    constexpr Places places{
        .colour_inputs = place(Method::combiner_colour_inputs),
        .alpha_inputs = place(Method::combiner_alpha_inputs),
        .colour_outputs = place(Method::combiner_colour_outputs),
        .alpha_outputs = place(Method::combiner_alpha_outputs),
        .constant0 = place(Method::combiner_constants0),
        .constant1 = place(Method::combiner_constants1),
        .final_abcd = place(Method::combiner_final_abcd),
        .final_efg = place(Method::combiner_final_efg),
        .final_constant0 = place(Method::combiner_final_constant0),
        .final_constant1 = place(Method::combiner_final_constant1),
        .control = place(Method::combiner_control),
        .texture_modes = place(Method::texture_modes),
        .clip_plane_mode = place(Method::clip_plane_mode),
    };
    return gather(words.data(), places);
}

CombinerSettings combiner_settings_from_definition(const PixelShaderDefinition& definition) {
    using Definition = PixelShaderDefinition;
    // Dividing offsets by 4 holds only while the fields before and at each place fill whole words.
    // Taking them from the type keeps the places right if its fields move.
    constexpr Places places{
        .colour_inputs = offsetof(Definition, colour_inputs) / 4,
        .alpha_inputs = offsetof(Definition, alpha_inputs) / 4,
        .colour_outputs = offsetof(Definition, colour_outputs) / 4,
        .alpha_outputs = offsetof(Definition, alpha_outputs) / 4,
        .constant0 = offsetof(Definition, constant0) / 4,
        .constant1 = offsetof(Definition, constant1) / 4,
        .final_abcd = offsetof(Definition, final_abcd) / 4,
        .final_efg = offsetof(Definition, final_efg) / 4,
        .final_constant0 = offsetof(Definition, final_constant0) / 4,
        .final_constant1 = offsetof(Definition, final_constant1) / 4,
        .control = offsetof(Definition, control) / 4,
        .texture_modes = offsetof(Definition, texture_modes) / 4,
        .clip_plane_mode = offsetof(Definition, clip_plane_mode) / 4,
    };
    return gather(reinterpret_cast<const u32*>(&definition), places);
}

CombinerSettings combiner_settings_from_render_states(const std::array<u32, 256>& states) {
    // Indices into the states. The rows of eight lie side by side: 200 to 207, 210 to 217, 218 to
    // 225, 226 to 233, then control at 234 and the constants from 235 to 250.
    constexpr Places places{
        .colour_inputs = 210,
        .alpha_inputs = 200,
        .colour_outputs = 226,
        .alpha_outputs = 218,
        .constant0 = 235,
        .constant1 = 243,
        .final_abcd = 208,
        .final_efg = 209,
        .final_constant0 = 252,
        .final_constant1 = 253,
        .control = 234,
        .texture_modes = 251,
        .clip_plane_mode = 254,  // there is no such state: always 0
    };
    return gather(states.data(), places);
}

// Puts one colour wherever the definition asks for constant `index`. That may be several stages
// and both constants of a stage, or nowhere; entries that do not ask for it keep their colour.
void combiner_constant_set(const PixelShaderDefinition& definition, u32 index, u32 colour,
                           CombinerConstants& constants) {
    // Four bits for each stage, the lowest for stage 0. With sources 0x21, index 2 is wanted by
    // stage 1 and index 1 by stage 0. An index above 15 matches nothing.
    const auto wants = [index](u32 sources, u32 place) { return (sources >> 4 * place & 15) == index; };
    for (u32 stage = 0; stage < combiner_stages; ++stage) {
        if (wants(definition.constant0_sources, stage)) {
            constants.constant0[stage] = colour;
        }
        if (wants(definition.constant1_sources, stage)) {
            constants.constant1[stage] = colour;
        }
    }
    // The final stage's two constants use the lowest two groups of four bits in their own word.
    if (wants(definition.final_constant_sources, 0)) {
        constants.final_constant0 = colour;
    }
    if (wants(definition.final_constant_sources, 1)) {
        constants.final_constant1 = colour;
    }
}

// Goes by the input words alone. Registers read without being named there, such as the r0 whose
// alpha chooses for a mux, do not count.
bool combiner_reads(const CombinerStage& stage, u32 source) {
    return word_reads(stage.colour_inputs, source) || word_reads(stage.alpha_inputs, source);
}

bool combiner_reads(const CombinerProgram& program, u32 source) {
    // Stages past the count do not run, so what their words name is no read.
    const u32 count = combiner_control(program.control).stages;
    // word_reads takes every word as four inputs, and flags left in place would pass for a
    // register.
    const u32 final_efg = program.final_efg & ~0xFFu;  // without the flags in its last byte
    return word_reads(program.final_abcd, source) || word_reads(final_efg, source) ||
           std::any_of(program.stages.begin(), program.stages.begin() + count,
                       [source](const CombinerStage& stage) { return combiner_reads(stage, source); });
}

namespace {

// Compares only the register number; which channel is read and how it is mapped make no
// difference.
bool word_reads(u32 inputs, u32 source) {
    for (u32 i = 0; i < 4; ++i) {
        if (combiner_input(inputs, i).source == source) {
            return true;
        }
    }
    return false;
}

CombinerSettings gather(const u32* words, const Places& places) {
    // Starts from zeros, so that the stages skipped below hold the same words in every program.
    CombinerSettings settings{};
    CombinerProgram& program = settings.program;
    CombinerConstants& constants = settings.constants;

    // Control comes first, because the loop below takes the number of stages from it.
    program.control = words[places.control];
    program.final_abcd = words[places.final_abcd];
    program.final_efg = words[places.final_efg];
    program.texture_modes = words[places.texture_modes];
    program.clip_plane_mode = words[places.clip_plane_mode];
    // What stands in the words of stages that do not run must not make equal programs look different.
    for (u32 i = 0; i < combiner_control(program.control).stages; ++i) {
        program.stages[i] = {words[places.colour_inputs + i], words[places.alpha_inputs + i],
                             words[places.colour_outputs + i], words[places.alpha_outputs + i]};
    }

    // Constants are copied for all stages, even those that do not run. They are kept apart from
    // the program, so their values do not make two programs differ.
    for (u32 i = 0; i < combiner_stages; ++i) {
        constants.constant0[i] = words[places.constant0 + i];
        constants.constant1[i] = words[places.constant1 + i];
    }
    constants.final_constant0 = words[places.final_constant0];
    constants.final_constant1 = words[places.final_constant1];
    return settings;
}

}  // namespace

}  // namespace nv2a
