// What a draw depends on besides its vertices: the title's device state in the form that shaders and pipelines take.
//
// The front end keeps the title's own states (the chip's method words, texture stages, transforms, lights) and turns
// those that changed into the parts below, at the latest when something is drawn. A backend then copies the constants
// as they are and looks up shaders and pipelines by their keys; it makes those that are missing.
//
// Nothing here points into guest memory that a backend must still read later but texels, palettes and vertices.
// Headers of resources belong to the title, which may rewrite them after any draw: the front end copies their words
// into the state at each draw.
//
// Texels, palettes and vertices stay where the title has them. A backend reads them while it draws and keeps its own
// copies of textures. It must look at a texture again (by a hash, say) when its version changed, and once in each
// frame, since the title may have kept an address from long ago. It must not change what unfinished draws use before
// it has waited (see Backend::wait_for_resource). Dynamic vertex buffers are filled bit by bit between draws without a
// wait, so only the vertices that a draw names are sure to be there.
#pragma once

#include <algorithm>
#include <array>
#include <cstring>

#include "gpu/keys.h"
#include "gpu/surface.h"
#include "nv2a/method_codes.h"
#include "nv2a/shader_interface.h"
#include "platform/graphics/graphics.h"

namespace gpu {

/// A part of the state with a stamp: parts with equal stamps are equal, in every copy of the state. So whoever keeps
/// something made from a part only compares two numbers.
template <class T>
class Tracked {
  public:
    Tracked() = default;
    const T& operator*() const { return value_; }
    const T* operator->() const { return &value_; }
    u64 stamp() const { return stamp_; }

    /// Gives a new stamp only when something differs.
    void set(const T& value) {
        if (std::memcmp(&value, &value_, sizeof(T)) != 0) {
            change() = value;
        }
    }
    /// For writing a few fields; test first whether they differ.
    T& change() {
        stamp_ = ++latest_stamp;
        return value_;
    }

  private:
    // States are only written under the renderer's lock.
    static inline u64 latest_stamp = 0;
    u64 stamp_ = 0;
    T value_{};
};

/// As the title's records have it; right and bottom lie outside.
struct Rect {
    s32 left, top, right, bottom;
    bool operator==(const Rect&) const = default;
};
constexpr bool is_empty(const Rect& rect) {
    return rect.left >= rect.right || rect.top >= rect.bottom;
}
constexpr Rect common_part(const Rect& a, const Rect& b) {
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right), std::min(a.bottom, b.bottom)};
}
struct Point {
    s32 x, y;
};

/// Where pictures go. Sizes are the title's; a backend may draw larger.
struct Targets {
    Surface colour, depth;  // either may be missing
    graphics::Viewport viewport{.width = 640, .height = 480};
    std::array<Rect, 8> scissors{};
    u32 scissor_count = 0;          // 0: the whole viewport
    bool scissors_exclude = false;  // draw outside of them all instead of inside any
    bool keeps_shape = false;       // all that is drawn, in the middle of pictures that are wider than the title's
};

struct Texture {
    Surface surface;
    u32 palette_header = 0;   // guest address; 0: there is none
    u32 palette = 0;          // guest address of 256 words A8R8G8B8, for formats with a palette
    u32 palette_version = 0;  // as the surface's
    graphics::Sampler sampler;
};
using Textures = std::array<Texture, nv2a::texture_stages>;

struct Vertices {
    u32 format = 0;  // see nv2a::vertex_format
    u32 stride = 0;
    u32 buffer = 0;  // guest address of the header
    u32 data = 0;    // guest address of the vertices
    u32 version = 0;
};

struct State {
    Tracked<Targets> targets;
    Tracked<nv2a::DrawState> tests;
    Tracked<Textures> textures;
    Tracked<Vertices> vertices;

    Tracked<PixelKey> pixel;
    Tracked<FixedKey> vertex;
    Tracked<nv2a::PixelConstants> pixel_constants;
    Tracked<nv2a::ObjectConstants> object_constants;
    Tracked<nv2a::VertexConstants> vertex_constants;
    Tracked<nv2a::LightConstants> light_constants;  // only read by shaders with lighting
};
static_assert(std::is_trivially_copyable_v<State> && std::is_standard_layout_v<State>);

}  // namespace gpu
