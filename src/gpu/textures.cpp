// Notices changed textures by the hash of their texels, so that only those go to the card again.
#include "gpu/textures.h"

#include <algorithm>
#include <bit>
#include <chrono>
#include <utility>

#include "gpu/guest_texels.h"
#include "guest/memory.h"
#include "nv2a/texel_decoding.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace gpu {
namespace {

constexpr u32 palette_bytes = 256 * 4;

graphics::TextureOptions options_of(const SurfaceLayout& layout);
void turn_depths(std::span<u8> words, bool to_floats);

}  // namespace

// Converts by the enumerator's value alone: a chip format up to depth32_float becomes the card
// format with the same number, and anything beyond it becomes none.
graphics::Format card_format(u32 code) {
    // The chip's formats begin with those of the card, in the same order. Whole numbers follow, which the card has not,
    // and nothing that the title draws needs them.
    using nv2a::TexelFormat;
    // Compares just the last shared format. A swap among the earlier ones would still compile and
    // pick wrong card formats, so both enumerations must change together.
    static_assert(static_cast<u32>(TexelFormat::depth32_float) == static_cast<u32>(graphics::Format::depth32_float));
    const TexelFormat format = nv2a::texture_format(code).device;
    return format <= TexelFormat::depth32_float ? static_cast<graphics::Format>(format) : graphics::Format::none;
}

// Taken from the steady clock, which never goes back, so the difference between two results is an
// age. The number itself is no time of day.
u32 present_second() {
    using namespace std::chrono;
    return static_cast<u32>(duration_cast<seconds>(steady_clock::now().time_since_epoch()).count());
}

graphics::Texture* TextureStore::find(const Texture& texture) {
    const Surface& surface = texture.surface;
    return find({surface.data, surface_layout(surface), texture.palette, surface.version, texture.palette_version});
}

graphics::Texture* TextureStore::find(const TexelSource& source) {
    const SurfaceLayout& layout = source.layout;
    // The contiguous address lets both windows onto the same memory share one entry. A missing
    // entry is created here, still without a texture.
    Entry& entry = entries_[{contiguous_address(source.data), source.palette, layout.format, layout.width,
                             layout.height, layout.depth, layout.levels, layout.pitch, layout.cube}];
    // Set before the early return, or a texture that is found unchanged would age and be dropped
    // while in use.
    entry.used = second_;
    if (entry.checked == frame_ && entry.version == source.version && entry.palette_version == source.palette_version) {
        return entry.texture.get();
    }
    // Noted before the texels are read, so a texture that can't be read or created is not tried
    // again in this frame unless a version changes.
    entry.checked = frame_;
    entry.version = source.version;
    entry.palette_version = source.palette_version;

    const std::span<const u8> texels = guest_texels(source.data, layout);
    // Without readable texels the picture from an earlier upload stays in use; if there was none,
    // the result is null.
    if (texels.empty()) {
        return entry.texture.get();
    }
    u64 content = hash_of(texels.data(), texels.size(), 0);
    // The texels' hash seeds that of the palette, so a change of the palette alone also leads to a
    // new upload, which decodes with the new colours.
    if (source.palette && guest::memory_is_mapped(source.palette, palette_bytes)) {
        content = hash_of(guest::host(source.palette), palette_bytes, content);
    }
    // The missing texture is tested too, so that a failed creation is repeated at a later check
    // even though the content is the same.
    if (!entry.texture || content != entry.content) {
        entry.content = content;
        upload(source, texels, entry);
    }
    return entry.texture.get();
}

// Raising the frame number makes every earlier check out of date at once. Old entries are searched
// for only when the second has changed, not in each frame.
void TextureStore::next_frame(u32 second) {
    ++frame_;
    if (std::exchange(second_, second) != second) {
        std::erase_if(entries_, [second](const auto& item) { return second - item.second.used > kept_seconds; });
    }
}

// Writes all faces and levels again, into the same texture if there is one: the layout is part of
// the entry's key, so its shape still fits.
void TextureStore::upload(const TexelSource& source, std::span<const u8> texels, Entry& entry) {
    const SurfaceLayout& layout = source.layout;
    if (!entry.texture) {
        entry.texture = graphics::texture_create(device_, options_of(layout));
    }
    if (!entry.texture) {
        return;
    }

    const bool has_palette = source.palette && guest::memory_is_mapped(source.palette, palette_bytes);
    // May be fewer than the layout names, since options_of limits them. The face size below still
    // counts the layout's levels, as the faces in guest memory are that far apart.
    const u32 levels = graphics::texture_options(*entry.texture).levels;
    const u64 face_size =
        nv2a::texture_face_size(layout.format, layout.width, layout.height, layout.levels, layout.pitch);
    for (u32 face = 0; face < (layout.cube ? 6 : 1); ++face) {
        std::span<const u8> rest = texels.subspan(face * face_size);
        for (u32 i = 0; i < levels; ++i) {
            const nv2a::TextureLevel level{
                .format = layout.format,
                .width = nv2a::texture_level_side(layout.width, i),
                .height = nv2a::texture_level_side(layout.height, i),
                .depth = nv2a::texture_level_side(layout.depth, i),
                .pitch = layout.pitch,
                .palette = has_palette ? guest::host<u32>(source.palette) : nullptr,
            };
            const u64 pitch = nv2a::texels_decoded_pitch(level.format, level.width);
            decoded_.resize(pitch * nv2a::texture_row_count(level.format, level.height) * level.depth);
            // A level that can't be decoded is left out, but the step to the next one below still
            // happens, so later levels are read from their right place.
            if (nv2a::texels_decode(level, rest, decoded_.data(), pitch)) {
                if (graphics::texture_options(*entry.texture).format == graphics::Format::depth24_stencil8) {
                    turn_depths(decoded_, graphics::limits(device_).depth24_is_float);
                }
                graphics::texture_update(commands_, *entry.texture, {i, face}, {}, decoded_.data());
            }
            // Limited to what is left, because subspan must not begin beyond the end; after short
            // data the rest is simply empty.
            rest = rest.subspan(std::min<u64>(
                rest.size(), nv2a::texture_level_size(level.format, level.width, level.height, level.depth)));
        }
    }
}

namespace {

graphics::TextureOptions options_of(const SurfaceLayout& layout) {
    return {
        .kind = layout.cube        ? graphics::TextureKind::cube
                : layout.depth > 1 ? graphics::TextureKind::volume
                                   : graphics::TextureKind::flat,
        .format = card_format(layout.format),
        .width = layout.width,
        .height = layout.height,
        .depth = layout.depth,
        .levels = std::min(layout.levels, nv2a::texture_level_count(layout.width, layout.height, layout.depth)),
        .channels = nv2a::texture_format(layout.format).channels,
    };
}

/// The chip keeps a depth above its stencil. Cards want it below, or as a number from 0 to 1.
void turn_depths(std::span<u8> words, bool to_floats) {
    constexpr f32 largest_depth = 0xFF'FFFF;
    for (u32& word : std::span(reinterpret_cast<u32*>(words.data()), words.size() / sizeof(u32))) {
        // Drops the stencil in the low eight bits: 0xFFFFFF12 becomes 0x00FFFFFF.
        word >>= 8;
        // As a float, the largest depth 0xFFFFFF gives exactly 1.0, stored as the bits 0x3F800000;
        // otherwise the whole number stays in the low 24 bits.
        word = to_floats ? std::bit_cast<u32>(static_cast<f32>(word) / largest_depth) : word;
    }
}

}  // namespace
}  // namespace gpu
