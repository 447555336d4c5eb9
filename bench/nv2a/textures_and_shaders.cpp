// Work that can make a level start late or a frame stutter: decoding textures and compiling shaders.
#include <benchmark/benchmark.h>

#include "nv2a/combiner_hlsl.h"
#include "nv2a/fixed_function_hlsl.h"
#include "nv2a/texel_decoding.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"
#include "nv2a/texture_stages.h"
#include "platform/graphics/graphics.h"

namespace nv2a {
namespace {

/// A texture of 512 x 512 texels of the format given as the argument.
void decode_texture(benchmark::State& state) {
    const std::vector<u32> palette(256);
    const TextureLevel level{
        .format = static_cast<u32>(state.range(0)), .width = 512, .height = 512, .palette = palette.data()};
    const u64 pitch = texels_decoded_pitch(level.format, level.width);
    const std::vector<u8> texels(texture_level_size(level.format, level.width, level.height), 1);
    std::vector<u8> rows(pitch * texture_row_count(level.format, level.height));
    for (auto _ : state) {
        texels_decode(level, texels, rows.data(), pitch);
        benchmark::DoNotOptimize(rows.data());
    }
    state.SetBytesProcessed(static_cast<s64>(state.iterations() * (texels.size() + rows.size())));
}
BENCHMARK(decode_texture)->Arg(format_a8r8g8b8)->Arg(format_r5g6b5)->Arg(format_p8)->Arg(format_dxt1)->Arg(format_yuy2);

/// Two textures, light and fog, as most of the title's models have.
void compile_shaders(benchmark::State& state) {
    FixedFunctionSettings vertex;
    vertex.lighting = true;
    vertex.fog = FogDistance::depth;
    vertex = fixed_function_settings(vertex, vertex_format(0x252));
    TextureStages stages;
    stages.fog = true;
    for (TextureStage& stage : std::span(stages.stages).first(2)) {
        stage = {TextureOperation::modulate, argument_texture, argument_current,
                 TextureOperation::modulate, argument_texture, argument_current};
    }
    PixelShaderSettings pixel{.program = combiner_settings_from_texture_stages(stages).program,
                              .textures = {TextureKind::flat, TextureKind::flat},
                              .fog = FogMode::linear};
    for (auto _ : state) {
        benchmark::DoNotOptimize(graphics::shader_compile(graphics::Stage::vertex, fixed_function_hlsl(vertex)));
        benchmark::DoNotOptimize(graphics::shader_compile(graphics::Stage::pixel, combiner_hlsl(pixel)));
    }
}
BENCHMARK(compile_shaders)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace nv2a
