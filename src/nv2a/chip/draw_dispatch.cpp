// Draws, clears and flips.
#include "nv2a/chip/draw_dispatch.h"

#include <algorithm>
#include <bit>
#include <cstdlib>

#include "gpu/game_window.h"
#include "gpu/plain_frame.h"
#include "guest/memory.h"
#include "nv2a/chip/draw_settings.h"
#include "nv2a/chip/gpu_renderer.h"
#include "nv2a/chip/picture_dumps.h"
#include "nv2a/chip/push_buffer_report.h"
#include "nv2a/chip/vertex_batch.h"

namespace nv2a {

namespace {

// The draws take turns with the same memory.
VertexBatch batch;
std::vector<u32> triangles;  // three places in the batch each

// The list is first made of positions in the batch's sequence of corners, then each is exchanged
// for the vertex it refers to. With places 5, 9, 7 a triangle 0, 1, 2 becomes 5, 9, 7.
void list_triangles(Primitive kind) {
    const u32 count = static_cast<u32>(batch.places.size());
    triangles.resize(triangle_list_size(kind, count));
    triangle_list_make(kind, count, triangles.data());
    for (u32& corner : triangles) {
        corner = batch.places[corner];
    }
}

/// For vertices that have been placed already, a program that only hands them on.
constexpr auto program_for_placed = [] {
    constexpr u8 attributes[] = {0, 3, 4, 5, 9, 10, 11, 12};  // in the order of ShadedVertex
    std::array<VertexInstruction, std::size(attributes)> program{};
    // Copies one attribute to the output of the same number, with its components in their order;
    // the mask 15 writes all four. The last instruction has to be marked as the end of the
    // program.
    for (u32 i = 0; i < program.size(); ++i) {
        program[i].vector = VectorOperation::mov;
        program[i].a = {VertexOperand::Kind::input, attributes[i], false, {0, 1, 2, 3}};
        program[i].output = attributes[i];
        program[i].output_mask = 15;
        program[i].is_last = i + 1 == program.size();
    }
    return program;
}();

// Describes the batch in one of two layouts: raw attributes for the title's own program, or
// finished vertices for the program that hands them on. The bytes are a view of the batch's
// memory, so they must be used before the next draw fills it again.
CardVertices vertices_for_card(GraphicsChip& chip) {
    CardVertices vertices;
    const auto add = [&](u32 attribute) {
        vertices.arrays |= 1u << attribute;
        // Taken before the stride grows, so the first attribute lies at 0 and the next one
        // sizeof(Register) further. The calls must therefore come in the order in which the
        // attributes lie in memory.
        vertices.offsets[attribute] = static_cast<u8>(vertices.stride);
        vertices.stride += sizeof(Register);
    };
    const auto bytes_of = [](const auto& list) {
        return std::span(reinterpret_cast<const u8*>(list.data()), list.size() * sizeof(list[0]));
    };
    if (batch.vertices.empty()) {
        // Each round removes the lowest bit that is set: arrays 0b1001 adds attribute 0, then 3.
        for (u32 left = batch.arrays; left; left &= left - 1) {
            add(static_cast<u32>(std::countr_zero(left)));
        }
        vertices.program = nv2a_vsh_instructions(chip.program);
        vertices.bytes = bytes_of(batch.attributes);
    } else {
        for (const VertexInstruction& instruction : program_for_placed) {
            add(instruction.output);
        }
        vertices.program = program_for_placed;
        vertices.bytes = bytes_of(batch.vertices);
    }
    return vertices;
}

/// Draws with whatever draws.
RasterCounts draw_triangles(GraphicsChip& chip, const DrawSettings& settings) {
    // The zero counts also keep such a draw from choosing the surface that is shown.
    if (triangles.empty() || settings.target.colour.bytes.empty()) {
        return {};
    }
    if (!chip.draws_on_card) {
        return raster_draw(settings, batch.vertices, triangles);
    }
    nv2a_gpu_draw(chip, settings, vertices_for_card(chip), triangles);
    // The card's pixels are not counted here, only triangles: six corners are two.
    return {.drawn = static_cast<u32>(triangles.size() / 3)};
}

/// Vertices that no program has placed have no fog, and no texture without coordinates.
void adapt_to_vertices(DrawSettings& settings) {
    if (batch.runs_program) {
        return;
    }
    settings.fog.is_on = false;
    // With combiners the texture stays, even when the vertices bring no coordinates.
    if (!settings.has_combiners && !batch.has_texcoords) {
        settings.textures[0].texels = {};
    }
}

/// Small surfaces are textures in the making: the picture is the largest one.
void choose_shown_surface(GraphicsChip& chip, const Target& target) {
    const auto area = [](const graphics::Rect& clip) { return u64{clip.width} * clip.height; };
    // The first surface drawn to after a flip is taken whatever its size. Later a 256 x 256 one
    // does not displace 640 x 480, but one of equal size does, so the latest of the largest wins.
    if (chip.has_flipped || !chip.shown.address || area(target.clip) >= area(chip.shown.clip)) {
        chip.has_flipped = false;
        chip.shown = {target.colour.address, target.colour.pitch, target.colour.pixel_bytes, target.clip};
    }
}

/// The part of a surface that a clear is for; all of it as long as the title has never said so.
graphics::Rect clear_area(const GraphicsChip& chip, const graphics::Rect& clip) {
    if (!chip.uses[0][static_cast<u32>(Method::clear_rect_x) / 4]) {
        return clip;
    }
    const auto common = [](u32 pixels, s32& begin, u32& size) {
        // The word holds the first pixel in its low half and the last one, which still belongs to
        // the area, in its high half. For 0x013F'00A0 and a clip from 0 to 640 this gives 160 to
        // 320, so begin 160 and size 160. Both ends are computed before begin changes, and ranges
        // that do not meet give size 0.
        const s32 first = std::max(begin, static_cast<s32>(pixels & 0xFFFF));
        const s32 end = std::min(begin + static_cast<s32>(size), static_cast<s32>(pixels >> 16) + 1);
        begin = first;
        size = static_cast<u32>(std::max(end - first, 0));
    };
    graphics::Rect area = clip;
    common(chip.word(Method::clear_rect_x), area.x, area.width);
    common(chip.word(Method::clear_rect_y), area.y, area.height);
    return area;
}

u32 in_window(u32 physical) {
    return guest::contiguous_window + physical;
}

/// RECOMP_RASTER_TEST: a triangle over each picture, to see whether any are drawn at all.
void draw_test_triangle(const GraphicsChip& chip, const Target& target) {
    static const bool is_on = std::getenv("RECOMP_RASTER_TEST") != nullptr;
    // The triangle is drawn by the software rasterizer, so it is left out when the card draws.
    if (!is_on || target.colour.bytes.empty() || chip.draws_on_card) {
        return;
    }
    const f32 width = static_cast<f32>(target.clip.width), height = static_cast<f32>(target.clip.height);
    const Colour magenta{1, 0, 1, 1};
    const ShadedVertex corners[] = {{.position = {0.5f * width, 0.15f * height, 0, 1}, .diffuse = magenta},
                                    {.position = {0.85f * width, 0.85f * height, 0, 1}, .diffuse = magenta},
                                    {.position = {0.15f * width, 0.85f * height, 0, 1}, .diffuse = magenta}};
    constexpr u32 triangle[] = {0, 1, 2};
    raster_draw({.target = target}, corners, triangle);
}

}  // namespace

void draw_primitive(GraphicsChip& chip) {
    ChipStatistics& statistics = chip.statistics;
    DrawSettings settings = draw_settings(chip);
    RasterCounts counts;
    // The settings come first because collecting needs the clip of the target, while adapting them
    // needs the collected batch.
    if (vertices_collect(chip, settings.target.clip, chip.draws_on_card, batch)) {
        adapt_to_vertices(settings);
        list_triangles(chip.primitive.kind);
        counts = draw_triangles(chip, settings);
        if (methods_are_traced) {
            // While methods are traced, the outstanding counts are fetched at once, so that they
            // appear in the report of this draw. Otherwise they wait for finish_software_draws.
            counts += raster_take_counts();
        }
    } else {
        ++statistics.skipped_batches;
    }
    chip.counted_pixels += counts.pixels_passed;
    if (counts.drawn) {
        choose_shown_surface(chip, settings.target);
    }
    // Batches that were skipped count as draws too.
    ++statistics.draws;
    statistics.indices += batch.places.size();
    statistics.program_batches += batch.runs_program;
    statistics.program_vertices += batch.runs_program ? static_cast<u32>(batch.vertices.size()) : 0;
    statistics.raster += counts;
    report_draw(chip, {settings, batch.vertices, batch.runs_program, counts});
}

// Adds the counts that raster_draw did not return itself to the same totals as a draw does. Taking
// them through this function or the traced path keeps both totals in step.
void finish_software_draws(GraphicsChip& chip) {
    const RasterCounts counts = raster_take_counts();
    chip.counted_pixels += counts.pixels_passed;
    chip.statistics.raster += counts;
}

void clear_surface(GraphicsChip& chip, u32 flags) {
    constexpr u32 clears_depth = 1, clears_stencil = 2, clears_colour = 0xF0;
    const u32 depth_stencil = chip.word(Method::clear_depth_stencil);
    const Target target = draw_target(chip);
    const bool has_16_bits = target.depth.pixel_bytes == 2;
    ClearValues values;
    if (flags & clears_colour) {
        values.colour = chip.word(Method::clear_colour);
    }
    if (flags & clears_depth) {
        // With a 16-bit depth buffer the low half of the word is the depth and there is no
        // stencil. Otherwise the depth is the upper 24 bits and the stencil the lowest 8:
        // 0xFFFF'FF00 gives depth 0xFF'FFFF and stencil 0.
        values.depth = has_16_bits ? depth_stencil & 0xFFFF : depth_stencil >> 8;
    }
    if (flags & clears_stencil && !has_16_bits) {
        values.stencil = static_cast<u8>(depth_stencil);
    }
    // Only the copy is cut down to the cleared area; the report and the test triangle below need
    // the whole surface.
    Target cleared = target;
    cleared.clip = clear_area(chip, target.clip);
    // Returns before the count, so an empty clear neither counts nor opens the window.
    if (!cleared.clip.width || !cleared.clip.height) {
        return;
    }
    if (chip.draws_on_card) {
        nv2a_gpu_clear(cleared, values);
    } else {
        raster_clear(cleared, values);
    }
    const bool is_first = chip.statistics.clears++ == 0;
    report_clear(chip, target);

    draw_test_triangle(chip, target);
    if (values.colour && !target.colour.bytes.empty()) {
        // Until the first flip there is no chosen picture, so the surface cleared last serves as
        // the place of the frame. From then on flip sets it.
        if (chip.statistics.flips == 0) {
            gpu::plain_frame_set_place(in_window(target.colour.address), target.colour.pitch);
        }
    }
    if (is_first) {
        gpu::open_game_window();
    }
}

void flip(GraphicsChip& chip) {
    ChipStatistics& statistics = chip.statistics;
    ++statistics.flips;
    // The draws since the previous flip; the mark must be moved on only after this difference is
    // taken.
    gpu::game_window_count_frame(static_cast<s32>(statistics.draws - statistics.draws_at_flip));
    statistics.draws_at_flip = statistics.draws;
    // Nothing drawn has chosen a surface yet, so the current target is shown.
    if (!chip.shown.address) {
        choose_shown_surface(chip, draw_target(chip));
    }
    if (chip.draws_on_card) {
        nv2a_gpu_flip(chip.shown);
    } else if (chip.shown.address) {
        // The counts are collected before the picture is handed over.
        finish_software_draws(chip);
        gpu::plain_frame_set_place(in_window(chip.shown.address), chip.shown.pitch);
        gpu::plain_frame_present(in_window(chip.shown.address), chip.shown.pitch);
    }
    dump_after_flip(chip);
    trace_flip(chip);
    // Lets the next draw choose anew. Until then the old choice stays, so a flip without draws in
    // between shows the same surface again. It has to come last, because choose_shown_surface
    // above may clear the flag.
    chip.has_flipped = true;
}

}  // namespace nv2a
