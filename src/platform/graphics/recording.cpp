// Collects work for the card and hands it over, with the memory that the work reads.
#include <algorithm>
#include <cstring>

#include "platform/graphics/vulkan.h"

namespace graphics {

namespace {

constexpr u32 chunk_bytes = 8 << 20;
constexpr size_t idle_chunks = 8;       // kept for the next frames
constexpr size_t most_recordings = 16;  // that the card may be behind

Recording recording_create(Device& device);
void command_buffer_begin(VkCommandBuffer buffer);
bool setup_record(Device& device, VkCommandBuffer commands);
Fence queue_submit(Device& device, const Recording& recording, VkSemaphore wait, VkSemaphore signal);
bool chunk_next(Commands& commands);
void chunks_trim(Commands& commands);

}  // namespace

Owned<Commands> commands_create(Device& device) {
    Owned<Commands> commands(new Commands{&device});
    state_reset(*commands);
    return commands;
}

// Whatever is still being recorded goes to the card first; then the wait ensures that no pool is
// destroyed while the card reads from it.
void Release::operator()(Commands* commands) const {
    submit(*commands);
    Device& device = *commands->device;
    device_finish(device);
    for (auto& chunk : commands->chunks) {
        vkDestroyDescriptorPool(device.handle, chunk->pool, nullptr);
    }
    for (Recording& recording : commands->recordings) {
        vkDestroyCommandPool(device.handle, recording.pool, nullptr);
    }
    delete commands;
}

// Opens a recording unless one is open already, which a serial other than 0 marks. Recordings
// stand in the order of their submits, so the front one is the first that the card finishes. It is
// reused when it is done; otherwise a new one is made. With 16 of them, this waits for the card
// first.
void recording_begin(Commands& commands) {
    if (commands.serial) {
        return;
    }
    Device& device = *commands.device;
    auto& recordings = commands.recordings;
    if (recordings.size() >= most_recordings) {
        fence_wait(device, recordings.front().fence);
    }
    if (!recordings.empty() && fence_done(device, recordings.front().fence)) {
        recordings.push_back(recordings.front());
        recordings.pop_front();
        // Empties all three command buffers at once. The pool is made without the flag that lets
        // each be reset by itself, so beginning them again relies on this.
        vkResetCommandPool(device.handle, recordings.back().pool, 0);
    } else {
        recordings.push_back(recording_create(device));
    }
    recordings.back().uploading = false;
    commands.main = recordings.back().main;
    command_buffer_begin(commands.main);

    // One clock numbers the recordings of the whole device, so a serial names one recording only,
    // and upload_commands() can tell by it whether something was used in this one. It stays listed
    // as open until submit() has handed the work over.
    std::lock_guard guard(device.lock);
    commands.serial = ++device.clock;
    device.recordings.push_back(commands.serial);
}

// Picks where a copy goes; used is compared with the serial of the open recording. Uploads run
// ahead of everything in main, which lets the pass go on undisturbed. If this recording has used
// the target already, the copy must not overtake that use: it goes into main, and the pass ends,
// since copies are not allowed inside one.
VkCommandBuffer upload_commands(Commands& commands, u64 used) {
    recording_begin(commands);
    if (used == commands.serial) {
        pass_end(commands);
        return commands.main;
    }
    Recording& recording = commands.recordings.back();
    if (!recording.uploading) {
        command_buffer_begin(recording.uploads);
    }
    recording.uploading = true;
    return recording.uploads;
}

Fence submit(Commands& commands) {
    return submit(commands, {}, {});
}

// Ends the open recording and hands it over; wait and signal may be null. With nothing recorded it
// returns the fence of the last submit and touches neither semaphore. Afterwards the serial is 0
// and the state reset, so that the next call that records starts afresh.
Fence submit(Commands& commands, VkSemaphore wait, VkSemaphore signal) {
    Device& device = *commands.device;
    if (!commands.serial) {
        return device.submitted;
    }
    pixel_count_end(commands);
    pass_end(commands);
    Recording& recording = commands.recordings.back();
    vkEndCommandBuffer(recording.main);
    if (recording.uploading) {
        vkEndCommandBuffer(recording.uploads);
    }

    const Fence fence = recording.fence = queue_submit(device, recording, wait, signal);
    // Only now is a fence known for the chunks that filled up during this recording; once it is
    // reached, they can be used again. The current chunk is not among them and goes on filling.
    for (Chunk* chunk : commands.spent) {
        chunk->fence = fence;
        commands.retired.push_back(chunk);
    }
    commands.spent.clear();
    chunks_trim(commands);
    for (PixelCounter* counter : commands.counters) {
        counter->fence = fence;
    }
    commands.counters.clear();
    {
        std::lock_guard guard(device.lock);
        std::erase(device.recordings, commands.serial);
    }
    commands.serial = 0;
    state_reset(commands);
    garbage_collect(device);
    return fence;
}

// ---- Memory for one submit ----

Slice scratch(Commands& commands, u32 size, u32 alignment) {
    recording_begin(commands);
    u32 offset = align_up(commands.chunk_used, alignment);
    // The last constant_bytes of the buffer stay free: a constants descriptor covers that many
    // bytes from its offset, even for shorter data, and must not reach past the end. The sum is
    // made in 64 bits so that a huge size cannot wrap.
    if (!commands.chunk || offset + u64(size) > commands.chunk->buffer->size - constant_bytes) {
        // More than 4 MiB gets a buffer of its own, which leaves the current chunk and its mark as
        // they are. The slice has no buffer when that fails.
        if (size > chunk_bytes / 2) {
            Owned<Buffer> own = buffer_create(*commands.device, size, MemoryUse::upload);
            Slice slice{own.get(), 0, own ? own->memory.data : nullptr};
            return slice;  // let go at once, deleted after the submit
        }
        if (!chunk_next(commands)) {
            return {};
        }
        offset = align_up(commands.chunk_used, alignment);
    }
    commands.chunk_used = offset + size;
    Buffer& buffer = *commands.chunk->buffer;
    return {&buffer, offset, buffer.memory.data + offset};
}

// Copies the data into scratch memory and notes the place for the slot. Pixel slots stand behind
// the others, so pixel slot 2 has the index constant_slots + 2. Each call takes new memory, so
// that draws recorded earlier keep the values they had.
bool set_constants(Commands& commands, Stage stage, u32 slot, std::span<const std::byte> data) {
    if (slot >= constant_slots || data.size() > constant_bytes) {
        return fail(Failure::invalid, "constants do not fit their slot");
    }
    // Comes before the slot is written, because scratch() may start a new chunk and move the
    // constants that are still bound.
    Slice slice = scratch(commands, u32(data.size()), commands.device->constants_alignment);
    if (!slice.buffer) {
        return false;
    }
    std::memcpy(slice.data, data.data(), data.size());
    u32 index = stage == Stage::pixel ? constant_slots + slot : slot;
    commands.state.constants[index] = {slice.offset, u32(data.size())};
    commands.state.dirty |= dirty_constants;
    return true;
}

namespace {

Recording recording_create(Device& device) {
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

/// Hands the recording to the card, and returns the fence behind it.
Fence queue_submit(Device& device, const Recording& recording, VkSemaphore wait, VkSemaphore signal) {
    // Held from the choice of the fence to the submit, since the timeline may only rise and the
    // numbers must reach the queue in order. It also keeps other threads' work from overtaking the
    // setup of new images, which setup_record() takes over for the whole device.
    std::lock_guard guard(device.queue_lock);
    VkCommandBufferSubmitInfo buffers[3];
    u32 count = 0;
    auto add = [&](VkCommandBuffer buffer) {
        buffers[count++] = {VK_STRUCTURE_TYPE_COMMAND_BUFFER_SUBMIT_INFO, nullptr, buffer, 0};
    };
    // Setup, then uploads, then main: images need their layout before anything is copied into
    // them, and the copies must come before the draws that read them.
    if (setup_record(device, recording.setup)) {
        add(recording.setup);
    }
    if (recording.uploading) {
        add(recording.uploads);
    }
    add(recording.main);

    const Fence fence = device.submitted + 1;
    // The window's image is needed only when colours are written, so earlier stages need not wait
    // for it.
    VkSemaphoreSubmitInfo waits{VK_STRUCTURE_TYPE_SEMAPHORE_SUBMIT_INFO, nullptr, wait, 0,
                                VK_PIPELINE_STAGE_2_COLOR_ATTACHMENT_OUTPUT_BIT};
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
    // Work that never starts never reaches its fence: whoever waits must learn of it.
    if (!queue_check(device, vkQueueSubmit2(device.queue, 1, &info, {}), "submitting work to the card")) {
        device.lost = true;
    }
    device.submitted = fence;
    return fence;
}

void command_buffer_begin(VkCommandBuffer buffer) {
    VkCommandBufferBeginInfo begin{VK_STRUCTURE_TYPE_COMMAND_BUFFER_BEGIN_INFO};
    begin.flags = VK_COMMAND_BUFFER_USAGE_ONE_TIME_SUBMIT_BIT;
    vkBeginCommandBuffer(buffer, &begin);
}

/// Brings new images into their first layout and clears them.
bool setup_record(Device& device, VkCommandBuffer commands) {
    std::vector<FreshImage> images;
    {
        std::lock_guard guard(device.lock);
        images.swap(device.fresh);
    }
    if (images.empty()) {
        return false;
    }
    command_buffer_begin(commands);
    const ImageUse nothing{VK_IMAGE_LAYOUT_UNDEFINED, VK_PIPELINE_STAGE_2_NONE, 0};
    const ImageUse cleared{VK_IMAGE_LAYOUT_TRANSFER_DST_OPTIMAL, VK_PIPELINE_STAGE_2_CLEAR_BIT,
                           VK_ACCESS_2_TRANSFER_WRITE_BIT};
    auto whole = [](const FreshImage& image) {
        return VkImageSubresourceRange{image.aspects, 0, VK_REMAINING_MIP_LEVELS, 0, VK_REMAINING_ARRAY_LAYERS};
    };
    std::vector<VkImageMemoryBarrier2> before, after;
    for (const FreshImage& image : images) {
        ImageUse home{image.home, VK_PIPELINE_STAGE_2_ALL_COMMANDS_BIT,
                      VK_ACCESS_2_MEMORY_READ_BIT | VK_ACCESS_2_MEMORY_WRITE_BIT};
        // Images to be cleared go by way of the transfer layout, the others straight home; the
        // second list brings the cleared ones home afterwards.
        before.push_back(image_barrier(image.image, whole(image), nothing, image.clear ? cleared : home));
        if (image.clear) {
            after.push_back(image_barrier(image.image, whole(image), cleared, home));
        }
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

/// A chunk with a descriptor set through which all constants in it are read.
std::unique_ptr<Chunk> chunk_create(Device& device) {
    auto chunk = std::make_unique<Chunk>();
    chunk->buffer = buffer_create(device, chunk_bytes + constant_bytes, MemoryUse::upload);
    if (!chunk->buffer) {
        return nullptr;
    }
    VkDescriptorPoolSize sizes{VK_DESCRIPTOR_TYPE_UNIFORM_BUFFER_DYNAMIC, 2 * constant_slots};
    VkDescriptorPoolCreateInfo pool{VK_STRUCTURE_TYPE_DESCRIPTOR_POOL_CREATE_INFO};
    pool.maxSets = 1;
    pool.poolSizeCount = 1;
    pool.pPoolSizes = &sizes;
    if (!check(vkCreateDescriptorPool(device.handle, &pool, nullptr, &chunk->pool), "making constants")) {
        return nullptr;
    }
    VkDescriptorSetAllocateInfo allocate{VK_STRUCTURE_TYPE_DESCRIPTOR_SET_ALLOCATE_INFO};
    allocate.descriptorPool = chunk->pool;
    allocate.descriptorSetCount = 1;
    allocate.pSetLayouts = &device.constant_layout;
    vkAllocateDescriptorSets(device.handle, &allocate, &chunk->constants);
    // All slots point to the same first constant_bytes of the buffer, and dynamic offsets shift
    // each to its own data when drawing. So the set is written once for the life of the chunk, and
    // not while the card reads it.
    const VkDescriptorBufferInfo buffer{chunk->buffer->handle, 0, constant_bytes};
    VkWriteDescriptorSet writes[2 * constant_slots];
    for (u32 i = 0; i < std::size(writes); i++) {
        writes[i] = {VK_STRUCTURE_TYPE_WRITE_DESCRIPTOR_SET,    nullptr, chunk->constants, i, 0, 1,
                     VK_DESCRIPTOR_TYPE_UNIFORM_BUFFER_DYNAMIC, nullptr, &buffer,          {}};
    }
    vkUpdateDescriptorSets(device.handle, std::size(writes), writes, 0, nullptr);
    return chunk;
}

/// Starts a new chunk: one that the card has done with, or a new one.
bool chunk_next(Commands& commands) {
    Device& device = *commands.device;
    Chunk* next = nullptr;
    // Retired chunks stand in the order of their fences, so if the front one is still in use, so
    // are the rest.
    if (!commands.retired.empty() && fence_done(device, commands.retired.front()->fence)) {
        next = commands.retired.front();
        commands.retired.pop_front();
    } else {
        auto chunk = chunk_create(device);
        if (!chunk) {
            return false;
        }
        next = chunk.get();
        commands.chunks.push_back(std::move(chunk));
    }

    // Constants that stay set move along, because one descriptor set serves all slots.
    u8* data = next->buffer->memory.data;
    std::memset(data, 0, constant_bytes);  // what slots without constants read
    u32 used = constant_bytes;
    for (BoundConstants& constants : commands.state.constants) {
        if (!constants.size) {
            continue;
        }
        std::memcpy(data + used, commands.chunk->buffer->memory.data + constants.offset, constants.size);
        constants.offset = used;
        used = align_up(used + constants.size, commands.device->constants_alignment);
    }
    // Not retired yet: draws in the open recording may still read it, and its fence is known only
    // at the submit.
    if (commands.chunk) {
        commands.spent.push_back(commands.chunk);
    }
    commands.chunk = next;
    commands.chunk_used = used;
    commands.state.dirty |= dirty_constants;
    return true;
}

/// Lets go of what only a heavy load needed.
void chunks_trim(Commands& commands) {
    Device& device = *commands.device;
    // Of 11 retired chunks, the oldest three go if the card is done with them; one that is still
    // in use ends the loop.
    while (commands.retired.size() > idle_chunks && fence_done(device, commands.retired.front()->fence)) {
        Chunk* chunk = commands.retired.front();
        commands.retired.pop_front();
        vkDestroyDescriptorPool(device.handle, chunk->pool, nullptr);
        // The list owns the chunk, so this deletes it and must come last.
        std::erase_if(commands.chunks, [&](auto& other) { return other.get() == chunk; });
    }
}

}  // namespace

}  // namespace graphics
