// Samples textures. Tables of offsets hide whether texels lie in rows, swizzled or in blocks.
#include "nv2a/texture_sampling.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <memory>

#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace nv2a {
namespace {

using Words = LanesOf<u32>;
using graphics::Filter;
using graphics::Wrap;

constexpr u32 white = 0xFFFFFFFF;

TexelReading reading_of(const BoundTexture& texture);
const u32* colours_of(const BoundTexture& texture);
bool has_same_shape(const BoundTexture& a, const BoundTexture& b);
void list_levels(ReadyTexture& ready);
bool levels_fit(const ReadyTexture& ready);
ColourLanes sample_level(const ReadyTexture& ready, const TexturePlaces& places, const Words& levels);

}  // namespace

// Has to run before texture_sample. It picks the way of reading, lists the levels with their
// offsets, checks them against the bytes at hand and finds the colour table. Without bytes,
// without a way to read them or with too few, the reading is none and the texture samples as
// white.
void texture_make_ready(const BoundTexture& texture, ReadyTexture& ready) {
    const bool is_known = !ready.levels.empty() && has_same_shape(texture, ready.texture);
    ready.texture = texture;
    ready.reading = texture.texels.empty() ? TexelReading::none : reading_of(texture);
    if (ready.reading == TexelReading::none) {
        return;
    }
    ready.counts_texels = !texture_format_is_normalised(texture.image.format);
    if (!is_known) {
        list_levels(ready);
    }
    // Checked even when the levels were kept, because the bytes, the cube flag and the face size
    // are not part of the shape.
    if (!levels_fit(ready)) {
        ready.reading = TexelReading::none;
    } else if (ready.reading == TexelReading::byte || ready.reading == TexelReading::half) {
        // Fetched on each call that gets here, since the palette can be another one although the
        // shape is the same.
        ready.colours = colours_of(texture);
    }
}

// When this is false the footprint has no influence on the result: there is one level, and both
// filters are the same, or nothing is read at all.
bool texture_needs_footprint(const ReadyTexture& ready) {
    const graphics::Sampler& sampler = ready.texture.sampler;
    return ready.reading != TexelReading::none && (ready.levels.size() > 1 || sampler.minify != sampler.magnify);
}

ColourLanes texture_sample(const ReadyTexture& ready, const TexturePlaces& places) {
    if (ready.reading == TexelReading::none) {
        return {all_lanes(1), all_lanes(1), all_lanes(1), all_lanes(1)};
    }
    const u32 last = static_cast<u32>(ready.levels.size()) - 1;
    if (last == 0) {
        return sample_level(ready, places, {});
    }
    if (ready.texture.sampler.between_levels == Filter::point) {
        // The level of 2^n texels in a pixel, rounded: half the exponent of twice the footprint.
        const Words levels = each_lane([&](u32 lane) {
            // The footprint is the square of the texels that a pixel spans along a side, hence the
            // half. With 16 the exponent of 32 is 5, and 5 >> 1 gives level 2; with 7 that of 14
            // is 3 and gives level 1. A footprint of 0 comes out negative and is clamped to level
            // 0.
            const s32 exponent = std::bit_cast<s32>(2 * places.footprint[lane]) >> 23;
            return static_cast<u32>(std::clamp((exponent - 127) >> 1, 0, static_cast<s32>(last)));
        });
        return sample_level(ready, places, levels);
    }
    const Lanes exact = each_lane(
        [&](u32 lane) { return limited(0.5f * std::log2(places.footprint[lane]), 0, static_cast<f32>(last)); });
    const Words larger = each_lane([&](u32 lane) { return static_cast<u32>(exact[lane]); });
    const Words smaller = each_lane([&](u32 lane) { return std::min(larger[lane] + 1, last); });
    ColourLanes colour = sample_level(ready, places, larger);
    const ColourLanes other = sample_level(ready, places, smaller);
    for (u32 i = 0; i < 4; ++i) {
        colour[i] = each_lane([&](u32 lane) {
            const f32 part = exact[lane] - static_cast<f32>(larger[lane]);
            return colour[i][lane] + (other[i][lane] - colour[i][lane]) * part;
        });
    }
    return colour;
}

// The longest axis picks the face, in the order +x, -x, +y, -y, +z, -z; on a tie x goes before y
// and y before z. The other two are divided by its length and moved from -1 to 1 into 0 to 1: (1,
// 0.5, 0) lies on face 0 at s 0.5 and t 0.25. The footprint is not set here.
TexturePlaces cube_places(const Lanes& x, const Lanes& y, const Lanes& z) {
    TexturePlaces places;
    for (u32 lane = 0; lane < lane_count; ++lane) {
        const f32 a = std::fabs(x[lane]), b = std::fabs(y[lane]), c = std::fabs(z[lane]);
        u32 face;
        f32 u, v, length;
        if (a >= b && a >= c) {
            face = x[lane] > 0 ? 0 : 1;
            u = face ? z[lane] : -z[lane], v = -y[lane], length = a;
        } else if (b >= c) {
            face = y[lane] > 0 ? 2 : 3;
            u = x[lane], v = face == 2 ? z[lane] : -z[lane], length = b;
        } else {
            face = z[lane] > 0 ? 4 : 5;
            u = face == 4 ? x[lane] : -x[lane], v = -y[lane], length = c;
        }
        const f32 scale = length > 0 ? 0.5f / length : 0.5f;
        places.face[lane] = face;
        places.s[lane] = u * scale + 0.5f;
        places.t[lane] = v * scale + 0.5f;
    }
    return places;
}

namespace {

// ---- Preparing -----------------------------------------------------------------------------------------------------

TexelReading reading_of(const BoundTexture& texture) {
    // The tests go from special to general. p8, dxt3 and dxt5 have 8 bits and would pass for plain
    // bytes at the end if they were not caught first.
    const TextureFormat& format = texture_format(texture.image.format);
    if (format.conversion == TexelConversion::palette) {
        return texture.image.palette ? TexelReading::byte : TexelReading::none;
    }
    if (format.layout == TextureLayout::blocks) {
        return format.device == TexelFormat::bc5 ? TexelReading::none : TexelReading::block;
    }
    // The two bytes of one texel hold its brightness but only half of the colour it shares, so a
    // table over 16-bit values cannot decode them.
    const bool is_paired = format.conversion == TexelConversion::yuy2 || format.conversion == TexelConversion::uyvy;
    if (format.layout == TextureLayout::stored || is_paired) {
        return TexelReading::single;
    }
    // Other formats of 32 bits, such as rgb10a2, need more than a new order of their bytes and are
    // decoded one by one, like the wider ones.
    const bool is_word = format.device == TexelFormat::bgra8 || format.device == TexelFormat::rgba8;
    return format.bits == 8    ? TexelReading::byte
           : format.bits == 16 ? TexelReading::half
           : is_word           ? TexelReading::word
                               : TexelReading::single;
}

/// The colours of all texels that a format of 8 or 16 bits can have.
const u32* colours_of(const BoundTexture& texture) {
    const u32 code = texture.image.format;
    if (texture_format(code).conversion == TexelConversion::palette) {
        return texture.image.palette;
    }
    // Each table is built at its first use and kept, so that a ReadyTexture may hold a plain
    // pointer to it. One for 16 bits takes 65536 words, or 256 KiB.
    static std::array<std::unique_ptr<u32[]>, texture_format_count> tables;
    std::unique_ptr<u32[]>& table = tables[code];
    if (!table) {
        const u32 bits = texture_format(code).bits;
        table = std::make_unique<u32[]>(u64{1} << bits);
        for (u32 texel = 0; texel < 1u << bits; ++texel) {
            // On a little-endian machine the low bytes of the counter are the texel as it lies in
            // memory, so the index of an entry equals the value that read_texels loads.
            const std::span bytes(reinterpret_cast<const u8*>(&texel), bits / 8);
            if (!texel_decode({.format = code, .width = 1, .height = 1}, bytes, 0, 0, table[texel])) {
                table[texel] = white;
            }
        }
    }
    return table.get();
}

// These are the values from which list_levels works. If it comes to depend on another one, that
// one belongs here too, or old offsets stay in use.
bool has_same_shape(const BoundTexture& a, const BoundTexture& b) {
    const auto shape = [](const BoundTexture& texture) {
        const TextureLevel& image = texture.image;
        return std::array<u32, 6>{image.format, image.width,    image.height,
                                  image.pitch,  texture.levels, texture.sampler.last_level};
    };
    return shape(a) == shape(b);
}

// Splits the way to a texel into one offset for its column and one for its row, whose sum is right
// for rows, swizzled texels and blocks alike. In a swizzled level of 8 x 2 words, x = 3 gives 5 *
// 4 = 20 and y = 1 gives 2 * 4 = 8, so the texel lies at byte 28.
void list_levels(ReadyTexture& ready) {
    const TextureLevel& image = ready.texture.image;
    const TextureFormat& format = texture_format(image.format);
    const u32 texel_bytes = format.bits / 8;
    const u32 count = std::min<u32>(ready.texture.sampler.last_level + 1, std::max(ready.texture.levels, 1u));
    ready.levels.clear();
    ready.offsets.clear();

    u64 begin = 0;
    for (u32 i = 0; i < count; ++i) {
        const u32 width = texture_level_side(image.width, i), height = texture_level_side(image.height, i);
        const u32 columns = static_cast<u32>(ready.offsets.size()), rows = columns + width;
        ready.levels.push_back({width, height, begin, columns, rows});
        ready.offsets.resize(rows + height);
        const auto set = [&ready](u32 first, u32 number, auto offset) {
            for (u32 place = 0; place < number; ++place) {
                ready.offsets[first + place] = static_cast<u32>(offset(place));
            }
        };
        if (format.layout == TextureLayout::swizzled) {
            const SwizzleMasks masks = swizzle_masks(width, height);
            // The function it returns steps on by one coordinate at each call and ignores its
            // argument, so it works only because set asks for the places in order from 0.
            const auto spread = [texel_bytes](u64 mask) {
                return [=, next = u64{0}](u32) mutable {
                    const u64 offset = next * texel_bytes;
                    next = swizzle_next(next, mask);
                    return offset;
                };
            };
            set(columns, width, spread(masks.x));
            set(rows, height, spread(masks.y));
        } else if (format.layout == TextureLayout::blocks) {
            // Four columns share one offset, and four rows too: the offsets find the block, and
            // read_texels picks the texel in it.
            const u64 row = texture_row_size(image.format, width);
            const u32 block_bytes = texel_format_bytes(format.device);
            set(columns, width, [=](u32 x) { return x / 4 * block_bytes; });
            set(rows, height, [=](u32 y) { return y / 4 * row; });
        } else {
            const u64 row = image.pitch ? image.pitch : texture_row_size(image.format, width);
            set(columns, width, [=](u32 x) { return x * texel_bytes; });
            set(rows, height, [=](u32 y) { return y * row; });
        }
        begin += texture_level_size(image.format, width, height);
    }
}

/// Whoever bound the texture has checked this; a texture that claims more than it has must not be read in any case.
bool levels_fit(const ReadyTexture& ready) {
    // Offsets grow with the coordinate in each layout, so a level fits if its last texel or block
    // does, on the sixth face for a cube. read_texels relies on this and makes no check of its own
    // for the offsets.
    const BoundTexture& texture = ready.texture;
    const TextureFormat& format = texture_format(texture.image.format);
    const u64 size = format.layout == TextureLayout::blocks ? texel_format_bytes(format.device) : format.bits / 8;
    const u64 last_face = texture.is_cube ? 5 * texture.face_size : 0;
    const auto fits = [&](const ReadyTexture::Level& level) {
        const u64 last_row = ready.offsets[level.rows + level.height - 1];
        return last_face + level.begin + ready.offsets[level.columns + level.width - 1] + last_row + size <=
               texture.texels.size();
    };
    return std::ranges::all_of(ready.levels, fits);
}

// ---- Texels --------------------------------------------------------------------------------------------------------

/// A decoded block is kept until another one takes its place, or its bytes change.
struct KnownBlock {
    const u8* place = nullptr;
    u32 format = 0;
    // Compared with guest memory at each use, since the guest can write a new image to the same
    // place. A block of 8 bytes leaves the second word 0.
    u64 bytes[2]{};
    std::array<u32, 16> texels{};
};

// The result stays valid until the next call on the same thread, which may reuse the entry;
// read_texels takes its one texel at once. Each thread has entries of its own, so no lock is
// needed.
const std::array<u32, 16>& block_texels(u32 format, u32 size, const u8* block) {
    thread_local std::vector<KnownBlock> known_blocks(1024);
    const u64 number = reinterpret_cast<u64>(block) / size;
    // Without the higher bits, blocks 1024 apart would push each other out: number 1024 becomes
    // 1024 ^ 1 = 1025 and takes entry 1 instead of 0.
    KnownBlock& known = known_blocks[(number ^ number >> 10) % known_blocks.size()];
    u64 bytes[2]{};
    std::memcpy(bytes, block, size);
    if (known.place != block || known.format != format || known.bytes[0] != bytes[0] || known.bytes[1] != bytes[1]) {
        known = {block, format, {bytes[0], bytes[1]}, texel_block_decode(format, reinterpret_cast<const u8*>(bytes))};
    }
    return known.texels;
}

/// Brings words of 32 bits into the order A8R8G8B8.
void order_channels(const TextureFormat& format, Words& words) {
    // With rotate_8 and rgba8 the word 0x11223344 first turns to 0x44112233, then its lowest and
    // third bytes change places: 0x44332211. That exchange leaves the top byte alone, so alpha can
    // be set before it.
    const u32 opaque = format.channels.alpha == Channel::one ? 0xFF000000 : 0;
    const int turn = format.conversion == TexelConversion::rotate_8 ? 8 : 0;
    words = each_lane([&](u32 lane) { return std::rotr(words[lane], turn) | opaque; });
    if (format.device == TexelFormat::rgba8) {
        words = each_lane([&](u32 lane) {
            const u32 word = words[lane];
            return (word & 0xFF00FF00) | (word >> 16 & 0xFF) | (word & 0xFF) << 16;
        });
    }
}

/// The level and the bytes of the face from which each lane reads.
struct Images {
    std::array<const ReadyTexture::Level*, lane_count> levels;
    std::array<const u8*, lane_count> texels;
};

Words read_texels(const ReadyTexture& ready, const Images& images, const Words& x, const Words& y) {
    const TextureLevel& image = ready.texture.image;
    const u32* const offsets = ready.offsets.data();
    const auto read = [&](auto decode) {
        Words words;
        for (u32 lane = 0; lane < lane_count; ++lane) {
            const ReadyTexture::Level& level = *images.levels[lane];
            const u32 offset = offsets[level.columns + x[lane]] + offsets[level.rows + y[lane]];
            words[lane] = decode(images.texels[lane] + offset, lane);
        }
        return words;
    };
    switch (ready.reading) {
        case TexelReading::byte:
            return read([colours = ready.colours](const u8* texel, u32) { return colours[*texel]; });
        case TexelReading::half:
            return read([colours = ready.colours](const u8* texel, u32) {
                return colours[*reinterpret_cast<const u16*>(texel)];
            });
        case TexelReading::word: {
            Words words = read([](const u8* texel, u32) { return *reinterpret_cast<const u32*>(texel); });
            order_channels(texture_format(image.format), words);
            return words;
        }
        case TexelReading::block: {
            const u32 size = texel_format_bytes(texture_format(image.format).device);
            // For x = 6 and y = 5 the offsets lead to the second block of the second row, and 5 %
            // 4 * 4 + 6 % 4 = 6 is the texel in it.
            return read([&](const u8* block, u32 lane) {
                return block_texels(image.format, size, block)[y[lane] % 4 * 4 + x[lane] % 4];
            });
        }
        default:
            return each_lane([&](u32 lane) {
                u32 colour;
                const bool is_read = texel_decode(image, ready.texture.texels, x[lane], y[lane], colour);
                return is_read ? colour : white;
            });
    }
}

// ---- Filtering -----------------------------------------------------------------------------------------------------

/// Two neighbouring texels along one side, and how far a pixel is from the first to the second.
struct Neighbours {
    Words first, second;
    Lanes part;
    Words first_is_outside{}, second_is_outside{};  // beyond a border
};

u32 wrapped(s32 place, u32 size, Wrap wrap) {
    const s32 length = static_cast<s32>(size);
    if (wrap == Wrap::clamp || wrap == Wrap::border) {
        // Beyond a border the nearest texel inside is read, which keeps the read in bounds;
        // sample_level puts the border colour over it.
        return static_cast<u32>(std::clamp(place, 0, length - 1));
    }
    const s32 period = wrap == Wrap::mirror ? 2 * length : length;
    // The remainder of a negative number is negative in C++, hence the second step: -1 in a size
    // of 4 becomes 3. Mirrored, the period is 8, and place 5 becomes 7 - 5 = 2.
    const s32 rest = (place % period + period) % period;
    return static_cast<u32>(rest < length ? rest : period - 1 - rest);
}

Words wrap_all(const LanesOf<s32>& places, const Words& sizes, Wrap wrap) {
    const auto is_power = [&](u32 size) { return std::has_single_bit(size); };
    // For a power of two the mask gives what wrapped would, for negative places too: -1 & 7 is 7.
    // One other size among the lanes sends all of them through the slower way.
    if (wrap == Wrap::repeat && std::all_of(sizes.numbers, sizes.numbers + lane_count, is_power)) {
        return each_lane([&](u32 lane) { return static_cast<u32>(places[lane]) & (sizes[lane] - 1); });
    }
    return each_lane([&](u32 lane) { return wrapped(places[lane], sizes[lane], wrap); });
}

Neighbours neighbours(const Lanes& coordinates, const Words& sizes, const Words& is_linear, bool counts_texels,
                      const Words& levels, Wrap wrap) {
    // Up to 2^24 an f32 holds whole numbers exactly, and neither the conversion to s32 nor the + 1
    // below can overflow.
    constexpr f32 furthest = 1 << 24;
    const Lanes places = each_lane([&](u32 lane) {
        // Texels are those of the largest level.
        const f32 scale = counts_texels ? 1.0f / static_cast<f32>(1 << levels[lane]) : static_cast<f32>(sizes[lane]);
        // Texel centres lie at halves, so a linear filter starts half a texel earlier: 2.25
        // becomes 1.75, which mixes texels 1 and 2 with a part of 0.75. A point filter takes texel
        // 2.
        return limited(coordinates[lane] * scale - (is_linear[lane] ? 0.5f : 0.0f), -furthest, furthest);
    });
    const LanesOf<s32> first = each_lane([&](u32 lane) {
        const s32 whole = static_cast<s32>(places[lane]);
        return whole - (static_cast<f32>(whole) > places[lane] ? 1 : 0);
    });
    const LanesOf<s32> second = each_lane([&](u32 lane) { return first[lane] + 1; });

    Neighbours result{wrap_all(first, sizes, wrap), wrap_all(second, sizes, wrap), each_lane([&](u32 lane) {
                          return is_linear[lane] ? places[lane] - static_cast<f32>(first[lane]) : 0.0f;
                      })};
    if (wrap == Wrap::border) {
        const auto outside = [&](const LanesOf<s32>& which) {
            // A negative place turns into a huge number, so one comparison finds both sides. It
            // needs the places before wrapping, as wrapped ones all lie inside.
            return each_lane([&](u32 lane) { return static_cast<u32>(which[lane]) >= sizes[lane] ? 1u : 0u; });
        };
        result.first_is_outside = outside(first);
        result.second_is_outside = outside(second);
    }
    return result;
}

Lanes channel(const Words& words, u32 shift) {
    return each_lane([&](u32 lane) { return static_cast<f32>(static_cast<s32>(words[lane] >> shift & 255)); });
}

// Finds two columns and two rows for each lane, reads one or four texels and mixes them. Lanes may
// differ in level, face and filter, but share the wrap modes and the way of reading.
ColourLanes sample_level(const ReadyTexture& ready, const TexturePlaces& places, const Words& levels) {
    const graphics::Sampler& sampler = ready.texture.sampler;
    Images images;
    Words widths, heights;
    for (u32 lane = 0; lane < lane_count; ++lane) {
        const ReadyTexture::Level& level = ready.levels[levels[lane]];
        images.levels[lane] = &level;
        images.texels[lane] = ready.texture.texels.data() + level.begin + places.face[lane] * ready.texture.face_size;
        widths[lane] = level.width;
        heights[lane] = level.height;
    }
    const Words is_linear = each_lane([&, magnify = sampler.magnify, minify = sampler.minify](u32 lane) {
        return (places.footprint[lane] > 1 ? minify : magnify) == Filter::linear ? 1u : 0u;
    });
    const Neighbours x = neighbours(places.s, widths, is_linear, ready.counts_texels, levels, sampler.u);
    const Neighbours y = neighbours(places.t, heights, is_linear, ready.counts_texels, levels, sampler.v);

    const bool has_border = sampler.u == Wrap::border || sampler.v == Wrap::border;
    const auto read = [&](const Words& at_x, const Words& x_outside, const Words& at_y, const Words& y_outside) {
        Words words = read_texels(ready, images, at_x, at_y);
        if (has_border) {
            words = each_lane([&, border = sampler.border](u32 lane) {
                // One side outside is enough. The border colour passes through the same shifts as
                // a texel, so it has to be a word A8R8G8B8 as well.
                return x_outside[lane] | y_outside[lane] ? border : words[lane];
            });
        }
        return words;
    };

    ColourLanes colour;
    constexpr u32 shifts[] = {16, 8, 0, 24};
    const Words top_left = read(x.first, x.first_is_outside, y.first, y.first_is_outside);
    // If one lane filters, all take the long way; the others have parts of 0 there and come out as
    // their top left texel.
    if (std::none_of(is_linear.numbers, is_linear.numbers + lane_count, [](u32 flag) { return flag != 0; })) {
        for (u32 i = 0; i < 4; ++i) {
            const Lanes bytes = channel(top_left, shifts[i]);
            colour[i] = each_lane([&](u32 lane) { return bytes[lane] * (1 / 255.0f); });
        }
        return colour;
    }
    const Words top_right = read(x.second, x.second_is_outside, y.first, y.first_is_outside);
    const Words low_left = read(x.first, x.first_is_outside, y.second, y.second_is_outside);
    const Words low_right = read(x.second, x.second_is_outside, y.second, y.second_is_outside);
    for (u32 i = 0; i < 4; ++i) {
        const Lanes a = channel(top_left, shifts[i]), b = channel(top_right, shifts[i]);
        const Lanes c = channel(low_left, shifts[i]), d = channel(low_right, shifts[i]);
        colour[i] = each_lane([&](u32 lane) {
            const f32 top = a[lane] + (b[lane] - a[lane]) * x.part[lane];
            const f32 low = c[lane] + (d[lane] - c[lane]) * x.part[lane];
            return (top + (low - top) * y.part[lane]) * (1 / 255.0f);
        });
    }
    return colour;
}

}  // namespace

}  // namespace nv2a
