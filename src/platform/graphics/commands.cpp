// Records draws and hands them to the card.
//
// The set functions only note what they are given; a draw passes on what changed since the last one. That keeps the
// cost of a draw near that of the Vulkan calls it needs.
#include "platform/graphics/vulkan.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace graphics {

namespace {

// Records clears, passes and draws into Vulkan command buffers and submits them. The set functions
// store values in DrawState and mark what changed with these bits; draw and draw_indexed let
// state_flush check the combination, open a pass if needed and issue only the marked Vulkan calls.
// recording_begin opens a recording on demand and gives it a serial, which is 0 while none is
// open. submit closes it, stamps what it used with a fence and resets the state, so callers have
// to set everything again afterwards. Constants live in chunks of upload memory that are reused
// once their fence is done.
enum Dirty : u32 {
    dirty_pipeline = 1,
    dirty_viewport = 2,
    dirty_scissor = 4,
    dirty_primitive = 8,
    dirty_raster = 16,
    dirty_depth = 32,
    dirty_stencil = 64,
    dirty_blend_constant = 128,
    dirty_constants = 256,
    dirty_streams = 512,
    dirty_indices = 1024,
    dirty_textures = 2048,
    dirty_pass = 4096,
    dirty_all = 8191,
};

// The part of a chunk that scratch hands out. Its buffer is larger by constant_bytes, see there.
constexpr u32 chunk_bytes = 8 << 20;
constexpr size_t most_recordings = 16;  // that the card may be behind

void state_reset(Commands& commands);
bool chunk_next(Commands& commands);
void pass_begin(Commands& commands);
bool state_flush(Commands& commands);

}  // namespace

// ---- Recording and submitting ----

Owned<Commands> commands_create(Device& device) {
    Owned<Commands> commands(new Commands{&device});
    state_reset(*commands);
    return commands;
}

// Vulkan forbids destroying pools that the card still uses, so what is recorded is submitted and
// the device finished before any pool goes.
void Release::operator()(Commands* commands) const {
    submit(*commands);
    Device& device = *commands->device;
    device_finish(device);
    for (auto& chunk : commands->chunks)
        vkDestroyDescriptorPool(device.handle, chunk->pool, nullptr);
    for (Recording& recording : commands->recordings)
        vkDestroyCommandPool(device.handle, recording.pool, nullptr);
    delete commands;
}

// Each recording has a pool of its own, so that one reset recycles its three buffers together. The
// pool lacks the flag for resetting buffers singly, so they cannot be begun again without that
// reset.
static Recording recording_create(Device& device) {
    Recording recording{};
    VkCommandPoolCreateInfo pool{VK_STRUCTURE_TYPE_COMMAND_POOL_CREATE_INFO};
    pool.flags = VK_COMMAND_POOL_CREATE_TRANSIENT_BIT;
    pool.queueFamilyIndex = device.queue_family;
    vkCreateCommandPool(device.handle, &pool, nullptr, &recording.pool);
    VkCommandBufferAllocateInfo allocate{VK_STRUCTURE_TYPE_COMMAND_BUFFER_ALLOCATE_INFO};
    allocate.commandPool = recording.pool;
    allocate.commandBufferCount = 3;
    VkCommandBuffer buffers[3];
    vkAllocateCommandBuffers(device.handle, &allocate, buffers);
    recording.setup = buffers[0];
    recording.uploads = buffers[1];
    recording.main = buffers[2];
    return recording;
}

static void command_buffer_begin(VkCommandBuffer buffer) {
    VkCommandBufferBeginInfo begin{VK_STRUCTURE_TYPE_COMMAND_BUFFER_BEGIN_INFO};
    begin.flags = VK_COMMAND_BUFFER_USAGE_ONE_TIME_SUBMIT_BIT;
    vkBeginCommandBuffer(buffer, &begin);
}

// Can be called before anything that records: with a recording open it returns at once. It also
// sets commands.main, which must not be used before.
void recording_begin(Commands& commands) {
    if (commands.serial)
        return;
    Device& device = *commands.device;
    auto& recordings = commands.recordings;
    // The oldest recording is at the front. Once sixteen exist, waiting for it makes the test
    // below succeed, so it is reused and the list stops growing.
    if (recordings.size() >= most_recordings)
        fence_wait(device, recordings.front().fence);
    if (!recordings.empty() && fence_done(device, recordings.front().fence)) {
        recordings.push_back(recordings.front());
        recordings.pop_front();
        vkResetCommandPool(device.handle, recordings.back().pool, 0);
    } else {
        recordings.push_back(recording_create(device));
    }
    recordings.back().uploading = false;
    commands.main = recordings.back().main;
    command_buffer_begin(commands.main);

    // The clock belongs to the device and may be shared, hence the lock. Textures and buffers keep
    // this serial in `used`; if it equals commands.serial, the open recording already refers to
    // them.
    std::lock_guard guard(device.lock);
    commands.serial = ++device.clock;
    device.recordings.push_back(commands.serial);
}

// Picks the buffer for a copy into something whose last use was `used`. If the open recording
// already uses it, the copy has to come after those draws: it goes into main, and the pass ends
// because copies are not allowed inside one. Otherwise it goes into uploads, which runs before
// main, and the pass stays open. With serial 7, a texture last used in 5 takes the second way.
VkCommandBuffer upload_commands(Commands& commands, u64 used) {
    recording_begin(commands);
    if (used == commands.serial) {
        pass_end(commands);
        return commands.main;
    }
    Recording& recording = commands.recordings.back();
    // Begun with the first upload only; submit ends and hands over this buffer only when the flag
    // is set.
    if (!recording.uploading)
        command_buffer_begin(recording.uploads);
    recording.uploading = true;
    return recording.uploads;
}

/// Brings new images into their first layout and clears them.
static bool setup_record(Device& device, VkCommandBuffer commands) {
    std::vector<FreshImage> images;
    {
        // Swapping takes the whole list under the lock, and the recording below runs without
        // holding it.
        std::lock_guard guard(device.lock);
        images.swap(device.fresh);
    }
    if (images.empty())
        return false;
    command_buffer_begin(commands);
    // An undefined old layout tells Vulkan that the contents may be discarded, and new memory has
    // no earlier access to wait for.
    const ImageUse nothing{VK_IMAGE_LAYOUT_UNDEFINED, VK_PIPELINE_STAGE_2_NONE, 0};
    const ImageUse cleared{VK_IMAGE_LAYOUT_TRANSFER_DST_OPTIMAL, VK_PIPELINE_STAGE_2_CLEAR_BIT,
                           VK_ACCESS_2_TRANSFER_WRITE_BIT};
    auto whole = [](const FreshImage& image) {
        return VkImageSubresourceRange{image.aspects, 0, VK_REMAINING_MIP_LEVELS, 0, VK_REMAINING_ARRAY_LAYERS};
    };
    std::vector<VkImageMemoryBarrier2> before, after;
    for (const FreshImage& image : images) {
        // What uses the image first is not known here, so the barrier makes it ready for any stage
        // and any access.
        ImageUse home{image.home, VK_PIPELINE_STAGE_2_ALL_COMMANDS_BIT,
                      VK_ACCESS_2_MEMORY_READ_BIT | VK_ACCESS_2_MEMORY_WRITE_BIT};
        // An image to be cleared takes two steps, to the transfer layout and then home; the others
        // go home at once. Collecting the barriers keeps it to two calls for however many images
        // there are.
        before.push_back(image_barrier(image.image, whole(image), nothing, image.clear ? cleared : home));
        if (image.clear)
            after.push_back(image_barrier(image.image, whole(image), cleared, home));
    }
    image_barriers(commands, before);
    for (const FreshImage& image : images) {
        VkImageSubresourceRange range = whole(image);
        if (image.clear && image.aspects == VK_IMAGE_ASPECT_COLOR_BIT) {
            VkClearColorValue zeros{};
            vkCmdClearColorImage(commands, image.image, cleared.layout, &zeros, 1, &range);
        } else if (image.clear) {
            VkClearDepthStencilValue zeros{};
            vkCmdClearDepthStencilImage(commands, image.image, cleared.layout, &zeros, 1, &range);
        }
    }
    image_barriers(commands, after);
    vkEndCommandBuffer(commands);
    return true;
}

Fence submit(Commands& commands) {
    return submit(commands, {}, {});
}

// Without an open recording this returns the latest fence and touches neither semaphore. Otherwise
// the returned number is the value that the device's timeline reaches when this work is done.
Fence submit(Commands& commands, VkSemaphore wait, VkSemaphore signal) {
    Device& device = *commands.device;
    if (!commands.serial)
        return device.submitted;
    // Both can still record: an open query has to be ended, and pass_end carries out clears that
    // no draw has followed. So they come before the buffers are closed.
    pixel_count_end(commands);
    pass_end(commands);
    Recording& recording = commands.recordings.back();
    vkEndCommandBuffer(recording.main);
    if (recording.uploading)
        vkEndCommandBuffer(recording.uploads);

    Fence fence;
    {
        // Vulkan wants one thread at a time on a queue. The lock also spans the reading and
        // raising of device.submitted, so that the timeline only ever gets growing values, and the
        // setup of new images, so that no later submit overtakes it.
        std::lock_guard guard(device.queue_lock);
        VkCommandBufferSubmitInfo buffers[3];
        u32 count = 0;
        auto add = [&](VkCommandBuffer buffer) {
            buffers[count++] = {VK_STRUCTURE_TYPE_COMMAND_BUFFER_SUBMIT_INFO, nullptr, buffer, 0};
        };
        // The order counts: new images need their layout before uploads write to them, and uploads
        // have to be there before main draws with them.
        if (setup_record(device, recording.setup))
            add(recording.setup);
        if (recording.uploading)
            add(recording.uploads);
        add(recording.main);

        fence = device.submitted + 1;
        VkSemaphoreSubmitInfo waits{VK_STRUCTURE_TYPE_SEMAPHORE_SUBMIT_INFO, nullptr, wait, 0,
                                    VK_PIPELINE_STAGE_2_COLOR_ATTACHMENT_OUTPUT_BIT};
        // The timeline is always signalled; the second entry counts only when the caller gave a
        // semaphore. Its value of 0 is ignored for a binary one.
        VkSemaphoreSubmitInfo signals[2] = {
            {VK_STRUCTURE_TYPE_SEMAPHORE_SUBMIT_INFO, nullptr, device.timeline, fence,
             VK_PIPELINE_STAGE_2_ALL_COMMANDS_BIT},
            {VK_STRUCTURE_TYPE_SEMAPHORE_SUBMIT_INFO, nullptr, signal, 0, VK_PIPELINE_STAGE_2_ALL_COMMANDS_BIT}};
        VkSubmitInfo2 info{VK_STRUCTURE_TYPE_SUBMIT_INFO_2};
        info.waitSemaphoreInfoCount = wait != VkSemaphore{};
        info.pWaitSemaphoreInfos = &waits;
        info.commandBufferInfoCount = count;
        info.pCommandBufferInfos = buffers;
        info.signalSemaphoreInfoCount = signal ? 2 : 1;
        info.pSignalSemaphoreInfos = signals;
        queue_check(device, vkQueueSubmit2(device.queue, 1, &info, {}), "submitting work to the card");
        device.submitted = fence;
    }
    recording.fence = fence;
    // Only chunks that were filled up are stamped. The current one stays in use across submits,
    // and when it is spent later it gets that later fence, which covers the earlier work too.
    for (Chunk* chunk : commands.spent) {
        chunk->fence = fence;
        commands.retired.push_back(chunk);
    }
    commands.spent.clear();
    // Replaces fence_unknown, so that pixel_count can tell when the result is there.
    for (PixelCounter* counter : commands.counters)
        counter->fence = fence;
    commands.counters.clear();
    {
        std::lock_guard guard(device.lock);
        std::erase(device.recordings, commands.serial);
    }
    // From here on recording_begin opens a new recording. A new command buffer inherits no state
    // from the last one, so everything is marked as dirty.
    commands.serial = 0;
    state_reset(commands);
    garbage_collect(device);
    return fence;
}

// ---- Memory for one submit ----

Slice scratch(Commands& commands, u32 size, u32 alignment) {
    // The slice is upload memory for the open recording, to be filled before the submit. An empty
    // slice means that no memory was to be had.
    recording_begin(commands);
    // Rounds up to the next multiple: with 100 bytes used and an alignment of 64 this gives 128.
    u32 offset = (commands.chunk_used + alignment - 1) / alignment * alignment;
    // The last constant_bytes of the buffer are never handed out. A constant descriptor covers
    // constant_bytes from its offset however little was written there, and this margin keeps that
    // range inside the buffer. The u64 keeps the sum from wrapping.
    if (!commands.chunk || offset + u64(size) > commands.chunk->buffer->size - constant_bytes) {
        // Something larger than half a chunk gets a buffer of its own rather than making the rest
        // of the current chunk go to waste.
        if (size > chunk_bytes / 2) {
            Owned<Buffer> own = buffer_create(*commands.device, size, MemoryUse::upload);
            Slice slice{own.get(), 0, own ? own->memory.data : nullptr};
            return slice;  // let go at once, deleted after the submit
        }
        if (!chunk_next(commands))
            return {};
        // The new chunk begins with the constants that moved along, so the place has to be worked
        // out again.
        offset = (commands.chunk_used + alignment - 1) / alignment * alignment;
    }
    commands.chunk_used = offset + size;
    Buffer& buffer = *commands.chunk->buffer;
    return {&buffer, offset, buffer.memory.data + offset};
}

// Each call writes to new memory and changes only the offset of the slot. Draws recorded before
// keep reading their own values, since nothing is overwritten.
bool set_constants(Commands& commands, Stage stage, u32 slot, std::span<const std::byte> data) {
    if (slot >= constant_slots || data.size() > constant_bytes)
        return fail(Failure::invalid, "constants do not fit their slot");
    Slice slice = scratch(commands, u32(data.size()), commands.device->constants_alignment);
    if (!slice.buffer)
        return false;
    std::memcpy(slice.data, data.data(), data.size());
    // The vertex stage has the first constant_slots entries and the pixel stage those behind. The
    // entry is written only after scratch, which may have moved the set constants to another chunk
    // and changed their offsets.
    u32 index = stage == Stage::pixel ? constant_slots + slot : slot;
    commands.state.constants[index] = {slice.offset, u32(data.size())};
    commands.state.dirty |= dirty_constants;
    return true;
}

// ---- Passes ----

bool set_targets(Commands& commands, const Target& colour, const Target& depth) {
    DrawState& state = commands.state;
    // The number of samples of this target is the measure for both. All checks in the loop come
    // before any change, so a call that fails leaves the old targets in place.
    const Texture* first = colour.texture ? colour.texture : depth.texture;
    // Starts at the largest number so that the minimum works: colour of 256 x 256 with depth of
    // 128 x 512 gives an area of 128 x 256.
    u32 width = ~0u, height = ~0u;
    for (const Target* target : {&colour, &depth}) {
        if (!target->texture)
            continue;
        const TextureOptions& options = target->texture->options;
        Box box;
        if (!box_resolve(*target->texture, target->level, box))
            return false;
        if (!options.target || format_is_depth(options.format) != (target == &depth))
            return fail(Failure::invalid, "a texture that is no such target");
        if (options.samples != first->options.samples)
            return fail(Failure::invalid, "colour and depth have different numbers of samples");
        width = std::min(width, box.width);
        height = std::min(height, box.height);
    }
    // Setting the same targets again keeps the pass open. Otherwise the pass has to end before the
    // new ones are stored, because pass_end moves the targets in the state back home and carries
    // out clears that wait for them.
    if (!(colour == state.colour && depth == state.depth)) {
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
    // This happens even when the targets stay the same, so a viewport or scissor of the caller's
    // own has to be set after the targets.
    set_viewport(commands, {0, 0, f32(state.width), f32(state.height)});
    set_scissor(commands, {0, 0, state.width, state.height});
    return true;
}

// The layout in which a texture rests outside passes, and the stages that a move has to wait for
// or hold up. targets_move uses it as the source on the way into a pass and as the destination on
// the way out.
ImageUse home_use(const Texture& texture) {
    return {texture.home,
            VK_PIPELINE_STAGE_2_FRAGMENT_SHADER_BIT | VK_PIPELINE_STAGE_2_ALL_TRANSFER_BIT |
                VK_PIPELINE_STAGE_2_COLOR_ATTACHMENT_OUTPUT_BIT | VK_PIPELINE_STAGE_2_EARLY_FRAGMENT_TESTS_BIT,
            VK_ACCESS_2_SHADER_SAMPLED_READ_BIT};
}

// No image changes its queue family, hence the two ignored indices.
VkImageMemoryBarrier2 image_barrier(VkImage image, const VkImageSubresourceRange& range, const ImageUse& from,
                                    const ImageUse& to) {
    VkImageMemoryBarrier2 barrier{VK_STRUCTURE_TYPE_IMAGE_MEMORY_BARRIER_2};
    barrier.srcStageMask = from.stages;
    barrier.srcAccessMask = from.access;
    barrier.dstStageMask = to.stages;
    barrier.dstAccessMask = to.access;
    barrier.oldLayout = from.layout;
    barrier.newLayout = to.layout;
    barrier.srcQueueFamilyIndex = VK_QUEUE_FAMILY_IGNORED;
    barrier.dstQueueFamilyIndex = VK_QUEUE_FAMILY_IGNORED;
    barrier.image = image;
    barrier.subresourceRange = range;
    return barrier;
}

void image_barriers(VkCommandBuffer commands, std::span<const VkImageMemoryBarrier2> barriers) {
    if (barriers.empty())
        return;
    VkDependencyInfo dependency{VK_STRUCTURE_TYPE_DEPENDENCY_INFO};
    dependency.imageMemoryBarrierCount = u32(barriers.size());
    dependency.pImageMemoryBarriers = barriers.data();
    vkCmdPipelineBarrier2(commands, &dependency);
}

namespace {

/// Takes the targets from their home into the pass, or back.
void targets_move(Commands& commands, bool into_pass) {
    // Only the level and face that are drawn to are moved; the rest of the texture stays in its
    // home layout, so a shader can sample its other levels during the pass.
    const ImageUse colour_use{VK_IMAGE_LAYOUT_COLOR_ATTACHMENT_OPTIMAL, VK_PIPELINE_STAGE_2_COLOR_ATTACHMENT_OUTPUT_BIT,
                              VK_ACCESS_2_COLOR_ATTACHMENT_READ_BIT | VK_ACCESS_2_COLOR_ATTACHMENT_WRITE_BIT};
    const ImageUse depth_use{
        VK_IMAGE_LAYOUT_DEPTH_STENCIL_ATTACHMENT_OPTIMAL,
        VK_PIPELINE_STAGE_2_EARLY_FRAGMENT_TESTS_BIT | VK_PIPELINE_STAGE_2_LATE_FRAGMENT_TESTS_BIT,
        VK_ACCESS_2_DEPTH_STENCIL_ATTACHMENT_READ_BIT | VK_ACCESS_2_DEPTH_STENCIL_ATTACHMENT_WRITE_BIT};
    VkImageMemoryBarrier2 barriers[2];
    u32 count = 0;
    for (const Target* target : {&commands.state.colour, &commands.state.depth}) {
        if (!target->texture)
            continue;
        Texture& texture = *target->texture;
        ImageUse home = home_use(texture);
        // Contents that were never written need not be kept. The flag falls with the first move,
        // after which the old layout has to be the true one or the contents may be lost.
        if (into_pass && texture.undefined)
            home.layout = VK_IMAGE_LAYOUT_UNDEFINED;
        texture.undefined = false;
        // Lets upload_commands see that a later copy to this texture must not run ahead of the
        // pass.
        texture.used = commands.serial;
        const ImageUse& pass = target == &commands.state.depth ? depth_use : colour_use;
        VkImageSubresourceRange range{texture.aspects, target->level.level, 1, target->level.face, 1};
        barriers[count++] = into_pass ? image_barrier(texture.image, range, home, pass)
                                      : image_barrier(texture.image, range, pass, home);
    }
    image_barriers(commands.main, {barriers, count});
}

void pass_begin(Commands& commands) {
    // The order is fixed: the barriers need an open command buffer and its serial, and they have
    // to be recorded before rendering begins, since layouts cannot change like this inside a pass.
    recording_begin(commands);
    DrawState& state = commands.state;
    targets_move(commands, true);

    // Without a texture the view stays null, which Vulkan takes as an unused attachment. A waiting
    // clear becomes the load operation; otherwise the old contents are loaded.
    auto attachment = [](const Target& target, VkImageLayout layout, bool clear) {
        VkRenderingAttachmentInfo info{VK_STRUCTURE_TYPE_RENDERING_ATTACHMENT_INFO};
        if (target.texture) {
            info.imageView = target_view(*target.texture, target.level);
            info.imageLayout = layout;
        }
        info.loadOp = clear ? VK_ATTACHMENT_LOAD_OP_CLEAR : VK_ATTACHMENT_LOAD_OP_LOAD;
        info.storeOp = VK_ATTACHMENT_STORE_OP_STORE;
        return info;
    };
    VkRenderingAttachmentInfo colour =
        attachment(state.colour, VK_IMAGE_LAYOUT_COLOR_ATTACHMENT_OPTIMAL, state.clear.colour.has_value());
    VkRenderingAttachmentInfo depth =
        attachment(state.depth, VK_IMAGE_LAYOUT_DEPTH_STENCIL_ATTACHMENT_OPTIMAL, state.clear.depth.has_value());
    // Depth and stencil share one view but have separate load operations, so clearing one of them
    // keeps the other.
    VkRenderingAttachmentInfo stencil =
        attachment(state.depth, VK_IMAGE_LAYOUT_DEPTH_STENCIL_ATTACHMENT_OPTIMAL, state.clear.stencil.has_value());
    if (state.clear.colour)
        std::ranges::copy(*state.clear.colour, colour.clearValue.color.float32);
    depth.clearValue.depthStencil.depth = state.clear.depth.value_or(0);
    stencil.clearValue.depthStencil.stencil = state.clear.stencil.value_or(0);
    // The waiting clears are used up here; left in place, they would wipe the targets again at the
    // next pass.
    state.clear = {};

    VkRenderingInfo info{VK_STRUCTURE_TYPE_RENDERING_INFO};
    info.renderArea.extent = {state.width, state.height};
    info.layerCount = 1;
    info.colorAttachmentCount = state.colour.texture ? 1 : 0;
    info.pColorAttachments = &colour;
    if (state.depth.texture) {
        info.pDepthAttachment = &depth;
        // The stencil attachment needs a format with stencil; for depth alone the pointer stays
        // null.
        if (state.depth.texture->aspects & VK_IMAGE_ASPECT_STENCIL_BIT)
            info.pStencilAttachment = &stencil;
    }
    vkCmdBeginRendering(commands.main, &info);
    state.in_pass = true;
}

bool clear_waits(const Clear& clear) {
    return clear.colour || clear.depth || clear.stencil;
}

}  // namespace

// Can be called at any time. If no pass is open but a clear is waiting, it opens one just to carry
// out the clear, which would be lost otherwise. Marking the pass as dirty makes the next draw
// check again that the pipeline suits the targets.
void pass_end(Commands& commands) {
    DrawState& state = commands.state;
    if (!state.in_pass && clear_waits(state.clear))
        pass_begin(commands);
    if (!state.in_pass)
        return;
    vkCmdEndRendering(commands.main);
    targets_move(commands, false);
    state.in_pass = false;
    state.dirty |= dirty_pass;
}

void clear(Commands& commands, const Clear& asked, std::span<const Rect> rects) {
    DrawState& state = commands.state;
    // Parts without a target are dropped first, so that no clear is left waiting for an attachment
    // that does not exist.
    Clear values = asked;
    if (!state.colour.texture)
        values.colour.reset();
    if (!state.depth.texture)
        values.depth.reset();
    if (!state.depth.texture || !(state.depth.texture->aspects & VK_IMAGE_ASPECT_STENCIL_BIT))
        values.stencil.reset();
    if (!clear_waits(values))
        return;
    recording_begin(commands);
    if (values.depth)
        values.depth = std::clamp(*values.depth, 0.0f, 1.0f);
    // Outside a pass a clear of everything is only noted, and pass_begin makes it a load
    // operation, which costs less than a separate clear. A later clear replaces only the parts
    // that it names: colour followed by depth keeps both.
    if (rects.empty() && !state.in_pass) {
        if (values.colour)
            state.clear.colour = values.colour;
        if (values.depth)
            state.clear.depth = values.depth;
        if (values.stencil)
            state.clear.stencil = values.stencil;
        return;
    }

    // Opening the pass carries out the waiting clears, so the rectangles are cleared on top of
    // them, in the order asked for.
    if (!state.in_pass)
        pass_begin(commands);
    VkClearAttachment attachments[2];
    u32 count = 0;
    if (values.colour) {
        attachments[count] = {VK_IMAGE_ASPECT_COLOR_BIT, 0, {}};
        std::ranges::copy(*values.colour, attachments[count++].clearValue.color.float32);
    }
    if (values.depth || values.stencil) {
        VkImageAspectFlags aspects =
            (values.depth ? VK_IMAGE_ASPECT_DEPTH_BIT : 0) | (values.stencil ? VK_IMAGE_ASPECT_STENCIL_BIT : 0);
        // Depth and stencil go into one entry with both aspects, so two entries are enough.
        attachments[count] = {aspects, 0, {}};
        attachments[count++].clearValue.depthStencil = {values.depth.value_or(0), values.stencil.value_or(0)};
    }
    const Rect whole{0, 0, state.width, state.height};
    for (const Rect& rect : rects.empty() ? std::span(&whole, 1) : rects) {
        // Cuts the rectangle to the targets, with 64 bits so that the sum cannot overflow: x = -10
        // with a width of 50 gives 0 to 40.
        s64 left = std::max(0, rect.x), right = std::min<s64>(s64(rect.x) + rect.width, state.width);
        s64 top = std::max(0, rect.y), bottom = std::min<s64>(s64(rect.y) + rect.height, state.height);
        // Vulkan does not allow an empty rectangle here.
        if (left >= right || top >= bottom)
            continue;
        VkClearRect area{{{s32(left), s32(top)}, {u32(right - left), u32(bottom - top)}}, 0, 1};
        vkCmdClearAttachments(commands.main, count, attachments, 1, &area);
    }
}

// ---- States ----

namespace {

// Setting an equal value marks nothing and so costs no Vulkan call later.
template <class T>
void state_set(DrawState& state, T& field, const T& value, u32 dirty) {
    if (field == value)
        return;
    field = value;
    state.dirty |= dirty;
}

// Pipeline, targets, textures and constants are all forgotten. The constants' offsets become 0,
// where chunk_next has put zeros, and their sizes become 0, so they do not move to the next chunk.
void state_reset(Commands& commands) {
    DrawState& state = commands.state;
    state = {};
    state.dirty = dirty_all;
    state.dirty_textures = state.dirty_samplers = state.dirty_streams = ~0u;
    state.primitive = Primitive::triangles;
}

}  // namespace

void set_pipeline(Commands& commands, const Pipeline& pipeline) {
    DrawState& state = commands.state;
    if (state.pipeline == &pipeline)
        return;
    // A slot without a texture shows black of the kind that the shader wants.
    for (u32 slot = 0; slot < texture_slots; slot++) {
        // A change of kind can turn a texture that fitted into one that does not, or the reverse,
        // so textures_flush has to choose again for these slots.
        if (!state.pipeline || state.pipeline->kinds[slot] != pipeline.kinds[slot])
            state.dirty_textures |= 1u << slot;
    }
    if (state.pipeline && !state.pipeline->streams)
        state.dirty_streams = ~0u;  // it has put its own, empty, vertex layout in place
    state.pipeline = &pipeline;
    // The streams are looked at again for each new pipeline, since it may read others or more of
    // each vertex, which changes vertex_limit. Only streams with their own bit set are bound anew.
    state.dirty |= dirty_pipeline | dirty_textures | dirty_streams;
}

void set_viewport(Commands& commands, const Viewport& viewport) {
    state_set(commands.state, commands.state.viewport, viewport, dirty_viewport);
}

void set_scissor(Commands& commands, const Rect& scissor) {
    state_set(commands.state, commands.state.scissor, scissor, dirty_scissor);
}

void set_primitive(Commands& commands, Primitive primitive) {
    state_set(commands.state, commands.state.primitive, primitive, dirty_primitive);
}

void set_raster(Commands& commands, const Raster& raster) {
    state_set(commands.state, commands.state.raster, raster, dirty_raster);
}

void set_depth_stencil(Commands& commands, const DepthStencil& asked) {
    DrawState& state = commands.state;
    // The old state with the new depth part. If it differs from the old state, depth has changed;
    // if it differs from what is asked, the remainder has, which is stencil. When only the stencil
    // reference goes from 1 to 2, the first comparison finds nothing and just dirty_stencil is
    // set.
    DepthStencil depth_changed = state.depth_stencil;
    depth_changed.depth_test = asked.depth_test;
    depth_changed.depth_write = asked.depth_write;
    depth_changed.depth_compare = asked.depth_compare;
    if (!(depth_changed == state.depth_stencil))
        state.dirty |= dirty_depth;
    if (!(depth_changed == asked))
        state.dirty |= dirty_stencil;
    state.depth_stencil = asked;
}

void set_blend_constant(Commands& commands, const std::array<f32, 4>& colour) {
    state_set(commands.state, commands.state.blend_constant, colour, dirty_blend_constant);
}

static void texture_bind(Commands& commands, u32 slot, const BoundTexture& texture) {
    DrawState& state = commands.state;
    // The view alone decides whether the slot changes. A slot beyond the last is ignored without
    // an error.
    if (slot >= texture_slots || state.textures[slot].view == texture.view)
        return;
    state.textures[slot] = texture;
    state.dirty_textures |= 1u << slot;
    state.dirty |= dirty_textures;
}

void set_texture(Commands& commands, u32 slot, Texture* texture) {
    if (texture)
        texture_bind(commands, slot, {texture, texture->view, 0, u8(texture->options.levels)});
    else
        texture_bind(commands, slot, {});
}

void set_texture(Commands& commands, u32 slot, Texture* texture, const TextureView& view) {
    if (!texture)
        return set_texture(commands, slot, texture);
    // The minimum keeps the subtraction from wrapping: of 8 levels, a view from level 3 has 5
    // left, and one from level 10 has none. A view with 0 levels means all that are left.
    u32 rest = texture->options.levels - std::min(texture->options.levels, view.first_level);
    u32 levels = view.levels ? std::min(view.levels, rest) : rest;
    texture_bind(commands, slot, {texture, texture_view(*texture, view), u8(view.first_level), u8(levels)});
}

void set_sampler(Commands& commands, u32 slot, const Sampler& sampler) {
    DrawState& state = commands.state;
    // The handle is tested too because after a reset the stored options are the defaults but
    // nothing has been looked up for them.
    if (slot >= sampler_slots || (state.samplers[slot] && state.sampler_options[slot] == sampler))
        return;
    state.sampler_options[slot] = sampler;
    state.samplers[slot] = sampler_find(*commands.device, sampler);
    state.dirty_samplers |= 1u << slot;
    // Samplers share the bit of the textures, as textures_flush pushes both in one call.
    state.dirty |= dirty_textures;
}

void set_vertices(Commands& commands, u32 stream, Buffer* buffer, u32 offset, u32 stride) {
    DrawState& state = commands.state;
    if (stream >= vertex_streams || state.streams[stream] == VertexStream{buffer, offset, stride})
        return;
    state.streams[stream] = {buffer, offset, stride};
    state.dirty_streams |= 1u << stream;
    state.dirty |= dirty_streams;
}

void set_indices(Commands& commands, Buffer* buffer, u32 offset, IndexSize size) {
    DrawState& state = commands.state;
    if (state.indices == buffer && state.index_offset == offset && state.index_size == size)
        return;
    state.indices = buffer;
    state.index_offset = offset;
    state.index_size = size;
    state.dirty |= dirty_indices;
}

// ---- Draws ----

bool draw(Commands& commands, u32 vertex_count, u32 first_vertex) {
    DrawState& state = commands.state;
    // A draw without indices does not care about changed ones. Their bit stays set for the next
    // draw_indexed.
    if (state.dirty & ~dirty_indices && !state_flush(commands))
        return false;
    // The limit comes from the last streams_flush and holds until a stream or the pipeline
    // changes. The sum is made in 64 bits, as a large first_vertex could wrap it to a small
    // number.
    if (u64(first_vertex) + vertex_count > state.vertex_limit)
        return fail(Failure::invalid, "a draw past the end of its vertices");
    vkCmdDraw(commands.main, vertex_count, 1, first_vertex, 0);
    return true;
}

static bool indices_flush(Commands& commands) {
    DrawState& state = commands.state;
    u32 bytes = state.index_size == IndexSize::two_bytes ? 2 : 4;
    // The last test also keeps the subtraction below from wrapping.
    if (!state.indices || state.index_offset % bytes || state.index_offset >= state.indices->size)
        return fail(Failure::invalid, "a draw without proper indices");
    // Counts whole indices behind the offset: 100 bytes from offset 20 hold 40 indices of two
    // bytes.
    state.index_limit = (state.indices->size - state.index_offset) / bytes;
    state.indices->used = commands.serial;
    vkCmdBindIndexBuffer(commands.main, state.indices->handle, state.index_offset,
                         bytes == 2 ? VK_INDEX_TYPE_UINT16 : VK_INDEX_TYPE_UINT32);
    state.dirty &= ~dirty_indices;
    return true;
}

bool draw_indexed(Commands& commands, u32 index_count, u32 first_index, s32 base_vertex) {
    DrawState& state = commands.state;
    if (state.dirty & ~dirty_indices && !state_flush(commands))
        return false;
    // state_flush leaves no other bit than dirty_indices, so anything still set means that the
    // index buffer has to be bound. This comes second because state_flush opens the recording.
    if (state.dirty && !indices_flush(commands))
        return false;
    if (u64(first_index) + index_count > state.index_limit)
        return fail(Failure::invalid, "a draw past the end of its indices");
    vkCmdDrawIndexed(commands.main, index_count, 1, first_index, base_vertex, 0);
    return true;
}

namespace {

// Indexed by the number of the Primitive, so both have to keep the same order.
constexpr VkPrimitiveTopology topologies[] = {
    VK_PRIMITIVE_TOPOLOGY_POINT_LIST,    VK_PRIMITIVE_TOPOLOGY_LINE_LIST,      VK_PRIMITIVE_TOPOLOGY_LINE_STRIP,
    VK_PRIMITIVE_TOPOLOGY_TRIANGLE_LIST, VK_PRIMITIVE_TOPOLOGY_TRIANGLE_STRIP, VK_PRIMITIVE_TOPOLOGY_TRIANGLE_FAN,
};

Shape shape_of(Primitive primitive) {
    if (primitive == Primitive::points)
        return Shape::points;
    // Relies on the order of Primitive: points, then the lines up to line_strip, then the
    // triangles.
    return primitive <= Primitive::line_strip ? Shape::lines : Shape::triangles;
}

// Looks at what Vulkan requires to agree between the pipeline and the rest of the state. A missing
// target counts as Format::none, so a pipeline without depth fits only a pass without depth.
bool pipeline_fits(const DrawState& state) {
    auto format = [](const Target& target) { return target.texture ? target.texture->options.format : Format::none; };
    if (!state.pipeline || !state.width)
        return fail(Failure::invalid, "a draw without pipeline or target");
    if (state.pipeline->colour != format(state.colour) || state.pipeline->depth != format(state.depth) ||
        state.pipeline->samples != state.samples)
        return fail(Failure::invalid, "the pipeline was made for other targets");
    if (state.pipeline->shape != shape_of(state.primitive))
        return fail(Failure::invalid, "the pipeline was made for other primitives");
    // Written as a negation so that NaN is refused as well.
    if (!(state.viewport.width > 0) || !(state.viewport.height > 0))
        return fail(Failure::invalid, "an empty viewport");
    return true;
}

/// Binds the streams that the pipeline reads and finds out how many vertices they hold.
bool streams_flush(Commands& commands) {
    DrawState& state = commands.state;
    const Pipeline& pipeline = *state.pipeline;
    u32 limit = ~0u;
    // Visits the set bits from the lowest up, as rest & (rest - 1) removes the lowest: for binary
    // 1010 that is stream 1, then stream 3.
    for (u32 rest = pipeline.streams; rest; rest &= rest - 1) {
        u32 index = u32(std::countr_zero(rest));
        const VertexStream& stream = state.streams[index];
        u32 extent = pipeline.extents[index];
        // With an alignment that is a power of two, the OR shows a misplaced bit of the offset or
        // the stride in one test. A stride of 0 is allowed and gives each vertex the same data.
        if (!stream.buffer || (stream.offset | stream.stride) % pipeline.alignments[index] ||
            (stream.stride && stream.stride < extent))
            return fail(Failure::invalid, "vertex stream " + std::to_string(index) + " does not fit the pipeline");
        // The end of the first vertex. With 100 bytes, offset 0, extent 12 and stride 16, the
        // limit is (100 - 12) / 16 + 1 = 6: the sixth vertex ends at byte 92, and a seventh would
        // need 108. If not even the first fits, the limit is 0 and stays there.
        u64 end = u64(stream.offset) + extent;
        if (end > stream.buffer->size)
            limit = 0;
        else if (stream.stride)
            limit = std::min(limit, u32((stream.buffer->size - end) / stream.stride + 1));
        // Streams that the pipeline does not read keep their bit until a pipeline reads them.
        if (state.dirty_streams & 1u << index && end <= stream.buffer->size) {
            VkDeviceSize offset = stream.offset, stride = stream.stride;
            vkCmdBindVertexBuffers2(commands.main, index, 1, &stream.buffer->handle, &offset, nullptr, &stride);
            stream.buffer->used = commands.serial;
            state.dirty_streams &= ~(1u << index);
        }
    }
    state.vertex_limit = limit;
    return true;
}

bool is_target(const DrawState& state, const BoundTexture& bound) {
    for (const Target* target : {&state.colour, &state.depth}) {
        // A view from level 2 with 3 levels covers 2 to 4, so a target at level 4 gives 2 < 3 and
        // matches, while one at level 5 does not.
        if (target->texture == bound.texture && target->level.level - bound.first_level < bound.levels)
            return true;
    }
    return false;
}

void textures_flush(Commands& commands) {
    DrawState& state = commands.state;
    const Pipeline& pipeline = *state.pipeline;
    VkWriteDescriptorSet writes[texture_slots + sampler_slots];
    VkDescriptorImageInfo images[texture_slots + sampler_slots];
    u32 count = 0;
    auto write = [&](u32 binding, VkDescriptorType type, const VkDescriptorImageInfo& image) {
        // The write keeps a pointer to this entry, so the images stay in an array that lives until
        // the push below.
        images[count] = image;
        writes[count] = {
            VK_STRUCTURE_TYPE_WRITE_DESCRIPTOR_SET, nullptr, {}, binding, 0, 1, type, &images[count], {}, {}};
        count++;
    };
    for (u32 rest = pipeline.textures & state.dirty_textures; rest; rest &= rest - 1) {
        u32 slot = u32(std::countr_zero(rest));
        BoundTexture bound = state.textures[slot];
        // Black stands in for a texture that is missing, of the wrong kind, multisampled or being
        // drawn to, which would need two layouts at once. Only the local copy is replaced: the
        // slot keeps its texture, and set_targets marks it again so that it returns when it is no
        // longer a target.
        if (!bound.texture || bound.texture->options.kind != pipeline.kinds[slot] ||
            bound.texture->options.samples > 1 || is_target(state, bound)) {
            Texture* black = commands.device->black[u32(pipeline.kinds[slot])].get();
            bound = {black, black->view, 0, 1};
        }
        bound.texture->used = commands.serial;
        write(slot, VK_DESCRIPTOR_TYPE_SAMPLED_IMAGE, {{}, bound.view, bound.texture->home});
    }
    for (u32 rest = pipeline.samplers & state.dirty_samplers; rest; rest &= rest - 1) {
        u32 slot = u32(std::countr_zero(rest));
        if (!state.samplers[slot])
            state.samplers[slot] = sampler_find(*commands.device, state.sampler_options[slot]);
        write(texture_slots + slot, VK_DESCRIPTOR_TYPE_SAMPLER, {state.samplers[slot], {}, {}});
    }
    // Only slots that this pipeline reads have been pushed, so only their bits go. Bindings pushed
    // earlier stay valid, which is why the changed ones are enough.
    state.dirty_textures &= ~pipeline.textures;
    state.dirty_samplers &= ~pipeline.samplers;
    if (count) {
        commands.device->vkCmdPushDescriptorSetKHR(commands.main, VK_PIPELINE_BIND_POINT_GRAPHICS,
                                                   commands.device->layout, 0, count, writes);
    }
}

void depth_flush(VkCommandBuffer commands, const DepthStencil& state) {
    vkCmdSetDepthTestEnable(commands, state.depth_test);
    vkCmdSetDepthWriteEnable(commands, state.depth_write);
    // The cast needs our comparisons to have the same numbers as Vulkan's; the stencil operations
    // rely on the same.
    vkCmdSetDepthCompareOp(commands, VkCompareOp(state.depth_compare));
}

void stencil_flush(VkCommandBuffer commands, const DepthStencil& state) {
    constexpr VkStencilFaceFlags both = VK_STENCIL_FACE_FRONT_AND_BACK;
    vkCmdSetStencilTestEnable(commands, state.stencil_test);
    auto face_flush = [&](VkStencilFaceFlags faces, const StencilFace& face) {
        vkCmdSetStencilOp(commands, faces, VkStencilOp(face.fail), VkStencilOp(face.pass), VkStencilOp(face.depth_fail),
                          VkCompareOp(face.compare));
    };
    face_flush(VK_STENCIL_FACE_FRONT_BIT, state.front);
    face_flush(VK_STENCIL_FACE_BACK_BIT, state.back);
    vkCmdSetStencilCompareMask(commands, both, state.stencil_read_mask);
    vkCmdSetStencilWriteMask(commands, both, state.stencil_write_mask);
    vkCmdSetStencilReference(commands, both, state.stencil_reference);
}

void raster_flush(VkCommandBuffer commands, const Raster& raster) {
    // In the order of the cull setting: none, front, back.
    constexpr VkCullModeFlags culls[] = {VK_CULL_MODE_NONE, VK_CULL_MODE_FRONT_BIT, VK_CULL_MODE_BACK_BIT};
    vkCmdSetCullMode(commands, culls[u32(raster.cull)]);
    vkCmdSetFrontFace(commands, raster.front_clockwise ? VK_FRONT_FACE_CLOCKWISE : VK_FRONT_FACE_COUNTER_CLOCKWISE);
    vkCmdSetDepthBias(commands, raster.depth_bias, 0, raster.depth_bias_slope);
}

/// A viewport of negative height turns Vulkan's y axis up.
void viewport_flush(VkCommandBuffer commands, const Viewport& from) {
    // The origin moves to the other edge to make up for the negative height: y = 0 with a height
    // of 480 becomes y = 480 with -480.
    VkViewport viewport{from.x,
                        from.y + from.height,
                        from.width,
                        -from.height,
                        std::clamp(from.near_depth, 0.0f, 1.0f),
                        std::clamp(from.far_depth, 0.0f, 1.0f)};
    vkCmdSetViewport(commands, 0, 1, &viewport);
}

void scissor_flush(VkCommandBuffer commands, const Rect& from) {
    // Vulkan wants no negative offset and a sum that fits 32 bits. x = -10 with a width of 50
    // gives 0 to 40; x = -100 with the same width gives an empty scissor, which is allowed here.
    s64 left = std::max(0, from.x), top = std::max(0, from.y);
    s64 right = std::clamp<s64>(s64(from.x) + from.width, left, INT32_MAX);
    s64 bottom = std::clamp<s64>(s64(from.y) + from.height, top, INT32_MAX);
    VkRect2D scissor{{s32(left), s32(top)}, {u32(right - left), u32(bottom - top)}};
    vkCmdSetScissor(commands, 0, 1, &scissor);
}

/// Passes on all that changed. False when the draw cannot be done with what is set.
bool state_flush(Commands& commands) {
    DrawState& state = commands.state;
    // What pipeline_fits looks at. The check runs only after one of these changed, and before the
    // pass is opened, so a draw refused here records nothing.
    constexpr u32 fitting = dirty_pass | dirty_pipeline | dirty_primitive | dirty_viewport;
    if (state.dirty & fitting && !pipeline_fits(state))
        return false;
    if (!state.in_pass)
        pass_begin(commands);
    if (state.dirty & dirty_streams && !streams_flush(commands))
        return false;
    if (!commands.chunk && !chunk_next(commands))
        return false;

    // Read only now, because pass_begin may have opened a new recording with another buffer.
    VkCommandBuffer main = commands.main;
    if (state.dirty & dirty_pipeline)
        vkCmdBindPipeline(main, VK_PIPELINE_BIND_POINT_GRAPHICS, state.pipeline->handle);
    if (state.dirty & dirty_textures)
        textures_flush(commands);
    if (state.dirty & dirty_constants) {
        // A dynamic descriptor set needs all its offsets each time it is bound, even if only one
        // slot changed. Textures are set 0 and constants are set 1.
        u32 offsets[2 * constant_slots];
        for (u32 i = 0; i < std::size(offsets); i++)
            offsets[i] = state.constants[i].offset;
        vkCmdBindDescriptorSets(main, VK_PIPELINE_BIND_POINT_GRAPHICS, commands.device->layout, 1, 1,
                                &commands.chunk->constants, std::size(offsets), offsets);
    }
    if (state.dirty & dirty_viewport)
        viewport_flush(main, state.viewport);
    if (state.dirty & dirty_scissor)
        scissor_flush(main, state.scissor);
    if (state.dirty & dirty_primitive)
        vkCmdSetPrimitiveTopology(main, topologies[u32(state.primitive)]);
    if (state.dirty & dirty_raster)
        raster_flush(main, state.raster);
    if (state.dirty & dirty_depth)
        depth_flush(main, state.depth_stencil);
    if (state.dirty & dirty_stencil)
        stencil_flush(main, state.depth_stencil);
    if (state.dirty & dirty_blend_constant)
        vkCmdSetBlendConstants(main, state.blend_constant.data());
    // A change of indices is left to draw_indexed.
    state.dirty &= dirty_indices;
    return true;
}

/// Starts a new chunk: one that the card has done with, or a new one.
bool chunk_next(Commands& commands) {
    Device& device = *commands.device;
    Chunk* next = nullptr;
    // Chunks retire in the order of their fences, so if the first is not done, no other needs a
    // look.
    if (!commands.retired.empty() && fence_done(device, commands.retired.front()->fence)) {
        next = commands.retired.front();
        commands.retired.pop_front();
    } else {
        auto chunk = std::make_unique<Chunk>();
        chunk->buffer = buffer_create(device, chunk_bytes + constant_bytes, MemoryUse::upload);
        // A failure here leaves the current chunk and its constants as they were.
        if (!chunk->buffer)
            return false;
        VkDescriptorPoolSize sizes{VK_DESCRIPTOR_TYPE_UNIFORM_BUFFER_DYNAMIC, 2 * constant_slots};
        VkDescriptorPoolCreateInfo pool{VK_STRUCTURE_TYPE_DESCRIPTOR_POOL_CREATE_INFO};
        pool.maxSets = 1;
        pool.poolSizeCount = 1;
        pool.pPoolSizes = &sizes;
        if (!check(vkCreateDescriptorPool(device.handle, &pool, nullptr, &chunk->pool), "making constants"))
            return false;
        VkDescriptorSetAllocateInfo allocate{VK_STRUCTURE_TYPE_DESCRIPTOR_SET_ALLOCATE_INFO};
        allocate.descriptorPool = chunk->pool;
        allocate.descriptorSetCount = 1;
        allocate.pSetLayouts = &device.constant_layout;
        vkAllocateDescriptorSets(device.handle, &allocate, &chunk->constants);
        VkDescriptorBufferInfo buffer{chunk->buffer->handle, 0, constant_bytes};
        VkDescriptorBufferInfo buffers[2 * constant_slots];
        // The descriptors are all alike and start at byte 0; the dynamic offsets tell the slots
        // apart. So the set is written once and never changed while the card may be using it.
        std::ranges::fill(buffers, buffer);
        VkWriteDescriptorSet write{VK_STRUCTURE_TYPE_WRITE_DESCRIPTOR_SET};
        write.dstSet = chunk->constants;
        write.descriptorCount = std::size(buffers);
        write.descriptorType = VK_DESCRIPTOR_TYPE_UNIFORM_BUFFER_DYNAMIC;
        write.pBufferInfo = buffers;
        vkUpdateDescriptorSets(device.handle, 1, &write, 0, nullptr);
        next = chunk.get();
        commands.chunks.push_back(std::move(chunk));
    }

    // Constants that stay set move along, because one descriptor set serves all slots.
    u8* data = next->buffer->memory.data;
    std::memset(data, 0, constant_bytes);  // what slots without constants read
    u32 used = constant_bytes;
    for (BoundConstants& constants : commands.state.constants) {
        if (!constants.size)
            continue;
        // A slot with a size was filled from the current chunk, so that chunk exists. It is still
        // intact, as it cannot be reused before it is spent and its fence is done.
        std::memcpy(data + used, commands.chunk->buffer->memory.data + constants.offset, constants.size);
        constants.offset = used;
        u32 alignment = commands.device->constants_alignment;
        used = (used + constants.size + alignment - 1) / alignment * alignment;
    }
    // The old chunk is still read by draws of this recording. submit gives it its fence and
    // retires it.
    if (commands.chunk)
        commands.spent.push_back(commands.chunk);
    commands.chunk = next;
    commands.chunk_used = used;
    // The new chunk brings another descriptor set, so it has to be bound even if no constant
    // changed.
    commands.state.dirty |= dirty_constants;
    return true;
}

}  // namespace

// ---- Counting pixels ----

Owned<PixelCounter> pixel_counter_create(Device& device) {
    Owned<PixelCounter> counter(new PixelCounter{&device, {}});
    VkQueryPoolCreateInfo create{VK_STRUCTURE_TYPE_QUERY_POOL_CREATE_INFO};
    create.queryType = VK_QUERY_TYPE_OCCLUSION;
    create.queryCount = 1;
    // On failure the counter is released with a null pool, which Vulkan accepts when destroying.
    if (!check(vkCreateQueryPool(device.handle, &create, nullptr, &counter->pool), "making a pixel counter"))
        return nullptr;
    return counter;
}

void Release::operator()(PixelCounter* counter) const {
    // The card may still be counting into the pool, so both the pool and the object go later.
    release_later(*counter->device, [counter] {
        vkDestroyQueryPool(counter->device->handle, counter->pool, nullptr);
        delete counter;
    });
}

// A counter serves one count at a time and has to live until the submit, which still writes its
// fence.
bool pixel_count_begin(Commands& commands, PixelCounter& counter) {
    if (commands.counter)
        return fail(Failure::invalid, "pixels are being counted already");
    recording_begin(commands);
    // Resetting is not allowed inside a pass, and a query begun outside can span several of them.
    pass_end(commands);
    vkCmdResetQueryPool(commands.main, counter.pool, 0, 1);
    vkCmdBeginQuery(commands.main, counter.pool, 0,
                    commands.device->features.occlusionQueryPrecise ? VK_QUERY_CONTROL_PRECISE_BIT : 0);
    // Until the submit gives the real fence, an older result must not pass for the new one.
    counter.fence = fence_unknown;
    commands.counter = &counter;
    return true;
}

void pixel_count_end(Commands& commands) {
    if (!commands.counter)
        return;
    // A query that began outside a pass has to end outside one.
    pass_end(commands);
    vkCmdEndQuery(commands.main, commands.counter->pool, 0);
    commands.counters.push_back(commands.counter);
    commands.counter = nullptr;
}

std::optional<u64> pixel_count(PixelCounter& counter) {
    u64 count = 0;
    // Never waits: it gives nothing for a counter that was not used yet or whose work is not done.
    // Without the precise feature, a number other than 0 only says that some pixels passed.
    if (counter.fence == 0 || !fence_done(*counter.device, counter.fence) ||
        vkGetQueryPoolResults(counter.device->handle, counter.pool, 0, 1, sizeof count, &count, sizeof count,
                              VK_QUERY_RESULT_64_BIT) != VK_SUCCESS)
        return std::nullopt;
    return count;
}

}  // namespace graphics
