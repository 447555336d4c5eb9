// How long the card keeps its copies of textures.
#include "gpu/textures.h"

#include "guest/memory.h"
#include "nv2a/texture_formats.h"
#include "platform/graphics/canvas.h"

namespace {

using TexturesTest = Canvas;

TEST_F(TexturesTest, StayWhileThePlayerLooksElsewhereForAMoment) {
    guest::memory_create();
    const gpu::TexelSource wall{0x8300'0000, {nv2a::format_a8r8g8b8, size, size, 1, 1, 0, false}};
    gpu::TextureStore store(device(), *commands);
    const u32 second = gpu::present_second();
    store.next_frame(second);
    const graphics::Texture* const texture = store.find(wall);
    // Thousands of frames, but only 4999 / 240 = 20 seconds: the age of a copy must be measured in
    // time, not in frames.
    for (u32 frame = 0; frame < 5000; ++frame) {  // of a fast display
        store.next_frame(second + frame / 240);
    }
    EXPECT_EQ(store.find(wall), texture);
    // The time is handed in, so the test can skip 1000 seconds without waiting. That is long
    // enough for the store to give up the copy.
    store.next_frame(second + 1000);
    EXPECT_NE(store.find(wall), texture) << "a new copy, while the old one waits for the card";
}

}  // namespace
