// TGA pictures: plain or run-length encoded, with an optional change of their colours.
#include "title/drawing/tga_decoder.h"

#include <algorithm>

#include "title/drawing/image_record.h"
#include "title/system/heap.h"

namespace title {

// Decodes TGA files into images and can change the colours of true-colour ones. tga_decode reads
// the header and picks a path: 8-bit pixels go to decode_indexed, which keeps palette and indices,
// while 24 and 32 bits go through decode_pixels, which decodes in file order, turns the rows and
// columns round and then adjusts the colours. tga_decode_pixels enters the second path with the
// caller's header and buffers. Saturation shift and gamma are shared settings, used up by the next
// picture that reaches adjust_colours.
static constexpr s32 header_field_sizes[] = {1, 1, 1, 2, 2, 1, 2, 2, 2, 2, 1, 1};
// The sum of the field sizes above; a shorter file is refused before its header is read.
static constexpr u32 header_size = 18;

constexpr Ptr<Ptr<u8>> tga_cursor{0x374630};  // next byte to read

GUEST_FUNCTION(sub_001830D0, tga_read_field);
u32 tga_read_field(s32 size) {
    return picture_read_field(*tga_cursor, size);
}

// Colours as hue, lightness and saturation of 0 to 240; a hue of 40 is a sixth of the circle.

static constexpr Ptr<const f64> half{0x204FA0};  // with which numbers are rounded

GUEST_FUNCTION(sub_00182DA0, tga_colour_to_hls);
bool tga_colour_to_hls(u8 red, u8 green, u8 blue, u8& hue, u8& lightness, u8& saturation) {
    constexpr Number range{0x1FAFD4, 240}, sixth{0x1FD058, 40}, twice_white_inverse{0x20FE80, 0.0019607844};
    constexpr u8 hue_of_grey = 160;
    const auto [least, greatest] = std::minmax({red, green, blue});
    const f64 spread = greatest - least;
    const s32 sum = greatest + least;
    // The sum runs from 0 to 510, so white gives 240 and pure red, with a sum of 255, gives 120.
    lightness = static_cast<u8>(sum * 240 * twice_white_inverse + *half);
    // Grey has no hue, and the hue below would divide by the spread of 0. The result false tells
    // the caller to leave such a pixel alone.
    if (spread == 0) {
        saturation = 0;
        hue = hue_of_grey;
        return false;
    }
    // Divides by the greatest spread possible at this lightness, so pure red gives 240, and so
    // does 255, 128, 128: its spread is 127 and 510 - 383 is 127. The divisor is never 0 once the
    // spread is not.
    saturation = static_cast<u8>(spread / (sum < 256 ? sum : 510 - sum) * range + *half);
    // Counted in sixths of the circle: around 0 when red is greatest, 2 for green and 4 for blue.
    // Pure green gives 2, thus a hue of 80.
    f64 angle = greatest == red     ? (green - blue) / spread
                : greatest == green ? (blue - red) / spread + 2
                                    : (red - green) / spread + 4;
    angle *= sixth;
    // Only hues between red and magenta fall below 0: 255, 0, 128 gives about -20, which becomes
    // 220.
    if (angle < 0) {
        angle += range;
    } else if (angle > range) {
        angle -= range;
    }
    // Rounding can reach 240, as for 255, 0, 1; tga_hls_to_colour limits that to 239.
    hue = static_cast<u8>(angle + *half);
    return true;
}

GUEST_FUNCTION(sub_00182FE0, tga_hls_channel);
// The channel's value is built in `low` itself, so the caller's variable is overwritten and must
// be a fresh one for each channel.
f64 tga_hls_channel(f32& low, const f32& high, f32 hue) {
    constexpr Number period{0x1FB574, 360}, rising_end{0x1FAC54, 60}, high_end{0x1FB604, 180},
        falling_end{0x1FAFD4, 240}, slope{0x1FD06C, 0.016666668};
    f64 angle = hue;
    // One turn is enough, since the caller's angles lie between -120 and 478.5.
    if (angle > period) {
        angle -= period;
    } else if (angle < 0) {
        angle += period;
    }
    // The channel rises up to 60 degrees, stays high up to 180, falls until 240 and is low for the
    // rest, where `low` is left alone. With low 0 and high 1, an angle of 30 gives 0.5.
    if (angle < rising_end) {
        low = low + (high - low) * angle * slope;
    } else if (angle < high_end) {
        low = high;
    } else if (angle < falling_end) {
        low = low + (high - low) * (falling_end - angle) * slope;
    }
    // The rounding is already added here, so the caller only cuts off the fraction.
    return low * 255 + *half;
}

GUEST_REGISTERS(sub_00183110, tga_hls_to_colour, EAX, ECX, EBX);
void tga_hls_to_colour(u8 hue, u8 saturation, u8 lightness, u8& red, u8& green, u8& blue) {
    constexpr Number range_inverse{0x20FE88, 0.004166667}, third{0x1FAC68, 120};
    constexpr u8 greatest_hue = 239, range = 240, half_lightness = 120;
    // Turns 0 to 239 into 0 to 358.5 degrees; a hue of 240 counts as 239.
    const f32 angle = std::min(hue, greatest_hue) * 360 * range_inverse;
    const f32 s = std::min(saturation, range) * range_inverse, l = std::min(lightness, range) * range_inverse;
    if (s == 0) {
        red = green = blue = static_cast<u8>(l * 255 + *half);
        return;
    }
    // Both formulas agree at half lightness. Full saturation there gives a high of 1 and a low of
    // 0, the widest spread.
    const f32 high = lightness <= half_lightness ? l * (1 + s) : l + s - l * s;
    const auto channel = [&](f64 turn) {
        f32 low = 2 * l - high;  // each channel has its own, which the function changes
        return static_cast<u8>(tga_hls_channel(low, high, angle + turn));
    };
    // The channels read the same curve a third of a circle apart. At hue 0 red is taken at 120
    // degrees and is high, while green at 0 and blue at 240 are low, which makes pure red.
    red = channel(third);
    green = channel(0);
    blue = channel(-third);
}

/// Makes the colours of pixels more or less saturated, and sends them through the curve. Both count for one picture.
static void adjust_colours(std::span<u8[4]> pixels) {
    constexpr Number range{0x1FAFD4, 240}, range_inverse{0x20FE88, 0.004166667};
    // Reading the setting also resets it, so that it does not carry over to a later picture.
    const f32 shift = std::exchange(*tga_saturation_shift, 0);
    if (shift != 0) {
        for (auto& [blue, green, red, alpha] : pixels) {
            u8 hue, lightness, saturation;
            // Greys are skipped, as their made-up hue would otherwise tint them.
            if (tga_colour_to_hls(red, green, blue, hue, lightness, saturation)) {
                const f64 changed = std::clamp(saturation * range_inverse + shift, 0.0, 1.0);
                tga_hls_to_colour(hue, static_cast<u8>(changed * range), lightness, red, green, blue);
            }
        }
    }
    // The number only decides whether the curve is used; the new values come from the table alone.
    if (std::exchange(*tga_gamma, 1) != 1) {
        u8 curve[256];
        std::ranges::transform(tga_gamma_curve, curve,
                               [](f32 value) { return static_cast<u8>(static_cast<s32>(value * 255)); });
        for (auto& pixel : pixels) {
            // Only the three colour bytes change; the fourth, alpha, is kept.
            std::transform(pixel, pixel + 3, pixel, [&](u8 channel) { return curve[channel]; });
        }
    }
}

/// Decodes true-colour pixels in the order of the file; false when there are too few.
static bool decode_in_order(std::span<const u8> data, const TgaHeader& header, std::span<u8[4]> out) {
    constexpr u32 first_encoded_type = 9, last_encoded_type = 11;
    const u32 pixel_size = header.pixel_bits / 8;
    if (pixel_size != 3 && pixel_size != 4) {
        return false;
    }
    // Every type outside 9 to 11 is read as plain pixels.
    if (header.image_type < first_encoded_type || header.image_type > last_encoded_type) {
        if (data.size() < out.size() * pixel_size) {
            return false;
        }
        picture_copy_pixels(data.data(), pixel_size, out.size(), *out.data());
        return true;
    }
    while (!out.empty()) {
        if (data.empty()) {
            return false;
        }
        const bool is_run = data[0] & 0x80;
        // The low seven bits hold the count less one, so a packet has 1 to 128 pixels. Limiting it
        // to the room left keeps the last packet from writing past the output.
        const std::size_t count = std::min<std::size_t>((data[0] & 0x7F) + 1, out.size());
        // A run stores one pixel, otherwise all are stored. With 3-byte pixels 0x83 takes 1 + 3
        // bytes and 0x03 takes 1 + 12, both for four pixels.
        const std::size_t size = (is_run ? 1 : count) * pixel_size;
        if (data.size() < 1 + size) {
            return false;
        }
        if (is_run) {
            for (auto& pixel : out.first(count)) {
                std::memcpy(pixel, &data[1], pixel_size);
            }
        } else {
            picture_copy_pixels(&data[1], pixel_size, count, *out.data());
        }
        out = out.subspan(count);
        data = data.subspan(1 + size);
    }
    return true;
}

/// Decodes what follows the ID field into rows from top to bottom and left to right; false when it is too short.
static bool decode_pixels(std::span<const u8> data, const TgaHeader& header, std::span<u8[4]> out) {
    constexpr u32 from_the_right = 0x10, from_the_top = 0x20;
    // True-colour files may carry a colour map too, which has to be skipped: 256 entries of 24
    // bits are 768 bytes.
    const u64 map_size = header.has_colour_map ? u64{header.colour_map_count} * (header.colour_map_bits / 8) : 0;
    if (map_size > data.size() || !decode_in_order(data.subspan(map_size), header, out)) {
        return false;
    }
    const auto row = [&](u32 y) { return reinterpret_cast<u32*>(out.data()) + u64{y} * header.width; };
    if (!(header.descriptor & from_the_top)) {
        // Swapping stops at the middle: of 5 rows, 0 and 4 then 1 and 3 change places and row 2
        // stays.
        for (u32 y = 0; y < header.height / 2; ++y) {
            std::swap_ranges(row(y), row(y + 1), row(header.height - 1 - y));
        }
    }
    if (header.descriptor & from_the_right) {
        for (u32 y = 0; y < header.height; ++y) {
            std::reverse(row(y), row(y + 1));
        }
    }
    // This runs only after successful decoding, so a damaged picture leaves the settings for the
    // next one.
    adjust_colours(out);
    return true;
}

/// The pixels of a picture of the header's size.
static std::span<u8[4]> pixels_of(Ptr<void> pixels, const TgaHeader& header) {
    return {reinterpret_cast<u8(*)[4]>(pixels.as<u8>().get()), u64{header.width} * header.height};
}

GUEST_FUNCTION(sub_00183280, tga_decode_pixels);
void tga_decode_pixels(Ptr<void> destination, const TgaHeader& header, Ptr<void> source, u32) {
    const guest::Region* const region = guest::memory_region(source.address);
    if (region && heap_has_room(destination, pixels_of(destination, header).size_bytes())) {
        // The caller gives no length for the source, so reading is bounded by the end of the
        // memory region it lies in.
        const u32 size = region->address + region->size - source.address;
        decode_pixels(items(source.as<const u8>(), size), header, pixels_of(destination, header));
    }
}

/// Takes palette and pixels over as they are stored: the pixels are indices.
static Ptr<ImageRecord> decode_indexed(const PictureFile& file, const TgaHeader& header, std::span<const u8> data) {
    // A picture without a palette also counts as having alpha unless its map says 24 bits.
    // expand_palette then makes its greys opaque.
    const bool has_alpha = header.colour_map_bits != 24;
    const u32 palette_size = header.colour_map_count * (has_alpha ? 4 : 3), pixel_count = header.width * header.height;
    if (header.colour_map_count && header.colour_map_bits != 24 && header.colour_map_bits != 32) {
        return file.refuse("has a palette of neither 24 nor 32 bits");
    }
    if (header.image_type > 8) {
        return file.refuse("has encoded indices");
    }
    // The palette comes first and one byte per pixel follows; the sum is formed in 64 bits so that
    // it cannot wrap.
    if (data.size() < u64{palette_size} + pixel_count) {
        return file.refuse("is cut off");
    }
    // The image is created with a single 8-bit channel, matching the one byte per index copied
    // below; its real format is set afterwards.
    const PixelFormat bytes{.flags = PixelFormat::has_palette, .blue = {0xFF}};
    const Ptr<ImageRecord> image = image_record_create(header.width, header.height, bytes);
    const Ptr<u8> palette = heap_new<u8>(palette_size);
    // A missing palette is a failure only when one was asked for, as a grey picture has none.
    if (!image || (palette_size && !palette)) {
        heap_free(palette);
        image_record_destroy(image);
        return file.refuse("finds no memory");
    }
    image->format = pixel_format_of_bytes(has_alpha, PixelFormat::has_palette);
    image->palette_count = header.colour_map_count;
    image->palette = palette;
    std::memcpy(palette.get(), data.data(), palette_size);
    std::memcpy(image->pixels.get(), data.data() + palette_size, pixel_count);
    return image;
}

GUEST_FUNCTION(sub_00183570, tga_decode);
Ptr<ImageRecord> tga_decode(Ptr<char> file_name) {
    const PictureFile file(file_name);
    if (!file.data()) {
        return nullptr;
    }
    if (file.bytes().size() < header_size) {
        return file.refuse("is no TGA picture");
    }
    const auto header = file.read_header<TgaHeader>(header_field_sizes);
    // The code for turning rows relies on both sides being at least 1.
    if (header.width == 0 || header.height == 0) {
        return file.refuse("has no pixels");
    }
    // The pixel data, or the palette before it, starts behind the header and the ID field.
    const std::span<const u8> data = file.bytes_from(header_size + header.id_length);
    if (header.pixel_bits == 8) {
        return decode_indexed(file, header, data);
    }
    if (header.pixel_bits != 24 && header.pixel_bits != 32) {
        return file.refuse("has neither 8, 24 nor 32 bits for a pixel");
    }
    const Ptr<ImageRecord> image =
        image_record_create(header.width, header.height, pixel_format_of_bytes(header.pixel_bits == 32));
    if (!image) {
        return file.refuse("finds no memory");
    }
    // Until it is returned the image belongs to this function, which must destroy it on failure.
    if (!decode_pixels(data, header, pixels_of(image->pixels, header))) {
        image_record_destroy(image);
        return file.refuse("is cut off");
    }
    return image;
}

}  // namespace title
