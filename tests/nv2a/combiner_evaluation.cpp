// The register combiners on the processor.
#include "nv2a/combiner_evaluation.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <string>

#include "nv2a/texture_stages.h"

namespace nv2a {
namespace {

void expect_colour(const Colour& colour, const Colour& expected, const char* what = "") {
    for (u32 i = 0; i < 4; ++i) {
        EXPECT_NEAR(colour[i], expected[i], 0.0001f) << what << ", channel " << i;
    }
}

constexpr PixelInputs pixel{
    .diffuse = {0.25f, 0.5f, 0.75f, 0.5f},
    .specular = {0.5f, 0.25f, 0, 1},
    .fog = {1, 0.5f, 0, 0.25f},
    .texels = {{{1, 0.5f, 0.25f, 0.75f}, {0, 0.75f, 0.5f, 0.25f}, {0.5f, 0.5f, 0.5f, 1}, {0, 0, 0, 1}}},
};

/// Settings of one stage that leaves something in R0, with no final stage.
CombinerSettings one_stage(const CombinerStage& stage) {
    CombinerSettings settings{};
    settings.program.stages[0] = stage;
    // The low bits of control count the stages that run.
    settings.program.control = 1;
    return settings;
}

TEST(CombinerEvaluation, StartsWithTheAlphaOfTheFirstTexture) {
    CombinerSettings settings{};
    // R0 begins as black with alpha 1. Once texture 0 has a mode, the alpha begins as that
    // texture's, 0.75.
    expect_colour(rc_eval(settings, pixel), {0, 0, 0, 1});
    settings.program.texture_modes = 1;
    expect_colour(rc_eval(settings, pixel), {0, 0, 0, 0.75f});
}

TEST(CombinerEvaluation, MapsInputs) {
    // The diffuse colour, mapped in all eight ways, times 1.
    constexpr f32 red[] = {0.25f, 0.75f, 0, 0.5f, 0, 0.25f, 0.25f, 0};
    // Results below 0 show as 0 here: mapping 2 turns red into 2 x 0.25 - 1 = -0.5, but blue into
    // 0.5. Mapping 4 subtracts a half, and mapping 7 negates.
    constexpr f32 blue[] = {0.75f, 0.25f, 0.5f, 0, 0.25f, 0, 0.75f, 0};
    for (u32 mapping = 0; mapping < 8; ++mapping) {
        // An input byte has the register in its low four bits, the choice of alpha in bit 4 and
        // the mapping in the top three. 0x20 is register 0, which reads as 0, under mapping 1,
        // which is 1 - x: that makes the factor 1.
        const u32 input = 4 | mapping << 5;
        // The words of a stage are colour inputs, alpha inputs, colour outputs and alpha outputs.
        // 0xC00 sends A x B + C x D to R0; C and D are zero here.
        const Colour colour = rc_eval(one_stage({input << 24 | 0x200000, input << 24 | 0x200000, 0xC00, 0xC00}), pixel);
        // In the alpha half, an input without bit 4 reads blue, hence the blue values for alpha.
        expect_colour(colour, {red[mapping], colour[1], blue[mapping], blue[mapping]}, "mapping");
    }
    // Negative results stay until they are read again.
    CombinerSettings negated = one_stage({0xE4200000, 0x14200000, 0xC00, 0xC00});
    // A is 1 and B is 0xEC, R0 negated. R0 holds -0.25, -0.5, -0.75, so the second negation brings
    // diffuse back; a clamp at 0 when storing would have lost it.
    negated.program.final_abcd = 0x20EC0000;
    // G, the second byte, supplies the alpha of the result: 0x1C is the alpha of R0.
    negated.program.final_efg = 0x1C00;
    expect_colour(rc_eval(negated, pixel), {0.25f, 0.5f, 0.75f, 0.5f});
}

TEST(CombinerEvaluation, MapsAndDirectsOutputs) {
    // Diffuse x 1 + texture 0 x 1: the sum 1.25, 1, 1 goes to R0.
    constexpr u32 inputs = 0x04200820;
    // The output word names its targets in three nibbles: C x D lowest, then A x B, then the sum.
    // Bits 15 to 17 choose bias and scale, which come before the clamp: red 1.25 - 0.5 is 0.75,
    // where clamping first would give 0.5.
    const auto result = [&](u32 outputs) { return rc_eval(one_stage({inputs, 0, outputs, 0}), pixel); };
    expect_colour(result(0xC00), {1, 1, 1, 1});
    expect_colour(result(0xC00 | 1 << 15), {0.75f, 0.5f, 0.5f, 1}, "minus a half");
    expect_colour(result(0xC00 | 3 << 15), {1, 1, 1, 1}, "minus a half, doubled");
    expect_colour(result(0xC00 | 6 << 15), {0.625f, 0.5f, 0.5f, 1}, "halved");
    expect_colour(result(0xC0), {0.25f, 0.5f, 0.75f, 1}, "A x B");
    expect_colour(result(0xC0 | 1 << 19), {0.25f, 0.5f, 0.75f, 0.75f}, "blue to alpha");
    expect_colour(result(0xC), {1, 0.5f, 0.25f, 1}, "C x D");
    expect_colour(result(0xCCC | 6 << 15), {0.625f, 0.5f, 0.5f, 1}, "the sum is written last");
    expect_colour(result(0x000), {0, 0, 0, 1}, "nowhere");
    // Diffuse . texture 0 as a dot product.
    expect_colour(rc_eval(one_stage({0x04080000, 0, 0xC0 | 1 << 13, 0}), pixel), {0.6875f, 0.6875f, 0.6875f, 1});
}

TEST(CombinerEvaluation, ChoosesByTheAlphaOfR0) {
    // Bit 14 makes the sum output choose between A x B and C x D. R0 starts with alpha 1, which is
    // 255 as a byte; its lowest bit is set, so C x D is taken.
    CombinerSettings settings = one_stage({0x04200820, 0, 0xC00 | 1 << 14, 0});
    const Colour ab{0.25f, 0.5f, 0.75f, 1}, cd{1, 0.5f, 0.25f, 1};
    expect_colour(rc_eval(settings, pixel), cd, "255 is odd");
    // Bit 8 of control makes the choice depend on whether alpha reaches a half, instead of on its
    // lowest bit.
    settings.program.control = 0x101;
    expect_colour(rc_eval(settings, pixel), cd, "1 is at least a half");
    // Switching on texture 0 starts R0 with another alpha. 0.25 is below a half, so A x B is
    // taken, and as the stage writes no alpha, 0.25 stays in the result.
    settings.program.texture_modes = 1;
    PixelInputs other = pixel;
    other.texels[0][3] = 0.25f;
    expect_colour(rc_eval(settings, other), {ab[0], ab[1], ab[2], 0.25f});
}

TEST(CombinerEvaluation, ReadsConstantsOfTheRightStage) {
    CombinerSettings settings = one_stage({0, 0, 0, 0});
    // Stage 0 writes nothing. Stage 1 adds constant 0, which is register 1, and constant 1, which
    // is register 2.
    settings.program.stages[1] = {0x01200220, 0, 0xC00, 0};
    settings.constants.constant0 = {0xFF330000, 0xFF003300};
    settings.constants.constant1 = {0xFF000033, 0xFF000066};
    // Without flags, stage 1 reads the constants of stage 0: red 0x33 and blue 0x33. Bit 12 gives
    // it its own constant 0, green 0x33, and bit 16 its own constant 1, blue 0x66 or 0.4.
    settings.program.control = 2;
    expect_colour(rc_eval(settings, pixel), {0.2f, 0, 0.2f, 1});
    settings.program.control = 0x1002;
    expect_colour(rc_eval(settings, pixel), {0, 0.2f, 0.2f, 1});
    settings.program.control = 0x11002;
    expect_colour(rc_eval(settings, pixel), {0, 0.2f, 0.4f, 1});
}

TEST(CombinerEvaluation, MixesInTheFinalStage) {
    CombinerSettings settings{};
    // The final stage computes A x B + (1 - A) x C + D, and register 0xE is specular + R0. Red is
    // 0.25 x 0.5 + 0.75 x 1 = 0.875.
    settings.program.final_abcd = 0x130E0300;  // fog's alpha: the sum or the fog
    settings.program.final_efg = 0x1C80;
    expect_colour(rc_eval(settings, pixel), {0.875f, 0.4375f, 0, 1});
    settings.program.final_abcd = 0x0000040F;  // diffuse + E x F
    // E is specular and F is texture 0, so red is 0.25 + 0.5 x 1 = 0.75.
    settings.program.final_efg = 0x05081400;
    expect_colour(rc_eval(settings, pixel), {0.75f, 0.625f, 0.75f, 0.5f});
    settings.program.final_abcd = 0x0000000E;  // 1 - specular + 1 - R0
    // The bits 0x60 invert both parts of the sum. Red would be 0.5 + 1 and stops at 1.
    settings.program.final_efg = 0x1C60;
    expect_colour(rc_eval(settings, pixel), {1, 1, 1, 1});
}

TEST(CombinerEvaluation, PacksColours) {
    // Channels are clamped and then rounded to the nearest byte: 0.501 x 255 = 127.8 becomes 0x80,
    // which is alpha and goes on top.
    EXPECT_EQ(rc_pack({0.2f, 2, -1, 0.501f}), 0x8033FF00);
    EXPECT_EQ(rc_pack(rc_unpack(0x12345678)), 0x12345678);
}

TEST(CombinerSettings, ComeFromTheTitlesDefinition) {
    // Two textures weighted by constants, then a third one.
    std::array<u32, 60> words{};
    // Pairs of a byte offset and a word. The words at 228 and 232 say, one nibble a stage from the
    // lowest, which of the title's constants fills constant 0 and constant 1: 0x20 gives number 0
    // to stage 0 and number 2 to stage 1, and F takes none.
    const std::pair<u32, u32> set[] = {{0, 0x14301010},   {4, 0x1D301010},  {32, 0xC00},      {36, 0x1C80},
                                       {104, 0xD0},       {108, 0xC0},      {136, 0x1080209}, {140, 0x10A0D20},
                                       {180, 0xD45},      {184, 0xC45},     {212, 0x11002},   {216, 0x842},
                                       {228, 0xFFFFFF20}, {232, 0xFFFFFFF1}};
    for (const auto& [offset, word] : set) {
        words[offset / 4] = word;
    }
    const auto definition = std::bit_cast<PixelShaderDefinition>(words);

    CombinerSettings settings = combiner_settings_from_definition(definition);
    combiner_constant_set(definition, 0, 0x00800000, settings.constants);
    combiner_constant_set(definition, 1, 0x0000FF00, settings.constants);
    combiner_constant_set(definition, 2, 0x000000FF, settings.constants);
    EXPECT_EQ(settings.constants.constant0[0], 0x00800000);
    EXPECT_EQ(settings.constants.constant1[0], 0x0000FF00);
    EXPECT_EQ(settings.constants.constant0[1], 0x000000FF);
    EXPECT_EQ(settings.constants.constant0[2], 0);
    // A mode takes five bits: 0x842 is mode 2 for textures 0, 1 and 2.
    EXPECT_EQ(texture_mode(settings.program, 2), TextureMode::projected_3d);
    // Stage 0 leaves texture 0 x constant 0 + texture 1 x constant 1 in R1, and stage 1 adds
    // texture 2 x its own constant 0. Red is 128 / 255 x 1, green 1 x 0.75 and blue 1 x 0.5; alpha
    // passes from diffuse through R1.
    expect_colour(rc_eval(settings, pixel), {0.50196f, 0.75f, 0.5f, 0.5f});
}

TEST(CombinerSettings, AreTheSameFromEverySource) {
    // Where the chip's methods, a definition and the render states hold each setting, and how many words it has.
    constexpr struct {
        u32 method, definition, state, count;
    } places[] = {{0x260, 0, 200, 8},    {0x288, 32, 208, 1},   {0x28C, 36, 209, 1},   {0xA60, 40, 235, 8},
                  {0xA80, 72, 243, 8},   {0xAA0, 104, 218, 8},  {0xAC0, 136, 210, 8},  {0x1E20, 172, 252, 1},
                  {0x1E24, 176, 253, 1}, {0x1E40, 180, 226, 8}, {0x1E60, 212, 234, 1}, {0x1E70, 216, 251, 1}};
    MethodWords methods{};
    std::array<u32, 60> definition_words{};
    std::array<u32, 256> states{};
    for (const auto& place : places) {
        for (u32 i = 0; i < place.count; ++i) {
            // Each setting holds its own render state number. No two are alike, so a word taken
            // from the wrong place shows which place that was.
            methods[place.method / 4 + i] = definition_words[place.definition / 4 + i] = states[place.state + i] =
                place.state + i;
        }
    }
    const CombinerSettings settings = combiner_settings_from_methods(methods);
    EXPECT_EQ(settings.program.stages[7], (CombinerStage{217, 207, 233, 225}));
    EXPECT_EQ(settings.constants.constant1[7], 250);
    EXPECT_EQ(settings.program.control, 234);

    const auto expect_same = [&settings](const CombinerSettings& other) {
        // Compares whole objects as bytes, so fields without a check of their own above count too.
        EXPECT_EQ(std::memcmp(&settings, &other, sizeof settings), 0);
    };
    expect_same(combiner_settings_from_definition(std::bit_cast<PixelShaderDefinition>(definition_words)));
    expect_same(combiner_settings_from_render_states(states));

    // Words of stages that do not run are forgotten.
    method_word(methods, Method::combiner_control) = 2;
    // Two stages run, so stage 2 is the first one to be cleared.
    EXPECT_EQ(combiner_settings_from_methods(methods).program.stages[2], CombinerStage{});
}

/// What Direct3D 8 says about an operation on one channel.
f32 expected_result(TextureOperation operation, f32 a, f32 b, f32 weight) {
    // The weight matters to the blend operations alone. Results are not clamped here; the caller
    // does that.
    switch (operation) {
        case TextureOperation::select_argument1:
            return a;
        case TextureOperation::select_argument2:
            return b;
        case TextureOperation::modulate_2x:
            return 2 * a * b;
        case TextureOperation::modulate_4x:
            return 4 * a * b;
        case TextureOperation::add:
            return a + b;
        case TextureOperation::add_signed:
            return a + b - 0.5f;
        case TextureOperation::add_signed_2x:
            return 2 * (a + b - 0.5f);
        case TextureOperation::subtract:
            return a - b;
        case TextureOperation::add_smooth:
            return a + b - a * b;
        case TextureOperation::blend_diffuse_alpha:
        case TextureOperation::blend_texture_alpha:
        case TextureOperation::blend_factor_alpha:
        case TextureOperation::blend_current_alpha:
            return b + (a - b) * weight;
        default:
            return a * b;
    }
}

TEST(TextureStages, ComputeWhatDirect3DSays) {
    constexpr Colour factor{0.4f, 0.6f, 0.8f, 0.2f};
    const Colour current = pixel.texels[0];
    for (u32 operation = 2; operation <= 16; ++operation) {
        for (const u32 changed : {0, 0x10, 0x20, 0x30}) {
            TextureStages stages;
            // The factor's channels are fifths, which are whole bytes, such as 0.4 x 255 = 102, so
            // packing loses nothing.
            stages.factor = rc_pack(factor);
            // Stage 0 passes texture 0 on, which makes it the current value in stage 1.
            stages.stages[0] = {TextureOperation::select_argument1, argument_texture, 0,
                                TextureOperation::select_argument1, argument_texture, 0};
            const auto named = static_cast<TextureOperation>(operation);
            const auto first = static_cast<u8>(argument_texture | changed);
            stages.stages[1] = {named, first, argument_current, named, first, argument_factor};

            // Operations 12 to 15 take their weight from the alpha of diffuse, texture 1, the
            // factor and the current value, in this order.
            const f32 weights[] = {pixel.diffuse[3], pixel.texels[1][3], factor[3], current[3]};
            const f32 weight = operation >= 12 && operation <= 15 ? weights[operation - 12] : 0;
            Colour expected;
            for (u32 i = 0; i < 4; ++i) {
                // Alpha replaces the colours before the complement is taken, so both flags
                // together give 1 - alpha.
                f32 a = pixel.texels[1][changed & argument_alpha ? 3 : i];
                if (changed & argument_complement) {
                    a = 1 - a;
                }
                // The second argument is the current value for colours but the factor for alpha.
                // Subtracting gives 0 - 1 in red, which the clamp turns into 0.
                expected[i] = std::clamp(expected_result(named, a, i < 3 ? current[i] : factor[3], weight), 0.0f, 1.0f);
            }
            expect_colour(rc_eval(combiner_settings_from_texture_stages(stages), pixel), expected,
                          ("operation " + std::to_string(operation) + " with " + std::to_string(changed)).c_str());
        }
    }
}

TEST(TextureStages, PassTheDiffuseColourOn) {
    TextureStages stages;
    expect_colour(rc_eval(combiner_settings_from_texture_stages(stages), pixel), pixel.diffuse);
    stages.specular = true;
    expect_colour(rc_eval(combiner_settings_from_texture_stages(stages), pixel), {0.75f, 0.75f, 0.75f, 0.5f});
    // Specular is added before the fog is mixed in: red is 0.25 x 0.75 + 0.75 x 1 = 0.9375.
    stages.fog = true;
    expect_colour(rc_eval(combiner_settings_from_texture_stages(stages), pixel), {0.9375f, 0.5625f, 0.1875f, 0.5f});

    // Alpha that is switched off keeps the value before; the dot product goes to all colours.
    stages = {};
    stages.stages[0] = {.colour_operation = TextureOperation::dot_product,
                        .colour_argument1 = argument_texture,
                        .colour_argument2 = argument_diffuse};
    // Both arguments are expanded to 2x - 1 first: texture 0 becomes 1, 0, -0.5 and diffuse -0.5,
    // 0, 0.5, which makes -0.75.
    const f32 dot = 1 * -0.5f + 0 * 0 + -0.5f * 0.5f;
    expect_colour(rc_eval(combiner_settings_from_texture_stages(stages), pixel), {0, 0, 0, 0.5f});
    // The negative product becomes 0 before specular is added; otherwise red would be -0.75 + 0.5
    // and stay black.
    stages.specular = true;
    expect_colour(rc_eval(combiner_settings_from_texture_stages(stages), pixel), {0.5f, 0.25f, 0, 0.5f});
    stages.specular = false;
    // The complement turns the sign of the expanded argument round, and with it that of the
    // product.
    stages.stages[0].colour_argument1 |= argument_complement;
    expect_colour(rc_eval(combiner_settings_from_texture_stages(stages), pixel), {-dot, -dot, -dot, 0.5f});
}

}  // namespace
}  // namespace nv2a
