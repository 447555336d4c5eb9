// The device and its frames.
#include "title/drawing/render_device.h"

#include <algorithm>
#include <utility>

#include "hle/d3d8/state_values.h"
#include "hle/d3d8_calls.h"
#include "hle/system_calls.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_state.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/drawing/texture_record.h"
#include "title/input/pad_port.h"
#include "title/maths/scalar_math.h"
#include "title/system/engine_config.h"
#include "title/system/heap.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

constexpr u32 screen_width = 640, screen_height = 480;

constexpr u32 no_fence = 0xFFFFFFFF;
constexpr u32 for_ever = 0xFFFFFFFF;

enum ClearFlags : u32 { clear_depth = 0x1, clear_stencil = 0x2, clear_colour = 0xF0 };

/// By the count of samples in the settings.
u32 multisample_type(u32 count) {
    // Counts other than 2, 4 and 9, with 0 and 1 among them, share the default type. It is also
    // what render_device_fill_parameters falls back to when the graphics library refuses the
    // wanted type.
    switch (count) {
        case 2:
            return 0x1121;
        case 4:
            return 0x1222;
        case 9:
            return 0x2233;
        default:
            return 0x11;
    }
}

// Selector 0 shows a frame without waiting for a vertical blank and 2 gives an interval of two
// blanks; every other number, 3 as well as 1, gives one.
u32 presentation_interval(u32 selector) {
    constexpr u32 at_once = 0x80000000;
    return selector == 0 ? at_once : selector == 2 ? 2 : 1;
}

// Channels run from 0 to 1 and are masked, not clamped: 1 gives 255, but 2 gives 510, of which 254
// remains. Depth is set to 1, the farthest value, and stencil to 0, where the flags ask for them.
void clear(u32 flags, const Vec4& colour) {
    const auto byte = [](f32 channel) { return static_cast<u32>(math_round_to_int(channel * 255)) & 0xFF; };
    const u32 word = byte(colour.w) << 24 | byte(colour.x) << 16 | byte(colour.y) << 8 | byte(colour.z);
    hle::d3d_clear(0, nullptr, flags, word, 1, 0);
}

constexpr Ptr<Ptr<hle::SurfaceHeader>> texture_target_depth{0x35A918};  // may be null

// The surfaces fetched here are kept until release_texture_target gives them back at the frame's
// end. A target without depth stores null, which also unbinds the screen's depth buffer while the
// texture is drawn to.
void draw_to_texture(TextureRecord& target) {
    *texture_target = hle::d3d_texture_get_surface(Ptr<hle::TextureHeader>::of(target.colours), 0);
    *texture_target_depth =
        target.has_depth ? hle::d3d_texture_get_surface(Ptr<hle::TextureHeader>::of(target.depths), 0) : nullptr;
    hle::d3d_set_render_target(*texture_target, *texture_target_depth);
    hle::d3d_set_scissors(0, false, nullptr);  // the 2-D window lies on the screen
    *frame_target_width = target.width;
    *frame_target_height = target.height;
}

// A null texture_target is how render_frame_end recognises a frame on the screen. The stored
// window is set again because draw_to_texture has switched the scissors off. The back buffer
// itself is not bound here; release_texture_target does that beforehand.
void draw_to_screen() {
    *texture_target = nullptr;
    *frame_target_width = engine_config->width;
    *frame_target_height = engine_config->height;
    render_set_window(*draw_window_x, *draw_window_y, *draw_window_width, *draw_window_height);
}

constexpr Ptr<u32> display_width{0x35A910};
constexpr Ptr<u32> display_height{0x35A598};

/// Clears the display all over, and not only the part that the player has moved the picture to.
void clear_screen(const Vec4& colour) {
    // Direct3D clears no further than the viewport, so it is opened to the whole display for the
    // clear and put back afterwards.
    hle::d3d_set_viewport({0, 0, *display_width, *display_height, 0, 1});
    clear(clear_colour | clear_depth | clear_stencil, colour);
    hle::d3d_set_viewport(*current_viewport);
}

constexpr Ptr<Ptr<hle::SurfaceHeader>> screen_depth_surface{0x35A4B0};

// The back buffer is bound first, so that the device no longer draws to the surfaces when they are
// released. Each pointer becomes null as its surface is released, and a missing depth surface is
// passed over.
void release_texture_target() {
    hle::d3d_set_render_target(*back_buffer, *screen_depth_surface);
    hle::d3d_resource_release(std::exchange(*texture_target, nullptr));
    if (*texture_target_depth) {
        hle::d3d_resource_release(std::exchange(*texture_target_depth, nullptr));
    }
    draw_to_screen();
}

constexpr Ptr<u32> last_frame_fence{0x21C684};  // of the frame before; 0xFFFFFFFF before the first one
constexpr Ptr<u32> vblank_event{0x35A98C};      // handle

/// Waits until the graphics card has drawn the frame before, and looks once in each vertical blank.
void wait_for_last_frame() {
    if (*last_frame_fence == no_fence) {
        return;
    }
    // Created at the first wait; until then render_signal_vblank_event finds null and does
    // nothing.
    if (!*vblank_event) {
        *vblank_event = hle::sdk_event_create();
    }
    // The event tells of a vertical blank and not of a finished frame, so the fence is looked at
    // again after each wake. The wait has no time limit and relies on render_signal_vblank_event
    // being among the vblank callbacks.
    while (hle::d3d_fence_is_pending(*last_frame_fence)) {
        hle::sdk_object_wait(*vblank_event, for_ever);
    }
}

}  // namespace

constexpr Ptr<Ptr<void>> d3d_object{0x35A4F8};
constexpr Array<Callback<void()>, 10> vblank_callbacks{0x35A8C8};

// Returns false when the Direct3D object or the device cannot be created, and device_is_ready is
// not set then. The steps after the device's creation need a working device and keep their order.
GUEST_FUNCTION(sub_0015C2E0, render_device_create);
bool render_device_create(Ptr<EngineConfig> settings) {
    constexpr u32 disc_error_size = 0x40000, disc_error_alignment = 128, behaviour = 0x40;
    constexpr u32 console_platform = 3, light_limit = 8;
    *disc_error_pixels = heap_allocate(disc_error_size, disc_error_alignment).as<u8>();
    // Comes before the steps below that take this lock, such as render_set_default_material.
    title_lock_initialise(render_lock);
    *d3d_object = hle::d3d_object_create(0);
    if (!*d3d_object) {
        return false;
    }
    settings->platform = console_platform;
    settings->light_limit = light_limit;
    render_device_fill_parameters(settings);
    // The size has to be known before the device is created, because the device allocates its push
    // buffer then. With 0 the library keeps its own size.
    if (settings->push_buffer_size) {
        constexpr u32 part_size = 0x20000;
        hle::d3d_set_push_buffer_size(settings->push_buffer_size, part_size);
    }
    if (hle::d3d_create_device(0, 1, 0, behaviour, *presentation_parameters, *d3d_device) < 0) {
        return false;
    }
    // With the buffer_count of 1 from render_device_fill_parameters these are three rounds, so
    // that black and not leftover memory is shown first.
    for (u32 i = 0; i < presentation_parameters->buffer_count + 2; ++i) {
        clear(clear_colour | clear_depth | clear_stencil, {});
        hle::d3d_present(0);
    }
    render_state_initialise();
    render_set_default_material();
    math_set_up();
    primitive_batch_create();
    *back_buffer = hle::d3d_get_render_target();
    *screen_depth_surface = hle::d3d_get_depth_surface();
    *device_is_ready = true;

    render_set_picture_offset(0, 0);
    hle::DisplayMode mode;
    hle::d3d_get_display_mode(mode);
    *display_width = mode.width;
    *display_height = mode.height;
    render_use_whole_viewport();
    // Emptied before the library gets the callback, since a vertical blank could otherwise call
    // whatever the array held.
    std::ranges::fill(vblank_callbacks, nullptr);
    hle::d3d_set_vblank_callback(render_run_vblank_callbacks);
    render_add_vblank_callback(render_signal_vblank_event);
    render_set_window(0, 0, screen_width, screen_height);
    return true;
}

constexpr Ptr<u32> back_buffer_width{0x35A5A0};
constexpr Ptr<u32> back_buffer_height{0x35A594};

GUEST_FUNCTION(sub_0015A1A0, render_device_fill_parameters);
void render_device_fill_parameters(Ptr<EngineConfig> settings) {
    constexpr u32 pal = 3, allows_60_hertz = 0x40, windowed = 1;
    // Only a depth of 16 selects the 16-bit colour and depth formats; any other value, 0 included,
    // gives 32-bit colour with a stencil.
    const bool is_16_bit = settings->colour_depth == 16;
    *presentation_parameters = {
        .width = settings->width,
        .height = settings->height,
        .format = is_16_bit ? nv2a::format_r5g6b5 : nv2a::format_a8r8g8b8,
        .buffer_count = 1,
        .multisample_type = multisample_type(settings->multisample_count),
        .swap_effect = 2,
        .is_windowed = settings->flags & windowed,
        .has_depth = 1,
        .depth_format = is_16_bit ? nv2a::format_d16 : nv2a::format_d24s8,
        .flags = 0x100,
        .interval = presentation_interval(settings->presentation),
    };
    hle::PresentationParameters& parameters = *presentation_parameters;
    // A PAL console whose settings permit 60 Hz gets 640 x 480 at that rate, whatever size the
    // settings name.
    if (hle::sdk_get_video_standard() == pal && hle::sdk_get_video_flags() & allows_60_hertz) {
        parameters.width = screen_width;
        parameters.height = screen_height;
        parameters.refresh_rate = 60;
    }
    // Checked once the colour format is settled, as support depends on both. A negative result is
    // a failure and leads to the type for one sample.
    if (hle::d3d_multisample_check(0, 1, parameters.format, 0, parameters.multisample_type) < 0) {
        parameters.multisample_type = multisample_type(1);
    }
    *back_buffer_width = *frame_target_width = settings->width;
    *back_buffer_height = *frame_target_height = settings->height;
    *draw_window_x = *draw_window_y = 0;
    *draw_window_width = screen_width;
    *draw_window_height = screen_height;
}

GUEST_FUNCTION(sub_0015A190, render_device_get_format);
u32 render_device_get_format() {
    return presentation_parameters->format;
}

// The lock entered here is left only in render_frame_end, so each begin needs its end on the same
// thread. Drawing in between takes the lock again, which therefore has to admit its owner
// repeatedly.
GUEST_FUNCTION(sub_0015A320, render_frame_begin);
void render_frame_begin(const Vec4* colour, Ptr<TextureRecord> target) {
    title_lock_enter(render_lock);
    if (target) {
        draw_to_texture(*target);
        // Without a colour the texture keeps its contents, and its depth too.
        if (colour) {
            clear(target->has_depth ? clear_colour | clear_depth : clear_colour, *colour);
        }
    } else {
        draw_to_screen();
        if (colour) {
            clear_screen(*colour);
        } else {
            // The picture stays, but depth and stencil must not carry over from the frame before.
            // The empty colour is not used, as its flag is absent.
            clear(clear_depth | clear_stencil, {});
        }
    }
    *is_in_frame = true;
    *frame_thread = hle::sdk_thread_get_id();
}

GUEST_FUNCTION(sub_0015A630, render_frame_end);
void render_frame_end() {
    // Noted now, because release_texture_target sets texture_target to null and the frame would
    // then pass for one on the screen.
    const bool is_on_screen = !*texture_target;
    u32 fence = no_fence;
    if (is_on_screen) {
        render_frame_draw_filler();
        hle::d3d_present(0);
        // Inserted after the present, so that passing the fence means that the whole frame has
        // been drawn.
        fence = hle::d3d_fence_insert();
    } else {
        release_texture_target();
    }
    *is_in_frame = false;
    *frame_thread = 0;
    *transform_camera = nullptr;
    title_lock_leave(render_lock);
    if (is_on_screen) {
        // The stored fence is still that of the previous screen frame: the end of frame 5 waits
        // for frame 4 and then stores the fence of 5. Storing it first would leave the processor
        // no frame ahead.
        wait_for_last_frame();  // while other threads may draw
        *last_frame_fence = fence;
        // Only after the wait: with two vertex buffers, frame 6 uses the one of frame 4 again,
        // which the graphics card has now finished reading.
        primitive_batch_swap();
        sprite_batch_swap();
        pad_port_poll_frame();
    }
}

// Draws 60 triangles whose corners all lie in one point, so they cover no pixel. They go through
// the primitive batch like others and count in drawn_triangle_count.
GUEST_FUNCTION(sub_0015A5E0, render_frame_draw_filler);
void render_frame_draw_filler() {
    constexpr int vertex_count = 180;
    const PrimitiveRun run(PrimitiveKind::screen_triangles);
    for (int i = 0; i < vertex_count; ++i) {
        run.add({});
    }
}

GUEST_FUNCTION(sub_0015A740, render_device_finish);
void render_device_finish() {
    const TitleLockScope lock(render_lock);
    hle::d3d_fence_wait(hle::d3d_fence_insert());
}

// Takes the first empty place. render_device_create fills place 0, so the next handler gets 1;
// when all ten are taken, the handler is not stored.
GUEST_FUNCTION(sub_0015A170, render_add_vblank_callback);
u32 render_add_vblank_callback(Callback<void()> handler) {
    int place = 0;
    while (place < vblank_callbacks.size() && vblank_callbacks[place]) {
        ++place;
    }
    if (place < vblank_callbacks.size()) {
        vblank_callbacks[place] = handler;
    }
    return place;
}

GUEST_FUNCTION(sub_0015A150, render_run_vblank_callbacks);
void render_run_vblank_callbacks() {
    for (const Callback<void()> callback : vblank_callbacks) {
        if (callback) {
            callback();
        }
    }
}

GUEST_FUNCTION(sub_0015A140, render_signal_vblank_event);
void render_signal_vblank_event() {
    if (*vblank_event) {
        hle::sdk_event_set(*vblank_event);
    }
}

GUEST_FUNCTION(sub_0015A730, render_device_no_operation);
void render_device_no_operation() {}

}  // namespace title
