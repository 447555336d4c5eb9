// The picture is filled in bands of rows, which threads take in turns. Each draws its part of all triangles in their
// order, so that no pixel is ever touched by two threads.
#include "nv2a/software_raster.h"

#include <algorithm>
#include <cmath>

#include "nv2a/pixel_colours.h"
#include "nv2a/pixel_output.h"
#include "nv2a/raster_workers.h"
#include "nv2a/triangle_setup.h"

namespace nv2a {
namespace {

/// All that the threads need. Kept from draw to draw for its memory.
struct Fill {
    DrawState state;
    Target target;
    Fog fog;
    ColourSettings colours;
    // Set afresh by raster_draw for each draw, before any band is filled.
    bool has_colours = false;  // false: only depth and stencil are written
    ScreenTriangles triangles;
    s32 band_rows = 0;
    // Each entry is an index into triangles.list. The indices of a band ascend, which keeps the
    // triangles of a draw in their order wherever they overlap.
    std::vector<std::vector<u32>> bands;  // the triangles of each band
    // One entry for each band, so that threads never add to the same counters. raster_draw sums
    // them once all bands are done.
    std::vector<RasterCounts> counts;     // of each band
};

bool surface_holds(const Surface& surface, const graphics::Rect& clip);
void list_triangles(Fill& fill, std::span<const ShadedVertex> vertices, std::span<const u32> indices);
u64 sort_into_bands(Fill& fill);
void fill_band(Fill& fill, u32 band);

}  // namespace

// raster_draw folds the counts of the bands together here, so a counter that is added to the
// struct has to be added here too, or its share from the bands is lost.
RasterCounts& RasterCounts::operator+=(const RasterCounts& other) {
    drawn += other.drawn;
    behind_eye += other.behind_eye;
    degenerate += other.degenerate;
    off_surface += other.off_surface;
    pixels_written += other.pixels_written;
    pixels_passed += other.pixels_passed;
    pixels_behind += other.pixels_behind;
    return *this;
}

// Lists the triangles that can be seen, sorts them into bands, and fills the bands here or on
// several threads. All calls share one Fill, so two draws must not run at the same time. A colour
// surface with an unfit pixel size, or one too small for the clip rectangle, ends the draw with
// all counts at zero, even if only depth would be written.
RasterCounts raster_draw(const DrawSettings& settings, std::span<const ShadedVertex> vertices,
                         std::span<const u32> indices) {
    const Surface& colour = settings.target.colour;
    if ((colour.pixel_bytes != 2 && colour.pixel_bytes != 4) || !surface_holds(colour, settings.target.clip)) {
        return {};
    }
    static Fill& fill = *new Fill;  // never destroyed: threads may still draw when the program ends
    fill.state = settings.state;
    fill.target = settings.target;
    fill.fog = settings.fog;
    // A depth surface that does not hold the whole clip rectangle is swapped for an empty one, so
    // the draw goes on without it. Only the copy in Fill changes, not the caller's settings.
    if (!surface_holds(fill.target.depth, fill.target.clip)) {
        fill.target.depth = {};
    }
    list_triangles(fill, vertices, indices);
    const ScreenTriangles& triangles = fill.triangles;
    RasterCounts counts{.drawn = static_cast<u32>(triangles.list.size()),
                        .behind_eye = triangles.behind_eye,
                        .degenerate = triangles.degenerate,
                        .off_surface = triangles.off_surface};
    if (triangles.list.empty()) {
        return counts;
    }

    colour_settings_prepare(settings, fill.colours);
    const CombinerProgram& program = fill.colours.combiners.program;
    // Colours are costly, so they are worked out only if something depends on them: they are
    // written, the alpha test may reject a pixel, or a texture stage in clip mode has a say in
    // which pixels are drawn.
    fill.has_colours = fill.state.write_mask != 0 || fill.state.alpha_compare != Compare::always;
    for (u32 i = 0; i < texture_stages; ++i) {
        fill.has_colours |= texture_mode(program, i) == TextureMode::clip;
    }

    constexpr u64 worth_waking_threads = 8192;  // pixels
    // The sorting is needed in both cases, as it also makes the bands. A single triangle with a
    // box of 100 x 80 pixels counts as 8000 and is drawn on the calling thread; one of 128 x 64
    // reaches 8192 and goes to the workers.
    const bool is_small = sort_into_bands(fill) < worth_waking_threads;
    // Needs no capture, as `fill` is static.
    const auto work = [](u32 band) { fill_band(fill, band); };
    const u32 bands = static_cast<u32>(fill.bands.size());
    if (is_small) {
        for (u32 band = 0; band < bands; ++band) {
            work(band);
        }
    } else {
        work_in_parallel(bands, work);
    }
    for (const RasterCounts& band : fill.counts) {
        counts += band;
    }
    return counts;
}

// Fills the clip rectangle row by row. Colour and depth are checked apart, so a depth surface that
// is missing or too small does not stop the colour from being cleared.
void raster_clear(const Target& target, const ClearValues& values) {
    // The unnamed Word argument only carries the type of a pixel. clip.x is added after the cast
    // and so counts pixels, while the row offset counts bytes and is worked out in 64 bits.
    const auto each_row = [&clip = target.clip]<class Word>(const Surface& surface, Word, auto change) {
        for (u32 row = 0; row < clip.height; ++row) {
            const u64 offset = (static_cast<u64>(clip.y) + row) * surface.pitch;
            change(std::span(reinterpret_cast<Word*>(surface.bytes.data() + offset) + clip.x, clip.width));
        }
    };
    const auto fill_rows = [&](const Surface& surface, u32 value) {
        if (surface.pixel_bytes == 4) {
            each_row(surface, u32{}, [=](std::span<u32> row) { std::ranges::fill(row, value); });
        } else if (surface.pixel_bytes == 2) {
            each_row(surface, u16{}, [=](std::span<u16> row) { std::ranges::fill(row, static_cast<u16>(value)); });
        }
    };

    const Surface &colour = target.colour, &depth = target.depth;
    if (values.colour && surface_holds(colour, target.clip)) {
        fill_rows(colour, colour.pixel_bytes == 2 ? colour_to_r5g6b5(*values.colour) : *values.colour);
    }
    if (!surface_holds(depth, target.clip)) {
        return;
    }
    // Depth of 16 bits has no stencil beside it, so a stencil value is ignored here.
    if (depth.pixel_bytes == 2) {
        if (values.depth) {
            fill_rows(depth, *values.depth);
        }
        return;
    }
    // A 32-bit word has depth in its upper 24 bits and stencil in the lowest 8; `kept` marks the
    // bits that stay. Clearing only the stencil to 0x80 gives kept = 0xFFFFFF00 and set = 0x80, so
    // 0x12345678 becomes 0x12345680. With both values nothing is kept and a plain fill will do;
    // with neither, the surface is left alone.
    const u32 kept = (values.depth ? 0 : ~0xFFu) | (values.stencil ? 0 : 0xFFu);
    const u32 set = values.depth.value_or(0) << 8 | values.stencil.value_or(0);
    if (kept == 0) {
        fill_rows(depth, set);
    } else if (kept != ~0u) {
        each_row(depth, u32{}, [=](std::span<u32> row) {
            std::ranges::transform(row, row.begin(), [=](u32 word) { return (word & kept) | set; });
        });
    }
}

f32 fog_factor(const Fog& fog, f32 distance) {
    enum Mode : u32 {
        exponential = 0x800,
        exponential_squared,
        exponential_both_sides,
        squared_both_sides,
        both_sides
    };
    if (!fog.is_on) {
        return 1;
    }
    const f32 density = fog.scale * distance;
    // The linear form, which also serves each mode that is not matched below. A scale of -0.01, a
    // distance of 50 and a bias of 2 give -0.5 + 2 - 1 = 0.5.
    f32 factor = density + fog.bias - 1;
    if (fog.mode == exponential || fog.mode == exponential_both_sides) {
        // With a bias of 1.5 the power alone is left: a density of 0 gives 1, and -0.25 gives 2^-4
        // = 0.0625.
        factor = std::exp2(16 * density) + fog.bias - 1.5f;
    } else if (fog.mode == exponential_squared || fog.mode == squared_both_sides) {
        factor = std::exp2(-32 * density * density) + fog.bias - 1.5f;
    }
    // Relies on the three modes for both sides having consecutive values. The sign must go before
    // the clamp: -0.3 becomes 0.3 here, but would otherwise end as 0.
    if (fog.mode >= exponential_both_sides && fog.mode <= both_sides) {
        factor = std::fabs(factor);
    }
    // clamp would pass NaN through, and an infinite distance times a scale of 0 is NaN. Such a
    // pixel gets no fog.
    return std::isnan(factor) ? 1 : std::clamp(factor, 0.0f, 1.0f);
}

namespace {

/// Whether all pixels of the clip rectangle lie in the surface's memory.
bool surface_holds(const Surface& surface, const graphics::Rect& clip) {
    // Negative corners have to be refused before the casts below, which would turn them into huge
    // numbers.
    if (surface.bytes.empty() || clip.width == 0 || clip.height == 0 || clip.x < 0 || clip.y < 0) {
        return false;
    }
    const u64 columns = static_cast<u64>(clip.x) + clip.width, last_row = static_cast<u64>(clip.y) + clip.height - 1;
    // The last row needs memory only up to its last column, not a full pitch. A clip of 640 x 480
    // at the origin, with 4 bytes per pixel and a pitch of 2560, needs 479 * 2560 + 2560 = 1228800
    // bytes.
    return last_row * surface.pitch + columns * surface.pixel_bytes <= surface.bytes.size();
}

// Empties the lists of the previous draw but keeps their memory, then hands each triangle to
// triangle_add, which fills the list and the counts of those left out. One or two indices left
// over at the end are ignored, and a triangle with an index out of range appears in no count.
void list_triangles(Fill& fill, std::span<const ShadedVertex> vertices, std::span<const u32> indices) {
    ScreenTriangles& triangles = fill.triangles;
    triangles.list.clear();
    triangles.cut_vertices.clear();
    triangles.behind_eye = triangles.degenerate = triangles.off_surface = 0;
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        const u32 a = indices[i], b = indices[i + 1], c = indices[i + 2];
        if (std::max({a, b, c}) < vertices.size()) {
            triangle_add({&vertices[a], &vertices[b], &vertices[c]}, fill.target.clip, fill.state.culling, triangles);
        }
    }
}

/// Returns how many pixels there may be to fill.
u64 sort_into_bands(Fill& fill) {
    constexpr s32 fewest_rows = 16, most_bands = 64;
    const s32 height = static_cast<s32>(fill.target.clip.height), top = fill.target.clip.y;
    // Rounded up, so that there are never more than 64 bands. 480 rows would need only 8 per band,
    // so the minimum of 16 applies and gives 30 bands; 1080 rows give 17 per band and 64 bands.
    fill.band_rows = std::max(fewest_rows, (height + most_bands - 1) / most_bands);
    const u32 count = static_cast<u32>((height + fill.band_rows - 1) / fill.band_rows);
    fill.bands.resize(count);
    std::ranges::for_each(fill.bands, [](std::vector<u32>& band) { band.clear(); });
    fill.counts.assign(count, {});

    u64 pixels = 0;
    for (u32 i = 0; i < fill.triangles.list.size(); ++i) {
        const PixelRange &columns = fill.triangles.list[i].columns, &rows = fill.triangles.list[i].rows;
        // The area of the box around the triangle, so the sum is an estimate: it includes box
        // pixels outside the triangle and counts overlaps repeatedly.
        pixels += static_cast<u64>(columns.end - columns.begin) * static_cast<u64>(rows.end - rows.begin);
        // Row ends are exclusive, hence the - 1. With 16 rows per band and a top of 0, rows 10 to
        // 33 go to bands 0, 1 and 2, but rows 10 to 32 only to 0 and 1. The rows must lie within
        // the clip rectangle, or the band number would be out of range.
        for (s32 band = (rows.begin - top) / fill.band_rows; band <= (rows.end - 1 - top) / fill.band_rows; ++band) {
            fill.bands[static_cast<size_t>(band)].push_back(i);
        }
    }
    return pixels;
}

/// Gathers a triangle's pixels until there are sixteen to be tested, coloured and written together.
class TriangleFill {
  public:
    TriangleFill(const Fill& fill, const ScreenTriangle& triangle, PixelRange rows, RasterCounts& counts)
        : fill_(fill),
          triangle_(triangle),
          rows_(rows),
          counts_(counts),
          depth_(depth_slope(triangle, triangle.columns.begin, rows.begin)) {
        const DrawState& state = fill.state;
        // The offset grows with the steeper of the two slopes. Slopes of 3 and -5 with a factor of
        // 2 and a fixed offset of 1 move the depth by 1 + 2 * 5 = 11.
        depth_.start += state.depth_offset +
                        state.depth_offset_slope * std::max(std::fabs(depth_.per_column), std::fabs(depth_.per_row));
    }

    // A group may span several rows, so narrow triangles fill their lanes too. What is left at the
    // end goes out as a partial group.
    void run() {
        for (s32 row = rows_.begin; row < rows_.end; ++row) {
            const PixelRange columns = triangle_row(triangle_, row);
            for (s32 column = columns.begin; column < columns.end; ++column) {
                pixels_.x[count_] = column;
                pixels_.y[count_] = row;
                if (++count_ == lane_count) {
                    finish_group();
                }
            }
        }
        if (count_) {
            finish_group();
        }
    }

  private:
    void finish_group() {
        // Must come before the loop below, which raises count_ to the full number. With 5 pixels
        // gathered, lanes 0 to 4 are drawn.
        pixels_.is_drawn = lane_numbers < static_cast<s32>(count_);
        for (; count_ < lane_count; ++count_) {  // lanes without a pixel repeat the first one
            pixels_.x[count_] = pixels_.x[0];
            pixels_.y[count_] = pixels_.y[0];
        }
        // Reset here rather than at the end, as the function may return early.
        count_ = 0;
        // Relative to the same corner for which depth_ and slopes_ are set up: the triangle's
        // first column and the first row of its part in this band.
        const Lanes columns = (pixels_.x - triangle_.columns.begin).as<f32>(),
                    rows = (pixels_.y - rows_.begin).as<f32>();

        find_depth(columns, rows);
        depth_test(fill_.target.depth, fill_.state, pixels_);
        counts_.pixels_behind += count(pixels_.is_behind);
        if (!any(pixels_.is_drawn)) {
            return;
        }
        ColourLanes colours;
        if (fill_.has_colours) {
            // The slopes are worked out once for a triangle and band, and only when the first
            // pixel has got past the depth test. Hidden triangles never pay for them.
            if (!has_slopes_) {
                vertex_slopes(triangle_, fill_.fog, triangle_.columns.begin, rows_.begin, slopes_);
                has_slopes_ = true;
            }
            colours = pixel_colours(fill_.colours, slopes_, columns, rows, pixels_.is_drawn);
            alpha_test(fill_.state, colours[3], pixels_);
        }
        // Comes after the alpha test, so that a pixel rejected there does not leave its depth
        // behind.
        depth_write(fill_.target.depth, fill_.state, pixels_);
        const u32 passed = count(pixels_.is_drawn);
        counts_.pixels_passed += passed;
        // A write mask other than 0 also sets has_colours in raster_draw, so `colours` has been
        // filled in whenever it is used here.
        if (fill_.state.write_mask) {
            counts_.pixels_written += passed;
            colour_write(fill_.target.colour, fill_.state, pixels_, colours);
        }
    }

    /// Pixels in front of or behind all that can be shown are not drawn.
    void find_depth(const Lanes& columns, const Lanes& rows) {
        const f32 deepest = fill_.target.depth.pixel_bytes == 2 ? 0xFFFF : 0xFF'FFFF;
        const Lanes depth = static_cast<f32>(depth_.start) + columns * static_cast<f32>(depth_.per_column) +
                            rows * static_cast<f32>(depth_.per_row);
        // Accepts what rounds to a value the surface can hold: for 16 bits, -0.4 counts as 0 and
        // 65535.4 as 65535. Lanes without a pixel stay switched off.
        pixels_.is_drawn = pixels_.is_drawn & (depth > -0.5f) & (depth < deepest + 0.5f);
        // Large numbers are whole already.
        const Lanes rounded = depth + choose(depth < 1 << 22, Lanes(0.5f), 0);
        // Limited before the conversion, as lanes that are not drawn may hold depths far beyond
        // the range of an integer.
        pixels_.depth = limited(rounded, 0, deepest).as<s32>();
    }

    const Fill& fill_;
    const ScreenTriangle& triangle_;
    const PixelRange rows_;
    RasterCounts& counts_;
    Slope depth_;
    PixelGroup pixels_;
    u32 count_ = 0;
    VertexSlopes slopes_;
    bool has_slopes_ = false;
};

void fill_band(Fill& fill, u32 band) {
    const s32 begin = fill.target.clip.y + static_cast<s32>(band) * fill.band_rows, end = begin + fill.band_rows;
    RasterCounts counts;
    for (const u32 index : fill.bands[band]) {
        const ScreenTriangle& triangle = fill.triangles.list[index];
        // The last band may reach past the clip rectangle; the triangle's own end stops it there.
        const PixelRange rows{std::max(triangle.rows.begin, begin), std::min(triangle.rows.end, end)};
        TriangleFill(fill, triangle, rows, counts).run();
    }
    // Only the pixel counters are ever raised in a band. The triangle counters stay 0, so a
    // triangle that lies in several bands is not counted again in the sum.
    fill.counts[band] = counts;
}

}  // namespace

}  // namespace nv2a
