// Shows pictures in windows.
#include <SDL.h>
#include <SDL_vulkan.h>

#include <algorithm>
#include <chrono>
#include <cstring>
#include <utility>

#include "platform/graphics/vulkan.h"

namespace graphics {

namespace {

using Clock = std::chrono::steady_clock;

// Each frame has its own semaphore and fence, and present() waits for that fence, so the processor
// gets at most this many pictures ahead.
constexpr u32 frames_in_flight = 3;

// One triangle covers the whole viewport: the places (0,0), (2,0) and (0,2) become the positions
// (-1,1), (3,1) and (-1,-3). The gamma table is read as four bytes to a number and four numbers to
// a row: green at 0.5 is byte 256 + 128 = 384, which lies in row 24, first number, lowest byte.
constexpr char picture_shader[] = R"(
struct Corner {
    float4 position : SV_Position;
    float2 place : TEXCOORD0;
};

Corner corner(uint index : SV_VertexID) {
    Corner corner;
    corner.place = float2(index << 1 & 2, index & 2);
    corner.position = float4(corner.place * float2(2, -2) + float2(-1, 1), 0, 1);
    return corner;
}

Texture2D picture : register(t0);
SamplerState smooth : register(s0);
cbuffer Gamma : register(b0) {
    uint4 table[48];  // a byte for each value: red, green, blue
};

float corrected(uint channel, float value) {
    uint index = channel * 256 + uint(saturate(value) * 255 + 0.5);
    return (table[index / 16][index / 4 % 4] >> index % 4 * 8 & 255) / 255.0;
}

float4 pixel(Corner corner) : SV_Target {
    float3 colour = picture.Sample(smooth, corner.place).rgb;
    return float4(corrected(0, colour.r), corrected(1, colour.g), corrected(2, colour.b), 1);
}
)";

// Laid out like the table in the shader: 3 times 256 bytes are 768, its 48 rows of 16. Neither
// side can change without the other.
struct GammaRamp {
    u8 table[3][256];
};
// Maps each value to itself, so that the shader needs no separate way without gamma.
constexpr GammaRamp no_gamma = [] {
    GammaRamp ramp{};
    for (auto& channel : ramp.table) {
        for (u32 i = 0; i < std::size(channel); i++) {
            channel[i] = u8(i);
        }
    }
    return ramp;
}();

}  // namespace

// A window and what it takes to show pictures in it. The swapchain starts as outdated, so it is
// made with the first picture and not in screen_create(). The frames take turns and guard what the
// processor reuses, while images and drawn belong to the swapchain, share their indices and go
// with it.
struct Screen {
    Device* device;
    SDL_Window* window;
    decltype(&shader_compile) compile;
    VkSurfaceKHR surface = {};
    VkSwapchainKHR swapchain = {};
    ScreenSize size = {};  // of the window when the swapchain was made
    bool wait_for_display = true;
    bool outdated = true;
    bool complained = false;
    bool seems_covered = false;
    Clock::time_point last_image;
    Clock::duration wait{};  // of the last picture for the display
    std::vector<Owned<Texture>> images;
    // Not one for each frame, because no fence tells when the display is done waiting for it.
    // Getting the same image again is what shows that its semaphore is free.
    std::vector<VkSemaphore> drawn;  // for each image
    struct Frame {
        VkSemaphore acquired;
        Fence fence;
    };
    std::array<Frame, frames_in_flight> frames = {};
    u32 frame = 0;
    Format format = Format::none;  // of the pipeline
    Owned<Pipeline> pipeline;
};

namespace {

bool processor_cannot_show(const Device& device, SDL_Window* window);
bool surface_create(Device& device, SDL_Window* window, VkSurfaceKHR& surface);
bool swapchain_create(Screen& screen);
void swapchain_destroy(Screen& screen);
bool swapchain_fits(const Screen& screen);
void complain(Screen& screen);
Texture* image_acquire(Screen& screen, u32& index);
bool picture_draw(Commands& commands, Screen& screen, Texture& image, Texture& picture, const PresentOptions& options);

}  // namespace

// Makes the surface and the semaphores, but no swapchain yet. An early return has Release clear up
// the half-made screen, whose missing handles are still null and do no harm there.
Owned<Screen> screen_create(Device& device, SDL_Window* window, decltype(&shader_compile) compile) {
    if (!device.can_present) {
        fail(Failure::unsupported, "the graphics card cannot show pictures in windows");
        return nullptr;
    }
    if (processor_cannot_show(device, window)) {
        fail(Failure::unsupported, "without a graphics card's driver, pictures show only on a desktop of 24 bits");
        return nullptr;
    }
    Owned<Screen> screen(new Screen{&device, window, compile});
    if (!surface_create(device, window, screen->surface)) {
        return nullptr;
    }
    VkSemaphoreCreateInfo create{VK_STRUCTURE_TYPE_SEMAPHORE_CREATE_INFO};
    for (Screen::Frame& frame : screen->frames) {
        if (!check(vkCreateSemaphore(device.handle, &create, nullptr, &frame.acquired), "making a semaphore")) {
            return nullptr;
        }
    }
    return screen;
}

// Tries it with a surface and takes that down again. surface_create() can fail after it has made
// the surface, hence the test of the handle and not of the result.
bool card_shows(Device& device, SDL_Window* window) {
    VkSurfaceKHR surface = {};
    const bool possible = surface_create(device, window, surface);
    if (surface) {
        vkDestroySurfaceKHR(device.instance, surface, nullptr);
    }
    return possible;
}

// The order matters: the swapchain must go before its surface, and destroying it waits until the
// card is idle, so that nothing uses the semaphores any more.
void Release::operator()(Screen* screen) const {
    Device& device = *screen->device;
    swapchain_destroy(*screen);
    for (Screen::Frame& frame : screen->frames) {
        vkDestroySemaphore(device.handle, frame.acquired, nullptr);
    }
    if (screen->surface) {
        vkDestroySurfaceKHR(device.instance, screen->surface, nullptr);
    }
    delete screen;
}

// In pixels, which differ from SDL's window units on dense displays. A minimized window counts as
// 0 by 0, and present() then asks for no image.
ScreenSize screen_size(Screen& screen) {
    int width = 0, height = 0;
    if (!(SDL_GetWindowFlags(screen.window) & SDL_WINDOW_MINIMIZED)) {
        SDL_Vulkan_GetDrawableSize(screen.window, &width, &height);
    }
    return {u32(width), u32(height)};
}

// Waits for this frame's last use, gets an image, draws into it, submits between the two
// semaphores and hands the image to the display. What the program recorded before goes along in
// the same submit, which happens even when nothing can be shown, and whose fence is returned.
Fence present(Commands& commands, Screen& screen, Texture& picture, const PresentOptions& options) {
    Device& device = *screen.device;
    pixel_count_end(commands);
    ScreenSize size = screen_size(screen);
    if (size.width != screen.size.width || size.height != screen.size.height ||
        options.wait_for_display != screen.wait_for_display) {
        screen.outdated = true;
    }
    screen.wait_for_display = options.wait_for_display;

    Screen::Frame& frame = screen.frames[screen.frame % frames_in_flight];
    // The acquired semaphore may be used again only after the submit that waited for it is
    // through.
    fence_wait(device, frame.fence);
    u32 index = 0;
    const Clock::time_point begin = Clock::now();
    Texture* image = size.width && size.height ? image_acquire(screen, index) : nullptr;
    screen.wait = Clock::now() - begin;
    if (!image) {  // the card must not fall behind meanwhile, or the window stands still when it shows again
        screen.frame++;
        return frame.fence = submit(commands);
    }

    // An image once acquired is given back by showing it, so a failed drawing complains but does
    // not return.
    if (!picture_draw(commands, screen, *image, picture, options)) {
        complain(screen);
    }
    if (options.draw_over) {
        options.draw_over(*image);
    }
    // Drawing waits until the display has let go of the image; showing waits until the drawing is
    // done.
    frame.fence = submit(commands, frame.acquired, screen.drawn[index]);
    screen.frame++;
    if (device.lost) {
        return frame.fence;  // nobody will say that the picture is drawn, and showing it waits for that
    }

    VkPresentInfoKHR info{VK_STRUCTURE_TYPE_PRESENT_INFO_KHR};
    info.waitSemaphoreCount = 1;
    info.pWaitSemaphores = &screen.drawn[index];
    info.swapchainCount = 1;
    info.pSwapchains = &screen.swapchain;
    info.pImageIndices = &index;
    std::lock_guard guard(device.queue_lock);
    const Clock::time_point handing_over = Clock::now();
    VkResult result = vkQueuePresentKHR(device.queue, &info);
    if (!device.limits.is_processor) {  // which waits for its own drawing here, others for the display
        screen.wait += Clock::now() - handing_over;
    }
    const TextureOptions& shown = image->options;  // not every driver tells that the window has got its new size late
    const bool may_not_fit = result == VK_SUBOPTIMAL_KHR || shown.width != size.width || shown.height != size.height;
    // A size that looks wrong is not enough to renew the swapchain: the surface is asked what it
    // wants now. If it still names the size of the images, a new swapchain would be no better.
    screen.outdated = !queue_check(device, result, "showing a picture") || (may_not_fit && !swapchain_fits(screen));
    return frame.fence;
}

std::chrono::nanoseconds display_wait(const Screen& screen) {
    return screen.wait;
}

namespace {

/// The driver that draws on the processor sends X11 all pictures as if they had 24 bits, and hears of no error.
bool processor_cannot_show(const Device& device, SDL_Window* window) {
    // SDL counts only the bits in use: XRGB8888 has 24 of them, though it fills 32, and passes;
    // ARGB8888 has 32 and does not.
    const char* const driver = SDL_GetCurrentVideoDriver();
    return device.limits.is_processor && driver && !std::strcmp(driver, "x11") &&
           SDL_BITSPERPIXEL(SDL_GetWindowPixelFormat(window)) != 24;
}

// On failure the surface may exist all the same, when the card cannot draw into it; the caller has
// to destroy it.
bool surface_create(Device& device, SDL_Window* window, VkSurfaceKHR& surface) {
    if (!SDL_Vulkan_CreateSurface(window, device.instance, &surface)) {
        return fail(Failure::unsupported, std::string("the window cannot show pictures: ") + SDL_GetError());
    }
    VkBool32 possible = VK_FALSE;
    vkGetPhysicalDeviceSurfaceSupportKHR(device.card, device.queue_family, surface, &possible);
    return possible || fail(Failure::unsupported, "the graphics card cannot draw into this window");
}

/// The format that the window takes, as one of ours.
VkSurfaceFormatKHR surface_format(const Screen& screen, Format& format) {
    auto formats = enumerate<VkSurfaceFormatKHR>([&](u32* count, auto* list) {
        vkGetPhysicalDeviceSurfaceFormatsKHR(screen.device->card, screen.surface, count, list);
    });
    // In order of preference: the first of ours that the window takes wins, wherever it stands in
    // the window's own list.
    for (Format ours : {Format::bgra8, Format::rgba8, Format::bgr10a2, Format::rgb10a2, Format::rgb565}) {
        for (const VkSurfaceFormatKHR& theirs : formats) {
            if (theirs.format == format_info(ours).format && theirs.colorSpace == VK_COLOR_SPACE_SRGB_NONLINEAR_KHR) {
                format = ours;
                return theirs;
            }
        }
    }
    format = Format::none;
    return {};
}

VkPresentModeKHR present_mode(const Screen& screen) {
    auto modes = enumerate<VkPresentModeKHR>([&](u32* count, auto* list) {
        vkGetPhysicalDeviceSurfacePresentModesKHR(screen.device->card, screen.surface, count, list);
    });
    auto possible = [&](VkPresentModeKHR mode) { return std::ranges::find(modes, mode) != modes.end(); };
    // Wayland shows whole pictures in any mode, but who waits for the display waits for ever while the window is
    // hidden.
    const char* driver = SDL_GetCurrentVideoDriver();
    bool wayland = driver && !std::strcmp(driver, "wayland");
    if ((wayland || !screen.wait_for_display) && possible(VK_PRESENT_MODE_MAILBOX_KHR)) {
        return VK_PRESENT_MODE_MAILBOX_KHR;
    }
    if (!screen.wait_for_display && possible(VK_PRESENT_MODE_IMMEDIATE_KHR)) {
        return VK_PRESENT_MODE_IMMEDIATE_KHR;
    }
    // The one mode that Vulkan promises for each surface, so it needs no test.
    return VK_PRESENT_MODE_FIFO_KHR;
}

/// Asks what the window can show; when its surface was lost, makes another one first.
bool window_ask(Screen& screen, VkSurfaceCapabilitiesKHR& window) {
    Device& device = *screen.device;
    VkResult result = vkGetPhysicalDeviceSurfaceCapabilitiesKHR(device.card, screen.surface, &window);
    if (result == VK_ERROR_SURFACE_LOST_KHR) {
        vkDestroySurfaceKHR(device.instance, screen.surface, nullptr);
        screen.surface = {};
        if (!surface_create(device, screen.window, screen.surface)) {
            return false;
        }
        result = vkGetPhysicalDeviceSurfaceCapabilitiesKHR(device.card, screen.surface, &window);
    }
    return check(result, "asking for the window's size");
}

/// False when the window shows nothing at the moment, too.
bool swapchain_create(Screen& screen) {
    Device& device = *screen.device;
    // Comes first, because window_ask() may destroy the surface, which must not have a swapchain
    // any more by then.
    swapchain_destroy(screen);
    VkSurfaceCapabilitiesKHR window;
    if (!window_ask(screen, window)) {
        return false;
    }

    screen.size = screen_size(screen);
    VkExtent2D extent = window.currentExtent;
    if (extent.width == ~0u) {  // the window takes the size of what it shows
        extent.width = std::clamp(screen.size.width, window.minImageExtent.width, window.maxImageExtent.width);
        extent.height = std::clamp(screen.size.height, window.minImageExtent.height, window.maxImageExtent.height);
    }
    Format format;
    VkSurfaceFormatKHR surface = surface_format(screen, format);
    // Failure::none keeps complain() silent, since a hidden window is no fault.
    if (!extent.width || !extent.height) {
        return fail(Failure::none, "the window shows nothing at the moment");
    }
    if (format == Format::none) {
        return fail(Failure::unsupported, "the window takes none of the program's colour formats");
    }

    VkSwapchainCreateInfoKHR create{VK_STRUCTURE_TYPE_SWAPCHAIN_CREATE_INFO_KHR};
    create.surface = screen.surface;
    // At least one image for each frame in flight, within the window's limits, where a maximum of
    // 0 means none. With a minimum of 2 and no maximum this asks for 3, with a maximum of 2 for 2.
    create.minImageCount = std::max(window.minImageCount, frames_in_flight);
    if (window.maxImageCount) {
        create.minImageCount = std::min(create.minImageCount, window.maxImageCount);
    }
    create.imageFormat = surface.format;
    create.imageColorSpace = surface.colorSpace;
    create.imageExtent = extent;
    create.imageArrayLayers = 1;
    create.imageUsage = VK_IMAGE_USAGE_COLOR_ATTACHMENT_BIT;
    create.preTransform = window.currentTransform;
    create.compositeAlpha = window.supportedCompositeAlpha & VK_COMPOSITE_ALPHA_OPAQUE_BIT_KHR
                                ? VK_COMPOSITE_ALPHA_OPAQUE_BIT_KHR
                                : VK_COMPOSITE_ALPHA_INHERIT_BIT_KHR;
    create.presentMode = present_mode(screen);
    create.clipped = VK_TRUE;
    if (!check(vkCreateSwapchainKHR(device.handle, &create, nullptr, &screen.swapchain), "preparing the window")) {
        return false;
    }

    auto images = enumerate<VkImage>(
        [&](u32* count, auto* list) { vkGetSwapchainImagesKHR(device.handle, screen.swapchain, count, list); });
    TextureOptions options{.format = format, .width = extent.width, .height = extent.height, .target = true};
    VkSemaphoreCreateInfo semaphore{VK_STRUCTURE_TYPE_SEMAPHORE_CREATE_INFO};
    for (VkImage image : images) {
        screen.images.emplace_back(
            new Texture{&device, options, image, {}, VK_IMAGE_LAYOUT_PRESENT_SRC_KHR, VK_IMAGE_ASPECT_COLOR_BIT});
        if (!check(vkCreateSemaphore(device.handle, &semaphore, nullptr, &screen.drawn.emplace_back()),
                   "making a semaphore")) {
            return false;
        }
    }
    // Cleared only at the end: after any return above, the next picture starts over and first
    // destroys what was half made.
    screen.outdated = false;
    return true;
}

void swapchain_destroy(Screen& screen) {
    if (!screen.swapchain) {
        return;
    }
    Device& device = *screen.device;
    // Waiting for the whole device counts as using its queues, so no other thread may submit
    // meanwhile.
    std::lock_guard guard(device.queue_lock);
    vkDeviceWaitIdle(device.handle);
    screen.images.clear();
    for (VkSemaphore semaphore : screen.drawn) {
        vkDestroySemaphore(device.handle, semaphore, nullptr);
    }
    screen.drawn.clear();
    vkDestroySwapchainKHR(device.handle, screen.swapchain, nullptr);
    screen.swapchain = {};
}

/// False when the window changed its size before SDL tells of it.
bool swapchain_fits(const Screen& screen) {
    VkSurfaceCapabilitiesKHR window;
    vkGetPhysicalDeviceSurfaceCapabilitiesKHR(screen.device->card, screen.surface, &window);
    const TextureOptions& image = screen.images[0]->options;
    // A width of ~0u means that the window follows the swapchain, so any size fits.
    return window.currentExtent.width == ~0u ||
           (window.currentExtent.width == image.width && window.currentExtent.height == image.height);
}

/// Says once why there is no picture, unless the window is just hidden.
void complain(Screen& screen) {
    if (last_error().failure != Failure::none && !std::exchange(screen.complained, true)) {
        std::fprintf(stderr, "[KDLX] warning: the frame cannot be shown: %s\n", last_error().text.c_str());
    }
}

/// The next image to draw into; null when the window shows nothing at the moment.
///
/// Desktops give a window that nobody sees an image each second, or none. A game that waited for those would stand
/// still, and the sound of its movies stutter.
Texture* image_acquire(Screen& screen, u32& index) {
    // Half a second at first, but 10 ms once the window seems covered, so that a hidden game loses
    // only that much with each picture.
    constexpr std::chrono::nanoseconds patience = std::chrono::milliseconds(500), covered_patience = patience / 50;
    // The second attempt is for a swapchain that turns out to be outdated only here. If that fails
    // too, outdated stays set for the next picture.
    for (u32 attempt = 0; attempt < 2; attempt++) {
        if (screen.outdated && !swapchain_create(screen)) {
            complain(screen);
            return nullptr;
        }
        VkSemaphore acquired = screen.frames[screen.frame % frames_in_flight].acquired;
        u64 longest_wait = u64((screen.seems_covered ? covered_patience : patience).count());
        VkResult result =
            vkAcquireNextImageKHR(screen.device->handle, screen.swapchain, longest_wait, acquired, {}, &index);
        // Suboptimal counts as success: the image is ours and its semaphore gets signalled, so it
        // must be used. Whether to renew the swapchain is settled in present().
        if (result == VK_SUCCESS || result == VK_SUBOPTIMAL_KHR) {
            Clock::time_point before = std::exchange(screen.last_image, Clock::now());
            // One image does not prove that the window is seen. If they come once a second, the
            // gap of 1 s exceeds the patience and the window still counts as covered; two images
            // within half a second end that.
            screen.seems_covered = screen.seems_covered && screen.last_image - before > patience;
            screen.images[index]->undefined = true;
            return screen.images[index].get();
        }
        if (result == VK_TIMEOUT || result == VK_NOT_READY) {
            // Nothing was acquired, so the semaphore stays unsignalled and can serve another
            // attempt.
            screen.seems_covered = true;
            return nullptr;
        }
        screen.outdated = true;
    }
    return nullptr;
}

bool picture_pipeline_create(Screen& screen, Format format) {
    // The pipeline depends only on the format of its target, so it is made again just when a new
    // swapchain has another one. Frames on their way may still use the old one, which Release
    // keeps for them.
    if (screen.format == format) {
        return true;
    }
    Device& device = *screen.device;
    auto shader = [&](Stage stage, const char* entry) {
        return shader_create(device, stage, screen.compile(stage, picture_shader, entry));
    };
    Owned<Shader> vertex = shader(Stage::vertex, "corner"), pixel = shader(Stage::pixel, "pixel");
    screen.pipeline = pipeline_create(device, {.vertex = vertex.get(), .pixel = pixel.get(), .colour = format});
    screen.format = screen.pipeline ? format : Format::none;
    return screen.pipeline != nullptr;
}

bool picture_draw(Commands& commands, Screen& screen, Texture& image, Texture& picture, const PresentOptions& options) {
    if (!set_targets(commands, {&image})) {
        return false;
    }
    // Done before the pipeline is made, so that a failure there leaves black. It also blackens the
    // borders around an area smaller than the window.
    clear(commands, {.colour = {{0, 0, 0, 1}}});
    if (!picture_pipeline_create(screen, image.options.format)) {
        return false;
    }
    Rect area = options.area;
    if (!area.width || !area.height) {
        area = {0, 0, image.options.width, image.options.height};
    }
    // From here on all state is set anew, as the program's own draws in the same recording may
    // have left any other.
    set_pipeline(commands, *screen.pipeline);
    set_viewport(commands, {f32(area.x), f32(area.y), f32(area.width), f32(area.height)});
    set_scissor(commands, area);
    set_primitive(commands, Primitive::triangles);
    set_raster(commands, {});
    set_depth_stencil(commands, {});
    set_texture(commands, 0, &picture, {channels_opaque});
    set_sampler(commands, 0, {.magnify = options.filter, .minify = options.filter, .u = Wrap::clamp, .v = Wrap::clamp});
    // Three rows of 256 bytes, and options.gamma must point to as many.
    const std::span gamma(options.gamma ? options.gamma : no_gamma.table, std::size(no_gamma.table));
    return set_constants(commands, Stage::pixel, 0, std::as_bytes(gamma)) && draw(commands, 3);
}

}  // namespace

}  // namespace graphics
