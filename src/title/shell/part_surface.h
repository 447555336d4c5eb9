// Draws chosen parts of level models with a scrolling texture rendered for them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Entity-list callback when an entity is switched on: binds the parts registered for it.
inline constexpr Original<void(Ptr<RoomRecord> entity, u32 user_word)> part_surface_bind{0x000F4AA0};

/// Entity-list callback when an entity is switched off: releases its bound parts.
inline constexpr Original<void(Ptr<RoomRecord> entity, u32 user_word)> part_surface_unbind{0x000F4B80};

/// Level set-up: loads the module's material and texture and empties its table.
inline constexpr Original<void()> part_surface_init{0x000F4CB0};

/// Level tear-down: frees all triangle lists, render targets and resources.
inline constexpr Original<void()> part_surface_shutdown{0x000F4D00};

/// Registers one part of a named entity for the surface effect; at most ten in a level.
inline constexpr Original<void(Ptr<char> entity_name, Ptr<char> part_name)> part_surface_register{0x000F4D90};

/// Registers the bind and unbind callbacks with the entity list.
inline constexpr Original<void()> part_surface_register_callbacks{0x000F4E10};

/// Each frame: builds missing triangle lists and draws the surfaces of active entities.
inline constexpr Original<void()> part_surface_draw{0x000F4E30};

/// Collects the part's collision triangles into a new triangle list.
inline constexpr Original<Ptr<PartTriangleList>(Ptr<ModelInstance> part)> part_surface_build_triangles{0x000F4FB0};

/// Frees a triangle list with its arrays.
inline constexpr Original<void(Ptr<PartTriangleList> list)> part_surface_release_triangles{0x000F52D0};

/// Loads the material and takes a use of the shared render-target resource.
inline constexpr Original<void()> part_surface_load_resources{0x000F5300};

/// Releases the material and drops the use of the shared render-target resource.
inline constexpr Original<void()> part_surface_release_resources{0x000F5310};

/// Forwards to the render-target facility's creation of its targets.
inline constexpr Original<void()> part_surface_create_targets{0x000F5320};

/// Forwards to the render-target facility's release of its targets.
inline constexpr Original<void()> part_surface_release_targets{0x000F5330};

/// Forwards to the render-target facility's per-frame scroll step.
inline constexpr Original<void()> part_surface_advance_scroll{0x000F5340};

/// Forwards one part with its triangle list to the render-target facility's queue.
inline constexpr Original<void(Ptr<ModelInstance> part, Ptr<PartTriangleList> list)> part_surface_queue_part{
    0x000F5350};

/// Forwards to the render-target facility's draw of its queue.
inline constexpr Original<void()> part_surface_draw_queue{0x000F5360};

/// Initialises the module's effect material and loads its texture.
inline constexpr Original<void()> part_surface_load_material{0x000F5370};

/// Releases the texture and the textures of the effect material.
inline constexpr Original<void()> part_surface_release_material{0x000F53C0};

/// Draws one triangle list with the module's material, without the render targets.
inline constexpr Original<void(Ptr<ModelInstance> part, Ptr<PartTriangleList> list)> part_surface_draw_direct{
    0x000F53E0};

}  // namespace title
