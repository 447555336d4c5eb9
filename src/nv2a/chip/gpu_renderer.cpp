// Surfaces, textures and pipelines are those of the program's renderer. What differs is where states come from.
#include "nv2a/chip/gpu_renderer.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <unordered_map>

#include "gpu/cache_file.h"
#include "gpu/game_window.h"
#include "gpu/pipelines.h"
#include "gpu/render_targets.h"
#include "gpu/shader_cache.h"
#include "guest/memory.h"
#include "nv2a/chip/gpu_presenter.h"
#include "nv2a/combiner_evaluation.h"
#include "nv2a/texture_formats.h"
#include "nv2a/vertex_program_hlsl.h"
#include "platform/switches.h"

namespace nv2a {

namespace {

// Draws the chip's triangles on the graphics card, through one CardRenderer that the nv2a_gpu
// functions pass their calls to once nv2a_gpu_start has returned true. A draw binds its surfaces,
// finds textures, chooses a pipeline, sets states and uploads its vertices, in that order, as each
// step uses the results before it. Pixels stay on the card until finish, read_back or a texture
// that overlaps them brings them to memory. drawn_ remembers which surfaces have new pixels, and
// memory_version_ tells the stores when the title's memory has to be looked at again.
u32 environment_number(const char* variable) {
    const char* const text = std::getenv(variable);
    return text ? static_cast<u32>(std::strtoul(text, nullptr, 0)) : 0;
}

// Flags can be combined: RECOMP_GPU_DEBUG=0x22 turns culling off and shows colour choice 2, the
// diffuse one. Bits 4 and 5 hold that choice.
enum DebugFlags : u32 { no_depth = 1, no_culling = 2, colour_mask = 0x30 };
u32 debug_flags() {
    static const u32 flags = environment_number("RECOMP_GPU_DEBUG");
    return flags;
}

class CardRenderer {
  public:
    explicit CardRenderer(graphics::Owned<graphics::Device> device) : device_(std::move(device)) {
        const u32 scale = environment_number("RECOMP_GPU_SCALE");
        // Anything outside 1 to 8 gives 2, as does a missing variable, which reads as 0.
        const f32 side = static_cast<f32>(scale >= 1 && scale <= 8 ? scale : 2);
        targets_.set_quality({side, side, 1});
    }

    void draw(const GraphicsChip& chip, const DrawSettings& settings, const CardVertices& vertices,
              std::span<const u32> triangles);
    void clear(const Target& target, const ClearValues& values);
    void flip(const ShownSurface& surface);
    void finish();
    void rest();
    // Addresses come in as physical ones; the stores know surfaces by guest address, which is
    // contiguous_window further on.
    void read_back(u32 address) { targets_.sync(guest::contiguous_window + address); }
    u64 take_count();

  private:
    // Keys are hashes already, so hashing them again would gain nothing.
    struct Hasher {
        size_t operator()(u64 key) const { return key; }
    };
    /// Of a surface that has been drawn into.
    struct Drawn {
        u32 rows = 0;  // that the title has shown to use
        // The card holds pixels that memory has not got yet. Set by draws and colour clears, and
        // reset once they have been brought to memory.
        bool is_new = false;
        u32 flips = 0;

        /// What is shown again and again, nobody looks at in memory.
        bool is_frame() const { return flips >= many_flips; }
    };
    // Serves twice: for one surface, to tell that it is a frame, and for the whole run, after
    // which finish and rest keep memory less strictly up to date.
    static constexpr u32 many_flips = 8;
    /// For the log
    struct Counts {
        u32 draws = 0, draws_without_target = 0, failed_uploads = 0, clears = 0, shown = 0, not_shown = 0;
    };

    bool bind(const Target& target, bool needs_depth);
    gpu::RenderTarget* draw_into(const gpu::Surface& surface);
    void log_counts(u32 shown_address);
    gpu::Surface surface_of(const Surface& surface, const graphics::Rect& clip);
    graphics::Texture* texture(const BoundTexture& texture);
    const graphics::Pipeline* pipeline(const DrawSettings& settings, const CardVertices& vertices);
    const graphics::Shader* vertex_shader(const CardVertices& vertices, u64 key);
    void set_textures(const DrawSettings& settings);
    void set_states(const GraphicsChip& chip, const DrawSettings& settings);
    bool upload(const CardVertices& vertices, std::span<const u32> triangles, u32& first_index, s32& first_vertex);

    // The order of these members matters: each is built from references to those above it, the
    // device first.
    graphics::Owned<graphics::Device> device_;
    graphics::Owned<graphics::Commands> commands_ = graphics::commands_create(*device_);
    gpu::Painter painter_{*device_, *commands_};
    gpu::TextureStore textures_{*device_, *commands_};
    gpu::RenderTargets targets_{*device_, *commands_, painter_, textures_};
    GpuPresenter presenter_{*device_, *commands_, painter_};

    std::unordered_map<u64, graphics::Owned<graphics::Shader>, Hasher> vertex_shaders_, pixel_shaders_;
    std::unordered_map<u64, graphics::Owned<graphics::Pipeline>, Hasher> pipelines_;
    // Keys are physical addresses, unlike the guest addresses in surfaces_. draw_into converts
    // between the two.
    std::unordered_map<u32, Drawn> drawn_;  // by address
    std::vector<u32> surfaces_;             // the latest ones that were drawn into, by guest address
    // One for each counted draw, kept until take_count adds them up.
    std::vector<graphics::Owned<graphics::PixelCounter>> counters_;
    // Belong to targets_ and are set anew by bind, so they hold for the current draw or clear
    // only. depth_ is null when depth is not needed.
    gpu::RenderTarget *colour_ = nullptr, *depth_ = nullptr;
    // Null where the program reads no texture or the title gave none that can be used.
    std::array<graphics::Texture*, texture_stages> bound_textures_{};
    Counts counts_;
    u32 flips_ = 0;
    u32 memory_version_ = 0;  // grows when the title's memory may have changed within a frame
};

// ---- Surfaces and textures ----

/// As wide as its rows, and as high as the title has drawn so far.
gpu::Surface CardRenderer::surface_of(const Surface& surface, const graphics::Rect& clip) {
    constexpr u32 pitch_unit = 64, longest_side = 4096;
    // The width comes from the pitch, not from the clip: 2560 bytes at 4 a pixel are 640. So the
    // surface keeps its shape when the title draws into only a part of it.
    const u32 width = surface.pitch / std::max(surface.pixel_bytes, 1u);
    const u32 bottom = static_cast<u32>(clip.y) + clip.height;
    // Such a surface comes back without data, which draw_into answers with null; bind then fails
    // and the draw is left out.
    if (surface.bytes.empty() || surface.pitch % pitch_unit != 0 || width > longest_side || bottom > longest_side ||
        surface.pixel_bytes < 2) {
        return {};
    }
    gpu::Surface result{.data = guest::contiguous_window + surface.address};
    Drawn& drawn = drawn_[surface.address];
    // Rows only grow. After a clip down to 240 and one down to 480 the surface has 480 rows, and a
    // later clip down to 240 leaves it so; otherwise its layout would change from draw to draw.
    if (bottom > drawn.rows) {
        targets_.sync(result.data);  // a larger picture begins with what memory holds
        drawn.rows = bottom;
    }
    result.version = memory_version_;
    // Any size but 4 counts as two bytes here, since smaller ones were turned away above.
    const u32 format = surface.pixel_bytes == 4 ? format_lin_a8r8g8b8 : format_lin_r5g6b5;
    gpu::surface_layout_set({format, width, drawn.rows, 1, 1, surface.pitch, false}, result);
    return result;
}

/// Only so many surfaces are on the card at a time: the one that has not been used for longest goes back to memory.
gpu::RenderTarget* CardRenderer::draw_into(const gpu::Surface& surface) {
    constexpr std::size_t most_surfaces = 64;
    if (!surface.data) {
        return nullptr;
    }
    // Taken out and put in again at the end, so the front is always the one unused for longest.
    std::erase(surfaces_, surface.data);
    surfaces_.push_back(surface.data);
    if (surfaces_.size() > most_surfaces) {
        const u32 oldest = surfaces_.front();
        surfaces_.erase(surfaces_.begin());
        // Must come before forget, or the pixels that only the card has would be lost.
        targets_.sync(oldest);
        targets_.forget(oldest, 1);
        // The record goes as well, so if the surface returns, its rows and flips are counted from
        // nothing.
        drawn_.erase(oldest - guest::contiguous_window);
    }
    return targets_.draw_into(surface);
}

/// Makes surfaces the ones that are drawn into. Depth is as large as the colours, wherever it lies.
bool CardRenderer::bind(const Target& target, bool needs_depth) {
    const gpu::Surface colour = surface_of(target.colour, target.clip);
    colour_ = draw_into(colour);
    depth_ = nullptr;
    if (!colour_) {
        return false;
    }
    if (needs_depth && !(debug_flags() & no_depth)) {
        // Titles without memory for depth share one that lies nowhere.
        constexpr u32 nowhere = guest::ram_size - 64;
        // Spare depth from draw_settings lies in a buffer of the program, not in the title's
        // memory, which is how it is told apart here.
        const bool has_memory = guest::is_guest(target.depth.bytes.data());
        // Surfaces that are bound together have to agree in size, so depth takes over the layout
        // of the colours. The format is 24 bits even for titles with 16; set_states and clear
        // scale the values to suit.
        gpu::SurfaceLayout layout = gpu::surface_layout(colour);
        layout.format = format_lin_d24s8;
        gpu::Surface depth{.data = guest::contiguous_window + (has_memory ? target.depth.address : nowhere)};
        gpu::surface_layout_set(layout, depth);
        // Depth takes a place in surfaces_ too. The colours were moved to its end just before, so
        // making room cannot throw them out.
        depth_ = draw_into(depth);
    }
    return true;
}

graphics::Texture* CardRenderer::texture(const BoundTexture& texture) {
    const TextureLevel& image = texture.image;
    const gpu::SurfaceLayout layout{image.format,   image.width, image.height,   image.depth,
                                    texture.levels, image.pitch, texture.is_cube};
    for (auto& [address, drawn] : drawn_) {
        // One comparison tests both ends, as the difference is unsigned: for a texture at 0x1000,
        // a surface at 0x0800 gives 0xFFFFF800, far beyond its size.
        if (address - texture.address >= texture.texels.size() || !drawn.is_new) {
            continue;
        }
        const u32 data = guest::contiguous_window + address;
        gpu::Surface whole{.data = data};
        gpu::surface_layout_set(layout, whole);
        gpu::RenderTarget* const target = address == texture.address ? targets_.find(whole) : nullptr;
        if (target) {
            // Drawn pixels are used straight from the card, without a way through memory. The
            // second argument says that the texture is also the surface being drawn into, so bind
            // must have set colour_ before.
            return targets_.readable(*target, target == colour_);
        }
        // Only a part of the texture was drawn, or the title reads it in another way.
        targets_.sync(data);
        drawn.is_new = false;
        // Makes the store look at memory again, now that the pixels have arrived there. The loop
        // goes on, since several surfaces may lie within one texture.
        ++memory_version_;
    }
    return textures_.find({.data = guest::contiguous_window + texture.address,
                           .layout = layout,
                           .palette = image.format == format_p8 && image.palette ? guest::address_of(image.palette) : 0,
                           .version = memory_version_});
}

void CardRenderer::set_textures(const DrawSettings& settings) {
    for (u32 i = 0; i < texture_stages; ++i) {
        const BoundTexture& bound = settings.textures[i];
        // Nothing is set for such a stage; pixel_settings gives it the kind none.
        if (!bound_textures_[i]) {
            continue;
        }
        graphics::Sampler sampler = bound.sampler;
        // The border colour has to suit the format of the texture it is used with. A border of 0
        // needs no such care.
        if (sampler.border != 0) {
            sampler.border_format = graphics::texture_options(*bound_textures_[i]).format;
            sampler.border_channels = graphics::texture_options(*bound_textures_[i]).channels;
        }
        graphics::set_texture(*commands_, i, bound_textures_[i]);
        graphics::set_sampler(*commands_, i, sampler);
    }
}

// ---- Pipelines ----

/// RECOMP_GPU_DEBUG: one colour instead of what the combiners make.
void set_debug_colour(CombinerProgram& program) {
    constexpr u32 sources[] = {0, register_constant0, register_diffuse, register_texture0};
    // Choice 1 is constant 0, 2 the diffuse colour and 3 texture 0. Choice 0 leaves the title's
    // program as it is.
    if (const u32 choice = (debug_flags() & colour_mask) >> 4) {
        constexpr u32 opaque = 0x30 << 8;
        program.control = 0;
        // The final combiner makes A * B + (1 - A) * C + D. With the source in the lowest byte, D,
        // and the others zero, it comes out unchanged.
        program.final_abcd = sources[choice];
        program.final_efg = opaque;
    }
}

PixelShaderSettings pixel_settings(const DrawSettings& settings,
                                   const std::array<graphics::Texture*, texture_stages>& bound) {
    PixelShaderSettings pixel{.program = settings.combiners.program,
                              .alpha_compare = settings.state.alpha_compare,
                              .fog = settings.fog.is_on && settings.has_combiners ? FogMode::given : FogMode::none};
    set_debug_colour(pixel.program);
    for (u32 i = 0; i < texture_stages; ++i) {
        const BoundTexture& texture = settings.textures[i];
        // Goes by what is really bound, not by what the title has set, so a texture that was not
        // found is none. A cube is tested before depth.
        pixel.textures[i] = !bound[i]                 ? TextureKind::none
                            : texture.is_cube         ? TextureKind::cube
                            : texture.image.depth > 1 ? TextureKind::volume
                                                      : TextureKind::flat;
    }
    return pixel_shader_settings(pixel);
}

const graphics::Shader* CardRenderer::vertex_shader(const CardVertices& vertices, u64 key) {
    const auto [place, is_new] = vertex_shaders_.try_emplace(key);
    // The entry is made before the shader. If that fails, null stays in the map, and the same
    // program is not translated again at each draw.
    if (is_new) {
        place->second = gpu::cached_shader(*device_, graphics::Stage::vertex, key,
                                           vertex_program_hlsl(vertices.program, vertices.arrays));
    }
    return place->second.get();
}

const graphics::Pipeline* CardRenderer::pipeline(const DrawSettings& settings, const CardVertices& vertices) {
    gpu::PipelineKey key = gpu::pipeline_key(settings.state, graphics::Shape::triangles);
    // Uses bound_textures_ and, below, depth_, so both must belong to this draw already.
    key.pixel = pixel_settings(settings, bound_textures_);
    key.colour = graphics::Format::bgra8;
    key.depth = depth_ ? graphics::Format::depth24_stencil8 : graphics::Format::none;
    // Triangles are not cut off at the nearest and farthest depth.
    key.depth_clip = false;
    // The set of arrays goes into the hash, because the shader is written for them: the same
    // program with other arrays is another shader.
    const u64 program = gpu::hash_of(vertices.program.data(), vertices.program.size_bytes(), vertices.arrays);
    const auto [place, is_new] = pipelines_.try_emplace(gpu::hash_of(key, program));
    // May give null, if an earlier attempt failed. The draw is then skipped at once, without
    // building again.
    if (!is_new) {
        return place->second.get();
    }
    const graphics::Shader* const vertex = vertex_shader(vertices, program);
    graphics::Owned<graphics::Shader>& pixel = pixel_shaders_[gpu::hash_of(key.pixel)];
    // Several pipelines can share a pixel shader, for instance when only the blending differs.
    if (!pixel) {
        pixel = gpu::cached_shader(*device_, graphics::Stage::pixel, gpu::hash_of(key.pixel), combiner_hlsl(key.pixel));
    }
    std::vector<graphics::VertexElement> elements;
    for (u32 i = 0; i < attribute_count; ++i) {
        // Bit i stands for attribute i, so 0b1001 gives elements for 0 and 3. The others take
        // their value from the constants that set_states sends.
        if (vertices.arrays >> i & 1) {
            elements.push_back(
                {graphics::Semantic::texcoord + i, graphics::VertexFormat::float4, 0, vertices.offsets[i]});
        }
    }
    if (vertex && pixel) {
        place->second = gpu::pipeline_build(*device_, key, *vertex, *pixel, elements);
    }
    return place->second.get();
}

// ---- Draws ----

void CardRenderer::set_states(const GraphicsChip& chip, const DrawSettings& settings) {
    const graphics::TextureOptions& size = graphics::texture_options(*colour_->image);
    const f32 scale = targets_.quality().scale_x;
    const graphics::Rect& clip = settings.target.clip;
    const s32 right = clip.x + static_cast<s32>(clip.width), bottom = clip.y + static_cast<s32>(clip.height);
    // The title's pixels become those of the card: at scale 2, a clip of 640 by 480 covers 1280 by
    // 960.
    graphics::set_scissor(*commands_, gpu::scaled(gpu::Rect{clip.x, clip.y, right, bottom}, scale, scale));

    graphics::Raster raster = device_raster(settings.state);
    if (debug_flags() & no_culling) {
        raster.cull = graphics::Cull::none;
    }
    graphics::set_raster(*commands_, raster);
    // Without a depth surface the title's tests would have nothing to work on, so the default
    // state is used.
    graphics::set_depth_stencil(*commands_, depth_ ? device_depth_stencil(settings.state) : graphics::DepthStencil{});
    graphics::set_blend_constant(*commands_, rc_unpack(settings.state.blend_constant));

    // The greatest depth in the chip's units. Its reciprocal, in the constants below, brings the
    // title's depth to 0 to 1.
    const f32 deepest = settings.target.depth.pixel_bytes == 2 ? 0xFFFF : 0xFF'FFFF;
    // The program gives positions in the title's pixels, and the surface values bring them to the
    // range of the card, which is 2 wide. At scale 2 on an image 1280 wide the factor is 4 / 1280,
    // so x = 640 becomes 2. The height is negative, as rows count downwards.
    ProgramConstants program{.constants = chip.program.constants,
                             .attributes = chip.immediate,
                             .surface = {2 * scale / static_cast<f32>(size.width),
                                         -2 * scale / static_cast<f32>(size.height), 1 / deepest, 0},
                             .fog = fog_constants(settings.fog)};
    graphics::set_constants(*commands_, graphics::Stage::vertex, 0, program);

    PixelConstants pixel{};
    pixel_constants_set(settings.combiners.constants, pixel);
    // Debug choice 1 shows constant 0, which is replaced here so that the picture does not depend
    // on the title's value.
    if ((debug_flags() & colour_mask) >> 4 == 1) {
        pixel.final_constants[0] = {1, 0, 0, 1};
    }
    pixel.fog_colour = settings.fog.colour;
    pixel.alpha_reference.x = settings.state.alpha_reference;
    for (u32 i = 0; i < texture_stages; ++i) {
        const TextureLevel& image = settings.textures[i].image;
        // Titles address such textures in texels, but the card wants 0 to 1: for a width of 640,
        // the coordinate 320 becomes 0.5. Sizes of 0 are kept away from the division.
        const bool counts_texels = image.width && image.height && !texture_format_is_normalised(image.format);
        pixel.texture_scale[i] = counts_texels
                                     ? Vec4{1 / static_cast<f32>(image.width), 1 / static_cast<f32>(image.height), 1, 1}
                                     : Vec4{1, 1, 1, 1};
        pixel.texture_offset[i] = settings.textures[i].offset_matrix;
    }
    graphics::set_constants(*commands_, graphics::Stage::pixel, 0, pixel);
}

bool CardRenderer::upload(const CardVertices& vertices, std::span<const u32> triangles, u32& first_index,
                          s32& first_vertex) {
    const u32 size = static_cast<u32>(vertices.bytes.size());
    // One stride more than needed, as the vertices are moved up to a multiple of the stride.
    const graphics::Slice slice = graphics::scratch(*commands_, size + vertices.stride);
    if (!slice.buffer) {
        return false;
    }
    // Rounds up: with an offset of 100 and a stride of 32 this is vertex 4, at byte 128 and so 28
    // bytes into the slice.
    const u32 place = (slice.offset + vertices.stride - 1) / vertices.stride;  // whole vertices from the buffer's start
    std::ranges::copy(vertices.bytes, slice.data + (u64{place} * vertices.stride - slice.offset));
    // The buffer is bound from its start; first_vertex leads to the right place.
    graphics::set_vertices(*commands_, 0, slice.buffer, 0, vertices.stride);
    first_vertex = static_cast<s32>(place);

    // Aligned to 4, so that the offset divided by 4 is a whole index.
    const graphics::Slice indices = graphics::scratch(*commands_, static_cast<u32>(triangles.size_bytes()), 4);
    if (!indices.buffer) {
        return false;
    }
    std::ranges::copy(triangles, reinterpret_cast<u32*>(indices.data));
    graphics::set_indices(*commands_, indices.buffer, 0, graphics::IndexSize::four_bytes);
    first_index = indices.offset / 4;
    return true;
}

void CardRenderer::draw(const GraphicsChip& chip, const DrawSettings& settings, const CardVertices& vertices,
                        std::span<const u32> triangles) {
    // Depth is bound only when a test needs it. This must come first, since textures and pipeline
    // ask for colour_ and depth_.
    if (!bind(settings.target, settings.state.depth_test || settings.state.stencil_test)) {
        ++counts_.draws_without_target;
        return;
    }
    for (u32 i = 0; i < texture_stages; ++i) {
        const bool is_read = texture_mode(settings.combiners.program, i) != TextureMode::none;
        const BoundTexture& bound = settings.textures[i];
        // Stages that are not read are left out, which spares the search and the bringing of
        // pixels to memory.
        bound_textures_[i] = is_read && !bound.texels.empty() ? texture(bound) : nullptr;
    }
    const graphics::Pipeline* const chosen = pipeline(settings, vertices);
    if (!chosen ||
        !graphics::set_targets(*commands_, {colour_->image.get()}, {depth_ ? depth_->image.get() : nullptr})) {
        return;
    }
    graphics::set_pipeline(*commands_, *chosen);
    graphics::set_primitive(*commands_, graphics::Primitive::triangles);
    set_textures(settings);
    set_states(chip, settings);
    u32 first_index;
    s32 first_vertex;
    // Comes before the counter begins, so that a failed upload leaves no count open.
    if (!upload(vertices, triangles, first_index, first_vertex)) {
        ++counts_.failed_uploads;
        return;
    }
    const bool is_counted = chip.word(Method::count_enable) != 0;
    if (is_counted) {
        counters_.push_back(graphics::pixel_counter_create(*device_));
        graphics::pixel_count_begin(*commands_, *counters_.back());
    }
    graphics::draw_indexed(*commands_, static_cast<u32>(triangles.size()), first_index, first_vertex);
    if (is_counted) {
        graphics::pixel_count_end(*commands_);
    }
    ++counts_.draws;
    colour_->changed();
    // Set only when triangles have really been drawn; from now on texture and finish take notice
    // of this surface.
    drawn_[settings.target.colour.address].is_new = true;
}

void CardRenderer::clear(const Target& target, const ClearValues& values) {
    ++counts_.clears;
    // Colours are bound even if only depth is cleared, because bind takes the size of depth from
    // them.
    if (!bind(target, values.depth || values.stencil) ||
        !graphics::set_targets(*commands_, {colour_->image.get()}, {depth_ ? depth_->image.get() : nullptr})) {
        return;
    }
    graphics::Clear wanted;
    if (values.colour) {
        wanted.colour = rc_unpack(*values.colour);
        colour_->changed();
        drawn_[target.colour.address].is_new = true;
    }
    if (depth_ && values.depth) {
        // Goes from the chip's units to 0 to 1: 0xFFFF in 16 bits and 0xFFFFFF in 24 both become
        // 1.
        wanted.depth = static_cast<f32>(*values.depth) / (target.depth.pixel_bytes == 2 ? 0xFFFF : 0xFF'FFFF);
    }
    // Stencil lies in the same surface as depth, so without that surface there is nothing to
    // clear.
    if (depth_) {
        wanted.stencil = values.stencil;
    }
    const f32 scale = targets_.quality().scale_x;
    const graphics::Rect& clip = target.clip;
    const graphics::Rect area = gpu::scaled(
        gpu::Rect{clip.x, clip.y, clip.x + static_cast<s32>(clip.width), clip.y + static_cast<s32>(clip.height)}, scale,
        scale);
    graphics::clear(*commands_, wanted, {&area, 1});
}

u64 CardRenderer::take_count() {
    // Without counted draws there is no wait for the card.
    if (counters_.empty()) {
        return 0;
    }
    // The counters have their numbers only when the card is done with the draws.
    graphics::fence_wait(*device_, graphics::submit(*commands_));
    u64 pixels = 0;
    for (const auto& counter : counters_) {
        pixels += graphics::pixel_count(*counter).value_or(0);
    }
    counters_.clear();
    const f32 scale = targets_.quality().scale_x;
    // At scale 2 each of the title's pixels is four on the card, so 1002 counted ones give 250.5,
    // rounded to 251.
    return static_cast<u64>(static_cast<f64>(pixels) / (scale * scale) + 0.5);
}

void CardRenderer::finish() {
    graphics::fence_wait(*device_, graphics::submit(*commands_));
    for (auto& [address, drawn] : drawn_) {
        // The order counts: for a frame the exchange is not reached, so is_new stays set and a
        // texture made from it still finds its pixels.
        if (!drawn.is_frame() && std::exchange(drawn.is_new, false)) {
            read_back(address);
        }
    }
    // After a fence the title may write what it likes. Games do so between frames, when all is looked at anyway.
    memory_version_ += flips_ < many_flips;
}

void CardRenderer::rest() {
    // Once the title shows frames steadily, a pause no longer costs a wait for the card.
    if (flips_ < many_flips) {
        finish();
    }
}

// ---- Frames ----

void CardRenderer::flip(const ShownSurface& surface) {
    presenter_.keep_pace();
    // Makes an entry if the surface was never drawn into. Its rows are then 0, and no target is
    // looked for.
    Drawn& drawn = drawn_[surface.address];
    ++drawn.flips;
    ++flips_;
    gpu::RenderTarget* target = nullptr;
    if (surface.pixel_bytes && drawn.rows) {
        const u32 format = surface.pixel_bytes == 4 ? format_lin_a8r8g8b8 : format_lin_r5g6b5;
        gpu::Surface whole{.data = guest::contiguous_window + surface.address};
        // Must describe the surface just as surface_of did, with the same rows and format, or the
        // target may not be found.
        gpu::surface_layout_set({format, surface.pitch / surface.pixel_bytes, drawn.rows, 1, 1, surface.pitch, false},
                                whole);
        target = targets_.find(whole);
    }
    // Without a target nothing new is presented, but the frame still counts and its commands are
    // still sent.
    if (target) {
        presenter_.show(*targets_.readable(*target));
    }
    ++(target ? counts_.shown : counts_.not_shown);
    log_counts(surface.address);
    // Sends the commands without waiting, so the title can go on with the next frame meanwhile.
    graphics::submit(*commands_);
    gpu::overlay_end_frame();
    textures_.next_frame();
    targets_.next_frame();
}

/// Says every few seconds what the card has done.
void CardRenderer::log_counts(u32 shown_address) {
    // At 59.94 frames a second, 300 flips are about 5 seconds.
    constexpr u32 interval = 300;
    if (flips_ % interval != 0) {
        return;
    }
    const Counts& c = counts_;
    std::fprintf(
        stderr,
        "[GPU11] frame %u: %u draws, %u without a target, %u map failures, %u clears; flips %u shown / %u with "
        "no target (shown %08X); %zu targets\n",
        flips_, c.draws, c.draws_without_target, c.failed_uploads, c.clears, c.shown, c.not_shown, shown_address,
        surfaces_.size());
    // The numbers start from zero again, so each line tells of its own interval and not of the
    // whole run.
    counts_ = {};
}

CardRenderer* renderer = nullptr;  // never destroyed, as the thread that uses it

CardRenderer* start_renderer() {
    graphics::Owned<graphics::Device> device = graphics::device_create();
    if (!device) {
        std::fprintf(stderr, "[GPU11] no graphics device: %s; GPU rendering off\n",
                     graphics::last_error().text.c_str());
        return nullptr;
    }
    // Has to be open before the first pipeline asks for cached shaders.
    gpu::cache::open_shaders(gpu::cache::cache_folder());
    std::fprintf(stderr, "  [GPU] drawing on the graphics card (%s)\n", graphics::limits(*device).card.c_str());
    return new CardRenderer(std::move(device));
}

}  // namespace

bool nv2a_gpu_enabled() {
    return platform::is_switched_on("RECOMP_GPU");
}

bool nv2a_gpu_start() {
    // Runs once. Later calls give the same answer, so a start that failed is not tried again.
    static const bool has_started = (renderer = start_renderer()) != nullptr;
    return has_started;
}

void nv2a_gpu_draw(const GraphicsChip& chip, const DrawSettings& settings, const CardVertices& vertices,
                   std::span<const u32> triangles) {
    renderer->draw(chip, settings, vertices, triangles);
}

u64 nv2a_gpu_take_count() {
    return renderer->take_count();
}

void nv2a_gpu_clear(const Target& target, const ClearValues& values) {
    renderer->clear(target, values);
}

void nv2a_gpu_flip(const ShownSurface& surface) {
    renderer->flip(surface);
}

void nv2a_gpu_finish() {
    renderer->finish();
}

void nv2a_gpu_rest() {
    renderer->rest();
}

void nv2a_gpu_read_back(u32 address) {
    renderer->read_back(address);
}

}  // namespace nv2a
