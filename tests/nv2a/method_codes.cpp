// What the words of the chip's methods say about a draw.
#include "nv2a/method_codes.h"

#include <gtest/gtest.h>

namespace nv2a {
namespace {

// A new DrawState and the chip's initial words have to describe the same drawing; a default
// changed on one side alone fails here.
TEST(MethodCodes, StartWithPlainDrawing) {
    EXPECT_EQ(draw_state_from_methods(method_words_initial()), DrawState{});
}

TEST(MethodCodes, GiveTheStateOfADraw) {
    MethodWords words = method_words_initial();
    // The codes are OpenGL's, such as 0x302 for source alpha and 0x203 for less or equal. Settings
    // that are not sent keep their initial words.
    const std::pair<Method, u32> sent[] = {
        {Method::blend_enable, 1},        {Method::blend_source, 0x302},     {Method::blend_destination, 0x8004},
        {Method::blend_equation, 0x800B}, {Method::colour_mask, 0x00010100}, {Method::alpha_test_enable, 1},
        {Method::alpha_function, 0x204},  {Method::alpha_reference, 128},    {Method::depth_test_enable, 1},
        {Method::depth_function, 0x203},  {Method::depth_offset_enable, 1},  {Method::depth_offset_bias, 0xC0000000},
        {Method::stencil_test_enable, 1}, {Method::stencil_function, 0x202}, {Method::stencil_reference, 0x105},
        {Method::stencil_pass, 0x8507},   {Method::cull_enable, 1},          {Method::cull_face, 0x405},
        {Method::fill_mode, 0x1B01},
    };
    for (const auto& [method, word] : sent) {
        method_word(words, method) = word;
    }

    DrawState expected;
    expected.blend = true;
    expected.blend_source = BlendFactor::source_alpha;
    expected.blend_target = BlendFactor::one_minus_constant_alpha;
    expected.blend_equation = BlendEquation::reverse_subtract;
    // The mask word has one byte a channel: 0x00010100 sets those of red and green, which are bits
    // 1 and 2.
    expected.write_mask = 1 | 2;
    expected.alpha_compare = Compare::greater;
    expected.alpha_reference = 128;
    expected.depth_test = true;
    expected.depth_compare = Compare::less_equal;
    // The bias arrives as the bits of a float: 0xC0000000 is -2.
    expected.depth_offset = -2;
    expected.stencil_test = true;
    expected.stencil_compare = Compare::equal;
    // The reference is a byte, so 0x105 keeps its low part.
    expected.stencil_reference = 5;
    expected.stencil_pass = StencilAction::increase;
    expected.culling = Culling::counter_clockwise;
    expected.fill = FillMode::lines;
    EXPECT_EQ(draw_state_from_methods(words), expected);
}

TEST(MethodCodes, WriteDepthWithoutTestingIt) {
    MethodWords words = method_words_initial();
    method_word(words, Method::depth_mask) = 1;
    // The depth test stays off, so this comparison, less, must not count. Depth is written as part
    // of the test, so the state switches the test on with a comparison that passes everything.
    method_word(words, Method::depth_function) = 0x201;
    const DrawState state = draw_state_from_methods(words);
    EXPECT_TRUE(state.depth_test && state.depth_write);
    EXPECT_EQ(state.depth_compare, Compare::always);
}

}  // namespace
}  // namespace nv2a
