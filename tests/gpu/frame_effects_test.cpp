// What the player's settings do to a finished frame.
#include "gpu/frame_effects.h"

#include <cmath>

#include "platform/graphics/canvas.h"

namespace {

using namespace gpu;

// Runs small pictures through FrameEffects and reads the pixels back. finish uploads a picture to
// the canvas's target, applies the settings with a fresh FrameEffects and keeps just the red
// channel, which is enough for the grey pictures given to it. The tests for bloom and the overlay
// build their own Painter and FrameEffects instead. The overlay is state outside these objects, so
// its test has to hide it and end the frame. Colour correction is checked on its matrix alone,
// without a canvas.
class FrameEffectsTest : public Canvas {
  protected:
    /// The red of the picture's pixels after the effects.
    std::vector<u32> finish(const std::vector<u32>& picture, const app::Settings& settings) {
        graphics::texture_update(*commands, *target, {}, {}, picture.data());
        Painter painter(device(), *commands);
        FrameEffects effects(device(), *commands, painter);
        std::vector<u32> result = pixels(*effects.finish(*target, settings));
        for (u32& colour : result) {
            colour = colour >> 16 & 0xFF;
        }
        return result;
    }
    /// Grey below a line that rises by one pixel every four, black above.
    static std::vector<u32> slanted_edge() {
        std::vector<u32> picture(size * size, 0xFF00'0000);
        for (u32 y = 0; y < size; ++y) {
            for (u32 x = 0; x < size; ++x) {
                // Columns 0 to 3 turn grey at row 10, columns 8 to 11 at row 8. The subtraction is
                // unsigned, so x / 4 must not exceed 10.
                if (y >= 10 - x / 4) {
                    picture[y * size + x] = 0xFF80'8080;
                }
            }
        }
        return picture;
    }
};

TEST_F(FrameEffectsTest, NothingToDoLeavesThePictureAlone) {
    Painter painter(device(), *commands);
    FrameEffects effects(device(), *commands, painter);
    EXPECT_EQ(effects.finish(*target, {}), target.get());
}

TEST_F(FrameEffectsTest, SmoothingMixesTheStepsOfSlantedEdgesOnly) {
    const std::vector<u32> picture = finish(slanted_edge(), {.smaa = true});
    const auto at = [&](u32 x, u32 y) { return picture[y * size + x]; };
    // The step at x = 8: the line runs half a pixel above the edge before it, and half a pixel below behind it.
    EXPECT_GT(at(7, 8), 0x20u);
    // Without smoothing, row 8 jumps from 0 at x = 7 to 0x80 at x = 8; both sides have to move
    // towards each other.
    EXPECT_LT(at(8, 8), 0x70u);
    EXPECT_EQ(at(8, 4), 0u);
    EXPECT_EQ(at(8, 12), 0x80u);
    for (u32 x = 5; x < 12; ++x) {  // along each step the picture gets brighter
        EXPECT_GE(at(x, 8), at(x - 1, 8)) << x;
    }
}

TEST_F(FrameEffectsTest, SharpeningLeavesEvenAreasAlone) {
    const std::vector<u32> picture = finish(slanted_edge(), {.sharpen = 100});
    EXPECT_EQ(picture[15 * size], 0x80u);
    EXPECT_EQ(picture[0], 0u);
    std::vector<u32> soft(size * size, 0xFF80'8080);
    soft[5 * size + 5] = 0xFFA0'A0A0;
    // The dot stands out from its surroundings by 0x20; sharpening must add more than 8 to that.
    EXPECT_GT(finish(soft, {.sharpen = 100})[5 * size + 5], 0xA8u);
}

TEST_F(FrameEffectsTest, ColoursFollowTheSettings) {
    const std::vector<u32> grey(size * size, 0xFF60'6060);
    // Grey 0x60 is 96, so this expects 96 + 25 = 121, and full contrast below expects 192 - 127 =
    // 65.
    EXPECT_NEAR(finish(grey, {.brightness = 60})[0], 0x60 + 255 / 10, 1);
    EXPECT_NEAR(finish(grey, {.contrast = 100})[0], 0x60 * 2 - 255 / 2, 2);
}

TEST_F(FrameEffectsTest, GlowReachesAsFarInFinePictures) {
    Painter painter(device(), *commands);
    FrameEffects effects(device(), *commands, painter);
    const auto glow_below_lamp = [&](u32 lines) {
        const u32 width = lines / 8;
        const graphics::Owned<graphics::Texture> picture =
            graphics::texture_create(device(), {.width = width, .height = lines, .target = true});
        graphics::set_targets(*commands, {picture.get()});
        graphics::clear(*commands, {.colour = {{0, 0, 0, 1}}});
        graphics::clear(*commands, {.colour = {{1, 1, 1, 1}}}, {{{0, 0, width, lines / 2}}});
        effects.bloom(*picture, {}, *picture, 100);
        // The lamp fills the upper half, and the sample lies 1/48 of the height below it: row 250
        // of 480 is 10 rows down, row 1000 of 1920 is 40. A glow with a fixed reach in pixels
        // would be darker in the finer picture.
        return pixels(*picture)[lines * 25 / 48 * width] & 0xFF;
    };
    const u32 glow = glow_below_lamp(480);
    EXPECT_GT(glow, 20u);
    EXPECT_NEAR(glow_below_lamp(1920), glow, 3);
}

TEST_F(FrameEffectsTest, OverlayLiesOverThePictureButNotInIt) {
    Painter painter(device(), *commands);
    FrameEffects effects(device(), *commands, painter);
    graphics::set_targets(*commands, {target.get()});
    graphics::clear(*commands, {.colour = {{0, 0, 0, 1}}});
    const u32 colours[] = {0xFF'0000, 0x00'00FF};
    overlay_show(colours, 2, 1, 320, 0, 320, 240);  // the upper right quarter
    graphics::Texture& shown = *effects.lay_over(*target);
    const std::vector<u32> picture = pixels(shown);
    EXPECT_EQ(picture[size / 2] & 0xFF'FFFF, 0xFF'0000u);
    EXPECT_EQ(picture[size - 1] & 0xFF'FFFF, 0x00'00FFu);
    // This is the last column before the overlay, and the next check takes the first row below it.
    EXPECT_EQ(picture[size / 2 - 1] & 0xFF'FFFF, 0u);
    EXPECT_EQ(picture[size * size / 2 + size - 1] & 0xFF'FFFF, 0u);
    EXPECT_EQ(pixel(size - 1, 0), 0xFF00'0000u);  // the title goes on with its own

    overlay_hide();
    // Hiding alone is not enough: the overlay is still laid over until the frame ends, and only
    // then does lay_over return the target itself.
    EXPECT_NE(effects.lay_over(*target), target.get());
    overlay_end_frame();
    EXPECT_EQ(effects.lay_over(*target), target.get());
}

TEST(ColourCorrection, HelpsColourBlindPlayersAndKeepsGreys) {
    const auto corrected = [](app::ColorBlindMode mode, const std::array<f32, 4>& colour) {
        const ColourMatrix matrix = colour_correction({.colorblind = mode});
        std::array<f32, 4> result{};
        for (u32 i = 0; i < 3; ++i) {
            for (u32 j = 0; j < 4; ++j) {
                // Row 3 of the matrix is an offset with weight 1, whatever the colour's fourth
                // component is.
                result[i] += (j < 3 ? colour[j] : 1) * matrix.rows[j][i];
            }
        }
        return result;
    };
    for (const auto mode : {app::ColorBlindProtanopia, app::ColorBlindDeuteranopia, app::ColorBlindTritanopia}) {
        for (u32 i = 0; i < 3; ++i) {
            EXPECT_NEAR(corrected(mode, {0.5f, 0.5f, 0.5f, 0})[i], 0.5f, 0.001f);
        }
    }
    // Red moves into blue, which people without its cones do see; blue moves into red and green for the others.
    EXPECT_GT(corrected(app::ColorBlindProtanopia, {1, 0, 0, 0})[2], 0.4f);
    EXPECT_GT(corrected(app::ColorBlindDeuteranopia, {1, 0, 0, 0})[2], 0.2f);
    EXPECT_GT(corrected(app::ColorBlindTritanopia, {0, 0, 1, 0})[0], 0.4f);
}

}  // namespace
