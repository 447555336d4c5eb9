// Pictures that the software rasteriser draws, one feature at a time.
#include "nv2a/raster/software_raster.h"

#include <gtest/gtest.h>

#include <bit>
#include <cmath>
#include <limits>
#include <random>

#include "nv2a/combiner_evaluation.h"
#include "nv2a/texture_stages.h"

namespace nv2a {
namespace {

/// A small surface with depth and stencil, and what a draw of one colour needs.
struct Canvas {
    static constexpr u32 width = 64, height = 48;
    // A depth word has 24 bits of depth above 8 bits of stencil: 0xFFFFFF00 is the farthest depth
    // with stencil 0.
    std::vector<u32> colours = std::vector<u32>(width * height), depths = std::vector<u32>(width * height, 0xFFFFFF00);
    DrawSettings settings;

    Canvas() {
        // The target points into the two vectors. A copied canvas would still draw into the memory
        // of the original, and a vector that grows would leave the target dangling.
        settings.target = {{.bytes = bytes(colours), .pitch = width * 4, .pixel_bytes = 4},
                           {.bytes = bytes(depths), .pitch = width * 4, .pixel_bytes = 4},
                           {0, 0, width, height}};
        raster_take_counts();  // those of earlier tests
    }

    static std::span<u8> bytes(std::vector<u32>& words) {
        return {reinterpret_cast<u8*>(words.data()), words.size() * 4};
    }

    // This holds for four-byte pixels. With two-byte pixels a word covers two neighbours, the left
    // one in its low half.
    u32& at(u32 x, u32 y) { return colours[y * width + x]; }
    u32& depth(u32 x, u32 y) { return depths[y * width + x]; }

    RasterCounts draw(std::vector<ShadedVertex> vertices, std::vector<u32> indices = {0, 1, 2}) {
        settings.counts_pixels = true;
        RasterCounts counts = raster_draw(settings, vertices, indices);
        // Counts come from the draw's own result and from raster_take_counts; the tests look at
        // the sum. Taking them here also keeps them out of the next draw.
        return counts += raster_take_counts();
    }

    /// A rectangle in one colour.
    RasterCounts fill(u32 colour, f32 z = 0, f32 left = 0, f32 top = 0, f32 right = width, f32 bottom = height) {
        // The triangles share the diagonal from the top right to the bottom left corner, and both
        // run clockwise. z is in units of the depth buffer: 77 is stored as 77 << 8.
        return draw({corner(left, top, z, colour), corner(right, top, z, colour), corner(left, bottom, z, colour),
                     corner(right, bottom, z, colour)},
                    {0, 1, 2, 1, 3, 2});
    }

    static ShadedVertex corner(f32 x, f32 y, f32 z = 0, u32 colour = 0xFFFFFFFF, f32 w = 1) {
        return {.position = {x, y, z, w}, .diffuse = rc_unpack(colour)};
    }
};

TEST(SoftwareRaster, DrawsSharedEdgesOnce) {
    // Any net of triangles covers every pixel exactly once: each adds 1 to it.
    std::mt19937 random(1);
    std::uniform_int_distribution<s32> shift(-3, 3);
    // Steps of a half and a quarter can put corners exactly on pixel centres, where ties arise;
    // 0.013 gives places in between. The largest shift is 1.5 pixels in cells of 8, so the net
    // does not fold over.
    for (const f32 step : {0.5f, 0.25f, 0.013f}) {
        constexpr u32 columns = 8, rows = 6;
        std::vector<ShadedVertex> vertices;
        std::vector<u32> indices;
        for (u32 i = 0; i < (columns + 1) * (rows + 1); ++i) {
            const f32 x = static_cast<f32>(i % (columns + 1)), y = static_cast<f32>(i / (columns + 1));
            // Corners on the border stay in place, so that the net covers the surface to its edges
            // and no more.
            const bool is_inside = x > 0 && x < columns && y > 0 && y < rows;
            const auto moved = [&](f32 place) {
                return place + (is_inside ? static_cast<f32>(shift(random)) * step : 0);
            };
            vertices.push_back(Canvas::corner(moved(x * 8), moved(y * 8), 0, 0x01010101));
        }
        for (u32 i = 0; i < columns * rows; ++i) {
            // a is the top left corner of cell i and b the corner below it: cell 9, in row 1 and
            // column 1, has a = 10 and b = 19.
            const u32 a = i / columns * (columns + 1) + i % columns, b = a + columns + 1;
            // Both windings, and both diagonals.
            const std::vector<u32> quad =
                i % 2 ? std::vector{a, a + 1, b, b, b + 1, a + 1} : std::vector{a, a + 1, b + 1, b + 1, a, b};
            indices.insert(indices.end(), quad.begin(), quad.end());
        }
        Canvas canvas;
        canvas.settings.state.blend = true;
        // Adds to what is there: a pixel drawn twice would hold 0x02020202, and a gap 0.
        canvas.settings.state.blend_target = BlendFactor::one;
        const RasterCounts counts = canvas.draw(vertices, indices);
        EXPECT_EQ(counts.pixels_written, Canvas::width * Canvas::height) << step;
        // A gap and a double pixel could cancel out in the count, but not in the picture.
        EXPECT_EQ(canvas.colours, std::vector<u32>(Canvas::width * Canvas::height, 0x01010101)) << step;
    }
}

TEST(SoftwareRaster, KeepsToTheClipRectangle) {
    Canvas canvas;
    // x, y, width and height: columns 10 to 29 and rows 5 to 34.
    canvas.settings.target.clip = {10, 5, 20, 30};
    const f32 far = 1e9f;
    // Corners a billion pixels away must give the same picture as near ones.
    for (const f32 size : {100.0f, far}) {
        canvas.colours.assign(canvas.colours.size(), 0);
        canvas.fill(0xFF123456, 0, -size, -size, size, size);
        for (u32 y = 0; y < Canvas::height; ++y) {
            for (u32 x = 0; x < Canvas::width; ++x) {
                const bool is_inside = x >= 10 && x < 30 && y >= 5 && y < 35;
                ASSERT_EQ(canvas.at(x, y), is_inside ? 0xFF123456 : 0) << x << ", " << y << ", " << size;
            }
        }
    }
}

TEST(SoftwareRaster, CutsTrianglesAtTheEye) {
    // A floor that runs from the horizon in row 24 to below the eye: p = (x, 1, z) / z, in pixels.
    const auto on_floor = [](f32 x, f32 z) { return Canvas::corner(32 + 32 * x / z, 24 + 24 / z, 0, 0xFFFFFFFF, z); };
    Canvas canvas;
    // A point at distance z lands in row 24 + 24 / z: 24.24 for z = 100, but 19.2 for z = -5,
    // above the horizon. Corners behind the eye therefore cannot be projected as they are; the
    // triangles have to be cut first.
    const RasterCounts counts = canvas.draw(
        {on_floor(-900, 100), on_floor(900, 100), on_floor(-900, -5), on_floor(900, -5)}, {0, 1, 2, 1, 3, 2});
    // behind_eye counts triangles that lie wholly behind the eye. These two reach in front of it.
    EXPECT_EQ(counts.behind_eye, 0);
    // Cutting off one corner leaves four, which takes two triangles, so the number is only a lower
    // bound.
    EXPECT_GE(counts.drawn, 2);
    // Row 24 has its centre at 24.5, where z = 48. That is nearer than the far edge at 100, so the
    // row is covered in full.
    EXPECT_EQ(counts.pixels_written, Canvas::width * 24);
    EXPECT_EQ(canvas.at(0, 23), 0);
    EXPECT_EQ(canvas.at(0, 24), 0xFFFFFFFF);
    EXPECT_EQ(canvas.at(63, 47), 0xFFFFFFFF);
    EXPECT_EQ(canvas.draw({on_floor(0, -1), on_floor(1, -1), on_floor(1, -2)}).behind_eye, 1);
}

TEST(SoftwareRaster, InterpolatesInPerspective) {
    // The right edge is three times as far as the left one, so the middle of the colours lies at a quarter.
    Canvas canvas;
    canvas.draw({Canvas::corner(0, 0, 0, 0xFF000000, 1), Canvas::corner(64, 0, 0, 0xFFFFFFFF, 3),
                 Canvas::corner(0, 48, 0, 0xFF000000, 1), Canvas::corner(64, 48, 0, 0xFFFFFFFF, 3)},
                {0, 1, 2, 1, 3, 2});
    for (const u32 x : {0, 16, 32, 47, 63}) {
        const f32 part = (static_cast<f32>(x) + 0.5f) / 64;
        // Colour / w and 1 / w are linear on the screen, the colour itself is not. At x = 47 the
        // quotient is 0.49, about 125 as a byte, where plain interpolation would give 189.
        const f32 expected = part / 3 / (1 - part + part / 3);
        EXPECT_NEAR(canvas.at(x, 20) & 0xFF, 255 * expected, 1) << x;
    }
}

TEST(SoftwareRaster, LeavesOutWhatIsCulledOrFlat) {
    const std::vector clockwise{Canvas::corner(0, 0), Canvas::corner(40, 0), Canvas::corner(0, 40)};
    const std::vector counter_clockwise{clockwise[0], clockwise[2], clockwise[1]};
    Canvas canvas;
    // culling names the winding that is thrown away, not the one that is kept.
    canvas.settings.state.culling = Culling::clockwise;
    EXPECT_EQ(canvas.draw(clockwise).drawn, 0);
    EXPECT_EQ(canvas.draw(counter_clockwise).drawn, 1);
    canvas.settings.state.culling = Culling::counter_clockwise;
    EXPECT_EQ(canvas.draw(clockwise).drawn, 1);
    EXPECT_EQ(canvas.draw(counter_clockwise).drawn, 0);
    // Two equal corners leave no area and so no winding; the triangle counts as degenerate, not as
    // culled.
    EXPECT_EQ(canvas.draw({clockwise[0], clockwise[1], clockwise[1]}).degenerate, 1);
    EXPECT_EQ(canvas.draw({Canvas::corner(70, 0), Canvas::corner(80, 0), Canvas::corner(70, 9)}).off_surface, 1);
    // Index 3 is one past the three vertices, and the whole triangle is dropped.
    EXPECT_EQ(canvas.draw(clockwise, {0, 1, 3}).drawn, 0) << "an index without a vertex";
}

TEST(SoftwareRaster, TestsDepth) {
    constexpr u32 before = 1000;
    constexpr struct {
        Compare compare;
        bool nearer, same, further;  // whether it passes
    } cases[] = {{Compare::never, false, false, false},       {Compare::less, true, false, false},
                 {Compare::equal, false, true, false},        {Compare::less_equal, true, true, false},
                 {Compare::greater, false, false, true},      {Compare::not_equal, true, false, true},
                 {Compare::greater_equal, false, true, true}, {Compare::always, true, true, true}};
    for (const u32 bytes : {4, 2}) {
        for (const auto& [compare, nearer, same, further] : cases) {
            const auto expect = [&](u32 depth, bool passes) {
                Canvas canvas;
                canvas.settings.target.depth.pixel_bytes = bytes;
                // No colour is given, so the picture stays 0 and shows whether the fill passed.
                raster_clear(canvas.settings.target, {.depth = before, .stencil = 0x55});
                canvas.settings.state.depth_test = canvas.settings.state.depth_write = true;
                canvas.settings.state.depth_compare = compare;
                // z is the stored number itself, so 999 and 1001 lie one step to either side of
                // 1000.
                const RasterCounts counts = canvas.fill(0xFFFFFFFF, static_cast<f32>(depth));
                EXPECT_EQ(canvas.at(9, 9), passes ? 0xFFFFFFFF : 0) << static_cast<int>(compare) << ": " << depth;
                // With two-byte depths the word holds two pixels, and the low half is the first.
                const u32 stored = bytes == 4 ? canvas.depth(0, 0) : canvas.depth(0, 0) & 0xFFFF;
                const u32 expected = passes ? depth : before;
                // Writing a four-byte depth keeps the stencil beside it: 1000 with 0x55 is
                // 0x3E855. Two-byte depths have no stencil.
                EXPECT_EQ(stored, bytes == 4 ? expected << 8 | 0x55 : expected);
                EXPECT_EQ(counts.pixels_behind, passes ? 0 : Canvas::width * Canvas::height);
                EXPECT_EQ(counts.pixels_passed, passes ? Canvas::width * Canvas::height : 0);
            };
            expect(999, nearer);
            expect(1000, same);
            expect(1001, further);
        }
    }
}

TEST(SoftwareRaster, WritesDepthWithoutColour) {
    Canvas canvas;
    canvas.settings.state.depth_test = canvas.settings.state.depth_write = true;
    // A mask of 0 stops colours alone: pixels count as passed but not as written, and their depth
    // is still stored.
    canvas.settings.state.write_mask = 0;
    const RasterCounts counts = canvas.fill(0xFFFFFFFF, 77);
    EXPECT_EQ(counts.pixels_passed, Canvas::width * Canvas::height);
    EXPECT_EQ(counts.pixels_written, 0);
    EXPECT_EQ(canvas.at(1, 1), 0);
    EXPECT_EQ(canvas.depth(1, 1), 77 << 8);
}

TEST(SoftwareRaster, ChangesStencil) {
    constexpr struct {
        StencilAction action;
        // increase and decrease wrap round, 255 to 0 and 0 to 255, while the clamping pair stays
        // at the ends.
        u8 from, to;
    } cases[] = {{StencilAction::keep, 7, 7},           {StencilAction::zero, 7, 0},
                 {StencilAction::replace, 7, 0x33},     {StencilAction::increase_clamp, 255, 255},
                 {StencilAction::decrease_clamp, 0, 0}, {StencilAction::invert, 0x0F, 0xF0},
                 {StencilAction::increase, 255, 0},     {StencilAction::decrease, 0, 255}};
    for (const auto& [action, from, to] : cases) {
        // The same action where the stencil test fails, the depth test fails, and both pass.
        for (u32 way = 0; way < 3; ++way) {
            Canvas canvas;
            raster_clear(canvas.settings.target, {.depth = 50, .stencil = from});
            DrawState& state = canvas.settings.state;
            // depth_write stays off, so the stored depth remains 50 in all three ways, and the
            // word changes in its stencil alone.
            state.stencil_test = state.depth_test = true;
            state.stencil_reference = 0x33;
            // Way 0 fails the stencil test, way 1 passes it but fails on depth, and way 2 passes
            // both. The action goes into the field for that way, and the other two fields keep
            // their defaults.
            state.stencil_compare = way == 0 ? Compare::never : Compare::always;
            state.depth_compare = way == 1 ? Compare::never : Compare::always;
            (way == 0 ? state.stencil_fail : way == 1 ? state.stencil_depth_fail : state.stencil_pass) = action;
            canvas.fill(0xFFFFFFFF, 10);
            EXPECT_EQ(canvas.depth(3, 3), 50 << 8 | to) << static_cast<int>(action) << ", " << way;
            EXPECT_EQ(canvas.at(3, 3), way == 2 ? 0xFFFFFFFF : 0);

            raster_clear(canvas.settings.target, {.stencil = from});
            // Bits outside the mask keep their old value: increasing 255 gives 0, of which the
            // mask takes the low half, so 0xF0 is left.
            state.stencil_write_mask = 0x0F;
            canvas.fill(0xFFFFFFFF, 10);
            EXPECT_EQ(canvas.depth(3, 3), 50 << 8 | (from & 0xF0) | (to & 0x0F)) << "with a mask";
        }
    }
}

TEST(SoftwareRaster, TestsAlphaAsAByte) {
    constexpr struct {
        Compare compare;
        u32 alpha;
        bool passes;
    } cases[] = {{Compare::never, 128, false}, {Compare::less, 127, true},     {Compare::equal, 128, true},
                 {Compare::equal, 127, false}, {Compare::greater, 128, false}, {Compare::greater_equal, 128, true},
                 {Compare::always, 0, true}};
    for (const auto& [compare, alpha, passes] : cases) {
        Canvas canvas;
        DrawState& state = canvas.settings.state;
        state.alpha_compare = compare;
        // Alpha is compared in whole bytes: 127 and 128 differ by one step, and equal must tell
        // them apart.
        state.alpha_reference = 128;
        state.depth_test = state.depth_write = true;
        canvas.fill(alpha << 24 | 0xFFFFFF, 5);
        // The other channels are 255, so a pixel that was written is not 0 even when its alpha is.
        // One that fails leaves depth alone too.
        EXPECT_EQ(canvas.at(5, 5) != 0, passes) << static_cast<int>(compare) << ", " << alpha;
        EXPECT_EQ(canvas.depth(5, 5), passes ? 5 << 8 : 0xFFFFFF00);
    }
}

TEST(SoftwareRaster, Blends) {
    using enum BlendFactor;
    // From the top: alpha, red, green, blue. Adding both whole gives 0xC0, 0xFF after the clamp,
    // 0x80 and 0xA0. subtract is source - target, and reverse_subtract the other way round.
    constexpr u32 source = 0x80FF4020, target = 0x40204080;
    constexpr struct {
        BlendFactor source, target;
        BlendEquation equation;
        // source_alpha_saturate scales colours by the smaller of source alpha and 1 - target
        // alpha, here about a half, but leaves alpha whole. minimum and maximum ignore the
        // factors, which are zero in their cases.
        u32 expected;
    } cases[] = {{one, zero, BlendEquation::add, source},
                 {one, one, BlendEquation::add, 0xC0FF80A0},
                 {source_alpha, one_minus_source_alpha, BlendEquation::add, 0x60904050},
                 {target_colour, zero, BlendEquation::add, 0x20201010},
                 {zero, source_colour, BlendEquation::add, 0x20201010},
                 {one_minus_target_colour, zero, BlendEquation::add, 0x60DF3010},
                 {zero, one_minus_source_colour, BlendEquation::add, 0x20003070},
                 {target_alpha, zero, BlendEquation::add, 0x20401008},
                 {one_minus_target_alpha, zero, BlendEquation::add, 0x60BF3018},
                 {source_alpha_saturate, zero, BlendEquation::add, 0x80802010},
                 {constant_colour, zero, BlendEquation::add, 0x1A331A00},
                 {one_minus_constant_colour, zero, BlendEquation::add, 0x66CC2620},
                 {constant_alpha, zero, BlendEquation::add, 0x1A330D06},
                 {one_minus_constant_alpha, zero, BlendEquation::add, 0x66CC331A},
                 {one, one, BlendEquation::subtract, 0x40DF0000},
                 {one, one, BlendEquation::reverse_subtract, 0x00000060},
                 {zero, zero, BlendEquation::minimum, 0x40204020},
                 {zero, zero, BlendEquation::maximum, 0x80FF4080}};
    for (const auto& [from, to, equation, expected] : cases) {
        Canvas canvas;
        raster_clear(canvas.settings.target, {.colour = target});
        DrawState& state = canvas.settings.state;
        state.blend = true;
        state.blend_source = from;
        state.blend_target = to;
        state.blend_equation = equation;
        // Alpha and red are 0.2, green 0.4 and blue 0: constant_colour turns the source's red 0xFF
        // into 0x33.
        state.blend_constant = 0x33336600;
        canvas.fill(source);
        const Colour got = rc_unpack(canvas.at(0, 0)), wanted = rc_unpack(expected);
        for (u32 i = 0; i < 4; ++i) {
            EXPECT_NEAR(got[i] * 255, wanted[i] * 255, 1.01) << std::hex << canvas.at(0, 0) << " for " << expected;
        }
    }
}

TEST(SoftwareRaster, WritesChosenChannels) {
    for (u8 mask = 0; mask < 16; ++mask) {
        Canvas canvas;
        raster_clear(canvas.settings.target, {.colour = 0x11223344});
        canvas.settings.state.write_mask = mask;
        canvas.fill(0xAABBCCDD);
        // Mask bits 1, 2, 4 and 8 are red, green, blue and alpha: mask 5 leaves 0x11BB33DD.
        const auto pick = [mask](u32 channel, u32 bits) {
            return mask & channel ? 0xAABBCCDD & bits : 0x11223344 & bits;
        };
        EXPECT_EQ(canvas.at(7, 7), pick(8, 0xFF000000) | pick(1, 0xFF0000) | pick(2, 0xFF00) | pick(4, 0xFF));
    }
}

TEST(SoftwareRaster, DrawsIntoSmallPixels) {
    Canvas canvas;
    canvas.settings.target.colour.pixel_bytes = 2;
    raster_clear(canvas.settings.target, {.colour = 0xFF8040C0});
    // A word holds two pixels of 5, 6 and 5 bits, which are the top bits of the channels: 0x80 >>
    // 3 = 16, 0x40 >> 2 = 16 and 0xC0 >> 3 = 24 make 0x8218.
    EXPECT_EQ(canvas.at(0, 0), 0x82188218);
    canvas.settings.state.blend = true;
    canvas.settings.state.blend_target = BlendFactor::one;
    // The rectangle is one pixel wide, so the right pixel, in the upper half of the word, stays. 8
    // and 4 are single steps of red and green: both go from 16 to 17, and blue keeps its 24.
    canvas.fill(0x00080400, 0, 0, 0, 1, 48);
    EXPECT_EQ(canvas.at(0, 0), 0x82188A38);
}

TEST(SoftwareRaster, FogsByDistance) {
    constexpr f32 nan = std::numeric_limits<f32>::quiet_NaN();
    constexpr struct {
        u32 mode;
        // Mode 0x2601 is distance x scale + bias - 1, clamped: 5 x -0.1 + 2 - 1 = 0.5. Modes 0x800
        // and 0x801 add bias - 1.5 to a power of two: the exponent 16 x -0.0625 = -1 gives 0.5.
        // From 0x802 on the absolute value counts: 0.25 + 1 - 1.5 = -0.25 becomes 0.25. A distance
        // that is not a number gives 1, no fog.
        f32 bias, scale, distance, factor;
    } cases[] = {{0x2601, 2, -0.1f, 5, 0.5f},
                 {0x2601, 2, -0.1f, 50, 0},
                 {0x2601, 2, -0.1f, -5, 1},
                 {0x2601, 2, 1, nan, 1},
                 {0x800, 1.5f, -0.0625f, 1, 0.5f},
                 {0x801, 1.5f, 0.25f, 1, 0.25f},
                 {0x802, 0.5f, 0, 1, 0},
                 {0x802, 0.25f, 0, 1, 0.25f},
                 {0x803, 0, 0, 1, 0.5f},
                 {0x804, 0.5f, 0, 1, 0.5f},
                 {0x804, 9, 0, 1, 1}};
    for (const auto& [mode, bias, scale, distance, factor] : cases) {
        EXPECT_NEAR(fog_factor({true, mode, {}, bias, scale}, distance), factor, 1e-6) << std::hex << mode;
    }
    EXPECT_EQ(fog_factor({false, 0x2601, {}, 0, 0}, 1), 1);

    // Half of a white picture goes under in green fog.
    Canvas canvas;
    TextureStages stages;
    stages.fog = true;
    canvas.settings.has_combiners = true;
    canvas.settings.combiners = combiner_settings_from_texture_stages(stages);
    // With scale 0 the factor is 1.5 - 1 = 0.5 all over the picture. Half white and half green
    // make 0.5, 1, 0.5, while alpha stays that of the vertices.
    canvas.settings.fog = {true, 0x2601, {0, 1, 0, 0}, 1.5f, 0};
    canvas.fill(0xFFFFFFFF);
    EXPECT_EQ(canvas.at(30, 30), 0xFF80FF80);
}

/// Numbers that streams of garbage are made of: any bits, and often those that are hard to calculate with.
class Garbage {
  public:
    // The same seed gives the same sequence, so a failure can be repeated from its number. The
    // order of calls matters for this: moving one changes what a seed tests.
    explicit Garbage(u32 seed) : random_(seed) {}

    // limit must not be 0.
    u32 below(u32 limit) { return static_cast<u32>(random_() % limit); }
    bool chance() { return below(2) != 0; }
    u32 bits() { return static_cast<u32>(random_()); }

    f32 number() {
        constexpr f32 hard[] = {0,
                                -0.0f,
                                1,
                                -1,
                                0.001f,
                                32,
                                16384,
                                -16385,
                                1e9f,
                                1e30f,
                                3e38f,
                                1e-38f,
                                std::numeric_limits<f32>::infinity(),
                                std::numeric_limits<f32>::quiet_NaN()};
        // A quarter are raw bits, a quarter come from the list, and half are whole numbers from
        // -60 to 139, on and around the surfaces, so that some triangles do reach pixels.
        const u32 kind = below(4);
        return kind == 0   ? std::bit_cast<f32>(bits())
               : kind == 1 ? hard[below(std::size(hard))]
                           : static_cast<f32>(below(200)) - 60;
    }

    template <class Code>
    Code code(u32 count) {
        // Yields 0 to count - 1, so the enumerators have to start at 0 without gaps, and count
        // must not exceed their number.
        return static_cast<Code>(below(count));
    }

  private:
    std::mt19937 random_;
};

DrawState garbage_state(Garbage& garbage) {
    // What is not set below keeps its default, such as culling, the fill mode and the stencil
    // action on a failed depth test.
    DrawState state;
    state.blend = garbage.chance();
    state.blend_source = garbage.code<BlendFactor>(15);
    state.blend_target = garbage.code<BlendFactor>(15);
    state.blend_equation = garbage.code<BlendEquation>(5);
    state.write_mask = static_cast<u8>(garbage.chance() ? 15 : garbage.below(16));
    state.alpha_compare = garbage.code<Compare>(8);
    state.depth_test = state.depth_write = garbage.chance();
    state.depth_compare = garbage.code<Compare>(8);
    state.depth_offset = garbage.number();
    state.depth_offset_slope = garbage.number();
    state.stencil_test = garbage.chance();
    state.stencil_compare = garbage.code<Compare>(8);
    state.stencil_fail = garbage.code<StencilAction>(8);
    state.stencil_pass = garbage.code<StencilAction>(8);
    return state;
}

BoundTexture garbage_texture(Garbage& garbage, std::span<const u8> memory, const u32* palette) {
    // About half are powers of two from 1 to 32768, the others any number below 65536, 0 included.
    const auto side = [&garbage] { return garbage.chance() ? 1u << garbage.below(16) : garbage.below(65536); };
    const auto wrap = [&garbage] { return garbage.code<graphics::Wrap>(4); };
    BoundTexture texture;
    // Takes the end of the memory, so that a read past the texels also leaves the vector behind
    // it. The + 1 allows the whole memory; 0 gives a texture without a byte.
    texture.texels = memory.last(garbage.below(static_cast<u32>(memory.size()) + 1));
    // Format, size and pitch are not matched to the texels, so the rasteriser has to go by the
    // length of the span. Elements in braces are evaluated from left to right, which keeps the
    // order of garbage fixed for a seed.
    texture.image = {.format = garbage.below(256),
                     .width = garbage.chance() ? side() : 16,
                     .height = garbage.chance() ? side() : 16,
                     .pitch = garbage.chance() ? garbage.below(65536) : 64,
                     .palette = garbage.chance() ? palette : nullptr};
    texture.levels = garbage.below(16);
    texture.is_cube = garbage.below(4) == 0;
    texture.face_size = garbage.chance() ? garbage.bits() : 1024;
    texture.sampler = {.magnify = garbage.code<graphics::Filter>(2),
                       .minify = garbage.code<graphics::Filter>(2),
                       .between_levels = garbage.code<graphics::Filter>(2),
                       .u = wrap(),
                       .v = wrap(),
                       .last_level = static_cast<u8>(garbage.below(16))};
    return texture;
}

DrawSettings garbage_settings(Garbage& garbage, const Target& target, std::span<const u8> memory, const u32* palette) {
    DrawSettings settings{.target = target, .state = garbage_state(garbage)};
    settings.has_combiners = garbage.below(8) != 0;
    CombinerProgram& program = settings.combiners.program;
    for (CombinerStage& stage : program.stages) {
        stage = {garbage.bits(), garbage.bits(), garbage.bits(), garbage.bits()};
    }
    program.final_abcd = garbage.bits();
    program.final_efg = garbage.bits();
    program.control = garbage.bits();
    program.texture_modes = garbage.bits();
    program.clip_plane_mode = garbage.bits();
    for (BoundTexture& texture : settings.textures) {
        texture = garbage_texture(garbage, memory, palette);
    }
    settings.fog = {garbage.chance(), 0x800 + garbage.below(5), {}, garbage.number(), garbage.number()};
    return settings;
}

std::vector<ShadedVertex> garbage_vertices(Garbage& garbage) {
    std::vector<ShadedVertex> vertices(12);
    for (ShadedVertex& vertex : vertices) {
        // A vertex is filled as a row of floats. bit_cast compiles only when the sizes agree, so
        // the size of a vertex has to stay a multiple of four bytes.
        std::array<f32, sizeof vertex / 4> numbers;
        std::ranges::generate(numbers, [&garbage] { return garbage.number(); });
        vertex = std::bit_cast<ShadedVertex>(numbers);
        // At least about half of the vertices get w = 1; with zero, negative or NaN values alone,
        // few triangles would reach pixels.
        vertex.position.w = garbage.chance() ? 1 : vertex.position.w;
    }
    return vertices;
}

/// A surface between guards, as short as its clip rectangle allows.
class GuardedSurface {
  public:
    GuardedSurface(Garbage& garbage, const graphics::Rect& clip) {
        // A row has 90 to 98 pixels, which is more than the right edge of the clip rectangles used
        // below, at most 39 + 49 = 88.
        const u32 pixel_bytes = garbage.chance() ? 4 : 2, pitch = (90 + garbage.below(9)) * pixel_bytes;
        // The last row ends at the clip's right edge, not at the pitch: clip 10, 5, 20, 30 with a
        // pitch of 360 and four-byte pixels takes 34 x 360 + 30 x 4 = 12360 bytes. An empty clip
        // takes none, and testing for it first keeps the height - 1 from wrapping.
        const u32 size =
            clip.width && clip.height ? (clip.y + clip.height - 1) * pitch + (clip.x + clip.width) * pixel_bytes : 0;
        // The + 1 makes room for a last pixel of two bytes that does not fill a word.
        words_.assign(size / 4 + 1 + 2 * guard_words, guard);
        // Points into words_, which must not be resized after this. A copy of the object would
        // point into the original.
        surface = {
            .bytes = {reinterpret_cast<u8*>(&words_[guard_words]), size}, .pitch = pitch, .pixel_bytes = pixel_bytes};
        if (garbage.below(8) == 0) {  // it claims rows that it does not have
            // Half of the bytes remain, with a pitch of up to 99999, so bounds have to come from
            // the span and not from pitch and clip.
            surface.bytes = surface.bytes.first(size / 2);
            surface.pitch = garbage.below(100000);
        }
    }

    bool guards_are_whole() const {
        const std::span words(words_);
        const auto is_whole = [](u32 word) { return word == guard; };
        // Shows writes that change a guard, not reads.
        return std::ranges::all_of(words.first(guard_words), is_whole) &&
               std::ranges::all_of(words.last(guard_words), is_whole);
    }

    Surface surface;

  private:
    static constexpr u32 guard = 0xDEADBEEF, guard_words = 64;

    std::vector<u32> words_;
};

TEST(SoftwareRaster, StaysInsideItsMemoryWhateverIsDrawn) {
    std::vector<u32> palette(256, 0x11223344);
    std::vector<u8> texels(1 << 16, 0x5A);
    for (u32 seed = 0; seed < 3000; ++seed) {
        Garbage garbage(seed);
        const graphics::Rect clip{static_cast<s32>(garbage.below(40)), static_cast<s32>(garbage.below(40)),
                                  garbage.below(50), garbage.below(50)};
        // Colour and depth get their own memory, pixel size and pitch, so the two may disagree.
        const GuardedSurface colour(garbage, clip), depth(garbage, clip);
        DrawSettings settings =
            garbage_settings(garbage, {colour.surface, depth.surface, clip}, texels, palette.data());
        const std::vector<ShadedVertex> vertices = garbage_vertices(garbage);
        std::vector<u32> indices(30);
        // Ten triangles, whose index 12 is one past the twelve vertices.
        std::ranges::generate(indices, [&garbage] { return garbage.below(13); });
        for (u32 i = 0; i < 3; ++i) {
            raster_draw(settings, vertices, indices);
            // The next round draws with a new state and one more new texture, while target,
            // vertices and combiners stay.
            settings.state = garbage_state(garbage);
            settings.textures[i] = garbage_texture(garbage, texels, palette.data());
        }
        // Clearing has to keep to the same bounds as drawing, so it runs before the guards are
        // looked at.
        raster_clear(settings.target, {.colour = 1, .depth = 2, .stencil = 3});
        ASSERT_TRUE(colour.guards_are_whole()) << seed;
        ASSERT_TRUE(depth.guards_are_whole()) << seed;
    }
}

}  // namespace
}  // namespace nv2a
