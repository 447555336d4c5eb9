// Draws with the generated shaders and compares the pixels with what they should be.
#include <random>
#include <unordered_map>

#include "nv2a/combiner_evaluation.h"
#include "nv2a/combiner_hlsl.h"
#include "nv2a/fixed_function_hlsl.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_stages.h"
#include "platform/graphics/canvas.h"

namespace nv2a {
namespace {

// Casts between the twins of these types rely on their order.
static_assert(u32(TexelFormat::depth32_float) == u32(graphics::Format::depth32_float));
// A single value is compared per line: a member added or removed before it in just one of the
// twins shifts it and stops the build.
static_assert(u32(TexelFormat::r16_float) == u32(graphics::Format::r16_float));
static_assert(u32(Channel::one) == u32(graphics::Channel::one));
static_assert(u32(Compare::greater_equal) == u32(graphics::Compare::greater_equal));
static_assert(u32(BlendFactor::source_alpha_saturate) == u32(graphics::Factor::source_alpha_saturate));
static_assert(u32(BlendFactor::target_alpha) == u32(graphics::Factor::target_alpha));
static_assert(u32(BlendEquation::maximum) == u32(graphics::Equation::maximum));
static_assert(u32(StencilAction::decrease) == u32(graphics::StencilAction::decrease));

// Copied byte for byte into the vertex buffer, so elements() must describe this same layout. The
// colours are packed as 0xAARRGGBB.
struct Vertex {
    Vec4 position;
    Vec3 normal;
    u32 diffuse, specular;
    std::array<Vec4, 2> texcoords;
};

constexpr Mat4 identity{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}}};

// Draws one shape with shaders generated from the settings below. A test changes the fields and
// calls draw() or draw_pixel(), as often as it likes. GoogleTest makes a new fixture for each
// test, so changes last until the test ends and carry over between the draws within it.
class Shaders : public Canvas {
  protected:
    // What the next draw uses. One square covers the whole target.
    FixedFunctionSettings vertex = fixed_function_settings({}, vertex_format(0x2D2));
    // With identity matrices the corner's position reaches the clip space unchanged, and a test
    // can alter a single matrix to see its effect.
    FixedFunctionState state{.world = identity,
                             .view = identity,
                             .projection = identity,
                             .texture = {identity, identity, identity, identity},
                             .target_width = size,
                             .target_height = size};
    // Without texture stages set up, the pixels take the vertex's diffuse colour, which the point
    // and alpha tests rely on.
    PixelShaderSettings pixel_settings{.program = combiner_settings_from_texture_stages({}).program};
    PixelConstants constants{.texture_scale = {{{1, 1, 1, 1}, {1, 1, 1, 1}, {1, 1, 1, 1}, {1, 1, 1, 1}}}};
    // Not owned: the test must keep the textures alive until its last draw. Null leaves a stage
    // empty.
    std::array<graphics::Texture*, texture_stages> textures{};
    Vertex corner{.position = {0, 0, 0.5f, 1}, .normal = {0, 0, -1}, .diffuse = ~0u, .specular = 0, .texcoords = {}};
    graphics::Shape shape = graphics::Shape::triangles;  // or points in the four corners
    bool spreads_texcoords = true;                       // over the square 0 to 1 are added to the corner's x and y

    // Alpha 0 and a red of 0x33 tell an untouched pixel from one drawn in black, transparent or
    // not.
    static constexpr u32 background = 0x00330000;

    std::vector<u32> draw();
    // Returns the pixel at column and row size / 2, just past the middle. With a size of 16 its
    // centre lies at 8.5 / 16 = 0.53125 of the square, which the expected coordinates include. A
    // failed draw gives 0, after draw() has reported it.
    u32 draw_pixel() {
        const std::vector<u32> picture = draw();
        return picture.empty() ? 0 : picture[size * size / 2 + size / 2];
    }

    /// Makes what a texture stage reads in this mode the colour of the pixels.
    void show_texture(TextureMode mode, TextureKind kind = TextureKind::none, u32 stage = 0) {
        TextureStages stages;
        // Both colour and alpha pass the texture on unchanged. For a later stage the same setup is
        // copied there, and its texture replaces what stage 0 selected.
        stages.stages[0] = {TextureOperation::select_argument1, argument_texture, 0,
                            TextureOperation::select_argument1, argument_texture, 0};
        stages.stages[stage] = stages.stages[0];
        pixel_settings.program = combiner_settings_from_texture_stages(stages).program;
        // Each stage's mode takes 5 bits. Stage 0 gets mode 1 when a later stage is shown, so that
        // it has a texel for modes that build on it. This must follow the line above, which
        // replaces the whole program. Callers likewise change the program after this call.
        pixel_settings.program.texture_modes = (stage ? 1 : 0) | u32(mode) << 5 * stage;
        pixel_settings.textures[stage] = kind;
    }

  private:
    std::vector<graphics::VertexElement> elements() const;
    // Keyed by the text of both shaders, so draws that differ just in their constants share a
    // pipeline, as the light cases do.
    std::unordered_map<std::string, graphics::Owned<graphics::Pipeline>> pipelines_;
};

// Lists what the vertex settings say is present. The offsets refer to the full Vertex even when
// parts are left out, so the stride in draw() stays the same.
std::vector<graphics::VertexElement> Shaders::elements() const {
    using graphics::Semantic;
    std::vector<graphics::VertexElement> result{{Semantic::position, graphics::VertexFormat::float4}};
    const auto add = [&result](bool present, Semantic semantic, graphics::VertexFormat format, size_t offset) {
        if (present) {
            result.push_back({semantic, format, 0, static_cast<u16>(offset)});
        }
    };
    add(vertex.has_normal, Semantic::normal, graphics::VertexFormat::float3, offsetof(Vertex, normal));
    // 0xAARRGGBB lies in memory as blue, green, red, alpha on a little-endian machine, hence the
    // bgra order.
    add(vertex.has_diffuse, Semantic::colour, graphics::VertexFormat::byte4_bgra, offsetof(Vertex, diffuse));
    add(vertex.has_specular, Semantic::colour + 1, graphics::VertexFormat::byte4_bgra, offsetof(Vertex, specular));
    // Vertex holds two sets of coordinates, so the settings' count must not exceed 2.
    for (u32 i = 0; i < vertex.texcoord_count; ++i) {
        add(true, Semantic::texcoord + i, graphics::VertexFormat::float4,
            offsetof(Vertex, texcoords) + i * sizeof(Vec4));
    }
    return result;
}

// Generates both shaders, finds or makes their pipeline, draws four vertices on a cleared target
// and returns the pixels row by row from the top. Returns nothing if the pipeline can't be made,
// so callers that loop over the picture check its size first.
std::vector<u32> Shaders::draw() {
    const std::string vertex_text = fixed_function_hlsl(vertex), pixel_text = combiner_hlsl(pixel_settings);
    // A new key inserts an empty pipeline, and the reference lets the code below fill it in place.
    // After a failure it stays empty and the next draw tries again.
    graphics::Owned<graphics::Pipeline>& made = pipelines_[vertex_text + pixel_text];
    if (!made) {
        const auto vertex_shader = shader(graphics::Stage::vertex, vertex_text);
        const auto pixel_shader = shader(graphics::Stage::pixel, pixel_text);
        made = graphics::pipeline_create(
            device(),
            {.vertex = vertex_shader.get(), .pixel = pixel_shader.get(), .elements = elements(), .shape = shape});
    }
    EXPECT_TRUE(made) << graphics::last_error().text << vertex_text << pixel_text;
    if (!made) {
        return {};
    }

    // A strip of two triangles.
    const graphics::Slice slice = graphics::scratch(*commands, 4 * sizeof(Vertex));
    // Bit 0 of i means right and bit 1 means bottom, which gives the order a strip needs: top
    // left, top right, bottom left, bottom right.
    for (u32 i = 0; i < 4; ++i) {
        Vertex moved = corner;
        const f32 x = static_cast<f32>(i & 1), y = static_cast<f32>(i >> 1);
        // Transformed positions are in pixels with y downwards, others in clip space with y
        // upwards. Vertex 2 is thus (0, size) or (-1, -1).
        moved.position.x = vertex.transformed ? x * size : x * 2 - 1;
        moved.position.y = vertex.transformed ? y * size : 1 - y * 2;
        for (Vec4& texcoord : moved.texcoords) {
            // Spreading also sets w to 1. Tests that need a w of their own, or one place for the
            // whole square, turn it off.
            if (spreads_texcoords) {
                texcoord = {texcoord.x + x, texcoord.y + y, texcoord.z, 1};
            }
        }
        std::memcpy(slice.data + i * sizeof moved, &moved, sizeof moved);
    }
    graphics::set_targets(*commands, {target.get()});
    graphics::clear(*commands, {.colour = rc_unpack(background)});
    graphics::set_pipeline(*commands, *made);
    graphics::set_primitive(*commands, shape == graphics::Shape::points ? graphics::Primitive::points
                                                                        : graphics::Primitive::triangle_strip);
    graphics::set_vertices(*commands, 0, slice.buffer, slice.offset, sizeof(Vertex));
    // The slots must match those the generated shaders read: object, vertex and light constants in
    // 0 to 2 of the vertex stage, and the pixel constants in 0 of the pixel stage.
    graphics::set_constants(*commands, graphics::Stage::vertex, 0, object_constants(state));
    graphics::set_constants(*commands, graphics::Stage::vertex, 1, vertex_constants(state));
    graphics::set_constants(*commands, graphics::Stage::vertex, 2, light_constants(state));
    graphics::set_constants(*commands, graphics::Stage::pixel, 0, constants);
    // Null textures are set as well, so a stage emptied between two draws doesn't keep its earlier
    // texture. The point filter hands texels to the shader unmixed.
    for (u32 i = 0; i < texture_stages; ++i) {
        graphics::set_texture(*commands, i, textures[i]);
        graphics::set_sampler(*commands, i, {.magnify = graphics::Filter::point, .minify = graphics::Filter::point});
    }
    EXPECT_TRUE(graphics::draw(*commands, 4)) << graphics::last_error().text;
    return pixels(*target);
}

/// The largest difference between two colours in any channel.
u32 difference(u32 a, u32 b) {
    u32 largest = 0;
    for (u32 shift = 0; shift < 32; shift += 8) {
        // The channels are subtracted as signed numbers, as an unsigned difference would wrap when
        // b is larger. The tests accept 1 for rounding.
        largest = std::max<u32>(largest, std::abs(s32(a >> shift & 255) - s32(b >> shift & 255)));
    }
    return largest;
}

// Runs random combiner programs through the generated shader and through rc_eval, which serves as
// the reference, and compares every pixel. The standard fixes the output of mt19937 for a seed, so
// a failing round can be repeated.
TEST_F(Shaders, CombineLikeTheProcessor) {
    // Each pixel has four texels of its own.
    std::mt19937 random(7);
    std::array<std::vector<u32>, texture_stages> texels;
    std::array<graphics::Owned<graphics::Texture>, texture_stages> owned;
    for (u32 i = 0; i < texture_stages; ++i) {
        texels[i].resize(size * size);
        std::generate(texels[i].begin(), texels[i].end(), std::ref(random));
        // As large as the target, so with coordinates from 0 to 1 and the point filter texel i
        // lands on pixel i.
        owned[i] = graphics::texture_create(device(), {.width = size, .height = size});
        ASSERT_TRUE(graphics::texture_update(*commands, *owned[i], {}, {}, texels[i].data()));
        textures[i] = owned[i].get();
    }
    vertex = fixed_function_settings(vertex, vertex_format(0x2C4));
    // Without this the stages could read different sets. Set 0 is spread over the square, so all
    // four fetch the pixel's own texel.
    for (Texcoord& texcoord : vertex.texcoords) {
        texcoord.set = 0;
    }
    corner.diffuse = 0x80C04020;
    corner.specular = 0x30201040;
    // The fog input given to rc_eval below repeats this colour and must change along with it. Its
    // alpha of 1 is the fog factor the shader should arrive at.
    constants.fog_colour = {0.5f, 0.25f, 1, 1};
    constants.fog = {0, 0, 1, 0};

    for (u32 round = 0; round < 12; ++round) {
        CombinerSettings settings{};
        // Rounds 0 to 3 use 1 to 4 stages, and the later rounds go through the same counts again.
        const u32 count = 1 + round % 4;
        for (u32 i = 0; i < count; ++i) {
            // The choice by R0's alpha is sure only while that is a texel's.
            const u32 outputs = u32(random()) & (i == 0 ? ~0u : ~(1u << 14));
            // Bits 8 to 11 of both outputs are fixed to 0xC. The colour's other bits stay random,
            // while the alpha keeps just bits 14 to 17 random.
            settings.program.stages[i] = {u32(random()), u32(random()), (outputs & ~0xF00u) | 0xC00,
                                          (outputs & 0x3C000) | 0xC00};
            settings.constants.constant0[i] = u32(random());
            settings.constants.constant1[i] = u32(random());
        }
        settings.constants.final_constant0 = u32(random());
        settings.constants.final_constant1 = u32(random());
        settings.program.control = count | 0x100 | (u32(random()) & 0x11000);
        settings.program.texture_modes = 1 | 1 << 5 | 1 << 10 | 1 << 15;
        // Every third round leaves out the random final stage. Round 0 has a program written by
        // hand, and rounds 3, 6 and 9 keep the final stage that `settings{}` starts with.
        if (round % 3 != 0) {
            settings.program.final_abcd = u32(random());
            settings.program.final_efg = u32(random());
        } else if (round == 0) {
            // The choice is lowered by a half, and what a stage leaves in the sum's alpha is gone in the final stage.
            settings.program.stages[0] = {0x04200820, 0x18201820, 0xC00 | 1 << 14 | 1 << 15, 0xE00};
            settings.program.final_abcd = 0x200C000F;
            settings.program.final_efg = 0x1E201C00;
        }
        pixel_settings = {.program = settings.program, .textures = {}, .fog = FogMode::exponential};
        // Must agree with the textures bound above, as the shader's text depends on the kind.
        pixel_settings.textures.fill(TextureKind::flat);
        // Carries the random constants over to the shader's own layout. The fog set before the
        // loop has to survive this.
        pixel_constants_set(settings.constants, constants);

        const std::vector<u32> picture = draw();
        // An empty picture would pass the loop below without a single comparison.
        ASSERT_EQ(picture.size(), size * size);
        for (u32 i = 0; i < picture.size(); ++i) {
            PixelInputs inputs{.diffuse = rc_unpack(corner.diffuse),
                               .specular = rc_unpack(corner.specular),
                               .fog = {0.5f, 0.25f, 1, 1},
                               .texels = {}};
            for (u32 stage = 0; stage < texture_stages; ++stage) {
                inputs.texels[stage] = rc_unpack(texels[stage][i]);
            }
            const u32 expected = rc_pack(rc_eval(settings, inputs));
            // Stops at the first wrong pixel, since one bad program would otherwise report the
            // whole picture with its shader text.
            ASSERT_LE(difference(picture[i], expected), 1)
                << "round " << round << ", pixel " << i << std::hex << ": " << picture[i] << " for " << expected << "\n"
                << combiner_hlsl(pixel_settings);
        }
    }
}

// Settings a shader doesn't read must fall back to their defaults, so that they can't make equal
// shaders look different. Stage 1 takes the specular colour in place of its texture, so its cube
// is dropped, and the fog goes because the stages don't use it.
TEST(ShaderSettings, DependOnlyOnWhatTheyRead) {
    TextureStages stages;
    stages.stages[1] = stages.stages[0] = {.colour_operation = TextureOperation::modulate};
    stages.stages[1].colour_argument1 = argument_specular;
    PixelShaderSettings settings{.program = combiner_settings_from_texture_stages(stages).program,
                                 .textures = {TextureKind::flat, TextureKind::cube},
                                 .fog = FogMode::linear};
    settings = pixel_shader_settings(settings);
    EXPECT_EQ(settings.textures,
              (std::array{TextureKind::flat, TextureKind::none, TextureKind::none, TextureKind::none}));
    EXPECT_EQ(settings.fog, FogMode::none);

    // Vertices that come already transformed skip lighting and texture matrices. The choice of
    // coordinate set still matters to them and must remain.
    const FixedFunctionSettings wanted{
        .lighting = true, .emissive = MaterialSource::diffuse, .texcoords = {{{.set = 1, .transformed = 2}}}};
    const FixedFunctionSettings transformed = fixed_function_settings(wanted, vertex_format(0x204));
    EXPECT_FALSE(transformed.lighting);
    EXPECT_EQ(transformed.emissive, MaterialSource::material);
    EXPECT_EQ(transformed.texcoords[0], Texcoord{.set = 1});
}

TEST_F(Shaders, LightVertices) {
    // All corners are 2.449 away from a light 2 before the middle, and see it under the same angle.
    constexpr Vec3 before{0, 0, -1.5f}, forward{0, 0, 1}, sideways{0, 0.6f, 0.8f};
    constexpr Colour white{1, 1, 1, 1}, grey{0.5f, 0.5f, 0.5f, 1};
    constexpr f32 pi = 3.14159265f;
    // Nearby: the distance squared is 6 and the cosine 2 / 2.449 = 0.816, so 0.816 / 6 = 0.136, or
    // 0x23. Between the cones: the outer angle spans the whole cone, so its edge is at 60 degrees
    // with cosine 0.5. (0.816 - 0.5) / (1 - 0.5) = 0.633, squared for the falloff and times 0.816,
    // is 0.327, or 0x53.
    const struct {
        const char* what;
        Light light;
        u32 expected;
    } cases[] = {
        {"straight on", {.type = LightType::directional, .diffuse = grey, .direction = forward}, 0xFF808080},
        {"from the side", {.type = LightType::directional, .diffuse = white, .direction = sideways}, 0xFFCCCCCC},
        {"from behind", {.type = LightType::directional, .diffuse = white, .direction = before}, 0xFF000000},
        {"ambient", {.type = LightType::directional, .ambient = grey, .direction = before}, 0xFF404040},
        {"nearby", {.type = LightType::point, .diffuse = white, .position = before, .attenuation2 = 1}, 0xFF232323},
        {"out of range",
         {.type = LightType::point, .diffuse = white, .position = before, .range = 2, .attenuation0 = 1},
         0xFF000000},
        {"between the cones",
         {.type = LightType::spot,
          .diffuse = white,
          .position = before,
          .direction = forward,
          .falloff = 2,
          .attenuation0 = 1,
          .outer_angle = pi * 2 / 3},
         0xFF535353},
        {"shining", {.type = LightType::directional, .specular = white, .direction = forward}, 0xFF55AAAA},
    };
    vertex.lighting = true;
    TextureStages stages;
    // Adds the specular colour after the stages. The shining case would stay black without it.
    stages.specular = true;
    pixel_settings.program = combiner_settings_from_texture_stages(stages).program;
    state.material = {.diffuse = white, .ambient = grey, .specular = {0.5f, 1, 1, 1}, .power = 2};
    // A mask with a bit per light: 4 enables lights[2], the one the loop fills.
    state.enabled_lights = 4;
    for (const auto& [what, light, expected] : cases) {
        state.lights[2] = light;
        const u32 pixel = draw_pixel();
        EXPECT_LE(difference(pixel, expected), 1) << what << std::hex << " gave " << pixel;
    }

    // The vertex's colour shines by itself, and the scene's light adds to it.
    vertex.emissive = MaterialSource::diffuse;
    state.enabled_lights = 0;
    state.ambient = {0.4f, 0, 0, 1};
    // Red is 0x10 from the vertex plus 0.4 * 0.5 = 0.2, or 0x33, from the ambient light, which
    // makes 0x43. The alpha comes from the material's diffuse colour, not from the vertex's 0x80.
    corner.diffuse = 0x80102030;
    EXPECT_LE(difference(draw_pixel(), 0xFF432030), 1);
}

TEST_F(Shaders, TurnNormalsWithMirroredAndStretchedObjects) {
    // A slope of 45 degrees, stretched to twice its height and mirrored.
    show_texture(TextureMode::coordinates);
    vertex.texcoords[0].source = TexcoordSource::normal;
    corner.normal = {0, 0.7071f, 0.7071f};
    state.world.rows[0].x = -1;
    // Normals need the inverse transpose: z is divided by 0.5, so (0, 0.707, 0.707) becomes (0,
    // 0.707, 1.414), and at length 1 (0, 0.447, 0.894), or 0x72 and 0xE4. The mirrored x makes the
    // determinant negative. Using cofactors without its sign would turn the normal round, and the
    // colour would clamp to black.
    state.world.rows[2].z = 0.5f;
    EXPECT_LE(difference(draw_pixel(), 0xFF0072E4), 1);
}

TEST_F(Shaders, DrawPointsInTheirSize) {
    shape = graphics::Shape::points;
    state.point_size = 6;
    const std::vector<u32> picture = draw();
    ASSERT_EQ(picture.size(), size * size);
    for (u32 x = 0; x < size; ++x) {
        // A point is centred on its corner, so half of its 6 pixels lie outside the target and 3
        // remain at each end of the top row.
        EXPECT_EQ(picture[x], x < 3 || x >= size - 3 ? ~0u : background) << x;
    }
}

TEST_F(Shaders, MakeTextureCoordinates) {
    // Negative coordinates clamp to 0 in the colour. At the middle pixel of a target of 16 the
    // position is (0.0625, -0.0625, 0.5), so green is 0. The reflection about an upward normal
    // turns y over, so there green is positive. Set 3 isn't in the vertex and reads as zeros with
    // a w of 1.
    const struct {
        Texcoord texcoord;
        Vec3 normal;
        u32 expected;  // the coordinates as a colour
    } cases[] = {
        {{.set = 1}, {}, 0xFF888880},
        {{.set = 1, .transformed = 3}, {}, 0xFF4488C0},
        {{.set = 1, .transformed = 3, .projected = true}, {}, 0xC04488C0},
        {{.set = 3}, {}, 0xFF000000},
        {{TexcoordSource::normal}, {0, 0.6f, 0.8f}, 0xFF0099CC},
        {{TexcoordSource::position}, {}, 0xFF100080},
        {{TexcoordSource::reflection}, {0, 1, 0}, 0xFF0B0B55},
        {{TexcoordSource::sphere_map}, {0, 0.6f, -0.8f}, 0xFF80A800},
        {{TexcoordSource::sphere_map}, {0, 0, -1}, 0xFF808000},
    };
    show_texture(TextureMode::coordinates);
    corner.texcoords[1].z = 0.5f;
    state.texture[0].rows[0].x = 0.5f;
    // Row 3 is added as an offset: z becomes 0.5 + 0.25 = 0.75, or 0xC0, while x is halved to
    // 0x44. The projected case also moves this third coordinate into w, which shows as the alpha.
    state.texture[0].rows[3].z = 0.25f;
    for (const auto& [texcoord, normal, expected] : cases) {
        vertex.texcoords[0] = texcoord;
        corner.normal = normal;
        const u32 pixel = draw_pixel();
        EXPECT_LE(difference(pixel, expected), 1) << std::hex << expected << " became " << pixel;
    }
}

TEST_F(Shaders, MixInTheFog) {
    TextureStages stages;
    stages.fog = true;
    pixel_settings.program = combiner_settings_from_texture_stages(stages).program;
    constants.fog_colour = {0, 0, 1, 1};
    // Used as start, end and density. At depth 0.5 the linear factor is (1 - 0.5) / (1 - 0.25) =
    // 0.667, or 0xAA, the exponential one exp(-0.5) = 0.607, and the squared one exp(-0.25) =
    // 0.779. The given mode takes 0.5 itself as the factor.
    constants.fog = {0.25f, 1, 1, 0};
    const struct {
        FogDistance distance;
        FogMode mode;
        u32 expected;
    } cases[] = {{FogDistance::depth, FogMode::linear, 0xFFAAAAFF},
                 {FogDistance::depth, FogMode::exponential, 0xFF9B9BFF},
                 {FogDistance::depth, FogMode::exponential_squared, 0xFFC7C7FF},
                 {FogDistance::range, FogMode::linear, 0xFF0000FF},
                 {FogDistance::depth, FogMode::given, 0xFF8080FF}};
    for (const auto& [distance, mode, expected] : cases) {
        // The range is measured at the corners, where it is the root of 1 + 1 + 0.25 = 1.5. That
        // is past the end, so the fog covers the square completely.
        vertex.fog = distance;
        pixel_settings.fog = mode;
        EXPECT_LE(difference(draw_pixel(), expected), 1) << u32(mode);
    }
}

TEST_F(Shaders, TestTheAlphaAsAByte) {
    corner.diffuse = 0x80FFFFFF;
    // The columns are an alpha of 128 against references of 127, 128 and 129, so they tell whether
    // greater, equal and less pass. Row 1 passes less alone, row 6 greater or equal.
    constexpr bool passes[][3] = {{0, 0, 0}, {0, 0, 1}, {0, 1, 0}, {0, 1, 1},
                                  {1, 0, 0}, {1, 0, 1}, {1, 1, 0}, {1, 1, 1}};
    for (u32 compare = 0; compare < 8; ++compare) {
        for (u32 i = 0; i < 3; ++i) {
            pixel_settings.alpha_compare = static_cast<Compare>(compare);
            // The reference is in steps of a byte, not 0 to 1. The equal column fails if the
            // shader compares an alpha it hasn't rounded.
            constants.alpha_reference.x = 127 + static_cast<f32>(i);
            EXPECT_EQ(draw_pixel(), passes[compare][i] ? 0x80FFFFFF : background) << compare << ", " << i;
        }
    }
}

TEST_F(Shaders, ReadTexturesInEveryMode) {
    // Texels tell their place: x in red, y in green, the face or slice in blue.
    const auto make = [&](graphics::TextureKind kind, u32 faces, u32 depth) {
        auto texture = graphics::texture_create(device(), {.kind = kind, .width = 4, .height = 4, .depth = depth});
        std::vector<u32> texels(16 * depth);
        for (u32 face = 0; face < faces; ++face) {
            for (u32 i = 0; i < texels.size(); ++i) {
                // A cube has one slice per face and a volume has one face, so either the face or i
                // / 16 is zero and blue is unambiguous.
                texels[i] = 0xFF000000 | (i % 4) << 16 | (i / 4 % 4) << 8 | (face + i / 16);
            }
            EXPECT_TRUE(graphics::texture_update(*commands, *texture, {0, face}, {}, texels.data()));
        }
        return texture;
    };
    const auto flat = make(graphics::TextureKind::flat, 1, 1);
    const auto cube = make(graphics::TextureKind::cube, 6, 1);
    const auto volume = make(graphics::TextureKind::volume, 1, 4);
    // Indexed by TextureKind, so the order must follow that enum. These are plain pointers, and
    // the owners above have to outlive the draws.
    graphics::Texture* const by_kind[] = {nullptr, flat.get(), cube.get(), volume.get()};
    spreads_texcoords = false;

    // Projected: 0.6 / 2 * 4 = 1.2 reads texel 1. Cube: -y is longest, so face 3, with s = 0.55
    // and t = 0.45, reads texel 2, 1. An unknown mode gives transparent black, and an empty stage
    // opaque white.
    const struct {
        TextureMode mode;
        TextureKind kind;
        Vec4 place;
        u32 expected;
    } cases[] = {
        {TextureMode::none, TextureKind::flat, {}, 0xFF000000},
        {TextureMode::projected, TextureKind::flat, {0.6f, 0.1f, 0, 2}, 0xFF010000},
        {TextureMode::projected, TextureKind::none, {}, 0xFFFFFFFF},
        {TextureMode::projected_3d, TextureKind::volume, {0.6f, 0.1f, 0.9f, 1}, 0xFF020003},
        {TextureMode::cube, TextureKind::cube, {0.1f, -1, 0.1f, 0}, 0xFF020103},
        {TextureMode::clip, TextureKind::none, {0.5f, 0.5f, 0.5f, -1}, 0x00000000},
        {TextureMode::clip, TextureKind::none, {0.5f, 0.5f, 0.5f, 1}, background},
        {TextureMode::clip, TextureKind::none, {0.5f, 0.5f, -0.5f, -1}, background},
        {TextureMode{9}, TextureKind::flat, {}, 0x00000000},
    };
    for (const auto& [mode, kind, place, expected] : cases) {
        show_texture(mode, kind);
        // Turns the test round for the fourth coordinate alone: the pixel stays while x, y and z
        // are not negative and w is. It has to follow show_texture(), which replaces the program.
        pixel_settings.program.clip_plane_mode = 8;
        textures[0] = by_kind[static_cast<size_t>(kind)];
        corner.texcoords[0] = place;
        EXPECT_EQ(draw_pixel(), expected) << u32(mode) << " with " << u32(kind);
    }

    // A texel with 64 in blue and -64 in green moves the coordinates of the next texture.
    const auto shift = graphics::texture_create(device(), {.width = 1, .height = 1});
    constexpr u32 texel = 0x0000C040;
    ASSERT_TRUE(graphics::texture_update(*commands, *shift, {}, {}, &texel));
    show_texture(TextureMode::offset, TextureKind::flat, 1);
    // show_texture() set the kind for stage 1 only, and stage 0 must have a texture to supply the
    // shift.
    pixel_settings.textures[0] = TextureKind::flat;
    textures = {shift.get(), flat.get()};
    // 64 counts as about 0.5. Blue moves x by 0.5 * 0.5 to 0.55, which is texel 2, and green moves
    // y by -0.5 to 0.4, which is texel 1. Without the shift it would be texel 1, 3.
    constants.texture_offset[1] = {0.5f, 0, 0, 1};
    corner.texcoords[1] = {0.3f, 0.9f, 0, 1};
    EXPECT_EQ(draw_pixel(), 0xFF020100);
}

}  // namespace
}  // namespace nv2a
