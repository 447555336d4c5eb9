// Draws shimmering surfaces: off screen first, then composed with a moving pattern.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<PartTriangleList>> surface_meshes{0x3559A8};  // 32 entries; of this frame
inline constexpr Ptr<u32> surface_compose_shader{0x355A28};            // handle of a pixel shader
inline constexpr Ptr<Ptr<SceneFrame>> surface_mesh_frames{0x355A30};   // 32 entries; place the meshes
inline constexpr Ptr<u32> surface_mesh_count{0x355AB0};
inline constexpr Ptr<Ptr<hle::TextureHeader>> surface_composed_texture{0x355AB4};  // third render target, 256 x 256
inline constexpr Ptr<Ptr<hle::TextureHeader>> surface_pattern{0x355AB8};           // 256 x 256

/// First render target, 256 x 256: the meshes.
inline constexpr Ptr<Ptr<hle::TextureHeader>> surface_drawn_texture{0x355ABC};

/// Second render target, 256 x 256: copy of the first.
inline constexpr Ptr<Ptr<hle::TextureHeader>> surface_copied_texture{0x355AC0};

inline constexpr Ptr<u32> surface_mesh_shader{0x355AC4};     // handle of a pixel shader
inline constexpr Ptr<f32> surface_scroll{0x355AC8};          // 0 to 1
inline constexpr Ptr<f32> surface_counter_scroll{0x355ACC};  // 0 to 1

inline constexpr Ptr<const f32> surface_counter_scroll_rate{0x20C848};  // how far the second scroll moves in a second

/// Creates the surface effect's texture and fills its levels with a smooth periodic pattern.
inline constexpr Original<void(u32 width, u32 height), Registers<ECX, EAX>> surface_effect_create_pattern{0x00139010};

/// Creates the pixel shader that composes the effect's textures.
inline constexpr Original<void()> surface_effect_create_compose_shader{0x001392D0};

/// Creates the pixel shader that draws the surface meshes on screen.
inline constexpr Original<void()> surface_effect_create_mesh_shader{0x00139360};

/// Draws one registered surface mesh with the current state, with white vertex colours taken from its flags.
inline constexpr Original<void(u32 index)> surface_effect_pass_draw_mesh{0x00139430};

/// Creates the surface effect's pattern, two pixel shaders and three render target textures.
inline constexpr Original<void()> surface_effect_create{0x00139680};

/// Releases the surface effect's four textures.
inline constexpr Original<void()> surface_effect_release{0x00139700};

/// Moves the two scroll offsets on by the frame time and empties the list of meshes.
inline constexpr Original<void()> surface_effect_update{0x00139750};

/// Registers a triangle mesh and the frame that places it for this frame's surface effect.
inline constexpr Original<void(Ptr<SceneFrame> frame, Ptr<PartTriangleList> mesh)> surface_effect_add_mesh{0x001397C0};

/// Takes a use of the shared screen grab and empties the list of meshes.
inline constexpr Original<void()> surface_effect_reset{0x001397F0};

/// Renders the registered meshes off screen, composes them with the scrolling pattern and draws them on screen.
inline constexpr Original<void()> surface_effect_pass_draw{0x00139800};

/// Runs the surface effect's pass when meshes are registered, restores the full screen and empties the list.
inline constexpr Original<void()> surface_effect_draw{0x0013AD20};

}  // namespace title
