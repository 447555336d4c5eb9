// What the headers of textures and surfaces say.
#include "gpu/surface.h"

#include <gtest/gtest.h>

#include "nv2a/texture_formats.h"

TEST(GpuSurface, KeepsItsLayoutInTwoWords) {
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
    for (u32 window : {0u, 0x8000'0000u, 0xF000'0000u})
        EXPECT_EQ(gpu::surface_key(window + 0x3A0'0000), 0x83A0'0000);
}
