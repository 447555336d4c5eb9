// The picture files that the resource cache can load.
#include "title/drawing/texture_file.h"

#include <string>

#include "title/drawing/bmp_decoder.h"
#include "title/drawing/image_record.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_preparation.h"
#include "title/drawing/texture_record.h"
#include "title/drawing/tga_decoder.h"
#include "title/files/data_file_buffer.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/system/heap.h"

namespace title {

// Registers the resource types "pic", "tga" and "bmp" and turns picture files into textures. Both
// texture loaders share load_picture: a decoder makes an image, image_record_prepare converts it
// and adds smaller copies, a texture is made from that, and the image is destroyed. The TGA loader
// first tries a prepared file beside the picture. Registration counts its calls and does its work
// when the count was 0.
constexpr Ptr<u32> image_file_use_count{0x374634};

GUEST_FUNCTION(sub_00183830, image_file_register);
void image_file_register() {
    if ((*image_file_use_count)++ == 0) {
        resource_type_register(Text{0x20FE8C, "pic"}, image_file_load, image_file_release);
    }
}

constexpr Ptr<u32> texture_file_use_count{0x374644};

GUEST_FUNCTION(sub_001843F0, texture_file_register);
void texture_file_register() {
    if ((*texture_file_use_count)++ == 0) {
        resource_cache_start();
        resource_type_register(Text{0x20FE90, "tga"}, texture_file_load_tga, texture_file_release);
        resource_type_register(Text{0x20FE94, "bmp"}, texture_file_load_bmp, texture_file_release);
    }
}

/// Makes a texture from a picture that a decoder reads; null when it cannot.
static Ptr<TextureRecord> load_picture(Ptr<char> file_name, Ptr<ImageRecord> (*decode)(Ptr<char> file_name)) {
    const auto read = [&] {
        // This lasts for decoding and preparing only; it ends before the texture is made from the
        // image.
        const TemporaryMemory temporary;
        const Ptr<ImageRecord> image = decode(file_name);
        if (image) {
            image_record_prepare(image);
        }
        return image;
    };
    const Ptr<ImageRecord> image = read();
    if (!image) {
        return nullptr;
    }
    const Ptr<TextureRecord> texture = texture_record_create_from_image(image);
    image_record_destroy(image);
    return texture;
}

GUEST_FUNCTION(sub_001842A0, texture_file_load_tga);
Ptr<TextureRecord> texture_file_load_tga(Ptr<char> file_name) {
    constexpr std::size_t name_limit = 259, extension_length = 3;
    std::string name(file_name.get());
    // "sky.tga" becomes "sky.tgac". A name shorter than three characters stays unchanged, so the
    // comparison below sends it straight to the decoder.
    if (name.size() >= extension_length) {
        name.replace(name.size() - extension_length, extension_length, Text{0x20FE98, "tgac"}.get());
    }
    // The limit holds for the longer name: 258 characters become 259 and pass, while 259 become
    // 260 and nothing is loaded.
    if (name.size() > name_limit) {
        return nullptr;
    }
    const GuestText compiled(name);
    if (name == file_name.get() || !file_path_exists(compiled)) {
        return load_picture(file_name, tga_decode);
    }
    const Ptr<DataFileBuffer> file = data_file_buffer_open(compiled);
    const Ptr<TextureRecord> texture = file ? texture_record_create_prepared(file) : nullptr;
    data_file_buffer_close(file);
    // A prepared file that gives no texture falls back to the TGA file, but only when that exists.
    return texture || !file_path_exists(file_name) ? texture : load_picture(file_name, tga_decode);
}

GUEST_FUNCTION(sub_001843B0, texture_file_load_bmp);
Ptr<TextureRecord> texture_file_load_bmp(Ptr<char> file_name) {
    return load_picture(file_name, bmp_decode);
}

GUEST_FUNCTION(sub_00183E60, texture_file_release);
void texture_file_release(Ptr<char>, Ptr<TextureRecord> texture) {
    texture_record_release(texture);
}

}  // namespace title
