// Lets every module load TGA and BMP files, or their pre-converted twins, as textures by file name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> image_file_use_count{0x374634};
inline constexpr Ptr<u32> texture_file_use_count{0x374644};

inline constexpr Ptr<char> image_extension{0x20FE8C};
inline constexpr Ptr<char> tga_extension{0x20FE90};
inline constexpr Ptr<char> bmp_extension{0x20FE94};
inline constexpr Ptr<char> compiled_texture_extension{0x20FE98};  // four characters in place of a TGA file's last three

/// Registers the image file kind with the resource layer on the first call and counts every call.
inline constexpr Original<void()> image_file_register{0x00183830};

/// Resource release of both texture file kinds: releases the texture; the name is not used.
inline constexpr Original<void(Ptr<char> name, Ptr<TextureRecord> texture)> texture_file_release{0x00183E60};

/// Resource loader: makes a texture from the pre-converted file beside a TGA file, else from the TGA file itself; 0
/// when neither loads.
inline constexpr Original<Ptr<TextureRecord>(Ptr<char> file_name)> texture_file_load_tga{0x001842A0};

/// Resource loader: makes a texture from a BMP file; returns 0 when it does not decode.
inline constexpr Original<Ptr<TextureRecord>(Ptr<char> file_name)> texture_file_load_bmp{0x001843B0};

/// Registers the TGA and BMP texture file kinds with the resource layer on the first call and counts every call.
inline constexpr Original<void()> texture_file_register{0x001843F0};

}  // namespace title
