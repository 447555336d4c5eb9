// Writes texture stages as A x B + C x D of a combiner stage each.
#include "nv2a/texture_stages.h"

namespace nv2a {
namespace {

/// One byte of an input word.
constexpr u32 input(u32 source, bool alpha, InputMapping mapping = InputMapping::positive) {
    // The source must stay below 16, since bit 4 picks alpha and the mapping starts at bit 5.
    return source | (alpha ? 16 : 0) | static_cast<u32>(mapping) << 5;
}
// All three read the zero register: as it is it gives 0, inverted 1 - 0 = 1, and expanded 2 x 0 -
// 1 = -1.
constexpr u32 zero = input(register_zero, false);
constexpr u32 one = input(register_zero, false, InputMapping::inverted);
constexpr u32 minus_one = input(register_zero, false, InputMapping::expanded);

constexpr TextureStage only_diffuse{.colour_operation = TextureOperation::select_argument1,
                                    .colour_argument1 = argument_diffuse};
constexpr TextureStage add_specular{.colour_operation = TextureOperation::add,
                                    .colour_argument1 = argument_current,
                                    .colour_argument2 = argument_specular};

CombinerStage combiner_stage(const TextureStage& stage, u32 index);
u32 final_abcd(bool fog);

}  // namespace

CombinerSettings combiner_settings_from_texture_stages(const TextureStages& stages) {
    CombinerSettings settings{};
    CombinerProgram& program = settings.program;
    settings.constants.constant0.fill(stages.factor);

    u32 count = 0;
    // The first stage with a disabled colour operation ends the chain, even if later ones are set.
    // The bound is tested first, so no index past the array is read.
    for (; count < texture_stages && stages.stages[count].colour_operation > TextureOperation::disable; ++count) {
        program.stages[count] = combiner_stage(stages.stages[count], count);
        // A mode is set only if the finished stage reads its own texture; otherwise its five bits
        // stay 0. Texture 2 has its mode at bits 10 to 14.
        if (combiner_reads(program.stages[count], register_texture0 + count)) {
            const TextureMode mode = stages.cubes >> count & 1 ? TextureMode::cube : TextureMode::projected;
            program.texture_modes |= static_cast<u32>(mode) << 5 * count;
        }
    }
    // The final combiner reads r0, which nothing would have written without a stage, so one is
    // made that copies the diffuse colour and alpha there.
    if (count == 0) {
        program.stages[count++] = combiner_stage(only_diffuse, 0);
    }
    // At least one stage exists by now, so the current argument means r0. When all texture stages
    // are in use this one takes index texture_stages, so the program needs room for it.
    if (stages.specular) {
        program.stages[count] = combiner_stage(add_specular, count);
        ++count;
    }

    program.control = count;
    program.final_abcd = final_abcd(stages.fog);
    program.final_efg = input(register_r0, true) << 8;
    return settings;
}

CombinerSettings combiner_settings_plain(bool has_texture) {
    TextureStages stages;
    if (has_texture) {
        // Stage 1 keeps its default, disabled, so the chain ends after this stage.
        stages.stages[0] = {TextureOperation::modulate, argument_texture, argument_diffuse,
                            TextureOperation::modulate, argument_texture, argument_diffuse};
    }
    return combiner_settings_from_texture_stages(stages);
}

namespace {

/// The words for colour or for alpha.
struct Words {
    u32 inputs = 0, outputs = 0;
};
Words words_of(TextureOperation operation, u32 argument1, u32 argument2, u32 stage, bool for_alpha);

CombinerStage combiner_stage(const TextureStage& stage, u32 index) {
    const Words colour = words_of(stage.colour_operation, stage.colour_argument1, stage.colour_argument2, index, false);
    Words alpha;
    if (stage.alpha_operation > TextureOperation::disable) {
        alpha = words_of(stage.alpha_operation, stage.alpha_argument1, stage.alpha_argument2, index, true);
    } else if (index == 0) {
        // Nothing has written r0 before stage 0, so its alpha must be set here. In later stages
        // the alpha words stay 0 and the earlier alpha is kept.
        alpha = words_of(TextureOperation::select_argument1, argument_diffuse, 0, index, true);
    }
    return {colour.inputs, alpha.inputs, colour.outputs, alpha.outputs};
}

u32 source_of(u32 argument, u32 stage) {
    switch (argument & 15) {
        case argument_diffuse:
            return register_diffuse;
        case argument_texture:
            return register_texture0 + stage;
        case argument_factor:
            return register_constant0;
        case argument_specular:
            return register_specular;
        default:
            // Stands for argument_current and for numbers without a case. Stage 0 has no result
            // before it, hence the diffuse colour.
            return stage == 0 ? register_diffuse : register_r0;
    }
}

Words words_of(TextureOperation operation, u32 argument1, u32 argument2, u32 stage, bool for_alpha) {
    using enum InputMapping;
    // The caller names the mapping for the plain and for the complemented argument. For example,
    // argument 0x12 in stage 1 reads register_texture0 + 1 with the complement mapping, which for
    // a positive input is 1 - x.
    const auto read = [&](u32 argument, InputMapping mapping, InputMapping complement) {
        return input(source_of(argument, stage), for_alpha || argument & argument_alpha,
                     argument & argument_complement ? complement : mapping);
    };
    const u32 a = read(argument1, positive, inverted), b = read(argument2, positive, inverted);
    // Packs A x B + C x D with A in the highest byte. The sum goes to r0, where the next stage
    // finds it as its current argument.
    const auto sum = [](u32 first, u32 second, u32 third, u32 fourth, OutputMapping mapping = OutputMapping::none) {
        const u32 inputs = first << 24 | second << 16 | third << 8 | fourth;
        const u32 outputs = register_r0 << 8 | static_cast<u32>(mapping) << 15;
        return Words{inputs, outputs};
    };
    const auto blend = [&](u32 weight) {
        const u32 source = source_of(weight, stage);
        // With a = 0.8, b = 0.4 and a weight of 0.25 this gives 0.2 + 0.3 = 0.5.
        return sum(a, input(source, true), b, input(source, true, inverted));
    };
    constexpr u32 is_dot_product = 1 << 13;

    switch (operation) {
        case TextureOperation::select_argument1:
            return sum(a, one, zero, zero);
        case TextureOperation::select_argument2:
            return sum(b, one, zero, zero);
        case TextureOperation::modulate_2x:
            return sum(a, b, zero, zero, OutputMapping::times_2);
        case TextureOperation::modulate_4x:
            return sum(a, b, zero, zero, OutputMapping::times_4);
        case TextureOperation::add:
            return sum(a, one, b, one);
        case TextureOperation::add_signed:
            return sum(a, one, b, one, OutputMapping::minus_half);
        case TextureOperation::add_signed_2x:
            return sum(a, one, b, one, OutputMapping::minus_half_times_2);
        case TextureOperation::subtract:
            return sum(a, one, b, minus_one);
        case TextureOperation::add_smooth:
            // a + (1 - a) x b: 0.5 and 0.5 give 0.75. The two mappings are swapped to get 1 - a,
            // so a complemented argument is read plainly here.
            return sum(a, one, read(argument1, inverted, positive), b);
        case TextureOperation::blend_diffuse_alpha:
            return blend(argument_diffuse);
        case TextureOperation::blend_texture_alpha:
            return blend(argument_texture);
        case TextureOperation::blend_factor_alpha:
            return blend(argument_factor);
        case TextureOperation::blend_current_alpha:
            return blend(argument_current);
        case TextureOperation::dot_product: {
            Words words = sum(read(argument1, expanded, expanded_negated), read(argument2, expanded, expanded_negated),
                              zero, zero);
            // Only the colour word gets the flag; for alpha the result is the plain product of the
            // two expanded values.
            words.outputs |= for_alpha ? 0 : is_dot_product;
            return words;
        }
        default:
            return sum(a, b, zero, zero);
    }
}

/// Fog x result + (1 - fog) x fog's colour.
u32 final_abcd(bool fog) {
    const u32 result = input(register_r0, false);
    if (!fog) {
        // With A at 1 the share of C, 1 - A, is 0, so the result passes unchanged.
        return one << 24 | result << 16;
    }
    return input(register_fog, true) << 24 | result << 16 | input(register_fog, false) << 8;
}

}  // namespace

}  // namespace nv2a
