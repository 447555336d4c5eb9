// Starts the device, keeps its states and resources, and shows its pictures.
#include "d3d8/device.h"

#include <algorithm>
#include <bit>
#include <chrono>
#include <cstdio>

#include "gpu/pipelines.h"
#include "gpu/textures.h"
#include "nv2a/combiner_evaluation.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace d3d8 {
namespace {

constexpr u32 back_buffer_format = nv2a::format_x8r8g8b8, back_depth_format = nv2a::format_d24s8;

u64 milliseconds() {
    using namespace std::chrono;
    return static_cast<u64>(duration_cast<std::chrono::milliseconds>(steady_clock::now().time_since_epoch()).count());
}

constexpr GammaRamp unchanged_colours() {
    GammaRamp ramp{};
    for (auto& channel : ramp) {
        for (u32 i = 0; i < channel.size(); ++i) {
            channel[i] = static_cast<u16>(i * 0x101);
        }
    }
    return ramp;
}

constexpr Palette grey_shades() {
    Palette colours{};
    for (u32 i = 0; i < colours.size(); ++i) {
        colours[i] = 0xFF00'0000 | i * 0x01'0101;
    }
    return colours;
}

/// The largest number of samples that the card has, up to the one that is asked for.
u32 possible_samples(const graphics::Limits& limits, u32 asked, const char* what) {
    u32 count = std::min(asked, 8u);
    while (count > 1 && !(std::has_single_bit(count) && limits.sample_counts & count)) {
        --count;
    }
    if (count != asked) {
        std::fprintf(stderr, "D3D8: %s has %u samples instead of %u\n", what, count, asked);
    }
    return count;
}

}  // namespace

// ---- Beginning and end ----

std::unique_ptr<Device> Device::create(const DeviceOptions& options) {
    std::unique_ptr<Device> device(new Device(options));
    if (!device->start()) {
        std::fprintf(stderr, "D3D8: no device: %s\n", graphics::last_error().text.c_str());
        return nullptr;
    }
    std::fprintf(stderr, "D3D8: Device created (%ux%u)\n", options.width, options.height);
    return device;
}

Device::~Device() {
    if (device_) {
        graphics::device_finish(*device_);
    }
}

bool Device::start() {
    device_ = graphics::device_create({.window = options_.window});
    commands_ = device_ ? graphics::commands_create(*device_) : nullptr;
    if (!commands_) {
        return false;
    }
    if (options_.window) {
        screen_ = graphics::screen_create(*device_, options_.window, gpu::cached_screen_code);
        if (!screen_) {
            return false;
        }
    }
    constexpr u32 one_sample = 0x11;
    const auto [width, height] = std::pair(options_.width, options_.height);
    set_initial_states();
    return create_render_target(width, height, back_buffer_format, one_sample, back_buffer_) == Result::ok &&
           create_depth_surface(width, height, back_depth_format, one_sample, back_depth_) == Result::ok &&
           set_targets(nullptr, nullptr) == Result::ok;
}

void Device::set_initial_states() {
    constexpr std::pair<RenderState, u32> values[] = {
        {render_depth_test, 1},     {render_fill_mode, 3},    {render_shade_mode, 2}, {render_depth_write, 1},
        {render_source_blend, 2},   {render_target_blend, 1}, {render_culling, 3},    {render_depth_function, 4},
        {render_alpha_function, 8}, {render_colour_mask, 15},
    };
    for (const auto& [state, value] : values) {
        states_.render[state] = value;
    }
    for (u32 i = 0; i < states_.stages.size(); ++i) {
        auto& stage = states_.stages[i];
        const bool is_first = i == 0;
        stage[stage_colour_operation] =
            static_cast<u32>(is_first ? nv2a::TextureOperation::modulate : nv2a::TextureOperation::disable);
        stage[stage_alpha_operation] =
            static_cast<u32>(is_first ? nv2a::TextureOperation::select_argument1 : nv2a::TextureOperation::disable);
        stage[stage_colour_argument1] = stage[stage_alpha_argument1] = nv2a::argument_texture;
        stage[stage_colour_argument2] = stage[stage_alpha_argument2] = nv2a::argument_current;
        stage[stage_coordinates] = i;
    }
    states_.transforms.fill(identity);
    palettes_.fill(grey_shades());
    gamma_ = unchanged_colours();
    for (nv2a::Register& attribute : program_constants_.attributes) {
        attribute = {0, 0, 0, 1};
    }
    constexpr u32 diffuse = 3;
    program_constants_.attributes[diffuse] = {1, 1, 1, 1};
    set_viewport({.width = static_cast<f32>(options_.width), .height = static_cast<f32>(options_.height)});
}

// ---- Frames ----

void Device::clear(u32 flags, u32 colour, f32 depth, u8 stencil) {
    ++counts_.clears;
    graphics::Clear values;
    if (flags & clear_colour) {
        values.colour = nv2a::rc_unpack(colour);
    }
    if (flags & clear_depth) {
        values.depth = depth;
    }
    if (flags & clear_stencil) {
        values.stencil = stencil;
    }
    if (bind_targets()) {
        graphics::clear(*commands_, values);
    }
}

Result Device::present() {
    ++counts_.presents;
    log_counts();
    graphics::Texture& picture = *back_buffer_->target().texture;
    if (!screen_) {
        graphics::submit(*commands_);
    } else if (gamma_ == unchanged_colours()) {
        graphics::present(*commands_, *screen_, picture);
    } else {
        u8 tables[3][256];
        for (u32 i = 0; i < 3; ++i) {
            std::ranges::transform(gamma_[i], tables[i], [](u32 value) { return (value + 0x80) / 0x101; });
        }
        graphics::present(*commands_, *screen_, picture, {.gamma = tables});
    }
    return graphics::fence_wait(*device_, 0) ? Result::ok : Result::failed;  // only a lost device fails
}

/// Says every two seconds what the device has done.
void Device::log_counts() {
    constexpr u64 interval = 2000;
    const u64 now = milliseconds();
    if (counted_since_ == 0) {
        counted_since_ = now;
    }
    const f64 elapsed = static_cast<f64>(now - counted_since_);
    if (elapsed < interval) {
        return;
    }
    const Counts& c = counts_;
    std::fprintf(stderr,
                 "  [D3D] %.1fs: %u present (%.1f fps), %u begin, %u end, %u clear, %u draw, %u xform, %u rs, %u tex\n",
                 elapsed / 1000, c.presents, c.presents * 1000 / elapsed, c.begins, c.ends, c.clears, c.draws,
                 c.transforms, c.render_states, c.textures);
    counts_ = {};
    counted_since_ = now;
}

std::vector<u8> Device::read(graphics::Texture& image, const graphics::Level& level, const graphics::Box& box) {
    graphics::TextureOptions options = graphics::texture_options(image);
    if (options.samples == 1) {
        return graphics::texture_read(*commands_, image, level, box);
    }
    options.samples = 1;
    const graphics::Owned<graphics::Texture> mean = graphics::texture_create(*device_, options);
    return mean && graphics::texture_resolve(*commands_, *mean, image)
               ? graphics::texture_read(*commands_, *mean, {}, box)
               : std::vector<u8>{};
}

// ---- States ----

void Device::set_render_state(u32 state, u32 value) {
    ++counts_.render_states;
    if (state < states_.render.size()) {
        states_.render[state] = value;
    }
}

void Device::set_stage_state(u32 stage, u32 state, u32 value) {
    if (stage < states_.stages.size() && state < states_.stages[stage].size()) {
        states_.stages[stage][state] = value;
    }
}

void Device::set_transform(u32 index, const Mat4& matrix) {
    ++counts_.transforms;
    if (index < states_.transforms.size()) {
        states_.transforms[index] = matrix;
    }
}

void Device::set_viewport(const graphics::Viewport& viewport) {
    states_.viewport = viewport;
    // Vertex programs turn clip space into pixels by themselves.
    const f32 x = viewport.width / 2, y = viewport.height / 2;
    const f32 depth = viewport.far_depth - viewport.near_depth;
    program_constants_.constants[nv2a::viewport_scale_constant] = {x, -y, depth, 0};
    program_constants_.constants[nv2a::viewport_offset_constant] = {viewport.x + x, viewport.y + y, viewport.near_depth,
                                                                    0};
}

void Device::set_light(u32 index, const nv2a::Light& light) {
    if (index < states_.lights.size()) {
        states_.lights[index] = light;
    }
}

void Device::enable_light(u32 index, bool on) {
    if (index < states_.lights.size()) {
        const u32 bit = 1 << index;
        states_.enabled_lights = static_cast<u8>(on ? states_.enabled_lights | bit : states_.enabled_lights & ~bit);
    }
}

Result Device::create_vertex_shader(ProgramWords words, u32& handle) {
    if (words.empty()) {
        return Result::invalid_argument;
    }
    const auto free = std::ranges::find_if(programs_, [](const auto& program) { return program.instructions.empty(); });
    if (free == programs_.end()) {
        std::fputs("D3D8 VSH: No free shader slots\n", stderr);
        return Result::out_of_memory;
    }
    for (const std::array<u32, 4>& word : words.first(std::min<size_t>(words.size(), nv2a::program_slots))) {
        free->instructions.push_back(nv2a::vertex_instruction_decode(word));
        if (free->instructions.back().is_last) {
            break;
        }
    }
    handle = first_program_handle + static_cast<u32>(free - programs_.begin());
    return Result::ok;
}

Result Device::delete_vertex_shader(u32 handle) {
    const u32 index = handle - first_program_handle;
    if (index >= programs_.size()) {
        return Result::invalid_argument;
    }
    programs_[index] = {};
    return Result::ok;
}

void Device::set_vertex_constants(u32 first, std::span<const nv2a::Register> values) {
    auto& constants = program_constants_.constants;
    if (first < constants.size()) {
        std::ranges::copy(values.first(std::min(values.size(), constants.size() - first)), &constants[first]);
    }
}

// ---- Resources ----

Result Device::create_texture(const TextureOptions& asked, std::shared_ptr<Texture>& texture) {
    TextureOptions options = asked;
    if (options.kind == graphics::TextureKind::cube) {
        options.height = options.width;
    }
    if (!options.width || !options.height || !options.depth) {
        return Result::invalid_argument;
    }
    if (options.levels == 0) {
        options.levels = nv2a::texture_level_count(options.width, options.height, options.depth);
    }
    std::shared_ptr<graphics::Texture> image =
        graphics::texture_create(*device_, {.kind = options.kind,
                                            .format = gpu::card_format(options.format),
                                            .width = options.width,
                                            .height = options.height,
                                            .depth = options.depth,
                                            .levels = options.levels,
                                            .target = options.is_target,
                                            .channels = nv2a::texture_format(options.format).channels});
    if (!image) {
        std::fprintf(stderr, "D3D8: a texture of %ux%u cannot be made (format %u): %s\n", options.width, options.height,
                     options.format, graphics::last_error().text.c_str());
        return last_result();
    }
    texture = std::make_shared<Texture>(*this, options, std::move(image));
    return Result::ok;
}

Result Device::create_vertex_buffer(u32 size, u32 vertex_format, std::shared_ptr<Buffer>& buffer) {
    graphics::Owned<graphics::Buffer> made = graphics::buffer_create(*device_, size);
    if (!made) {
        return last_result();
    }
    buffer = std::make_shared<Buffer>(*this, std::move(made), vertex_format);
    return Result::ok;
}

Result Device::create_index_buffer(u32 size, graphics::IndexSize indices, std::shared_ptr<Buffer>& buffer) {
    return create_vertex_buffer(
        size, indices == graphics::IndexSize::four_bytes ? index_format_four_bytes : index_format_two_bytes, buffer);
}

Result Device::create_render_target(u32 width, u32 height, u32 format, u32 samples, std::shared_ptr<Surface>& surface) {
    return create_surface("a render target", {.width = width, .height = height}, format, samples, surface);
}

Result Device::create_depth_surface(u32 width, u32 height, u32 format, u32 samples, std::shared_ptr<Surface>& surface) {
    if (gpu::card_format(format) == graphics::Format::r16_float) {
        std::fputs("D3D8: F16 depth surface falling back to D16\n", stderr);
        format = nv2a::format_d16;
    }
    return create_surface("a depth surface", {.width = width, .height = height}, format, samples, surface);
}

Result Device::create_surface(const char* what, graphics::TextureOptions image, u32 format, u32 samples,
                              std::shared_ptr<Surface>& surface) {
    if (!image.width || !image.height) {
        return Result::invalid_argument;
    }
    const u32 across = std::max(samples >> 4 & 15, 1u), down = std::max(samples & 15, 1u);
    image.format = gpu::card_format(format);
    image.samples = possible_samples(limits(), across * down, what);
    image.target = true;
    std::shared_ptr<graphics::Texture> made = graphics::texture_create(*device_, image);
    if (!made) {
        std::fprintf(stderr, "D3D8: %s of %ux%u cannot be made (format %u): %s\n", what, image.width, image.height,
                     format, graphics::last_error().text.c_str());
        return last_result();
    }
    surface = std::make_shared<Surface>(*this, std::move(made), format);
    return Result::ok;
}

Result Device::get_surface(const std::shared_ptr<Texture>& texture, const graphics::Level& level,
                           std::shared_ptr<Surface>& surface) {
    if (!texture || !texture->has(level)) {
        return Result::invalid_argument;
    }
    surface = std::make_shared<Surface>(*this, texture, level);
    return Result::ok;
}

Result Device::set_texture(u32 stage, const std::shared_ptr<Texture>& texture) {
    ++counts_.textures;
    if (stage >= textures_.size()) {
        return Result::invalid_argument;
    }
    textures_[stage] = texture;
    if (texture) {
        texture->set_palette(stage);
    }
    u32& operation = states_.stages[stage][stage_colour_operation];
    if (!texture) {
        operation = static_cast<u32>(nv2a::TextureOperation::disable);
    } else if (operation == static_cast<u32>(nv2a::TextureOperation::disable)) {
        operation = static_cast<u32>(nv2a::TextureOperation::modulate);
    }
    return Result::ok;
}

std::shared_ptr<Texture> Device::texture(u32 stage) const {
    return stage < textures_.size() ? textures_[stage].lock() : nullptr;
}

void Device::set_vertices(const std::shared_ptr<Buffer>& buffer, u32 stride) {
    vertices_ = buffer;
    stride_ = stride;
}

void Device::set_indices(const std::shared_ptr<Buffer>& buffer, u32 first_vertex) {
    indices_ = buffer;
    first_vertex_ = first_vertex;
}

Result Device::set_targets(std::shared_ptr<Surface> colour, std::shared_ptr<Surface> depth) {
    const auto can_hold = [](const std::shared_ptr<Surface>& surface, bool has_depth) {
        const graphics::TextureOptions image = graphics::texture_options(*surface->target().texture);
        return image.target && graphics::format_is_depth(image.format) == has_depth;
    };
    colour_ = back_buffer_;
    depth_ = back_depth_;
    if (colour && !can_hold(colour, false)) {
        std::fputs("D3D8: SetRenderTarget on non-renderable surface\n", stderr);
        return Result::invalid_argument;
    }
    if (depth && !can_hold(depth, true)) {
        std::fputs("D3D8: SetRenderTarget with non-depth stencil surface\n", stderr);
        depth = nullptr;
    }
    colour_ = colour ? std::move(colour) : back_buffer_;
    depth_ = depth ? std::move(depth) : back_depth_;
    return Result::ok;
}

Result Device::set_palette(u32 number, const Palette* colours) {
    if (number >= palettes_.size()) {
        return Result::invalid_argument;
    }
    palettes_[number] = colours ? *colours : grey_shades();
    if (const std::shared_ptr<Texture> bound = texture(number); bound && bound->options().format == nv2a::format_p8) {
        bound->refresh();
    }
    return Result::ok;
}

}  // namespace d3d8
