// A small Direct3D 8 device that draws into one of the program's own windows. The game's device is in src/hle/d3d8.
//
// States have the numbers that they have on PCs, surfaces the formats of the console. One thread uses the device.
#pragma once

#include <array>
#include <span>
#include <unordered_map>

#include "d3d8/resources.h"
#include "gpu/keys.h"
#include "nv2a/direct3d_states.h"
#include "nv2a/vertex_program_hlsl.h"

namespace d3d8 {

/// Render states that the device knows. Those from 200 to 253 describe the combiners, as
/// nv2a::combiner_settings_from_render_states reads them.
enum RenderState : u32 {
    render_depth_test = 7,
    render_fill_mode = 8,  // 1 points, 2 lines, 3 solid
    render_shade_mode = 9,
    render_depth_write = 14,
    render_alpha_test = 15,
    render_source_blend = 19,
    render_target_blend = 20,
    render_culling = 22,  // 1 none, 2 clockwise, 3 counter-clockwise
    render_depth_function = 23,
    render_alpha_reference = 24,
    render_alpha_function = 25,
    render_blend = 27,
    render_fog = 28,
    render_specular = 29,
    render_fog_colour = 34,
    render_fog_mode = 35,  // by the depth of each pixel; 0: by that of the vertices
    render_fog_start = 36,
    render_fog_end = 37,
    render_fog_density = 38,
    render_fog_by_range = 48,
    render_stencil_test = 52,
    render_stencil_fail = 53,
    render_stencil_depth_fail = 54,
    render_stencil_pass = 55,
    render_stencil_function = 56,
    render_stencil_reference = 57,
    render_stencil_read_mask = 58,
    render_stencil_write_mask = 59,
    render_texture_factor = 60,
    render_lighting = 137,
    render_ambient = 139,
    render_vertex_fog_mode = 140,
    render_colour_mask = 168,
    render_blend_equation = 171,
    render_combiner_count = 234,
    render_texture_modes = 251,
};

enum StageState : u32 {
    stage_colour_operation = 1,
    stage_colour_argument1 = 2,
    stage_colour_argument2 = 3,
    stage_alpha_operation = 4,
    stage_alpha_argument1 = 5,
    stage_alpha_argument2 = 6,
    stage_coordinates = 11,
    stage_address_u = 13,
    stage_address_v = 14,
    stage_magnify_filter = 16,
    stage_minify_filter = 17,
    stage_level_filter = 18,
    stage_anisotropy = 21,
};

enum Transform : u32 { transform_view = 2, transform_projection = 3, transform_texture0 = 16, transform_world = 256 };

enum class Primitive : u32 { points = 1, lines, line_strip, triangles, triangle_strip, triangle_fan, quads = 8 };

enum ClearFlag : u32 { clear_colour = 1, clear_depth = 2, clear_stencil = 4 };

/// Handles of vertex programs. No vertex has these numbers as its format.
inline constexpr u32 first_program_handle = 0x1'0000, program_handles = 128;

/// All that was set, as it was set.
struct States {
    std::array<u32, 256> render{};
    std::array<std::array<u32, 32>, nv2a::texture_stages> stages{};
    std::array<Mat4, 512> transforms;
    graphics::Viewport viewport;
    nv2a::Material material{};
    std::array<nv2a::Light, 8> lights{};
    u8 enabled_lights = 0;  // a bit for each
    u32 vertex_shader = 0;  // a vertex format, or the handle of a program
    u32 pixel_shader = 0;   // a handle; 0: the texture stages
};

struct DeviceOptions {
    SDL_Window* window = nullptr;  // null: pictures are only drawn
    u32 width = 640, height = 480;
};

using Palette = std::array<u32, 256>;                      // A8R8G8B8
using GammaRamp = std::array<std::array<u16, 256>, 3>;     // red, green, blue
using ProgramWords = std::span<const std::array<u32, 4>>;  // four for each instruction

class Device {
  public:
    /// Null, and logged, when there is no graphics card for it.
    static std::unique_ptr<Device> create(const DeviceOptions& options);
    ~Device();

    const graphics::Limits& limits() const { return graphics::limits(*device_); }
    graphics::Commands& commands() { return *commands_; }
    u32 width() const { return options_.width; }
    u32 height() const { return options_.height; }

    // ---- Frames ----

    void begin_scene() { ++counts_.begins; }
    void end_scene() { ++counts_.ends; }
    /// Clears whole targets.
    void clear(u32 flags, u32 colour, f32 depth, u8 stencil);
    /// Shows the back buffer, which keeps its picture.
    Result present();
    /// Three channels of 256 steps, through which pictures are shown.
    void set_gamma_ramp(const GammaRamp& ramp) { gamma_ = ramp; }
    const GammaRamp& gamma_ramp() const { return gamma_; }
    /// Waits for the card; with several samples, the mean of them.
    std::vector<u8> read(graphics::Texture& image, const graphics::Level& level, const graphics::Box& box);

    // ---- States ----

    const States& states() const { return states_; }
    void set_render_state(u32 state, u32 value);
    void set_stage_state(u32 stage, u32 state, u32 value);
    void set_transform(u32 index, const Mat4& matrix);
    void set_viewport(const graphics::Viewport& viewport);
    void set_material(const nv2a::Material& material) { states_.material = material; }
    void set_light(u32 index, const nv2a::Light& light);
    void enable_light(u32 index, bool on);

    void set_vertex_shader(u32 format_or_handle) { states_.vertex_shader = format_or_handle; }
    void set_pixel_shader(u32 handle) { states_.pixel_shader = handle; }
    Result create_vertex_shader(ProgramWords words, u32& handle);
    Result delete_vertex_shader(u32 handle);
    void set_vertex_constants(u32 first, std::span<const nv2a::Register> values);

    // ---- Resources ----

    Result create_texture(const TextureOptions& options, std::shared_ptr<Texture>& texture);
    Result create_vertex_buffer(u32 size, u32 vertex_format, std::shared_ptr<Buffer>& buffer);
    Result create_index_buffer(u32 size, graphics::IndexSize indices, std::shared_ptr<Buffer>& buffer);
    /// `samples` has two factors of the number of samples, in a half byte each.
    Result create_render_target(u32 width, u32 height, u32 format, u32 samples, std::shared_ptr<Surface>& surface);
    Result create_depth_surface(u32 width, u32 height, u32 format, u32 samples, std::shared_ptr<Surface>& surface);
    Result get_surface(const std::shared_ptr<Texture>& texture, const graphics::Level& level,
                       std::shared_ptr<Surface>& surface);
    const std::shared_ptr<Surface>& back_buffer() const { return back_buffer_; }

    /// Bindings end with the last owner of what is bound, but targets are kept.
    Result set_texture(u32 stage, const std::shared_ptr<Texture>& texture);
    std::shared_ptr<Texture> texture(u32 stage) const;
    void set_vertices(const std::shared_ptr<Buffer>& buffer, u32 stride);
    void set_indices(const std::shared_ptr<Buffer>& buffer, u32 first_vertex);
    /// Null: the back buffer, and its depth.
    Result set_targets(std::shared_ptr<Surface> colour, std::shared_ptr<Surface> depth);

    /// The colours of the stage's texture; null: shades of grey.
    Result set_palette(u32 number, const Palette* colours);
    const Palette& palette(u32 number) const { return palettes_[number < palettes_.size() ? number : 0]; }

    // ---- Draws ----

    /// `count` counts primitives in all of them.
    Result draw(Primitive kind, u32 first_vertex, u32 count);
    Result draw_indexed(Primitive kind, u32 first_index, u32 count);
    /// From the caller's memory, which holds as many vertices as the primitives have.
    Result draw_from(Primitive kind, u32 count, const void* vertices, u32 stride);
    Result draw_indexed_from(Primitive kind, u32 count, const void* indices, graphics::IndexSize size,
                             const void* vertices, u32 vertex_count, u32 stride);

  private:
    struct VertexProgram {
        std::vector<nv2a::VertexInstruction> instructions;  // empty: the handle is free
        u32 arrays = 0;                                     // that the shader was made for
        u64 number = 0;                                     // of the shader, never used again
        graphics::Owned<graphics::Shader> shader;
    };
    struct PipelineKey {
        gpu::PipelineKey key;
        u64 program = 0;  // number of the vertex program's shader; 0: fixed function
        bool operator==(const PipelineKey&) const = default;
    };
    struct Hasher {
        size_t operator()(const PipelineKey& key) const { return gpu::hash_of(key); }
    };
    struct Counts {
        u32 presents = 0, begins = 0, ends = 0, clears = 0, draws = 0, transforms = 0, render_states = 0, textures = 0;
    };

    explicit Device(const DeviceOptions& options) : options_(options) {}
    bool start();
    void set_initial_states();
    void log_counts();
    Result create_surface(const char* what, graphics::TextureOptions image, u32 format, u32 samples,
                          std::shared_ptr<Surface>& surface);

    u32 bound_format() const;
    Result send_vertices(const void* vertices, u32 count, u32 stride);
    Result draw_vertices(Primitive kind, u32 buffer_format, u32 first, u32 count);
    template <class Index>
    Result draw_indices(Primitive kind, u32 buffer_format, std::span<const Index> indices, u32 first_vertex);
    bool bind_targets();
    bool pass_on_states(Primitive kind, u32 buffer_format);
    nv2a::Shading shade(u32 vertex_format, const nv2a::DrawState& tests) const;
    void pass_on_fixed_function(const nv2a::FixedFunctionSettings& settings, u32 vertex_format);
    void pass_on_textures();
    const graphics::Pipeline* pipeline(const PipelineKey& key, const VertexProgram* program);
    const VertexProgram* vertex_program(u32 buffer_format);

    DeviceOptions options_;
    graphics::Owned<graphics::Device> device_;
    graphics::Owned<graphics::Commands> commands_;
    graphics::Owned<graphics::Screen> screen_;
    std::shared_ptr<Surface> back_buffer_, back_depth_;
    std::shared_ptr<Surface> colour_, depth_;  // what is drawn into

    States states_;
    std::array<std::weak_ptr<Texture>, nv2a::texture_stages> textures_;
    std::weak_ptr<Buffer> vertices_, indices_;
    u32 stride_ = 0, first_vertex_ = 0;
    std::array<Palette, nv2a::texture_stages> palettes_;
    GammaRamp gamma_;

    std::array<VertexProgram, program_handles> programs_;
    nv2a::ProgramConstants program_constants_{};
    u64 last_program_ = 0;
    std::unordered_map<PipelineKey, graphics::Owned<graphics::Pipeline>, Hasher> pipelines_;
    Counts counts_;
    u64 counted_since_ = 0;  // ms
};

}  // namespace d3d8
