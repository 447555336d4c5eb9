// Draws small scenes through the renderer and reads the pixels as the title would.
#include "gpu/stage.h"

namespace gpu {
namespace {

class Renderer : public Stage {};

TEST_F(Renderer, DrawsAndReadsBack) {
    clear(0xFF00'2040);
    EXPECT_EQ(pixel(3, 3), 0xFF00'2040u);
    draw_rectangle(0.25f, 0.25f, 0.75f, 0.75f, 0x80FF'8000);
    EXPECT_EQ(pixel(3, 3), 0xFF00'2040u);
    EXPECT_EQ(pixel(4, 4), 0x80FF'8000u);
    EXPECT_EQ(pixel(11, 11), 0x80FF'8000u);
    EXPECT_EQ(pixel(12, 11), 0xFF00'2040u);
}

}  // namespace
}  // namespace gpu
