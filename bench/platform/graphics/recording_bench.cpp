// What it costs to record a frame of 3,000 draws with 300 changes of state: through the graphics device, and with the
// same Vulkan calls written by hand.
#include <benchmark/benchmark.h>

#include <cstring>

#include "platform/graphics/vulkan.h"

using namespace graphics;

namespace {

// Records the same frame in two ways and times only the recording: ThroughTheDevice calls the
// graphics functions for each change of state and each draw, ByHand opens the pass with them and
// then calls Vulkan itself. Both build their own Scene, alternate between its two pipelines and
// pictures every ten draws, and stop the clock while the frame is submitted and waited for. A
// change to the work of one must be made in the other too, or the two times can no longer be
// compared.
constexpr u32 draws = 3000, draws_per_state = 10;
constexpr u32 size = 64;  // pixels, both ways

// One source holds both stages, and Scene picks them by the entry names "corner" and "pixel". The
// registers b0, t0 and s0 match slot 0, which the benchmarks fill.
constexpr char shaders[] = R"(
cbuffer Object : register(b0) { float4x4 placement; };
Texture2D picture : register(t0);
SamplerState smooth : register(s0);
struct Corner { float4 position : SV_Position; float2 place : TEXCOORD0; };
Corner corner(float3 position : POSITION, float2 place : TEXCOORD0) {
    Corner corner;
    corner.position = mul(float4(position, 1), placement);
    corner.place = place;
    return corner;
}
float4 pixel(Corner corner) : SV_Target { return picture.Sample(smooth, corner.place); }
)";

// Position takes bytes 0 to 11 and place starts at byte 12, as the vertex elements in Scene say;
// the stride is 20 bytes.
struct Vertex {
    f32 position[3], place[2];
};
using Placement = std::array<f32, 16>;

/// All that a frame draws with.
struct Scene {
    // Members are made in the order of their declaration and destroyed in reverse, so the device
    // must stay first: the others are created from it and have to go before it.
    Owned<Device> device = device_create();
    Owned<Commands> commands = commands_create(*device);
    Owned<Texture> target = texture_create(*device, {.width = size, .height = size, .target = true});
    Owned<Texture> depth = texture_create(*device, {.format = Format::depth24_stencil8, .width = size, .height = size});
    Owned<Texture> pictures[2];
    Owned<Pipeline> pipelines[2];
    Owned<Buffer> vertices = buffer_create(*device, 3 * sizeof(Vertex));
    // Three 16-bit indices need 6 of these 8 bytes.
    Owned<Buffer> indices = buffer_create(*device, 8);
    Placement placement = {};

    Scene() {
        auto shader = [&](Stage stage, const char* entry) {
            return shader_create(*device, stage, shader_compile(stage, shaders, entry));
        };
        auto vertex = shader(Stage::vertex, "corner"), pixel = shader(Stage::pixel, "pixel");
        const VertexElement elements[] = {{Semantic::position, VertexFormat::float3, 0, 0},
                                          {Semantic::texcoord, VertexFormat::float2, 0, 12}};
        for (u32 i = 0; i < 2; i++) {
            pictures[i] = texture_create(*device, {.width = 4, .height = 4});
            pipelines[i] = pipeline_create(*device, {.vertex = vertex.get(),
                                                     .pixel = pixel.get(),
                                                     .elements = elements,
                                                     .blend = {.on = i == 1},
                                                     .depth = Format::depth24_stencil8});
        }
        // Done here, so that this submission falls outside the timed loops.
        submit(*commands);
    }
};

// Depth writes are on for even states and off for odd ones, so that each change of state really
// alters this setting. Both benchmarks take it from here.
DepthStencil depth_state(u32 state) {
    return {.depth_test = true, .depth_write = state % 2 == 0};
}

void ThroughTheDevice(benchmark::State& benchmark_state) {
    Scene scene;
    Commands& commands = *scene.commands;
    for (auto _ : benchmark_state) {
        set_targets(commands, {scene.target.get()}, {scene.depth.get()});
        clear(commands, {.colour = {{0, 0, 0, 1}}, .depth = 1});
        for (u32 i = 0; i < draws; i++) {
            // Draws 0, 10, 20 and so on start a new state: draw 2990 starts state 299, the last of
            // 300.
            if (i % draws_per_state == 0) {
                u32 state = i / draws_per_state;
                set_pipeline(commands, *scene.pipelines[state % 2]);
                set_texture(commands, 0, scene.pictures[state % 2].get());
                set_sampler(commands, 0, {.magnify = Filter(state % 2)});
                set_depth_stencil(commands, depth_state(state));
                set_vertices(commands, 0, scene.vertices.get(), 0, sizeof(Vertex));
                set_indices(commands, scene.indices.get(), 0);
            }
            // Set for each draw although the placement stays the same, as a game would do for
            // 3,000 separate objects.
            set_constants(commands, Stage::vertex, 0, scene.placement);
            draw_indexed(commands, 3);
        }
        // Submitting and waiting are not recording, so they are left out of the time. The wait
        // also ends the frame's work before the next round records with the same commands.
        benchmark_state.PauseTiming();
        fence_wait(*scene.device, submit(commands));
        benchmark_state.ResumeTiming();
    }
    benchmark_state.SetItemsProcessed(benchmark_state.iterations() * draws);
}
BENCHMARK(ThroughTheDevice)->Unit(benchmark::kMicrosecond)->Iterations(100);

void ByHand(benchmark::State& benchmark_state) {
    Scene scene;
    Device& device = *scene.device;
    // The scene's own command buffer and constants memory serve both, so that only the recording differs.
    Commands& commands = *scene.commands;
    // Found once, ahead of the loop, and indexed by state % 2, so that the search is no part of
    // the recording.
    VkSampler samplers[] = {sampler_find(device, {.magnify = Filter::point}), sampler_find(device, {})};
    for (auto _ : benchmark_state) {
        // One piece of 768,000 bytes for the whole frame; draw i owns the 256 bytes from i * 256.
        Slice constants = scratch(commands, draws * 256);
        set_targets(commands, {scene.target.get()}, {scene.depth.get()});
        clear(commands, {.colour = {{0, 0, 0, 1}}, .depth = 1});
        set_pipeline(commands, *scene.pipelines[0]);
        set_vertices(commands, 0, scene.vertices.get(), 0, sizeof(Vertex));
        draw(commands, 0);  // begins the pass, sets viewport and the like

        VkCommandBuffer list = commands.main;
        for (u32 i = 0; i < draws; i++) {
            if (i % draws_per_state == 0) {
                u32 state = i / draws_per_state;
                vkCmdBindPipeline(list, VK_PIPELINE_BIND_POINT_GRAPHICS, scene.pipelines[state % 2]->handle);
                Texture& picture = *scene.pictures[state % 2];
                // A sampled image uses only the view and layout, a sampler only the sampler
                // handle, so the other fields stay empty.
                VkDescriptorImageInfo images[] = {{{}, picture.view, picture.home}, {samplers[state % 2], {}, {}}};
                // Two descriptors for set 0: the picture at binding 0 and the sampler at binding
                // texture_slots, behind the bindings of the textures. The destination set stays
                // empty because pushed descriptors ignore it.
                VkWriteDescriptorSet writes[] = {{VK_STRUCTURE_TYPE_WRITE_DESCRIPTOR_SET,
                                                  nullptr,
                                                  {},
                                                  0,
                                                  0,
                                                  1,
                                                  VK_DESCRIPTOR_TYPE_SAMPLED_IMAGE,
                                                  &images[0],
                                                  {},
                                                  {}},
                                                 {VK_STRUCTURE_TYPE_WRITE_DESCRIPTOR_SET,
                                                  nullptr,
                                                  {},
                                                  texture_slots,
                                                  0,
                                                  1,
                                                  VK_DESCRIPTOR_TYPE_SAMPLER,
                                                  &images[1],
                                                  {},
                                                  {}}};
                device.vkCmdPushDescriptorSetKHR(list, VK_PIPELINE_BIND_POINT_GRAPHICS, device.layout, 0, 2, writes);
                vkCmdSetDepthWriteEnable(list, depth_state(state).depth_write);
                // The stride is given with the buffer here, not by the pipeline; the null sizes
                // let the binding reach to the end of the buffer.
                VkDeviceSize offset = 0, stride = sizeof(Vertex);
                vkCmdBindVertexBuffers2(list, 0, 1, &scene.vertices->handle, &offset, nullptr, &stride);
                vkCmdBindIndexBuffer(list, scene.indices->handle, 0, VK_INDEX_TYPE_UINT16);
            }
            // The placement fills 64 of the 256 bytes. The wide step keeps offsets aligned, as
            // Vulkan devices may ask for up to 256.
            std::memcpy(constants.data + i * 256, &scene.placement, sizeof scene.placement);
            // Vulkan wants one offset for each dynamic buffer in the set. Only the first is given,
            // the rest become zero: draw 7 reads at constants.offset + 1792.
            u32 offsets[2 * constant_slots] = {constants.offset + i * 256};
            vkCmdBindDescriptorSets(list, VK_PIPELINE_BIND_POINT_GRAPHICS, device.layout, 1, 1,
                                    &commands.chunk->constants, std::size(offsets), offsets);
            vkCmdDrawIndexed(list, 3, 1, 0, 0, 0);
        }
        benchmark_state.PauseTiming();
        fence_wait(device, submit(commands));
        benchmark_state.ResumeTiming();
    }
    benchmark_state.SetItemsProcessed(benchmark_state.iterations() * draws);
}
BENCHMARK(ByHand)->Unit(benchmark::kMicrosecond)->Iterations(100);

}  // namespace
