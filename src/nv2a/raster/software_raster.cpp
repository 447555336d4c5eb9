// Draws wait until there are many, since most are too small for several threads. Then the picture is filled in bands of
// rows, which threads take in turns. Each draws its part of all triangles in their order, so that no pixel is ever
// touched by two threads.
#include "nv2a/raster/software_raster.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

#include "nv2a/raster/pixel_colours.h"
#include "nv2a/raster/pixel_output.h"
#include "nv2a/raster/raster_workers.h"
#include "nv2a/raster/triangle_setup.h"

namespace nv2a {
namespace {

/// What the pixels of a draw need to know.
struct WaitingDraw {
    // The settings are copied, since the caller's may change while the draw waits. `target` is the
    // one that raster_draw has checked, with an empty depth surface if the given one was too
    // small.
    DrawState state;
    Target target;
    Fog fog;
    ColourSettings colours;
    bool has_colours = false;  // false: only depth and stencil are written
    bool counts_pixels = false;
};

/// A triangle and its draw, by their numbers.
struct BandTriangle {
    // Numbers stay right when the lists that they refer to grow, which pointers might not.
    u32 draw, triangle;
};

/// Draws into one target that wait. All of it is used again for its memory.
struct WaitingPicture {
    Target target;
    // Each draw has memory of its own, so it stays in place when the vector grows. Entries from
    // `draw_count` on are left over from earlier pictures and get filled anew.
    std::vector<std::unique_ptr<WaitingDraw>> draws;
    u32 draw_count = 0;
    std::vector<ShadedVertex> vertices;  // never grows while draws wait, as triangles point into it
    ScreenTriangles triangles;
    s32 band_rows = 0;
    std::vector<std::vector<BandTriangle>> bands;
    // One for each band, so that threads can count without a lock. raster_finish adds them up.
    std::vector<RasterCounts> band_counts;
    u64 pixels = 0;  // at most so many are to be filled

    RasterCounts finished;  // pixels that nobody has asked for yet
};
// Never destroyed: threads may still draw when the program ends.
WaitingPicture& picture = *new WaitingPicture;

bool surface_holds(const Surface& surface, const graphics::Rect& clip);
bool can_wait_together(const DrawSettings& settings, const Target& target, size_t vertices);
void begin_picture(const Target& target, size_t vertices);
void prepare_draw(const DrawSettings& settings, WaitingDraw& draw);
void add_triangles(const WaitingDraw& draw, std::span<const ShadedVertex> vertices, std::span<const u32> indices);
void sort_into_bands(u32 first_triangle);
void fill_band(u32 band);

}  // namespace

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

// Only what became of the triangles is known on return. The pixel counts in the result stay 0,
// because pixels are counted when their band is filled; raster_take_counts hands them out.
RasterCounts raster_draw(const DrawSettings& settings, std::span<const ShadedVertex> vertices,
                         std::span<const u32> indices) {
    Target target = settings.target;
    // Even a draw that writes only depth needs a colour surface of 2 or 4 bytes a pixel that holds
    // the clip rectangle. Otherwise nothing is drawn or counted, and the draws that wait go on
    // waiting.
    if ((target.colour.pixel_bytes != 2 && target.colour.pixel_bytes != 4) ||
        !surface_holds(target.colour, target.clip)) {
        return {};
    }
    // This comes before the targets are compared, so that several draws with the same unusable
    // depth surface still match and can wait together.
    if (!surface_holds(target.depth, target.clip)) {
        target.depth = {};
    }
    // If the draw cannot join, finishing sets `draw_count` to 0, and the next step opens a picture
    // with room for it. When nothing waits, the answer makes no difference: raster_finish returns
    // at once and a picture is begun either way.
    if (!can_wait_together(settings, target, vertices.size())) {
        raster_finish();
    }
    if (picture.draw_count == 0) {
        begin_picture(target, vertices.size());
    }
    if (picture.draws.size() == picture.draw_count) {
        picture.draws.push_back(std::make_unique<WaitingDraw>());
    }
    WaitingDraw& draw = *picture.draws[picture.draw_count];
    draw.state = settings.state;
    draw.target = target;

    ScreenTriangles& triangles = picture.triangles;
    const u32 first = static_cast<u32>(triangles.list.size());
    // The list of triangles goes on through all waiting draws, but these three counts are for this
    // draw alone. `state` and `target` must be set by now, as add_triangles takes the culling and
    // the clip rectangle from them.
    triangles.behind_eye = triangles.degenerate = triangles.off_surface = 0;
    add_triangles(draw, vertices, indices);
    const u32 count = static_cast<u32>(triangles.list.size()) - first;
    // Without triangles the costly preparation is skipped and the next draw takes over this entry.
    // sort_into_bands must run before `draw_count` rises, since it notes that number as the draw's
    // own.
    if (count) {
        prepare_draw(settings, draw);
        sort_into_bands(first);
        ++picture.draw_count;
    }
    return {.drawn = count,
            .behind_eye = triangles.behind_eye,
            .degenerate = triangles.degenerate,
            .off_surface = triangles.off_surface};
}

void raster_finish() {
    if (picture.draw_count == 0) {
        return;
    }
    // Compared with the area of the triangles' bounding rectangles, not with pixels really
    // covered. Two triangles of 64 x 64 give 2 * 4096 = 8192, just enough for the threads.
    constexpr u64 worth_waking_threads = 8192;  // pixels
    const u32 bands = static_cast<u32>(picture.bands.size());
    if (picture.pixels >= worth_waking_threads) {
        // This returns when all bands are done, so the counts can be read below without a lock.
        work_in_parallel(bands, fill_band);
    } else {
        for (u32 band = 0; band < bands; ++band) {
            fill_band(band);
        }
    }
    for (const RasterCounts& counts : picture.band_counts) {
        picture.finished += counts;
    }
    // Only the number of draws is reset. The lists keep their old contents until begin_picture
    // clears them.
    picture.draw_count = 0;
}

RasterCounts raster_take_counts() {
    raster_finish();
    // The counts start again from zero, so each pixel is reported once.
    return std::exchange(picture.finished, {});
}

void raster_clear(const Target& target, const ClearValues& values) {
    // Waiting draws were asked for before the clear and must not write over it afterwards.
    raster_finish();
    // Calls `change` with the part of each row inside the clip rectangle. The unnamed `Word`
    // argument serves only to choose the type: the pitch counts bytes, but `clip.x` and
    // `clip.width` count words.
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
    // Colour and depth are checked apart, so a surface that is missing or too small does not keep
    // the other from being cleared.
    if (values.colour && surface_holds(colour, target.clip)) {
        // The clear colour is A8R8G8B8. For two bytes a pixel 0xFFFF8000 becomes 0xF800 | 0x0400 |
        // 0 = 0xFC00.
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
    // A word has depth in its upper 24 bits and stencil in the lower 8. To clear only the stencil
    // to 0x80, `kept` is 0xFFFFFF00 and `set` is 0x80: 0x12345601 becomes 0x12345680. If nothing
    // is kept the rows are simply filled, and if all is kept they are left alone.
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
    // The order matters: the modes that take the absolute value are tested as a range below. A
    // mode not listed here gets the linear formula.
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
    // Linear: scale -0.01, bias 2 and distance 50 give -0.5 + 2 - 1 = 0.5. The exponential modes
    // replace this value: with bias 1.5, a density of -0.125 gives 2^-2 = 0.25, and so does 0.25
    // in the squared ones.
    f32 factor = density + fog.bias - 1;
    if (fog.mode == exponential || fog.mode == exponential_both_sides) {
        factor = std::exp2(16 * density) + fog.bias - 1.5f;
    } else if (fog.mode == exponential_squared || fog.mode == squared_both_sides) {
        factor = std::exp2(-32 * density * density) + fog.bias - 1.5f;
    }
    if (fog.mode >= exponential_both_sides && fog.mode <= both_sides) {
        factor = std::fabs(factor);
    }
    // Clamping would let NaN through, which arises for instance from a scale of 0 and an infinite
    // distance. Such a pixel is left without fog.
    return std::isnan(factor) ? 1 : std::clamp(factor, 0.0f, 1.0f);
}

namespace {

/// Whether all pixels of the clip rectangle lie in the surface's memory.
bool surface_holds(const Surface& surface, const graphics::Rect& clip) {
    // An empty rectangle is refused here also because a height of 0 would make `last_row` wrap
    // around.
    if (surface.bytes.empty() || clip.width == 0 || clip.height == 0 || clip.x < 0 || clip.y < 0) {
        return false;
    }
    // The last row needs only its columns, not the whole pitch: 640 x 480 pixels of 4 bytes with a
    // pitch of 4096 need 479 * 4096 + 2560 = 1964544 bytes. The sums have 64 bits so that large
    // values cannot overflow.
    const u64 columns = static_cast<u64>(clip.x) + clip.width, last_row = static_cast<u64>(clip.y) + clip.height - 1;
    return last_row * surface.pitch + columns * surface.pixel_bytes <= surface.bytes.size();
}

// Spans that merely touch do not overlap, and an empty one overlaps nothing.
bool overlap(std::span<const u8> a, std::span<const u8> b) {
    return !a.empty() && !b.empty() && a.data() < b.data() + b.size() && b.data() < a.data() + a.size();
}

/// Whether a draw may join those that wait: it goes into the same target, reads nothing from there, and finds room.
bool can_wait_together(const DrawSettings& settings, const Target& target, size_t vertices) {
    constexpr u32 most_draws = 128, many_triangles = 1 << 17;
    const auto is_same = [](const Surface& a, const Surface& b) {
        return a.bytes.data() == b.bytes.data() && a.bytes.size() == b.bytes.size() && a.pitch == b.pitch &&
               a.pixel_bytes == b.pixel_bytes;
    };
    const Target& first = picture.target;
    return picture.draw_count < most_draws && picture.triangles.list.size() < many_triangles &&
           picture.vertices.size() + vertices <= picture.vertices.capacity() && is_same(first.colour, target.colour) &&
           is_same(first.depth, target.depth) && first.clip == target.clip &&
           std::ranges::none_of(settings.textures, [&first](const BoundTexture& texture) {
               // A texture that lies in the target must show what the waiting draws put there, so
               // they have to be finished first.
               return overlap(texture.texels, first.colour.bytes) || overlap(texture.texels, first.depth.bytes);
           });
}

// To be called only when no draw waits, as it throws away the triangles and vertices of the last
// picture.
void begin_picture(const Target& target, size_t vertices) {
    constexpr size_t usual_vertices = 1 << 17;
    picture.target = target;
    picture.vertices.clear();
    // Makes room for the usual number, or for the first draw's vertices if it has more, so that
    // this draw fits in any case.
    picture.vertices.reserve(std::max(vertices, usual_vertices));
    picture.triangles.list.clear();
    picture.triangles.cut_vertices.clear();
    picture.pixels = 0;

    constexpr s32 fewest_rows = 16, most_bands = 64;
    const s32 height = static_cast<s32>(target.clip.height);
    // Both divisions round up, so there are at most 64 bands. A height of 480 gives bands of 16
    // rows, 30 in all; 1080 gives 17 rows and 64 bands.
    picture.band_rows = std::max(fewest_rows, (height + most_bands - 1) / most_bands);
    picture.bands.resize(static_cast<size_t>((height + picture.band_rows - 1) / picture.band_rows));
    // Resizing keeps the old lists in those bands that existed before, so they must be emptied.
    std::ranges::for_each(picture.bands, [](std::vector<BandTriangle>& band) { band.clear(); });
    picture.band_counts.assign(picture.bands.size(), {});
}

void prepare_draw(const DrawSettings& settings, WaitingDraw& draw) {
    draw.fog = settings.fog;
    draw.counts_pixels = settings.counts_pixels;
    colour_settings_prepare(settings, draw.colours);
    const CombinerProgram& program = draw.colours.combiners.program;
    // Colours are also worked out when none are written if they can still reject a pixel: by the
    // alpha test, or by a texture stage in clip mode. The program is read after
    // colour_settings_prepare, which is given `draw.colours` to fill.
    draw.has_colours = draw.state.write_mask != 0 || draw.state.alpha_compare != Compare::always;
    for (u32 i = 0; i < texture_stages; ++i) {
        draw.has_colours |= texture_mode(program, i) == TextureMode::clip;
    }
}

void add_triangles(const WaitingDraw& draw, std::span<const ShadedVertex> vertices, std::span<const u32> indices) {
    // Taken before the insertion, this is where the new vertices will begin. It stays right
    // because room for them was made sure of beforehand. Indices count from the draw's own first
    // vertex.
    const ShadedVertex* const kept = picture.vertices.data() + picture.vertices.size();
    picture.vertices.insert(picture.vertices.end(), vertices.begin(), vertices.end());
    // One or two indices left at the end make no triangle: 7 indices give 2.
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        const u32 a = indices[i], b = indices[i + 1], c = indices[i + 2];
        if (std::max({a, b, c}) < vertices.size()) {
            triangle_add({kept + a, kept + b, kept + c}, draw.target.clip, draw.state.culling, picture.triangles);
        }
    }
}

void sort_into_bands(u32 first_triangle) {
    const s32 top = picture.target.clip.y;
    for (u32 i = first_triangle; i < picture.triangles.list.size(); ++i) {
        const PixelRange &columns = picture.triangles.list[i].columns, &rows = picture.triangles.list[i].rows;
        // The whole bounding rectangle, so this is an upper limit and not the number of pixels
        // covered.
        picture.pixels += static_cast<u64>(columns.end - columns.begin) * static_cast<u64>(rows.end - rows.begin);
        // With bands of 16 rows from row 0, a triangle with rows 10 to 32 (`end` is 33) goes into
        // bands 0, 1 and 2. Appending to each band keeps the order of the draws there.
        const s32 last_band = (rows.end - 1 - top) / picture.band_rows;
        for (s32 band = (rows.begin - top) / picture.band_rows; band <= last_band; ++band) {
            picture.bands[static_cast<size_t>(band)].push_back({picture.draw_count, i});
        }
    }
}

/// Gathers a triangle's pixels until there are sixteen to be tested, coloured and written together.
class TriangleFill {
  public:
    // Depth starts at the triangle's first column and this band's first row. finish_group measures
    // its distances from the same corner, so the two must be changed together.
    TriangleFill(const WaitingDraw& draw, const ScreenTriangle& triangle, PixelRange rows, RasterCounts& counts)
        : draw_(draw),
          triangle_(triangle),
          rows_(rows),
          counts_(counts),
          depth_(depth_slope(triangle, triangle.columns.begin, rows.begin)) {
        const DrawState& state = draw.state;
        // The offset moves the whole plane, so it is added once to the start. Its second part
        // grows with the steeper of the two slopes.
        depth_.start += state.depth_offset +
                        state.depth_offset_slope * std::max(std::fabs(depth_.per_column), std::fabs(depth_.per_row));
    }

    void run() {
        const TriangleEdges edges(triangle_);
        for (s32 row = rows_.begin; row < rows_.end; ++row) {
            // A group may take pixels from several rows, so narrow triangles fill their lanes as
            // well.
            const PixelRange columns = edges.row(row);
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
        // With 5 pixels gathered, lanes 0 to 4 are drawn.
        pixels_.is_drawn = lane_numbers < static_cast<s32>(count_);
        for (; count_ < lane_count; ++count_) {  // lanes without a pixel repeat the first one
            pixels_.x[count_] = pixels_.x[0];
            pixels_.y[count_] = pixels_.y[0];
        }
        // Reset before any return below, so that the next pixel goes into lane 0.
        count_ = 0;
        const Lanes columns = (pixels_.x - triangle_.columns.begin).as<f32>();
        const Lanes rows = (pixels_.y - rows_.begin).as<f32>();

        find_depth(columns, rows);
        // Depth comes before colours, so that hidden pixels cost no texture reads. find_depth must
        // run first: it sets the depths to compare and drops pixels out of range.
        depth_test(draw_.target.depth, draw_.state, pixels_);
        counts_.pixels_behind += count(pixels_.is_behind);
        if (!any(pixels_.is_drawn)) {
            return;
        }
        ColourLanes colours;
        if (draw_.has_colours) {
            // Found once, and only when a group gets this far. A triangle hidden throughout this
            // band never needs them.
            if (!has_slopes_) {
                vertex_slopes(triangle_, draw_.fog, triangle_.columns.begin, rows_.begin, draw_.colours.read_numbers,
                              slopes_);
                has_slopes_ = true;
            }
            colours = pixel_colours(draw_.colours, slopes_, columns, rows, pixels_.is_drawn);
            // Must come before depth_write, or pixels rejected for their alpha would leave their
            // depth behind.
            alpha_test(draw_.state, colours[3], pixels_);
        }
        depth_write(draw_.target.depth, draw_.state, pixels_);
        // Counted after depth_write, which takes out those that were kept only for their stencil.
        const u32 passed = count(pixels_.is_drawn);
        counts_.pixels_passed += draw_.counts_pixels ? passed : 0;
        // A write mask other than 0 also sets `has_colours`, so `colours` has been filled here.
        if (draw_.state.write_mask) {
            counts_.pixels_written += passed;
            colour_write(draw_.target.colour, draw_.state, pixels_, colours);
        }
    }

    /// Pixels in front of or behind all that can be shown are not drawn.
    void find_depth(const Lanes& columns, const Lanes& rows) {
        const f32 deepest = draw_.target.depth.pixel_bytes == 2 ? 0xFFFF : 0xFF'FFFF;
        const Lanes depth = static_cast<f32>(depth_.start) + columns * static_cast<f32>(depth_.per_column) +
                            rows * static_cast<f32>(depth_.per_row);
        // Half a step is allowed at both ends, as -0.4 still rounds to 0. NaN fails both
        // comparisons and is not drawn.
        pixels_.is_drawn = pixels_.is_drawn & (depth > -0.5f) & (depth < deepest + 0.5f);
        // Large numbers are whole already.
        const Lanes rounded = depth + choose(depth < 1 << 22, Lanes(0.5f), 0);
        // Limiting also keeps the lanes that are not drawn within the range of the conversion.
        pixels_.depth = limited(rounded, 0, deepest).as<s32>();
    }

    const WaitingDraw& draw_;
    const ScreenTriangle& triangle_;
    const PixelRange rows_;
    RasterCounts& counts_;
    Slope depth_;
    PixelGroup pixels_;
    u32 count_ = 0;
    VertexSlopes slopes_;
    bool has_slopes_ = false;
};

void fill_band(u32 band) {
    const s32 begin = picture.target.clip.y + static_cast<s32>(band) * picture.band_rows;
    // This may lie below the picture in the last band; the triangle's own end then limits the
    // rows.
    const s32 end = begin + picture.band_rows;
    // Counted locally and stored once at the end, so that threads do not keep writing to
    // neighbouring counts.
    RasterCounts counts;
    for (const auto& [draw, index] : picture.bands[band]) {
        const ScreenTriangle& triangle = picture.triangles.list[index];
        const PixelRange rows{std::max(triangle.rows.begin, begin), std::min(triangle.rows.end, end)};
        TriangleFill(*picture.draws[draw], triangle, rows, counts).run();
    }
    picture.band_counts[band] = counts;
}

}  // namespace

}  // namespace nv2a
