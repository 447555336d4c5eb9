// The operations through which the title's drawing reaches a renderer.
//
// All are called under the renderer's lock, so one at a time. What the arguments point to is lent for the call only.
// Rendered memory is named by its contiguous_address, all other resources by the address of their header.
// The defaults are those of a renderer whose work is always finished when a call returns.
#pragma once

#include <memory>
#include <span>

#include "gpu/state.h"
#include "nv2a/triangle_lists.h"

namespace gpu {

enum ClearFlags : u32 { clear_depth = 1, clear_stencil = 2, clear_colour = 0xF0 };

struct ClearValues {
    u32 flags = 0;   // any bit of clear_colour clears the colours
    u32 colour = 0;  // A8R8G8B8
    f32 depth = 1;
    u8 stencil = 0;
};

struct DrawCall {
    nv2a::Primitive primitive = nv2a::Primitive::triangles;
    u32 first = 0;  // vertex; added to each index when there are any
    u32 count = 0;  // of indices, or else of vertices
    const u16* indices = nullptr;
    std::span<const std::byte> vertices;  // when not empty, they take the place of the state's buffer
};

/// Red, green and blue.
struct GammaRamp {
    u8 channels[3][256];
};

class Backend {
  public:
    virtual ~Backend() = default;

    /// Comes first, once, with the size of the title's back buffer. False: no renderer could be started.
    virtual bool init(u32 width, u32 height) = 0;

    /// Clears the state's targets, whole when there are no rectangles.
    virtual void clear(const State& state, const ClearValues& values, std::span<const Rect> rects) = 0;
    virtual void draw(const State& state, const DrawCall& call) = 0;

    /// Copies each rectangle to the point with the same index; missing points are the rectangles' own places, no
    /// rectangles at all the whole surface.
    virtual void copy(const Surface& source, const Surface& destination, std::span<const Rect> rects,
                      std::span<const Point> points) = 0;

    /// Tells that the scene is drawn into this part of the surface. Flat pictures may follow, which do not glow.
    virtual void end_scene(const Surface& /*surface*/, const Rect& /*part*/) {}

    /// Shows the surface as the finished frame.
    virtual void present(const Surface& surface) = 0;
    /// Whether the last finished frame has yet to reach the display.
    virtual bool is_presenting() { return false; }

    /// Brings what was rendered into this memory back to the title, which is about to read it.
    virtual void sync(u32 data) = 0;

    /// The same for a title that must not wait: gives it a finished late copy if there is one, and starts the next.
    virtual void sync_late(u32 data) {
        if (!deliver_late(data)) {
            sync(data);
        }
        record_late(data);
    }
    /// Puts a finished late copy into guest memory; false when there is none. May run beside other operations.
    virtual bool deliver_late(u32 /*data*/) { return false; }
    /// Starts a late copy of what has been rendered up to here.
    virtual void record_late(u32 /*data*/) {}

    /// The title is about to give this memory back: what was rendered into it must not go there any more.
    virtual void forget(u32 /*data*/, u32 /*size*/) {}

    /// Hands all work to the card.
    virtual void flush() = 0;
    virtual void set_gamma(const GammaRamp& ramp) = 0;

    /// Darkens corners by the depths of the state's targets. No title asks for it yet, and the renderer leaves it out.
    virtual void darken_corners(const State& /*state*/, const std::array<f32, 10>& /*parameters*/) {}

    /// A number for the work up to here; 0 is always finished.
    virtual u32 fence() { return ++fence_; }
    virtual bool fence_is_pending(u32 /*fence*/) { return false; }
    virtual void wait_for_fence(u32 /*fence*/) {}

    /// Whether unfinished work still reads or writes the resource.
    virtual bool is_busy(u32 /*header*/) { return false; }
    virtual void wait_for_resource(u32 /*header*/) {}
    /// The header is about to be freed: whatever gets its place is another resource, which nothing has used yet.
    virtual void forget_resource(u32 /*header*/) {}

  private:
    u32 fence_ = 0;
};

/// The renderer that draws on the computer's card, on the calling thread.
std::unique_ptr<Backend> create_backend();

/// Lets another backend work on a thread of its own, a frame behind the title at most. Its own init comes first.
std::unique_ptr<Backend> create_threaded_backend(std::unique_ptr<Backend> inner);

}  // namespace gpu
