// What the headers of textures and surfaces say, and where their texels lie.
#include "gpu/surface.h"

#include "gpu/guest_texels.h"
#include "nv2a/texture_formats.h"
#include "support/guest_test.h"

TEST(GpuSurface, KeepsItsLayoutInTwoWords) {
    // The first three have sides that are powers of two and no pitch; the last has other sides and
    // needs one. Cube, depth and levels each differ from their plain value once.
    const gpu::SurfaceLayout layouts[] = {
        {.format = nv2a::format_dxt1, .width = 256, .height = 64, .depth = 1, .levels = 9},
        {.format = nv2a::format_l8, .width = 32, .height = 16, .depth = 8, .levels = 1},
        {.format = nv2a::format_a8r8g8b8, .width = 128, .height = 128, .depth = 1, .levels = 1, .cube = true},
        {.format = nv2a::format_lin_a8r8g8b8, .width = 640, .height = 480, .depth = 1, .levels = 1, .pitch = 2560},
    };
    for (const gpu::SurfaceLayout& layout : layouts) {
        gpu::Surface surface;
        gpu::surface_layout_set(layout, surface);
        const gpu::SurfaceLayout read = gpu::surface_layout(surface);
        EXPECT_EQ(read.format, layout.format);
        EXPECT_EQ(read.width, layout.width);
        EXPECT_EQ(read.height, layout.height);
        EXPECT_EQ(read.depth, layout.depth);
        EXPECT_EQ(read.levels, layout.levels);
        EXPECT_EQ(read.pitch, layout.pitch);
        EXPECT_EQ(read.cube, layout.cube);
    }
}

TEST(GpuSurface, HasOneKeyInAllWindows) {
    // The same place in memory seen through three windows must give one address, or a surface
    // would be known under several keys.
    for (u32 window : {0u, 0x8000'0000u, 0xF000'0000u}) {
        EXPECT_EQ(gpu::contiguous_address(window + 0x3A0'0000), 0x83A0'0000);
    }
}

class GuestTexels : public GuestTest {};

TEST_F(GuestTexels, LieInMemoryToTheLast) {
    // Puts the texels so that exactly `before_end` bytes of memory are left for them.
    const auto size = [](const gpu::SurfaceLayout& layout, u32 before_end) {
        gpu::Surface surface{.data = 0x8000'0000 + guest::ram_size - before_end};
        gpu::surface_layout_set(layout, surface);
        return gpu::guest_texels(surface).size();
    };
    const gpu::SurfaceLayout rows{.format = nv2a::format_lin_r5g6b5, .width = 20, .height = 3, .pitch = 64};
    // The last row needs only its 20 * 2 = 40 bytes and not the full pitch, so a picture may end
    // with the memory.
    EXPECT_EQ(size(rows, 2 * 64 + 40), 2 * 64 + 40);
    // With one byte too few the result is empty, not cut short.
    EXPECT_EQ(size(rows, 2 * 64 + 39), 0);
    const gpu::SurfaceLayout blocks{.format = nv2a::format_dxt1, .width = 96, .height = 12, .pitch = 192};
    // DXT1 stores blocks of 4 x 4 texels in 8 bytes: 96 texels make 24 blocks or 192 bytes, and 12
    // rows make 3 rows of blocks.
    EXPECT_EQ(size(blocks, 3 * 192), 3 * 192);
    const gpu::SurfaceLayout levels{.format = nv2a::format_l8, .width = 4, .height = 4, .depth = 1, .levels = 3};
    // Levels of 4 x 4, 2 x 2 and 1 x 1 follow each other without gaps.
    EXPECT_EQ(size(levels, 4096), 16 + 4 + 1);
}

TEST_F(GuestTexels, TakePicturesInTheirOwnFormat) {
    const auto written = [](u32 format, u32 pixel) {
        gpu::Surface surface{.data = 0x8300'0000};
        gpu::surface_layout_set({.format = format, .width = 1, .height = 1, .depth = 1, .levels = 1}, surface);
        *guest::host<u32>(surface.data) = 0;
        // All ones stand for a refused write. The word was zeroed before, so bytes that a 16-bit
        // format leaves alone read as 0.
        return gpu::guest_texels_write(surface, std::span(&pixel, 1)) ? *guest::host<u32>(surface.data) : ~0u;
    };
    EXPECT_EQ(written(nv2a::format_a8r8g8b8, 0x12345678), 0x12345678u);
    // Red 0xFF becomes 31, green 0x80 becomes 32 and blue 8 becomes 1: 0xF800 + 0x400 + 1.
    EXPECT_EQ(written(nv2a::format_r5g6b5, 0x00FF'8008), 0xFC01u);
    EXPECT_EQ(written(nv2a::format_a1r5g5b5, 0x80FF'8008), 0xFE01u);
    // Depth fills the upper 24 bits, above the stencil byte; with 16 bits, as in the next line,
    // its lowest 8 are dropped.
    EXPECT_EQ(written(nv2a::format_d24s8, 0x123456), 0x12345600u);
    EXPECT_EQ(written(nv2a::format_d16, 0x123456), 0x1234u);
    EXPECT_EQ(written(nv2a::format_dxt1, 0), ~0u);
}
