// What a frame of 3,000 draws with 300 changes of state costs: as the title draws it, through Direct3D, render thread
// and renderer, and the same draws recorded with nothing but Vulkan in one command buffer.
//
// The whole is the time until the picture is back in memory. Where the processor does the card's work, that is most of
// it; so the render thread's own work is compared, too, with that of the thread that does it by hand.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <fstream>

#include <sys/resource.h>

#include "app/settings.h"
#include "hle/d3d8/device.h"
#include "nv2a/texture_formats.h"
#include "platform/graphics/vulkan.h"

namespace {

// Compares a title's whole path to the picture with the same draws recorded by hand. TitleFrame
// issues Direct3D calls, which the render thread carries out; DirectFrame takes its shaders and
// constants from the state that those calls leave behind, so a title frame must have been drawn
// before it is built. Both change state before every tenth draw and move each object. Frame runs
// the two in turn and reports medians of wall-clock time and of the processor time of the threads
// involved.
constexpr u32 draws = 3000, draws_per_state = 10, texture_count = 100, index_count = 60;

// Eight floats, 32 bytes, without padding. DirectFrame describes this layout with offsetof, the
// title's side with vertex_format, so all three must change together.
struct Vertex {
    f32 position[3], normal[3], texcoord[2];
};
constexpr u32 vertex_format = 0x112;

// ---- As the title draws ----

class TitleFrame {
  public:
    // Guest memory and the guest stack pointer come first, since the Direct3D calls after them
    // work with guest objects.
    TitleFrame() {
        using namespace hle;
        guest::memory_create();
        g_esp = 0x3F0'0000;
        app::settings().async_shaders = false;
        Ptr<void> device;
        d3d_create_device(0, 1, 0, 0,
                          {.width = 640,
                           .height = 480,
                           .format = nv2a::format_a8r8g8b8,
                           .has_depth = 1,
                           .depth_format = nv2a::format_lin_d24s8},
                          device);
        for (u32 i = 0; i < texture_count; ++i) {
            textures_.push_back(d3d_texture_create(16, 16, 1, 1, 0, nv2a::format_a8r8g8b8, 3));
        }
        d3d_set_stream_source(0, d3d_vertex_buffer_create(index_count * sizeof(Vertex)), sizeof(Vertex));
        d3d_set_vertex_shader(vertex_format);
        d3d_enable_light(0, 1);
    }
    // The backend belongs to the global device, not to this object, so it has to be dropped
    // explicitly.
    ~TitleFrame() { d3d::g_device.backend.reset(); }

    void draw() {
        using namespace hle;
        const GuestLocal<std::array<u16, index_count>> indices;
        d3d_clear(0, nullptr, 0xF3, 0, 1, 0);
        for (u32 i = 0; i < draws; ++i) {
            // Draws 0, 10, 20 and so on up to 2990 change state, which gives the numbers 0 to 299.
            if (i % draws_per_state == 0) {
                change_states(i / draws_per_state);
            }
            Mat4 world = identity;
            // A different matrix for each draw means that the object constants can never be
            // carried over from the draw before.
            world.rows[3].x = static_cast<f32>(i);
            d3d_set_transform(transform_world, world);
            d3d_draw_indexed_vertices(5, index_count, indices.ptr().as<u16>());
        }
    }

    /// Shows the frame and waits for the card.
    void finish() {
        // The address of the back buffer is needed twice: present hands over the picture, then
        // sync waits for the memory at its data.
        const gpu::Surface picture = d3d::surface_of(d3d::g_device.bound.back_buffer);
        d3d::g_device.backend->present(picture);
        d3d::g_device.backend->sync(picture.data);
    }

  private:
    /// What the title does for another material.
    void change_states(u32 number) {
        using namespace hle;
        // With 100 textures and 300 changes, each texture is set three times a frame: texture 5 at
        // changes 5, 105 and 205.
        d3d_set_texture(0, textures_[number % texture_count]);
        d3d_set_simple_render_state(0x40304, number % 2);  // blending
        d3d_set_simple_render_state(0x4035C, number % 2);  // depth is written
        // The power differs at every change, so the material's constants are new each time, while
        // blending and depth writes merely alternate.
        d3d_set_material({.diffuse = {1, 1, 1, 1}, .power = static_cast<f32>(number)});
    }

    std::vector<Ptr<hle::TextureHeader>> textures_;
};

// ---- With Vulkan ----

class DirectFrame {
  public:
    /// Draws with the shaders and constants of the title's last draw.
    explicit DirectFrame(const gpu::State& title)
        : object_(*title.object_constants),
          vertex_(*title.vertex_constants),
          lights_(*title.light_constants),
          pixel_(*title.pixel_constants) {
        using namespace graphics;
        const auto shader = [this](Stage stage, const std::string& text) {
            return shader_create(*device_, stage, shader_compile(stage, text));
        };
        // The shader text is generated from the title's own state, so both sides run the same
        // shaders. These two objects go when the constructor returns; the pipelines stay.
        const Owned<Shader> vertex = shader(Stage::vertex, nv2a::fixed_function_hlsl(*title.vertex));
        const Owned<Shader> pixel = shader(Stage::pixel, nv2a::combiner_hlsl(*title.pixel));
        const VertexElement elements[] = {{Semantic::position, VertexFormat::float3, 0, offsetof(Vertex, position)},
                                          {Semantic::normal, VertexFormat::float3, 0, offsetof(Vertex, normal)},
                                          {Semantic::texcoord, VertexFormat::float2, 0, offsetof(Vertex, texcoord)}};
        // The index is also the blend switch: pipeline 1 blends, pipeline 0 does not.
        // change_states relies on this when it picks one by number % 2.
        for (u32 i = 0; i < 2; ++i) {
            pipelines_[i] = pipeline_create(*device_, {.vertex = vertex.get(),
                                                       .pixel = pixel.get(),
                                                       .elements = elements,
                                                       .blend = {.on = i == 1},
                                                       .depth = Format::depth24_stencil8});
        }
        for (u32 i = 0; i < texture_count; ++i) {
            textures_.push_back(texture_create(*device_, {.width = 16, .height = 16}));
        }
        submit(*commands_);
    }

    void draw() {
        using namespace graphics;
        // The graphics device lends its command buffer and memory, and begins the pass.
        Commands& commands = *commands_;
        set_targets(commands, {target_.get()}, {depth_.get()});
        clear(commands, {.colour = {{0, 0, 0, 1}}, .depth = 1});
        set_pipeline(commands, *pipelines_[0]);
        set_vertices(commands, 0, vertices_.get(), 0, sizeof(Vertex));
        // Draws no vertices. It goes through the graphics layer so that the pass has begun, with
        // the targets and clear values above, before raw Vulkan calls are recorded into the same
        // command buffer.
        graphics::draw(commands, 0);

        const VkCommandBuffer list = commands.main;
        const u32 alignment = device_->constants_alignment;
        // Dynamic offsets must be multiples of the device's alignment, so every block takes a
        // rounded size: with an alignment of 256, 100 bytes take 256.
        const auto size = [alignment](const auto& values) { return align_up(sizeof(values), alignment); };
        // Reserves exactly what the writes below use: 3000 object blocks, 300 vertex blocks, and
        // one block each for lights and pixels. Another write needs its size added here, or it
        // runs past the slice.
        Slice constants = scratch(
            commands, draws * size(object_) + draws / draws_per_state * size(vertex_) + size(lights_) + size(pixel_),
            alignment);
        // Copies a value and returns the offset where it begins, while pointer and offset move on
        // together to the next aligned place.
        const auto write = [&](const auto& values) {
            std::memcpy(constants.data, &values, sizeof(values));
            constants.data += size(values);
            return std::exchange(constants.offset, constants.offset + size(values));
        };
        // One offset for each dynamic buffer of the set: the first constant_slots for the vertex
        // stage, the rest for the pixel stage. Vulkan wants all of them at every bind, so slots
        // without constants stay at 0.
        u32 offsets[2 * constant_slots] = {};
        // Lights and pixel constants do not change within a frame; they are written once and their
        // offsets are reused by all draws.
        offsets[2] = write(lights_);
        offsets[constant_slots] = write(pixel_);
        for (u32 i = 0; i < draws; ++i) {
            if (i % draws_per_state == 0) {
                change_states(list, i / draws_per_state);
                // The counterpart of the material's power on the title's side: it makes the vertex
                // constants differ at every change.
                vertex_.shine.x = static_cast<f32>(i / draws_per_state);
                offsets[1] = write(vertex_);
            }
            object_.world_view_projection.rows[3].x = static_cast<f32>(i);
            offsets[0] = write(object_);
            // The descriptor set stays the same for all draws; only the offsets move, so that each
            // draw sees its own object constants. This is set 1; the textures are pushed into set
            // 0.
            vkCmdBindDescriptorSets(list, VK_PIPELINE_BIND_POINT_GRAPHICS, device_->layout, 1, 1,
                                    &commands.chunk->constants, std::size(offsets), offsets);
            vkCmdDrawIndexed(list, index_count, 1, 0, 0, 0);
        }
    }

    // Reads the target back, as the title's side waits until its picture is in memory, so that the
    // elapsed times cover the same span.
    void finish() { texture_read(*commands_, *target_); }

  private:
    // Records the same changes as TitleFrame::change_states, and binds the vertex and index
    // buffers anew each time. The material's change is not here but in draw, as vertex constants.
    void change_states(VkCommandBuffer list, u32 number) {
        using namespace graphics;
        vkCmdBindPipeline(list, VK_PIPELINE_BIND_POINT_GRAPHICS, pipelines_[number % 2]->handle);
        Texture& texture = *textures_[number % texture_count];
        // An image descriptor needs only view and layout, a sampler descriptor only the sampler;
        // the other fields stay empty.
        const VkDescriptorImageInfo image{{}, texture.view, texture.home}, sampler{sampler_, {}, {}};
        VkWriteDescriptorSet writes[2] = {{VK_STRUCTURE_TYPE_WRITE_DESCRIPTOR_SET},
                                          {VK_STRUCTURE_TYPE_WRITE_DESCRIPTOR_SET}};
        writes[0].descriptorCount = writes[1].descriptorCount = 1;
        writes[0].descriptorType = VK_DESCRIPTOR_TYPE_SAMPLED_IMAGE;
        writes[0].pImageInfo = &image;
        // Samplers are numbered after all the textures, so the sampler of texture 0 sits at
        // binding texture_slots. The image's own binding stays 0.
        writes[1].dstBinding = texture_slots;
        writes[1].descriptorType = VK_DESCRIPTOR_TYPE_SAMPLER;
        writes[1].pImageInfo = &sampler;
        // Push descriptors are recorded right into the command buffer, so no set has to be
        // allocated or kept alive for each change.
        device_->vkCmdPushDescriptorSetKHR(list, VK_PIPELINE_BIND_POINT_GRAPHICS, device_->layout, 0, 2, writes);
        vkCmdSetDepthWriteEnable(list, number % 2);
        const VkDeviceSize offset = 0, stride = sizeof(Vertex);
        // The stride is given at bind time. Without sizes, the binding reaches from the offset to
        // the end of the buffer.
        vkCmdBindVertexBuffers2(list, 0, 1, &vertices_->handle, &offset, nullptr, &stride);
        vkCmdBindIndexBuffer(list, indices_->handle, 0, VK_INDEX_TYPE_UINT16);
    }

    // Must stay the first member: the initialisers below use the device, and since members are
    // destroyed in reverse order, it goes last.
    graphics::Owned<graphics::Device> device_ = graphics::device_create();
    graphics::Owned<graphics::Commands> commands_ = graphics::commands_create(*device_);
    graphics::Owned<graphics::Texture> target_ =
        graphics::texture_create(*device_, {.width = 640, .height = 480, .target = true});
    graphics::Owned<graphics::Texture> depth_ =
        graphics::texture_create(*device_, {.format = graphics::Format::depth24_stencil8, .width = 640, .height = 480});
    graphics::Owned<graphics::Pipeline> pipelines_[2];
    std::vector<graphics::Owned<graphics::Texture>> textures_;
    VkSampler sampler_ = graphics::sampler_find(*device_, {});
    graphics::Owned<graphics::Buffer> vertices_ = graphics::buffer_create(*device_, index_count * sizeof(Vertex));
    graphics::Owned<graphics::Buffer> indices_ = graphics::buffer_create(*device_, index_count * sizeof(u16));
    // Copies of the title's last constants. draw changes fields in object_ and vertex_ and writes
    // them out again; lights_ and pixel_ stay as copied.
    nv2a::ObjectConstants object_;
    nv2a::VertexConstants vertex_;
    nv2a::LightConstants lights_;
    nv2a::PixelConstants pixel_;
};

// ---- Measuring ----

using Clock = std::chrono::steady_clock;

// Wall-clock nanoseconds, waiting included, unlike the two functions below.
f64 since(Clock::time_point start) {
    return std::chrono::duration<f64, std::nano>(Clock::now() - start).count();
}

/// Nanoseconds that this thread has worked.
f64 own_time() {
    timespec time;
    // This clock stands still while the thread sleeps or waits, so a wait for the card is not
    // counted as work.
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<f64>(time.tv_sec) * 1e9 + static_cast<f64>(time.tv_nsec);
}

/// Nanoseconds that the render thread has worked.
f64 render_time() {
    // Linux lists each thread of the process here. The thread is found by its name, and the first
    // number in its schedstat is the time it has spent on a processor, in nanoseconds.
    for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
        std::string name;
        std::getline(std::ifstream(thread.path() / "comm"), name);
        f64 time = 0;
        if (name == "render" && std::ifstream(thread.path() / "schedstat") >> time) {
            return time;
        }
    }
    // Without such a thread both readings are 0, and so is their difference.
    return 0;
}

// Voluntary context switches of the calling thread: how often it gave up the processor because it
// had to wait.
long waits() {
    rusage usage;
    getrusage(RUSAGE_THREAD, &usage);
    return usage.ru_nvcsw;
}

// Reorders the values and must not get an empty list. With 100 values it takes index 50, the upper
// of the two in the middle.
f64 median(std::vector<f64>& values) {
    std::ranges::nth_element(values, values.begin() + values.size() / 2);
    return values[values.size() / 2];
}

void Frame(benchmark::State& benchmark_state) {
    TitleFrame title;
    // One frame goes ahead unmeasured. It fills the state whose shader and constant pointers the
    // DirectFrame constructor dereferences.
    title.draw();
    title.finish();
    DirectFrame direct(d3d::g_device.state);
    struct {
        std::vector<f64> elapsed, worked;
    } whole, by_hand;
    std::vector<f64> title_times;
    long title_waits = 0;
    for (auto _ : benchmark_state) {
        const f64 render_before = render_time();
        const long waits_before = waits();
        Clock::time_point start = Clock::now();
        f64 before = own_time();
        title.draw();
        // Taken before finish, so it holds only the title thread's own work for the calls, as does
        // the count of waits.
        title_times.push_back(own_time() - before);
        title_waits += waits() - waits_before;
        title.finish();
        whole.elapsed.push_back(since(start));
        // Read after finish has waited for the picture, so the render thread's work for this frame
        // is included.
        whole.worked.push_back(render_time() - render_before);

        start = Clock::now();
        before = own_time();
        direct.draw();
        direct.finish();
        by_hand.elapsed.push_back(since(start));
        // Here the calling thread does all the recording itself, so its own time is what the
        // render thread's time is compared with.
        by_hand.worked.push_back(own_time() - before);
    }
    const auto counter = [&benchmark_state](const char* name, f64 value) { benchmark_state.counters[name] = value; };
    counter("title_ns_per_draw", median(title_times) / draws);
    // A sum over all iterations, not a value per frame.
    counter("title_waits", static_cast<f64>(title_waits));
    // Above 1 the title's path takes longer: 12 ms against 10 ms gives 1.2.
    counter("whole_to_direct", median(whole.elapsed) / median(by_hand.elapsed));
    counter("render_thread_to_direct", median(whole.worked) / median(by_hand.worked));
}
// Real time, because much of the work is done on another thread. The fixed count gives each median
// 100 values.
BENCHMARK(Frame)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(100);

}  // namespace
