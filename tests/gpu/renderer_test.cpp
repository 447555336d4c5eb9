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

TEST_F(Renderer, ClearingASurfaceWithTexelsOfTheTitleLeavesTheStatesAlone) {
    const Surface texture = surface(nv2a::format_lin_a8r8g8b8), other = surface(nv2a::format_lin_a8r8g8b8);
    guest::host<u32>(texture.data)[0] = 0xFFFF'0000;  // only the first texel is red
    show_texture(texture);
    clear(0);
    draw_rectangle(0, 0, 1, 1);
    *guest::host<u32>(other.data) = 1;
    state.targets.change().colour = other;
    clear(0);
    draw_rectangle(0, 0, 1, 1);
    EXPECT_EQ(pixel(other, 0, 0), 0xFFFF'0000u);
    EXPECT_EQ(pixel(other, 9, 9), 0u);
}

TEST_F(Renderer, DrawsFromTheSameBufferInEveryFrame) {
    const Vertex corners[] = {{-1, 1, 0, 0xFF00'FF00}, {3, 1, 0, 0xFF00'FF00}, {-1, -3, 0, 0xFF00'FF00}};
    std::memcpy(guest::host(vertices), corners, sizeof(corners));
    for (u32 frame = 0; frame < 2; ++frame) {
        clear(0);
        renderer().Draw(state, {.count = 3});
        renderer().Present(screen);
        EXPECT_EQ(pixel(3, 3), 0xFF00'FF00u);
    }
}

TEST_F(Renderer, GivesLateCopiesToATitleThatMustNotWait) {
    const auto late_pixel = [&] {
        renderer().Sync(depth.data);  // by now the card has finished everything before
        renderer().SyncLate(screen.data);
        return *guest::host<u32>(screen.data);
    };
    clear(1);
    EXPECT_EQ(late_pixel(), 1u);
    clear(2);
    EXPECT_EQ(late_pixel(), 1u);
    clear(3);
    EXPECT_EQ(late_pixel(), 2u);
    EXPECT_EQ(pixel(0, 0), 3u);
    EXPECT_EQ(late_pixel(), 3u);  // never an older one again

    const u32 texture = surface(nv2a::format_lin_a8r8g8b8).data;
    renderer().SyncLate(texture);
    EXPECT_TRUE(renderer().DeliverLate(texture));  // nothing to wait for: only the title writes there
}

}  // namespace
}  // namespace gpu
