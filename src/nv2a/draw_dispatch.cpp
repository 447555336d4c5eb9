// Draws, clears and flips.
#include "nv2a/draw_dispatch.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "gpu/game_window.h"
#include "gpu/plain_frame.h"
#include "gpu/window_overlay.h"
#include "guest/memory.h"
#include "nv2a/draw_settings.h"
#include "nv2a/picture_dumps.h"
#include "nv2a/push_buffer_report.h"
#include "nv2a/vertex_fetch.h"

namespace nv2a {

namespace {

constexpr u32 position_attribute = 0, diffuse_attribute = 3, specular_attribute = 4, texcoord_attribute = 9;

/// The vertices of one draw. The draws take turns with the same memory.
struct Batch {
    // Refilled by each `Shader`, so the contents hold only until the next draw begins.
    std::vector<ShadedVertex> vertices;
    std::vector<u32> places;     // in `vertices`, of each vertex of the primitive
    std::vector<u32> triangles;  // three places each
};
Batch batch;

bool runs_vertex_program(const GraphicsChip& chip) {
    // The environment is read once, at the first call; later changes to it have no effect.
    static const bool is_off = std::getenv("RECOMP_NO_VSH") != nullptr;
    return (chip.word(Method::vertex_mode) & 3) == 2 && !is_off;
}

/// Vertices that need no program have their position in pixels already. Their depth may run from 0 to 1.
ShadedVertex vertex_on_screen(const VertexInputs& inputs, f32 deepest) {
    const Register& position = inputs[position_attribute];
    // Depths up to 1 are stretched to the units of the depth buffer: 0.5 becomes 32767.5 with 16
    // bits. Greater values are taken to be in those units already.
    const f32 z = position[2] <= 1 ? position[2] * deepest : position[2];
    ShadedVertex vertex{.position = {position[0], position[1], z, 1},
                        .diffuse = inputs[diffuse_attribute],
                        .specular = inputs[specular_attribute]};
    for (u32 i = 0; i < texture_stages; ++i) {
        vertex.texcoords[i] = std::bit_cast<Vec4>(inputs[texcoord_attribute + i]);
    }
    return vertex;
}

struct Range {
    // The ends start the wrong way round, so the first number added sets both. A range without
    // numbers has a negative length and touches nothing, which makes an empty batch count as off
    // screen.
    f32 low = 1e30f, high = -1e30f;
    void add(f32 number) {
        low = std::min(low, number);
        high = std::max(high, number);
    }
    f32 length() const { return high - low; }
};

/// Whether the vertices lie in the clip rectangle, at least in part, and are too far apart for objects of a world.
bool is_on_screen(const graphics::Rect& clip) {
    Range x, y;
    for (const ShadedVertex& vertex : batch.vertices) {
        x.add(vertex.position.x);
        y.add(vertex.position.y);
    }
    const auto touches = [](const Range& range, s32 begin, u32 size) {
        return range.high >= static_cast<f32>(begin) && range.low <= static_cast<f32>(begin) + static_cast<f32>(size);
    };
    constexpr f32 least_length = 8;
    return touches(x, clip.x, clip.width) && touches(y, clip.y, clip.height) &&
           (x.length() >= least_length || y.length() >= least_length);
}

/// Fills the batch. A vertex with the same index as one shortly before it is the same vertex.
class Shader {
  public:
    explicit Shader(GraphicsChip& chip) : chip_(chip), runs_program_(runs_vertex_program(chip)) {
        // Bits 4 to 7 of the surface format tell the depth format; 1 is the one with 16 bits, and
        // the others are treated as having 24 bits of depth.
        const bool has_16_bits = (chip.word(Method::surface_format) >> 4 & 15) == 1;
        deepest_ = has_16_bits ? 0xFFFF : 0xFF'FFFF;
        // Clearing keeps the memory of earlier draws. It also means that two of these objects must
        // not be filling the batch at the same time.
        batch.vertices.clear();
        batch.places.clear();
    }

    bool add(const VertexInputs& inputs) {
        // The place is noted before the vertex is appended, when the size is still the index that
        // the new vertex will get.
        batch.places.push_back(static_cast<u32>(batch.vertices.size()));
        if (!runs_program_) {
            batch.vertices.push_back(vertex_on_screen(inputs, deepest_));
            return true;
        }
        // The program writes straight into the new element. When it fails, the unfinished vertex
        // stays in the batch, so callers have to give up the whole batch on false.
        return nv2a_vsh_run(chip_.program, inputs, batch.vertices.emplace_back());
    }

    bool add(u32 index, const VertexReader& reader, VertexInputs& inputs) {
        // Each index has one slot, its remainder by 64: 70 goes to slot 6 and pushes out index 6.
        // A vertex that was pushed out is just shaded again and stored a second time.
        Known& known = known_[index % std::size(known_)];
        // Unused slots hold index 0, so without the test of `place` the first vertex 0 would be
        // taken for a known one.
        if (known.place != none && known.index == index) {
            batch.places.push_back(known.place);
            return true;
        }
        // Has to come before `add`, which appends the vertex and so changes the size.
        known = {index, static_cast<u32>(batch.vertices.size())};
        reader.read(index, inputs);
        return add(inputs);
    }

    bool runs_program() const { return runs_program_; }

  private:
    static constexpr u32 none = ~0u;
    struct Known {
        u32 index = 0, place = none;
    };
    GraphicsChip& chip_;
    bool runs_program_;
    f32 deepest_;
    Known known_[64];
};

/// Where no array and no program tell a colour, vertices are white.
VertexInputs first_inputs(const GraphicsChip& chip, const VertexReader& reader, bool runs_program) {
    // The callers pass this one copy again for each vertex, so a register that the reader leaves
    // alone keeps its value from here.
    VertexInputs inputs = chip.immediate;
    if (!runs_program && !reader.has(diffuse_attribute)) {
        inputs[diffuse_attribute] = {1, 1, 1, 1};
    }
    return inputs;
}

bool shade_inline_vertices(GraphicsChip& chip, Shader& shader) {
    const auto words = std::as_bytes(std::span(chip.primitive.inline_words));
    const std::span<const u8> bytes(reinterpret_cast<const u8*>(words.data()), words.size());
    u32 vertex_size = 0;
    const VertexReader reader(chip, bytes, vertex_size);
    // A size of 0 must be caught here, as the count below divides by it. Inline vertices need a
    // position array even when a program runs, unlike indexed ones.
    if (!vertex_size || !reader.has(position_attribute)) {
        return false;
    }
    VertexInputs inputs = first_inputs(chip, reader, shader.runs_program());
    // Bytes left over after the last whole vertex are ignored: 100 bytes at 24 for each vertex
    // give 4 vertices.
    const u32 count = static_cast<u32>(std::min<std::size_t>(bytes.size() / vertex_size, most_vertices));
    for (u32 i = 0; i < count; ++i) {
        reader.read(i, inputs);
        if (!shader.add(inputs)) {
            return false;
        }
    }
    return true;
}

bool shade_indexed_vertices(GraphicsChip& chip, Shader& shader) {
    const VertexReader reader(chip);
    if (!shader.runs_program() && !reader.has(position_attribute)) {
        return false;
    }
    VertexInputs inputs = first_inputs(chip, reader, shader.runs_program());
    // Stops at the first vertex that fails. No indices at all count as success and leave the batch
    // empty.
    return std::ranges::all_of(chip.primitive.indices, [&](u32 index) { return shader.add(index, reader, inputs); });
}

/// False when there is nothing to draw.
bool shade_vertices(GraphicsChip& chip, const graphics::Rect& clip) {
    Shader shader(chip);
    const OpenPrimitive& primitive = chip.primitive;
    bool is_whole;
    // The first kind of data present wins: immediate vertices, then inline words, then indices.
    if (!primitive.immediate.empty()) {
        is_whole =
            std::ranges::all_of(primitive.immediate, [&](const VertexInputs& inputs) { return shader.add(inputs); });
    } else if (!primitive.inline_words.empty()) {
        is_whole = shade_inline_vertices(chip, shader);
    } else {
        is_whole = shade_indexed_vertices(chip, shader);
    }
    ChipStatistics& statistics = chip.statistics;
    statistics.indices += batch.places.size();
    // The test for the screen below is only for vertices used without a program. Batches that a
    // program has shaded in full are drawn wherever they lie.
    if (is_whole && shader.runs_program()) {
        ++statistics.program_batches;
        statistics.program_vertices += static_cast<u32>(batch.vertices.size());
    } else if (!is_whole || !is_on_screen(clip)) {
        ++statistics.skipped_batches;
        return false;
    }
    return true;
}

void list_triangles(Primitive kind) {
    const u32 count = static_cast<u32>(batch.places.size());
    batch.triangles.resize(triangle_list_size(kind, count));
    triangle_list_make(kind, count, batch.triangles.data());
    // The list so far counts vertices in the order of the primitive, which may repeat some. For
    // indices 7, 8, 9, 7 the places are 0, 1, 2, 0, so a corner 3 becomes 0.
    for (u32& corner : batch.triangles) {
        corner = batch.places[corner];
    }
}

/// The picture is stretched to 16:9 when it is shown. Flat pictures that do not fill it, such as texts, are drawn
/// narrower before.
void squeeze(const graphics::Rect& clip) {
    constexpr u32 least_width = 512;
    // Only surfaces of 4:3 qualify, such as 640 by 480, where both products are 1920. Smaller or
    // differently shaped ones are left alone.
    const bool is_picture = clip.width >= least_width && clip.width * 3 == clip.height * 4;
    // A w of 1 means no perspective; a single vertex with another w keeps the whole batch as it
    // is.
    const auto is_flat = [](const ShadedVertex& vertex) { return std::fabs(vertex.position.w - 1) < 0.0001f; };
    const bool is_wide = gpu::frame_aspect() == gpu::Aspect::sixteen_to_nine;
    if (!is_wide || !is_picture || !std::ranges::all_of(batch.vertices, is_flat)) {
        return;
    }
    Range x;
    for (const ShadedVertex& vertex : batch.vertices) {
        x.add(vertex.position.x);
    }
    const f32 left = static_cast<f32>(clip.x), width = static_cast<f32>(clip.width);
    // What reaches both edges, to within a pixel, is a background or a fade and must go on
    // covering the full width.
    if (x.low <= left + 1 && x.high >= left + width - 1) {
        return;
    }
    const f32 centre = left + width / 2;
    for (ShadedVertex& vertex : batch.vertices) {
        // 0.75 is 4:3 divided by 16:9. With the centre at 320, x = 120 moves to 170.
        vertex.position.x = (vertex.position.x - centre) * 0.75f + centre;
    }
}

/// Small surfaces are textures in the making: the picture is the largest one.
void choose_shown_surface(GraphicsChip& chip, const Target& target) {
    const auto area = [](const graphics::Rect& clip) { return u64{clip.width} * clip.height; };
    // The first surface drawn to after a flip replaces the old choice whatever its size. After
    // that an equal area is enough, so of two equally large surfaces the later one is shown.
    if (chip.has_flipped || !chip.shown.address || area(target.clip) >= area(chip.shown.clip)) {
        chip.has_flipped = false;
        chip.shown = {target.colour.address, target.colour.pitch, target.colour.pixel_bytes, target.clip};
    }
}

u32 in_window(u32 physical) {
    return guest::contiguous_window + physical;
}

/// RECOMP_RASTER_TEST: a triangle over each picture, to see whether any are drawn at all.
void draw_test_triangle(const Target& target) {
    static const bool is_on = std::getenv("RECOMP_RASTER_TEST") != nullptr;
    if (!is_on || target.colour.bytes.empty()) {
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
    ++chip.statistics.draws;
    const DrawSettings settings = draw_settings(chip);
    RasterCounts counts;
    // The vertices are shaded even without a colour surface, which keeps the statistics complete.
    // Squeezing has to wait until the batch is filled and be done before the triangles are drawn.
    if (shade_vertices(chip, settings.target.clip) && !settings.target.colour.bytes.empty()) {
        squeeze(settings.target.clip);
        list_triangles(chip.primitive.kind);
        counts = raster_draw(settings, batch.vertices, batch.triangles);
        chip.statistics.raster += counts;
    }
    if (chip.word(Method::count_enable)) {
        chip.counted_pixels += counts.pixels_passed;
    }
    if (counts.drawn) {
        choose_shown_surface(chip, settings.target);
    }
    // Skipped draws are reported too, with the counts as they started. The vertices are those of
    // the shared batch, after any squeezing.
    report_draw(chip, {settings, batch.vertices, runs_vertex_program(chip), counts});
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
        // With 24 bits of depth the stencil takes the lowest byte: 0x12345678 clears depth to
        // 0x123456 and stencil to 0x78. With 16 bits the depth is the low half, and there is no
        // stencil.
        values.depth = has_16_bits ? depth_stencil & 0xFFFF : depth_stencil >> 8;
    }
    if (flags & clears_stencil && !has_16_bits) {
        values.stencil = static_cast<u8>(depth_stencil);
    }
    raster_clear(target, values);
    ++chip.statistics.clears;

    draw_test_triangle(target);
    if (values.colour && !target.colour.bytes.empty()) {
        // Until the first flip the window is pointed at whichever surface is cleared; from then on
        // `flip` decides.
        if (chip.statistics.flips == 0) {
            xbox_FramebufferWindowSet(in_window(target.colour.address), target.colour.pitch);
        }
        xbox_FramebufferWindowStart();
    }
}

void flip(GraphicsChip& chip) {
    ChipStatistics& statistics = chip.statistics;
    ++statistics.flips;
    // The draws since the last flip, so the count kept for that must be updated only afterwards.
    xbox_FramebufferWindowFrameStats(static_cast<s32>(statistics.draws - statistics.draws_at_flip));
    statistics.draws_at_flip = statistics.draws;
    if (chip.shown.address) {
        xbox_FramebufferWindowSet(in_window(chip.shown.address), chip.shown.pitch);
        xbox_FramebufferWindowPresent(in_window(chip.shown.address), chip.shown.pitch);
    } else {
        // No draw has chosen a surface yet, so the current target is presented, if it has any
        // memory.
        const Target target = draw_target(chip);
        if (!target.colour.bytes.empty()) {
            xbox_FramebufferWindowPresent(in_window(target.colour.address), target.colour.pitch);
        }
    }
    dump_after_flip(chip);
    // Lets the next draw that counts choose anew. The old choice itself stays, so a flip with no
    // draws before it presents the same surface again.
    chip.has_flipped = true;
}

}  // namespace nv2a
