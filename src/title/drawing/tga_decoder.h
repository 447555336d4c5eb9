// Decodes TGA files into pictures.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Header of a TGA file, read field by field into a host record.
struct TgaHeader {
    u32 id_length;  // bytes behind the file's header
    u32 has_colour_map;
    u32 image_type;  // 9 to 11: run-length encoded
    u32 colour_map_first;
    u32 colour_map_count;
    u32 colour_map_bits;  // of an entry: 24 or 32
    u32 x_origin;
    u32 y_origin;
    u32 width;
    u32 height;
    u32 pixel_bits;  // 8, 24 or 32
    u32 descriptor;  // bit 4: pixels run from right to left; bit 5: rows run downwards
};
static_assert(sizeof(TgaHeader) == 48);

/// Converts a colour to hue, lightness and saturation bytes; returns false for a grey colour.
bool tga_colour_to_hls(u8 red, u8 green, u8 blue, u8& hue, u8& lightness, u8& saturation);

/// Returns one colour channel, 0 to 255, for a hue between the two limits.
f64 tga_hls_channel(f32& low, const f32& high, f32 hue);

/// Reads a little-endian value of the given size at the TGA read cursor and moves the cursor on.
u32 tga_read_field(s32 size);

/// Converts hue, saturation and lightness (in AL, CL and BL) back to three colour bytes.
void tga_hls_to_colour(u8 hue, u8 saturation, u8 lightness, u8& red, u8& green, u8& blue);

/// Decodes the true-colour or grey pixels of a TGA file, plain or run-length encoded, into 4-byte pixels.
void tga_decode_pixels(Ptr<void> destination, const TgaHeader& header, Ptr<void> source, u32 pixel_size);

/// Loads and decodes a TGA file; returns the new image, or null when the file is missing or damaged.
Ptr<ImageRecord> tga_decode(Ptr<char> file_name);

/// For the next picture only; not 1: its colours go through tga_gamma_curve.
inline constexpr Ptr<f32> tga_gamma{0x31CF84};

/// New value, 0 to 1, of each colour byte; only read, who fills it is not known.
inline constexpr Array<f32, 256> tga_gamma_curve{0x374230};

/// For the next picture only; added to the saturation of its colours, 0 to 1.
inline constexpr Ptr<f32> tga_saturation_shift{0x374638};

}  // namespace title
