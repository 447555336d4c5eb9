// Decodes texels. Swizzled levels go block by block, as 4 x 4 texels lie together in them.
#include "nv2a/texel_decoding.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace nv2a {
namespace {

// A texel of 64 or 128 bits that is moved or reversed as a whole.
template <class Channel>
struct FourChannels {
    Channel channels[4];
};

bool level_fits(const TextureLevel& level, u64 size);
u64 guest_pitch(const TextureLevel& level);

/// The bytes that hold a texel: its own, or those of a pair or a block of texels.
struct TexelPlace {
    u64 offset, size;
};
TexelPlace texel_place(const TextureLevel& level, u32 x, u32 y);
bool is_paired(const TextureFormat& format);

template <class In, class Out, class Convert>
void decode(const TextureLevel& level, const u8* texels, u8* out, u64 out_pitch, Convert convert);
void decode_unchanged(const TextureLevel& level, const u8* texels, u8* out, u64 out_pitch);
template <u32 first>
void decode_pairs(const TextureLevel& level, const u8* texels, u8* out, u64 out_pitch);

u16 channels_from_nibbles(u8 texel);
u16 channels_from_signed_pair(u16 texel);
u32 tens_swapped(u32 texel);
template <class Channel>
FourChannels<Channel> channels_reversed(FourChannels<Channel> texel);
inline u32 colour_from_yuv(s32 y, s32 u, s32 v);
bool colour_from_device_texel(const TextureFormat& format, const u8* texel, u32& colour);

template <class Visit>
void for_each_swizzled(const TextureLevel& level, Visit visit);

}  // namespace

// Blocks stay compressed, so their pitch is that of a row of blocks. Other texels take the size of
// the device format, which can differ from the guest's: a palette index of 1 byte becomes a colour
// of 4.
u64 texels_decoded_pitch(u32 format, u32 width) {
    const TextureFormat& row = texture_format(format);
    return row.layout == TextureLayout::blocks ? texture_row_size(format, width)
                                               : u64{width} * texel_format_bytes(row.device);
}

// Picks the conversion for the format and runs it over the whole level. The decoders check no
// bounds themselves, so level_fits has to come first. `out` needs room for the rows of all slices,
// which are stacked one below the other at out_pitch.
bool texels_decode(const TextureLevel& level, std::span<const u8> texels, u8* out, u64 out_pitch) {
    using enum TexelConversion;
    const TexelConversion conversion = texture_format(level.format).conversion;
    if (!level_fits(level, texels.size()) || (conversion == palette && !level.palette)) {
        return false;
    }

    const u8* const in = texels.data();
    switch (conversion) {
        case unchanged:
            decode_unchanged(level, in, out, out_pitch);
            break;
        case palette:
            // An index can be any byte, so the palette must have 256 entries.
            decode<u8, u32>(level, in, out, out_pitch, [colours = level.palette](u8 texel) { return colours[texel]; });
            break;
        case split_nibbles:
            decode<u8, u16>(level, in, out, out_pitch, channels_from_nibbles);
            break;
        case signed_pair:
            decode<u16, u16>(level, in, out, out_pitch, channels_from_signed_pair);
            break;
        case yuy2:
            decode_pairs<0>(level, in, out, out_pitch);
            break;
        case uyvy:
            decode_pairs<1>(level, in, out, out_pitch);
            break;
        case rotate_1:
            // Moves the lowest bit to the top: 0x0001 becomes 0x8000.
            decode<u16, u16>(level, in, out, out_pitch, [](u16 texel) { return std::rotr(texel, 1); });
            break;
        case rotate_4:
            // Moves the lowest four bits to the top: 0x123F becomes 0xF123.
            decode<u16, u16>(level, in, out, out_pitch, [](u16 texel) { return std::rotr(texel, 4); });
            break;
        case rotate_8:
            // Moves the lowest byte to the top: 0x112233FF becomes 0xFF112233.
            decode<u32, u32>(level, in, out, out_pitch, [](u32 texel) { return std::rotr(texel, 8); });
            break;
        case reverse_16:
            decode<FourChannels<u16>, FourChannels<u16>>(level, in, out, out_pitch, channels_reversed<u16>);
            break;
        case reverse_32:
            decode<FourChannels<u32>, FourChannels<u32>>(level, in, out, out_pitch, channels_reversed<u32>);
            break;
        case swap_tens:
            decode<u32, u32>(level, in, out, out_pitch, tens_swapped);
            break;
    }
    return true;
}

// The way back from rows to swizzled order, without any conversion: `rows` holds texels in the
// guest's format, packed without gaps. False means that the layout is not swizzled or one of the
// buffers is too small, and nothing has been written.
bool texels_swizzle(const TextureLevel& level, std::span<const u8> rows, std::span<u8> texels) {
    const TextureFormat& format = texture_format(level.format);
    if (format.layout != TextureLayout::swizzled || !level_fits(level, texels.size()) ||
        rows.size() < texture_level_size(level.format, level.width, level.height, level.depth)) {
        return false;
    }

    const u32 bytes = format.bits / 8;
    const u8* in = rows.data();
    // Texels are visited in the order in which the rows hold them, so `in` simply moves along
    // while the index jumps about.
    for_each_swizzled(level, [&](u64 index, u64, u64) {
        std::memcpy(&texels[index * bytes], in, bytes);
        in += bytes;
    });
    return true;
}

// Finds the bytes of a single texel and decodes only those, giving a colour with alpha in the top
// byte, then red, green and blue. It looks at the first slice only. On false, `colour` is not to
// be used.
bool texel_decode(const TextureLevel& level, std::span<const u8> texels, u32 x, u32 y, u32& colour) {
    const auto [offset, size] = texel_place(level, x, y);
    // The size is compared first, so that the subtraction cannot wrap.
    if (x >= level.width || y >= level.height || texels.size() < size || offset > texels.size() - size) {
        return false;
    }

    const TextureFormat& format = texture_format(level.format);
    const u8* const found = &texels[offset];
    if (format.layout == TextureLayout::blocks) {
        // The texel within its block: x = 5 and y = 6 give 2 * 4 + 1 = 9.
        colour = texel_block_decode(level.format, found)[y % 4 * 4 + x % 4];
        // The blocks of bc5 do not hold colour and alpha as the others do, so the value just
        // stored does not count.
        return format.device != TexelFormat::bc5;
    }
    if (is_paired(format)) {
        const u32 first = format.conversion == TexelConversion::yuy2 ? 0 : 1;
        // The second texel of a pair has its luminance two bytes after the first; both use the
        // same two colour bytes.
        colour = colour_from_yuv(found[first + x % 2 * 2], found[1 - first], found[3 - first]);
        return true;
    }
    // Enough for the largest texel, of 128 bits.
    u8 decoded[16];
    // The texel is treated as a level of 1 x 1, so it goes through the same conversions as a whole
    // level.
    const TextureLevel alone{.format = level.format, .width = 1, .height = 1, .palette = level.palette};
    return texels_decode(alone, {found, size}, decoded, sizeof decoded) &&
           colour_from_device_texel(format, decoded, colour);
}

std::array<u32, 16> texel_block_decode(u32 format, const u8* block) {
    const TexelFormat kind = texture_format(format).device;
    // bc1 blocks are 8 bytes of colour alone. In the others 8 bytes of alpha come first.
    const u8* const colours = kind == TexelFormat::bc1 ? block : block + 8;
    // Copies bytes because a block may lie at any address; the bytes that are not loaded stay 0.
    const auto load = [](const u8* from, u32 bytes) {
        u64 value = 0;
        std::memcpy(&value, from, bytes);
        return value;
    };

    // Red, green and blue: two colours and the steps between them.
    const u32 first = static_cast<u32>(load(colours, 2)), second = static_cast<u32>(load(colours + 2, 2));
    // In bc1 the order of the two colours chooses the mode: first > second gives two steps between
    // them, otherwise there is one step and a transparent entry. The other formats always have
    // four colours.
    const bool has_four = kind != TexelFormat::bc1 || first > second;
    u32 steps[4] = {};
    for (u32 channel = 0; channel < 3; ++channel) {
        constexpr u32 shifts[] = {0, 5, 11}, largest[] = {31, 63, 31};
        const u32 most = largest[channel];
        // Stretches 5 or 6 bits to the full range of a byte, rounding down: 31 becomes 255, and 16
        // becomes 16 * 255 / 31 = 131.
        const u32 a = (first >> shifts[channel] & most) * 255 / most;
        const u32 b = (second >> shifts[channel] & most) * 255 / most;
        steps[0] |= a << 8 * channel;
        steps[1] |= b << 8 * channel;
        // Between 255 and 0, four colours give 170 and 85 as steps. With three colours the only
        // step is 127, and the last entry is 0.
        steps[2] |= (has_four ? (2 * a + b) / 3 : (a + b) / 2) << 8 * channel;
        steps[3] |= (has_four ? (a + 2 * b) / 3 : 0) << 8 * channel;
    }
    std::array<u32, 16> texels;
    const u32 indices = static_cast<u32>(load(colours + 4, 4));
    for (u32 i = 0; i < 16; ++i) {
        // Two bits for each texel, with the first texel in the lowest bits.
        texels[i] = steps[indices >> 2 * i & 3];
    }

    if (kind == TexelFormat::bc1) {
        for (u32 i = 0; i < 16; ++i) {
            // Entry 3 of the mode with three colours gets no alpha and stays 0, which is
            // transparent black.
            if (has_four || (indices >> 2 * i & 3) != 3) {
                texels[i] |= 0xFF000000;
            }
        }
    } else if (kind == TexelFormat::bc2) {
        const u64 alphas = load(block, 8);
        for (u32 i = 0; i < 16; ++i) {
            // Times 17 stretches four bits to a byte: 15 becomes 255, and 8 becomes 136.
            texels[i] |= static_cast<u32>(alphas >> 4 * i & 15) * 17 << 24;
        }
    } else {
        const u32 a = block[0], b = block[1];
        const u32 inner = a > b ? 6 : 4;  // steps between the two
        // With four inner steps, entries 6 and 7 keep the 0 and 255 set here. With six steps the
        // loop overwrites both.
        u32 alphas[8] = {a, b, 0, 0, 0, 0, 0, 255};
        for (u32 i = 1; i <= inner; ++i) {
            // For a = 255 and b = 0 there are six steps, from 6 * 255 / 7 = 218 in entry 2 down to
            // 255 / 7 = 36 in entry 7.
            alphas[i + 1] = ((inner + 1 - i) * a + i * b) / (inner + 1);
        }
        // Sixteen indices of three bits fill the 6 bytes after the two alphas.
        const u64 alpha_indices = load(block + 2, 6);
        for (u32 i = 0; i < 16; ++i) {
            texels[i] |= alphas[alpha_indices >> 3 * i & 7] << 24;
        }
    }
    return texels;
}

namespace {

/// Sizes and pitches come from headers that can claim anything, so nothing here may overflow.
bool level_fits(const TextureLevel& level, u64 size) {
    // An empty level needs no memory and so always fits. It has to be settled here, as the
    // subtractions of 1 below would wrap.
    if (level.width == 0 || level.height == 0 || level.depth == 0) {
        return true;
    }
    const TextureFormat& format = texture_format(level.format);
    if (format.layout == TextureLayout::swizzled) {
        const SwizzleMasks masks = swizzle_masks(level.width, level.height, level.depth);
        // The texel in the far corner has the highest index, so it alone is tested. Dividing the
        // size avoids a product that might overflow.
        const u64 last = swizzle_spread(level.width - 1, masks.x) + swizzle_spread(level.height - 1, masks.y) +
                         swizzle_spread(level.depth - 1, masks.z);
        return last < size / (format.bits / 8);
    }
    const u64 row = texture_row_size(level.format, level.width), pitch = guest_pitch(level);
    const u64 rows = u64{texture_row_count(level.format, level.height)} * level.depth;
    // The last row needs only its own bytes, not a full pitch. Three rows of 40 bytes at a pitch
    // of 64 need 168: (168 - 40) / 64 = 2 is just enough for the two rows before it, while 167
    // bytes give 1. The maximum keeps a pitch of 0 from being a divisor.
    return row <= size && (rows - 1) <= (size - row) / std::max<u64>(pitch, 1);
}

// Only linear levels can have a pitch of their own. For the rest, and where the pitch is 0, rows
// follow each other without gaps.
u64 guest_pitch(const TextureLevel& level) {
    const bool has_pitch = level.pitch != 0 && texture_format(level.format).layout == TextureLayout::linear;
    return has_pitch ? level.pitch : texture_row_size(level.format, level.width);
}

bool is_paired(const TextureFormat& format) {
    return format.conversion == TexelConversion::yuy2 || format.conversion == TexelConversion::uyvy;
}

// Does not check x and y against the level; texel_decode does so before it uses the place.
TexelPlace texel_place(const TextureLevel& level, u32 x, u32 y) {
    const TextureFormat& format = texture_format(level.format);
    const u64 size = format.bits / 8;
    if (format.layout == TextureLayout::swizzled) {
        const SwizzleMasks masks = swizzle_masks(level.width, level.height);
        return {(swizzle_spread(x, masks.x) + swizzle_spread(y, masks.y)) * size, size};
    }
    if (format.layout == TextureLayout::blocks) {
        const u64 block_size = texel_format_bytes(format.device);
        // Blocks are counted in both directions: with 8 bytes per block and a width of 16, a row
        // of blocks takes 32 bytes, so the texel at x = 5, y = 6 lies in the block at 32 + 8 = 40.
        return {y / 4 * guest_pitch(level) + x / 4 * block_size, block_size};
    }
    const u64 row = y * guest_pitch(level);
    return is_paired(format) ? TexelPlace{row + x / 2 * u64{4}, 4} : TexelPlace{row + x * size, size};
}

/// Decodes a swizzled level whose sides are multiples of 4. The lowest four bits of an index come from x, y, x and y,
/// so that each 16 texels are a block.
template <class In, class Out, class Convert>
void decode_swizzled_blocks(const TextureLevel& level, const In* in, u8* out, u64 out_pitch, Convert convert) {
    SwizzleMasks blocks = swizzle_masks(level.width, level.height);
    // Without the lowest four bits, a step of swizzle_next goes from block to block, which is 4
    // texels along x or y.
    blocks.x &= ~u64{15};
    blocks.y &= ~u64{15};
    for (u64 y = 0, at_y = 0; y < level.height; y += 4, at_y = swizzle_next(at_y, blocks.y)) {
        for (u64 x = 0, at_x = 0; x < level.width; x += 4, at_x = swizzle_next(at_x, blocks.x)) {
            for (u64 row = 0; row < 4; ++row) {
                // Bit 0 of y is worth 2 in the index and bit 1 is worth 8, while those of x are
                // worth 1 and 4. Row 3 therefore starts at 10 and takes texels 10, 11, 14 and 15.
                const In* const texel = in + at_x + at_y + (row & 1) * 2 + (row >> 1) * 8;
                const Out four[] = {convert(texel[0]), convert(texel[1]), convert(texel[4]), convert(texel[5])};
                std::memcpy(out + (y + row) * out_pitch + x * sizeof(Out), four, sizeof four);
            }
        }
    }
}

// Converts texel by texel from In to Out. Slices are treated as further rows, so the output of a
// level with depth is one tall picture.
template <class In, class Out, class Convert>
void decode(const TextureLevel& level, const u8* texels, u8* out, u64 out_pitch, Convert convert) {
    const auto row_at = [=](u64 y) { return reinterpret_cast<Out*>(out + y * out_pitch); };
    if (texture_format(level.format).layout != TextureLayout::swizzled) {
        for (u64 y = 0; y < u64{level.height} * level.depth; ++y) {
            const In* const in = reinterpret_cast<const In*>(texels + y * guest_pitch(level));
            std::transform(in, in + level.width, row_at(y), convert);
        }
        return;
    }
    const In* const in = reinterpret_cast<const In*>(texels);
    // With several slices the bits of z are mixed into the index as well, and with other sides the
    // last blocks would not be whole. Those levels go through the slower walk, which takes any
    // size.
    if (level.depth == 1 && level.width % 4 == 0 && level.height % 4 == 0) {
        decode_swizzled_blocks<In, Out>(level, in, out, out_pitch, convert);
    } else {
        for_each_swizzled(level, [&](u64 index, u64 x, u64 y) { row_at(y)[x] = convert(in[index]); });
    }
}

void decode_unchanged(const TextureLevel& level, const u8* texels, u8* out, u64 out_pitch) {
    const TextureFormat& format = texture_format(level.format);
    if (format.layout != TextureLayout::swizzled) {
        // For compressed formats these are rows of blocks, which are copied as they are. Only the
        // row's own bytes are copied, not the padding up to the pitch.
        const u64 row = texture_row_size(level.format, level.width);
        for (u64 y = 0; y < u64{texture_row_count(level.format, level.height)} * level.depth; ++y) {
            std::memcpy(out + y * out_pitch, texels + y * guest_pitch(level), row);
        }
        return;
    }
    // The argument only selects a type of the texel's size; its value is not used.
    const auto run = [&]<class Texel>(Texel) {
        decode<Texel, Texel>(level, texels, out, out_pitch, [](const Texel& texel) { return texel; });
    };
    switch (format.bits) {
        case 8:
            return run(u8{});
        case 16:
            return run(u16{});
        case 32:
            return run(u32{});
        case 64:
            return run(u64{});
        case 128:
            return run(FourChannels<u32>{});
    }
}

/// Two texels have a luminance each, at the bytes `first` and `first` + 2 of the pair, and share the colour between.
template <u32 first>
void decode_pairs(const TextureLevel& level, const u8* texels, u8* out, u64 out_pitch) {
    const u32 width = level.width;
    for (u64 y = 0; y < u64{level.height} * level.depth; ++y) {
        const u8* const in = texels + y * guest_pitch(level);
        u32* const row = reinterpret_cast<u32*>(out + y * out_pitch);
        for (u64 pair = 0; pair < width / 2; ++pair) {
            const u8* const bytes = in + pair * 4;
            // With `first` = 0 the bytes are y, u, y, v, and with 1 they are u, y, v, y. So 1 -
            // first and 3 - first find u and v in both orders.
            row[pair * 2] = colour_from_yuv(bytes[first], bytes[1 - first], bytes[3 - first]);
            row[pair * 2 + 1] = colour_from_yuv(bytes[first + 2], bytes[1 - first], bytes[3 - first]);
        }
        // Of a last, single texel only half a pair is there, without all of its colour.
        if (width % 2 != 0) {
            // In a row of 3, the third texel repeats the second. A row of 1 has no neighbour to
            // repeat and becomes grey, as 128 means no colour.
            row[width - 1] = width > 1 ? row[width - 2] : colour_from_yuv(in[first], 128, 128);
        }
    }
}

inline u32 colour_from_yuv(s32 y, s32 u, s32 v) {
    const auto byte = [](s32 value) { return static_cast<u32>(std::clamp(value >> 8, 0, 255)); };
    // The factors are scaled by 256, and the 128 rounds before byte() shifts them back. Luminance
    // goes from 16 to 235: without colour, 16 gives 128 >> 8 = 0 and 235 gives 65390 >> 8 = 255.
    // Strong colours can leave the range, hence the clamp.
    y = 298 * (y - 16) + 128;
    u -= 128;
    v -= 128;
    return 0xFF000000 | byte(y + 409 * v) << 16 | byte(y - 100 * u - 208 * v) << 8 | byte(y + 516 * u);
}

u16 channels_from_nibbles(u8 texel) {
    // Each half is stretched to a byte, the lower one into the lower byte: 0xA5 becomes 0xAA55.
    return static_cast<u16>((texel & 15) * 17 | (texel >> 4) * 17 << 8);
}

/// Bits 0 to 4 and 11 to 15 are signed numbers; each becomes the upper bits of a signed byte.
u16 channels_from_signed_pair(u16 texel) {
    // The sign bit of each number lands on the sign bit of its byte: 0x0010 becomes 0x0080. The
    // six bits between the two are dropped.
    return static_cast<u16>((texel & 31) << 3 | (texel >> 11) << 11);
}

u32 tens_swapped(u32 texel) {
    // Exchanges bits 0 to 9 with bits 20 to 29. The ten bits in the middle and the top two stay,
    // so 0x000003FF becomes 0x3FF00000.
    return (texel << 20 & 0x3FF00000) | (texel >> 20 & 0x3FF) | (texel & 0xC00FFC00);
}

template <class Channel>
FourChannels<Channel> channels_reversed(FourChannels<Channel> texel) {
    std::reverse(std::begin(texel.channels), std::end(texel.channels));
    return texel;
}

/// Reads a decoded texel as a shader would.
bool colour_from_device_texel(const TextureFormat& format, const u8* texel, u32& colour) {
    u32 word = 0;
    // Smaller texels leave the upper bits 0, and of larger ones only the first 4 bytes are read.
    std::memcpy(&word, texel, std::min(texel_format_bytes(format.device), 4u));
    // Stretches a field to 0 to 255; a single bit of alpha becomes 0 or 255.
    const auto field = [word](u32 shift, u32 most) { return (word >> shift & most) * 255 / most; };

    // Indexed by the value of Channel, so the order here must match that enum.
    u32 channels[6] = {0, 0, 0, 255, 0, 255};  // red, green, blue, alpha, zero, one
    const auto set = [&channels](u32 red, u32 green, u32 blue, u32 alpha) {
        channels[0] = red, channels[1] = green, channels[2] = blue, channels[3] = alpha;
    };
    switch (format.device) {
        case TexelFormat::bgra8:
            set(field(16, 255), field(8, 255), field(0, 255), field(24, 255));
            break;
        case TexelFormat::rgba8:
            set(field(0, 255), field(8, 255), field(16, 255), field(24, 255));
            break;
        case TexelFormat::r8:
            set(field(0, 255), 0, 0, 255);
            break;
        case TexelFormat::rg8:
            set(field(0, 255), field(8, 255), 0, 255);
            break;
        case TexelFormat::rgb565:
            set(field(11, 31), field(5, 63), field(0, 31), 255);
            break;
        case TexelFormat::argb1555:
            set(field(10, 31), field(5, 31), field(0, 31), field(15, 1));
            break;
        case TexelFormat::argb4444:
            set(field(8, 15), field(4, 15), field(0, 15), field(12, 15));
            break;
        default:
            // Other device formats cannot be read as a colour here, and `colour` is left as it
            // was.
            return false;
    }
    const auto from = [&](Channel channel) { return channels[static_cast<size_t>(channel)]; };
    const Channels& order = format.channels;
    // Each output channel takes what the format names for it, which may be another channel or a
    // constant zero or one.
    colour = from(order.alpha) << 24 | from(order.red) << 16 | from(order.green) << 8 | from(order.blue);
    return true;
}

/// Calls visit(index, x, y) row by row; rows of all slices are counted through.
template <class Visit>
void for_each_swizzled(const TextureLevel& level, Visit visit) {
    const SwizzleMasks masks = swizzle_masks(level.width, level.height, level.depth);
    // Not reset between slices: in a level 8 rows high, row 2 of the second slice is visited as
    // 10.
    u64 row = 0;
    // Each coordinate keeps its own share of the index, and swizzle_next moves it on within its
    // mask. The shares have no bits in common, so adding them gives the index.
    for (u64 z = 0, at_z = 0; z < level.depth; ++z, at_z = swizzle_next(at_z, masks.z)) {
        for (u64 y = 0, at_y = 0; y < level.height; ++y, ++row, at_y = swizzle_next(at_y, masks.y)) {
            for (u64 x = 0, at_x = 0; x < level.width; ++x, at_x = swizzle_next(at_x, masks.x)) {
                visit(at_x + at_y + at_z, x, row);
            }
        }
    }
}

}  // namespace

}  // namespace nv2a
