// Draws small scenes through the renderer and reads the pixels as the title would.
#include <unistd.h>

#include "gpu/pipeline_list.h"
#include "gpu/stage.h"
#include "platform/graphics/vulkan.h"

namespace gpu {
namespace {

// Stage supplies the scene: a screen and a depth surface of 16 by 16 in guest memory, a state, and
// helpers to clear, draw and read. Rectangles are given in parts of the picture, pixels in the
// title's own.
class Renderer : public Stage {};

TEST_F(Renderer, DrawsAndReadsBack) {
    clear(0xFF00'2040);
    EXPECT_EQ(pixel(3, 3), 0xFF00'2040u);
    draw_rectangle(0.25f, 0.25f, 0.75f, 0.75f, 0x80FF'8000);
    EXPECT_EQ(pixel(3, 3), 0xFF00'2040u);
    // 0.25 * 16 = 4 and 0.75 * 16 = 12, so the rectangle fills pixels 4 to 11 and 12 is outside.
    EXPECT_EQ(pixel(4, 4), 0x80FF'8000u);
    EXPECT_EQ(pixel(11, 11), 0x80FF'8000u);
    EXPECT_EQ(pixel(12, 11), 0xFF00'2040u);
}

TEST_F(Renderer, DrawsOnlyWholeQuadsOfAStrip) {
    clear(0);
    // Four corners make one quad over the left half. Drawn as a triangle strip, the fifth would
    // add a triangle that covers pixel (8, 0).
    const Vertex corners[] = {{-1, 1, 0}, {-1, -1, 0}, {0, 1, 0}, {0, -1, 0}, {1, 1, 0}};
    renderer().draw(
        state, {.primitive = nv2a::Primitive::quad_strip, .count = 5, .vertices = std::as_bytes(std::span(corners))});
    EXPECT_EQ(pixel(7, 15), ~0u);
    EXPECT_EQ(pixel(8, 0), 0u);
}

TEST_F(Renderer, ClearingASurfaceWithTexelsOfTheTitleLeavesTheStatesAlone) {
    // The title has written into both surfaces. Making the second a target has to deal with its
    // texels, and that work must not change the texture that the next draw reads.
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
    // One triangle that reaches far beyond the screen and so covers all of it.
    const Vertex corners[] = {{-1, 1, 0, 0xFF00'FF00}, {3, 1, 0, 0xFF00'FF00}, {-1, -3, 0, 0xFF00'FF00}};
    std::memcpy(guest::host(vertices), corners, sizeof(corners));
    for (u32 frame = 0; frame < 2; ++frame) {
        clear(0);
        // No vertices are handed over, so they come from the buffer in guest memory. It stays
        // unchanged, and the second frame must still find them.
        renderer().draw(state, {.count = 3});
        renderer().present(screen);
        EXPECT_EQ(pixel(3, 3), 0xFF00'FF00u);
    }
}

TEST_F(Renderer, DrawsOnWhenTheCardHasForgottenEverything) {
    const Surface texture = surface(nv2a::format_lin_a8r8g8b8);
    std::ranges::fill_n(guest::host<u32>(texture.data), size * size, 0xFFFF'0000);
    show_texture(texture);
    const auto draw = [&] {
        clear(0);
        draw_rectangle(0, 0, 0.5f, 1);
    };
    draw();
    // Twice, because the renderer must also bear a loss right after it has recovered from one.
    for (const char* const sleep : {"first", "soon after"}) {
        SCOPED_TRACE(sleep);
        const auto lose = [](VkQueue, u32, const VkSubmitInfo2*, VkFence) { return VK_ERROR_DEVICE_LOST; };
        // The submit is a replaceable pointer. It fails for this one flush and is put back at
        // once, or the recovery could not submit anything either.
        const PFN_vkQueueSubmit2 driver_submit = std::exchange(graphics::vkQueueSubmit2, lose);
        renderer().flush();
        graphics::vkQueueSubmit2 = driver_submit;
        renderer().present(screen);
        draw();
        // The texture was lost with the card's memory, so its red must have come from guest memory
        // again.
        EXPECT_EQ(pixel(3, 3), 0xFFFF'0000u);
        EXPECT_EQ(pixel(12, 3), 0u);
    }
}

TEST_F(Renderer, GivesLateCopiesToATitleThatMustNotWait) {
    const auto late_pixel = [&] {
        // Waits for the card by way of another surface, so the late copy is ready while the
        // colours in memory are still the old ones.
        renderer().sync(depth.data);  // by now the card has finished everything before
        renderer().sync_late(screen.data);
        return *guest::host<u32>(screen.data);
    };
    clear(1);
    EXPECT_EQ(late_pixel(), 1u);
    clear(2);
    // The first call found no copy, fetched 1 directly and recorded a copy of it. This one
    // delivers that and records 2, which the next delivers.
    EXPECT_EQ(late_pixel(), 1u);
    clear(3);
    EXPECT_EQ(late_pixel(), 2u);
    EXPECT_EQ(pixel(0, 0), 3u);
    EXPECT_EQ(late_pixel(), 3u);  // never an older one again

    const u32 texture = surface(nv2a::format_lin_a8r8g8b8).data;
    renderer().sync_late(texture);
    EXPECT_TRUE(renderer().deliver_late(texture));  // nothing to wait for: only the title writes there
}

// Colours are read as 0xAARRGGBB, and the shift binds before the mask: 0x80FF'8000 gives 0xFF.
u32 red(u32 colour) {
    return colour >> 16 & 0xFF;
}

TEST_F(Renderer, DrawsFinerThanTheConsole) {
    const app::Settings usual = app::settings();
    for (const bool by_samples : {false, true}) {
        // Each round begins with the usual settings, so samples and lines are tested one at a
        // time.
        app::settings() = usual;
        (by_samples ? app::settings().msaa : app::settings().internal_height) = by_samples ? 4 : 2 * size;
        renderer().present(screen);  // holds from the next frame on
        clear(0xFF00'0000);
        // Half a pixel wide. With twice the lines it fills one of two columns, with 4 samples half
        // of them, so reading back averages white and black to 0x80.
        draw_rectangle(0, 0, 0.5f / size, 1);
        EXPECT_NEAR(red(pixel(0, 5)), 0x80, 1) << by_samples;
        EXPECT_EQ(red(pixel(1, 5)), 0u);

        // The middle of row 8, with y pointing up: 1 - 2 * 8.5 / 16 = -0.0625.
        const f32 row = 1 - 2 * 8.5f / size;
        const Vertex ends[] = {{-1, row, 0}, {1, row, 0}};
        renderer().draw(state,
                        {.primitive = nv2a::Primitive::lines, .count = 2, .vertices = std::as_bytes(std::span(ends))});
        // A line as thin as one finer pixel would come back at half brightness.
        EXPECT_EQ(red(pixel(9, 8)), 0xFFu) << "lines keep their width";
        EXPECT_EQ(red(pixel(9, 7)), 0u);
    }
    app::settings() = usual;
    renderer().present(screen);
    // Touches the right half only, so column 0 still has what was drawn at the finer setting and
    // was carried over.
    draw_rectangle(0.5f, 0, 1, 1);
    EXPECT_NEAR(red(pixel(0, 5)), 0x80, 1);  // the picture stays
}

TEST_F(Renderer, ShadowsLieOnSlopesAtAnyResolution) {
    constexpr f32 step = 1.0f / size;  // of the slope from one of the console's pixels to the next
    const auto draw_slope = [&](u32 colour, f32 deeper) {
        // The depth grows from 0 at the top to 1 at the bottom, which is one step for each of the
        // title's rows. The colour and the extra depth tell ground from shadow.
        const Vertex corners[] = {
            {-1, 1, deeper, colour}, {1, 1, deeper, colour}, {-1, -1, 1 + deeper, colour}, {1, -1, 1 + deeper, colour}};
        renderer().draw(
            state,
            {.primitive = nv2a::Primitive::triangle_strip, .count = 4, .vertices = std::as_bytes(std::span(corners))});
    };
    state.tests.change().depth_test = state.tests.change().depth_write = true;
    state.tests.change().depth_compare = nv2a::Compare::less_equal;
    // At four times the lines, the depth changes by a quarter of a step from one pixel to the
    // next. The offset has to be scaled up to remain a whole step.
    for (const u32 lines : {size, 4 * size}) {
        app::settings().internal_height = lines;
        renderer().present(screen);
        state.tests.change().depth_offset_slope = 0;
        clear(0);
        draw_slope(~0u, 0);
        state.tests.change().depth_offset_slope = -1;
        // The offset pulls the shadow one step nearer. 1.25 - 1 leaves it a quarter behind the
        // ground, so it fails the test; 0.75 - 1 puts it a quarter in front, so it shows.
        draw_slope(0xFF00'0000, 1.25f * step);
        EXPECT_EQ(pixel(5, 5), ~0u) << lines;
        draw_slope(0xFF00'0000, 0.75f * step);
        EXPECT_EQ(pixel(5, 5), 0xFF00'0000u) << lines;
    }
    app::settings() = {};
    renderer().present(screen);
}

TEST_F(Renderer, WidePicturesAreWholeToTheirLastColumn) {
    app::set_boot_aspect(app::Aspect16To9);
    // 17 lines for 16 rows: the finer pixels don't line up with the title's, and rounding could
    // leave the last column partly uncovered.
    app::settings().internal_height = size + 1;
    app::settings().msaa = 4;
    renderer().present(screen);
    clear(0xFF00'0000);
    draw_rectangle(0, 0, 1, 1);
    EXPECT_EQ(pixel(size - 1, 5), ~0u);
    // The aspect and the settings are global and outlast the test. The present makes the renderer
    // take them up.
    app::set_boot_aspect(app::Aspect4To3);
    app::settings() = {};
    renderer().present(screen);
}

TEST_F(Renderer, OnlyFramesMayLackDrawsWhosePipelineIsBeingBuilt) {
    cache::close_pipeline_list();  // or the next run would begin with these pipelines
    app::settings().async_shaders = true;
    state.tests.change().blend_target = nv2a::BlendFactor::target_alpha;
    state.tests.change().blend = true;
    // This surface has not been presented. A draw left out of it might not be repeated, so the
    // renderer has to wait for the pipeline.
    state.targets.change().colour = surface(nv2a::format_lin_a8r8g8b8);
    clear(0);
    draw_rectangle(0, 0, 1, 1);
    EXPECT_EQ(pixel(state.targets->colour, 3, 3), ~0u) << "a picture that is drawn once";

    state.targets.change().colour = screen;
    clear(0);
    // Once presented, the screen counts as a picture that is drawn anew in each frame, where a
    // draw may be missing for a while.
    renderer().present(screen);
    state.tests.change().blend_source = nv2a::BlendFactor::source_alpha;
    state.tests.change().depth_test = true;  // or it could be a shade
    u32 colour = 0;
    // Each round is a fresh attempt: the pixel stays 0 as long as the pipeline is being built. The
    // limit ends the loop if it never arrives.
    for (u32 i = 0; i < 10'000 && colour == 0; ++i) {
        clear(0);
        draw_rectangle(0, 0, 1, 1);
        colour = pixel(3, 3);
    }
    EXPECT_EQ(colour, ~0u);

    // Another number of samples needs other pipelines. Here the very first draw has to show,
    // without the rounds of the loop above.
    for (const u32 samples : {4, 0}) {
        app::settings().msaa = samples;
        renderer().present(screen);  // holds from the next frame on
        clear(0);
        draw_rectangle(0, 0, 1, 1);
        EXPECT_EQ(pixel(3, 3), ~0u) << "the player would see nothing when he changes the samples";
    }

    // Black blended over the picture without a depth test is a shade. Its pipeline is new too, but
    // the renderer waits for it.
    state.tests.change().blend_target = nv2a::BlendFactor::one_minus_source_alpha;
    state.tests.change().depth_test = false;
    clear(~0u);
    draw_rectangle(0, 0, 1, 1, 0xFF00'0000);
    EXPECT_EQ(pixel(3, 3), 0xFF00'0000u) << "the picture would flash up before it fades in";
}

TEST_F(Renderer, CopiesRectanglesOfSurfaces) {
    const Surface other = surface(nv2a::format_lin_a8r8g8b8);
    *guest::host<u32>(other.data + 15 * 64 + 15 * 4) = 0xFF00'00FF;  // the last texel, by the title itself
    clear(0xFF11'2233);
    draw_rectangle(0.25f, 0.25f, 0.5f, 0.5f);
    // The first rectangle moves to (1, 2) and ends before (5, 6), so (4, 5) is its last pixel. The
    // second has no point and stays where it is, at (0, 0).
    const Rect rects[] = {{4, 4, 8, 8}, {0, 0, 2, 1}};
    const Point points[] = {{1, 2}};
    renderer().copy(screen, other, rects, points);
    EXPECT_EQ(pixel(other, 1, 2), ~0u);
    EXPECT_EQ(pixel(other, 4, 5), ~0u);
    EXPECT_EQ(pixel(other, 5, 5), 0u);
    EXPECT_EQ(pixel(other, 1, 0), 0xFF11'2233u);  // without a point of its own
    EXPECT_EQ(pixel(other, 15, 15), 0xFF00'00FFu);
    // No rectangles means the whole surface.
    renderer().copy(other, screen, {}, {});
    EXPECT_EQ(pixel(15, 15), 0xFF00'00FFu);
}

TEST_F(Renderer, DrawsLessFinelyWhereTheCardHasNoRoom) {
    const Surface wide = surface(nv2a::format_lin_a8r8g8b8, 4096, 4);
    state.targets.set({.colour = wide, .viewport = {.width = 4096, .height = 4}});
    // 16 times as fine, the surface would be 65536 pixels wide.
    app::settings().internal_height = 16 * size;
    testing::internal::CaptureStderr();
    // Several frames, so that the choice of a size has to hold beyond the first one.
    for (u32 frames = 0; frames < 5; ++frames) {
        renderer().present(screen);
        clear(0xFFFF'0000);
    }
    testing::internal::GetCapturedStderr();
    // The last column shows that the whole width is there, if less finely.
    EXPECT_EQ(pixel(wide, 4095, 3), 0xFFFF'0000u);
}

TEST_F(Renderer, CopiesTakeNothingFromBesideTheirRectangles) {
    // 16 * 9 / 4 = 36 lines, a scale of 2.25, so edges of the title's pixels fall between finer
    // ones.
    app::settings().internal_height = size * 9 / 4;  // 3 pixels of the title are 6 or 7
    renderer().present(screen);
    const Surface other = surface(nv2a::format_lin_a8r8g8b8);
    state.targets.change().colour = other;
    clear(0xFFFF'0000);
    state.targets.change().colour = screen;
    clear(0xFF00'00FF);
    // A red square of 3 by 3 in a blue picture, exactly as large as the rectangle that is copied.
    // The target is red already, so any blue texel must come from beside it.
    draw_rectangle(2.0f / size, 2.0f / size, 5.0f / size, 5.0f / size, 0xFFFF'0000);
    const Rect rect{2, 2, 5, 5};
    // Source and targets lie differently on the finer grid, so their sizes round differently as
    // well.
    for (const Point& point : {Point{0, 0}, {5, 5}, {10, 10}}) {
        renderer().copy(screen, other, {&rect, 1}, {&point, 1});
    }
    renderer().sync(other.data);
    const u32* const texels = guest::host<u32>(other.data);
    EXPECT_EQ(std::count(texels, texels + size * size, 0xFFFF'0000u), size * size);
    app::settings() = {};
    renderer().present(screen);
}

TEST_F(Renderer, ReadsWhatItDrewAsATexture) {
    clear(0xFF00'0000);
    draw_rectangle(0, 0, 0.5f, 1, 0xFFFF'0000);
    const Surface other = surface(nv2a::format_lin_a8r8g8b8);
    show_texture(screen);
    state.targets.change().colour = other;
    clear(0);
    draw_rectangle(0, 0, 1, 1);
    EXPECT_EQ(pixel(other, 7, 3), 0xFFFF'0000u);
    EXPECT_EQ(pixel(other, 8, 3), 0xFF00'0000u);

    // Target and texture are the same surface from here on. The draw has to read the picture as it
    // was before it.
    state.targets.change().colour = screen;  // its own texture now
    draw_rectangle(0, 0, 1, 1);
    EXPECT_EQ(pixel(7, 3), 0xFFFF'0000u);
}

TEST_F(Renderer, ReadsLevelsThatWereDrawnOneByOne) {
    const u32 colours[] = {0xFFFF'0000, 0xFF00'FF00, 0xFF00'00FF};
    Surface texture = surface(nv2a::format_a8r8g8b8);
    u32 begin = texture.data;
    // Each level is drawn as a surface of its own, right behind the one before: 16 * 16 * 4 = 1024
    // bytes, then 8 * 8 * 4 = 256.
    for (u32 level = 0; level < 2; ++level) {  // the third is the title's own
        Surface part{.header = 1, .data = begin};
        surface_layout_set({nv2a::format_a8r8g8b8, size >> level, size >> level, 1, 1, 0, false}, part);
        state.targets.change().colour = part;
        clear(colours[level]);
        begin += (size >> level) * (size >> level) * 4;
    }
    // The last level has 4 by 4 texels, and only guest memory has them.
    std::fill_n(guest::host<u32>(begin), 16, colours[2]);
    // The same memory again, now as one texture of three levels. Reading it has to gather two
    // pictures from the card and one level from memory.
    surface_layout_set({nv2a::format_a8r8g8b8, size, size, 1, 3, 0, false}, texture);
    state.targets.change().colour = screen;
    show_texture(texture);
    for (u32 level = 0; level < 3; ++level) {
        // Leaves the smaller levels alone to choose from, so the draw shows this one.
        state.textures.change()[0].sampler.first_level = static_cast<u8>(level);
        draw_rectangle(0, 0, 1, 1);
        EXPECT_EQ(pixel(5, 5), colours[level]) << level;
    }
}

TEST_F(Renderer, ShowsDepthsAndBordersOfAnyColour) {
    clear(0, 0.5f);
    const Surface other = surface(nv2a::format_lin_a8r8g8b8);
    state.targets.change().colour = other;
    // The depths are about to be read as a texture, so they can't stay the target.
    state.targets.change().depth = {};
    show_texture(depth);
    state.textures.change()[0].sampler = {};  // smooth
    draw_rectangle(0, 0, 1, 1);
    EXPECT_NEAR(red(pixel(other, 5, 5)), 0x80, 1);
    const Surface written = surface(nv2a::format_lin_d24s8);
    // The depth is in the upper 24 bits: 0x400000 is a quarter and reads as 0x40. The low byte
    // must not show.
    std::fill_n(guest::host<u32>(written.data), size * size, 0x4000'00FF);
    show_texture(written);
    draw_rectangle(0, 0, 1, 1);
    EXPECT_NEAR(red(pixel(other, 5, 5)), 0x40, 1);

    const Surface plain = surface(nv2a::format_lin_r5g6b5);
    show_texture(plain);
    // 5 or 6 bits can't hold this colour exactly, yet the border has to come out as it was given.
    state.textures.change()[0].sampler = {.u = graphics::Wrap::border, .border = 0xFF42'8221};
    nv2a::PixelConstants numbers = *state.pixel_constants;
    // Doubles the texture coordinate across: pixel 5 reads at 0.69, within the texture, and pixel
    // 12 at 1.56, in the border.
    numbers.texture_scale[0] = {2, 1, 1, 1};
    state.pixel_constants.set(numbers);
    draw_rectangle(0, 0, 1, 1);
    EXPECT_EQ(pixel(other, 5, 5), 0xFF00'0000u);
    EXPECT_EQ(pixel(other, 12, 5), 0xFF42'8221u);
}

TEST_F(Renderer, GoesOnWithWhatTheTitleWroteIntoASurface) {
    for (const u32 lines : {2 * size, size}) {  // that the picture is drawn with
        app::settings().internal_height = lines;
        renderer().present(screen);
        clear(0xFF00'0000);
        EXPECT_EQ(pixel(0, 0), 0xFF00'0000u);
        *guest::host<u32>(screen.data) = 0xFF12'3456;
        // The version is how the renderer learns that the title has written. The next draw must
        // then start from the memory and not from its own picture.
        ++state.targets.change().colour.version;
        draw_rectangle(0.5f, 0, 1, 1);
        EXPECT_EQ(pixel(0, 0), 0xFF12'3456u);
        EXPECT_EQ(pixel(8, 0), ~0u);
    }
}

TEST_F(Renderer, ReadsMemoryAsATextureOnceTheTitleUsesItForOne) {
    const Surface other = surface(nv2a::format_lin_a8r8g8b8);
    state.targets.change().colour = other;
    clear(0xFFFF'0000);
    state.targets.change().colour = screen;
    show_texture(other);
    const auto draw = [this] {
        clear(0);
        draw_rectangle(0, 0, 1, 1);
        return pixel(5, 5);
    };
    EXPECT_EQ(draw(), 0xFFFF'0000u);
    // No version is raised here. The renderer has to notice by itself, after the next present,
    // that the texels have changed.
    std::fill_n(guest::host<u32>(other.data), size * size, 0xFF00'00FF);
    renderer().present(screen);
    EXPECT_EQ(draw(), 0xFF00'00FFu);
    // The renderer may still have its red picture of this surface. Writing that back would destroy
    // the title's texels.
    renderer().sync(other.data);  // the old picture does not come back
    EXPECT_EQ(*guest::host<u32>(other.data), 0xFF00'00FFu);
    for (u32 frame = 0; frame < 1000; ++frame) {
        renderer().present(screen);  // the old picture goes
    }
    EXPECT_EQ(draw(), 0xFF00'00FFu);
    state.targets.change().colour = other;
    // The surface becomes a target again, and the half that is not drawn must show the title's
    // blue, not the red of its earlier time.
    draw_rectangle(0, 0, 0.5f, 1, 0);  // drawn into again
    EXPECT_EQ(pixel(other, 9, 5), 0xFF00'00FFu);
}

TEST_F(Renderer, ANewTextureInTheMemoryOfAnOldOneHasTexelsOfItsOwn) {
    const Surface old = surface(nv2a::format_lin_r5g6b5);
    state.targets.change().colour = old;
    clear(0xFFFF'0000);
    renderer().sync(old.data);
    // 1024 bytes, while the old surface with its two bytes a texel took 512. The new texture is
    // larger than the picture the renderer knows at this address.
    std::fill_n(guest::host<u32>(old.data), size * size, 0x4010'2030);
    Surface fresh = old;
    // Same address, other format, 64 bytes a row for 16 texels of four bytes.
    surface_layout_set({nv2a::format_lin_a8r8g8b8, size, size, 1, 1, 64, false}, fresh);
    ++fresh.version;
    state.targets.change().colour = fresh;
    draw_rectangle(0, 0, 0.5f, 1, 0x80FF'8000);
    EXPECT_EQ(pixel(fresh, 7, 5), 0x80FF'8000u);
    // The half that was not drawn has the title's texels, so the old red picture was not taken
    // over.
    EXPECT_EQ(pixel(fresh, 8, 5), 0x4010'2030u);
}

TEST_F(Renderer, LeavesMemoryAloneThatTheTitleUsesForOtherThings) {
    u32* const texels = guest::host<u32>(screen.data);
    clear(1);
    // The first texel of the second row. The change is enough to make the renderer give up the
    // whole picture, which is why texels[0] stays 0.
    texels[size] = 7;  // part of another resource by now
    renderer().sync(screen.data);
    EXPECT_EQ(texels[0], 0u);
    EXPECT_EQ(texels[size], 7u);

    // A new clear takes the memory into use again, and reading back works as usual.
    clear(2);
    EXPECT_EQ(pixel(0, 0), 2u);
    clear(3);
    // A single byte at the start is enough to drop the picture, so the 3 is not written and memory
    // keeps the 2.
    renderer().forget(screen.data, 1);
    EXPECT_EQ(pixel(0, 0), 2u);
}

TEST_F(Renderer, LateCopiesComeWithoutWaiting) {
    EXPECT_FALSE(renderer().deliver_late(screen.data));
    clear(0xFF65'4321);
    // Records the picture as it is at this point of the order, so the clear behind it doesn't show
    // in the copy.
    renderer().record_late(screen.data);
    clear(0);  // comes too late for the copy
    // Polls without syncing, for about ten seconds at most.
    for (u32 i = 0; i < 10'000 && !renderer().deliver_late(screen.data); ++i) {
        usleep(1000);
    }
    EXPECT_EQ(*guest::host<u32>(screen.data), 0xFF65'4321u);
    // The recorded copy has been used up, so this fetches the present picture, which is black.
    renderer().sync_late(screen.data);
    EXPECT_EQ(*guest::host<u32>(screen.data), 0u);
}

TEST_F(Renderer, KeepsToScissors) {
    const auto draw = [this](bool exclude) {
        Targets& targets = state.targets.change();
        // Two squares that overlap from 4 to 8. Drawing is allowed in either of them, or outside
        // both when they exclude.
        targets.scissors[0] = {0, 0, 8, 8};
        targets.scissors[1] = {4, 4, 12, 12};
        targets.scissor_count = 2;
        targets.scissors_exclude = exclude;
        // Not held back by the scissors: in the second round it has to remove the white that the
        // first left inside them.
        clear(0);
        draw_rectangle(0, 0, 1, 1);
    };
    // (7, 7) lies in both squares, (11, 11) and (5, 11) in the second alone.
    constexpr Point inside[] = {{0, 0}, {7, 7}, {11, 11}, {5, 11}}, outside[] = {{8, 3}, {3, 8}, {12, 12}, {15, 0}};
    for (const bool exclude : {false, true}) {
        draw(exclude);
        for (const Point& point : inside) {
            EXPECT_EQ(pixel(point.x, point.y), exclude ? 0 : ~0u);
        }
        for (const Point& point : outside) {
            EXPECT_EQ(pixel(point.x, point.y), exclude ? ~0u : 0);
        }
    }
}

TEST_F(Renderer, KeepsShapesInTheMiddleOfWidePictures) {
    app::set_boot_aspect(app::Aspect16To9);
    app::settings().internal_height = 3 * size;
    renderer().present(screen);
    clear(0);
    Targets& targets = state.targets.change();
    targets.keeps_shape = true;
    // The scissor has to move with the shape. Across, 4:3 in 16:9 is three quarters around the
    // middle: 8 stays, and 16 becomes 8 + 8 * 0.75 = 14.
    targets.scissors[0] = {size / 2, 0, size, size};
    targets.scissor_count = 1;
    draw_rectangle(0, 0, 1, 1);
    app::set_boot_aspect(app::Aspect4To3);
    constexpr struct {
        u32 x, colour;
    } pixels[] = {{7, 0}, {8, ~0u}, {13, ~0u}, {14, 0}};  // an eighth of the picture is free at each side
    for (const auto& [x, colour] : pixels) {
        EXPECT_EQ(pixel(x, 5), colour) << x;
    }
}

TEST_F(Renderer, ReadsBackDepthsAndSmallFormats) {
    const Surface small = surface(nv2a::format_lin_r5g6b5);
    state.targets.change().colour = small;
    state.tests.change().depth_test = state.tests.change().depth_write = true;
    clear(0xFFFF'0000, 1);
    draw_rectangle(0, 0, 0.5f, 1, 0xFF00'00FF, 0.25f);
    renderer().sync(small.data);
    // The same colours in 16 bits: blue fills the low five, red the top five.
    EXPECT_EQ(guest::host<u16>(small.data)[7], 0x001F);
    EXPECT_EQ(guest::host<u16>(small.data)[8], 0xF800);
    // The depth is in the upper 24 bits: 0.25 * 2^24 = 0x400000, and 1 is the largest value.
    EXPECT_EQ(pixel(depth, 7, 0) >> 8, 0x40'0000u);
    EXPECT_EQ(pixel(depth, 8, 0) >> 8, 0xFF'FFFFu);

    // The offset counts in steps of the depth format. In 16 bits, 0.25 is 0x4000, and four of
    // those coarser steps must be taken off.
    state.tests.change().depth_offset = -4;
    draw_rectangle(0, 0, 1, 1, 0, 0.25f);
    const Surface coarse = surface(nv2a::format_lin_d16);
    state.targets.change().depth = coarse;
    clear(0, 1);
    draw_rectangle(0, 0, 1, 1, 0, 0.25f);
    renderer().sync(coarse.data);
    EXPECT_LE(*guest::host<u16>(coarse.data), 0x4000 - 4) << "its steps are larger";
    state.tests.change().depth_offset = 0;
    state.targets.change().depth = depth;

    app::settings().internal_height = size * 9 / 4;  // finer than the title knows
    renderer().present(screen);
    clear(0, 1);
    draw_rectangle(0, 0, 0.5f, 0.5f, 0, 0.25f);
    // At a scale of 2.25 a title's pixel covers several depths. They must not be mixed at the
    // edge: 7 is still exactly a quarter, 8 exactly the far end.
    EXPECT_EQ(pixel(depth, 7, 7) >> 8, 0x40'0000u);
    EXPECT_EQ(pixel(depth, 8, 7) >> 8, 0xFF'FFFFu);
    EXPECT_EQ(pixel(depth, 7, 8) >> 8, 0xFF'FFFFu);
}

TEST_F(Renderer, BrightPartsOfTheSceneGlowBehindFlatPictures) {
    app::settings().bloom = true;
    app::settings().bloom_strength = 100;
    clear(0xFF00'0000);
    draw_rectangle(0, 0, 0.5f, 1);
    // The scene ends here and takes up rows 0 to 13. The glow is added now, so whatever is drawn
    // later lies on top of it.
    renderer().end_scene(screen, {0, 0, size, size - 2});
    // A flat black picture over rows 8 to 13 of the right half. It hides the glow that is already
    // there.
    draw_rectangle(0.5f, 0.5f, 1, 0.875f, 0xFF00'0000);
    // Black before the scene ended, so its red can only be the glow of the white half beside it.
    EXPECT_GT(red(pixel(9, 3)), 8u);
    EXPECT_EQ(red(pixel(9, 12)), 0u);
    EXPECT_EQ(red(pixel(9, 15)), 0u) << "a strip below the picture would glow while that fades to black";
    renderer().present(screen);
}

}  // namespace
}  // namespace gpu
