// Creates the device, shows finished frames at the right pace, and tells of vertical blanks and fences.
#include <atomic>
#include <bit>
#include <chrono>
#include <condition_variable>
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

constexpr u32 blanks_per_second = 60;

void open_renderer(u32 width, u32 height);
void show_start_page();
void set_first_states();
void follow_vertical_blanks();
void wait_for_blank(u32 blank);
void choose_next_frame();
void pace_frame();

std::atomic<u32> g_blank_callback;  // guest address
u32 g_frame_blanks = 1;             // for which the title wants each frame to stay
bool g_title_has_waited = false;    // for a blank, in this frame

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
    set_first_states();

    constexpr u32 at_once = 0x8000'0000, most = 4;
    g_frame_blanks = parameters.interval ? std::min(parameters.interval & ~at_once, most) : 1;
    follow_vertical_blanks();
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

void scene_is_drawn() {
    const std::lock_guard lock(g_lock);
    if (g_device.backend && !g_device.skips_drawing()) {
        g_device.backend->end_scene(d3d::surface_of(g_device.bound.colour));
    }
}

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
    pace_frame();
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

GUEST_STDCALL(sub_00192070, d3d_set_vblank_callback);
void d3d_set_vblank_callback(Callback<void()> callback) {
    g_blank_callback = callback.address;
}

GUEST_STDCALL(sub_00192090, d3d_vblank_wait);
void d3d_vblank_wait() {
    if (app::game_speed() <= 1) {
        wait_for_blank(kernel::vertical_blank_count() + 1);
        g_title_has_waited = true;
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
    if (!g_device.backend || !g_device.backend->fence_is_pending(fence)) {
        return false;
    }
    // A title looks again at the next blank. That may never come, or too late for whoever wants more pictures than
    // that, or a faster game.
    if (!kernel::has_vertical_blanks() || app::settings().fps_limit > blanks_per_second || app::game_speed() > 1) {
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

// ---- First states ----

/// Gives the title's state words and the chip's the values that a program of Direct3D 8 may count on.
void set_first_states() {
    using nv2a::Method;
    constexpr u32 keep = 0x1E00, less_or_equal = 0x203, always = 0x207, filled = 0x1B02, add = 0x8006;
    constexpr u32 clockwise = 0x900, counter_clockwise = 0x901, all_channels = 0x01010101, all_bits = 0xFFFF'FFFF;
    constexpr u32 one = std::bit_cast<u32>(1.0f);

    constexpr struct {
        u32 state;
        Method method;
        u32 value;
    } simple_states[] = {
        {render_depth_function, Method::depth_function, less_or_equal},
        {render_alpha_function, Method::alpha_function, always},
        {render_blend, Method::blend_enable, 0},
        {render_alpha_test, Method::alpha_test_enable, 0},
        {render_alpha_reference, Method::alpha_reference, 0},
        {render_blend_source, Method::blend_source, 1},
        {render_blend_target, Method::blend_destination, 0},
        {render_depth_write, Method::depth_mask, 1},
        {render_colour_mask, Method::colour_mask, all_channels},
        {render_stencil_depth_fail, Method::stencil_depth_fail, keep},
        {render_stencil_pass, Method::stencil_pass, keep},
        {render_stencil_function, Method::stencil_function, always},
        {render_stencil_reference, Method::stencil_reference, 0},
        {render_stencil_function_mask, Method::stencil_function_mask, all_bits},
        {render_stencil_mask, Method::stencil_mask, all_bits},
        {render_blend_equation, Method::blend_equation, add},
        {render_blend_colour, Method::blend_colour, 0},
    };
    for (const auto& [state, method, value] : simple_states) {
        d3d_set_simple_render_state(static_cast<u32>(method), value);
        d3d_render_states[state] = value;
    }

    constexpr u32 other_states[][2] = {
        {render_fog, 0},
        {render_fog_mode, 0},
        {render_fog_start, 0},
        {render_fog_end, one},
        {render_fog_density, one},
        {render_fog_by_range, 0},
        {render_lighting, 1},
        {render_specular, 0},
        {render_vertex_colours, 1},
        {render_specular_source, 2},
        {render_diffuse_source, 1},
        {render_ambient_source, 0},
        {render_emissive_source, 0},
        {render_ambient, 0},
        {render_point_size, one},
        {render_fog_colour, 0},
        {render_fill_mode, filled},
        {render_depth_test, 1},
        {render_stencil_test, 0},
        {render_stencil_fail, keep},
        {render_front_face, clockwise},
        {render_culling, counter_clockwise},
        {render_texture_factor, all_bits},
        {render_depth_bias, 0},
    };
    for (const auto& [state, value] : other_states) {
        d3d_render_states[state] = value;
        if (state >= render_texture_modes) {
            d3d_set_render_state(state, value);
        }
    }

    constexpr u32 stage_states[][2] = {
        {stage_address_u, 1},        {stage_address_v, 1},        {stage_address_w, 1},
        {stage_magnify_filter, 1},   {stage_minify_filter, 1},    {stage_level_filter, 0},
        {stage_anisotropy, 1},       {stage_colour_operation, 1}, {stage_colour_argument1, 2},
        {stage_colour_argument2, 1}, {stage_alpha_operation, 1},  {stage_alpha_argument1, 2},
        {stage_alpha_argument2, 1},
    };
    for (u32 stage = 0; stage < nv2a::texture_stages; ++stage) {
        const Ptr<u32> states = d3d_stage_states + stage * stage_state_count;
        std::fill_n(states.get(), u32{stage_state_count}, 0);
        for (const auto& [state, value] : stage_states) {
            states[state] = value;
        }
        states[stage_coordinates] = stage;
    }
    constexpr u32 select_argument1 = 2, modulate = 4;
    d3d_stage_states[stage_colour_operation] = modulate;
    d3d_stage_states[stage_alpha_operation] = select_argument1;

    for (u32 i = 0; i < transform_count; ++i) {
        d3d_set_transform(i, identity);
    }
    d3d_set_material({.diffuse = {1, 1, 1, 1}});
}

// ---- Pace ----

using Clock = std::chrono::steady_clock;
constexpr std::chrono::nanoseconds blank_time{1'000'000'000'000 / 59'940};

std::mutex g_blank_mutex;
std::condition_variable& g_blank = *new std::condition_variable;

void on_vertical_blank() {
    {
        const std::lock_guard lock(g_blank_mutex);  // nobody is between looking and waiting
    }
    g_blank.notify_all();
    if (const Callback<void()> callback{g_blank_callback}) {
        callback();
    }
}

void follow_vertical_blanks() {
    static std::once_flag is_done;
    std::call_once(is_done, [] { kernel::on_vertical_blank(on_vertical_blank); });
}

/// Returns at the blank with this number, or in time when there are no blanks.
void wait_for_blank(u32 blank) {
    const auto missing = [blank] { return static_cast<s32>(blank - kernel::vertical_blank_count()); };
    std::unique_lock lock(g_blank_mutex);
    if (const s32 count = missing(); count > 0) {
        g_blank.wait_until(lock, Clock::now() + (count + 1) * blank_time, [&] { return missing() <= 0; });
    }
}

/// Holds the title back until the next frame may begin. A late frame moves all that follow: not those of a movie, which
/// would fall behind its sound more and more. For these the title waits by itself.
void pace_frame() {
    static u32 last_blank = 0;
    static Clock::time_point next_frame;

    const bool has_waited = std::exchange(g_title_has_waited, false);
    const u32 wanted = app::settings().fps_limit;
    // No display holds back a minimised window, and nobody looks.
    const u32 limit = gpu::game_window_is_minimised() ? std::min(wanted, blanks_per_second) : wanted;
    if (has_waited || limit >= app::fps_unlocked || app::game_speed() > 1) {
        return;
    }
    if (limit <= blanks_per_second) {
        wait_for_blank(last_blank + (limit ? blanks_per_second / limit : g_frame_blanks));
        last_blank = kernel::vertical_blank_count();
        return;
    }
    const auto frame_time = std::chrono::nanoseconds(std::chrono::seconds(1)) / limit;
    std::this_thread::sleep_until(next_frame);
    next_frame = std::max(next_frame, Clock::now() - frame_time) + frame_time;
}

}  // namespace

}  // namespace hle
