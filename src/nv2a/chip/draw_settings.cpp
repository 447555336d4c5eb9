// Finds surfaces and textures in memory, and gathers all other states.
#include "nv2a/chip/draw_settings.h"

#include <bit>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"
#include "nv2a/texture_stages.h"
#include "runtime/log_limit.h"

namespace nv2a {

namespace {

// Turns the words that the title has written into the chip's methods into what a draw works with:
// target surfaces, textures with their samplers, fog, combiners and vertex arrays. draw_settings
// begins with draw_target, which cuts the clip rectangle and finds colour and depth memory, and
// then goes through the texture stages. Memory that cannot be used shows as empty bytes or texels,
// not as an error, and callers test for that. The one thing changed in the chip is
// chip.spare_depth, which stands in when a title gives no usable depth memory.
constexpr u32 low(u32 word) {
    return word & 0xFFFF;
}
constexpr u32 high(u32 word) {
    return word >> 16;
}

u32 colour_bytes(const GraphicsChip& chip) {
    const u32 format = chip.word(Method::surface_format) & 15, width = high(chip.word(Method::clip_x));
    switch (format) {
        case 9:
            return 1;
        case 1:
        case 2:
        case 3:
        case 10:
            return 2;
        default:
            // A format without a size of its own takes the size from the rows: a pitch of 2560
            // bytes over a clip 640 wide gives 4. A width of 0 gives 0, which colour_surface takes
            // as nothing to draw into.
            return format >= 4 && format <= 8 ? 4 : width ? low(chip.word(Method::surface_pitches)) / width : 0;
    }
}

u32 depth_bytes(const GraphicsChip& chip) {
    constexpr u32 depth_16 = 1;
    return (chip.word(Method::surface_format) >> 4 & 15) == depth_16 ? 2 : 4;
}

/// Bytes of a surface from its begin to the end of the clip rectangle; 0 when there is nothing to draw into.
u64 surface_size(u32 pitch, u32 pixel_bytes, const graphics::Rect& clip) {
    if (!pitch || !clip.width || !clip.height) {
        return 0;
    }
    // The last row counts only up to the right edge of the clip, so that a surface at the very end
    // of memory still fits. A pitch of 2560 with a clip of 320 by 480 at 0,0 and 4 bytes a pixel
    // needs 479 * 2560 + 1280 = 1227520 bytes.
    const u64 last_row = static_cast<u64>(clip.y) + clip.height - 1;
    return last_row * pitch + (static_cast<u64>(clip.x) + clip.width) * pixel_bytes;
}

Surface colour_surface(const GraphicsChip& chip, const graphics::Rect& clip) {
    const u32 offset = chip.word(Method::colour_surface);
    const u64 address = chip.objects.address(Method::memory_colour, offset);
    Surface surface{.address = static_cast<u32>(address),
                    .pitch = low(chip.word(Method::surface_pitches)),
                    .pixel_bytes = colour_bytes(chip)};
    const u64 size = surface_size(surface.pitch, surface.pixel_bytes, clip);
    // These cases are no errors and give no message. The surface keeps its address and pitch, but
    // its bytes stay empty.
    if (!offset || !size || !surface.pixel_bytes) {
        return surface;
    }
    surface.bytes = chip_memory_writable(address, size);
    static runtime::LogLimit limit(1);
    // The limit is asked last, so that draws that succeed do not use up the one message.
    if (surface.bytes.empty() && limit.passes()) {
        std::fprintf(stderr,
                     "  [GPU] REFUSING to draw surface 0x%08X..0x%08X: the title has no such memory for the chip\n",
                     surface.address, static_cast<u32>(address + size));
    }
    return surface;
}

Surface depth_surface(const GraphicsChip& chip, const graphics::Rect& clip) {
    const u32 offset = chip.word(Method::depth_surface);
    const u64 address = chip.objects.address(Method::memory_depth, offset);
    Surface surface{.address = static_cast<u32>(address),
                    .pitch = high(chip.word(Method::surface_pitches)),
                    .pixel_bytes = depth_bytes(chip)};
    const u64 row = (static_cast<u64>(clip.x) + clip.width) * surface.pixel_bytes;
    // With a pitch shorter than a row the rows would overlap. The bytes then stay empty, and
    // draw_target turns to use_spare_depth.
    if (offset && surface.pitch >= row) {
        surface.bytes = chip_memory_writable(address, surface_size(surface.pitch, surface.pixel_bytes, clip));
    }
    return surface;
}

/// For titles that leave out where depth lies, or say too little.
void use_spare_depth(GraphicsChip& chip, Target& target) {
    Surface& depth = target.depth;
    SpareDepth& spare = chip.spare_depth;
    const u32 pitch = (static_cast<u32>(target.clip.x) + target.clip.width) * depth.pixel_bytes;
    const u64 size = (static_cast<u64>(target.clip.y) + target.clip.height) * pitch;
    // The buffer is kept while address and row length stay the same and it is large enough, so
    // depth lasts from draw to draw. A lower clip goes on using the larger buffer.
    if (spare.address != depth.address || spare.pitch != pitch || spare.bytes.size() < size) {
        // Draws that still wait may point into the old bytes, which the next line gives up.
        raster_finish();
        // All bits set is the greatest depth, so nearer pixels pass a less-than test though nobody
        // has cleared the buffer.
        spare = {depth.address, pitch, std::vector<u8>(size, 0xFF)};
    }
    depth.pitch = pitch;
    depth.bytes = spare.bytes;
}

graphics::Sampler sampler(const GraphicsChip& chip, u32 first_word, u32 levels) {
    using namespace graphics;
    // Each direction has 4 bits, 8 bits apart. A word of 0x00030201 repeats u, mirrors v and
    // clamps w; kinds beyond the table clamp as well.
    const auto wrap = [wraps = chip.word(Method::texture_wraps, first_word)](u32 bit) {
        constexpr Wrap kinds[] = {Wrap::clamp, Wrap::repeat, Wrap::mirror, Wrap::clamp, Wrap::border};
        const u32 kind = wraps >> bit & 15;
        return kind < std::size(kinds) ? kinds[kind] : Wrap::clamp;
    };
    const u32 filters = chip.word(Method::texture_filter, first_word);
    const u32 minify = filters >> 16 & 0xFF, magnify = filters >> 24 & 15;
    // Minify filters 1 and 2 look at the largest level alone; those from 3 on choose among levels.
    const bool uses_levels = levels > 1 && minify >= 3;
    Sampler result;
    // Even values are linear within a level, while 5 and 6 are linear between levels. So 4 is
    // linear within one level, 5 blends two levels of point samples, and 6 does both.
    result.minify = minify <= 6 && minify % 2 == 0 ? Filter::linear : Filter::point;
    result.magnify = magnify == 1 ? Filter::point : Filter::linear;
    result.between_levels = minify == 5 || minify == 6 ? Filter::linear : Filter::point;
    result.u = wrap(0);
    result.v = wrap(8);
    result.w = wrap(16);
    result.border = chip.word(Method::texture_border, first_word);
    result.last_level = uses_levels ? static_cast<u8>(levels - 1) : 0;
    return result;
}

BoundTexture texture(const GraphicsChip& chip, u32 stage) {
    // The states of a stage lie 16 words after those of the stage before: stage 2 begins at word
    // 32.
    const u32 first_word = 16 * stage;
    const auto word = [&](Method method) { return chip.word(method, first_word); };
    const u32 format = word(Method::texture_format);
    const auto memory = [](u32 is_second) { return is_second ? Method::memory_textures_b : Method::memory_textures_a; };

    BoundTexture result;
    TextureLevel& image = result.image;
    image.format = format >> 8 & 0xFF;
    result.is_cube = (format & 4) != 0;
    // These formats hold each side as a power of two, so 8 in the width bits means 256 texels. The
    // others give width and height in texels, with a pitch in bytes.
    if (texture_format_is_normalised(image.format)) {
        image.width = 1 << (format >> 20 & 15);
        image.height = 1 << (format >> 24 & 15);
        image.depth = 1 << (format >> 28);
        // A title may ask for no level or for more than the size allows; at least one is kept.
        result.levels = std::clamp(format >> 16 & 15, 1u, texture_level_count(image.width, image.height, image.depth));
    } else {
        image.width = high(word(Method::texture_size));
        image.height = low(word(Method::texture_size));
        image.pitch = high(word(Method::texture_pitch));
    }
    result.sampler = sampler(chip, first_word, result.levels);
    // The words hold the bits of floats and are copied unconverted. Method values are byte
    // offsets, hence the division by 4.
    std::memcpy(&result.offset_matrix, &chip.words[0][static_cast<u32>(Method::texture_offset_matrix) / 4 + first_word],
                sizeof(result.offset_matrix));

    const bool has_size = image.width && image.height && (image.pitch || texture_format_is_normalised(image.format));
    const u64 address = chip.objects.address(memory(format & 2), word(Method::texture_offset));
    result.address = static_cast<u32>(address);
    // Size and sampler stay filled in, but the empty texels tell later steps that this stage has
    // no picture.
    if (!address || !has_size) {
        return result;
    }
    const u64 one_face = image.pitch
                             ? u64{image.pitch} * (image.height - 1) + texture_row_size(image.format, image.width)
                             : texture_levels_size(image.format, image.width, image.height, result.levels, image.depth);
    result.face_size = texture_face_size(image.format, image.width, image.height, result.levels, image.pitch);
    // A cube needs five whole steps from face to face, and then the last face itself.
    result.texels = chip_memory(address, one_face + (result.is_cube ? 5 * result.face_size : 0));

    constexpr u32 palette_size = 256 * sizeof(u32), is_second = 1;
    const u32 palette = word(Method::texture_palette);
    // Bit 0 chooses the memory and the lower 6 bits are no part of the offset: 0x12341 is offset
    // 0x12340 in the second memory.
    const auto colours = chip_memory(chip.objects.address(memory(palette & is_second), palette & ~0x3Fu), palette_size);
    if (palette & ~0x3Fu && !colours.empty()) {
        // This points into the title's own memory, so the colours are those at the time of
        // reading, not of the draw.
        image.palette = reinterpret_cast<const u32*>(colours.data());
    } else if (image.format == format_p8) {
        // Indices mean nothing without their colours, so such a texture counts as missing.
        result.texels = {};
    }
    return result;
}

Fog fog(const GraphicsChip& chip) {
    const u32 colour = chip.word(Method::fog_colour);  // unlike all others: red in the lowest byte
    const auto channel = [colour](u32 bit) { return static_cast<f32>(colour >> bit & 0xFF) / 255; };
    return {.is_on = chip.word(Method::fog_enable) != 0,
            .mode = chip.word(Method::fog_mode),
            .colour = {channel(0), channel(8), channel(16), channel(24)},
            .bias = std::bit_cast<f32>(chip.word(Method::fog_parameters, 0)),
            .scale = std::bit_cast<f32>(chip.word(Method::fog_parameters, 1))};
}

}  // namespace

Target draw_target(GraphicsChip& chip) {
    const u32 x = chip.word(Method::clip_x), y = chip.word(Method::clip_y);
    // Beyond the end of a row begins the next one.
    const u32 columns = low(chip.word(Method::surface_pitches)) / std::max(colour_bytes(chip), 1u);
    // A pitch of 2560 at 4 bytes has 640 columns, so a clip 100 wide at x = 600 is cut to 40. One
    // that begins beyond the row gets width 0 instead of a wrapped difference.
    const u32 width = std::min(high(x), columns > low(x) ? columns - low(x) : 0);
    const graphics::Rect clip{static_cast<s32>(low(x)), static_cast<s32>(low(y)), width, high(y)};
    Target target{.colour = colour_surface(chip, clip), .depth = depth_surface(chip, clip), .clip = clip};
    // Without colour memory there is no need for spare depth.
    if (target.depth.bytes.empty() && !target.colour.bytes.empty()) {
        use_spare_depth(chip, target);
    }
    return target;
}

DrawSettings draw_settings(GraphicsChip& chip) {
    static const bool ignores_combiners = std::getenv("RECOMP_NO_COMBINERS") != nullptr;
    DrawSettings settings{.target = draw_target(chip),
                          .state = draw_state_from_methods(chip.words[0]),
                          .has_combiners = chip.has_combiners && !ignores_combiners,
                          .fog = fog(chip),
                          .counts_pixels = chip.word(Method::count_enable) != 0};
    for (u32 stage = 0; stage < texture_stages; ++stage) {
        settings.textures[stage] = texture(chip, stage);
    }
    // The plain program depends on whether texture 0 has texels, so the textures must be filled in
    // before.
    settings.combiners = settings.has_combiners ? combiner_settings_from_methods(chip.words[0])
                                                : combiner_settings_plain(!settings.textures[0].texels.empty());
    return settings;
}

VertexArray vertex_array(const GraphicsChip& chip, u32 attribute) {
    const u32 offset = chip.word(Method::array_offsets, attribute);
    const u32 format = chip.word(Method::array_formats, attribute);
    const bool is_second = offset >> 31 != 0;
    // A format of 0x2032 means type 2, 3 components and 32 bytes from vertex to vertex.
    return {.address = chip.objects.address(is_second ? Method::memory_vertices_b : Method::memory_vertices_a, offset),
            .type = format & 15,
            .components = format >> 4 & 15,
            .stride = format >> 8 & 0xFF};
}

}  // namespace nv2a
