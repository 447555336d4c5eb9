// Reads the chip's comparison, blend, stencil and culling codes.
#include "nv2a/method_codes.h"

#include <bit>
#include <cstddef>

namespace nv2a {
namespace {
// The definitions stand in a second unnamed namespace below, after the tables they search. Both
// blocks are the same namespace, so a signature changed here must change there too.
BlendFactor blend_factor_from_code(u32 code);
BlendEquation blend_equation_from_code(u32 code);
StencilAction stencil_action_from_code(u32 code);
FillMode fill_mode_from_code(u32 code);
Culling culling_from_codes(u32 face, u32 front);
u8 write_mask_from_code(u32 mask);
}  // namespace

// Starts from the defaults of DrawState and overwrites them word by word. Alpha test, depth
// comparison, depth offset and culling are read only while enabled, so leftover words of these
// disabled parts cannot make two states compare as different. Blend and stencil words are read
// even when their switch is off.
DrawState draw_state_from_methods(const MethodWords& words) {
    const auto word = [&words](Method method) { return method_word(words, method); };
    DrawState state;

    state.blend = word(Method::blend_enable) != 0;
    state.blend_source = blend_factor_from_code(word(Method::blend_source));
    state.blend_target = blend_factor_from_code(word(Method::blend_destination));
    state.blend_equation = blend_equation_from_code(word(Method::blend_equation));
    state.blend_constant = word(Method::blend_colour);
    // Needs the reordering below, as the chip's word has a byte for each channel and the state one
    // bit.
    state.write_mask = write_mask_from_code(word(Method::colour_mask));

    if (word(Method::alpha_test_enable)) {
        state.alpha_compare = compare_from_code(word(Method::alpha_function));
        state.alpha_reference = static_cast<u8>(word(Method::alpha_reference));
    }

    state.depth_write = word(Method::depth_mask) != 0;
    // Uses the `depth_write` set just above, so the order matters. With the chip's test off and
    // its mask on, the test counts as on while `depth_compare` keeps its default of always: each
    // pixel passes and its depth is still written.
    state.depth_test = word(Method::depth_test_enable) || state.depth_write;
    if (word(Method::depth_test_enable)) {
        state.depth_compare = compare_from_code(word(Method::depth_function));
    }
    if (word(Method::depth_offset_enable)) {
        // The word carries the bits of a float, not a whole number: 0x3F800000 must become 1.0,
        // where a plain conversion would give 1065353216.
        state.depth_offset = std::bit_cast<f32>(word(Method::depth_offset_bias));
        state.depth_offset_slope = std::bit_cast<f32>(word(Method::depth_offset_scale));
    }

    state.stencil_test = word(Method::stencil_test_enable) != 0;
    // A code outside 0x200 to 0x207 becomes always, so such a word lets the stencil comparison
    // pass.
    state.stencil_compare = compare_from_code(word(Method::stencil_function));
    state.stencil_reference = static_cast<u8>(word(Method::stencil_reference));
    state.stencil_read_mask = static_cast<u8>(word(Method::stencil_function_mask));
    state.stencil_write_mask = static_cast<u8>(word(Method::stencil_mask));
    state.stencil_fail = stencil_action_from_code(word(Method::stencil_fail));
    state.stencil_depth_fail = stencil_action_from_code(word(Method::stencil_depth_fail));
    state.stencil_pass = stencil_action_from_code(word(Method::stencil_pass));

    // Both codes are needed to tell a direction: the face names a side, and only the front word
    // says how that side runs.
    if (word(Method::cull_enable)) {
        state.culling = culling_from_codes(word(Method::cull_face), word(Method::front_face));
    }
    state.fill = fill_mode_from_code(word(Method::fill_mode));
    return state;
}

// Culling is expressed as leaving out the back and choosing which direction is the back. For
// Culling::clockwise the front is counter-clockwise, so clockwise triangles go; for
// counter_clockwise the front is clockwise. With none the direction leaves nothing out.
graphics::Raster device_raster(const DrawState& state) {
    return {
        .cull = state.culling == Culling::none ? graphics::Cull::none : graphics::Cull::back,
        .front_clockwise = state.culling != Culling::clockwise,
        .depth_bias = state.depth_offset,
        .depth_bias_slope = state.depth_offset_slope,
    };
}

graphics::DepthStencil device_depth_stencil(const DrawState& state) {
    // The state holds a single set of stencil actions, so both sides get the same face. Which side
    // device_raster calls the front therefore makes no difference to the stencil.
    const graphics::StencilFace face{
        .compare = state.stencil_compare,
        .fail = state.stencil_fail,
        .depth_fail = state.stencil_depth_fail,
        .pass = state.stencil_pass,
    };
    return {
        .depth_test = state.depth_test,
        .depth_write = state.depth_write,
        .depth_compare = state.depth_compare,
        .stencil_test = state.stencil_test,
        .front = face,
        .back = face,
        .stencil_reference = state.stencil_reference,
        .stencil_read_mask = state.stencil_read_mask,
        .stencil_write_mask = state.stencil_write_mask,
    };
}

Compare compare_from_code(u32 code) {
    // The subtraction needs Compare to be numbered in the order of the codes, from never at 0 to
    // always at 7. A zero, as in a word that was not sent yet, is out of range and passes always.
    return code >= 0x200 && code <= 0x207 ? static_cast<Compare>(code - 0x200) : Compare::always;
}

// Sets just the words for which zero would mean something else, such as no channel written or a
// stencil cleared to zero. The rest can stay zero: an unknown blend equation reads as add, a
// comparison as always. draw_state_from_methods turns the result into a default DrawState.
MethodWords method_words_initial() {
    MethodWords words{};
    method_word(words, Method::blend_source) = 1;
    // The lowest bit of each byte is set, which write_mask_from_code turns into 15.
    method_word(words, Method::colour_mask) = 0x01010101;
    method_word(words, Method::stencil_mask) = 0xFF;
    method_word(words, Method::stencil_function) = 0x207;
    method_word(words, Method::stencil_function_mask) = 0xFF;
    method_word(words, Method::stencil_fail) = 0x1E00;
    method_word(words, Method::stencil_depth_fail) = 0x1E00;
    method_word(words, Method::stencil_pass) = 0x1E00;
    method_word(words, Method::fill_mode) = 0x1B02;
    method_word(words, Method::front_face) = 0x900;
    return words;
}

namespace {

// A row of the tables below, which `find` searches.
template <class Meaning>
struct Code {
    u32 code;
    Meaning meaning;
};

// The codes lie in three separate groups, so they are looked up instead of being computed from an
// offset.
constexpr Code<BlendFactor> blend_factors[] = {
    {0, BlendFactor::zero},
    {1, BlendFactor::one},
    {0x300, BlendFactor::source_colour},
    {0x301, BlendFactor::one_minus_source_colour},
    {0x302, BlendFactor::source_alpha},
    {0x303, BlendFactor::one_minus_source_alpha},
    {0x304, BlendFactor::target_alpha},
    {0x305, BlendFactor::one_minus_target_alpha},
    {0x306, BlendFactor::target_colour},
    {0x307, BlendFactor::one_minus_target_colour},
    {0x308, BlendFactor::source_alpha_saturate},
    {0x8001, BlendFactor::constant_colour},
    {0x8002, BlendFactor::one_minus_constant_colour},
    {0x8003, BlendFactor::constant_alpha},
    {0x8004, BlendFactor::one_minus_constant_alpha},
};

// There is no entry for 0x8009; it is treated like any unknown code and becomes add.
constexpr Code<BlendEquation> blend_equations[] = {
    {0x8006, BlendEquation::add},      {0x8007, BlendEquation::minimum},          {0x8008, BlendEquation::maximum},
    {0x800A, BlendEquation::subtract}, {0x800B, BlendEquation::reverse_subtract},
};

constexpr Code<StencilAction> stencil_actions[] = {
    {0, StencilAction::zero},          {0x150A, StencilAction::invert},         {0x1E00, StencilAction::keep},
    {0x1E01, StencilAction::replace},  {0x1E02, StencilAction::increase_clamp}, {0x1E03, StencilAction::decrease_clamp},
    {0x8507, StencilAction::increase}, {0x8508, StencilAction::decrease},
};

// The codes run from points to solid but FillMode from solid to points, so subtracting 0x1B00
// would swap the two.
constexpr Code<FillMode> fill_modes[] = {
    {0x1B00, FillMode::points},
    {0x1B01, FillMode::lines},
    {0x1B02, FillMode::solid},
};

// Taking the array by reference lets the compiler deduce its length, so rows can be added without
// changing a count. Rows may stand in any order as long as no code appears twice, since the first
// match wins.
template <class Meaning, size_t count>
Meaning find(const Code<Meaning> (&codes)[count], u32 code, Meaning otherwise) {
    for (const Code<Meaning>& entry : codes) {
        if (entry.code == code) {
            return entry.meaning;
        }
    }
    return otherwise;
}

BlendFactor blend_factor_from_code(u32 code) {
    // An unknown code counts as one for the target as well as for the source.
    return find(blend_factors, code, BlendFactor::one);
}

BlendEquation blend_equation_from_code(u32 code) {
    return find(blend_equations, code, BlendEquation::add);
}

StencilAction stencil_action_from_code(u32 code) {
    // An unknown action leaves the stencil as it is.
    return find(stencil_actions, code, StencilAction::keep);
}

FillMode fill_mode_from_code(u32 code) {
    return find(fill_modes, code, FillMode::solid);
}

/// `mask` has one byte for each channel: alpha, red, green and blue from the top.
u8 write_mask_from_code(u32 mask) {
    // Red moves from bit 16 to 0, green from 8 to 1, blue from 0 to 2 and alpha from 24 to 3. For
    // example 0x01000100, alpha and green, gives 8 + 2 = 10. Other bits of a byte are ignored.
    return static_cast<u8>((mask >> 16 & 1) | (mask >> 8 & 1) << 1 | (mask & 1) << 2 | (mask >> 24 & 1) << 3);
}

Culling culling_from_codes(u32 face, u32 front) {
    constexpr u32 counter_clockwise = 0x901, front_side = 0x404, back_side = 0x405;
    // Any other face code, zero included, leaves out nothing.
    if (face != front_side && face != back_side) {
        return Culling::none;
    }
    // The culled side runs like the front if it is the front, and the other way if it is the back.
    // With the back culled (0x405) and a front of 0x900, both comparisons are false and thus
    // equal, so counter-clockwise triangles go; with 0x901 they differ and clockwise ones go.
    return (face == front_side) == (front == counter_clockwise) ? Culling::counter_clockwise : Culling::clockwise;
}

}  // namespace

}  // namespace nv2a
