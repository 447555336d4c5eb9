// A renderer with a small guest surface to draw into, for tests that look at the pixels.
#pragma once

#include <cstring>
#include <mutex>

#include "app/settings.h"
#include "gpu/renderer.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_stages.h"
#include "support/guest_test.h"

namespace gpu {

// Draws take these as raw bytes, so the order and the size of 24 bytes must agree with
// `plain_vertices` and with the stride set in SetUp.
struct Vertex {
    f32 x, y, z;  // with 1 / w behind it where vertices are transformed
    u32 colour = ~0u;
    f32 u = 0, v = 0;
};

/// All tests share one renderer. The validation layer must stay silent.
class Stage : public GuestTest {
  protected:
    static constexpr u32 size = 16;                // pixels, both ways
    static constexpr u32 plain_vertices = 0x142;   // position, colour, one set of texture coordinates
    static constexpr u32 screen_vertices = 0x144;  // the same in pixels
    static constexpr u32 memory = 0x8300'0000;     // surfaces, textures and vertices lie from here on

    static void SetUpTestSuite() {
        guest::memory_create();
        // Captures nothing and goes through shared(), so it stays valid for as long as the
        // renderer may call it.
        const auto report = [](std::string_view text) {
            const std::scoped_lock guard(shared().lock);
            shared().reports.append(text).append("\n");
        };
        shared().renderer = create_renderer({.validate = true, .on_report = report});
        // Kept rather than checked here, so that SetUp can fail each test with the reason.
        shared().works = shared().renderer->init(size, size);
    }
    static void TearDownTestSuite() {
        // The renderer goes first, so that what it reports while it is destroyed is seen by the
        // check below.
        shared().renderer.reset();
        EXPECT_EQ(shared().reports, "");
    }

    void SetUp() override {
        GuestTest::SetUp();
        // A fatal failure in SetUp keeps the test body from running, so no test draws with a
        // renderer that did not start.
        ASSERT_TRUE(shared().works) << graphics::last_error().text;
        app::settings() = {};
        // Tests read pixels right after their first draw, which must not depend on when a shader
        // gets ready.
        app::settings().async_shaders = false;
        // Guest memory outlives a test, so the vertices and surfaces of earlier ones are wiped.
        std::memset(guest::host(memory), 0, memory_size);
        state.targets.set({.colour = screen, .depth = depth, .viewport = {.width = size, .height = size}});
        state.vertices.set({.format = plain_vertices, .stride = sizeof(Vertex), .data = vertices});
        show_diffuse();
        // The size must be set before the constants are computed from it in the next two lines.
        constants.target_width = constants.target_height = size;
        state.object_constants.set(nv2a::object_constants(constants));
        state.vertex_constants.set(nv2a::vertex_constants(constants));
    }
    void TearDown() override {
        app::settings() = {};
        const std::scoped_lock guard(shared().lock);
        EXPECT_EQ(shared().reports, "");
        // Cleared so that a report fails the test that caused it and not the following ones too.
        shared().reports.clear();
    }

    static Backend& renderer() { return *shared().renderer; }

    /// A surface of its own in guest memory.
    static Surface surface(u32 format, u32 width = size, u32 height = size) {
        // Both counters run on through all tests of the process, so no two surfaces get the same
        // header or data address. The first megabyte is left to the vertices.
        static u32 next = 0x10'0000, headers = 0x1000;
        Surface result{.header = headers += 32, .data = memory + next};
        const bool is_linear = nv2a::texture_format(format).layout == nv2a::TextureLayout::linear;
        const u32 pitch = width * nv2a::texture_format(format).bits / 8;
        // Linear surfaces get a pitch rounded up to 64 bytes: 20 pixels of 32 bits are 80 bytes
        // and take 128. The others have no pitch and pass 0.
        surface_layout_set({format, width, height, 1, 1, is_linear ? (pitch + 63) / 64 * 64 : 0, false}, result);
        // Counts 4 bytes per pixel whatever the format and rounds up to 4 KB, so 16 x 16 pixels
        // move on by 0x1000.
        next = (next + width * height * 4 + 0xFFF) & ~0xFFF;
        return result;
    }

    /// The diffuse colour, or a texture, becomes the colour of the pixels.
    void show_diffuse() {
        show({.colour_argument1 = nv2a::argument_diffuse, .alpha_argument1 = nv2a::argument_diffuse});
    }
    void show_texture(const Surface& texture) {
        show({.colour_argument1 = nv2a::argument_texture, .alpha_argument1 = nv2a::argument_texture});
        Textures all{};
        all[0].surface = texture;
        // Point filtering, so that pixels show exact texels and no blends of neighbours.
        all[0].sampler.magnify = all[0].sampler.minify = graphics::Filter::point;
        state.textures.set(all);
    }

    /// Draws a rectangle of the target, given from 0 to 1, y down.
    void draw_rectangle(f32 left, f32 top, f32 right, f32 bottom, u32 colour = ~0u, f32 z = 0.5f) {
        // Turns 0 to 1 with y down into -1 to 1 with y up: (0, 0) becomes (-1, 1) and (1, 1)
        // becomes (1, -1). The matrices are identities, so positions stay as given. The untouched
        // x and y serve as texture coordinates, which lays a whole texture over the whole target.
        const auto corner = [&](f32 x, f32 y) { return Vertex{x * 2 - 1, 1 - y * 2, z, colour, x, y}; };
        // In strip order: the first three corners make one triangle, the last three the other.
        const Vertex corners[] = {corner(left, top), corner(right, top), corner(left, bottom), corner(right, bottom)};
        renderer().draw(
            state,
            {.primitive = nv2a::Primitive::triangle_strip, .count = 4, .vertices = std::as_bytes(std::span(corners))});
    }

    void clear(u32 colour, f32 z = 1, u8 stencil = 0) {
        renderer().clear(state, {clear_colour | clear_depth | clear_stencil, colour, z, stencil}, {});
    }

    /// A word of a surface of 32 bits, as the title reads it.
    u32 pixel(u32 x, u32 y) { return pixel(screen, x, y); }
    static u32 pixel(const Surface& from, u32 x, u32 y) {
        // The picture may so far exist only on the card; sync must come before the read or the
        // word may be an old one.
        renderer().sync(from.data);
        // Right only for linear surfaces of 32 bits, where rows lie a pitch apart: with a pitch of
        // 64, pixel (1, 2) is at byte 132.
        return *guest::host<u32>(from.data + y * surface_layout(from).pitch + x * 4);
    }

    State state;
    nv2a::FixedFunctionState constants{.world = identity,
                                       .view = identity,
                                       .projection = identity,
                                       .texture = {identity, identity, identity, identity}};
    const Surface screen = surface(nv2a::format_lin_a8r8g8b8), depth = surface(nv2a::format_lin_d24s8);
    static constexpr u32 vertices = memory;

  private:
    static constexpr u32 memory_size = 0x40'0000;

    // Stage 0 hands its first argument on unchanged for both colour and alpha, so the caller picks
    // what is seen just by naming that argument.
    void show(const nv2a::TextureStage& arguments) {
        nv2a::TextureStages stages;
        stages.stages[0] = arguments;
        stages.stages[0].colour_operation = stages.stages[0].alpha_operation = nv2a::TextureOperation::select_argument1;
        PixelKey key{.program = nv2a::combiner_settings_from_texture_stages(stages).program};
        key.textures[0] = nv2a::TextureKind::flat;
        state.pixel.set(key);
        nv2a::PixelConstants numbers{};
        // The braces above leave zeros; scales of 1 keep texture coordinates as the vertices give
        // them.
        numbers.texture_scale.fill({1, 1, 1, 1});
        state.pixel_constants.set(numbers);
    }

    struct Shared {
        std::mutex lock;
        std::string reports;
        std::unique_ptr<Backend> renderer;
        bool works = false;
    };
    // Built at the first call, and one object for all test files that include this header.
    static Shared& shared() {
        static Shared all;
        return all;
    }
};

}  // namespace gpu
