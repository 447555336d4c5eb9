// Keeps the textures, shaders and list of meshes of the shimmering surface effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates the surface effect's texture and fills its levels with a smooth periodic pattern.
inline constexpr Original<void(u32 width, u32 height), Registers<ECX, EAX>> surface_effect_create_pattern{0x00139010};

/// Creates the pixel shader that composes the effect's textures.
inline constexpr Original<void()> surface_effect_create_compose_shader{0x001392D0};

/// Creates the pixel shader that draws the surface meshes on screen.
inline constexpr Original<void()> surface_effect_create_mesh_shader{0x00139360};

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

/// Runs the surface effect's pass when meshes are registered, restores the full screen and empties the list.
inline constexpr Original<void()> surface_effect_draw{0x0013AD20};

}  // namespace title
