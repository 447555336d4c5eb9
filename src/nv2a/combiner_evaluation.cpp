// The register combiners, stage by stage.
#include "nv2a/combiner_evaluation.h"

#include <algorithm>

namespace nv2a {
namespace {

using Registers = CombinerRegisters;
using MuxFlags = LanesOf<u32>;

void fill_own_registers(const CombinerProgram& program, Registers& registers);
void set_constant(ColourLanes& target, u32 word);
void run_stage(const CombinerStage& stage, const MuxFlags& mux, Registers& registers);
ColourLanes run_final_stage(u32 abcd, u32 efg, Registers& registers);
MuxFlags mux_flags(const Lanes& alpha, bool by_high_bit);

}  // namespace

ColourLanes rc_eval(const CombinerSettings& settings, CombinerRegisters& registers) {
    const CombinerProgram& program = settings.program;
    const CombinerConstants& constants = settings.constants;
    fill_own_registers(program, registers);

    const CombinerControl control = combiner_control(program.control);
    for (u32 i = 0; i < control.stages; ++i) {
        set_constant(registers[register_constant0], constants.constant0[control.own_constants0 ? i : 0]);
        set_constant(registers[register_constant1], constants.constant1[control.own_constants1 ? i : 0]);
        run_stage(program.stages[i], mux_flags(registers[register_r0][3], control.mux_by_high_bit), registers);
    }

    ColourLanes result = registers[register_r0];
    if (program.final_abcd || program.final_efg) {
        set_constant(registers[register_constant0], constants.final_constant0);
        set_constant(registers[register_constant1], constants.final_constant1);
        result = run_final_stage(program.final_abcd, program.final_efg, registers);
    }
    for (Lanes& channel : result) {
        channel = each_lane([&](u32 lane) { return limited(channel[lane], 0, 1); });
    }
    return result;
}

Colour rc_eval(const CombinerSettings& settings, const PixelInputs& pixel) {
    CombinerRegisters registers;
    const auto set = [&registers](u32 index, const Colour& colour) {
        std::transform(colour.begin(), colour.end(), registers[index].begin(), all_lanes);
    };
    set(register_fog, pixel.fog);
    set(register_diffuse, pixel.diffuse);
    set(register_specular, pixel.specular);
    for (u32 i = 0; i < texture_stages; ++i) {
        set(register_texture0 + i, pixel.texels[i]);
    }
    const ColourLanes result = rc_eval(settings, registers);
    return {result[0][0], result[1][0], result[2][0], result[3][0]};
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

Lanes map_input(const Lanes& x, InputMapping mapping);
Lanes map_output(const Lanes& x, OutputMapping mapping);

void fill_own_registers(const CombinerProgram& program, Registers& registers) {
    for (const u32 index : {0u, 6u, 7u, u32{register_r0}, u32{register_r1}, u32{register_sum}, u32{register_product}}) {
        registers[index] = {};
    }
    registers[register_r0][3] =
        texture_mode(program, 0) != TextureMode::none ? registers[register_texture0][3] : all_lanes(1);
}

void set_constant(ColourLanes& target, u32 word) {
    const Colour colour = rc_unpack(word);
    std::transform(colour.begin(), colour.end(), target.begin(), all_lanes);
}

Lanes colour_input(const Registers& registers, CombinerInput input, u32 channel) {
    return map_input(registers[input.source][input.alpha ? 3 : channel], input.mapping);
}

Lanes alpha_input(const Registers& registers, u32 word, u32 index) {
    const CombinerInput input = combiner_input(word, index);
    return map_input(registers[input.source][input.alpha ? 3 : 2], input.mapping);
}

Lanes multiply(const Lanes& a, const Lanes& b) {
    return each_lane([&](u32 lane) { return a[lane] * b[lane]; });
}

Lanes add(const Lanes& a, const Lanes& b) {
    return each_lane([&](u32 lane) { return a[lane] + b[lane]; });
}

Lanes choose(const MuxFlags& flags, const Lanes& if_set, const Lanes& otherwise) {
    return each_lane([&](u32 lane) { return flags[lane] ? if_set[lane] : otherwise[lane]; });
}

using Product = std::array<Lanes, 3>;

/// Inputs `first` and `first` + 1 of a word for colours.
Product multiply_inputs(const Registers& registers, u32 word, u32 first, bool is_dot) {
    const CombinerInput a = combiner_input(word, first), b = combiner_input(word, first + 1);
    Product product;
    for (u32 i = 0; i < 3; ++i) {
        product[i] = multiply(colour_input(registers, a, i), colour_input(registers, b, i));
    }
    if (is_dot) {
        product[0] = product[1] = product[2] = add(add(product[0], product[1]), product[2]);
    }
    return product;
}

void run_stage(const CombinerStage& stage, const MuxFlags& mux, Registers& registers) {
    // Everything is read before anything is written.
    const CombinerOutput colour = combiner_output(stage.colour_outputs), alpha = combiner_output(stage.alpha_outputs);
    const Product ab = multiply_inputs(registers, stage.colour_inputs, 0, colour.ab_dot);
    const Product cd = multiply_inputs(registers, stage.colour_inputs, 2, colour.cd_dot);
    const auto alpha_at = [&](u32 index) { return alpha_input(registers, stage.alpha_inputs, index); };
    const Lanes alpha_ab = multiply(alpha_at(0), alpha_at(1)), alpha_cd = multiply(alpha_at(2), alpha_at(3));

    const auto write_colour = [&](u32 target, const Product& value, bool blue_to_alpha) {
        for (u32 i = 0; i < 3; ++i) {
            registers[target][i] = map_output(value[i], colour.mapping);
        }
        if (blue_to_alpha) {
            registers[target][3] = registers[target][2];
        }
    };
    if (register_is_writable(colour.ab)) {
        write_colour(colour.ab, ab, colour.ab_blue_to_alpha);
    }
    if (register_is_writable(colour.cd)) {
        write_colour(colour.cd, cd, colour.cd_blue_to_alpha);
    }
    const auto sum_of = [&mux](bool is_choice, const Lanes& first, const Lanes& second) {
        return is_choice ? choose(mux, second, first) : add(first, second);
    };
    if (register_is_writable(colour.sum)) {
        Product sum;
        for (u32 i = 0; i < 3; ++i) {
            sum[i] = sum_of(colour.mux, ab[i], cd[i]);
        }
        write_colour(colour.sum, sum, false);
    }

    const auto write_alpha = [&](u32 target, const Lanes& value) {
        if (register_is_writable(target)) {
            registers[target][3] = map_output(value, alpha.mapping);
        }
    };
    write_alpha(alpha.ab, alpha_ab);
    write_alpha(alpha.cd, alpha_cd);
    write_alpha(alpha.sum, sum_of(alpha.mux, alpha_ab, alpha_cd));
}

ColourLanes run_final_stage(u32 abcd, u32 efg, Registers& registers) {
    const bool inverts_specular = efg & final_inverts_specular, inverts_r0 = efg & final_inverts_r0;
    const f32 lowest = efg & final_limits_sum ? 0.0f : -4.0f, highest = efg & final_limits_sum ? 1.0f : 4.0f;
    for (u32 i = 0; i < 3; ++i) {
        const Lanes &specular = registers[register_specular][i], &r0 = registers[register_r0][i];
        registers[register_sum][i] = each_lane([&](u32 lane) {
            const f32 sum =
                (inverts_specular ? 1 - specular[lane] : specular[lane]) + (inverts_r0 ? 1 - r0[lane] : r0[lane]);
            return limited(sum, lowest, highest);
        });
    }
    registers[register_sum][3] = {};
    const Product product = multiply_inputs(registers, efg, 0, false);
    registers[register_product] = {product[0], product[1], product[2], Lanes{}};

    ColourLanes result;
    const auto input = [&](u32 index, u32 channel) {
        return colour_input(registers, combiner_input(abcd, index), channel);
    };
    for (u32 i = 0; i < 3; ++i) {
        const Lanes a = input(0, i), b = input(1, i), c = input(2, i), d = input(3, i);
        result[i] = each_lane([&](u32 lane) { return a[lane] * b[lane] + (1 - a[lane]) * c[lane] + d[lane]; });
    }
    result[3] = alpha_input(registers, efg, 2);
    return result;
}

/// The lowest bit is that of the alpha as a byte.
MuxFlags mux_flags(const Lanes& alpha, bool by_high_bit) {
    if (by_high_bit) {
        return each_lane([&](u32 lane) { return alpha[lane] >= 0.5f ? 1u : 0u; });
    }
    return each_lane([&](u32 lane) { return static_cast<u32>(static_cast<s32>(alpha[lane] * 255.0f)) & 1; });
}

Lanes map_input(const Lanes& x, InputMapping mapping) {
    const auto map = [&x](auto function) { return each_lane([&](u32 lane) { return function(x[lane]); }); };
    const auto positive = [](f32 number) { return number > 0 ? number : 0; };
    switch (mapping) {
        case InputMapping::positive:
            return map(positive);
        case InputMapping::inverted:
            return map([](f32 number) { return 1 - limited(number, 0, 1); });
        case InputMapping::expanded:
            return map([&](f32 number) { return 2 * positive(number) - 1; });
        case InputMapping::expanded_negated:
            return map([&](f32 number) { return 1 - 2 * positive(number); });
        case InputMapping::half_lowered:
            return map([&](f32 number) { return positive(number) - 0.5f; });
        case InputMapping::half_lowered_negated:
            return map([&](f32 number) { return 0.5f - positive(number); });
        case InputMapping::unchanged:
            return x;
        case InputMapping::negated:
            return map([](f32 number) { return -number; });
    }
    return x;
}

Lanes map_output(const Lanes& x, OutputMapping mapping) {
    const bool is_lowered = mapping == OutputMapping::minus_half || mapping == OutputMapping::minus_half_times_2;
    const bool is_doubled = mapping == OutputMapping::times_2 || mapping == OutputMapping::minus_half_times_2;
    const f32 scale = is_doubled                          ? 2.0f
                      : mapping == OutputMapping::times_4 ? 4.0f
                      : mapping == OutputMapping::half    ? 0.5f
                                                          : 1.0f;
    const f32 lowered_by = is_lowered ? 0.5f : 0.0f;
    return each_lane([&](u32 lane) { return limited((x[lane] - lowered_by) * scale, -1, 1); });
}

}  // namespace

}  // namespace nv2a
