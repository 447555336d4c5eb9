// Passes: the time between two changes of the targets, in which the card draws and clears.
#include <algorithm>

#include "platform/graphics/vulkan.h"

namespace graphics {

// Decides when the targets enter and leave a dynamic rendering pass, and records clears and pixel
// counts around that. set_targets only notes the new targets after ending the old pass; pass_begin
// then moves their images from the home layout to the attachment layout, and pass_end moves them
// back. A full clear outside a pass waits in state.clear until pass_begin turns it into a load
// operation, while other clears are recorded inside the pass. Pixel counts start and stop between
// passes, so one count can span several of them.
bool set_targets(Commands& commands, const Target& colour, const Target& depth) {
    DrawState& state = commands.state;
    const Texture* first = colour.texture ? colour.texture : depth.texture;
    // The area is the smallest size of the targets: colour of 1024x1024 with depth of 800x600
    // gives 800x600. The checks in this loop come before any change, so refused targets leave the
    // state as it was.
    u32 width = ~0u, height = ~0u;
    for (const Target* target : {&colour, &depth}) {
        if (!target->texture) {
            continue;
        }
        const TextureOptions& options = target->texture->options;
        Box box;
        if (!box_resolve(*target->texture, target->level, box)) {
            return false;
        }
        // The colour slot takes only formats without depth, and the depth slot only those with it.
        if (!options.target || format_is_depth(options.format) != (target == &depth)) {
            return fail(Failure::invalid, "a texture that is no such target");
        }
        if (options.samples != first->options.samples) {
            return fail(Failure::invalid, "colour and depth have different numbers of samples");
        }
        width = std::min(width, box.width);
        height = std::min(height, box.height);
    }
    // Setting the same targets again does not break the pass, but still resets the viewport and
    // scissor below.
    if (!(colour == state.colour && depth == state.depth)) {
        // Must run before the state changes: it moves the old targets home and carries out a clear
        // that still waits for them.
        pass_end(commands);
        state.colour = colour;
        state.depth = depth;
        state.width = first ? width : 0;
        state.height = first ? height : 0;
        state.samples = first ? first->options.samples : 0;
        state.dirty |= dirty_pass;
        state.dirty_textures = ~0u;  // what was a target can be sampled again, and the other way round
        state.dirty |= dirty_textures;
    }
    set_viewport(commands, {0, 0, f32(state.width), f32(state.height)});
    set_scissor(commands, {0, 0, state.width, state.height});
    return true;
}

// How a texture is used while it is no target. targets_move takes it as the source on the way into
// a pass and as the destination on the way out, so these stages wait for the drawing and the
// drawing waits for them.
ImageUse home_use(const Texture& texture) {
    return {texture.home,
            VK_PIPELINE_STAGE_2_FRAGMENT_SHADER_BIT | VK_PIPELINE_STAGE_2_ALL_TRANSFER_BIT |
                VK_PIPELINE_STAGE_2_COLOR_ATTACHMENT_OUTPUT_BIT | VK_PIPELINE_STAGE_2_EARLY_FRAGMENT_TESTS_BIT,
            VK_ACCESS_2_SHADER_SAMPLED_READ_BIT};
}

VkImageMemoryBarrier2 image_barrier(VkImage image, const VkImageSubresourceRange& range, const ImageUse& from,
                                    const ImageUse& to) {
    VkImageMemoryBarrier2 barrier{VK_STRUCTURE_TYPE_IMAGE_MEMORY_BARRIER_2};
    barrier.srcStageMask = from.stages;
    barrier.srcAccessMask = from.access;
    barrier.dstStageMask = to.stages;
    barrier.dstAccessMask = to.access;
    barrier.oldLayout = from.layout;
    barrier.newLayout = to.layout;
    // Ignored on both sides means that the image stays with its queue family.
    barrier.srcQueueFamilyIndex = VK_QUEUE_FAMILY_IGNORED;
    barrier.dstQueueFamilyIndex = VK_QUEUE_FAMILY_IGNORED;
    barrier.image = image;
    barrier.subresourceRange = range;
    return barrier;
}

void image_barriers(VkCommandBuffer commands, std::span<const VkImageMemoryBarrier2> barriers) {
    // Happens for a pass without targets, where targets_move has gathered nothing.
    if (barriers.empty()) {
        return;
    }
    VkDependencyInfo dependency{VK_STRUCTURE_TYPE_DEPENDENCY_INFO};
    dependency.imageMemoryBarrierCount = u32(barriers.size());
    dependency.pImageMemoryBarriers = barriers.data();
    vkCmdPipelineBarrier2(commands, &dependency);
}

namespace {

/// Takes the targets from their home into the pass, or back.
void targets_move(Commands& commands, bool into_pass) {
    const ImageUse colour_use{VK_IMAGE_LAYOUT_COLOR_ATTACHMENT_OPTIMAL, VK_PIPELINE_STAGE_2_COLOR_ATTACHMENT_OUTPUT_BIT,
                              VK_ACCESS_2_COLOR_ATTACHMENT_READ_BIT | VK_ACCESS_2_COLOR_ATTACHMENT_WRITE_BIT};
    const ImageUse depth_use{
        VK_IMAGE_LAYOUT_DEPTH_STENCIL_ATTACHMENT_OPTIMAL,
        VK_PIPELINE_STAGE_2_EARLY_FRAGMENT_TESTS_BIT | VK_PIPELINE_STAGE_2_LATE_FRAGMENT_TESTS_BIT,
        VK_ACCESS_2_DEPTH_STENCIL_ATTACHMENT_READ_BIT | VK_ACCESS_2_DEPTH_STENCIL_ATTACHMENT_WRITE_BIT};
    VkImageMemoryBarrier2 barriers[2];
    u32 count = 0;
    for (const Target* target : {&commands.state.colour, &commands.state.depth}) {
        if (!target->texture) {
            continue;
        }
        Texture& texture = *target->texture;
        ImageUse home = home_use(texture);
        // An image without contents is not in its home layout yet. Vulkan accepts UNDEFINED as the
        // old layout whatever the real one is, at the price of the contents, so the flag is
        // dropped below and later passes keep what was drawn.
        if (into_pass && texture.undefined) {
            home.layout = VK_IMAGE_LAYOUT_UNDEFINED;
        }
        texture.undefined = false;
        texture.used = commands.serial;
        const ImageUse& pass = target == &commands.state.depth ? depth_use : colour_use;
        // Only the level and face that are drawn to; the rest of the image keeps its layout.
        VkImageSubresourceRange range{texture.aspects, target->level.level, 1, target->level.face, 1};
        barriers[count++] = into_pass ? image_barrier(texture.image, range, home, pass)
                                      : image_barrier(texture.image, range, pass, home);
    }
    image_barriers(commands.main, {barriers, count});
}

}  // namespace

// Needs state.in_pass to be false, since rendering cannot be nested. The barriers have to be
// recorded before vkCmdBeginRendering, because layout changes are not allowed inside.
void pass_begin(Commands& commands) {
    recording_begin(commands);
    DrawState& state = commands.state;
    targets_move(commands, true);

    auto attachment = [](const Target& target, VkImageLayout layout, bool clear) {
        VkRenderingAttachmentInfo info{VK_STRUCTURE_TYPE_RENDERING_ATTACHMENT_INFO};
        if (target.texture) {
            info.imageView = target_view(*target.texture, target.level);
            info.imageLayout = layout;
        }
        // A pass can be interrupted and taken up again on the same targets, for example by
        // pixel_count_begin, so whatever is not cleared is loaded and the result is stored.
        info.loadOp = clear ? VK_ATTACHMENT_LOAD_OP_CLEAR : VK_ATTACHMENT_LOAD_OP_LOAD;
        info.storeOp = VK_ATTACHMENT_STORE_OP_STORE;
        return info;
    };
    VkRenderingAttachmentInfo colour =
        attachment(state.colour, VK_IMAGE_LAYOUT_COLOR_ATTACHMENT_OPTIMAL, state.clear.colour.has_value());
    VkRenderingAttachmentInfo depth =
        attachment(state.depth, VK_IMAGE_LAYOUT_DEPTH_STENCIL_ATTACHMENT_OPTIMAL, state.clear.depth.has_value());
    // Uses the same view as depth but has a load operation of its own, so one of the two can be
    // cleared while the other is kept.
    VkRenderingAttachmentInfo stencil =
        attachment(state.depth, VK_IMAGE_LAYOUT_DEPTH_STENCIL_ATTACHMENT_OPTIMAL, state.clear.stencil.has_value());
    if (state.clear.colour) {
        std::ranges::copy(*state.clear.colour, colour.clearValue.color.float32);
    }
    // The 0 is only a filler: without a clear the load operation is LOAD and Vulkan ignores the
    // value.
    depth.clearValue.depthStencil.depth = state.clear.depth.value_or(0);
    stencil.clearValue.depthStencil.stencil = state.clear.stencil.value_or(0);
    // The clears are now part of this pass. Left in place, they would wipe the targets again in
    // the next one.
    state.clear = {};

    VkRenderingInfo info{VK_STRUCTURE_TYPE_RENDERING_INFO};
    info.renderArea.extent = {state.width, state.height};
    info.layerCount = 1;
    info.colorAttachmentCount = state.colour.texture ? 1 : 0;
    info.pColorAttachments = &colour;
    if (state.depth.texture) {
        info.pDepthAttachment = &depth;
        // Vulkan wants a stencil attachment only for formats that have a stencil part.
        if (state.depth.texture->aspects & VK_IMAGE_ASPECT_STENCIL_BIT) {
            info.pStencilAttachment = &stencil;
        }
    }
    vkCmdBeginRendering(commands.main, &info);
    state.in_pass = true;
}

// Asks whether a value is present, not what it is, so a clear of depth or stencil to 0 counts.
static bool clear_waits(const Clear& clear) {
    return clear.colour || clear.depth || clear.stencil;
}

void pass_end(Commands& commands) {
    DrawState& state = commands.state;
    // A clear with no drawing after it still has to happen, so a pass is opened just for its load
    // operations and closed again below. This is how a clear followed directly by set_targets
    // reaches the old target.
    if (!state.in_pass && clear_waits(state.clear)) {
        pass_begin(commands);
    }
    if (!state.in_pass) {
        return;
    }
    vkCmdEndRendering(commands.main);
    // Barriers again have to stay outside the rendering, and state must still name the targets of
    // the pass that ended.
    targets_move(commands, false);
    state.in_pass = false;
    state.dirty |= dirty_pass;
}

void clear(Commands& commands, const Clear& asked, std::span<const Rect> rects) {
    DrawState& state = commands.state;
    Clear values = asked;
    // Parts without a matching target are dropped here, so they cannot wait in state.clear and hit
    // a target that is set later.
    if (!state.colour.texture) {
        values.colour.reset();
    }
    if (!state.depth.texture) {
        values.depth.reset();
    }
    if (!state.depth.texture || !(state.depth.texture->aspects & VK_IMAGE_ASPECT_STENCIL_BIT)) {
        values.stencil.reset();
    }
    if (!clear_waits(values)) {
        return;
    }
    recording_begin(commands);
    if (values.depth) {
        // Vulkan takes clear depths from 0 to 1 unless an extension lifts that; 1.5 becomes 1.
        values.depth = std::clamp(*values.depth, 0.0f, 1.0f);
    }
    // Each part overwrites only itself, so depth cleared to 1 and then stencil to 0 end up in the
    // same pass. Once a pass runs, waiting would be wrong, as the clear must come after what was
    // drawn.
    if (rects.empty() && !state.in_pass) {
        if (values.colour) {
            state.clear.colour = values.colour;
        }
        if (values.depth) {
            state.clear.depth = values.depth;
        }
        if (values.stencil) {
            state.clear.stencil = values.stencil;
        }
        return;
    }

    // A waiting full clear becomes the load operation of this pass and so comes before the
    // rectangles, as it was asked for.
    if (!state.in_pass) {
        pass_begin(commands);
    }
    VkClearAttachment attachments[2];
    u32 count = 0;
    if (values.colour) {
        attachments[count] = {VK_IMAGE_ASPECT_COLOR_BIT, 0, {}};
        std::ranges::copy(*values.colour, attachments[count++].clearValue.color.float32);
    }
    // Depth and stencil share one entry, told apart by the aspects, which is why two entries are
    // enough.
    if (values.depth || values.stencil) {
        VkImageAspectFlags aspects =
            (values.depth ? VK_IMAGE_ASPECT_DEPTH_BIT : 0) | (values.stencil ? VK_IMAGE_ASPECT_STENCIL_BIT : 0);
        attachments[count] = {aspects, 0, {}};
        attachments[count++].clearValue.depthStencil = {values.depth.value_or(0), values.stencil.value_or(0)};
    }
    const Rect whole{0, 0, state.width, state.height};
    for (const Rect& rect : rects.empty() ? std::span(&whole, 1) : rects) {
        // Cuts the rectangle to the targets, in 64 bits so that position plus width cannot
        // overflow. With a target 100 wide, x -10 and width 30 leave 0 to 20; x 120 gives left 120
        // and right 100 and is skipped below, as Vulkan allows no empty area.
        s64 left = std::max(0, rect.x), right = std::min<s64>(s64(rect.x) + rect.width, state.width);
        s64 top = std::max(0, rect.y), bottom = std::min<s64>(s64(rect.y) + rect.height, state.height);
        if (left >= right || top >= bottom) {
            continue;
        }
        VkClearRect area{{{s32(left), s32(top)}, {u32(right - left), u32(bottom - top)}}, 0, 1};
        vkCmdClearAttachments(commands.main, count, attachments, 1, &area);
    }
}

// ---- Counting pixels ----

Owned<PixelCounter> pixel_counter_create(Device& device) {
    Owned<PixelCounter> counter(new PixelCounter{&device, {}});
    VkQueryPoolCreateInfo create{VK_STRUCTURE_TYPE_QUERY_POOL_CREATE_INFO};
    create.queryType = VK_QUERY_TYPE_OCCLUSION;
    create.queryCount = 1;
    if (!check(vkCreateQueryPool(device.handle, &create, nullptr, &counter->pool), "making a pixel counter")) {
        return nullptr;
    }
    return counter;
}

void Release::operator()(PixelCounter* counter) const {
    // Recorded commands may still refer to the pool, and Vulkan forbids destroying it while they
    // are in use.
    release_later(*counter->device, [counter] {
        vkDestroyQueryPool(counter->device->handle, counter->pool, nullptr);
        delete counter;
    });
}

bool pixel_count_begin(Commands& commands, PixelCounter& counter) {
    if (commands.counter) {
        return fail(Failure::invalid, "pixels are being counted already");
    }
    recording_begin(commands);
    // A pool cannot be reset inside rendering, and a query begun inside would have to end in the
    // same pass. Clears that wait are carried out here too, before the count starts.
    pass_end(commands);
    vkCmdResetQueryPool(commands.main, counter.pool, 0, 1);
    vkCmdBeginQuery(commands.main, counter.pool, 0,
                    commands.device->features.occlusionQueryPrecise ? VK_QUERY_CONTROL_PRECISE_BIT : 0);
    // The previous fence belonged to an earlier count and must not vouch for this one.
    counter.fence = fence_unknown;
    commands.counter = &counter;
    return true;
}

void pixel_count_end(Commands& commands) {
    if (!commands.counter) {
        return;
    }
    // The query began outside a pass and so has to end outside one.
    pass_end(commands);
    vkCmdEndQuery(commands.main, commands.counter->pool, 0);
    commands.counters.push_back(commands.counter);
    commands.counter = nullptr;
}

std::optional<u64> pixel_count(PixelCounter& counter) {
    u64 count = 0;
    // The order matters: the pool is asked only after the fence test has passed. The call does not
    // wait, so a result that is not ready also gives nullopt, whereas 0 is a real count of no
    // pixels.
    if (counter.fence == 0 || !fence_done(*counter.device, counter.fence) ||
        vkGetQueryPoolResults(counter.device->handle, counter.pool, 0, 1, sizeof count, &count, sizeof count,
                              VK_QUERY_RESULT_64_BIT) != VK_SUCCESS) {
        return std::nullopt;
    }
    return count;
}

}  // namespace graphics
