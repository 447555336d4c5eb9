// A graphics device for tests that draw a small picture and look at its pixels.
#pragma once

#include <gtest/gtest.h>

#include <cstring>
#include <mutex>

#include "platform/graphics/graphics.h"

/// Draws on one device that all tests share. The validation layer must stay silent.
class Canvas : public testing::Test {
  protected:
    // The pixel positions in the tests count on this: a picture is 256 words, and clip space from
    // -1 to 1 spans 16 pixels.
    static constexpr u32 size = 16;  // pixels, both ways

    static graphics::Device& device() { return *shared().device; }

    static void SetUpTestSuite() {
        // Captures nothing and finds the state through shared(). The lock lets reports come from
        // several threads.
        auto report = [](std::string_view text) {
            std::lock_guard guard(shared().lock);
            shared().reports.append(text).append("\n");
        };
        shared().device = graphics::device_create({.validate = true, .on_report = report});
    }

    static void TearDownTestSuite() {
        // The device goes first, so that whatever its end reports is in the text that is compared.
        shared().device.reset();
        EXPECT_EQ(shared().reports, "");
    }

    void SetUp() override {
        // A fatal failure here skips the test's body, so tests can use the device, commands and
        // target unchecked.
        ASSERT_TRUE(shared().device) << graphics::last_error().text;
        commands = graphics::commands_create(device());
        target = graphics::texture_create(device(), {.width = size, .height = size, .target = true});
        ASSERT_TRUE(target);
    }

    void TearDown() override {
        // Both are released before the reports are compared, so complaints about that count for
        // this test. Clearing the text afterwards keeps them from failing the next one.
        target.reset();
        commands.reset();
        std::lock_guard guard(shared().lock);
        EXPECT_EQ(shared().reports, "");
        shared().reports.clear();
    }

    static graphics::Owned<graphics::Shader> shader(graphics::Stage stage, std::string_view text,
                                                    const char* entry = "main") {
        auto result = graphics::shader_create(device(), stage, graphics::shader_compile(stage, text, entry));
        EXPECT_TRUE(result) << graphics::last_error().text;
        return result;
    }

    /// A pipeline whose shaders are `corner` and `pixel` in the text.
    static graphics::Owned<graphics::Pipeline> pipeline(std::string_view text, graphics::PipelineOptions options = {}) {
        // The options are a copy, and any shaders in them are replaced. These two shaders are
        // released on return, so a pipeline must work without them.
        auto vertex = shader(graphics::Stage::vertex, text, "corner");
        auto pixel = shader(graphics::Stage::pixel, text, "pixel");
        options.vertex = vertex.get();
        options.pixel = pixel.get();
        auto result = graphics::pipeline_create(device(), options);
        EXPECT_TRUE(result) << graphics::last_error().text;
        return result;
    }

    /// The texture's pixels as words.
    std::vector<u32> pixels(graphics::Texture& texture, const graphics::Level& level = {}) {
        std::vector<u8> bytes = graphics::texture_read(*commands, texture, level);
        // A word is four bytes, lowest first: blue, green, red and alpha of the target become
        // 0xAARRGGBB.
        std::vector<u32> words(bytes.size() / 4);
        std::memcpy(words.data(), bytes.data(), words.size() * 4);
        return words;
    }
    u32 pixel(u32 x, u32 y) {
        std::vector<u32> words = pixels(*target);
        // Pixel (3, 2) is word 2 * 16 + 3 = 35. A failed read gives 0, the same as transparent
        // black.
        return words.empty() ? 0 : words[y * size + x];
    }

    graphics::Owned<graphics::Commands> commands;
    graphics::Owned<graphics::Texture> target;

  private:
    // Made on first use. The device is declared last and so destroyed first, while the lock and
    // text that its reports need still exist.
    struct Shared {
        std::mutex lock;
        std::string reports;
        graphics::Owned<graphics::Device> device;
    };
    static Shared& shared() {
        static Shared state;
        return state;
    }
};

/// One triangle that covers the whole target, with the place in `place` (0 to 1, y down).
inline constexpr char whole_target[] = R"(
struct Corner {
    float4 position : SV_Position;
    float2 place : TEXCOORD0;
};
Corner corner(uint index : SV_VertexID) {
    Corner corner;
    corner.place = float2(index << 1 & 2, index & 2);
    corner.position = float4(corner.place * float2(2, -2) + float2(-1, 1), 0.5, 1);
    return corner;
}
)";
