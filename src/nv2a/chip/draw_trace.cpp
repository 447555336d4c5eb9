// Shows a developer single frames and draws, method by method.
//
// RECOMP_FRAME_TRACE=FILE      while the file is there, one frame is traced: each draw with its states
// RECOMP_FRAME_TRACE_METHODS   and with all other methods
// RECOMP_PB_EXEC_VERBOSE       the first surfaces, clears, flips and draws of the run
// RECOMP_VSH_TRACE=N           N draws with a vertex program, of many thousands
#include <algorithm>
#include <bit>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <string>

#include "nv2a/chip/push_buffer_report.h"
#include "nv2a/chip/vertex_fetch.h"
#include "nv2a/texture_formats.h"
#include "runtime/log_limit.h"

namespace nv2a {

namespace {

// Writes to stderr what the chip is told and what comes of it, under switches that are independent
// of each other. The frame trace follows the state in frame_trace, which trace_frame_end moves on;
// trace_method and trace_draw only look at it. methods_are_traced sums up whether single methods
// are wanted at the moment, and is renewed by trace_method and trace_frame_end. Environment
// variables are read once, at first use, so setting them later in the run has no effect. The chip
// itself is only read, and must still hold the states and the primitive of the draw that is shown.
bool is_verbose() {
    static const bool is_on = std::getenv("RECOMP_PB_EXEC_VERBOSE") != nullptr;
    return is_on;
}

// Goes from waits to records for one frame and then to is_done. It stays there while the trigger
// file exists, so that a file left lying does not trace frame after frame; once the file is gone
// it waits again.
enum class FrameTrace { waits, records, is_done };
FrameTrace frame_trace = FrameTrace::waits;

u32 low(u32 word) {
    return word & 0xFFFF;
}
u32 high(u32 word) {
    return word >> 16;
}

void show_first_uses(u32 subchannel, u32 method, u32 word) {
    static std::map<u32, u32> times;
    constexpr u32 shown[] = {0x200, 0x204, 0x208, 0x20C, 0x210, 0x1D90, 0x1D94};
    // The list is looked through first, so only these methods are counted. Each is shown four
    // times, whatever the subchannel.
    if (std::ranges::count(shown, method) && ++times[method] <= 4) {
        std::fprintf(stderr, "  [GPU] subch %u method 0x%04X param 0x%08X\n", subchannel, method, word);
    }
}

void trace_method_of_frame(const GraphicsChip& chip, u32 subchannel, u32 method, u32 word) {
    static const bool shows_all = std::getenv("RECOMP_FRAME_TRACE_METHODS") != nullptr;
    const bool is_data = (method >= 0xB00 && method < 0xC00) || (method >= 0x1800 && method < 0x1A00);
    // The two ranges of data are left out of the full listing; the switch below is not affected by
    // that.
    if (shows_all && !is_data) {
        std::fprintf(stderr, "[FTRACE]   m %u:%04X = %08X\n", subchannel, method, word);
    }
    // The Method names stand for the methods of subchannel 0. The same number elsewhere may mean
    // something else.
    if (subchannel != 0) {
        return;
    }
    switch (static_cast<Method>(method)) {
        case Method::flip_read:
            std::fprintf(stderr, "[FTRACE] P_READ %u\n", word);
            break;
        case Method::flip_write:
            std::fprintf(stderr, "[FTRACE] P_WRITE %u\n", word);
            break;
        case Method::colour_surface:
            std::fprintf(stderr, "[FTRACE] color offset -> %08X\n", word);
            break;
        case Method::clear:
            // Sizes lie in the upper halves of the clip words: 0x02800000 is a width of 640 from x
            // = 0.
            std::fprintf(stderr, "[FTRACE] clear %X surf %08X %ux%u colour %08X\n", word,
                         chip.word(Method::colour_surface), high(chip.word(Method::clip_x)),
                         high(chip.word(Method::clip_y)), chip.word(Method::clear_colour));
            break;
        case Method::flip:
            // Both addresses are printed because the title may have set its next surface already,
            // and then they differ.
            std::fprintf(stderr, "[FTRACE] FLIP_STALL presenting %08X (color now %08X)\n", chip.shown.address,
                         chip.word(Method::colour_surface));
            break;
        default:
            break;
    }
}

void trace_combiners(const DrawSettings& settings) {
    const CombinerProgram& program = settings.combiners.program;
    std::fprintf(stderr, "[FTRACE]     rc stages %u ctl %08X prog %05X fin %08X %08X", program.control & 0xFF,
                 program.control, program.texture_modes, program.final_abcd, program.final_efg);
    for (u32 i = 0; i < texture_stages; ++i) {
        const BoundTexture& texture = settings.textures[i];
        // Stages that the program does not read are skipped, as their words may be left from
        // earlier draws. A stage that is read but has no texels is marked as invalid.
        if (texture_mode(program, i) != TextureMode::none) {
            std::fprintf(stderr, " | t%u %08X %ux%u fmt %02X%s", i, texture.address, texture.image.width,
                         texture.image.height, texture.image.format, texture.texels.empty() ? " (invalid)" : "");
        }
    }
    std::fputc('\n', stderr);
    // The number of stages comes from the decoded control word, while the line above shows its low
    // byte raw.
    for (u32 i = 0; i < combiner_control(program.control).stages; ++i) {
        const CombinerStage& stage = program.stages[i];
        std::fprintf(stderr, "[FTRACE]       s%u icw %08X %08X ocw %08X %08X c %08X %08X\n", i, stage.colour_inputs,
                     stage.alpha_inputs, stage.colour_outputs, stage.alpha_outputs,
                     settings.combiners.constants.constant0[i], settings.combiners.constants.constant1[i]);
    }
}

void trace_draw_of_frame(const GraphicsChip& chip, const FinishedDraw& draw) {
    // The states are read from the chip now, not from the settings, so this must run before later
    // methods overwrite them.
    const auto word = [&chip](Method method) { return chip.word(method); };
    const BoundTexture& texture = draw.settings.textures[0];
    const u32 x = word(Method::clip_x), y = word(Method::clip_y);
    std::fprintf(stderr,
                 "[FTRACE] %s prim %u n %zu surf %08X %ux%u+%u+%u pitch %u | tex %s %08X %ux%u fmt %02X | blend %u "
                 "%X/%X eq %X | z test %u func %X mask %u | tris %u px %llu\n",
                 draw.runs_program ? "PRG" : "FIX", static_cast<u32>(chip.primitive.kind), draw.vertices.size(),
                 word(Method::colour_surface), high(x), high(y), low(x), low(y), low(word(Method::surface_pitches)),
                 texture.texels.empty() ? "off" : "on", texture.address, texture.image.width, texture.image.height,
                 texture.image.format, word(Method::blend_enable), word(Method::blend_source),
                 word(Method::blend_destination), word(Method::blend_equation), word(Method::depth_test_enable),
                 word(Method::depth_function), word(Method::depth_mask), draw.counts.drawn,
                 static_cast<unsigned long long>(draw.counts.pixels_written));
    // The corners of the first triangle are enough to see whether the program puts its vertices on
    // the screen. Smaller draws have no third vertex to read.
    if (draw.runs_program && draw.vertices.size() >= 3) {
        const Vec4 &first = draw.vertices[0].position, &second = draw.vertices[1].position;
        const Vec4& third = draw.vertices[2].position;
        std::fprintf(stderr, "[FTRACE]     v0 %g %g %g %g  v1 %g %g  v2 %g %g\n", first.x, first.y, first.z, first.w,
                     second.x, second.y, third.x, third.y);
    }
    if (chip.has_combiners) {
        trace_combiners(draw.settings);
    }
    // The condition holds for the whole loop: draws without a program print no constants.
    for (u32 i = 112; draw.runs_program && i < 116; ++i) {
        const Register& constant = chip.program.constants[i];
        std::fprintf(stderr, "[FTRACE]     c[%u] %g %g %g %g\n", i, constant[0], constant[1], constant[2], constant[3]);
    }
}

void show_words(const char* title, std::span<const u32> words) {
    std::fprintf(stderr, "  [GPU]   %s", title);
    for (const u32 word : words) {
        std::fprintf(stderr, " %08X", word);
    }
    std::fputc('\n', stderr);
}

void show_array(const GraphicsChip& chip, u32 attribute) {
    const VertexArray array = vertex_array(chip, attribute);
    // An array without components is off, and one without an address has nothing to look at.
    if (!array.address || !array.components) {
        return;
    }
    constexpr u32 looked_at = 64;
    const auto bytes = chip_memory(array.address, looked_at);
    // The number of bytes other than 0 tells a filled array from an empty one. Memory that cannot
    // be reached gives an empty span and so counts as 0/64.
    std::fprintf(stderr, "  [GPU]   attr%-2u off 0x%08llX type %u size %u stride %-3u  %td/%u bytes set\n", attribute,
                 static_cast<unsigned long long>(array.address), array.type, array.components, array.stride,
                 std::ranges::count_if(bytes, [](u8 byte) { return byte != 0; }), looked_at);
}

void show_draw(const GraphicsChip& chip, const FinishedDraw& draw) {
    const OpenPrimitive& primitive = chip.primitive;
    // Attribute 0 is taken for the positions, whatever the program does with it.
    const VertexArray positions = vertex_array(chip, 0);
    const BoundTexture& texture = draw.settings.textures[0];
    const TextureLevel& image = texture.image;
    std::fprintf(stderr, "  [GPU] prim %u, %zu indices, pos attr: off 0x%08llX type %u size %u stride %u\n",
                 static_cast<u32>(primitive.kind), primitive.indices.size(),
                 static_cast<unsigned long long>(positions.address), positions.type, positions.components,
                 positions.stride);
    std::fprintf(stderr, "  [GPU]   tex: off 0x%08X %ux%u pitch %u colour 0x%02X swizzled %d valid %d\n",
                 texture.address, image.width, image.height, image.pitch, image.format,
                 texture_format_is_normalised(image.format), !texture.texels.empty());
    if (!primitive.inline_words.empty()) {
        constexpr std::size_t shown = 16;
        const std::size_t count = primitive.inline_words.size();
        // Only the first 16 words are shown, but the title tells how many there are.
        show_words(("inline " + std::to_string(count) + " dwords:").c_str(),
                   std::span(primitive.inline_words).first(std::min(shown, count)));
    }
    for (u32 attribute = 0; attribute < attribute_count; ++attribute) {
        show_array(chip, attribute);
    }
    // The memory is looked up first, yet printed only when there is an address and the lookup gave
    // bytes.
    if (const auto bytes = chip_memory(positions.address, 32); positions.address && !bytes.empty()) {
        std::fprintf(stderr, "  [GPU]   bytes @0x%08llX:", static_cast<unsigned long long>(positions.address));
        for (const u8 byte : bytes) {
            std::fprintf(stderr, " %02X", byte);
        }
        std::fputc('\n', stderr);
    }
    std::fputs("  [GPU]   indices:", stderr);
    for (std::size_t i = 0; i < std::min<std::size_t>(primitive.indices.size(), 8); ++i) {
        std::fprintf(stderr, " %u", primitive.indices[i]);
    }
    std::fputc('\n', stderr);
    // The position comes after shading, so it can be set against the raw bytes above.
    for (std::size_t i = 0; i < std::min<std::size_t>(draw.vertices.size(), 3); ++i) {
        const ShadedVertex& vertex = draw.vertices[i];
        std::fprintf(stderr, "  [GPU]   uv[%zu] = %.3f %.3f\n", i, vertex.texcoords[0].x, vertex.texcoords[0].y);
        std::fprintf(stderr, "  [GPU]   v[%zu] = %.3f %.3f %.3f %.3f\n", i, vertex.position.x, vertex.position.y,
                     vertex.position.z, vertex.position.w);
    }
}

// Needs at least three vertices in the draw, as the last loop reads them by index; trace_draw
// makes sure of that.
void trace_program(const GraphicsChip& chip, const FinishedDraw& draw) {
    const std::vector<u32>& indices = chip.primitive.indices;
    std::fprintf(stderr, "[VTRACE] prim %u n %zu idx", static_cast<u32>(chip.primitive.kind), draw.vertices.size());
    for (std::size_t i = 0; i < std::min<std::size_t>(indices.size(), 3); ++i) {
        std::fprintf(stderr, " %u", indices[i]);
    }
    std::fputc('\n', stderr);
    // Works on a copy: attributes without an array keep their immediate values, and the chip's own
    // values stay untouched.
    VertexInputs inputs = chip.immediate;
    // Reads the inputs of the first vertex again from memory. A draw without indices shows vertex
    // 0.
    VertexReader(chip).read(indices.empty() ? 0 : indices[0], inputs);
    for (u32 attribute = 0; attribute < attribute_count; ++attribute) {
        const VertexArray array = vertex_array(chip, attribute);
        const Register& value = inputs[attribute];
        if (array.components) {
            std::fprintf(stderr, "[VTRACE]   v%u off %08llX type %u size %u stride %u = %g %g %g %g\n", attribute,
                         static_cast<unsigned long long>(array.address), array.type, array.components, array.stride,
                         value[0], value[1], value[2], value[3]);
        }
    }
    for (const u32 i : {58, 59, 96, 97, 112, 113, 114, 115}) {
        const Register& value = chip.program.constants[i];
        std::fprintf(stderr, "[VTRACE]   c[%u] %g %g %g %g\n", i, value[0], value[1], value[2], value[3]);
    }
    for (u32 i = 0; i < 3; ++i) {
        const Vec4& position = draw.vertices[i].position;
        std::fprintf(stderr, "[VTRACE]   out%u pos %g %g %g %g\n", i, position.x, position.y, position.z, position.w);
    }
}

}  // namespace

bool methods_are_traced = true;  // until the first one has come: then the environment is known

void trace_method(const GraphicsChip& chip, u32 subchannel, u32 method, u32 word) {
    // With no switch on, this turns false at the first method. trace_frame_end sets it again when
    // a frame is to be recorded.
    methods_are_traced = is_verbose() || frame_trace == FrameTrace::records;
    if (is_verbose()) {
        show_first_uses(subchannel, method, word);
    }
    if (frame_trace == FrameTrace::records) {
        trace_method_of_frame(chip, subchannel, method, word);
    }
}

void trace_draw(const GraphicsChip& chip, const FinishedDraw& draw) {
    if (frame_trace == FrameTrace::records) {
        trace_draw_of_frame(chip, draw);
    }
    static u32 shown_draws = 0;
    // Only draws that are really shown count towards the six.
    if (is_verbose() && shown_draws < 6) {
        ++shown_draws;
        show_draw(chip, draw);
    }
    constexpr u32 interval = 20'000;
    static const char* const text = std::getenv("RECOMP_VSH_TRACE");
    // Text that is not a number gives 0, which leaves the trace off.
    static s32 traces_left = text ? std::atoi(text) : 0;
    // Takes one batch in 20000, so that a few traces spread over a long run. With N = 3 they may
    // fall on batches 20000, 40000 and 60000; a draw without a program or with fewer than three
    // vertices does not use up a trace.
    if (traces_left > 0 && draw.runs_program && draw.vertices.size() >= 3 &&
        chip.statistics.program_batches % interval == 0) {
        --traces_left;
        trace_program(chip, draw);
    }
}

void trace_flip(const GraphicsChip& chip) {
    // The switch is tested first, so flips in a quiet run do not count against the limit.
    if (static runtime::LogLimit limit(8); is_verbose() && limit.passes()) {
        std::fprintf(stderr, "  [GPU] flip %u: read=%u write=%u\n", chip.statistics.flips, chip.word(Method::flip_read),
                     chip.word(Method::flip_write));
    }
}

void trace_frame_end(const GraphicsChip& chip) {
    static const char* const trigger = std::getenv("RECOMP_FRAME_TRACE");
    if (!trigger) {
        return;
    }
    std::error_code error;
    // With the error code a failed lookup does not throw; it counts as a missing file.
    const bool is_wanted = std::filesystem::exists(trigger, error);
    // Comes before the look at the file, so a trace ends after one frame even if the file was
    // removed meanwhile. A file made during frame 10 starts the trace at the end of frame 10, and
    // the end of frame 11 closes it.
    if (frame_trace == FrameTrace::records) {
        frame_trace = FrameTrace::is_done;
        std::fputs("[FTRACE] end of frame\n", stderr);
    } else if (!is_wanted) {
        frame_trace = FrameTrace::waits;
    } else if (frame_trace == FrameTrace::waits) {
        frame_trace = FrameTrace::records;
        std::fprintf(stderr, "[FTRACE] frame begins (flip %u)\n", chip.statistics.flips);
    }
    // Must be renewed here too: while the flag is false nothing else may call for methods, and the
    // new frame would go by without them.
    methods_are_traced = is_verbose() || frame_trace == FrameTrace::records;
}

}  // namespace nv2a
