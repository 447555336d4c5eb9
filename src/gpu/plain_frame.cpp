// Converts the title's frame to words 0x00RRGGBB, and has the graphics card stretch it.
#include "gpu/plain_frame.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <string>

#include "gpu/picture_file.h"
#include "gpu/window_overlay.h"
#include "guest/memory.h"

namespace gpu {

namespace {

using Frame = std::array<u32, frame_width * frame_height>;
constexpr u32 wide_pitch = frame_width * 4, narrow_pitch = frame_width * 2;

/// What it takes to show pictures in the window.
struct Projector {
    // The device comes first because the other three are made from it. plain_frame_leave lets them
    // go in the opposite order.
    graphics::Owned<graphics::Device> device;
    graphics::Owned<graphics::Commands> commands;
    graphics::Owned<graphics::Screen> screen;
    graphics::Owned<graphics::Texture> picture;
};

// The window draws from `shown`. plain_frame_show refills it from `copy` once a frame was
// presented, and until then straight from guest memory at `address`.
struct PlainFrame {
    std::mutex lock;  // for all
    u32 address = 0, pitch = 0;
    // Stays set once a frame was presented, so a place that is set later no longer changes what is
    // shown.
    bool has_copy = false;
    Frame copy;   // of the frame that was presented last
    // frame_take writes here too, so frame_save finds its pixels in one place whoever draws.
    Frame shown;  // with the overlay
    bool was_shown = false;
    // Set when the projector could not be started. It is not cleared again, so the attempt and its
    // message do not recur with each frame.
    bool cannot_show = false;
    Projector projector;

    bool is_given = false;  // by others, when it is to be saved
    // Atomic because frame_is_wanted reads it without the lock.
    std::atomic<bool> is_wanted = false;
    std::condition_variable given;
};

// Never destroyed: the window's thread may still run when the program ends.
PlainFrame& plain = *new PlainFrame{};

const char* forced_address() {
    return std::getenv("RECOMP_FB_VA");
}

void convert(u32 address, u32 pitch, Frame& frame);
bool start_projector(SDL_Window* window);
void project(const u32* pixels, u32 width, u32 height, const graphics::Rect& area);
bool project_overlay(Aspect aspect);

}  // namespace

u32 plain_frame_set_place(u32 address, u32 pitch) {
    u32 forced = 0;
    if (const char* const text = forced_address()) {
        // Base 0 lets the text be hexadecimal with 0x, octal with a leading 0, or decimal.
        forced = address = static_cast<u32>(std::strtoul(text, nullptr, 0));
    }
    const std::scoped_lock guard(plain.lock);
    plain.address = address;
    if (pitch) {
        plain.pitch = pitch;
    }
    return forced;
}

void plain_frame_present(u32 address, u32 pitch) {
    // With a forced address nothing is copied, so has_copy stays false and the window goes on
    // reading the forced place.
    if (!address || !pitch || forced_address()) {
        return;
    }
    {
        const std::scoped_lock guard(plain.lock);
        convert(address, pitch, plain.copy);
        plain.has_copy = true;
    }
    overlay_end_frame();
}

// Where others give the frames, this raises is_wanted and waits up to a second. The wait releases
// the lock, which frame_take needs to fill `shown` and lower the flag again. The predicate keeps a
// spurious wake-up from passing for a frame.
int frame_save(const char* path) {
    std::unique_lock guard(plain.lock);
    if (plain.is_given) {
        constexpr std::chrono::seconds patience{1};
        plain.is_wanted = true;
        if (!plain.given.wait_for(guard, patience, [] { return !plain.is_wanted; })) {
            return -1;
        }
    }
    const bool has_frame = plain.is_given || (plain.was_shown && plain.address);
    if (!has_frame || !picture_file_write(path, {plain.shown.data(), frame_width, frame_height, wide_pitch})) {
        return -1;
    }
    std::fprintf(stderr, "  [FBWIN] wrote %s (%ux%u from 0x%08X)\n", path, frame_width, frame_height, plain.address);
    return 0;
}

void plain_frame_show(SDL_Window* window) {
    const std::scoped_lock guard(plain.lock);
    if (plain.has_copy) {
        plain.shown = plain.copy;
    } else if (plain.address && plain.pitch) {
        convert(plain.address, plain.pitch, plain.shown);
    } else {
        return;
    }
    // Set before the projector is tried, so a frame can be saved even when the window cannot show
    // one.
    plain.was_shown = true;
    if (!start_projector(window)) {
        return;
    }
    const Aspect aspect = frame_aspect();
    // An overlay that covers everything is projected by itself, and then the frame below it is not
    // needed.
    if (project_overlay(aspect)) {
        return;
    }
    // Composes into `shown` and leaves `copy` untouched. Otherwise the overlay would be drawn over
    // its own earlier state when the same frame is shown again.
    overlay_compose(plain.shown, aspect);
    const graphics::ScreenSize size = graphics::screen_size(*plain.projector.screen);
    project(plain.shown.data(), frame_width, frame_height, frame_area(aspect, size.width, size.height));
}

void plain_frame_leave(bool gives_frames) {
    const std::scoped_lock guard(plain.lock);
    Projector& projector = plain.projector;
    // What the device made goes before the device itself. A later plain_frame_show finds no screen
    // and starts the projector anew.
    projector.picture.reset();
    projector.screen.reset();
    projector.commands.reset();
    projector.device.reset();
    plain.is_given = gives_frames;
}

bool frame_is_wanted() {
    return plain.is_wanted;
}

void frame_take(std::span<const u8> pixels) {
    const std::scoped_lock guard(plain.lock);
    // A shorter span leaves the rest of the previous frame in place, and a longer one is cut off.
    std::memcpy(plain.shown.data(), pixels.data(), std::min(pixels.size(), sizeof(plain.shown)));
    plain.is_wanted = false;
    plain.given.notify_all();
}

// Scales into a texture of 640 x 480 first, so that what is read back fits `shown`. If that fails,
// is_wanted stays set and a later frame can still answer the request.
void frame_give(graphics::Device& device, graphics::Commands& commands, Painter& painter, graphics::Texture& picture) {
    const graphics::Owned<graphics::Texture> frame =
        graphics::texture_create(device, {.width = frame_width, .height = frame_height, .target = true});
    const graphics::TextureOptions& size = graphics::texture_options(picture);
    if (frame && painter.copy(*frame, {}, picture, {0, 0, size.width, size.height})) {
        frame_take(graphics::texture_read(commands, *frame));
    }
}

namespace {

/// Black where the frame does not lie in memory.
void convert(u32 address, u32 pitch, Frame& frame) {
    // Filled first, so that the early return below leaves black.
    frame.fill(0);
    // The pitch is tested first, so the size can only be 2560 * 480 = 1,228,800 or 1280 * 480 =
    // 614,400 bytes and cannot overflow.
    if ((pitch != wide_pitch && pitch != narrow_pitch) || !guest::memory_is_mapped(address, pitch * frame_height)) {
        return;
    }
    if (pitch == wide_pitch) {
        std::memcpy(frame.data(), guest::host(address), sizeof(frame));
        return;
    }
    const u16* const texels = guest::host<u16>(address);
    std::transform(texels, texels + frame.size(), frame.begin(), [](u32 texel) {
        // Stretches 5 and 6 bits to 0 to 255, rounding down. 0x8410 has red 16, green 32 and blue
        // 16, which become 131, 129 and 131, so the word is 0x00838183.
        return (texel >> 11) * 255 / 31 << 16 | (texel >> 5 & 63) * 255 / 63 << 8 | (texel & 31) * 255 / 31;
    });
}

// Does its work once and then only repeats the answer. The caller holds the lock.
bool start_projector(SDL_Window* window) {
    Projector& projector = plain.projector;
    if (projector.screen || plain.cannot_show) {
        return !plain.cannot_show;
    }
    projector.device = graphics::device_create();
    if (projector.device) {
        projector.commands = graphics::commands_create(*projector.device);
        projector.screen = graphics::screen_create(*projector.device, window);
    }
    // Without a device there is no screen either, so this test covers both failures.
    plain.cannot_show = !projector.screen;
    if (plain.cannot_show) {
        std::fprintf(stderr, "  [FBWIN] no picture: %s\n", graphics::last_error().text.c_str());
    }
    return !plain.cannot_show;
}

// Keeps the texture from call to call and makes a new one only when the size changes, as it may
// between the frame and an overlay. When the texture cannot be made or filled, nothing is
// presented.
void project(const u32* pixels, u32 width, u32 height, const graphics::Rect& area) {
    Projector& projector = plain.projector;
    if (projector.picture) {
        const graphics::TextureOptions& options = graphics::texture_options(*projector.picture);
        if (options.width != width || options.height != height) {
            projector.picture.reset();
        }
    }
    if (!projector.picture) {
        projector.picture = graphics::texture_create(*projector.device, {.width = width, .height = height});
    }
    if (projector.picture && graphics::texture_update(*projector.commands, *projector.picture, {}, {}, pixels)) {
        graphics::present(*projector.commands, *projector.screen, *projector.picture, {.area = area});
    }
}

/// On a wide picture, an overlay that covers the whole frame keeps its own shape and sharpness. False when there is
/// none.
bool project_overlay(Aspect aspect) {
    if (aspect != Aspect::sixteen_to_nine) {
        return false;
    }
    const auto show = [](const PresentInfo* info, void* shown) {
        // Summed in 64 bits, so that large offsets cannot wrap. An overlay at x = -10 that is
        // drawn 660 wide ends at 650 and so covers the 640 columns.
        const s64 right = s64{info->overlay_x} + info->overlay_drawn_width;
        const s64 bottom = s64{info->overlay_y} + info->overlay_drawn_height;
        if (!info->has_overlay || info->overlay_x > 0 || info->overlay_y > 0 || right < frame_width ||
            bottom < frame_height) {
            return;
        }
        const graphics::ScreenSize size = graphics::screen_size(*plain.projector.screen);
        const graphics::Rect wide = frame_area(Aspect::sixteen_to_nine, size.width, size.height);
        // The 4:3 area is found inside the wide one and then moved by its origin. If the wide area
        // starts at (0, 60) and the inner one at (240, 0), the overlay goes to (240, 60).
        graphics::Rect area = frame_area(Aspect::four_to_three, wide.width, wide.height);
        area.x += wide.x;
        area.y += wide.y;
        project(info->overlay, info->overlay_width, info->overlay_height, area);
        *static_cast<bool*>(shown) = true;
    };
    bool is_shown = false;
    overlay_read(show, &is_shown);
    return is_shown;
}

}  // namespace

}  // namespace gpu
