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

/// For the next picture only; not 1: its colours go through tga_gamma_curve.
inline constexpr Ptr<f32> tga_gamma{0x31CF84};

/// 256 entries; new value, 0 to 1, of each colour byte; only read, who fills it is not known.
inline constexpr Ptr<f32> tga_gamma_curve{0x374230};

inline constexpr Ptr<Ptr<u8>> tga_cursor{0x374630};  // next byte to read

/// For the next picture only; added to the saturation of its colours, 0 to 1.
inline constexpr Ptr<f32> tga_saturation_shift{0x374638};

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
