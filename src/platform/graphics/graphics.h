// The graphics device: shaders, pipelines, textures, buffers and draws on the computer's card.
//
// A `Device` owns everything. Work is recorded into `Commands`, each used by one thread at a time, and runs in the
// order in which it is submitted. Everything else may be called from any thread. While one `Commands` updates or draws
// into a texture or buffer, others leave it alone until that is submitted. Objects may be let go at any time; they are
// deleted when the card has done with them, but all of them before their device.
//
// Functions check sizes, formats and ranges. Those that return null or false have done nothing; `last_error` says why.
// A draw that would read outside its buffers, or does not fit its targets, is left out.
#pragma once

#include <array>
#include <chrono>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "guest/types.h"

struct SDL_Window;

namespace graphics {

struct Device;
struct Commands;
struct Shader;
struct Pipeline;
struct Buffer;
struct Texture;
struct Screen;
struct PixelCounter;

struct Release {
    void operator()(Device*) const;
    void operator()(Commands*) const;
    void operator()(Shader*) const;
    void operator()(Pipeline*) const;
    void operator()(Buffer*) const;
    void operator()(Texture*) const;
    void operator()(Screen*) const;
    void operator()(PixelCounter*) const;
};
template <class T>
using Owned = std::unique_ptr<T, Release>;

enum class Failure : u8 {
    none,
    invalid,        // arguments that make no sense together
    unsupported,    // this card cannot do it
    out_of_memory,  // of the card or the computer
    lost,           // the card or its driver stopped working; only a new device helps
    shader,         // the shader's text has errors
};

struct Error {
    Failure failure = Failure::none;
    std::string text;
};

/// Why the latest call on this thread that returned null or false did so.
const Error& last_error();

// ---- Device ----------------------------------------------------------------------------------------------------

struct DeviceOptions {
    SDL_Window* window = nullptr;  // that the card must be able to draw into
    bool validate = false;         // turns the validation layer on, where it is installed
    /// Gets what the layer has to say. Without it that is logged, and ends the program: the environment variable
    /// RECOMP_VALIDATE turns the layer on to test a whole run.
    std::function<void(std::string_view text)> on_report;
};

struct Limits {
    std::string card;
    u32 texture_size;       // of 2-D textures and cubes, in texels
    u32 volume_size;        // of 3-D textures
    u32 sample_counts;      // that targets can have: the sum of some of 1, 2, 4 and 8
    u32 anisotropy;         // 1 when the card has none
    bool depth24_is_float;  // depth24_stencil8 is read as floats, not as 24 low bits of a word
    bool is_processor;      // which stands in for a card without a driver
};

/// Opens the best card that works; its name goes into the log.
Owned<Device> device_create(const DeviceOptions& options = {});
const Limits& limits(const Device& device);
/// Waits until the card has done all submitted work.
void device_finish(Device& device);

/// A point in the card's work that `submit` returned. 0 is always done.
using Fence = u64;
bool fence_done(Device& device, Fence fence);
/// False when the device is lost.
bool fence_wait(Device& device, Fence fence);

/// The driver's compiled pipelines, to be kept in a file and given to the next device of the same card and driver.
std::vector<u8> pipeline_data(Device& device);
/// False when the data belongs to another card or driver, or is damaged.
bool pipeline_data_add(Device& device, std::span<const u8> data);
/// How many pipelines were not in that data, so that the driver had to compile them.
u32 pipelines_compiled(const Device& device);

// ---- Shaders ---------------------------------------------------------------------------------------------------

enum class Stage : u8 { vertex, pixel };

/// The place of a value between vertex buffer, vertex shader and pixel shader, named in HLSL by its semantic.
/// Shaders may declare any of them in any order; others are errors. To draw points, the vertex shader writes
/// `[[vk::builtin("PointSize")]] float size : PSIZE`.
enum class Semantic : u8 {
    texcoord = 0,  // TEXCOORD0 to TEXCOORD15
    position = 16,
    normal = 17,
    colour = 18,  // COLOR0 to COLOR3
    blend_weight = 22,
    blend_indices = 23,
    fog = 24,
    point_size = 25,
    tangent = 26,
    binormal = 27,
};
constexpr Semantic operator+(Semantic first, u32 index) {
    return Semantic(u32(first) + index);
}

inline constexpr u32 texture_slots = 8;      // registers t0 to t7
inline constexpr u32 sampler_slots = 8;      // registers s0 to s7
inline constexpr u32 constant_slots = 3;     // registers b0 to b2 of each stage
inline constexpr u32 constant_bytes = 4096;  // largest size of a constant buffer
inline constexpr u32 vertex_streams = 16;

/// Compiles HLSL text (shader model 5) to SPIR-V, which can be stored; empty on errors, with their text in last_error.
/// Unlike in Direct3D, a member of a cbuffer that follows an array starts at the next 16 bytes.
std::vector<u32> shader_compile(Stage stage, std::string_view hlsl, const char* entry = "main");
/// Null for empty code: the error is then still the compiler's.
Owned<Shader> shader_create(Device& device, Stage stage, std::span<const u32> spirv);

// ---- Formats ---------------------------------------------------------------------------------------------------

enum class Format : u8 {
    none,
    bgra8,  // a word 0xAARRGGBB
    rgba8,
    r8,
    rg8,
    rgb565,    // red in the highest bits
    argb1555,  // alpha in the highest bit, then red
    argb4444,  // alpha in the highest bits, then red; never a target
    rgb10a2,   // red in the lowest bits
    rg11b10_float,
    bc1,
    bc2,
    bc3,
    bc5,
    r8_signed,  // signed formats hold -1 to 1
    rg8_signed,
    rgba8_signed,
    r16,
    rg16,
    rgba16,
    rg16_signed,
    rgba16_signed,
    r16_float,
    rg16_float,
    rgba16_float,
    r32_float,
    rg32_float,
    rgba32_float,
    depth16,
    depth24_stencil8,
    depth32_float,
    bgr10a2,  // blue in the lowest bits; only windows have it
};

/// Bytes of one texel, or of one 4 x 4 block of a compressed format. Depth counts without stencil.
u32 format_bytes(Format format);
bool format_is_compressed(Format format);
bool format_is_depth(Format format);

// ---- Textures --------------------------------------------------------------------------------------------------

enum class Channel : u8 { red, green, blue, alpha, zero, one };

/// Where the shader's red, green, blue and alpha come from.
struct Channels {
    Channel red = Channel::red, green = Channel::green, blue = Channel::blue, alpha = Channel::alpha;
    bool operator==(const Channels&) const = default;
};
inline constexpr Channels channels_opaque{Channel::red, Channel::green, Channel::blue, Channel::one};
inline constexpr Channels channels_luminance{Channel::red, Channel::red, Channel::red, Channel::one};
inline constexpr Channels channels_luminance_alpha{Channel::red, Channel::red, Channel::red, Channel::green};
inline constexpr Channels channels_alpha{Channel::one, Channel::one, Channel::one, Channel::red};

enum class TextureKind : u8 { flat, cube, volume };

struct TextureOptions {
    TextureKind kind = TextureKind::flat;
    Format format = Format::bgra8;
    u32 width = 0, height = 0;
    u32 depth = 1;        // of volumes
    u32 levels = 1;       // 0: down to 1 x 1
    u32 samples = 1;      // more than 1 only for targets, which are then resolved into another texture
    bool target = false;  // can be drawn into; begins as all zeros. Depth formats always can.
    Channels channels;
    bool operator==(const TextureOptions&) const = default;
};

Owned<Texture> texture_create(Device& device, const TextureOptions& options);
const TextureOptions& texture_options(const Texture& texture);

/// One image of a texture.
struct Level {
    u32 level = 0;
    u32 face = 0;  // of cubes: +x, -x, +y, -y, +z, -z
};

/// A box of texels of one level. Sizes of 0 reach to the end of the level.
struct Box {
    u32 x = 0, y = 0, z = 0;
    u32 width = 0, height = 0, depth = 0;
};

enum class Wrap : u8 { repeat, mirror, clamp, border };
enum class Filter : u8 { point, linear };
enum class Compare : u8 { never, less, equal, less_equal, greater, not_equal, greater_equal, always };

struct Sampler {
    Filter magnify = Filter::linear, minify = Filter::linear, between_levels = Filter::point;
    Wrap u = Wrap::repeat, v = Wrap::repeat, w = Wrap::repeat;
    u32 border = 0;                       // A8R8G8B8; some cards only have black, white and transparent black
    Format border_format = Format::none;  // the texture's; needed for other borders
    Channels border_channels;             // the texture's; needed for other borders
    Compare compare = Compare::never;     // other than never: for SampleCmp
    u8 anisotropy = 1;
    u8 first_level = 0, last_level = 15;
    f32 level_bias = 0;
    bool operator==(const Sampler&) const = default;
};

// ---- Buffers ---------------------------------------------------------------------------------------------------

enum class BufferUse : u8 {
    draw,      // vertices and indices that many frames use
    readback,  // filled by the card, read through buffer_data
};

Owned<Buffer> buffer_create(Device& device, u32 size, BufferUse use = BufferUse::draw);
u32 buffer_size(const Buffer& buffer);
/// The bytes of a readback buffer; valid once the copy's fence is done.
const u8* buffer_data(const Buffer& buffer);

// ---- Pipelines -------------------------------------------------------------------------------------------------

enum class VertexFormat : u8 {
    float1,
    float2,
    float3,
    float4,
    byte4,              // 0 to 1
    byte4_bgra,         // 0 to 1, a word 0xAARRGGBB
    short2,             // plain numbers as floats
    short4,             // plain numbers as floats
    short2_normalised,  // -1 to 1
    short4_normalised,  // -1 to 1
};

struct VertexElement {
    Semantic semantic;
    VertexFormat format;
    u8 stream = 0;
    u16 offset = 0;
};

enum class Factor : u8 {
    zero,
    one,
    source_colour,
    one_minus_source_colour,
    source_alpha,
    one_minus_source_alpha,
    target_colour,
    one_minus_target_colour,
    target_alpha,
    one_minus_target_alpha,
    constant_colour,
    one_minus_constant_colour,
    constant_alpha,
    one_minus_constant_alpha,
    source_alpha_saturate,
};
enum class Equation : u8 { add, subtract, reverse_subtract, minimum, maximum };

struct Blend {
    bool on = false;
    Factor source = Factor::one, target = Factor::zero;
    Equation equation = Equation::add;
    Factor source_alpha = Factor::one, target_alpha = Factor::zero;
    Equation equation_alpha = Equation::add;
    u8 write_mask = 15;  // 1 red, 2 green, 4 blue, 8 alpha
    bool operator==(const Blend&) const = default;
};

enum class Shape : u8 { points, lines, triangles };

/// All that a pipeline fixes; the other states are set while drawing.
struct PipelineOptions {
    const Shader* vertex = nullptr;
    const Shader* pixel = nullptr;  // null: only depth is drawn
    std::span<const VertexElement> elements;
    Shape shape = Shape::triangles;
    bool wireframe = false;
    bool depth_clip = true;  // false: what lies before or behind the depth range is drawn too
    Blend blend;
    Format colour = Format::bgra8;  // of the targets, none where there is none
    Format depth = Format::none;
    u32 samples = 1;
};

/// Slow the first time: call it ahead of need, on other threads.
Owned<Pipeline> pipeline_create(Device& device, const PipelineOptions& options);

// ---- Recording -------------------------------------------------------------------------------------------------

Owned<Commands> commands_create(Device& device);
/// Hands what was recorded to the card. Recording goes on with nothing set.
Fence submit(Commands& commands);

/// Memory for data of the draws and copies recorded next, valid until the next submit. Costs next to nothing.
struct Slice {
    Buffer* buffer = nullptr;  // null when there is no memory left
    u32 offset = 0;
    u8* data = nullptr;  // write only, in order
};
Slice scratch(Commands& commands, u32 size, u32 alignment = 16);  // a power of two

struct Target {
    Texture* texture = nullptr;
    Level level;
    bool operator==(const Target& other) const {
        return texture == other.texture && level.level == other.level.level && level.face == other.level.face;
    }
};

struct Rect {
    s32 x = 0, y = 0;
    u32 width = 0, height = 0;
    bool operator==(const Rect&) const = default;
};

/// In pixels from the upper left corner; y of clip space points up, as in Direct3D.
struct Viewport {
    f32 x = 0, y = 0, width = 0, height = 0;
    f32 near_depth = 0, far_depth = 1;
    bool operator==(const Viewport&) const = default;
};

enum class Primitive : u8 { points, lines, line_strip, triangles, triangle_strip, triangle_fan };
enum class Cull : u8 { none, front, back };

struct Raster {
    Cull cull = Cull::none;
    bool front_clockwise = true;
    f32 depth_bias = 0;  // in the smallest steps of the depth format
    f32 depth_bias_slope = 0;
    f32 line_width = 1;  // pixels; many cards only draw 1
    bool operator==(const Raster&) const = default;
};

enum class StencilAction : u8 { keep, zero, replace, increase_clamp, decrease_clamp, invert, increase, decrease };

struct StencilFace {
    Compare compare = Compare::always;
    StencilAction fail = StencilAction::keep, depth_fail = StencilAction::keep, pass = StencilAction::keep;
    bool operator==(const StencilFace&) const = default;
};

struct DepthStencil {
    bool depth_test = false;
    bool depth_write = false;  // only together with the test
    Compare depth_compare = Compare::less_equal;
    bool stencil_test = false;
    StencilFace front, back;
    u8 stencil_reference = 0, stencil_read_mask = 0xFF, stencil_write_mask = 0xFF;
    bool operator==(const DepthStencil&) const = default;
};

/// Also sets the viewport and the scissor rectangle to the whole target. Both may be empty.
bool set_targets(Commands& commands, const Target& colour, const Target& depth = {});
void set_pipeline(Commands& commands, const Pipeline& pipeline);
void set_viewport(Commands& commands, const Viewport& viewport);
void set_scissor(Commands& commands, const Rect& scissor);
void set_primitive(Commands& commands, Primitive primitive);
void set_raster(Commands& commands, const Raster& raster);
void set_depth_stencil(Commands& commands, const DepthStencil& state);
void set_blend_constant(Commands& commands, const std::array<f32, 4>& colour);

/// Null, a texture of another kind than the shader's, and a current target read as black.
void set_texture(Commands& commands, u32 slot, Texture* texture);
struct TextureView {
    Channels channels;
    u32 first_level = 0, levels = 0;  // 0: all that follow
    bool operator==(const TextureView&) const = default;
};
void set_texture(Commands& commands, u32 slot, Texture* texture, const TextureView& view);
void set_sampler(Commands& commands, u32 slot, const Sampler& sampler);
/// Copies the data. False when it is larger than `constant_bytes`.
bool set_constants(Commands& commands, Stage stage, u32 slot, std::span<const std::byte> data);
template <class T>
bool set_constants(Commands& commands, Stage stage, u32 slot, const T& data) {
    return set_constants(commands, stage, slot, std::as_bytes(std::span(&data, 1)));
}

void set_vertices(Commands& commands, u32 stream, Buffer* buffer, u32 offset, u32 stride);
enum class IndexSize : u8 { two_bytes, four_bytes };
void set_indices(Commands& commands, Buffer* buffer, u32 offset, IndexSize size = IndexSize::two_bytes);

bool draw(Commands& commands, u32 vertex_count, u32 first_vertex = 0);
bool draw_indexed(Commands& commands, u32 index_count, u32 first_index = 0, s32 base_vertex = 0);

struct Clear {
    std::optional<std::array<f32, 4>> colour;
    std::optional<f32> depth;
    std::optional<u8> stencil;
};
/// Clears the targets, whole or only in the rectangles. Scissor and write mask do not matter.
void clear(Commands& commands, const Clear& values, std::span<const Rect> rects = {});

/// Counts the pixels that pass all tests from here to the end, which the next submit is at the latest.
Owned<PixelCounter> pixel_counter_create(Device& device);
bool pixel_count_begin(Commands& commands, PixelCounter& counter);
void pixel_count_end(Commands& commands);
/// Empty until the card has done the counted draws.
std::optional<u64> pixel_count(PixelCounter& counter);

// ---- Copies, in order with the draws -------------------------------------------------------------------------------

bool buffer_update(Commands& commands, Buffer& buffer, u32 offset, std::span<const std::byte> data);

/// `pitch` is the distance of two rows (of blocks), `slice_pitch` that of two slices of a volume; 0: tightly packed.
bool texture_update(Commands& commands, Texture& texture, const Level& level, const Box& box, const void* data,
                    u32 pitch = 0, u32 slice_pitch = 0);

/// Copies a box between textures of one format, or of different formats with equal channels; scales when sizes differ.
bool texture_copy(Commands& commands, Texture& target, const Level& target_level, const Box& target_box,
                  Texture& source, const Level& source_level, const Box& source_box, Filter filter = Filter::linear);

/// Fills a texture with the mean of the samples (depth: the first sample) of one of the same size and format.
bool texture_resolve(Commands& commands, Texture& target, Texture& source);

/// Copies a box into a readback buffer as tightly packed rows. Read it when the fence of the next submit is done.
bool texture_read(Commands& commands, Texture& texture, const Level& level, const Box& box, Buffer& buffer,
                  u32 offset = 0);
/// The same at once: submits and waits. Empty on failure.
std::vector<u8> texture_read(Commands& commands, Texture& texture, const Level& level = {}, const Box& box = {});

// ---- Windows ---------------------------------------------------------------------------------------------------

/// The area of a window made with SDL_WINDOW_VULKAN. `compile` may take the screen's own shaders from a cache.
Owned<Screen> screen_create(Device& device, SDL_Window* window, decltype(&shader_compile) compile = shader_compile);

struct ScreenSize {
    u32 width, height;  // pixels; 0 while minimised
};
ScreenSize screen_size(Screen& screen);

struct PresentOptions {
    Rect area;                         // where the picture goes, the rest becomes black; empty: the whole window
    const u8 (*gamma)[256] = nullptr;  // three tables: red, green, blue
    bool wait_for_display = true;      // no tearing; false: as fast as possible
    Filter filter = Filter::linear;
    std::function<void(Texture& window)> draw_over;  // draws more into the window, over the picture
};
/// Submits, and shows the picture in the window. A window that cannot show it at the moment only loses this frame.
Fence present(Commands& commands, Screen& screen, Texture& picture, const PresentOptions& options = {});

/// How long the display has held back the last picture. The time that drawing took is not in it.
std::chrono::nanoseconds display_wait(const Screen& screen);

}  // namespace graphics
