// Textures, the views through which shaders and passes see them, and samplers.
#include <algorithm>
#include <bit>

#include "platform/graphics/vulkan.h"

namespace graphics {

namespace {

bool options_check(Device& device, TextureOptions& options);
VkImageCreateInfo image_info(const Device& device, const TextureOptions& options);
VkComponentMapping component_mapping(Format format, const Channels& channels);
VkImageView view_create(const Texture& texture, VkImageViewType type, const VkImageSubresourceRange& range,
                        const Channels& channels);

}  // namespace

// Checks the request, asks the card, then makes image, memory and view in that order. Works on a
// copy because options_check fills in missing values, and the texture keeps the completed options.
Owned<Texture> texture_create(Device& device, const TextureOptions& asked) {
    TextureOptions options = asked;
    if (!options_check(device, options)) {
        return nullptr;
    }
    VkImageCreateInfo create = image_info(device, options);
    VkImageFormatProperties possible;
    // The sizes and sample counts in possible mean something only after success, so the call has
    // to stay first in this condition.
    if (vkGetPhysicalDeviceImageFormatProperties(device.card, create.format, create.imageType, create.tiling,
                                                 create.usage, create.flags, &possible) != VK_SUCCESS ||
        !(possible.sampleCounts & create.samples) || options.width > possible.maxExtent.width ||
        options.height > possible.maxExtent.height || options.depth > possible.maxExtent.depth) {
        fail(Failure::unsupported, "the graphics card cannot have such a texture");
        return nullptr;
    }

    const FormatInfo& format = format_info(options.format);
    // Depth formats are read by shaders in a layout of their own.
    VkImageLayout home = format_is_depth(options.format) ? VK_IMAGE_LAYOUT_DEPTH_STENCIL_READ_ONLY_OPTIMAL
                                                         : VK_IMAGE_LAYOUT_SHADER_READ_ONLY_OPTIMAL;
    // From here on an early return leaves the cleaning up to Release, which copes with an image
    // that was never made, as Vulkan ignores null there.
    Owned<Texture> texture(new Texture{&device, options, {}, {}, home, format.aspects});
    if (!check(vkCreateImage(device.handle, &create, nullptr, &texture->image), "making a texture")) {
        return nullptr;
    }
    // How much memory is needed, and of what type, is known only once the image exists. The memory
    // must then be bound before a view can be made.
    VkMemoryRequirements needs;
    vkGetImageMemoryRequirements(device.handle, texture->image, &needs);
    if (!memory_allocate(device, needs, MemoryUse::card, true, texture->memory) ||
        !check(vkBindImageMemory(device.handle, texture->image, texture->memory.block->memory, texture->memory.offset),
               "making a texture")) {
        return nullptr;
    }
    // This view is also stored in texture->views, and Release destroys it from there.
    texture->view = texture_view(*texture, {options.channels});
    if (!texture->view) {
        return nullptr;
    }

    // Taken only now, because texture_view above takes the same lock itself.
    std::lock_guard guard(device.lock);
    // A new image has no defined layout yet. The entry names the layout it belongs in, and Release
    // removes the entry if it is still in the list when the texture goes.
    device.fresh.push_back({texture->image, format.aspects, home, !format_is_compressed(options.format)});
    return texture;
}

const TextureOptions& texture_options(const Texture& texture) {
    return texture.options;
}

void Release::operator()(Texture* texture) const {
    release_later(*texture->device, [texture] {
        Device& device = *texture->device;
        {
            // The entry has to go before the image does, or the list would name a dead handle that
            // the driver may give to another image.
            std::lock_guard guard(device.lock);
            std::erase_if(device.fresh, [&](const FreshImage& fresh) { return fresh.image == texture->image; });
        }
        for (auto& [key, view] : texture->views) {
            vkDestroyImageView(device.handle, view, nullptr);
        }
        if (texture->home != VK_IMAGE_LAYOUT_PRESENT_SRC_KHR) {  // else it belongs to a window
            vkDestroyImage(device.handle, texture->image, nullptr);
        }
        memory_free(device, texture->memory);
        delete texture;
    });
}

// Each level halves the sizes, rounded down but not below 1. Level 7 of a 256 x 64 texture is 2 x
// 1, since 64 >> 7 is 0.
Extent level_extent(const Texture& texture, u32 level) {
    const TextureOptions& options = texture.options;
    return {std::max(1u, options.width >> level), std::max(1u, options.height >> level),
            std::max(1u, options.depth >> level)};
}

// Checks that the box lies in the level and replaces sizes of 0 by all that remains from the
// start. The box is changed in place, and may be partly filled in even when the result is false.
bool box_resolve(const Texture& texture, const Level& level, Box& box) {
    if (level.level >= texture.options.levels || level.face >= (texture.options.kind == TextureKind::cube ? 6 : 1)) {
        return fail(Failure::invalid, "the texture has no such level or face");
    }
    Extent extent = level_extent(texture, level.level);
    // Comparing with end - start avoids a sum that could wrap. With end 10 and blocks of 4, start
    // 8 and size 0 become size 2, allowed because it reaches the edge. Start 4 with size 2 is
    // refused, since it would split a block, and so is any start that is no multiple of 4.
    auto resolve = [](u32 start, u32& size, u32 end, u32 block) {
        if (start >= end || size > end - start) {
            return false;
        }
        if (size == 0) {
            size = end - start;
        }
        return start % block == 0 && (size % block == 0 || start + size == end);
    };
    // Compressed blocks span width and height only, so depth is resolved in steps of 1.
    u32 block = format_is_compressed(texture.options.format) ? compressed_block : 1;
    return (resolve(box.x, box.width, extent.width, block) && resolve(box.y, box.height, extent.height, block) &&
            resolve(box.z, box.depth, extent.depth, 1)) ||
           fail(Failure::invalid, "the box does not fit the texture's level");
}

// A view that shaders read may show depth or stencil but not both, so stencil is left out. Colour
// textures lose nothing by this.
VkImageAspectFlags readable_aspect(const Texture& texture) {
    return texture.aspects & ~u32(VK_IMAGE_ASPECT_STENCIL_BIT);
}

// ---- Views ----

/// 16 bits.
static u32 channels_key(const Channels& channels) {
    // Four bits for each channel, enough for the six values of Channel. Red, green, blue and alpha
    // in their usual order give 0x3210.
    return u32(channels.red) | u32(channels.green) << 4 | u32(channels.blue) << 8 | u32(channels.alpha) << 12;
}

// Brings the request into range, then finds or makes the view. Requests that come to the same
// levels share one view: with 5 levels, first level 3 and a count of 0 become levels 3 and 4, just
// as a count of 2 does.
VkImageView texture_view(Texture& texture, const TextureView& asked) {
    TextureView view = asked;
    view.first_level = std::min(view.first_level, texture.options.levels - 1);
    u32 rest = texture.options.levels - view.first_level;
    view.levels = view.levels ? std::min(view.levels, rest) : rest;
    const Channels& channels = view.channels;
    // Channels fill bits 0 to 15, the first level 16 to 23 and the count 24 to 31. Bit 32 stays
    // clear, which keeps these keys apart from those of target_view in the same map.
    u64 key = channels_key(channels) | u64(view.first_level) << 16 | u64(view.levels) << 24;

    std::lock_guard guard(texture.device->lock);
    // A missing key adds a null handle. If making the view fails it stays null, so the caller gets
    // null and the next call tries again.
    VkImageView& handle = texture.views[key];
    if (!handle) {
        // Indexed by TextureKind, so the order must follow that enum.
        constexpr VkImageViewType types[] = {VK_IMAGE_VIEW_TYPE_2D, VK_IMAGE_VIEW_TYPE_CUBE, VK_IMAGE_VIEW_TYPE_3D};
        VkImageSubresourceRange range{readable_aspect(texture), view.first_level, view.levels, 0,
                                      VK_REMAINING_ARRAY_LAYERS};
        handle = view_create(texture, types[u32(texture.options.kind)], range, channels);
    }
    return handle;
}

// A view of a single level and face for drawing. It is 2D even for a cube, and keeps the stencil
// that texture_view leaves out. The level and face must exist; they are not checked here.
VkImageView target_view(Texture& texture, const Level& level) {
    constexpr u64 target = 1ull << 32;
    std::lock_guard guard(texture.device->lock);
    // Level 2 of face 5 has the key 0x1'0000'0205.
    VkImageView& handle = texture.views[target | level.level << 8 | level.face];
    if (!handle) {
        handle = view_create(texture, VK_IMAGE_VIEW_TYPE_2D, {texture.aspects, level.level, 1, level.face, 1}, {});
    }
    return handle;
}

// ---- Samplers ----

static VkBorderColor nearest_border(u32 colour) {
    // Alpha is in the top byte. Below half the border counts as transparent, whatever its colour.
    if (colour >> 24 < 0x80) {
        return VK_BORDER_COLOR_FLOAT_TRANSPARENT_BLACK;
    }
    // One channel of 0x80 or more is enough for white: 0xFF800000 becomes white, 0xFF7F7F7F black.
    return colour & 0x808080 ? VK_BORDER_COLOR_FLOAT_OPAQUE_WHITE : VK_BORDER_COLOR_FLOAT_OPAQUE_BLACK;
}

/// All but the colour of the border.
static VkSamplerCreateInfo sampler_info(const Sampler& sampler, u32 anisotropy) {
    // Indexed by Wrap, so the order must follow that enum.
    constexpr VkSamplerAddressMode wraps[] = {VK_SAMPLER_ADDRESS_MODE_REPEAT, VK_SAMPLER_ADDRESS_MODE_MIRRORED_REPEAT,
                                              VK_SAMPLER_ADDRESS_MODE_CLAMP_TO_EDGE,
                                              VK_SAMPLER_ADDRESS_MODE_CLAMP_TO_BORDER};
    constexpr f32 bias_limit = 4;  // what every card allows is a little less than 5
    VkSamplerCreateInfo create{VK_STRUCTURE_TYPE_SAMPLER_CREATE_INFO};
    create.magFilter = VkFilter(sampler.magnify);
    create.minFilter = VkFilter(sampler.minify);
    create.mipmapMode = VkSamplerMipmapMode(sampler.between_levels);
    create.addressModeU = wraps[u32(sampler.u)];
    create.addressModeV = wraps[u32(sampler.v)];
    create.addressModeW = wraps[u32(sampler.w)];
    create.mipLodBias = std::clamp(sampler.level_bias, -bias_limit, bias_limit);
    create.anisotropyEnable = anisotropy > 1;
    create.maxAnisotropy = f32(anisotropy);
    // Compare::never stands for an ordinary sampler that does not compare.
    create.compareEnable = sampler.compare != Compare::never;
    create.compareOp = VkCompareOp(sampler.compare);
    // Vulkan does not allow a minimum above the maximum, so first level 5 with last level 3 starts
    // at 3.
    create.minLod = f32(std::min(sampler.first_level, sampler.last_level));
    create.maxLod = f32(sampler.last_level);
    if (sampler.last_level == 0) {
        // At 0 cards would magnify only. So far above it they minify, and still take the largest level alone.
        create.maxLod = 0.25f;
        // Blending between levels would mix in up to a quarter of level 1; nearest rounds 0.25
        // down to level 0.
        create.mipmapMode = VK_SAMPLER_MIPMAP_MODE_NEAREST;
    }
    return create;
}

// Equal settings share one sampler, kept in device.samplers. The settings are packed into two
// 64-bit keys, and values that make no difference are evened out first so that they do not lead to
// duplicates.
VkSampler sampler_find(Device& device, const Sampler& sampler) {
    u32 anisotropy = std::clamp<u32>(sampler.anisotropy, 1, device.limits.anisotropy);
    // The bias starts in the low 32 bits and is pushed up by the fields added below. Their widths,
    // 3 + 6 + 3 + 5 + 4 + 4 + 7, make exactly 32, so the key is full and another field would push
    // bits of the bias out.
    u64 key = std::bit_cast<u32>(sampler.level_bias);
    auto add = [&key](u32 value, u32 bits) { key = key << bits | value; };
    add(u32(sampler.magnify) | u32(sampler.minify) << 1 | u32(sampler.between_levels) << 2, 3);
    add(u32(sampler.u) | u32(sampler.v) << 2 | u32(sampler.w) << 4, 6);
    add(u32(sampler.compare), 3);
    add(anisotropy, 5);
    add(std::min<u32>(sampler.first_level, 15), 4);
    add(std::min<u32>(sampler.last_level, 15), 4);

    // A border colour that no direction uses is dropped, so samplers differing only in it are the
    // same.
    const bool has_border = sampler.u == Wrap::border || sampler.v == Wrap::border || sampler.w == Wrap::border;
    const u32 border = has_border ? sampler.border : 0;
    constexpr u32 black = 0xFF00'0000, white = 0xFFFF'FFFF;
    // Transparent black, black and white exist in plain Vulkan, and nearest_border returns them
    // exactly. Only other colours need the extension, which also has to know the format; without
    // it they fall back to the nearest of the three.
    const bool is_special = device.has_any_border && sampler.border_format != Format::none && border != 0 &&
                            border != black && border != white;
    add(is_special ? u32(sampler.border_format) : 0, 7);
    const Channels channels = is_special ? sampler.border_channels : Channels();
    const u64 border_key = border | u64(channels_key(channels)) << 32;

    std::lock_guard guard(device.lock);
    // As with views, a handle stays null after a failure and is tried again on the next call.
    VkSampler& handle = device.samplers[{key, border_key}];
    if (handle) {
        return handle;
    }
    VkSamplerCreateInfo create = sampler_info(sampler, anisotropy);
    create.borderColor = nearest_border(border);
    // This and mapping below are linked into create by pointer, so both must live until
    // vkCreateSampler returns.
    VkSamplerCustomBorderColorCreateInfoEXT own_border{VK_STRUCTURE_TYPE_SAMPLER_CUSTOM_BORDER_COLOR_CREATE_INFO_EXT};
    if (is_special) {
        own_border.format = card_format(device, sampler.border_format);
        auto channel = [border](u32 shift) { return f32(border >> shift & 0xFF) / 255; };
        // The colour is packed as alpha, red, green, blue from the top byte down. 0xFF804000 gives
        // red 0.502, green 0.251, blue 0 and alpha 1.
        own_border.customBorderColor = {.float32 = {channel(16), channel(8), channel(0), channel(24)}};
        create.borderColor = VK_BORDER_COLOR_FLOAT_CUSTOM_EXT;
        create.pNext = &own_border;
    }
    VkSamplerBorderColorComponentMappingCreateInfoEXT mapping{
        VK_STRUCTURE_TYPE_SAMPLER_BORDER_COLOR_COMPONENT_MAPPING_CREATE_INFO_EXT};
    if (is_special && device.borders_need_channels) {
        // The same function gives views their mapping, so the border's channels are arranged as a
        // view with these channels would arrange them.
        mapping.components = component_mapping(sampler.border_format, channels);
        own_border.pNext = &mapping;
    }
    check(vkCreateSampler(device.handle, &create, nullptr, &handle), "making a sampler");
    return handle;
}

namespace {

// Fills in levels and target as well as checking, so the caller must go on with the changed
// options.
bool options_check(Device& device, TextureOptions& options) {
    bool flat = options.kind == TextureKind::flat, volume = options.kind == TextureKind::volume;
    u32 longest = std::max({options.width, options.height, options.depth});
    // 256 gives 9 levels, and so does 300, as halves are rounded down.
    u32 chain = u32(std::bit_width(longest));  // levels down to 1 x 1
    if (options.levels == 0) {
        options.levels = chain;
    }
    // Every depth texture counts as a target, so the rules for targets below hold for it too: a
    // depth volume is refused.
    options.target |= format_is_depth(options.format);

    if (options.format == Format::none || u32(options.format) > u32(Format::depth32_float)) {
        return fail(Failure::invalid, "a texture without a format");
    }
    // More levels than the chain has would go on past 1 x 1.
    if (!options.width || !options.height || !options.depth || options.levels > chain ||
        (!volume && options.depth != 1) || (options.kind == TextureKind::cube && options.width != options.height)) {
        return fail(Failure::invalid, "a texture's sizes do not fit together");
    }
    if (longest > (volume ? device.limits.volume_size : device.limits.texture_size)) {
        return fail(Failure::unsupported, "a texture larger than the graphics card allows");
    }
    if (options.samples > 1 && (!flat || options.levels > 1 || !options.target)) {
        return fail(Failure::invalid, "only flat targets can have several samples");
    }
    // Both tests are needed: 6 shares bits with a mask that allows 2 and 4, but is no single
    // count.
    if (options.samples != 1 &&
        !(std::has_single_bit(options.samples) && options.samples & device.limits.sample_counts)) {
        return fail(Failure::unsupported, "the graphics card does not have this number of samples");
    }
    if (options.target && (volume || format_is_compressed(options.format) || options.format == Format::argb4444)) {
        return fail(Failure::invalid, "nothing can be drawn into a texture of this kind or format");
    }
    return true;
}

// Fields not set here stay zero, which in Vulkan means optimal tiling and an undefined first
// layout. texture_create uses the result both to ask the card and to make the image, so the two
// cannot differ.
VkImageCreateInfo image_info(const Device& device, const TextureOptions& options) {
    VkImageCreateInfo create{VK_STRUCTURE_TYPE_IMAGE_CREATE_INFO};
    // Without this flag Vulkan allows no cube view of the six layers.
    create.flags = options.kind == TextureKind::cube ? VK_IMAGE_CREATE_CUBE_COMPATIBLE_BIT : 0;
    create.imageType = options.kind == TextureKind::volume ? VK_IMAGE_TYPE_3D : VK_IMAGE_TYPE_2D;
    create.format = card_format(device, options.format);
    create.extent = {options.width, options.height, options.depth};
    create.mipLevels = options.levels;
    create.arrayLayers = options.kind == TextureKind::cube ? 6 : 1;
    // The Vulkan bits equal the counts themselves, so 4 samples is the bit of value 4.
    // options_check has made sure that a single bit is set.
    create.samples = VkSampleCountFlagBits(options.samples);
    create.usage = VK_IMAGE_USAGE_SAMPLED_BIT | VK_IMAGE_USAGE_TRANSFER_SRC_BIT | VK_IMAGE_USAGE_TRANSFER_DST_BIT;
    // Depth has to be tested first, because options_check marks depth textures as targets too and
    // they cannot have the colour usage.
    if (format_is_depth(options.format)) {
        create.usage |= VK_IMAGE_USAGE_DEPTH_STENCIL_ATTACHMENT_BIT;
    } else if (options.target) {
        create.usage |= VK_IMAGE_USAGE_COLOR_ATTACHMENT_BIT;
    }
    return create;
}

// Joins two mappings: the asked channel picks an entry of the format's own channels, and that
// entry names the card's channel. If the format's own alpha is Channel::one, asking for alpha
// reads 1. Zero and one pass through unchanged.
VkComponentMapping component_mapping(Format format, const Channels& channels) {
    const Channels& own = format_info(format).channels;
    auto swizzle = [&](Channel channel) {
        constexpr VkComponentSwizzle names[] = {VK_COMPONENT_SWIZZLE_R,    VK_COMPONENT_SWIZZLE_G,
                                                VK_COMPONENT_SWIZZLE_B,    VK_COMPONENT_SWIZZLE_A,
                                                VK_COMPONENT_SWIZZLE_ZERO, VK_COMPONENT_SWIZZLE_ONE};
        const Channel order[] = {own.red, own.green, own.blue, own.alpha, Channel::zero, Channel::one};
        return names[u32(order[u32(channel)])];
    };
    return {swizzle(channels.red), swizzle(channels.green), swizzle(channels.blue), swizzle(channels.alpha)};
}

VkImageView view_create(const Texture& texture, VkImageViewType type, const VkImageSubresourceRange& range,
                        const Channels& channels) {
    VkImageViewCreateInfo create{VK_STRUCTURE_TYPE_IMAGE_VIEW_CREATE_INFO};
    create.image = texture.image;
    create.viewType = type;
    create.format = card_format(*texture.device, texture.options.format);
    create.components = component_mapping(texture.options.format, channels);
    create.subresourceRange = range;
    // Stays null if the call fails, which is how the callers can tell.
    VkImageView view = {};
    check(vkCreateImageView(texture.device->handle, &create, nullptr, &view), "making a view of a texture");
    return view;
}

}  // namespace

}  // namespace graphics
