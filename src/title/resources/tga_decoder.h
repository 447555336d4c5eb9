// Decodes TGA files into pictures.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Converts a colour to hue, lightness and saturation bytes; returns false for a grey colour.
inline constexpr Original<bool(u8 red, u8 green, u8 blue, u8& hue, u8& lightness, u8& saturation)> tga_colour_to_hls{
    0x00182DA0};

/// Returns one colour channel, 0 to 255, for a hue between the two limits.
inline constexpr Original<f64(f32& low, const f32& high, f32 hue)> tga_hls_channel{0x00182FE0};

/// Reads a little-endian value of the given size at the TGA read cursor and moves the cursor on.
inline constexpr Original<u32(s32 size)> tga_read_field{0x001830D0};

/// Converts hue, saturation and lightness (in AL, CL and BL) back to three colour bytes.
inline constexpr Original<void(u8 hue, u8 saturation, u8 lightness, u8& red, u8& green, u8& blue),
                          Registers<EAX, ECX, EBX>>
    tga_hls_to_colour{0x00183110};

/// Decodes the true-colour or grey pixels of a TGA file, plain or run-length encoded, into 4-byte pixels.
inline constexpr Original<void(Ptr<void> destination, const TgaHeader& header, Ptr<void> source, u32 pixel_size)>
    tga_decode_pixels{0x00183280};

/// Loads and decodes a TGA file; returns the new image, or 0 when the file cannot be loaded.
inline constexpr Original<Ptr<ImageRecord>(Ptr<char> file_name)> tga_decode{0x00183570};

}  // namespace title
