// The graphics chip as its commands see it: what it remembers from one to the next, and what each of them does.
//
// Most methods only set a word, which the next draw looks at. The others collect vertices, draw, clear, load vertex
// programs, write into the title's memory or show a picture.
#pragma once

#include <array>
#include <vector>

#include "nv2a/chip/chip_memory.h"
#include "nv2a/method_codes.h"
#include "nv2a/raster/software_raster.h"
#include "nv2a/triangle_lists.h"
#include "nv2a/vertex_program.h"

namespace nv2a {

/// The primitive between a begin and its end. Vertices come by their indices into arrays, or by themselves: as the
/// words of an array, or one after the other with all their attributes.
struct OpenPrimitive {
    Primitive kind{};  // 0: none is open
    std::vector<u32> indices;
    std::vector<u32> inline_words;
    std::vector<VertexInputs> immediate;
};
inline constexpr u32 most_vertices = 65536;  // of one primitive

/// Depth for titles that test it without memory for it.
struct SpareDepth {
    u32 address = 0;  // where the title says that it lies
    u32 pitch = 0;
    std::vector<u8> bytes;
};

/// What the next flip shows.
struct ShownSurface {
    u32 address = 0;  // physical
    u32 pitch = 0, pixel_bytes = 0;
    graphics::Rect clip;
};

/// For reports
struct ChipStatistics {
    u32 draws = 0, clears = 0, flips = 0, draws_at_flip = 0;
    u32 program_batches = 0, program_vertices = 0, skipped_batches = 0;
    u64 indices = 0;
    RasterCounts raster;
};

struct UsedMethod {
    u16 subchannel, method;
};

struct GraphicsChip {
    // The last word sent to each method, and how many there were, by subchannel. The first draws.
    std::array<MethodWords, 8> words{};
    std::array<MethodWords, 8> uses{};
    std::vector<UsedMethod> used_methods;  // in the order in which they came first
    bool only_counts = false;              // and carries nothing out
    bool draws_on_card = false;            // the computer's graphics card, after nv2a_gpu_start

    MemoryObjects objects;
    VertexProgram program;
    VertexInputs immediate{};  // the latest value of each attribute
    OpenPrimitive primitive;
    bool has_combiners = false;  // the title has chosen some
    SpareDepth spare_depth;

    u64 counted_pixels = 0;
    u32 reports = 0;

    ShownSurface shown;
    bool has_flipped = false;  // since the last draw

    ChipStatistics statistics;

    GraphicsChip();
    u32 word(Method method, u32 index = 0) const { return method_word(words[0], method, index); }
    u32& word(Method method, u32 index = 0) { return method_word(words[0], method, index); }
};

/// What the chip writes when it is asked how many pixels were drawn.
struct DrawnPixelReport {
    u64 time;
    u32 pixels;
    u32 status;  // 0: done
};
static_assert(sizeof(DrawnPixelReport) == 16);

/// Carries out one method, or several with the words that follow each other: all for the same method, or each for the
/// next one.
void nv2a_pb_exec_method(GraphicsChip& chip, u32 subchannel, u32 method, u32 parameter);
void nv2a_pb_exec_methods(GraphicsChip& chip, u32 subchannel, u32 method, std::span<const u32> parameters,
                          bool increases);

/// Whether the chip knows a method of subchannel 0.
bool method_is_known(u32 method);

}  // namespace nv2a
