// The inside of the graphics device: its records, and the Vulkan functions they are used with.
//
// Every image rests in one layout, its `home`, in which it can be sampled. Passes and copies take what they write out
// of it and put it back, so nobody has to remember what an image was last used for, on whatever thread.
#pragma once

#define VK_NO_PROTOTYPES
#include <vulkan/vulkan.h>

#include <atomic>
#include <deque>
#include <map>
#include <mutex>
#include <shared_mutex>
#include <unordered_map>

#include "platform/graphics/graphics.h"

namespace graphics {

// The library is opened by hand, so that the program can say that it is missing.
#define VULKAN_FUNCTIONS(X)                      \
    X(vkAcquireNextImageKHR)                     \
    X(vkAllocateCommandBuffers)                  \
    X(vkAllocateDescriptorSets)                  \
    X(vkAllocateMemory)                          \
    X(vkBeginCommandBuffer)                      \
    X(vkBindBufferMemory)                        \
    X(vkBindImageMemory)                         \
    X(vkCmdBeginQuery)                           \
    X(vkCmdBeginRendering)                       \
    X(vkCmdBindDescriptorSets)                   \
    X(vkCmdBindIndexBuffer)                      \
    X(vkCmdBindPipeline)                         \
    X(vkCmdBindVertexBuffers2)                   \
    X(vkCmdBlitImage)                            \
    X(vkCmdClearAttachments)                     \
    X(vkCmdClearColorImage)                      \
    X(vkCmdClearDepthStencilImage)               \
    X(vkCmdCopyBuffer)                           \
    X(vkCmdCopyBufferToImage)                    \
    X(vkCmdCopyImage)                            \
    X(vkCmdCopyImageToBuffer)                    \
    X(vkCmdDraw)                                 \
    X(vkCmdDrawIndexed)                          \
    X(vkCmdEndQuery)                             \
    X(vkCmdEndRendering)                         \
    X(vkCmdPipelineBarrier2)                     \
    X(vkCmdResetQueryPool)                       \
    X(vkCmdSetBlendConstants)                    \
    X(vkCmdSetCullMode)                          \
    X(vkCmdSetDepthBias)                         \
    X(vkCmdSetLineWidth)                         \
    X(vkCmdSetDepthCompareOp)                    \
    X(vkCmdSetDepthTestEnable)                   \
    X(vkCmdSetDepthWriteEnable)                  \
    X(vkCmdSetFrontFace)                         \
    X(vkCmdSetPrimitiveTopology)                 \
    X(vkCmdSetScissor)                           \
    X(vkCmdSetStencilCompareMask)                \
    X(vkCmdSetStencilOp)                         \
    X(vkCmdSetStencilReference)                  \
    X(vkCmdSetStencilTestEnable)                 \
    X(vkCmdSetStencilWriteMask)                  \
    X(vkCmdSetViewport)                          \
    X(vkCreateBuffer)                            \
    X(vkCreateCommandPool)                       \
    X(vkCreateDescriptorPool)                    \
    X(vkCreateDescriptorSetLayout)               \
    X(vkCreateDevice)                            \
    X(vkCreateGraphicsPipelines)                 \
    X(vkCreateImage)                             \
    X(vkCreateImageView)                         \
    X(vkCreateInstance)                          \
    X(vkCreatePipelineCache)                     \
    X(vkCreatePipelineLayout)                    \
    X(vkCreateQueryPool)                         \
    X(vkCreateSampler)                           \
    X(vkCreateSemaphore)                         \
    X(vkCreateShaderModule)                      \
    X(vkCreateSwapchainKHR)                      \
    X(vkDestroyBuffer)                           \
    X(vkDestroyCommandPool)                      \
    X(vkDestroyDescriptorPool)                   \
    X(vkDestroyDescriptorSetLayout)              \
    X(vkDestroyDevice)                           \
    X(vkDestroyImage)                            \
    X(vkDestroyImageView)                        \
    X(vkDestroyInstance)                         \
    X(vkDestroyPipeline)                         \
    X(vkDestroyPipelineCache)                    \
    X(vkDestroyPipelineLayout)                   \
    X(vkDestroyQueryPool)                        \
    X(vkDestroySampler)                          \
    X(vkDestroySemaphore)                        \
    X(vkDestroyShaderModule)                     \
    X(vkDestroySurfaceKHR)                       \
    X(vkDestroySwapchainKHR)                     \
    X(vkDeviceWaitIdle)                          \
    X(vkEndCommandBuffer)                        \
    X(vkEnumerateDeviceExtensionProperties)      \
    X(vkEnumerateInstanceExtensionProperties)    \
    X(vkEnumerateInstanceLayerProperties)        \
    X(vkEnumeratePhysicalDevices)                \
    X(vkFreeMemory)                              \
    X(vkGetBufferMemoryRequirements)             \
    X(vkGetDeviceProcAddr)                       \
    X(vkGetDeviceQueue)                          \
    X(vkGetImageMemoryRequirements)              \
    X(vkGetInstanceProcAddr)                     \
    X(vkGetPhysicalDeviceFeatures2)              \
    X(vkGetPhysicalDeviceFormatProperties)       \
    X(vkGetPhysicalDeviceImageFormatProperties)  \
    X(vkGetPhysicalDeviceMemoryProperties)       \
    X(vkGetPhysicalDeviceProperties)             \
    X(vkGetPhysicalDeviceQueueFamilyProperties)  \
    X(vkGetPhysicalDeviceSurfaceCapabilitiesKHR) \
    X(vkGetPhysicalDeviceSurfaceFormatsKHR)      \
    X(vkGetPhysicalDeviceSurfacePresentModesKHR) \
    X(vkGetPhysicalDeviceSurfaceSupportKHR)      \
    X(vkGetPipelineCacheData)                    \
    X(vkGetQueryPoolResults)                     \
    X(vkGetSemaphoreCounterValue)                \
    X(vkGetSwapchainImagesKHR)                   \
    X(vkMapMemory)                               \
    X(vkMergePipelineCaches)                     \
    X(vkQueuePresentKHR)                         \
    X(vkQueueSubmit2)                            \
    X(vkResetCommandPool)                        \
    X(vkUpdateDescriptorSets)                    \
    X(vkWaitSemaphores)

#define X(name) extern PFN_##name name;
VULKAN_FUNCTIONS(X)
#undef X

/// Calls one of Vulkan's functions that fill a list: first for its length, then for the list.
template <class Item, class Function>
std::vector<Item> enumerate(Function function) {
    u32 count = 0;
    function(&count, static_cast<Item*>(nullptr));
    std::vector<Item> items(count);
    function(&count, items.data());
    items.resize(count);
    return items;
}

/// The next multiple of a power of two.
constexpr u32 align_up(u32 value, u32 alignment) {
    return (value + alignment - 1) & ~(alignment - 1);
}

// ---- Errors ----

/// Remembers the error for last_error and returns false.
bool fail(Failure failure, std::string text);
/// True on success; otherwise remembers what went wrong.
bool check(VkResult result, const char* doing);

// ---- Memory of the card ----

struct MemoryBlock {
    VkDeviceMemory memory;
    VkDeviceSize size;
    u32 type;
    bool images;                                 // images and buffers must not lie side by side on some cards
    u8* data;                                    // null when the processor cannot reach it
    std::map<VkDeviceSize, VkDeviceSize> holes;  // offset to size
};

struct Allocation {
    MemoryBlock* block = nullptr;
    VkDeviceSize offset = 0, size = 0;
    u8* data = nullptr;
};

enum class MemoryUse : u8 { card, upload, readback };

bool memory_allocate(Device& device, const VkMemoryRequirements& needs, MemoryUse use, bool image, Allocation& result);
void memory_free(Device& device, Allocation& allocation);

/// A buffer of any use; the processor reaches its memory unless it is the card's.
Owned<Buffer> buffer_create(Device& device, u32 size, MemoryUse use);

// ---- Formats ----

struct FormatInfo {
    VkFormat format;
    u8 bytes;
    VkImageAspectFlags aspects;
    Channels channels;  // how the format's own order gives ours
};
const FormatInfo& format_info(Format format);
/// The format as this card has it.
VkFormat card_format(const Device& device, Format format);
constexpr u32 compressed_block = 4;  // texels, both ways

// ---- Objects ----

struct Shader {
    Device* device;
    Stage stage;
    VkShaderModule module;
    u32 inputs = 0, outputs = 0;     // a bit for each Semantic
    u32 textures = 0, samplers = 0;  // a bit for each slot
    std::array<TextureKind, texture_slots> kinds{};
};

struct Pipeline {
    Device* device;
    VkPipeline handle;
    Shape shape;
    Format colour, depth;
    u32 samples;
    u32 textures, samplers;
    std::array<TextureKind, texture_slots> kinds;
    u32 streams;                                // a bit for each that it reads
    std::array<u16, vertex_streams> extents;    // bytes read of each vertex, from its start
    std::array<u8, vertex_streams> alignments;  // of offset and stride
};

struct Buffer {
    Device* device;
    VkBuffer handle;
    u32 size;
    Allocation memory;
    u64 used = 0;  // the recording whose draws or copies use it
};

struct Texture {
    Device* device;
    TextureOptions options;
    VkImage image;
    Allocation memory;
    VkImageLayout home;
    VkImageAspectFlags aspects;
    VkImageView view = {};                       // all of it, to be sampled
    std::unordered_map<u64, VkImageView> views;  // parts of it, and other channel orders
    u64 used = 0;                                // the recording whose draws or copies use it
    bool undefined = false;                      // holds nothing yet that must be kept; only images of a window
};

struct PixelCounter {
    Device* device;
    VkQueryPool pool;
    Fence fence = 0;
};

struct Extent {
    u32 width, height, depth;
};
Extent level_extent(const Texture& texture, u32 level);
/// Replaces sizes of 0. False when the box does not lie in the level.
bool box_resolve(const Texture& texture, const Level& level, Box& box);
/// What shaders and copies see: depth without stencil.
VkImageAspectFlags readable_aspect(const Texture& texture);
VkImageView texture_view(Texture& texture, const TextureView& view);
VkImageView target_view(Texture& texture, const Level& level);
VkSampler sampler_find(Device& device, const Sampler& sampler);

// ---- The device ----

struct Garbage {
    u64 released;  // device clock
    Fence fence;   // once no recording can use it any more
    std::function<void()> destroy;
};
constexpr Fence fence_unknown = ~Fence(0);

/// An image that still needs its first layout.
struct FreshImage {
    VkImage image;
    VkImageAspectFlags aspects;
    VkImageLayout home;
    bool clear;
};

struct Device {
    DeviceOptions options;
    Limits limits;
    VkInstance instance = {};
    VkDebugUtilsMessengerEXT messenger = {};
    VkPhysicalDevice card = {};
    VkPhysicalDeviceMemoryProperties memory_types = {};
    VkPhysicalDeviceFeatures features = {};
    VkFormat depth24_stencil8 = VK_FORMAT_D24_UNORM_S8_UINT;
    u32 constants_alignment = 0;  // bytes
    f32 widest_line = 1;          // pixels
    bool can_present = false;
    bool borders_need_channels = false;  // the sampler has to know those of its textures
    bool has_any_border = false;
    VkDevice handle = {};
    PFN_vkCmdPushDescriptorSetKHR vkCmdPushDescriptorSetKHR = {};
    VkDescriptorSetLayout texture_layout = {}, constant_layout = {};
    VkPipelineLayout layout = {};
    VkPipelineCache pipelines = {};
    std::shared_mutex pipelines_lock;  // alone while data is added
    std::atomic<u32> pipelines_compiled = 0;
    std::array<Owned<Texture>, 3> black;  // of each kind, for slots without a texture

    std::mutex queue_lock;
    u32 queue_family = 0;
    VkQueue queue = {};
    VkSemaphore timeline = {};  // reaches a fence's number when its work is done
    std::atomic<Fence> submitted = 0;
    std::atomic<bool> lost = false;

    std::mutex memory_lock;
    std::vector<std::unique_ptr<MemoryBlock>> blocks;

    std::mutex lock;  // for all below
    u64 clock = 0;    // counts recordings begun and objects released
    std::vector<u64> recordings;
    std::vector<Garbage> garbage;
    std::vector<FreshImage> fresh;
    std::map<std::pair<u64, u64>, VkSampler> samplers;  // by settings and border
};

/// Destroys something of the card once no work uses it.
void release_later(Device& device, std::function<void()> destroy);
void garbage_collect(Device& device);
/// Whether the card can draw into a window.
bool card_shows(Device& device, SDL_Window* window);
/// Remembers a lost device.
bool queue_check(Device& device, VkResult result, const char* doing);

// ---- Recording ----

/// The command buffers of one submit.
struct Recording {
    VkCommandPool pool;
    VkCommandBuffer setup;    // first layouts of new images
    VkCommandBuffer uploads;  // updates of what the draws have not used yet, so that they need not interrupt a pass
    VkCommandBuffer main;
    bool uploading;
    Fence fence;
};

/// A piece of the memory that `scratch` gives out.
struct Chunk {
    Owned<Buffer> buffer;
    VkDescriptorPool pool;
    VkDescriptorSet constants;
    Fence fence;
};

struct VertexStream {
    Buffer* buffer;
    u32 offset, stride;
    bool operator==(const VertexStream&) const = default;
};

struct BoundTexture {
    Texture* texture;
    VkImageView view;
    u8 first_level, levels;
};

struct BoundConstants {
    u32 offset, size;
};

enum Dirty : u32 {
    dirty_pipeline = 1,
    dirty_viewport = 2,
    dirty_scissor = 4,
    dirty_primitive = 8,
    dirty_raster = 16,
    dirty_depth_test = 32,
    dirty_depth_write = 64,
    dirty_depth_compare = 128,
    dirty_stencil = 256,
    dirty_blend_constant = 512,
    dirty_constants = 1024,
    dirty_streams = 2048,
    dirty_indices = 4096,
    dirty_textures = 8192,
    dirty_pass = 16384,
    dirty_all = 32767,
};

/// What has been set since the last submit. `dirty` marks what the command buffer does not know yet.
struct DrawState {
    u32 dirty;  // a sum of Dirty
    u32 dirty_textures, dirty_samplers, dirty_streams;

    Target colour, depth;
    u32 width, height, samples;
    bool in_pass;
    Clear clear;  // for the start of the pass

    const Pipeline* pipeline;
    Viewport viewport;
    Rect scissor;
    Primitive primitive;
    Raster raster;
    DepthStencil depth_stencil;
    std::array<f32, 4> blend_constant;
    std::array<BoundTexture, texture_slots> textures;
    std::array<Sampler, sampler_slots> sampler_options;
    std::array<VkSampler, sampler_slots> samplers;
    std::array<BoundConstants, 2 * constant_slots> constants;
    std::array<VertexStream, vertex_streams> streams;
    u32 vertex_limit;  // vertices that the streams hold
    Buffer* indices;
    u32 index_offset, index_limit;
    IndexSize index_size;
};

struct Commands {
    Device* device;
    VkCommandBuffer main = {};
    u64 serial = 0;  // of this recording, 0 while nothing is recorded
    DrawState state;
    Chunk* chunk = nullptr;
    u32 chunk_used = 0;
    PixelCounter* counter = nullptr;

    std::deque<Recording> recordings;  // oldest first; the last one is current while serial is not 0
    std::vector<std::unique_ptr<Chunk>> chunks;
    std::vector<Chunk*> spent;  // full, and read by this recording
    std::deque<Chunk*> retired;
    std::vector<PixelCounter*> counters;  // ended in this recording
};

void recording_begin(Commands& commands);
void state_reset(Commands& commands);
void pass_begin(Commands& commands);
/// Ends the pass, so that copies can follow.
void pass_end(Commands& commands);
/// Where a copy from memory into something belongs that this recording last used as `used` says.
VkCommandBuffer upload_commands(Commands& commands, u64 used);
Fence submit(Commands& commands, VkSemaphore wait, VkSemaphore signal);

struct ImageUse {
    VkImageLayout layout;
    VkPipelineStageFlags2 stages;
    VkAccessFlags2 access;
};
ImageUse home_use(const Texture& texture);
VkImageMemoryBarrier2 image_barrier(VkImage image, const VkImageSubresourceRange& range, const ImageUse& from,
                                    const ImageUse& to);
void image_barriers(VkCommandBuffer commands, std::span<const VkImageMemoryBarrier2> barriers);

}  // namespace graphics
