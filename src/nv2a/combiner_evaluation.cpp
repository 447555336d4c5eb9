// The register combiners, stage by stage.
#include "nv2a/combiner_evaluation.h"

#include <algorithm>

namespace nv2a {
namespace {

using Registers = std::array<Colour, 16>;

void run_stage(const CombinerStage& stage, bool mux, Registers& registers);
Colour run_final_stage(u32 abcd, u32 efg, Registers& registers);
bool mux_flag(f32 alpha, bool by_high_bit);

}  // namespace

Colour rc_eval(const CombinerSettings& settings, const PixelInputs& pixel) {
    const CombinerProgram& program = settings.program;
    const CombinerConstants& constants = settings.constants;

    Registers registers{};
    registers[register_fog] = pixel.fog;
    registers[register_diffuse] = pixel.diffuse;
    registers[register_specular] = pixel.specular;
    std::copy(pixel.texels.begin(), pixel.texels.end(), &registers[register_texture0]);
    registers[register_r0][3] = texture_mode(program, 0) != TextureMode::none ? pixel.texels[0][3] : 1.0f;

    const CombinerControl control = combiner_control(program.control);
    for (u32 i = 0; i < control.stages; ++i) {
        registers[register_constant0] = rc_unpack(constants.constant0[control.own_constants0 ? i : 0]);
        registers[register_constant1] = rc_unpack(constants.constant1[control.own_constants1 ? i : 0]);
        run_stage(program.stages[i], mux_flag(registers[register_r0][3], control.mux_by_high_bit), registers);
    }

    Colour result = registers[register_r0];
    if (program.final_abcd || program.final_efg) {
        registers[register_constant0] = rc_unpack(constants.final_constant0);
        registers[register_constant1] = rc_unpack(constants.final_constant1);
        result = run_final_stage(program.final_abcd, program.final_efg, registers);
    }
    for (f32& channel : result) {
        channel = std::clamp(channel, 0.0f, 1.0f);
    }
    return result;
}

Colour rc_unpack(u32 word) {
    const auto channel = [word](u32 shift) { return static_cast<f32>(word >> shift & 255) / 255.0f; };
    return {channel(16), channel(8), channel(0), channel(24)};
}

u32 rc_pack(const Colour& colour) {
    const auto channel = [&colour](u32 index) {
        return static_cast<u32>(std::clamp(colour[index], 0.0f, 1.0f) * 255.0f + 0.5f);
    };
    return channel(3) << 24 | channel(0) << 16 | channel(1) << 8 | channel(2);
}

namespace {

f32 map_input(f32 x, InputMapping mapping);
f32 map_output(f32 x, OutputMapping mapping);

/// Input `index` of a word for colours; the fourth number is not used.
Colour colour_input(const Registers& registers, u32 word, u32 index) {
    const CombinerInput input = combiner_input(word, index);
    const Colour& source = registers[input.source];
    Colour value{};
    for (u32 i = 0; i < 3; ++i) {
        value[i] = map_input(source[input.alpha ? 3 : i], input.mapping);
    }
    return value;
}

f32 alpha_input(const Registers& registers, u32 word, u32 index) {
    const CombinerInput input = combiner_input(word, index);
    return map_input(registers[input.source][input.alpha ? 3 : 2], input.mapping);
}

Colour multiply(const Colour& a, const Colour& b, bool is_dot) {
    Colour product{a[0] * b[0], a[1] * b[1], a[2] * b[2], 0};
    if (is_dot) {
        product[0] = product[1] = product[2] = product[0] + product[1] + product[2];
    }
    return product;
}

void run_stage(const CombinerStage& stage, bool mux, Registers& registers) {
    // Everything is read before anything is written.
    const CombinerOutput colour = combiner_output(stage.colour_outputs), alpha = combiner_output(stage.alpha_outputs);
    const auto colour_at = [&](u32 index) { return colour_input(registers, stage.colour_inputs, index); };
    const auto alpha_at = [&](u32 index) { return alpha_input(registers, stage.alpha_inputs, index); };
    const Colour ab = multiply(colour_at(0), colour_at(1), colour.ab_dot);
    const Colour cd = multiply(colour_at(2), colour_at(3), colour.cd_dot);
    const f32 alpha_ab = alpha_at(0) * alpha_at(1), alpha_cd = alpha_at(2) * alpha_at(3);

    const auto write_colour = [&](u32 target, const Colour& value, bool blue_to_alpha) {
        if (!register_is_writable(target)) {
            return;
        }
        for (u32 i = 0; i < 3; ++i) {
            registers[target][i] = map_output(value[i], colour.mapping);
        }
        if (blue_to_alpha) {
            registers[target][3] = registers[target][2];
        }
    };
    Colour sum = mux ? cd : ab;
    if (!colour.mux) {
        sum = {ab[0] + cd[0], ab[1] + cd[1], ab[2] + cd[2], 0};
    }
    write_colour(colour.ab, ab, colour.ab_blue_to_alpha);
    write_colour(colour.cd, cd, colour.cd_blue_to_alpha);
    write_colour(colour.sum, sum, false);

    const auto write_alpha = [&](u32 target, f32 value) {
        if (register_is_writable(target)) {
            registers[target][3] = map_output(value, alpha.mapping);
        }
    };
    write_alpha(alpha.ab, alpha_ab);
    write_alpha(alpha.cd, alpha_cd);
    write_alpha(alpha.sum, !alpha.mux ? alpha_ab + alpha_cd : mux ? alpha_cd : alpha_ab);
}

Colour run_final_stage(u32 abcd, u32 efg, Registers& registers) {
    const Colour &specular = registers[register_specular], &r0 = registers[register_r0];
    Colour sum{};
    for (u32 i = 0; i < 3; ++i) {
        sum[i] = (efg & final_inverts_specular ? 1 - specular[i] : specular[i]) +
                 (efg & final_inverts_r0 ? 1 - r0[i] : r0[i]);
        if (efg & final_limits_sum) {
            sum[i] = std::clamp(sum[i], 0.0f, 1.0f);
        }
    }
    registers[register_sum] = sum;
    registers[register_product] = multiply(colour_input(registers, efg, 0), colour_input(registers, efg, 1), false);

    const Colour a = colour_input(registers, abcd, 0), b = colour_input(registers, abcd, 1);
    const Colour c = colour_input(registers, abcd, 2), d = colour_input(registers, abcd, 3);
    Colour result{0, 0, 0, alpha_input(registers, efg, 2)};
    for (u32 i = 0; i < 3; ++i) {
        result[i] = a[i] * b[i] + (1 - a[i]) * c[i] + d[i];
    }
    return result;
}

/// The lowest bit is that of the alpha as a byte.
bool mux_flag(f32 alpha, bool by_high_bit) {
    return by_high_bit ? alpha >= 0.5f : (static_cast<s32>(alpha * 255.0f) & 1) != 0;
}

f32 map_input(f32 x, InputMapping mapping) {
    const f32 positive = std::max(x, 0.0f);
    switch (mapping) {
        case InputMapping::positive:
            return positive;
        case InputMapping::inverted:
            return 1 - std::clamp(x, 0.0f, 1.0f);
        case InputMapping::expanded:
            return 2 * positive - 1;
        case InputMapping::expanded_negated:
            return 1 - 2 * positive;
        case InputMapping::half_lowered:
            return positive - 0.5f;
        case InputMapping::half_lowered_negated:
            return 0.5f - positive;
        case InputMapping::unchanged:
            return x;
        case InputMapping::negated:
            return -x;
    }
    return x;
}

f32 map_output(f32 x, OutputMapping mapping) {
    if (mapping == OutputMapping::minus_half || mapping == OutputMapping::minus_half_times_2) {
        x -= 0.5f;
    }
    if (mapping == OutputMapping::times_2 || mapping == OutputMapping::minus_half_times_2) {
        x *= 2;
    }
    if (mapping == OutputMapping::times_4) {
        x *= 4;
    }
    if (mapping == OutputMapping::half) {
        x *= 0.5f;
    }
    return std::clamp(x, -1.0f, 1.0f);
}

}  // namespace

}  // namespace nv2a
