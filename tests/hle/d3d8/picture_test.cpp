// Draws on the graphics card with the states of the sample's scene, and compares the pixels with those that the
// processor works out from the same states.
#include "app/settings.h"
#include "gpu/renderer.h"
#include "nv2a/combiner_evaluation.h"
#include "nv2a/texture_formats.h"
#include "support/direct3d_test.h"

using namespace hle;

// Renders with a real backend and reads the result back through guest surfaces. One fixture draws
// a square with the current states and compares its middle pixel with the same states run through
// the combiner evaluation on the processor. The other puts the card behind a threaded backend and
// checks how depth surfaces and guest memory share their contents. Both let the base fixture set
// up the device first and then exchange its backend, so the recorded lists are of no use here.
class PictureTest : public Direct3DTest {
  protected:
    void SetUp() override {
        Direct3DTest::SetUp();
        // Whatever the validation reports fails the test, even if the pixels are right.
        std::unique_ptr<gpu::Backend> card =
            gpu::create_renderer({.validate = true, .on_report = [](std::string_view text) { FAIL() << text; }});
        ASSERT_TRUE(card->init(width, height));
        // Each step reads the picture after a single draw, so that draw cannot do without its
        // shader.
        app::settings().async_shaders = false;
        d3d::g_device.backend = std::move(card);
        for (u32 i = 0; i < texels.size(); ++i) {
            // With a single texel the texture coordinates and the filter have no influence, so the
            // evaluation can use the texel's value directly.
            textures[i] = d3d_texture_create(1, 1, 1, 1, 0, nv2a::format_a8r8g8b8, 3);
            *guest::host<u32>(textures[i]->data) = texels[i];
            d3d_set_texture(i, textures[i]);
        }
        // Positions pass through unchanged, so corners at -1 and 1 fill the picture and the depth
        // stays at 0.25.
        d3d_set_transform(transform_projection, identity);
        // Without culling the order of the corners does not matter.
        d3d_set_render_state(render_culling, 0);
        d3d_set_vertex_shader(place_colours_and_texture);
    }
    void TearDown() override {
        Direct3DTest::TearDown();
        // The settings outlive the test, so the change to the shaders must not reach the next one.
        app::settings() = {};
        for (const Ptr<TextureHeader> texture : textures) {
            d3d_resource_release(texture);
        }
    }

    /// The pixel in the middle of a square that fills the picture.
    static u32 draw_pixel() {
        // The order of the members has to match the vertex shader code set in SetUp: position, two
        // colours and one pair of coordinates, 28 bytes without gaps.
        struct Vertex {
            f32 x, y, z;
            u32 diffuse, specular;
            f32 u, v;
        };
        d3d_clear(0, nullptr, 0xF3, 0, 1, 0);
        const auto corner = [](f32 x, f32 y) { return Vertex{x, y, distance, diffuse, specular, 0, 0}; };
        const GuestLocal<std::array<Vertex, 4>> corners({corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)});
        d3d_draw_vertices_from_memory(8, 4, corners.ptr(), sizeof(Vertex));
        const Ptr<SurfaceHeader> picture = d3d_get_back_buffer(0);
        LockedRectangle locked;
        d3d_surface_lock(picture, locked, nullptr, lock_read_only);
        d3d_resource_release(picture);
        // Pitch and offsets count bytes, so the column is multiplied by the 4 bytes of a pixel
        // before the address is read as a whole pixel. The device keeps the back buffer alive
        // after the release above.
        return *(locked.texels + height / 2 * locked.pitch + width / 2 * 4).as<u32>();
    }

    // Takes program and constants from the device's state, so it has to run after the draw it is
    // compared with. Vertex colours and texels come from the same constants that the draw used.
    static u32 evaluated_pixel(f32 fog) {
        const gpu::State& state = d3d::g_device.state;
        nv2a::CombinerSettings settings{.program = state.pixel->program, .constants = {}};
        const nv2a::PixelConstants& constants = *state.pixel_constants;
        for (u32 i = 0; i < nv2a::combiner_stages; ++i) {
            settings.constants.constant0[i] = nv2a::rc_pack(constants.constant0[i]);
            settings.constants.constant1[i] = nv2a::rc_pack(constants.constant1[i]);
        }
        nv2a::PixelInputs pixel{nv2a::rc_unpack(diffuse), nv2a::rc_unpack(specular), constants.fog_colour, {}};
        // The fourth component of the fog input is its factor, not the alpha of the fog colour: 1
        // leaves the pixel without fog.
        pixel.fog[3] = fog;
        for (u32 i = 0; i < texels.size(); ++i) {
            pixel.texels[i] = nv2a::rc_unpack(texels[i]);
        }
        return nv2a::rc_pack(nv2a::rc_eval(settings, pixel));
    }

    static constexpr u32 place_colours_and_texture = 0x1C2, diffuse = 0xC0FF8040, specular = 0x00102030;
    static constexpr f32 distance = 0.25f;
    static constexpr std::array<u32, 2> texels{0x80C0A060, 0xFF6080FF};
    std::array<Ptr<TextureHeader>, texels.size()> textures;
};

TEST_F(PictureTest, PixelsAreWhatTheStatesSay) {
    constexpr u32 add = 7, modulate = 4;
    nv2a::PixelShaderDefinition negative{};
    negative.colour_inputs[0] = 0x28200000;
    negative.alpha_inputs[0] = 0x30200000;
    negative.colour_outputs[0] = negative.alpha_outputs[0] = 0xC0;
    negative.final_abcd = 0x000C0C00;
    negative.final_efg = 0x1C00;
    negative.control = negative.texture_modes = 1;
    u32 shader = 0;
    d3d_create_pixel_shader(negative, shader);

    // The steps build on each other, as no change is undone: the fog is drawn over the specular
    // light and the added second texture. A new step therefore changes what all later ones test.
    const struct {
        const char* name;
        void (*change)(u32 shader);
        f32 fog;
    } steps[] = {
        {"a texture", [](u32) {}, 1},
        {"specular light", [](u32) { set_render(render_specular, 1); }, 1},
        {"a second texture", [](u32) { set_stage(1, stage_colour_operation, modulate); }, 1},
        {"added", [](u32) { set_stage(1, stage_colour_operation, add); }, 1},
        {"fog",
         [](u32) {
             // The factor expected for this mode falls with the distance: a depth of 0.25 leaves
             // 0.75.
             set_render(render_fog, 1);
             set_render(render_fog_mode, 3);
             d3d_set_render_state(render_fog_colour, 0xFF00FF80);
         },
         1 - distance},
        {"a pixel shader", d3d_set_pixel_shader, 1},
    };
    for (const auto& [name, change, fog] : steps) {
        change(shader);
        // The two are initialised from left to right, so the draw comes first and the evaluation
        // sees its states.
        const u32 drawn = draw_pixel(), evaluated = evaluated_pixel(fog);
        // Each channel is compared alone with a tolerance of 1, since card and processor may round
        // differently. A difference of the whole numbers would let a high channel outweigh the
        // rest.
        for (u32 shift = 0; shift < 32; shift += 8) {
            EXPECT_NEAR(drawn >> shift & 0xFF, evaluated >> shift & 0xFF, 1) << name << std::hex << " " << drawn;
        }
    }
}

class DepthTest : public Direct3DTest {
  protected:
    void SetUp() override {
        Direct3DTest::SetUp();
        std::unique_ptr<gpu::Backend> card = gpu::create_renderer({});
        ASSERT_TRUE(card->init(width, height));
        d3d::g_device.backend = gpu::create_threaded_backend(std::move(card));
        // Both calls add references, which TearDown gives back. The new depth surface is left to
        // each test to release.
        colour = d3d_get_render_target(), before = d3d_get_depth_surface();
        depth = d3d_surface_create(width, height, nv2a::format_d24s8);
        d3d_set_render_target(colour, depth);
        // Gives the depth surface contents on the card that are not yet in guest memory; both
        // tests depend on this.
        d3d_clear(0, nullptr, 0xF3, 0, 0.5f, 0);
    }
    void TearDown() override {
        d3d_resource_release(colour);
        d3d_resource_release(before);
        Direct3DTest::TearDown();
    }
    Ptr<SurfaceHeader> colour, before, depth;
};

TEST_F(DepthTest, FreedDepthsStayAway) {
    const u32 place = depth->data;
    // The device must let go of the depth surface first, or the release would not free its memory.
    d3d_set_render_target(colour, before);
    EXPECT_EQ(d3d_resource_release(depth), 0u);
    const Ptr<SurfaceHeader> picture = d3d_surface_create(width, height, nv2a::format_a8r8g8b8);
    ASSERT_EQ(picture->data, place) << "the same memory";
    *guest::host<u32>(place) = 0x12345678;
    LockedRectangle locked;
    d3d_surface_lock(picture, locked, nullptr, lock_no_overwrite);
    // Had the freed depth surface still been tied to this address, its cleared depths could have
    // been written over the new value.
    EXPECT_EQ(*locked.texels.as<u32>(), 0x12345678u);
    d3d_resource_release(picture);
}

TEST_F(DepthTest, DepthsCanBeRead) {
    LockedRectangle locked;
    d3d_surface_lock(depth, locked, nullptr, lock_read_only);
    // Depth fills the upper 24 bits and stencil the lower 8, which the shift drops. Half of
    // 0xFFFFFF is 8388607.5, rounded up to 0x800000.
    EXPECT_EQ(*locked.texels.as<u32>() >> 8, 0x800000u);
    d3d_set_render_target(colour, before);
    d3d_resource_release(depth);
}
