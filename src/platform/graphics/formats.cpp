// The formats of textures, and how Vulkan has them.
#include "platform/graphics/vulkan.h"

namespace graphics {

// Looks up how Vulkan stores a texture format: its own format, the bytes of a texel or block, the
// aspects of the image and the order of channels for views. The other functions build on this
// table or on the order of `Format`, so a new format has to fit both.
const FormatInfo& format_info(Format format) {
    constexpr VkImageAspectFlags colour = VK_IMAGE_ASPECT_COLOR_BIT, depth = VK_IMAGE_ASPECT_DEPTH_BIT,
                                 stencil = VK_IMAGE_ASPECT_STENCIL_BIT;
    // Every card has B4G4R4A4 and few have A4R4G4B4, so the view turns the channels round.
    constexpr Channels turned{Channel::green, Channel::red, Channel::alpha, Channel::blue};
    // One row for each `Format`, in the same order. In `turned`, the digits of a word 0x1234 are
    // alpha 1, red 2, green 3 and blue 4, but Vulkan's format calls them blue, green, red and
    // alpha; red is therefore taken from green.
    static constexpr FormatInfo table[] = {
        {VK_FORMAT_UNDEFINED, 0, 0, {}},
        {VK_FORMAT_B8G8R8A8_UNORM, 4, colour, {}},
        {VK_FORMAT_R8G8B8A8_UNORM, 4, colour, {}},
        {VK_FORMAT_R8_UNORM, 1, colour, {}},
        {VK_FORMAT_R8G8_UNORM, 2, colour, {}},
        {VK_FORMAT_R5G6B5_UNORM_PACK16, 2, colour, {}},
        {VK_FORMAT_A1R5G5B5_UNORM_PACK16, 2, colour, {}},
        {VK_FORMAT_B4G4R4A4_UNORM_PACK16, 2, colour, turned},
        {VK_FORMAT_A2B10G10R10_UNORM_PACK32, 4, colour, {}},
        {VK_FORMAT_B10G11R11_UFLOAT_PACK32, 4, colour, {}},
        {VK_FORMAT_BC1_RGBA_UNORM_BLOCK, 8, colour, {}},
        {VK_FORMAT_BC2_UNORM_BLOCK, 16, colour, {}},
        {VK_FORMAT_BC3_UNORM_BLOCK, 16, colour, {}},
        {VK_FORMAT_BC5_UNORM_BLOCK, 16, colour, {}},
        {VK_FORMAT_R8_SNORM, 1, colour, {}},
        {VK_FORMAT_R8G8_SNORM, 2, colour, {}},
        {VK_FORMAT_R8G8B8A8_SNORM, 4, colour, {}},
        {VK_FORMAT_R16_UNORM, 2, colour, {}},
        {VK_FORMAT_R16G16_UNORM, 4, colour, {}},
        {VK_FORMAT_R16G16B16A16_UNORM, 8, colour, {}},
        {VK_FORMAT_R16G16_SNORM, 4, colour, {}},
        {VK_FORMAT_R16G16B16A16_SNORM, 8, colour, {}},
        {VK_FORMAT_R16_SFLOAT, 2, colour, {}},
        {VK_FORMAT_R16G16_SFLOAT, 4, colour, {}},
        {VK_FORMAT_R16G16B16A16_SFLOAT, 8, colour, {}},
        {VK_FORMAT_R32_SFLOAT, 4, colour, {}},
        {VK_FORMAT_R32G32_SFLOAT, 8, colour, {}},
        {VK_FORMAT_R32G32B32A32_SFLOAT, 16, colour, {}},
        {VK_FORMAT_D16_UNORM, 2, depth, {}},
        {VK_FORMAT_D24_UNORM_S8_UINT, 4, depth | stencil, {}},
        {VK_FORMAT_D32_SFLOAT, 4, depth, {}},
        {VK_FORMAT_A2R10G10B10_UNORM_PACK32, 4, colour, {}},
    };
    // Catches a missing or extra row, but not swapped ones. It needs `bgr10a2` to stay last.
    static_assert(std::size(table) == u32(Format::bgr10a2) + 1);
    return table[u32(format)];
}

VkFormat card_format(const Device& device, Format format) {
    // The device decides what stands for this format, so the table's entry is not used for it
    // here.
    return format == Format::depth24_stencil8 ? device.depth24_stencil8 : format_info(format).format;
}

u32 format_bytes(Format format) {
    return format_info(format).bytes;
}

bool format_is_compressed(Format format) {
    // Needs the compressed formats to stay next to each other in `Format`.
    return format >= Format::bc1 && format <= Format::bc5;
}

bool format_is_depth(Format format) {
    // Likewise for depth; `bgr10a2` comes after the range and so stays outside.
    return format >= Format::depth16 && format <= Format::depth32_float;
}

}  // namespace graphics
