// Creates the device, shows finished frames, and tells the title of fences.
#include <bit>
#include <chrono>
#include <cstdio>
#include <thread>
#include <utility>

#include "app/cutscene_fast_forward.h"
#include "app/menu_state.h"
#include "app/settings.h"
#include "app/settings_overlay.h"
#include "gpu/game_window.h"
#include "hle/d3d8/device.h"
#include "hle/extras.h"
#include "kernel/kernel.h"
#include "kernel/timers.h"
#include "nv2a/texture_formats.h"

namespace d3d {

std::mutex g_lock;
Device& g_device = *new Device;  // never destroyed, since the title's threads run until the process is gone

}  // namespace d3d

namespace hle {
namespace {

using d3d::g_device;
using d3d::g_lock;

// The title only tests whether the objects exist.
constexpr u32 device_object = d3d_changed_states.address;

void open_renderer(u32 width, u32 height);
void show_start_page();
void choose_next_frame();

}  // namespace

// ---- Creation ----

GUEST_STDCALL(sub_0019D780, d3d_object_create);
Ptr<void> d3d_object_create(u32) {
    return Ptr<void>{device_object};
}

GUEST_STDCALL(sub_0019D790, d3d_get_capabilities);
s32 d3d_get_capabilities(u32 adapter, u32 device_type, Ptr<u32> capabilities) {
    constexpr u32 word_count = 53;
    std::fill_n(capabilities.get(), word_count, 0);
    capabilities[0] = device_type;
    capabilities[1] = adapter;
    capabilities[22] = capabilities[23] = 4096;  // largest width and height of textures
    capabilities[24] = 512;                      // and of those with depth
    capabilities[27] = 4;                        // anisotropy
    capabilities[37] = capabilities[38] = nv2a::texture_stages;
    capabilities[40] = static_cast<u32>(g_device.fixed.lights.size());
    return 0;
}

GUEST_STDCALL(sub_0019D7C0, d3d_multisample_check);
s32 d3d_multisample_check(u32, u32, u32, u32, u32) {
    return 0;  // any will do, since the player's settings decide how edges are smoothed
}

GUEST_STDCALL(sub_0019D840, d3d_set_push_buffer_size);
void d3d_set_push_buffer_size(u32, u32) {}

GUEST_STDCALL(sub_0019D860, d3d_create_device);
s32 d3d_create_device(u32, u32, u32, u32, const PresentationParameters& parameters, Ptr<void>& device_out) {
    std::fprintf(stderr,
                 "[D3D] device %ux%u, format %u, buffers %u, depth %u, depth format %u, interval %X, flags %X\n",
                 parameters.width, parameters.height, parameters.format, parameters.buffer_count, parameters.has_depth,
                 parameters.depth_format, parameters.interval, parameters.flags);
    const Ptr<SurfaceHeader> colour = d3d_surface_create(parameters.width, parameters.height, parameters.format);
    const Ptr<SurfaceHeader> depth =
        parameters.has_depth ? d3d_surface_create(parameters.width, parameters.height, parameters.depth_format)
                             : nullptr;
    if (!colour || (parameters.has_depth && !depth)) {
        constexpr s32 out_of_memory = static_cast<s32>(0x8007000E);
        return out_of_memory;
    }
    const Ptr<SurfaceHeader> colour_before = g_device.bound.back_buffer, depth_before = g_device.bound.back_depth;
    const bool is_first = !g_device.backend;
    {
        const std::lock_guard lock(g_lock);
        if (is_first) {
            open_renderer(parameters.width, parameters.height);
        }
        g_device.bound.back_buffer = colour;
        g_device.bound.back_depth = depth;
    }
    d3d_set_render_target(colour, depth);
    d3d_resource_release(colour_before);
    d3d_resource_release(depth_before);
    d3d::set_first_states();

    constexpr u32 at_once = 0x8000'0000, most = 4;
    d3d::follow_vertical_blanks(parameters.interval ? std::min(parameters.interval & ~at_once, most) : 1);
    if (is_first) {
        show_start_page();
    }
    device_out = Ptr<void>{device_object};
    return 0;
}

GUEST_STDCALL(sub_00192270, d3d_get_display_mode);
void d3d_get_display_mode(DisplayMode& mode) {
    constexpr u32 hertz = 60;
    mode = {640, 480, hertz, 0, nv2a::format_lin_x8r8g8b8};
    if (const Ptr<SurfaceHeader> back_buffer = g_device.bound.back_buffer) {
        const gpu::SurfaceLayout layout = gpu::surface_layout(d3d::surface_of(back_buffer));
        mode.width = layout.width;
        mode.height = layout.height;
    }
}

GUEST_STDCALL(sub_00194660, d3d_ignore_value);
u32 d3d_ignore_value(u32) {
    return 0;
}

// ---- Frames ----

GUEST_STDCALL(sub_0019E390, d3d_present);
u32 d3d_present(u32) {
    {
        const std::lock_guard lock(g_lock);
        g_device.has_drawn_nothing = g_device.skips_frame && g_device.draws == 0;
        if (g_device.backend && !g_device.skips_frame) {
            g_device.backend->present(d3d::surface_of(g_device.bound.back_buffer));
        }
        choose_next_frame();
    }
    gpu::game_window_count_frame(std::exchange(g_device.draws, 0));
    d3d::pace_frame();
    virtual_clock_begin_frame();
    return 0;
}

GUEST_FUNCTION(sub_00191E40, d3d_set_gamma_ramp);
void d3d_set_gamma_ramp(u32, const GraphicsGammaRamp& ramp) {
    const std::lock_guard lock(g_lock);
    if (g_device.backend) {
        g_device.backend->set_gamma(std::bit_cast<gpu::GammaRamp>(ramp));
    }
}

GUEST_STDCALL(sub_0019D910, d3d_wait_is_over);
u32 d3d_wait_is_over() {
    return 1;
}

// ---- Fences ----

GUEST_STDCALL(sub_00192170, d3d_fence_insert);
u32 d3d_fence_insert() {
    const std::lock_guard lock(g_lock);
    const bool is_passed = std::exchange(g_device.has_drawn_nothing, false);  // the title need not wait for it
    return g_device.backend && !is_passed ? g_device.backend->fence() : 0;
}

GUEST_STDCALL(sub_00195B90, d3d_fence_is_pending);
u32 d3d_fence_is_pending(u32 fence) {
    const std::lock_guard lock(g_lock);
    const bool must_not_wait = d3d::title_keeps_pace();  // or a movie would fall behind its sound
    if (!g_device.backend || must_not_wait || !g_device.backend->fence_is_pending(fence)) {
        return false;
    }
    // A title looks again at the next blank. That may never come, or too late for whoever wants more pictures than
    // that, or a faster game.
    if (!kernel::has_vertical_blanks() || app::settings().fps_limit > d3d::blanks_per_second || app::game_speed() > 1) {
        g_device.backend->wait_for_fence(fence);
        return false;
    }
    return true;
}

GUEST_STDCALL(sub_00192060, d3d_fence_wait);
void d3d_fence_wait(u32 fence) {
    const std::lock_guard lock(g_lock);
    if (g_device.backend) {
        g_device.backend->wait_for_fence(fence);
    }
}

namespace {

void open_renderer(u32 width, u32 height) {
    std::unique_ptr<gpu::Backend> renderer = gpu::create_backend();
    if (!renderer->init(width, height)) {
        kernel::end_program(1);  // it has told the player why
    }
    g_device.backend = gpu::create_threaded_backend(std::move(renderer));
}

/// A fast-forward makes more frames than anybody can see. Showing each would hold it back.
void choose_next_frame() {
    constexpr u32 frames_for_a_picture = 8;
    static u32 frame = 0;
    g_device.skips_frame = app::game_speed() > 1 && ++frame % frames_for_a_picture != 0;
}

/// Shows the settings until the player starts the game, if he wants that.
void show_start_page() {
    if (!app::settings().start_menu) {
        return;
    }
    app::open_start_page();
    if (app::start_page_is_open) {
        std::fputs("[KDLX] d3d: start menu up, the title waits for Start\n", stderr);
    }
    while (app::start_page_is_open) {
        constexpr std::chrono::milliseconds frame_time{16};
        {
            const std::lock_guard lock(g_lock);
            g_device.backend->present(d3d::surface_of(g_device.bound.back_buffer));
        }
        std::this_thread::sleep_for(frame_time);
    }
}

}  // namespace

}  // namespace hle
