// Tells developers what a title does with the graphics chip. Environment variables choose what; the files that read
// them say how.
#pragma once

#include "nv2a/chip/draw_settings.h"
#include "nv2a/chip/push_buffer_walker.h"

namespace nv2a {

struct FinishedDraw {
    const DrawSettings& settings;
    std::span<const ShadedVertex> vertices;  // in the order in which the title first names them
    bool runs_program;
    RasterCounts counts;
};

/// To be called after each draw, whether it has drawn something or not.
void report_draw(const GraphicsChip& chip, const FinishedDraw& draw);

/// To be called after each clear.
void report_clear(const GraphicsChip& chip, const Target& target);

/// Logs what has happened so far, and saves the picture.
void nv2a_pb_scan_report(const GraphicsChip& chip, const PushBuffer& buffer);

/// Logs words of the title's memory: RECOMP_PEEK, RECOMP_PEEK_CHAIN, RECOMP_FIND_NAN and RECOMP_FIND_QUAD.
void report_memory();

// ---- Traces of single frames and draws ----

/// Whether somebody wants to see the methods.
extern bool methods_are_traced;
void trace_method(const GraphicsChip& chip, u32 subchannel, u32 method, u32 word);

void trace_draw(const GraphicsChip& chip, const FinishedDraw& draw);

void trace_flip(const GraphicsChip& chip);

/// The title has finished a frame.
void trace_frame_end(const GraphicsChip& chip);

}  // namespace nv2a
