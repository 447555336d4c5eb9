// Copies between memory, buffers and textures.
#include <algorithm>
#include <cstring>

#include "platform/graphics/vulkan.h"

namespace graphics {

namespace {

// The transfer stage covers plain copies and scaled ones alike, so one use serves vkCmdCopyImage,
// vkCmdBlitImage and the copies to and from buffers.
constexpr ImageUse copy_source{VK_IMAGE_LAYOUT_TRANSFER_SRC_OPTIMAL, VK_PIPELINE_STAGE_2_ALL_TRANSFER_BIT,
                               VK_ACCESS_2_TRANSFER_READ_BIT};
constexpr ImageUse copy_target{VK_IMAGE_LAYOUT_TRANSFER_DST_OPTIMAL, VK_PIPELINE_STAGE_2_ALL_TRANSFER_BIT,
                               VK_ACCESS_2_TRANSFER_WRITE_BIT};

/// An image of a texture on its way from home to another use and back.
struct Journey {
    // A reference, as a journey lives no longer than the call to travel that it is written in.
    Texture& texture;
    Level level;
    // The use away from home. The use at home is not kept here, as travel asks home_use for it.
    ImageUse use;
};

// Moves images from home to another use if there is true, and back if it is false. Callers make
// both calls with the same journeys around their command, so that an image is at home again for
// whoever records next. Leaving out the second call would make the next barrier start from the
// wrong layout.
void travel(VkCommandBuffer commands, std::initializer_list<Journey> journeys, bool there) {
    // One place per journey. Callers pass at most a source and a target, and a longer list needs a
    // larger array.
    VkImageMemoryBarrier2 barriers[2];
    size_t count = 0;
    for (const Journey& journey : journeys) {
        // One level of one face moves. The other levels and faces stay at home and may be used
        // meanwhile.
        VkImageSubresourceRange range{journey.texture.aspects, journey.level.level, 1, journey.level.face, 1};
        ImageUse home = home_use(journey.texture);
        barriers[count++] =
            image_barrier(journey.texture.image, range, there ? home : journey.use, there ? journey.use : home);
    }
    image_barriers(commands, {barriers, count});
}

// Orders memory as a whole rather than one buffer: what was written at the from stages becomes
// visible to access at the to stages.
void memory_barrier(VkCommandBuffer commands, VkPipelineStageFlags2 from, VkAccessFlags2 written,
                    VkPipelineStageFlags2 to, VkAccessFlags2 access) {
    VkMemoryBarrier2 barrier{VK_STRUCTURE_TYPE_MEMORY_BARRIER_2, nullptr, from, written, to, access};
    VkDependencyInfo dependency{VK_STRUCTURE_TYPE_DEPENDENCY_INFO};
    dependency.memoryBarrierCount = 1;
    dependency.pMemoryBarriers = &barrier;
    vkCmdPipelineBarrier2(commands, &dependency);
}

/// Rows of a box, counted in texels or in blocks of a compressed format.
struct Rows {
    // Bytes of one row without padding, and the number of rows in one slice.
    u32 bytes, count;
};
// Rounds up, as a block that is partly covered still takes its full bytes. With blocks of 4
// texels, a box of 10 by 6 has (10 + 3) / 4 = 3 blocks in a row and (6 + 3) / 4 = 2 rows.
Rows box_rows(Format format, const Box& box) {
    u32 block = format_is_compressed(format) ? compressed_block : 1;
    return {(box.width + block - 1) / block * format_bytes(format), (box.height + block - 1) / block};
}

// The two zeros after the offset tell Vulkan that rows and slices lie in the buffer without gaps,
// which is how texture_update packs them. Vulkan allows one aspect in such a copy, hence
// readable_aspect instead of all the texture's aspects.
VkBufferImageCopy buffer_image_copy(const Texture& texture, u32 offset, const Level& level, const Box& box) {
    return {offset,
            0,
            0,
            {readable_aspect(texture), level.level, level.face, 1},
            {s32(box.x), s32(box.y), s32(box.z)},
            {box.width, box.height, box.depth}};
}

// Compares sizes and leaves out positions, as a plain copy may move texels but not stretch them.
bool same_texels(const Box& a, const Box& b) {
    return a.width == b.width && a.height == b.height && a.depth == b.depth;
}

// Declared ahead for texture_copy. It may change the filter that it is given.
bool scaled_copy_possible(const Texture& target, const Texture& source, Filter& filter);

}  // namespace

// Copies the data into scratch memory at once, so the caller may reuse its own memory on return,
// and records a copy from there into the buffer.
bool buffer_update(Commands& commands, Buffer& buffer, u32 offset, std::span<const std::byte> data) {
    // Subtracting avoids a sum that could overflow, and testing the offset first keeps the
    // difference from going below zero. With a size of 100 and an offset of 90, 20 bytes are
    // refused because 20 > 10.
    if (offset > buffer.size || data.size() > buffer.size - offset) {
        return fail(Failure::invalid, "an update past the end of a buffer");
    }
    // Vulkan does not allow a copy of zero bytes.
    if (data.empty()) {
        return true;
    }
    Slice slice = scratch(commands, u32(data.size()));
    if (!slice.buffer) {
        return false;
    }
    std::memcpy(slice.data, data.data(), data.size());
    VkCommandBuffer list = upload_commands(commands, buffer.used);
    constexpr VkPipelineStageFlags2 readers = VK_PIPELINE_STAGE_2_VERTEX_INPUT_BIT;
    constexpr VkPipelineStageFlags2 copies = VK_PIPELINE_STAGE_2_ALL_TRANSFER_BIT;
    // Earlier draws must have fetched the old bytes, and earlier copies must have landed, before
    // this copy overwrites them. Reads need no access flag, as waiting for their stage is enough.
    memory_barrier(list, readers | copies, VK_ACCESS_2_TRANSFER_WRITE_BIT, copies, VK_ACCESS_2_TRANSFER_WRITE_BIT);
    VkBufferCopy copy{slice.offset, offset, data.size()};
    vkCmdCopyBuffer(list, slice.buffer->handle, buffer.handle, 1, &copy);
    // Makes the new bytes visible to later fetches of vertices and indices. The vertex input stage
    // includes both.
    memory_barrier(list, copies, VK_ACCESS_2_TRANSFER_WRITE_BIT, readers,
                   VK_ACCESS_2_VERTEX_ATTRIBUTE_READ_BIT | VK_ACCESS_2_INDEX_READ_BIT);
    return true;
}

// Packs the caller's rows tightly into scratch memory and records a copy from there into one level
// of one face.
bool texture_update(Commands& commands, Texture& texture, const Level& level, const Box& where, const void* data,
                    u32 pitch, u32 slice_pitch) {
    Box box = where;
    if (!box_resolve(texture, level, box)) {
        return false;
    }
    if (texture.options.samples > 1) {
        return fail(Failure::invalid, "a texture with several samples cannot be updated");
    }
    Rows rows = box_rows(texture.options.format, box);
    // A pitch of 0 stands for rows without gaps, and a slice pitch of 0 for slices without gaps.
    // Rows of 40 bytes, 6 to a slice, then give 40 and 240.
    pitch = pitch ? pitch : rows.bytes;
    slice_pitch = slice_pitch ? slice_pitch : pitch * rows.count;
    // Counted in 64 bits so that a large box is refused below instead of wrapping round to a small
    // size.
    u64 size = u64(rows.bytes) * rows.count * box.depth;
    if (pitch < rows.bytes || size > UINT32_MAX) {
        return fail(Failure::invalid, "a texture's rows do not fit their pitch");
    }

    Slice slice = scratch(commands, u32(size));
    if (!slice.buffer) {
        return false;
    }
    // Writing runs on without gaps while reading skips the padding. With rows of 40 bytes and a
    // pitch of 64, row 2 is read at 128 and written at 80.
    u8* to = slice.data;
    for (u32 z = 0; z < box.depth; z++) {
        const u8* from = static_cast<const u8*>(data) + size_t(z) * slice_pitch;
        for (u32 y = 0; y < rows.count; y++, to += rows.bytes) {
            std::memcpy(to, from + size_t(y) * pitch, rows.bytes);
        }
    }
    VkCommandBuffer list = upload_commands(commands, texture.used);
    VkBufferImageCopy copy = buffer_image_copy(texture, slice.offset, level, box);
    travel(list, {{texture, level, copy_target}}, true);
    vkCmdCopyBufferToImage(list, slice.buffer->handle, texture.image, copy_target.layout, 1, &copy);
    travel(list, {{texture, level, copy_target}}, false);
    return true;
}

// Copies texel by texel if sizes and formats agree, and otherwise scales or converts with a blit.
bool texture_copy(Commands& commands, Texture& target, const Level& target_level, const Box& target_where,
                  Texture& source, const Level& source_level, const Box& source_where, Filter filter) {
    Box to = target_where, from = source_where;
    if (!box_resolve(target, target_level, to) || !box_resolve(source, source_level, from)) {
        return false;
    }
    // One level of one face cannot be in the source's and the target's layout at once. Copies
    // between different levels or faces of the same texture are fine.
    if (&target == &source && target_level.level == source_level.level && target_level.face == source_level.face) {
        return fail(Failure::invalid, "a copy within one image");
    }
    if (target.options.samples != source.options.samples) {
        return fail(Failure::invalid, "a copy between different numbers of samples");
    }
    bool plain = same_texels(to, from) && target.options.format == source.options.format;
    // Decided before anything is recorded, so a refusal leaves the commands as they were.
    if (!plain && !scaled_copy_possible(target, source, filter)) {
        return false;
    }

    recording_begin(commands);
    // Vulkan allows no copies inside a rendering pass.
    pass_end(commands);
    VkCommandBuffer list = commands.main;
    target.used = source.used = commands.serial;
    travel(list, {{source, source_level, copy_source}, {target, target_level, copy_target}}, true);
    VkImageSubresourceLayers from_layers{source.aspects, source_level.level, source_level.face, 1};
    VkImageSubresourceLayers to_layers{target.aspects, target_level.level, target_level.face, 1};
    auto corner = [](const Box& box) { return VkOffset3D{s32(box.x), s32(box.y), s32(box.z)}; };
    // A blit takes two corners, the second just outside the box: x = 8 with a width of 16 ends at
    // 24.
    auto end = [](const Box& box) {
        return VkOffset3D{s32(box.x + box.width), s32(box.y + box.height), s32(box.z + box.depth)};
    };
    if (plain) {
        VkImageCopy copy{from_layers, corner(from), to_layers, corner(to), {to.width, to.height, to.depth}};
        vkCmdCopyImage(list, source.image, copy_source.layout, target.image, copy_target.layout, 1, &copy);
    } else {
        VkImageBlit blit{from_layers, {corner(from), end(from)}, to_layers, {corner(to), end(to)}};
        // The cast needs the values of Filter to equal those of VkFilter.
        vkCmdBlitImage(list, source.image, copy_source.layout, target.image, copy_target.layout, 1, &blit,
                       VkFilter(filter));
    }
    travel(list, {{source, source_level, copy_source}, {target, target_level, copy_target}}, false);
    return true;
}

// Resolves by a rendering pass that draws nothing: the source is its attachment, the target its
// resolve attachment, and the end of the pass writes the result.
bool texture_resolve(Commands& commands, Texture& target, Texture& source) {
    const TextureOptions &to = target.options, &from = source.options;
    if (to.samples != 1 || from.samples == 1 || !to.target || to.kind != TextureKind::flat ||
        to.format != from.format || to.width != from.width || to.height != from.height) {
        return fail(Failure::invalid, "textures that cannot be resolved into each other");
    }

    recording_begin(commands);
    pass_end(commands);
    VkCommandBuffer list = commands.main;
    target.used = source.used = commands.serial;
    bool depth = format_is_depth(to.format);
    // The card resolves depth, too, where it writes colours.
    const ImageUse use{
        depth ? VK_IMAGE_LAYOUT_DEPTH_STENCIL_ATTACHMENT_OPTIMAL : VK_IMAGE_LAYOUT_COLOR_ATTACHMENT_OPTIMAL,
        VK_PIPELINE_STAGE_2_COLOR_ATTACHMENT_OUTPUT_BIT | VK_PIPELINE_STAGE_2_EARLY_FRAGMENT_TESTS_BIT |
            VK_PIPELINE_STAGE_2_LATE_FRAGMENT_TESTS_BIT,
        VK_ACCESS_2_COLOR_ATTACHMENT_READ_BIT | VK_ACCESS_2_COLOR_ATTACHMENT_WRITE_BIT |
            VK_ACCESS_2_DEPTH_STENCIL_ATTACHMENT_READ_BIT | VK_ACCESS_2_DEPTH_STENCIL_ATTACHMENT_WRITE_BIT};
    travel(list, {{source, {}, use}, {target, {}, use}}, true);
    VkRenderingAttachmentInfo attachment{VK_STRUCTURE_TYPE_RENDERING_ATTACHMENT_INFO};
    attachment.imageView = target_view(source, {});
    attachment.imageLayout = use.layout;
    // Sample zero is the one mode that Vulkan promises for depth. Colours are averaged.
    attachment.resolveMode = depth ? VK_RESOLVE_MODE_SAMPLE_ZERO_BIT : VK_RESOLVE_MODE_AVERAGE_BIT;
    attachment.resolveImageView = target_view(target, {});
    attachment.resolveImageLayout = use.layout;
    // The samples already in the source are what gets resolved, so they must be loaded.
    attachment.loadOp = VK_ATTACHMENT_LOAD_OP_LOAD;
    attachment.storeOp = VK_ATTACHMENT_STORE_OP_STORE;
    VkRenderingInfo info{VK_STRUCTURE_TYPE_RENDERING_INFO};
    info.renderArea.extent = {to.width, to.height};
    info.layerCount = 1;
    info.colorAttachmentCount = depth ? 0 : 1;
    // Set for depth as well, but a count of 0 keeps Vulkan from reading it.
    info.pColorAttachments = &attachment;
    info.pDepthAttachment = depth ? &attachment : nullptr;
    info.pStencilAttachment = source.aspects & VK_IMAGE_ASPECT_STENCIL_BIT ? &attachment : nullptr;
    vkCmdBeginRendering(list, &info);
    vkCmdEndRendering(list);
    travel(list, {{source, {}, use}, {target, {}, use}}, false);
    return true;
}

// Only records the copy. The bytes are in the buffer once these commands are submitted and their
// fence is done.
bool texture_read(Commands& commands, Texture& texture, const Level& level, const Box& where, Buffer& buffer,
                  u32 offset) {
    Box box = where;
    if (!box_resolve(texture, level, box)) {
        return false;
    }
    Rows rows = box_rows(texture.options.format, box);
    u64 size = u64(rows.bytes) * rows.count * box.depth;
    constexpr u32 alignment = 16;  // suits every format
    // The sum is made in 64 bits, as size is, and cannot wrap. An offset of 32 passes and one of
    // 24 is refused.
    if (texture.options.samples > 1 || offset % alignment || offset + size > buffer.size) {
        return fail(Failure::invalid, "a texture that cannot be read into this buffer");
    }

    recording_begin(commands);
    pass_end(commands);
    texture.used = buffer.used = commands.serial;
    VkBufferImageCopy copy = buffer_image_copy(texture, offset, level, box);
    travel(commands.main, {{texture, level, copy_source}}, true);
    vkCmdCopyImageToBuffer(commands.main, texture.image, copy_source.layout, buffer.handle, 1, &copy);
    travel(commands.main, {{texture, level, copy_source}}, false);
    // Lets the processor read the bytes after waiting for the fence, and orders later copies into
    // the same buffer behind this one.
    memory_barrier(commands.main, VK_PIPELINE_STAGE_2_ALL_TRANSFER_BIT, VK_ACCESS_2_TRANSFER_WRITE_BIT,
                   VK_PIPELINE_STAGE_2_HOST_BIT | VK_PIPELINE_STAGE_2_ALL_TRANSFER_BIT,
                   VK_ACCESS_2_HOST_READ_BIT | VK_ACCESS_2_TRANSFER_WRITE_BIT);
    return true;
}

// Reads through a buffer of its own, submits everything recorded so far and blocks until the card
// is done. An empty result means failure, with the reason in last_error.
std::vector<u8> texture_read(Commands& commands, Texture& texture, const Level& level, const Box& where) {
    Box box = where;
    if (!box_resolve(texture, level, box)) {
        return {};
    }
    Rows rows = box_rows(texture.options.format, box);
    u32 size = rows.bytes * rows.count * box.depth;
    Owned<Buffer> buffer = buffer_create(*commands.device, size, BufferUse::readback);
    // The order matters: the buffer must exist before the copy is recorded, and the copy must be
    // submitted before its fence can be waited for.
    if (!buffer || !texture_read(commands, texture, level, box, *buffer) ||
        !fence_wait(*commands.device, submit(commands))) {
        return {};
    }
    return {buffer->memory.data, buffer->memory.data + size};
}

namespace {

/// Also takes back a linear filter that the source's format cannot have.
bool scaled_copy_possible(const Texture& target, const Texture& source, Filter& filter) {
    Format to = target.options.format, from = source.options.format;
    VkFormatProperties to_can, from_can;
    vkGetPhysicalDeviceFormatProperties(target.device->card, card_format(*target.device, to), &to_can);
    vkGetPhysicalDeviceFormatProperties(target.device->card, card_format(*target.device, from), &from_can);
    bool same_channels = format_info(to).channels == format_info(from).channels;
    bool depth = format_is_depth(to) || format_is_depth(from);
    // Testing the target's samples is enough, as texture_copy has found both counts equal. Vulkan
    // does not convert between depth formats in a blit.
    if (target.options.samples > 1 || !same_channels || (depth && to != from) ||
        !(to_can.optimalTilingFeatures & VK_FORMAT_FEATURE_BLIT_DST_BIT) ||
        !(from_can.optimalTilingFeatures & VK_FORMAT_FEATURE_BLIT_SRC_BIT)) {
        return fail(Failure::unsupported, "the graphics card cannot copy between these textures");
    }
    // Vulkan blits depth without filtering only. The change reaches texture_copy through the
    // reference.
    if (depth || !(from_can.optimalTilingFeatures & VK_FORMAT_FEATURE_SAMPLED_IMAGE_FILTER_LINEAR_BIT)) {
        filter = Filter::point;
    }
    return true;
}

}  // namespace

}  // namespace graphics
