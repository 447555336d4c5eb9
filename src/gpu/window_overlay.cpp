// The overlay is copied in whole, and drawn without blending.
#include "gpu/window_overlay.h"

#include <mutex>
#include <vector>

#include "app/settings.h"

namespace gpu {

namespace {

// Keeps one picture for the game window behind a single mutex and hands it to whatever shows the
// frame. overlay_show copies the picture in; overlay_hide only marks it, and the next
// overlay_end_frame takes a marked picture away. While it is on, overlay_read lends its pixels to
// a callback, and overlay_compose scales them into a finished frame. frame_aspect and frame_area
// touch none of this state: they settle the frame's shape and its place in a window.
struct Overlay {
    std::vector<u32> pixels;
    u32 width = 0, height = 0;
    s32 x = 0, y = 0, drawn_width = 0, drawn_height = 0;  // in the frame
    bool is_on = false;
    bool ends_with_flip = false;
    u32 version = 0;
};

std::mutex lock;  // for the overlay, also while a reader uses it
Overlay overlay;

}  // namespace

void overlay_show(const u32* pixels, u32 width, u32 height, s32 x, s32 y, s32 drawn_width, s32 drawn_height) {
    // An empty picture changes nothing: the one shown before stays, and so does a pending hide.
    if (!pixels || !width || !height) {
        return;
    }
    const std::scoped_lock guard(lock);
    overlay.pixels.assign(pixels, pixels + size_t{width} * height);
    overlay.width = width;
    overlay.height = height;
    overlay.x = x;
    overlay.y = y;
    overlay.drawn_width = drawn_width > 0 ? drawn_width : s32{frame_width};
    overlay.drawn_height = drawn_height > 0 ? drawn_height : s32{frame_height};
    overlay.is_on = true;
    // Calls off a hide that still waits, or the next overlay_end_frame would take the new picture
    // away.
    overlay.ends_with_flip = false;
    ++overlay.version;
}

void overlay_hide() {
    const std::scoped_lock guard(lock);
    overlay.ends_with_flip = overlay.is_on;
}

void overlay_end_frame() {
    const std::scoped_lock guard(lock);
    if (overlay.ends_with_flip) {
        overlay.is_on = overlay.ends_with_flip = false;
    }
}

void overlay_read(void (*reader)(const PresentInfo* info, void* user), void* user) {
    PresentInfo info{.aspect = frame_aspect(), .width = frame_width, .height = frame_height};
    const std::scoped_lock guard(lock);
    if (overlay.is_on) {
        info.has_overlay = 1;
        info.overlay = overlay.pixels.data();
        info.overlay_width = overlay.width;
        info.overlay_height = overlay.height;
        info.overlay_x = overlay.x;
        info.overlay_y = overlay.y;
        info.overlay_drawn_width = static_cast<u32>(overlay.drawn_width);
        info.overlay_drawn_height = static_cast<u32>(overlay.drawn_height);
        info.overlay_version = overlay.version;
    }
    // The lock is still held, so the pixels cannot change under the reader. It must not call a
    // function that takes this lock again.
    reader(&info, user);
}

void overlay_compose(std::span<u32, frame_width * frame_height> frame, Aspect aspect) {
    const std::scoped_lock guard(lock);
    if (!overlay.is_on) {
        return;
    }
    s64 left = overlay.x, width = overlay.drawn_width;
    const s64 top = overlay.y, height = overlay.drawn_height;
    if (aspect == Aspect::sixteen_to_nine) {
        // The frame is stretched later: the overlay keeps its shape around the middle.
        constexpr s64 middle = frame_width / 2;
        // A picture at 0 with width 640 moves to 80 with width 480, which the later stretch by 4/3
        // undoes.
        left = (3 * left - 3 * middle) / 4 + middle;
        width = 3 * width / 4;
    }
    // Rows and columns count within the drawn picture and are cut to the frame: with left 600 and
    // width 100, only columns 0 to 39 are drawn.
    const s64 first_row = std::max<s64>(0, -top), last_row = std::min<s64>(height, frame_height - top);
    const s64 first = std::max<s64>(0, -left), last = std::min<s64>(width, frame_width - left);
    for (s64 i = first_row; i < last_row; ++i) {
        const u32* const row = &overlay.pixels[static_cast<size_t>(i * overlay.height / height) * overlay.width];
        u32* const out = &frame[static_cast<size_t>((top + i) * frame_width + left)];
        for (s64 j = first; j < last; ++j) {
            out[j] = row[j * overlay.width / width];
        }
    }
}

Aspect frame_aspect() {
    switch (app::boot_aspect()) {
        case app::Aspect16To9:
            return Aspect::sixteen_to_nine;
        case app::AspectStretch:
            return Aspect::stretch;
        default:
            return Aspect::four_to_three;
    }
}

graphics::Rect frame_area(Aspect aspect, u32 window_width, u32 window_height) {
    if (aspect == Aspect::stretch && window_width * 3 >= window_height * 4) {  // never narrower than the console's
        return {0, 0, window_width, window_height};
    }
    const u32 a = aspect == Aspect::sixteen_to_nine ? 16 : 4, b = aspect == Aspect::sixteen_to_nine ? 9 : 3;
    graphics::Rect area{.width = window_width, .height = window_height};
    // The side that runs out first sets the scale: 1920x1080 at 4:3 gives 1440x1080 with x at 240.
    if (window_height * a >= window_width * b) {
        area.height = window_width * b / a;
    } else {
        area.width = window_height * a / b;
    }
    area.x = static_cast<s32>((window_width - area.width) / 2);
    area.y = static_cast<s32>((window_height - area.height) / 2);
    return area;
}

}  // namespace gpu
