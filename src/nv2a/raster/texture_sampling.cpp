// Samples textures. Tables of offsets hide whether texels lie in rows, swizzled or in blocks.
#include "nv2a/raster/texture_sampling.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <memory>
#include <utility>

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
bool list_levels(ReadyTexture& ready);
ColourLanes sample_level(const ReadyTexture& ready, const TexturePlaces& places, const Words& levels);

}  // namespace

/// The border's colour, with the channels that all texels of the format have alike.
static u32 border_in(const TextureFormat& format, u32 colour) {
    // A channel that the format fixes at one or zero is forced in the border, too. If alpha is
    // always one, a border of 0x00102030 becomes 0xFF102030. Other channels keep the border's own
    // value.
    const auto fill = [&colour](Channel channel, u32 bits) {
        if (channel == Channel::one) {
            colour |= bits;
        } else if (channel == Channel::zero) {
            colour &= ~bits;
        }
    };
    fill(format.channels.red, 0xFF0000);
    fill(format.channels.green, 0xFF00);
    fill(format.channels.blue, 0xFF);
    fill(format.channels.alpha, 0xFF000000);
    return colour;
}

void texture_make_ready(const BoundTexture& texture, ReadyTexture& ready) {
    // The tables of offsets depend on the shape but not on the address, so another texture of the
    // same shape can use them again. This must be compared before `ready.texture` is replaced;
    // empty levels lead to a new listing below.
    if (!has_same_shape(texture, ready.texture)) {
        ready.levels.clear();
    }
    // A new number for each call makes read_blocks look at the bytes of its known blocks again, as
    // memory may have changed since. The counter has no lock, so one thread at a time may prepare
    // textures.
    static u32 uses = 0;
    ready.use = ++uses;
    ready.texture = texture;
    // cube_places gives places from 0 to 1 within one face, so the neighbours at its edge are
    // clamped whatever the sampler asks for.
    if (texture.is_cube) {
        ready.texture.sampler.u = ready.texture.sampler.v = Wrap::clamp;
    }
    ready.reading = texture.texels.empty() ? TexelReading::none : reading_of(texture);
    if (ready.reading == TexelReading::none) {
        return;
    }
    ready.counts_texels = !texture_format_is_normalised(texture.image.format);
    ready.texture.sampler.border = border_in(texture_format(texture.image.format), texture.sampler.border);
    // Whoever bound the texture has checked its size; one that claims more than it has must not be read in any case.
    if (ready.levels.empty() && !list_levels(ready)) {
        // A listing that was given up can leave its first levels behind. Without any, the check
        // below turns the texture into one that is not read.
        ready.levels.clear();
    }
    // The six faces lie `face_size` bytes apart. If a level fits in the last one, it fits in the
    // others.
    const u64 last_face = texture.is_cube ? 5 * texture.face_size : 0;
    const auto fits = [&](const ReadyTexture::Level& level) {
        return last_face + level.begin + level.size <= texture.texels.size();
    };
    if (ready.levels.empty() || !std::ranges::all_of(ready.levels, fits)) {
        ready.reading = TexelReading::none;
    } else if (ready.reading == TexelReading::byte || ready.reading == TexelReading::half) {
        // Fetched anew each time, even when the shape is the same, since another palette may be
        // bound.
        ready.colours = colours_of(texture);
    }
}

// The footprint picks a level and decides between the two filters. With one level and equal
// filters it changes nothing, and the caller can leave it out.
bool texture_needs_footprint(const ReadyTexture& ready) {
    const graphics::Sampler& sampler = ready.texture.sampler;
    return ready.reading != TexelReading::none && (ready.levels.size() > 1 || sampler.minify != sampler.magnify);
}

ColourLanes texture_sample(const ReadyTexture& ready, const TexturePlaces& places) {
    // A texture that cannot be read counts as white in all four channels.
    if (ready.reading == TexelReading::none) {
        return {1, 1, 1, 1};
    }
    // There is at least one level here: texture_make_ready sets `reading` to none if the list is
    // empty.
    const u32 last = static_cast<u32>(ready.levels.size()) - 1;
    if (last == 0) {
        return sample_level(ready, places, {});
    }
    if (ready.texture.sampler.between_levels == Filter::point) {
        // The level of 2^n texels in a pixel, rounded: half the exponent of twice the footprint.
        return sample_level(ready, places, each_lane([&](u32 lane) {
                                // The footprint is a squared length, so its exponent counts every
                                // level twice. A footprint of 16, 4 texels a pixel, gives 32,
                                // exponent 5 and level 2. Doubling it first does the rounding: 8
                                // gives level 2 as well, but 7.9 gives level 1. A footprint of 0
                                // has a negative exponent and ends at level 0.
                                const s32 exponent = std::bit_cast<s32>(2 * places.footprint[lane]) >> 23;
                                return static_cast<u32>(std::clamp((exponent - 127) >> 1, 0, static_cast<s32>(last)));
                            }));
    }
    // Half the logarithm, as the footprint is squared: 32 gives 2.5, an even mix of levels 2 and
    // 3. The logarithm of 0 is minus infinity, which is limited to level 0.
    const Lanes exact = limited(each_lane([&](u32 lane) { return 0.5f * std::log2(places.footprint[lane]); }), 0,
                                static_cast<f32>(last));
    // Cutting off the fraction rounds down, since `exact` is not negative.
    const Words larger = exact.as<s32>().as<u32>();
    const Lanes part = exact - larger.as<s32>().as<f32>();
    ColourLanes colour = sample_level(ready, places, larger);
    // At the last level both samples come from the same one, as there is none after it.
    const ColourLanes smaller = sample_level(ready, places, minimum(larger + 1, last));
    for (u32 i = 0; i < 4; ++i) {
        colour[i] = colour[i] + (smaller[i] - colour[i]) * part;
    }
    return colour;
}

// Picks for each lane the face that its direction points at most strongly, then projects the
// direction onto it. A direction of (2, 1, -1) hits face 0 with scale 0.25, which gives s = 0.25 +
// 0.5 = 0.75 and t = -0.25 + 0.5 = 0.25.
TexturePlaces cube_places(const CubeDirections& directions, u32 side) {
    // Which way a face looks, and where its columns and rows run; each is an axis with a sign.
    struct Face {
        u32 axis, column_axis, row_axis;
        f32 sign, column_sign, row_sign;
    };
    // In the order +x, -x, +y, -y, +z, -z, which the calculation of `number` below relies on.
    constexpr Face faces[] = {{0, 2, 1, 1, -1, -1}, {0, 2, 1, -1, 1, -1}, {1, 0, 2, 1, 1, 1},
                              {1, 0, 2, -1, 1, -1}, {2, 0, 1, 1, 1, -1},  {2, 0, 1, -1, -1, -1}};
    TexturePlaces places;
    for (u32 lane = 0; lane < lane_count; ++lane) {
        const auto at = [&](u32 axis) { return directions.at[axis][lane]; };
        const f32 x = std::fabs(at(0)), y = std::fabs(at(1)), z = std::fabs(at(2));
        // If two are equally long, x goes before y and y before z.
        const u32 axis = x >= y && x >= z ? 0 : y >= z ? 1 : 2;
        const u32 number = 2 * axis + (at(axis) > 0 ? 0 : 1);
        const Face& face = faces[number];
        // The scale maps -1 to 1 on the face to -0.5 to 0.5. A direction of zero length must not
        // be divided by; it ends in the middle of a face.
        const f32 length = std::fabs(at(axis)), scale = length > 0 ? 0.5f / length : 0.5f;
        const f32 s = at(face.column_axis) * face.column_sign * scale, t = at(face.row_axis) * face.row_sign * scale;

        // The squared step on the face when the direction changes by `slope`. The quotient rule
        // applies because the length that s and t are divided by changes, too: `lengthened` is
        // twice its change, as s and t are already halved.
        const auto squared_step = [&](const std::array<f32, 3>& slope) {
            const f32 lengthened = slope[face.axis] * face.sign * 2;
            const f32 along_s = slope[face.column_axis] * face.column_sign - s * lengthened;
            const f32 along_t = slope[face.row_axis] * face.row_sign - t * lengthened;
            return (along_s * along_s + along_t * along_t) * scale * scale;
        };
        places.face[lane] = number;
        places.s[lane] = s + 0.5f;
        places.t[lane] = t + 0.5f;
        // The longer of the steps to the next column and the next row counts, in squared texels. A
        // step of 1/64 of a face with 256 columns is 4 texels, so the footprint is 16.
        places.footprint[lane] = std::max(squared_step(directions.per_column), squared_step(directions.per_row)) *
                                 static_cast<f32>(side) * static_cast<f32>(side);
    }
    return places;
}

namespace {

// ---- Preparing -----------------------------------------------------------------------------------------------------

TexelReading reading_of(const BoundTexture& texture) {
    const TextureFormat& format = texture_format(texture.image.format);
    // The colours exist only in the palette, so without one the texture is not read.
    if (format.conversion == TexelConversion::palette) {
        return texture.image.palette ? TexelReading::byte : TexelReading::none;
    }
    if (format.layout == TextureLayout::blocks) {
        return format.device == TexelFormat::bc5 ? TexelReading::none : TexelReading::block;
    }
    const bool is_paired = format.conversion == TexelConversion::yuy2 || format.conversion == TexelConversion::uyvy;
    const bool is_word = format.device == TexelFormat::bgra8 || format.device == TexelFormat::rgba8;
    // The first test that fits decides: a paired format is read in pairs whatever its layout and
    // bits say, and a stored layout rules out the readings after it.
    return is_paired                                ? TexelReading::pair
           : format.layout == TextureLayout::stored ? TexelReading::none
           : format.bits == 8                       ? TexelReading::byte
           : format.bits == 16                      ? TexelReading::half
           : is_word                                ? TexelReading::word
                                                    : TexelReading::none;
}

/// The colours of all texels that a format of 8 or 16 bits can have.
const u32* colours_of(const BoundTexture& texture) {
    const u32 code = texture.image.format;
    if (texture_format(code).conversion == TexelConversion::palette) {
        return texture.image.palette;
    }
    // Made when a format is first used and then kept. A format of 16 bits takes 65536 colours, 256
    // KiB. Like the counter of uses, this has no lock.
    static std::array<std::unique_ptr<u32[]>, texture_format_count> tables;
    std::unique_ptr<u32[]>& table = tables[code];
    if (!table) {
        const u32 bits = texture_format(code).bits;
        table = std::make_unique<u32[]>(u64{1} << bits);
        for (u32 texel = 0; texel < 1u << bits; ++texel) {
            // Takes the number's lowest bytes as the texel in memory, which holds on a
            // little-endian processor.
            const std::span bytes(reinterpret_cast<const u8*>(&texel), bits / 8);
            if (!texel_decode({.format = code, .width = 1, .height = 1}, bytes, 0, 0, table[texel])) {
                table[texel] = white;
            }
        }
    }
    return table.get();
}

bool has_same_shape(const BoundTexture& a, const BoundTexture& b) {
    // Only what the tables of offsets are made from. Address, palette, filters and wrapping may
    // differ; whether the levels fit into the bytes is checked at each preparation.
    const auto shape = [](const BoundTexture& texture) {
        const TextureLevel& image = texture.image;
        return std::array<u32, 6>{image.format, image.width,    image.height,
                                  image.pitch,  texture.levels, texture.sampler.last_level};
    };
    return shape(a) == shape(b);
}

/// Lists the bytes of `number` columns or rows, and returns the last one's.
template <class Offset>
u64 list_offsets(ReadyTexture& ready, u32 number, Offset offset) {
    u64 last = 0;
    // The places must be asked for in order, each once, because the function for swizzled textures
    // carries its state from one call to the next.
    for (u32 place = 0; place < number; ++place) {
        last = offset(place);
        ready.offsets.push_back(static_cast<u32>(last));
    }
    return last;
}

/// False when the texture is larger than any memory.
bool list_levels(ReadyTexture& ready) {
    const TextureLevel& image = ready.texture.image;
    const TextureFormat& format = texture_format(image.format);
    const u64 texel_bytes = format.bits / 8;
    // The sampler may stop before the texture's last level, but cannot go beyond it. At least one
    // level is listed.
    const u32 count = std::min<u32>(ready.texture.sampler.last_level + 1, std::max(ready.texture.levels, 1u));
    ready.levels.clear();
    ready.offsets.clear();

    u64 begin = 0;
    for (u32 i = 0; i < count; ++i) {
        const u32 width = texture_level_side(image.width, i), height = texture_level_side(image.height, i);
        // The columns of a level come first in the list and its rows after them: a level 8 wide
        // and 4 high that starts at entry 0 has its rows at 8, and the next level begins at 12.
        const u32 columns = static_cast<u32>(ready.offsets.size()), rows = columns + width;
        u64 row_bytes = texture_row_size(image.format, width), size;
        if (ready.reading == TexelReading::block) {
            const u64 block_bytes = texel_format_bytes(format.device);
            // An offset is twice the block's byte plus the texel's number in the block, 0 to 15.
            // With 8 bytes a block and 16 a row of blocks, column 5 gives 17 and row 6 gives 40.
            // Their sum 57 means the block at byte 57 / 16 * 8 = 24 and texel 57 % 16 = 9.
            size = list_offsets(ready, width, [=](u32 x) { return x / 4 * block_bytes * 2 + x % 4; }) / 2;
            size += list_offsets(ready, height, [=](u32 y) { return y / 4 * row_bytes * 2 + y % 4 * 4; }) / 2;
            // Removes what the texel numbers added. At 8 x 8 texels the last offsets give 19 / 2 +
            // 44 / 2 = 31, which is cut to 24, and the last block makes it 32: four blocks of 8
            // bytes.
            size = (size & ~u64{7}) + block_bytes;
        } else if (format.layout == TextureLayout::swizzled) {
            const SwizzleMasks masks = swizzle_masks(width, height);
            const auto spread = [=](u64 mask) {
                // Ignores the place it is given and steps through the mask's bits instead. Columns
                // and rows use different bits, so adding their offsets is the same as joining
                // them.
                return [=, next = u64{0}](u32) mutable {
                    return std::exchange(next, swizzle_next(next, mask)) * texel_bytes;
                };
            };
            size = list_offsets(ready, width, spread(masks.x));
            size += list_offsets(ready, height, spread(masks.y)) + texel_bytes;
        } else {
            // Only textures in plain rows have a pitch. If it is 0, the rows follow each other
            // without gaps.
            row_bytes = image.pitch ? image.pitch : row_bytes;
            if (ready.reading == TexelReading::pair) {
                // Like blocks, pairs have doubled offsets: twice the byte of the 4 that two texels
                // share, plus 0 or 1 for the texel. Column 5 gives 17: byte 8, second texel.
                size = list_offsets(ready, width, [](u32 x) { return x / 2 * u64{8} + x % 2; }) / 2;
                size += list_offsets(ready, height, [=](u32 y) { return y * row_bytes * 2; }) / 2 + 4;
            } else {
                size = list_offsets(ready, width, [=](u32 x) { return x * texel_bytes; });
                size += list_offsets(ready, height, [=](u32 y) { return y * row_bytes; }) + texel_bytes;
            }
        }
        // With this limit even the doubled offsets of blocks and pairs fit into 32 bits.
        constexpr u64 most_bytes = 1 << 30;
        if (begin + size > most_bytes) {
            return false;
        }
        ready.levels.push_back({width, height, static_cast<u32>(begin), static_cast<u32>(size), columns, rows});
        // `size` reaches just to the last texel read; the next level begins where this one's
        // storage ends.
        begin += texture_level_size(image.format, width, height);
    }
    return true;
}

// ---- Texels --------------------------------------------------------------------------------------------------------

/// A decoded block, kept until another one takes its place or its bytes change.
struct KnownBlock {
    const u8* place = nullptr;
    u32 use = 0;  // of the texture that has looked at the bytes last
    u32 format = 0;
    std::array<u64, 2> bytes{};
    std::array<u32, 16> texels{};

    // Called when another block takes the place or the texture has been prepared again. In the
    // second case the bytes are often the same, and comparing them spares the decoding.
    void look_at(const ReadyTexture& ready, const u8* block) {
        const u32 code = ready.texture.image.format;
        std::array<u64, 2> now{};
        // Decoding works on this copy, so the texels match the bytes remembered even if the memory
        // changes meanwhile. A block of 8 bytes leaves the second half zero.
        std::memcpy(now.data(), block, texel_format_bytes(texture_format(code).device));
        if (place != block || format != code || bytes != now) {
            texels = texel_block_decode(code, reinterpret_cast<const u8*>(now.data()));
        }
        place = block;
        use = ready.use;
        format = code;
        bytes = now;
    }
};

Words read_blocks(const ReadyTexture& ready, const Words& offsets) {
    constexpr u32 most_blocks = 4096;
    // Each thread keeps its own blocks and needs no lock.
    thread_local std::vector<KnownBlock> blocks(most_blocks);
    KnownBlock* const known_blocks = blocks.data();
    const u8* const texels = ready.texture.texels.data();
    return each_lane([&](u32 lane) {
        const u8* const block = texels + offsets[lane] / 16 * 8;
        const u64 number = reinterpret_cast<u64>(block) / 8;
        // Each block has one possible entry, and two that share it push each other out. Mixing in
        // the higher bits keeps blocks 32 KiB apart from sharing: numbers 5 and 4101 go to entries
        // 5 and 4.
        KnownBlock& known = known_blocks[(number ^ number >> 12) % most_blocks];
        // The format need not be compared here, as each preparation has its own `use`.
        if (known.place != block || known.use != ready.use) {
            known.look_at(ready, block);
        }
        return known.texels[offsets[lane] % 16];
    });
}

/// Brings words of 32 bits into the order A8R8G8B8.
Words channels_ordered(const TextureFormat& format, Words words) {
    // Moves the lowest byte to the top: 0x11223380 becomes 0x80112233.
    if (format.conversion == TexelConversion::rotate_8) {
        words = words >> 8 | words << 24;
    }
    if (format.device == TexelFormat::rgba8) {
        // Swaps the lowest byte with the third and leaves the others: 0x80332211 becomes
        // 0x80112233.
        words = (words & 0xFF00FF00) | (words >> 16 & 0xFF) | (words & 0xFF) << 16;
    }
    return format.channels.alpha == Channel::one ? words | 0xFF000000 : words;
}

Words read_texels(const ReadyTexture& ready, const Words& offsets) {
    const u32 code = ready.texture.image.format;
    const TextureFormat& format = texture_format(code);
    // The way of reading is chosen once for all lanes, and only `decode` runs for each of them.
    const auto read = [&offsets, texels = ready.texture.texels.data()](auto decode) {
        return each_lane([&](u32 lane) { return decode(texels, offsets[lane]); });
    };
    switch (ready.reading) {
        case TexelReading::none:
            break;
        case TexelReading::byte:
            return read([colours = ready.colours](const u8* texels, u32 offset) { return colours[texels[offset]]; });
        case TexelReading::half:
            return read([colours = ready.colours](const u8* texels, u32 offset) {
                return colours[*reinterpret_cast<const u16*>(texels + offset)];
            });
        case TexelReading::word:
            return channels_ordered(format, read([](const u8* texels, u32 offset) {
                                        return *reinterpret_cast<const u32*>(texels + offset);
                                    }));
        case TexelReading::pair:
            return read([code](const u8* texels, u32 offset) {
                u32 colour = white;
                // The four bytes are decoded as a picture of two texels, of which the lowest bit
                // of the offset picks one. Should decoding fail, the texel stays white.
                texel_decode({.format = code, .width = 2, .height = 1}, {texels + offset / 2, 4}, offset % 2, 0,
                             colour);
                return colour;
            });
        case TexelReading::block:
            return read_blocks(ready, offsets);
    }
    return white;
}

// ---- Filtering -----------------------------------------------------------------------------------------------------

/// How one side of a texture is read, at the level of each lane.
struct Side {
    LanesOf<s32> size;
    Lanes scale;    // from coordinates to texels
    Words offsets;  // where those of the columns or rows begin
    Wrap wrap;
    // Taken from the kind of coordinates: sample_level sets it for all formats whose coordinates
    // are normalised.
    bool is_power_of_2;
};

/// The offsets of two neighbouring texels along one side, and how far a pixel is from the first to the second.
struct Neighbours {
    Words first, second;
    Lanes part;
    Flags first_is_outside = 0, second_is_outside = 0;  // beyond a border
};

Words wrapped(const LanesOf<s32>& places, const Side& side) {
    if (side.wrap == Wrap::clamp || side.wrap == Wrap::border) {
        // Places beyond a border are clamped as well, as they still need a valid entry in the
        // table. sample_level puts the border's colour in their stead afterwards.
        return limited(places, 0, side.size - 1).as<u32>();
    }
    if (side.wrap == Wrap::repeat && side.is_power_of_2) {
        // This is right for negative places, too: with 8 texels, -1 & 7 is 7.
        return (places & (side.size - 1)).as<u32>();
    }
    return each_lane([&](u32 lane) {
        const s32 size = side.size[lane], period = side.wrap == Wrap::mirror ? 2 * size : size;
        // The remainder of a negative number is negative, so the period is added once more.
        // Mirrored with 4 texels the period is 8: place 5 gives 8 - 1 - 5 = 2, and -1 gives a rest
        // of 7 and so texel 0.
        const s32 rest = (places[lane] % period + period) % period;
        return static_cast<u32>(rest < size ? rest : period - 1 - rest);
    });
}

Neighbours neighbours(const ReadyTexture& ready, const Lanes& coordinates, const Side& side, const Flags& is_linear) {
    // Keeps the conversion to whole numbers in range; up to here f32 also holds each whole number
    // exactly.
    constexpr f32 furthest = 1 << 24;
    // The middle of a texel lies at one half, so linear filtering moves back by that much. With 4
    // texels, 0.5 becomes 1.5: texels 1 and 2 in equal parts. Point filtering takes texel 2.
    const Lanes places = limited(coordinates * side.scale - choose(is_linear, Lanes(0.5f), 0), -furthest, furthest);
    const LanesOf<s32> first = rounded_down(places), second = first + 1;
    const auto offsets = [&](const LanesOf<s32>& which) {
        const Words entries = side.offsets + wrapped(which, side);
        return each_lane([&, all = ready.offsets.data()](u32 lane) { return all[entries[lane]]; });
    };
    Neighbours result{offsets(first), offsets(second), choose(is_linear, places - first.as<f32>(), 0)};
    if (side.wrap == Wrap::border) {
        // Asked of the places before they are wrapped, since afterwards all lie inside.
        const auto is_outside = [&side](const LanesOf<s32>& which) { return (which < 0) | (which >= side.size); };
        result.first_is_outside = is_outside(first);
        result.second_is_outside = is_outside(second);
    }
    return result;
}

/// One channel of words A8R8G8B8, 0 to 255.
Lanes channel(const Words& words, u32 index) {
    constexpr u32 shifts[] = {16, 8, 0, 24};
    return (words >> shifts[index] & 255).as<s32>().as<f32>();
}

ColourLanes sample_level(const ReadyTexture& ready, const TexturePlaces& places, const Words& levels) {
    const graphics::Sampler& sampler = ready.texture.sampler;
    const auto of_level = [&](u32 ReadyTexture::Level::*number) {
        // With a single level `levels` is not looked at, so texture_sample may pass an empty one.
        return ready.levels.size() == 1 ? Words(ready.levels[0].*number)
                                        : each_lane([&](u32 lane) { return ready.levels[levels[lane]].*number; });
    };
    const auto side = [&](u32 ReadyTexture::Level::*size, u32 ReadyTexture::Level::*offsets, Wrap wrap) {
        const LanesOf<s32> texels = of_level(size).as<s32>();
        return Side{texels, ready.counts_texels ? Lanes(1) : texels.as<f32>(), of_level(offsets), wrap,
                    !ready.counts_texels};
    };
    const auto flag = [](Filter filter) { return Flags(filter == Filter::linear ? -1 : 0); };
    // More than one texel a pixel means that the texture is made smaller. A footprint of exactly 1
    // takes the filter for magnifying.
    const Flags is_linear = choose(places.footprint > 1, flag(sampler.minify), flag(sampler.magnify));
    const Neighbours x = neighbours(
        ready, places.s, side(&ReadyTexture::Level::width, &ReadyTexture::Level::columns, sampler.u), is_linear);
    Neighbours y = neighbours(ready, places.t,
                              side(&ReadyTexture::Level::height, &ReadyTexture::Level::rows, sampler.v), is_linear);
    if (ready.levels.size() > 1 || ready.texture.is_cube) {
        // The beginning is in bytes, but blocks and pairs have doubled offsets, so it is doubled
        // for them.
        const u32 unit = ready.reading == TexelReading::block || ready.reading == TexelReading::pair ? 2 : 1;
        const Words begin =
            (of_level(&ReadyTexture::Level::begin) + places.face * static_cast<u32>(ready.texture.face_size)) * unit;
        // Added to the rows only: each texel is found by one column and one row, so the beginning
        // counts once.
        y.first = y.first + begin;
        y.second = y.second + begin;
    }

    const auto read = [&](const Words& column, const Flags& is_left_or_right, const Words& row,
                          const Flags& is_above_or_below) {
        const Words words = read_texels(ready, column + row);
        const Flags is_outside = is_left_or_right | is_above_or_below;
        // Being outside along one side is enough for the border's colour.
        return any(is_outside) ? choose(is_outside, sampler.border, words) : words;
    };
    ColourLanes colour;
    const Words top_left = read(x.first, x.first_is_outside, y.first, y.first_is_outside);
    // When no lane filters linearly, one texel is enough. If only some do, the others go through
    // the mixing below with a part of 0 and still get their top left texel.
    if (!any(is_linear)) {
        for (u32 i = 0; i < 4; ++i) {
            colour[i] = channel(top_left, i) * (1 / 255.0f);
        }
        return colour;
    }
    const Words top_right = read(x.second, x.second_is_outside, y.first, y.first_is_outside);
    const Words low_left = read(x.first, x.first_is_outside, y.second, y.second_is_outside);
    const Words low_right = read(x.second, x.second_is_outside, y.second, y.second_is_outside);
    for (u32 i = 0; i < 4; ++i) {
        const Lanes a = channel(top_left, i), b = channel(top_right, i);
        const Lanes c = channel(low_left, i), d = channel(low_right, i);
        // Mixes along the rows first and then between them. With 0 on the left, 255 on the right
        // and a part of 0.25, `top` is 63.75.
        const Lanes top = a + (b - a) * x.part, low = c + (d - c) * x.part;
        colour[i] = (top + (low - top) * y.part) * (1 / 255.0f);
    }
    return colour;
}

}  // namespace

}  // namespace nv2a
