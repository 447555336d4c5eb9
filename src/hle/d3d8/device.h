// The one Direct3D device: what the title has set, and the renderer that draws with it.
#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <vector>

#include "gpu/backend.h"
#include "hle/d3d8_calls.h"
#include "nv2a/fixed_function_hlsl.h"

namespace d3d {

inline constexpr u32 pixel_shader_constants = 16;

/// What the title has bound: guest addresses and nothing else. These resources live on after their last release.
struct Bindings {
    std::array<Ptr<hle::TextureHeader>, nv2a::texture_stages> textures;
    std::array<Ptr<hle::GraphicsResource>, nv2a::texture_stages> palettes;
    std::array<Ptr<hle::GraphicsResource>, 16> streams;
    Ptr<hle::SurfaceHeader> colour, depth;            // what is drawn into
    Ptr<hle::SurfaceHeader> back_buffer, back_depth;  // the device's own
};

/// Parts of the title's state that the next draw has to look at again.
struct Changes {
    bool methods = true;     // words of the chip
    bool shading = true;     // texture stages, render states and the pixel shader
    bool transforms = true;  // and the sizes that they depend on, and the material
    bool lights = true;
};

struct Device {
    std::unique_ptr<gpu::Backend> backend;
    Bindings bound;
    std::vector<Ptr<hle::GraphicsResource>> released;  // but still bound

    nv2a::MethodWords methods = nv2a::method_words_initial();
    nv2a::FixedFunctionState fixed{};  // without what the title keeps itself
    u32 stream_stride = 0;             // of stream 0
    u32 vertex_format = 0;

    std::vector<nv2a::PixelShaderDefinition> pixel_shaders;
    u32 pixel_shader = 0;  // its number, from 1 on; 0: the texture stages
    std::array<std::optional<u32>, pixel_shader_constants> shader_constants;

    s32 draws = 0;                   // in this frame
    bool skips_frame = false;        // nothing is drawn to the screen in this frame, but textures may be
    bool has_drawn_nothing = false;  // the frame before had no draws at all, and has no fence yet

    /// Whether what is drawn now will not be seen.
    bool skips_drawing() const { return skips_frame && bound.colour == bound.back_buffer; }

    Changes changes;
    gpu::State state;  // as of the last draw; targets are always up to date
};

// "Every call into the renderer is made under this lock" is what the renderer relies on. It also guards the device.
extern std::mutex g_lock;
extern Device& g_device;

/// Brings the renderer's state up to date for a draw of such vertices.
void update_state(const gpu::Vertices& vertices);

/// Gives the title's state words and the chip's the values that a program of Direct3D 8 may count on.
void set_first_states();

/// Takes over the words of the surfaces that are drawn into.
void update_targets();

gpu::Surface surface_of(Ptr<hle::TextureHeader> header);

/// Frees a resource if it was released while it was bound, and is no longer.
void free_when_unbound(Ptr<hle::GraphicsResource> resource);

inline constexpr u32 blanks_per_second = 60;

/// Has each frame stay for so many vertical blanks, unless the player wants another pace.
void follow_vertical_blanks(u32 frame_blanks);

/// Holds the title back until the next frame may begin.
void pace_frame();

/// How many pictures a second are worth drawing when the player wants so many (see app::Settings::fps_limit). The
/// display's refresh rate counts where it does not hold back a renderer by itself; else it is 0.
u32 useful_frame_rate(u32 wanted, bool is_minimised, u32 unheld_refresh_rate);

/// Whether the title has waited for the last frame's blank by itself, as it does in movies.
bool title_keeps_pace();

/// Puts a resource into a place of g_device.bound.
template <class Resource>
void bind(Ptr<Resource>& place, Ptr<Resource> resource) {
    const Ptr<Resource> before = place;
    place = resource;
    if (before != resource) {
        free_when_unbound(before);
    }
}

}  // namespace d3d
