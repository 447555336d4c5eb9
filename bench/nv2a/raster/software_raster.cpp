// A scene of 20,000 triangles, drawn without a graphics card. On 8 processors it must take less than 16 ms, so that
// titles keep their pace.
#include "nv2a/raster/software_raster.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <string>
#include <thread>

#include "nv2a/texture_formats.h"
#include "nv2a/texture_stages.h"

namespace nv2a {
namespace {

constexpr u32 width = 640, height = 480;

/// No title runs beside this, for which processors would be kept free.
[[maybe_unused]] const int uses_all_processors =
    setenv("RECOMP_RASTER_THREADS", std::to_string(std::thread::hardware_concurrency()).c_str(), false);

/// Layers of hills, one behind the other, each a grid of triangles with a filtered texture.
struct Scene {
    static constexpr u32 layers = 4, columns = 50, rows = 50;
    static_assert(layers * columns * rows * 2 == 20000);

    std::vector<u8> colour = std::vector<u8>(width * height * 4), depth = colour, texels;
    std::array<std::vector<ShadedVertex>, layers> vertices;
    std::vector<u32> indices;
    DrawSettings settings;

    explicit Scene(u32 format) : texels(256 * 256 * 4, 0x5A) {
        settings.target = {{.bytes = colour, .pitch = width * 4, .pixel_bytes = 4},
                           {.bytes = depth, .pitch = width * 4, .pixel_bytes = 4},
                           {0, 0, width, height}};
        settings.state.depth_test = settings.state.depth_write = true;
        settings.state.depth_compare = Compare::less_equal;
        settings.textures[0] = {.texels = texels, .image = {.format = format, .width = 256, .height = 256}};
        TextureStages stages;
        stages.stages[0] = {TextureOperation::modulate, argument_texture, argument_diffuse,
                            TextureOperation::modulate, argument_texture, argument_diffuse};
        settings.has_combiners = true;
        settings.combiners = combiner_settings_from_texture_stages(stages);

        for (u32 layer = 0; layer < layers; ++layer) {
            for (u32 i = 0; i < (columns + 1) * (rows + 1); ++i) {
                const f32 x = static_cast<f32>(i % (columns + 1)) / columns,
                          y = static_cast<f32>(i / (columns + 1)) / rows;
                const f32 distance = 2 + static_cast<f32>(layer) + y;
                vertices[layer].push_back({.position = {x * width, y * height, distance * 1e6f, distance},
                                           .diffuse = {x, y, 1, 0.5f},
                                           .texcoords = {{{x * 8, y * 8, 0, 1}}}});
            }
        }
        for (u32 row = 0; row < rows; ++row) {
            for (u32 column = 0; column < columns; ++column) {
                const u32 a = row * (columns + 1) + column, b = a + columns + 1;
                indices.insert(indices.end(), {a, a + 1, b, a + 1, b + 1, b});
            }
        }
    }
};

/// Back to front, so that every triangle is seen when it is drawn; in as many draws as the argument says.
void draw_scene(benchmark::State& state) {
    Scene scene(static_cast<u32>(state.range(0)));
    const u32 rows_of_draw = Scene::rows * Scene::layers / static_cast<u32>(state.range(1));
    const std::span indices = std::span(scene.indices).first(rows_of_draw * Scene::columns * 6);
    for (auto _ : state) {
        raster_clear(scene.settings.target, {.colour = 0, .depth = 0xFFFFFF, .stencil = 0});
        for (u32 layer = Scene::layers; layer-- > 0;) {
            for (u32 row = 0; row < Scene::rows; row += rows_of_draw) {
                const std::span vertices = std::span(scene.vertices[layer]).subspan(row * (Scene::columns + 1));
                raster_draw(scene.settings, vertices.first((rows_of_draw + 1) * (Scene::columns + 1)), indices);
            }
        }
        raster_finish();
        benchmark::DoNotOptimize(scene.colour.data());
    }
}
BENCHMARK(draw_scene)
    ->Args({format_a8r8g8b8, 4})
    ->Args({format_a8r8g8b8, 200})
    ->Args({format_r5g6b5, 200})
    ->Args({format_dxt1, 200})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
}  // namespace nv2a
