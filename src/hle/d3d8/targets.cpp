// What is drawn into: the title's surfaces, the viewport and scissors on them, clearing and copying.
#include <algorithm>
#include <vector>

#include "hle/d3d8/device.h"

namespace hle {
namespace {

using d3d::g_device;
using d3d::g_lock;

Ptr<SurfaceHeader> add_reference(Ptr<SurfaceHeader> surface);
void set_viewport(const GraphicsViewport& viewport);
gpu::Rect viewport_area();
gpu::Rect whole(const gpu::Surface& surface);
template <class T>
u32 count_readable(Ptr<T> records, u32 count);
std::vector<gpu::Rect> read_rectangles(Ptr<GraphicsRectangle> rectangles, u32 count);

}  // namespace

GUEST_STDCALL(sub_001925C0, d3d_get_back_buffer);
// The title gets a reference of its own, which it has to release. The index is ignored, as there
// is one back buffer here.
Ptr<SurfaceHeader> d3d_get_back_buffer(u32) {
    const std::lock_guard lock(g_lock);
    return add_reference(g_device.bound.back_buffer);
}

GUEST_STDCALL(sub_00192BC0, d3d_get_render_target);
Ptr<SurfaceHeader> d3d_get_render_target() {
    const std::lock_guard lock(g_lock);
    return add_reference(g_device.bound.colour);
}

GUEST_STDCALL(sub_00192BE0, d3d_get_depth_surface);
Ptr<SurfaceHeader> d3d_get_depth_surface() {
    const std::lock_guard lock(g_lock);
    return add_reference(g_device.bound.depth);
}

GUEST_STDCALL(sub_00192340, d3d_set_render_target);
void d3d_set_render_target(Ptr<SurfaceHeader> colour, Ptr<SurfaceHeader> depth) {
    const std::lock_guard lock(g_lock);
    // Null leaves the colour target as it is, whereas a null depth surface takes depth away.
    if (colour) {
        d3d::bind(g_device.bound.colour, colour);
    }
    d3d::bind(g_device.bound.depth, depth);
    // Read back from the bindings rather than from the argument, which may be null.
    d3d_targets[0] = g_device.bound.colour;
    d3d_targets[1] = depth;
    // Must come before the next line, which takes the size of the new colour target from the
    // state.
    d3d::update_targets();
    const gpu::Rect area = whole(g_device.state.targets->colour);
    // A new target resets the viewport to its full size and the depth range to 0 to 1, so a title
    // that wants another viewport has to set it afterwards.
    set_viewport({0, 0, static_cast<u32>(area.right), static_cast<u32>(area.bottom), 0, 1});
}

GUEST_STDCALL(sub_00192C00, d3d_set_viewport);
void d3d_set_viewport(const GraphicsViewport& viewport) {
    const std::lock_guard lock(g_lock);
    set_viewport(viewport);
}

void d3d_keep_shape(bool keeps) {
    const std::lock_guard lock(g_lock);
    // Compares first, so that change() is reached only when the value really differs.
    if (g_device.state.targets->keeps_shape != keeps) {
        g_device.state.targets.change().keeps_shape = keeps;
    }
}

GUEST_STDCALL(sub_001935E0, d3d_set_scissors);
void d3d_set_scissors(u32 count, bool outside, Ptr<GraphicsRectangle> rectangles) {
    const std::lock_guard lock(g_lock);
    gpu::Targets& targets = g_device.state.targets.change();
    // Cleared first because read_rectangles may return fewer than scissor_count; the places left
    // over are then empty rectangles and not old ones.
    targets.scissors = {};
    targets.scissor_count = std::min<u32>(count, targets.scissors.size());
    // With a count of 0 there is nothing to exclude, so the flag is dropped.
    targets.scissors_exclude = outside && targets.scissor_count;
    std::ranges::copy(read_rectangles(rectangles, targets.scissor_count), targets.scissors.begin());
}

GUEST_STDCALL(sub_00194EC0, d3d_clear);
void d3d_clear(u32 count, Ptr<GraphicsRectangle> rectangles, u32 flags, u32 colour, f32 z, u32 stencil) {
    const std::lock_guard lock(g_lock);
    if (!g_device.backend || g_device.skips_drawing()) {
        return;
    }
    d3d::update_targets();
    // The area that may be cleared is the viewport cut to the target. For a 640x480 target with a
    // 320x240 viewport at the origin, a rectangle of 300, 200, 400, 300 shrinks to 300, 200, 320,
    // 240.
    const gpu::Rect all = whole(g_device.state.targets->colour), area = common_part(viewport_area(), all);
    std::vector<gpu::Rect> parts = count ? read_rectangles(rectangles, count) : std::vector{area};
    for (gpu::Rect& part : parts) {
        part = common_part(part, area);
    }
    std::erase_if(parts, gpu::is_empty);
    // Has to stand before the shortcut below: an empty list tells the backend to clear everything,
    // which is the opposite of having nothing to clear.
    if (parts.empty()) {
        return;
    }
    // Every part was cut to the target, so one that covers all of it makes the others needless.
    if (parts.front() == all) {
        parts.clear();
    }
    g_device.backend->clear(g_device.state, {flags, colour, std::clamp(z, 0.0f, 1.0f), static_cast<u8>(stencil)},
                            parts);
}

GUEST_STDCALL(sub_001926F0, d3d_set_copy_rects_state);
void d3d_set_copy_rects_state(Ptr<CopyState> copy_state, Ptr<void>) {
    constexpr u32 plain_copy = 3;
    static bool is_reported = false;
    // The state is not stored: any operation is copied plainly, and the first one that is not 3 is
    // reported once per run.
    if (copy_state && copy_state->operation != plain_copy && !is_reported) {
        is_reported = true;
        std::fprintf(stderr, "[D3D] copies with operation %u are made as plain copies\n", copy_state->operation);
    }
}

GUEST_STDCALL(sub_00192890, d3d_copy_rects);
void d3d_copy_rects(Ptr<SurfaceHeader> source, Ptr<GraphicsRectangle> rectangles, u32 count,
                    Ptr<SurfaceHeader> destination, Ptr<GraphicsPoint> points) {
    const std::lock_guard lock(g_lock);
    if (!g_device.backend || !source || !destination) {
        return;
    }
    const gpu::Surface from = d3d::surface_of(source), to = d3d::surface_of(destination);
    const gpu::Rect from_all = whole(from), to_all = whole(to);
    // Without rectangles the whole source is copied and the points are ignored. With both, the
    // count is limited by what is readable in either array, so points[i] below stays within guest
    // memory.
    const std::vector<gpu::Rect> wanted =
        rectangles && count ? read_rectangles(rectangles, points ? count_readable(points, count) : count)
                            : std::vector{from_all};
    std::vector<gpu::Rect> parts;
    std::vector<gpu::Point> places;
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        // What lies outside of either surface is left out on both.
        const s32 x = (points && rectangles ? points[i].x : wanted[i].left) - wanted[i].left;
        const s32 y = (points && rectangles ? points[i].y : wanted[i].top) - wanted[i].top;
        // The destination's bounds moved back into source coordinates, so one cut serves both
        // surfaces. Copying 0, 0, 50, 50 to the point 80, 90 of a 100x100 surface gives a target
        // of -80, -90, 20, 10 and leaves 0, 0, 20, 10.
        const gpu::Rect target = {to_all.left - x, to_all.top - y, to_all.right - x, to_all.bottom - y};
        const gpu::Rect part = common_part(common_part(wanted[i], from_all), target);
        if (is_empty(part)) {
            continue;
        }
        parts.push_back(part);
        // Shifted from the part after cutting, so a corner cut off the source moves the place as
        // well. Parts and places must stay paired by index.
        places.push_back({part.left + x, part.top + y});
    }
    if (!parts.empty()) {
        g_device.backend->copy(from, to, parts, places);
    }
}

/// What glows lies within the title's window: the rows above and below it stay black.
void scene_is_drawn() {
    const std::lock_guard lock(g_lock);
    if (g_device.backend && !g_device.skips_drawing()) {
        const gpu::Surface surface = d3d::surface_of(g_device.bound.colour);
        const gpu::Targets& targets = *g_device.state.targets;
        // A single scissor rectangle that includes its inside is taken for the window; with none,
        // several or an excluding one, the whole surface is used.
        const bool has_window = targets.scissor_count == 1 && !targets.scissors_exclude;
        g_device.backend->end_scene(surface, has_window ? targets.scissors[0] : whole(surface));
    }
}

namespace {

Ptr<SurfaceHeader> add_reference(Ptr<SurfaceHeader> surface) {
    if (surface) {
        ++surface->common;
    }
    return surface;
}

void set_viewport(const GraphicsViewport& viewport) {
    const auto number = [](u32 value) {
        // Capping before the conversion keeps the sums in viewport_area at 8192 or less, so its
        // casts to s32 cannot overflow whatever the title passes.
        constexpr u32 largest_side = 4096;  // of any surface
        return static_cast<f32>(std::min(value, largest_side));
    };
    const graphics::Viewport wanted{number(viewport.x),      number(viewport.y),  number(viewport.width),
                                    number(viewport.height), viewport.near_depth, viewport.far_depth};
    // An equal viewport changes nothing, which spares working out the transforms again.
    if (wanted != g_device.state.targets->viewport) {
        g_device.state.targets.change().viewport = wanted;
        g_device.changes.transforms = true;
    }
}

gpu::Rect viewport_area() {
    const graphics::Viewport& viewport = g_device.state.targets->viewport;
    // Right and bottom are the first column and row outside, as in whole, so the two can be cut
    // against each other.
    return {static_cast<s32>(viewport.x), static_cast<s32>(viewport.y), static_cast<s32>(viewport.x + viewport.width),
            static_cast<s32>(viewport.y + viewport.height)};
}

gpu::Rect whole(const gpu::Surface& surface) {
    const gpu::SurfaceLayout layout = gpu::surface_layout(surface);
    return {0, 0, static_cast<s32>(layout.width), static_cast<s32>(layout.height)};
}

/// How many of the records lie in guest memory, since their number may be rubbish.
template <class T>
u32 count_readable(Ptr<T> records, u32 count) {
    const guest::Region* const region = guest::memory_region(records.address);
    // The bytes from the records to the end of their region, or 0 when the address lies in none.
    // With 40 bytes left and records of 16 bytes, 2 are readable, and a partial third is not
    // counted.
    const u32 room = region ? region->size - (records.address - region->address) : 0;
    return std::min<u32>(count, room / sizeof(T));
}

std::vector<gpu::Rect> read_rectangles(Ptr<GraphicsRectangle> rectangles, u32 count) {
    // The result may be shorter than count, and is empty for a null pointer, so callers must go by
    // its size.
    std::vector<gpu::Rect> result(rectangles ? count_readable(rectangles, count) : 0);
    for (std::size_t i = 0; i < result.size(); ++i) {
        const GraphicsRectangle& from = rectangles[static_cast<std::ptrdiff_t>(i)];
        result[i] = {from.left, from.top, from.right, from.bottom};
    }
    return result;
}

}  // namespace

}  // namespace hle
