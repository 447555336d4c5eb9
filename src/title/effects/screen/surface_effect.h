// Draws shimmering surfaces: off screen first, then composed with a moving pattern.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the pattern, two pixel shaders and three textures to draw into. Only the image knows the pattern, and in which
/// formats the textures are.
inline constexpr Original<void()> surface_effect_create{0x00139680};
inline constexpr Original<void(u32 width, u32 height), Registers<ECX, EAX>> surface_effect_create_pattern{0x00139010};

/// Releases the textures.
void surface_effect_release();

/// Takes a use of the screen grab that the surfaces show.
void surface_effect_reset();

/// Begin a frame's surfaces: move the patterns on, and add up to 32 meshes where their frames are.
void surface_effect_update();
void surface_effect_add_mesh(Ptr<SceneFrame> frame, Ptr<PartTriangleList> mesh);

/// Draws these surfaces.
void surface_effect_draw();

// The steps of that

/// Draws the meshes off screen, composes them with the patterns and draws them on the screen. The states and constants
/// of its draws are in the image.
inline constexpr Original<void()> surface_effect_pass_draw{0x00139800};
void surface_effect_pass_draw_mesh(u32 index);

void surface_effect_create_compose_shader();
void surface_effect_create_mesh_shader();

inline constexpr Ptr<u32> surface_mesh_count{0x355AB0};
inline constexpr Ptr<Ptr<hle::TextureHeader>> surface_composed_texture{0x355AB4};  // third render target, 256 x 256
inline constexpr Ptr<Ptr<hle::TextureHeader>> surface_pattern{0x355AB8};           // 256 x 256

}  // namespace title
