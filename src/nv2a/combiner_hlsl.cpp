// Each combiner stage becomes a few lines of HLSL. The text is kept short, as shaders are compiled while the game runs.
#include "nv2a/combiner_hlsl.h"

#include "nv2a/combiner_evaluation.h"
#include "nv2a/hlsl_text.h"

namespace nv2a {
namespace {

// Turns settings of the register combiners into the text of an HLSL pixel shader, and fills the
// constants that this shader reads. The text follows the path of a pixel: texels, fog, the general
// stages in their order, the final stage, the alpha test. These parts share variables of one main
// function, so each piece relies on names that an earlier one has declared. The settings are meant
// to pass through pixel_shader_settings first, which drops what cannot change the picture.
bool samples_texture(const PixelShaderSettings& settings, u32 stage);
std::string texture_declaration(const PixelShaderSettings& settings, u32 stage);
std::string texel(const PixelShaderSettings& settings, u32 stage);
const char* fog_factor(FogMode mode);
std::string general_stage(const CombinerProgram& program, u32 index);
std::string final_stage(u32 abcd, u32 efg);
std::string alpha_test(Compare compare);

}  // namespace

std::string combiner_hlsl(const PixelShaderSettings& settings) {
    const CombinerProgram& program = settings.program;
    std::string text = join(pixel_constants_hlsl, varyings_hlsl, "\n");
    for (u32 i = 0; i < texture_stages; ++i) {
        text += texture_declaration(settings, i);
    }

    text += R"(
float3 projected(float4 place) {
    return place.xyz / (place.w != 0.0 ? place.w : 1.0);
}

float4 main(Varyings input) : SV_Target {
)";
    // Stages go in rising order, because the offset mode reads the texel of the stage before,
    // which must be declared by then.
    for (u32 i = 0; i < texture_stages; ++i) {
        text += texel(settings, i);
    }
    text += join("    float4 fog = float4(fog_colour.rgb, ", fog_factor(settings.fog), ");\n");
    text += "    float4 v0 = input.diffuse, v1 = input.specular;\n";
    // Each general stage sets c0 and c1 anew. The others start at 0, so that a program may read a
    // register before it writes it.
    text += "    float4 c0 = 0.0, c1 = 0.0, r1 = 0.0, sum = 0.0, product = 0.0;\n";
    // The alpha of r0 starts as that of texel 0. With mode none the text says 1 outright, which is
    // what texel gives t0.a in that case.
    text += texture_mode(program, 0) == TextureMode::none ? "    float4 r0 = float4(0.0, 0.0, 0.0, 1.0);\n"
                                                          : "    float4 r0 = float4(0.0, 0.0, 0.0, t0.a);\n";
    for (u32 i = 0; i < combiner_control(program.control).stages; ++i) {
        text += general_stage(program, i);
    }

    // With both words 0 there is no final stage, and r0 as the last general stage left it is the
    // result.
    const bool has_final_stage = program.final_abcd || program.final_efg;
    text += has_final_stage ? final_stage(program.final_abcd, program.final_efg) : "    float4 result = r0;\n";
    // General stages give values from -1 to 1 and the final sum can pass 1, so the colour is
    // limited before the alpha test looks at it.
    text += "    result = saturate(result);\n";
    text += alpha_test(settings.alpha_compare);
    text += "    return result;\n}\n";
    return text;
}

PixelShaderSettings pixel_shader_settings(PixelShaderSettings settings) {
    for (u32 i = 0; i < texture_stages; ++i) {
        // The declaration and the texel both go by samples_texture, so clearing the kind here
        // leaves the text as it was.
        if (!samples_texture(settings, i)) {
            settings.textures[i] = TextureKind::none;
        }
    }
    // An unread fog would still put its formula into the text, and settings that differ only in it
    // would count as two shaders.
    if (!combiner_reads(settings.program, register_fog)) {
        settings.fog = FogMode::none;
    }
    return settings;
}

// Sets the constants of all stages, whether they run or not, and leaves the other fields of
// `constants` alone.
void pixel_constants_set(const CombinerConstants& colours, PixelConstants& constants) {
    for (u32 i = 0; i < combiner_stages; ++i) {
        constants.constant0[i] = rc_unpack(colours.constant0[i]);
        constants.constant1[i] = rc_unpack(colours.constant1[i]);
    }
    // final_stage loads these into c0 and c1 in this order.
    constants.final_constants = {rc_unpack(colours.final_constant0), rc_unpack(colours.final_constant1)};
}

namespace {

// ---- Textures and fog ----

bool samples_texture(const PixelShaderSettings& settings, u32 stage) {
    // Only these modes look a texture up, and they also need one to be bound. The declarations and
    // the sampling both ask here, so a shader never samples what it has not declared.
    switch (texture_mode(settings.program, stage)) {
        case TextureMode::projected:
        case TextureMode::projected_3d:
        case TextureMode::cube:
        case TextureMode::offset:
            return settings.textures[stage] != TextureKind::none;
        default:
            return false;
    }
}

std::string texture_declaration(const PixelShaderSettings& settings, u32 stage) {
    if (!samples_texture(settings, stage)) {
        return {};
    }
    // In the order of TextureKind. The blank entry for none is not reached, as samples_texture has
    // turned it away.
    constexpr const char* types[] = {"", "Texture2D", "TextureCube", "Texture3D"};
    const char* const type = types[static_cast<size_t>(settings.textures[stage])];
    return numbered(join(type, " texture# : register(t#);\nSamplerState sampler# : register(s#);\n"), stage);
}

/// Moves the coordinates by the texel before, which holds two signed bytes in blue and green.
std::string texel_offset(u32 stage) {
    // A channel times 255 / 127 is its byte divided by 127. Bytes from 128 up stand for negative
    // numbers, so 256 / 127 is taken off: 127 gives 1, 255 gives -1 / 127. Blue and green then
    // pass through a 2 x 2 matrix. The stage must be above 0, and the number of the texel before
    // is put in first, as texel later fills each remaining # with the stage's own.
    return join("    float2 shift# = ", numbered("t#", stage - 1),
                ".bg * (255.0 / 127.0);\n"
                "    shift# -= shift# > 127.5 / 127.0 ? 256.0 / 127.0 : 0.0;\n"
                "    place#.xy += shift#.x * texture_offset[#].xy + shift#.y * texture_offset[#].zw;\n");
}

/// Discards pixels with a coordinate that is negative, or with its bit set one that is not.
std::string clip_planes(u32 bits) {
    // Bits 0 to 3 belong to x, y, z and w. With bits 0101, x and z discard at 0 and above, y and w
    // below 0.
    const auto compared = [bits](u32 index) { return bits >> index & 1 ? " >= 0.0" : " < 0.0"; };
    return join("    if (input.texcoord#.x", compared(0), " || input.texcoord#.y", compared(1), " || input.texcoord#.z",
                compared(2), " || input.texcoord#.w", compared(3), ")\n        discard;\n");
}

// Every branch declares t#, since later stages may read it whatever the mode. The first branch
// takes all stages that sample, so the later ones need not ask for a texture again.
std::string texel(const PixelShaderSettings& settings, u32 stage) {
    const TextureMode mode = texture_mode(settings.program, stage);
    std::string text;
    if (samples_texture(settings, stage)) {
        // A cube is looked up by direction, where dividing by w has no use; other coordinates are
        // divided by it.
        text = mode == TextureMode::cube ? "    float3 place# = input.texcoord#.xyz;\n"
                                         : "    float3 place# = projected(input.texcoord#);\n";
        // Stage 0 has no texel before it, so there the offset mode samples at the plain
        // coordinates.
        if (mode == TextureMode::offset && stage > 0) {
            text += texel_offset(stage);
        }
        text += settings.textures[stage] == TextureKind::flat
                    ? "    float4 t# = texture#.Sample(sampler#, place#.xy * texture_scale[#].xy);\n"
                    : "    float4 t# = texture#.Sample(sampler#, place#);\n";
    } else if (mode == TextureMode::none) {
        text = "    float4 t# = float4(0.0, 0.0, 0.0, 1.0);\n";
    } else if (mode == TextureMode::coordinates) {
        text = "    float4 t# = saturate(input.texcoord#);\n";
    } else if (mode == TextureMode::clip) {
        // Each stage has four bits of the word: stage 2 takes bits 8 to 11. clip_planes ignores
        // those above.
        text = join(clip_planes(settings.program.clip_plane_mode >> 4 * stage), "    float4 t# = 0.0;\n");
    } else if (mode <= TextureMode::offset) {
        text = "    float4 t# = 1.0;\n";  // no texture is bound
    } else {
        text = "    float4 t# = 0.0;\n";
    }
    return numbered(text, stage);
}

const char* fog_factor(FogMode mode) {
    switch (mode) {
        case FogMode::none:
            return "1.0";
        case FogMode::exponential:
            return "saturate(exp(-fog_range.z * input.fog))";
        case FogMode::exponential_squared:
            return "saturate(exp(-fog_range.z * fog_range.z * input.fog * input.fog))";
        case FogMode::linear:
            // With a range from 10 to 110, a coordinate of 60 gives 50 / 100 = 0.5. The lower
            // limit of the divisor prevents a division by 0 when start and end are equal.
            return "saturate((fog_range.y - input.fog) / max(fog_range.y - fog_range.x, 0.000001))";
        case FogMode::given:
            return "saturate(input.fog)";
    }
    return "1.0";
}

// ---- Combiner stages ----

enum class Part : u8 { colour, alpha };

// Indexed by the register number in the combiner words. Names are looked up only after
// register_is_writable has let the number pass.
constexpr const char* register_names[] = {"",   "c0", "c1", "fog", "v0", "v1", "",    "",
                                          "t0", "t1", "t2", "t3",  "r0", "r1", "sum", "product"};

std::string input_text(u32 word, u32 index, Part part) {
    const CombinerInput input = combiner_input(word, index);
    const auto mapping = static_cast<size_t>(input.mapping);
    if (!register_is_writable(input.source)) {  // it holds 0
        // What each mapping makes of 0. This row and the two below share the order of InputMapping
        // and must change together.
        constexpr const char* mapped[] = {"0.0", "1.0", "-1.0", "1.0", "-0.5", "0.5", "0.0", "0.0"};
        return mapped[mapping];
    }
    // The text before and after the register: mapping 2 of r0 gives (2.0 * max(r0.rgb, 0.0) -
    // 1.0).
    constexpr const char* before[] = {
        "max(", "(1.0 - saturate(", "(2.0 * max(", "(1.0 - 2.0 * max(", "(max(", "(0.5 - max(", "", "(-"};
    constexpr const char* after[] = {", 0.0)", "))", ", 0.0) - 1.0)", ", 0.0))", ", 0.0) - 0.5)", ", 0.0))", "", ")"};
    // The colour part reads either the colour or the alpha three times over; the alpha part reads
    // alpha or blue.
    const char* const channels = part == Part::colour ? (input.alpha ? ".aaa" : ".rgb") : (input.alpha ? ".a" : ".b");
    return join(before[mapping], register_names[input.source], channels, after[mapping]);
}

/// Inputs `first` and `first` + 1 of a word multiplied.
std::string product_text(u32 word, u32 first, Part part, bool is_dot = false) {
    const std::string a = input_text(word, first, part), b = input_text(word, first + 1, part);
    // The comparison is by text, so it finds exactly the constants that input_text writes.
    if (a == "0.0" || b == "0.0") {
        return "0.0";
    }
    // A factor of 1 must stay in a dot product, which still adds up the other side's channels. The
    // cast widens such a single number to three.
    if (is_dot) {
        return join("dot((float3)", a, ", (float3)", b, ")");
    }
    return a == "1.0" ? b : b == "1.0" ? a : join(a, " * ", b);
}

std::string output_text(std::string_view value, OutputMapping mapping) {
    const bool is_lowered = mapping == OutputMapping::minus_half || mapping == OutputMapping::minus_half_times_2;
    const bool is_doubled = mapping == OutputMapping::times_2 || mapping == OutputMapping::minus_half_times_2;
    const char* const scale = is_doubled                          ? " * 2.0"
                              : mapping == OutputMapping::times_4 ? " * 4.0"
                              : mapping == OutputMapping::half    ? " * 0.5"
                                                                  : "";
    // The half comes off before scaling: 0.75 becomes 0.25, then 0.5 when doubled. The limits
    // apply last, so 0.5 times 4 ends as 1.
    return join("clamp((", value, is_lowered ? " - 0.5)" : ")", scale, ", -1.0, 1.0)");
}

/// One part of a stage in two steps, as stages read everything before they write anything.
struct StageText {
    std::string products, results;
};

StageText stage_text(u32 inputs, u32 outputs, Part part) {
    const CombinerOutput output = combiner_output(outputs);
    const bool is_colour = part == Part::colour;
    const char* const channels = is_colour ? ".rgb" : ".a";
    // Both parts stand in one block of the shader, so their variables need different names.
    const std::string ab = is_colour ? "ab" : "ab_alpha", cd = is_colour ? "cd" : "cd_alpha";

    StageText text;
    text.products = join(is_colour ? "        float3 " : "        float ", ab, " = ",
                         product_text(inputs, 0, part, is_colour && output.ab_dot), ", ", cd, " = ",
                         product_text(inputs, 2, part, is_colour && output.cd_dot), ";\n");
    const auto write = [&](u32 target, std::string_view value, bool blue_to_alpha) {
        if (!register_is_writable(target)) {
            return;
        }
        const char* const name = register_names[target];
        text.results += join("        ", name, channels, " = ", output_text(value, output.mapping), ";\n");
        // Copies blue after mapping and limiting. The alpha part's results come later in the text,
        // so they win if they write the same register.
        if (is_colour && blue_to_alpha) {
            text.results += join("        ", name, ".a = ", name, ".b;\n");
        }
    };
    // If outputs share a target, the later write stands: sum over cd over ab.
    write(output.ab, ab, output.ab_blue_to_alpha);
    write(output.cd, cd, output.cd_blue_to_alpha);
    write(output.sum, output.mux ? join("(mux ? ", cd, " : ", ab, ")") : join(ab, " + ", cd), false);
    return text;
}

std::string general_stage(const CombinerProgram& program, u32 index) {
    const CombinerControl control = combiner_control(program.control);
    const CombinerStage& stage = program.stages[index];
    const StageText colour = stage_text(stage.colour_inputs, stage.colour_outputs, Part::colour);
    const StageText alpha = stage_text(stage.alpha_inputs, stage.alpha_outputs, Part::alpha);
    // Both parts' products and the chooser come before any result, so they see r0 as the stage
    // found it. By the lowest bit, an alpha of 0.5 becomes 127, which is odd and chooses cd.
    // Without constants of their own, stages share entry 0.
    return join("    {\n", numbered("        c0 = constant0[#];\n", control.own_constants0 ? index : 0),
                numbered("        c1 = constant1[#];\n", control.own_constants1 ? index : 0),
                control.mux_by_high_bit ? "        bool mux = r0.a >= 0.5;\n"
                                        : "        bool mux = (int(r0.a * 255.0) & 1) != 0;\n",
                colour.products, alpha.products, colour.results, alpha.results, "    }\n");
}

std::string final_stage(u32 abcd, u32 efg) {
    const auto input = [abcd](u32 index) { return input_text(abcd, index, Part::colour); };
    // The order matters: inputs may read c0 and c1, the product may read the sum, and a to d may
    // read both. A value of 0.25 in a takes a quarter of b and three quarters of c, then adds d.
    return join("    c0 = final_constants[0];\n    c1 = final_constants[1];\n    sum.a = 0.0;\n    sum.rgb = ",
                efg & final_inverts_specular ? "1.0 - v1.rgb" : "v1.rgb",
                efg & final_inverts_r0 ? " + 1.0 - r0.rgb" : " + r0.rgb",
                efg & final_limits_sum ? ";\n    sum.rgb = saturate(sum.rgb);\n" : ";\n",
                "    product.rgb = ", product_text(efg, 0, Part::colour),
                ";\n    product.a = 0.0;\n    float3 a = ", input(0), ", b = ", input(1), ", c = ", input(2),
                ", d = ", input(3), ";\n    float4 result = float4(a * b + (1.0 - a) * c + d, ",
                input_text(efg, 2, Part::alpha), ");\n");
}

/// Compares the alpha as a byte, like the chip.
std::string alpha_test(Compare compare) {
    if (compare == Compare::always) {
        return {};
    }
    if (compare == Compare::never) {
        return "    discard;\n";
    }
    // Indexed by Compare; never and always have returned above.
    constexpr const char* operators[] = {"", " < ", " == ", " <= ", " > ", " != ", " >= "};
    // The reference must be on the scale of 0 to 255. An alpha of 0.5 rounds to 128, so it passes
    // >= against 128 and fails > against it.
    return join("    if (!(floor(result.a * 255.0 + 0.5)", operators[static_cast<size_t>(compare)],
                "alpha_reference.x))\n        discard;\n");
}

}  // namespace

}  // namespace nv2a
