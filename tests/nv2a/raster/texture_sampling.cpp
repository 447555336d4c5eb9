// How texture stages read textures: formats, edges, filters, levels and faces.
#include "nv2a/raster/texture_sampling.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <numeric>

#include "nv2a/combiner_evaluation.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace nv2a {
namespace {

using graphics::Filter;
using graphics::Wrap;

// The texture views the texels rather than owning them, so `texels` must stay declared first. A
// test may write into the vector freely, but one that resizes it must point the texture at it
// again.
struct Sampled {
    std::vector<u8> texels;
    BoundTexture texture;
    ReadyTexture ready;

    Sampled(u32 format, u32 width, u32 height, u32 levels = 1)
        : texels(texture_levels_size(format, width, height, levels) + 64),
          texture{.texels = texels,
                  .image = {.format = format, .width = width, .height = height},
                  .levels = levels,
                  .sampler = {.magnify = Filter::point, .minify = Filter::point}} {
        // Formats that are not normalised need a pitch and take their coordinates in texels
        // instead of 0 to 1.
        if (!texture_format_is_normalised(format)) {
            texture.image.pitch = static_cast<u32>(texture_row_size(format, width));
        }
    }

    // Makes the texture ready anew on each call, so a test may change the image or sampler between
    // reads. The lanes share one place, so lane 5 stands for them all. The footprint is in squared
    // texels.
    u32 read(f32 s, f32 t, f32 footprint = 0, u32 face = 0) {
        texture_make_ready(texture, ready);
        TexturePlaces places{.s = s, .t = t, .footprint = footprint};
        places.face = each_lane([=](u32) { return face; });
        const ColourLanes colour = texture_sample(ready, places);
        return rc_pack({colour[0][5], colour[1][5], colour[2][5], colour[3][5]});
    }
};

TEST(TextureSampling, ReadsEveryFormatAsItIsDecoded) {
    std::array<u32, 256> palette;
    std::iota(palette.begin(), palette.end(), 0x11223344);
    for (u32 format = 0; format < texture_format_count; ++format) {
        constexpr u32 width = 16, height = 8;
        Sampled sampled(format, width, height);
        // The bytes count up and wrap after 255, so a texel fetched from a wrong address shows as
        // a wrong colour.
        std::iota(sampled.texels.begin(), sampled.texels.end(), u8{1});
        sampled.texture.image.palette = palette.data();
        const f32 scale_x = texture_format_is_normalised(format) ? 1.0f / width : 1;
        const f32 scale_y = texture_format_is_normalised(format) ? 1.0f / height : 1;
        for (const auto& [x, y] : {std::pair{0, 0}, {5, 2}, {10, 7}, {15, 3}}) {
            u32 expected;
            // A format the decoder refuses is expected to sample as opaque white.
            if (!texel_decode(sampled.texture.image, sampled.texels, x, y, expected)) {
                expected = 0xFFFFFFFF;
            }
            // Adding a half aims at the texel's middle: x = 5 in a normalised format of width 16
            // gives 5.5 / 16 = 0.34375.
            const u32 colour =
                sampled.read((static_cast<f32>(x) + 0.5f) * scale_x, (static_cast<f32>(y) + 0.5f) * scale_y);
            EXPECT_EQ(colour, expected) << "format " << format << " at " << x << ", " << y;
        }
    }
}

TEST(TextureSampling, WrapsAtTheEdges) {
    // Four texels of blue 0 to 3, and a border of 9.
    constexpr struct {
        // Mirroring shows the edge texel twice: place -1 reads texel 0, place 4 reads 3 and place
        // 5 reads 2.
        Wrap wrap;
        u32 colours[9];  // from place -3 to 5
    } cases[] = {{Wrap::repeat, {1, 2, 3, 0, 1, 2, 3, 0, 1}},
                 {Wrap::mirror, {2, 1, 0, 0, 1, 2, 3, 3, 2}},
                 {Wrap::clamp, {0, 0, 0, 0, 1, 2, 3, 3, 3}},
                 {Wrap::border, {9, 9, 9, 0, 1, 2, 3, 9, 9}}};
    Sampled sampled(format_lin_a8r8g8b8, 4, 1);
    for (u8 i = 0; i < 4; ++i) {
        // Blue is the lowest byte of a texel, and the others stay zero, so the packed colour
        // equals i.
        sampled.texels[4 * i] = i;
    }
    sampled.texture.sampler.border = 9;
    for (const auto& [wrap, colours] : cases) {
        sampled.texture.sampler.u = wrap;
        for (s32 place = -3; place <= 5; ++place) {
            EXPECT_EQ(sampled.read(static_cast<f32>(place) + 0.5f, 0), colours[place + 3])
                << static_cast<int>(wrap) << " at " << place;
        }
        constexpr f32 infinity = std::numeric_limits<f32>::infinity();
        // Places that fit no integer must still end on a texel or the border, so the colour can't
        // exceed 9.
        for (const f32 odd : {infinity, -infinity, std::numeric_limits<f32>::quiet_NaN(), 3e38f, -3e38f}) {
            EXPECT_LE(sampled.read(odd, odd), 9);
        }
    }
}

TEST(TextureSampling, TheBorderLacksWhatTheFormatLacks) {
    // Channels missing from the format read as 0xFF in the border too: a8 keeps the alpha 0x12
    // alone, x8r8g8b8 everything but the alpha.
    for (const auto& [format, colour] :
         {std::pair{format_a8, 0x12FFFFFFu}, {format_x8r8g8b8, 0xFF345678}, {format_a8r8g8b8, 0x12345678}}) {
        Sampled sampled(format, 4, 4);
        sampled.texture.sampler.u = Wrap::border;
        sampled.texture.sampler.border = 0x12345678;
        EXPECT_EQ(sampled.read(-1, 0), colour) << format;
    }
}

TEST(TextureSampling, MixesNeighbours) {
    Sampled sampled(format_a8r8g8b8, 2, 2);
    const u32 colours[] = {0xFF000000, 0xFFC80000, 0xFF00C800, 0xFFC8C8C8};  // swizzled as in rows
    std::copy_n(reinterpret_cast<const u8*>(colours), sizeof colours, sampled.texels.begin());
    sampled.texture.sampler = {.magnify = Filter::linear, .minify = Filter::point, .u = Wrap::clamp, .v = Wrap::clamp};
    EXPECT_EQ(sampled.read(0.25f, 0.25f), 0xFF000000) << "in the middle of a texel";
    // Halfway between two texels, red is (0 + 200) / 2 = 100, or 0x64. In the middle of all four,
    // blue is 200 / 4 = 50, or 0x32.
    EXPECT_EQ(sampled.read(0.5f, 0.25f), 0xFF640000);
    EXPECT_EQ(sampled.read(0.5f, 0.5f), 0xFF646432);
    EXPECT_EQ(sampled.read(1, 0.25f), 0xFFC80000);
    // A footprint above one texel switches to the point filter. Linear mixing would give a red of
    // 60 here.
    EXPECT_EQ(sampled.read(0.4f, 0.25f, 4), 0xFF000000) << "smaller than pixels";
}

TEST(TextureSampling, TakesTheLevelAsLargeAsPixels) {
    Sampled sampled(format_l8, 8, 8, 4);
    // The levels lie one after another: 64, 16, 4 and 1 bytes at offsets 0, 64, 80 and 84.
    std::fill_n(sampled.texels.begin(), 64, u8{0});
    std::fill_n(sampled.texels.begin() + 64, 16, u8{100});
    std::fill_n(sampled.texels.begin() + 80, 4, u8{200});
    sampled.texels[84] = 250;
    const auto level_at = [&](f32 texels) { return sampled.read(0.5f, 0.5f, texels * texels) & 0xFF; };
    // The level is log2 of the texels per pixel, rounded: 1.4 gives 0.49 and level 0, 1.5 gives
    // 0.58 and level 1. 99 would be level 7 and stops at the last, 3.
    for (const auto& [texels, grey] :
         {std::pair{0.1f, 0}, {1.4f, 0}, {1.5f, 100}, {2.8f, 100}, {2.9f, 200}, {99.0f, 250}}) {
        EXPECT_EQ(level_at(texels), grey) << texels;
    }
    sampled.texture.sampler.between_levels = Filter::linear;
    // log2 of the root of 2 is 0.5, so levels 0 and 1 mix evenly to 50. The root of 8 gives 1.5
    // and thus 150.
    EXPECT_EQ(level_at(std::sqrt(2.0f)), 50);
    EXPECT_EQ(level_at(std::sqrt(8.0f)), 150);
    sampled.texture.sampler.last_level = 1;
    EXPECT_EQ(level_at(99), 100);
}

TEST(TextureSampling, FindsTheFaceOfACube) {
    // The longest axis picks the face, and the other two are divided by it: {2, 0, -1} gives s =
    // (1 / 2 + 1) / 2 = 0.75 on face 0. The zero direction must still give a face and its middle,
    // not NaN.
    constexpr struct {
        Vec3 direction;
        u32 face;
        f32 s, t;
    } cases[] = {{{2, 0, -1}, 0, 0.75f, 0.5f}, {{-2, 0, -1}, 1, 0.25f, 0.5f}, {{1, 2, 0}, 2, 0.75f, 0.5f},
                 {{0, -2, 1}, 3, 0.5f, 0.25f}, {{1, 1, 2}, 4, 0.75f, 0.25f},  {{1, 1, -2}, 5, 0.25f, 0.25f},
                 {{0, 0, 0}, 1, 0.5f, 0.5f}};
    for (const auto& [direction, face, s, t] : cases) {
        const TexturePlaces places = cube_places({{direction.x, direction.y, direction.z}}, 4);
        EXPECT_EQ(places.face[3], face);
        EXPECT_FLOAT_EQ(places.s[3], s) << face;
        EXPECT_FLOAT_EQ(places.t[3], t) << face;
    }
    Sampled sampled(format_l8, 4, 4);
    sampled.texels.assign(6 * 128, 0);
    for (u32 face = 0; face < 6; ++face) {
        std::fill_n(&sampled.texels[face * 128], 16, static_cast<u8>(face + 1));
    }
    // The assignment above outgrew the vector's first memory, so the old view no longer holds.
    sampled.texture.texels = sampled.texels;
    sampled.texture.is_cube = true;
    sampled.texture.face_size = 128;
    EXPECT_EQ(sampled.read(0.5f, 0.5f, 0, 4), 0xFF050505);
}

TEST(TextureSampling, ReadsWhiteWhereMemoryEnds) {
    for (const u32 format : {format_a8r8g8b8, format_dxt1, format_lin_r5g6b5}) {
        Sampled sampled(format, 16, 16);
        EXPECT_NE(sampled.read(0.5f, 0.5f), 0xFFFFFFFF);
        // The linear format still reads texel 0, 0, which lies inside the memory. White is
        // expected because the image as a whole doesn't fit.
        sampled.texture.image.width = sampled.texture.image.height = 32768;
        EXPECT_EQ(sampled.read(0.5f, 0.5f), 0xFFFFFFFF) << format;
        sampled.texture.texels = {};
        sampled.texture.image.width = sampled.texture.image.height = 8;
        EXPECT_EQ(sampled.read(0.5f, 0.5f), 0xFFFFFFFF) << format;
        sampled.texture.texels = sampled.texels;
        EXPECT_NE(sampled.read(0.5f, 0.5f), 0xFFFFFFFF) << format;
    }
}

}  // namespace
}  // namespace nv2a
