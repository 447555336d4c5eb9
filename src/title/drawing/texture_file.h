// Lets every module load TGA and BMP files, or their pre-converted twins, as textures by file name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Registers the image file kind with the resource layer on the first call and counts every call.
void image_file_register();

/// Resource release of both texture file kinds: releases the texture; the name is not used.
void texture_file_release(Ptr<char> name, Ptr<TextureRecord> texture);

/// Resource loader: makes a texture from the pre-converted file beside a TGA file, else from the TGA file itself; 0
/// when neither loads.
Ptr<TextureRecord> texture_file_load_tga(Ptr<char> file_name);

/// Resource loader: makes a texture from a BMP file; returns 0 when it does not decode.
Ptr<TextureRecord> texture_file_load_bmp(Ptr<char> file_name);

/// Registers the TGA and BMP texture file kinds with the resource layer on the first call and counts every call.
void texture_file_register();

}  // namespace title
