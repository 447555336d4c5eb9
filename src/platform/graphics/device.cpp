// Opens the card, counts its finished work and deletes what it no longer needs.
#include <dlfcn.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "platform/graphics/vulkan.h"
#include "platform/switches.h"

namespace graphics {

// Defines one pointer for each function in the list, under the function's own name, so calls look
// like ordinary Vulkan calls. library_open fills them, and none may be called before that.
#define X(name) PFN_##name name;
VULKAN_FUNCTIONS(X)
#undef X

namespace {

constexpr const char* validation_layer = "VK_LAYER_KHRONOS_validation";

// A card with its properties, read once and then used for ranking, messages and limits.
struct Card {
    VkPhysicalDevice handle;
    VkPhysicalDeviceProperties properties;
};

bool library_open();
bool instance_create(Device& device);
std::vector<Card> cards_by_preference(VkInstance instance);
bool card_open(Device& device, const Card& card);
void limits_read(Device& device, const Card& card);
bool layouts_create(Device& device);
bool black_textures_create(Device& device);

}  // namespace

// Tries the cards in order of preference and keeps the first that opens. A null result leaves the
// reason in last_error.
Owned<Device> device_create(const DeviceOptions& options) {
    // Owned from the start, so that each early return goes through Release, which copes with a
    // device that is only partly set up.
    Owned<Device> device(new Device);
    device->options = options;
    // The switch can turn validation on but not off.
    device->options.validate |= platform::is_switched_on("RECOMP_VALIDATE");
    if (!library_open() || !instance_create(*device)) {
        return nullptr;
    }

    std::string reasons;
    for (const Card& card : cards_by_preference(device->instance)) {
        if (card_open(*device, card)) {
            std::fprintf(stderr, "[KDLX] graphics card: %s\n", card.properties.deviceName);
            // Must come after card_open, whose call to limits_read replaces all the limits.
            device->limits.is_processor = card.properties.deviceType == VK_PHYSICAL_DEVICE_TYPE_CPU;
            // Once a card is open, a failure here ends the search. The next card is not tried, as
            // the device already holds this one's handles.
            if (!layouts_create(*device) || !black_textures_create(*device)) {
                return nullptr;
            }
            return device;
        }
        // Taken now, because the next card's failure replaces the error. The pieces line up behind
        // the final message, as in "; Some card: its driver lacks Vulkan 1.3".
        reasons += std::string("; ") + card.properties.deviceName + ": " + last_error().text;
        std::fprintf(stderr, "[KDLX] warning: graphics card %s cannot be used: %s\n", card.properties.deviceName,
                     last_error().text.c_str());
    }
    fail(Failure::unsupported, "no graphics card with Vulkan 1.3 works" + reasons);
    return nullptr;
}

const Limits& limits(const Device& device) {
    return device.limits;
}

// Takes down what device_create built, roughly in reverse. Objects go before the memory blocks,
// everything of the card before the card, and the card before the instance.
void Release::operator()(Device* device) const {
    // Null if no card was opened. Then there is at most an instance with its messenger to remove.
    if (device->handle) {
        // Nothing may be destroyed while the card still uses it. After this wait the garbage below
        // needs no look at its fences.
        vkDeviceWaitIdle(device->handle);
        // These go before the garbage is run, so that anything they hand to release_later is still
        // destroyed below.
        for (auto& texture : device->black) {
            texture.reset();
        }
        for (Garbage& garbage : device->garbage) {
            garbage.destroy();
        }
        for (auto& [key, sampler] : device->samplers) {
            vkDestroySampler(device->handle, sampler, nullptr);
        }
        for (auto& block : device->blocks) {
            vkFreeMemory(device->handle, block->memory, nullptr);
        }
        // Vulkan ignores null handles in these calls, which matters if layouts_create stopped half
        // way.
        vkDestroyPipelineCache(device->handle, device->pipelines, nullptr);
        vkDestroyPipelineLayout(device->handle, device->layout, nullptr);
        vkDestroyDescriptorSetLayout(device->handle, device->texture_layout, nullptr);
        vkDestroyDescriptorSetLayout(device->handle, device->constant_layout, nullptr);
        vkDestroySemaphore(device->handle, device->timeline, nullptr);
        vkDestroyDevice(device->handle, nullptr);
    }
    if (device->messenger) {
        // The function belongs to an extension, so its address is asked of the instance. The
        // messenger exists only with validation.
        auto destroy = PFN_vkDestroyDebugUtilsMessengerEXT(
            vkGetInstanceProcAddr(device->instance, "vkDestroyDebugUtilsMessengerEXT"));
        destroy(device->instance, device->messenger, nullptr);
    }
    if (device->instance) {
        vkDestroyInstance(device->instance, nullptr);
    }
    delete device;
}

// ---- Errors ----

static thread_local Error latest_error;

// Each thread has its own error. It stays until the next failure on that thread, as success does
// not clear it, and the reference then shows the newer one.
const Error& last_error() {
    return latest_error;
}

// Returns false so that a function can record its failure and leave in one statement.
bool fail(Failure failure, std::string text) {
    latest_error = {failure, std::move(text)};
    return false;
}

// Negative results are errors. Positive ones, such as VK_INCOMPLETE, count as success here, so a
// caller that cares about them must look for itself.
bool check(VkResult result, const char* doing) {
    if (result >= 0) {
        return true;
    }
    Failure failure = Failure::unsupported;
    if (result == VK_ERROR_OUT_OF_DEVICE_MEMORY || result == VK_ERROR_OUT_OF_HOST_MEMORY) {
        failure = Failure::out_of_memory;
    }
    if (result == VK_ERROR_DEVICE_LOST) {
        failure = Failure::lost;
    }
    // A lost device while "opening the card" reads "opening the card failed with Vulkan error -4".
    return fail(failure, std::string(doing) + " failed with Vulkan error " + std::to_string(result));
}

// For calls that may find the card lost. The flag is swapped in one step, so the warning appears
// once even if several threads notice together, and it is not taken back here.
bool queue_check(Device& device, VkResult result, const char* doing) {
    if (result == VK_ERROR_DEVICE_LOST && !device.lost.exchange(true)) {
        std::fprintf(stderr, "[KDLX] warning: the graphics card stopped working\n");
    }
    return check(result, doing);
}

// ---- Fences and deletion ----

static Fence fences_done(Device& device) {
    // A lost card may not count any further. Treating all submitted work as done lets garbage go
    // instead of being kept until the end.
    if (device.lost) {
        return device.submitted;
    }
    Fence done = 0;
    // The timeline's value is the last fence that the card has reached.
    queue_check(device, vkGetSemaphoreCounterValue(device.handle, device.timeline, &done), "asking for a fence");
    // Looks again, as the question itself may have found the card lost.
    return device.lost ? Fence(device.submitted) : done;
}

// Fences count upwards, so one comparison covers all earlier work too.
bool fence_done(Device& device, Fence fence) {
    return fence <= fences_done(device);
}

// Blocks without a time limit until the card reaches the fence. On a lost card it fails, although
// fence_done then reports submitted fences as done.
bool fence_wait(Device& device, Fence fence) {
    if (device.lost) {
        return fail(Failure::lost, "the graphics card stopped working");
    }
    // Such a fence might not be reached, and the wait has no end. With 7 submitted, 9 is refused,
    // while 5 returns once the timeline stands at 5 or more.
    if (fence > device.submitted) {
        return fail(Failure::invalid, "a fence that was never submitted");
    }
    VkSemaphoreWaitInfo wait{VK_STRUCTURE_TYPE_SEMAPHORE_WAIT_INFO};
    wait.semaphoreCount = 1;
    wait.pSemaphores = &device.timeline;
    wait.pValues = &fence;
    return queue_check(device, vkWaitSemaphores(device.handle, &wait, UINT64_MAX), "waiting for the card");
}

// Waits for what has been submitted up to now, not for commands still being recorded. The result
// is dropped, though a loss found here still sets the device's flag.
void device_finish(Device& device) {
    fence_wait(device, device.submitted);
}

// Puts the deletion in a queue, which garbage_collect or Release runs later. The fence is still
// unknown, as a recording that uses the object may not have been submitted yet. The clock's new
// value notes when the object was let go.
void release_later(Device& device, std::function<void()> destroy) {
    std::lock_guard guard(device.lock);
    device.garbage.push_back({++device.clock, fence_unknown, std::move(destroy)});
}

// Works in two steps. An entry first gets a fence, once no open recording is old enough to use the
// object. It is destroyed when the card has passed that fence, which may be in a later call.
void garbage_collect(Device& device) {
    // Read before taking the lock. A value that has grown old in the meantime merely keeps some
    // garbage for longer.
    Fence done = fences_done(device);
    std::vector<Garbage> ready;
    {
        std::lock_guard guard(device.lock);
        // Without open recordings this exceeds every release time, so all entries qualify. With
        // recordings from 5 and 9 the oldest is 5: an entry released at 4 gets its fence, and one
        // released at 7 waits.
        u64 oldest = device.clock + 1;
        for (u64 recording : device.recordings) {
            oldest = std::min(oldest, recording);
        }
        for (Garbage& garbage : device.garbage) {
            if (garbage.fence == fence_unknown && garbage.released < oldest) {
                // Every recording that could use the object has ended, so the latest submission is
                // the last that has to finish.
                garbage.fence = device.submitted;
            }
        }
        // Keeps entries whose fence is still ahead, in their old order. Those without a fence stay
        // as well, which needs fence_unknown to be greater than any fence that is done.
        auto kept = std::stable_partition(device.garbage.begin(), device.garbage.end(),
                                          [&](const Garbage& garbage) { return garbage.fence > done; });
        ready.assign(std::move_iterator(kept), std::move_iterator(device.garbage.end()));
        device.garbage.erase(kept, device.garbage.end());
    }
    // Runs after the lock is given back, so that a destroy function may itself call release_later,
    // which takes the same lock.
    for (Garbage& garbage : ready) {
        garbage.destroy();
    }
}

// ---- Opening ----

namespace {

// The work is done once per process and its outcome remembered, a failure included.
bool library_open() {
    static const bool opened = [] {
        // The library is not closed again after success, as the function pointers lead into it.
        void* library = dlopen("libvulkan.so.1", RTLD_NOW);
        if (!library) {
            return false;
        }
#define X(name) name = PFN_##name(dlsym(library, #name));
        VULKAN_FUNCTIONS(X)
#undef X
        bool complete = true;
// A single missing function makes the whole library unusable here, so later code need not test its
// pointers.
#define X(name) complete = complete && name;
        VULKAN_FUNCTIONS(X)
#undef X
        return complete;
    }();
    // Outside the remembered part, so that each failing call sets the error for its own thread.
    return opened || fail(Failure::unsupported, "Vulkan 1.3 is not installed (libvulkan.so.1)");
}

// Vulkan calls this for each warning or error of the validation layer. With on_report set, the
// message goes there and the program continues. Otherwise it is printed and the program ends.
VKAPI_ATTR VkBool32 VKAPI_CALL report(VkDebugUtilsMessageSeverityFlagBitsEXT, VkDebugUtilsMessageTypeFlagsEXT,
                                      const VkDebugUtilsMessengerCallbackDataEXT* data, void* device) {
    const auto& on_report = static_cast<Device*>(device)->options.on_report;
    if (on_report) {
        on_report(data->pMessage);
        // False lets the Vulkan call that caused the message go on as usual.
        return VK_FALSE;
    }
    std::fprintf(stderr, "[KDLX] wrong use of Vulkan: %s\n", data->pMessage);
    // Leaves without running destructors, which could call Vulkan again from inside the call being
    // reported.
    std::_Exit(EXIT_FAILURE);
}

bool has_extension(const std::vector<VkExtensionProperties>& extensions, const char* name) {
    return std::ranges::any_of(extensions,
                               [&](auto& extension) { return !std::strcmp(extension.extensionName, name); });
}

// Starts Vulkan with the window extensions that exist and, if asked for and installed, the
// validation layer. Missing validation gives a warning, not a failure.
bool instance_create(Device& device) {
    auto available = enumerate<VkExtensionProperties>(
        [](u32* count, auto* list) { vkEnumerateInstanceExtensionProperties(nullptr, count, list); });
    std::vector<const char*> extensions;
    // Asking for an extension that is not there would make vkCreateInstance fail. None of them is
    // demanded here, so a system without windows gets an instance too.
    for (const char* name : {"VK_KHR_surface", "VK_KHR_xlib_surface", "VK_KHR_xcb_surface", "VK_KHR_wayland_surface"}) {
        if (has_extension(available, name)) {
            extensions.push_back(name);
        }
    }

    auto layers = enumerate<VkLayerProperties>(vkEnumerateInstanceLayerProperties);
    auto layer = std::ranges::find_if(layers, [](auto& l) { return !std::strcmp(l.layerName, validation_layer); });
    // From here on, true also means that layer points to an entry and may be read.
    bool validate = device.options.validate && layer != layers.end();
    if (device.options.validate && !validate) {
        std::fprintf(stderr, "[KDLX] warning: the Vulkan validation layer is not installed\n");
    }

    VkValidationFeatureEnableEXT synchronisation = VK_VALIDATION_FEATURE_ENABLE_SYNCHRONIZATION_VALIDATION_EXT;
    VkValidationFeaturesEXT validation{VK_STRUCTURE_TYPE_VALIDATION_FEATURES_EXT};
    // This version does not see that a timeline was waited for, and complains about what comes after.
    const bool misses_waits = validate && layer->specVersion == VK_MAKE_API_VERSION(0, 1, 3, 275);
    // A count of 0 leaves out the check of synchronisation and keeps the layer's usual checks.
    validation.enabledValidationFeatureCount = misses_waits ? 0 : 1;
    validation.pEnabledValidationFeatures = &synchronisation;

    VkDebugUtilsMessengerCreateInfoEXT messenger{VK_STRUCTURE_TYPE_DEBUG_UTILS_MESSENGER_CREATE_INFO_EXT, &validation};
    messenger.messageSeverity =
        VK_DEBUG_UTILS_MESSAGE_SEVERITY_WARNING_BIT_EXT | VK_DEBUG_UTILS_MESSAGE_SEVERITY_ERROR_BIT_EXT;
    messenger.messageType = VK_DEBUG_UTILS_MESSAGE_TYPE_VALIDATION_BIT_EXT;
    messenger.pfnUserCallback = report;
    // The callback reads its options from the device, which must therefore outlive the instance.
    // Release deletes it last.
    messenger.pUserData = &device;

    VkApplicationInfo application{VK_STRUCTURE_TYPE_APPLICATION_INFO};
    application.apiVersion = VK_API_VERSION_1_3;
    VkInstanceCreateInfo create{VK_STRUCTURE_TYPE_INSTANCE_CREATE_INFO};
    create.pApplicationInfo = &application;
    if (validate) {
        extensions.push_back(VK_EXT_DEBUG_UTILS_EXTENSION_NAME);
        // A messenger in this chain also hears about the creation and destruction of the instance
        // itself, when the one made below does not exist. The validation features hang behind it
        // in the same chain.
        create.pNext = &messenger;
        create.enabledLayerCount = 1;
        create.ppEnabledLayerNames = &validation_layer;
    }
    create.enabledExtensionCount = u32(extensions.size());
    create.ppEnabledExtensionNames = extensions.data();
    VkResult result = vkCreateInstance(&create, nullptr, &device.instance);
    // Told apart from other errors because its usual cause, a missing driver, is something the
    // player can mend.
    if (result == VK_ERROR_INCOMPATIBLE_DRIVER) {
        return fail(Failure::unsupported, "no graphics driver with Vulkan is installed");
    }
    if (!check(result, "starting Vulkan")) {
        return false;
    }

    if (validate) {
        // The validation features belong to the creation of an instance and have no place in that
        // of a messenger.
        messenger.pNext = nullptr;
        auto create_messenger = PFN_vkCreateDebugUtilsMessengerEXT(
            vkGetInstanceProcAddr(device.instance, "vkCreateDebugUtilsMessengerEXT"));
        create_messenger(device.instance, &messenger, nullptr, &device.messenger);
    }
    return true;
}

// A variable that is set but empty counts as not set.
bool is_set(const char* variable) {
    const char* value = std::getenv(variable);
    return value && *value;
}

/// Whether the player has chosen a card for the driver, whose own layer then puts it first. Some systems lack that
/// layer, and their first one may be the processor.
bool cards_are_sorted() {
    auto layers = enumerate<VkLayerProperties>(vkEnumerateInstanceLayerProperties);
    return (is_set("DRI_PRIME") || is_set("MESA_VK_DEVICE_SELECT")) && std::ranges::any_of(layers, [](auto& layer) {
               return !std::strcmp(layer.layerName, "VK_LAYER_MESA_device_select");
           });
}

// Puts real graphics cards before processors that imitate one, unless the player has already
// chosen.
std::vector<Card> cards_by_preference(VkInstance instance) {
    auto handles =
        enumerate<VkPhysicalDevice>([&](u32* count, auto* list) { vkEnumeratePhysicalDevices(instance, count, list); });
    std::vector<Card> cards;
    for (VkPhysicalDevice handle : handles) {
        cards.push_back({handle, {}});
        vkGetPhysicalDeviceProperties(handle, &cards.back().properties);
    }
    // The order that Vulkan gave is then the player's choice, and sorting would undo it.
    if (cards_are_sorted()) {
        return cards;
    }
    // The lowest rank is tried first. Processors and unknown kinds share the last one.
    auto rank = [](const Card& card) {
        switch (card.properties.deviceType) {
            case VK_PHYSICAL_DEVICE_TYPE_DISCRETE_GPU:
                return 0;
            case VK_PHYSICAL_DEVICE_TYPE_INTEGRATED_GPU:
                return 1;
            case VK_PHYSICAL_DEVICE_TYPE_VIRTUAL_GPU:
                return 2;
            default:
                return 3;
        }
    };
    // Stable, so cards of one kind keep the order of the drivers. A list of processor, integrated
    // and discrete becomes discrete, integrated and processor.
    std::ranges::stable_sort(cards, {}, rank);
    return cards;
}

// Takes the first family that can draw. In Vulkan such a family can copy as well, so one queue
// does all the work.
bool queue_find(Device& device) {
    auto families = enumerate<VkQueueFamilyProperties>(
        [&](u32* count, auto* list) { vkGetPhysicalDeviceQueueFamilyProperties(device.card, count, list); });
    auto family = std::ranges::find_if(families, [](auto& f) { return f.queueFlags & VK_QUEUE_GRAPHICS_BIT; });
    // If none was found this is one past the last family, but the function then fails and the card
    // is given up.
    device.queue_family = u32(family - families.begin());
    return family != families.end() || fail(Failure::unsupported, "it cannot draw");
}

/// Those of a card's features that the program has a use for.
VkPhysicalDeviceFeatures used_features(const VkPhysicalDeviceFeatures& has) {
    VkPhysicalDeviceFeatures used{};
    // Every Vulkan card has this feature, so it is asked for without looking.
    used.robustBufferAccess = VK_TRUE;  // indices of the title are not checked by us
    // This and the following are copied from what the card has, as asking for a feature it lacks
    // would make vkCreateDevice fail.
    used.samplerAnisotropy = has.samplerAnisotropy;
    used.fillModeNonSolid = has.fillModeNonSolid;
    used.largePoints = has.largePoints;
    used.wideLines = has.wideLines;
    used.depthClamp = has.depthClamp;
    used.occlusionQueryPrecise = has.occlusionQueryPrecise;
    used.textureCompressionBC = has.textureCompressionBC;
    return used;
}

// Checks what the card must have, finds out what it may have, and opens it with both. Failures
// before vkCreateDevice leave no handle behind, so device_create can go on to the next card with
// the same device.
bool card_open(Device& device, const Card& card) {
    device.card = card.handle;
    if (card.properties.apiVersion < VK_API_VERSION_1_3) {
        return fail(Failure::unsupported, "its driver lacks Vulkan 1.3");
    }
    auto available = enumerate<VkExtensionProperties>(
        [&](u32* count, auto* list) { vkEnumerateDeviceExtensionProperties(card.handle, nullptr, count, list); });
    std::vector<const char*> extensions{VK_KHR_PUSH_DESCRIPTOR_EXTENSION_NAME};
    if (!has_extension(available, extensions[0])) {
        return fail(Failure::unsupported, "its driver lacks push descriptors");
    }
    // Not demanded: without it the card can still draw, but can_present stays false.
    device.can_present = has_extension(available, VK_KHR_SWAPCHAIN_EXTENSION_NAME);
    if (device.can_present) {
        extensions.push_back(VK_KHR_SWAPCHAIN_EXTENSION_NAME);
    }
    // Whether the card can show pictures matters only if there is a window to show them in.
    if (!queue_find(device) || (device.options.window && !card_shows(device, device.options.window))) {
        return false;
    }

    VkPhysicalDeviceCustomBorderColorFeaturesEXT borders{
        VK_STRUCTURE_TYPE_PHYSICAL_DEVICE_CUSTOM_BORDER_COLOR_FEATURES_EXT};
    // A structure may be in the chain only if its extension exists, so the names are looked up
    // before the features are asked for.
    const bool may_have_borders = has_extension(available, VK_EXT_CUSTOM_BORDER_COLOR_EXTENSION_NAME);
    VkPhysicalDeviceBorderColorSwizzleFeaturesEXT border_channels{
        VK_STRUCTURE_TYPE_PHYSICAL_DEVICE_BORDER_COLOR_SWIZZLE_FEATURES_EXT};
    const bool may_have_border_channels =
        may_have_borders && has_extension(available, VK_EXT_BORDER_COLOR_SWIZZLE_EXTENSION_NAME);
    borders.pNext = may_have_border_channels ? &border_channels : nullptr;
    VkPhysicalDeviceVulkan12Features has12{VK_STRUCTURE_TYPE_PHYSICAL_DEVICE_VULKAN_1_2_FEATURES,
                                           may_have_borders ? &borders : nullptr};
    VkPhysicalDeviceFeatures2 has{VK_STRUCTURE_TYPE_PHYSICAL_DEVICE_FEATURES_2, &has12};
    // One call fills all the structures in the chain. Those left out keep their zeros and so read
    // as features that are missing.
    vkGetPhysicalDeviceFeatures2(card.handle, &has);
    device.has_any_border = borders.customBorderColors;
    if (device.has_any_border) {
        extensions.push_back(VK_EXT_CUSTOM_BORDER_COLOR_EXTENSION_NAME);
    }
    if (device.has_any_border && may_have_border_channels) {
        extensions.push_back(VK_EXT_BORDER_COLOR_SWIZZLE_EXTENSION_NAME);
        // True if the card can reorder a border's channels but does not learn the order from the
        // image, so that it has to be told.
        device.borders_need_channels =
            border_channels.borderColorSwizzle && !border_channels.borderColorSwizzleFromImage;
    }

    // The border structures still hold the card's answers, so passing them on turns on just what
    // it has. Without custom colours they stay out, as their extensions do.
    VkPhysicalDeviceVulkan13Features wanted13{VK_STRUCTURE_TYPE_PHYSICAL_DEVICE_VULKAN_1_3_FEATURES,
                                              device.has_any_border ? &borders : nullptr};
    // Vulkan 1.3 demands these features of each card, as it does the timeline semaphores below, so
    // the version check above is enough. scalarBlockLayout is optional and therefore copied from
    // the answer.
    wanted13.dynamicRendering = VK_TRUE;
    wanted13.synchronization2 = VK_TRUE;
    wanted13.robustImageAccess = VK_TRUE;  // effects read beyond the edges of pictures
    VkPhysicalDeviceVulkan12Features wanted12{VK_STRUCTURE_TYPE_PHYSICAL_DEVICE_VULKAN_1_2_FEATURES, &wanted13};
    wanted12.timelineSemaphore = VK_TRUE;
    wanted12.scalarBlockLayout = has12.scalarBlockLayout;
    VkPhysicalDeviceFeatures2 wanted{VK_STRUCTURE_TYPE_PHYSICAL_DEVICE_FEATURES_2, &wanted12};
    // Kept in the device too, as limits_read looks there to see which features are on.
    wanted.features = device.features = used_features(has.features);

    f32 priority = 1;
    VkDeviceQueueCreateInfo queue{VK_STRUCTURE_TYPE_DEVICE_QUEUE_CREATE_INFO};
    queue.queueFamilyIndex = device.queue_family;
    queue.queueCount = 1;
    queue.pQueuePriorities = &priority;
    VkDeviceCreateInfo create{VK_STRUCTURE_TYPE_DEVICE_CREATE_INFO, &wanted};
    create.queueCreateInfoCount = 1;
    create.pQueueCreateInfos = &queue;
    create.enabledExtensionCount = u32(extensions.size());
    create.ppEnabledExtensionNames = extensions.data();
    if (!check(vkCreateDevice(card.handle, &create, nullptr, &device.handle), "opening the card")) {
        return false;
    }

    // A function of an extension, fetched from this very device and so kept in it rather than with
    // the common pointers.
    device.vkCmdPushDescriptorSetKHR =
        PFN_vkCmdPushDescriptorSetKHR(vkGetDeviceProcAddr(device.handle, "vkCmdPushDescriptorSetKHR"));
    vkGetDeviceQueue(device.handle, device.queue_family, 0, &device.queue);
    limits_read(device, card);
    return true;
}

void limits_read(Device& device, const Card& card) {
    vkGetPhysicalDeviceMemoryProperties(card.handle, &device.memory_types);
    VkFormatProperties depth24;
    vkGetPhysicalDeviceFormatProperties(card.handle, VK_FORMAT_D24_UNORM_S8_UINT, &depth24);
    // Vulkan leaves this format optional but promises that a card lacking it has the one with 32
    // bits of depth.
    if (!(depth24.optimalTilingFeatures & VK_FORMAT_FEATURE_DEPTH_STENCIL_ATTACHMENT_BIT)) {
        device.depth24_stencil8 = VK_FORMAT_D32_SFLOAT_S8_UINT;
    }
    const VkPhysicalDeviceLimits& limits = card.properties.limits;
    // The mask 15 keeps the bits for 1, 2, 4 and 8 samples, and a count must work for colour and
    // depth alike: 31 for colour and 7 for depth leave 7, so up to 4 samples. The smaller of the
    // two image sizes holds for flat and cube textures together.
    device.limits = {card.properties.deviceName,
                     std::min(limits.maxImageDimension2D, limits.maxImageDimensionCube),
                     limits.maxImageDimension3D,
                     limits.framebufferColorSampleCounts & limits.framebufferDepthSampleCounts & 15,
                     device.features.samplerAnisotropy ? u32(limits.maxSamplerAnisotropy) : 1,
                     device.depth24_stencil8 != VK_FORMAT_D24_UNORM_S8_UINT};
    device.constants_alignment = u32(limits.minUniformBufferOffsetAlignment);
    // Without the feature Vulkan allows no width but 1, so the card's range is not taken over.
    if (device.features.wideLines) {
        device.widest_line = limits.lineWidthRange[1];
    }
}

bool descriptor_layout_create(Device& device, std::span<const VkDescriptorSetLayoutBinding> bindings,
                              VkDescriptorSetLayoutCreateFlags flags, VkDescriptorSetLayout& layout) {
    VkDescriptorSetLayoutCreateInfo create{VK_STRUCTURE_TYPE_DESCRIPTOR_SET_LAYOUT_CREATE_INFO};
    create.flags = flags;
    create.bindingCount = u32(bindings.size());
    create.pBindings = bindings.data();
    return check(vkCreateDescriptorSetLayout(device.handle, &create, nullptr, &layout), "making a descriptor layout");
}

/// One layout for all pipelines, so that changing the pipeline leaves textures and constants as they are.
bool layouts_create(Device& device) {
    std::vector<VkDescriptorSetLayoutBinding> textures, constants;
    // Textures take the bindings from 0 and samplers follow. With 16 texture slots, sampler 0
    // would be binding 16. Shaders must use the same numbers.
    for (u32 i = 0; i < texture_slots; i++) {
        textures.push_back({i, VK_DESCRIPTOR_TYPE_SAMPLED_IMAGE, 1, VK_SHADER_STAGE_FRAGMENT_BIT, nullptr});
    }
    for (u32 i = 0; i < sampler_slots; i++) {
        textures.push_back({texture_slots + i, VK_DESCRIPTOR_TYPE_SAMPLER, 1, VK_SHADER_STAGE_FRAGMENT_BIT, nullptr});
    }
    // The first half serves the vertex stage and the second the fragment stage, so constant slot i
    // of the fragment stage is binding constant_slots + i.
    for (u32 i = 0; i < 2 * constant_slots; i++) {
        // Software cards copy whatever a stage might read.
        const VkShaderStageFlagBits stage =
            i < constant_slots ? VK_SHADER_STAGE_VERTEX_BIT : VK_SHADER_STAGE_FRAGMENT_BIT;
        constants.push_back({i, VK_DESCRIPTOR_TYPE_UNIFORM_BUFFER_DYNAMIC, 1, VkShaderStageFlags(stage), nullptr});
    }
    // Textures and samplers are pushed straight into the command list, without allocating a set.
    // Constants use an ordinary set, whose dynamic offsets can move with each bind.
    if (!descriptor_layout_create(device, textures, VK_DESCRIPTOR_SET_LAYOUT_CREATE_PUSH_DESCRIPTOR_BIT_KHR,
                                  device.texture_layout) ||
        !descriptor_layout_create(device, constants, 0, device.constant_layout)) {
        return false;
    }

    // The place in this array is the set's number in shaders: 0 for textures and samplers, 1 for
    // constants.
    VkDescriptorSetLayout sets[] = {device.texture_layout, device.constant_layout};
    VkPipelineLayoutCreateInfo layout{VK_STRUCTURE_TYPE_PIPELINE_LAYOUT_CREATE_INFO};
    layout.setLayoutCount = 2;
    layout.pSetLayouts = sets;
    VkPipelineCacheCreateInfo cache{VK_STRUCTURE_TYPE_PIPELINE_CACHE_CREATE_INFO};
    VkSemaphoreTypeCreateInfo timeline{VK_STRUCTURE_TYPE_SEMAPHORE_TYPE_CREATE_INFO};
    timeline.semaphoreType = VK_SEMAPHORE_TYPE_TIMELINE;
    VkSemaphoreCreateInfo semaphore{VK_STRUCTURE_TYPE_SEMAPHORE_CREATE_INFO, &timeline};
    // The timeline starts at 0, the value that fences_done reports until the first submission is
    // done. The chain stops at the first failure and leaves the rest to Release.
    return check(vkCreatePipelineLayout(device.handle, &layout, nullptr, &device.layout), "making a pipeline layout") &&
           check(vkCreatePipelineCache(device.handle, &cache, nullptr, &device.pipelines), "making a pipeline cache") &&
           check(vkCreateSemaphore(device.handle, &semaphore, nullptr, &device.timeline), "making a semaphore");
}

// Makes one texture of a single texel for each kind, stored under the kind's own number. It runs
// last in device_create, as texture_create needs an open device.
bool black_textures_create(Device& device) {
    for (TextureKind kind : {TextureKind::flat, TextureKind::cube, TextureKind::volume}) {
        TextureOptions options{.kind = kind, .format = Format::rgba8, .width = 1, .height = 1};
        device.black[u32(kind)] = texture_create(device, options);
        if (!device.black[u32(kind)]) {
            return false;
        }
    }
    return true;
}

}  // namespace

}  // namespace graphics
