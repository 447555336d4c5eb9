// Draws chosen parts of level models with a scrolling texture rendered for them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Model part that is drawn with a scrolling texture.
struct PartSurfaceRecord {
    Ptr<RoomRecord> room;  // that has the part
    char part_name[32];
    Ptr<ModelInstance> part;          // null while the room is switched off
    Ptr<PartTriangleList> triangles;  // null until the part's model is loaded
    Ptr<void> extra_block;            // always null; would be freed with the record
};
static_assert(sizeof(PartSurfaceRecord) == 48);

/// Triangles of a part that is drawn with a scrolling texture.
struct PartTriangleList {
    u32 count;
    Ptr<Vec3[3]> triangles;  // in the part's own space
    Ptr<void> extra_block;   // always null; would be freed with the list
};
static_assert(sizeof(PartTriangleList) == 12);

/// 1: drawn through the scrolling render targets.
inline constexpr Ptr<u32> part_surfaces_use_targets{0x34FAB0};

inline constexpr Ptr<Ptr<ResourceRecord>> part_surface_picture{0x34FAB4};      // needed while a part is bound
inline constexpr Ptr<Ptr<TextureRecord>> part_surface_picture_data{0x34FAB8};  // only while the surfaces are drawn
inline constexpr Ptr<PartSurfaceRecord> part_surfaces{0x34FAC0};               // 10 entries

/// Parts with triangles; the render targets exist while there are any.
inline constexpr Ptr<u32> built_part_surface_count{0x34FCA0};

inline constexpr Ptr<u32> part_surface_count{0x34FCA4};  // used entries of part_surfaces
inline constexpr Ptr<EffectMaterial> part_surface_material{0x34FCA8};
inline constexpr Ptr<Ptr<ResourceRecord>> part_surface_texture{0x34FD08};  // of the material
inline constexpr Ptr<Ptr<TextureRecord>> part_surface_texture_data{0x34FD0C};

/// Half size of the box in which a part's triangles are gathered.
inline constexpr Ptr<const f32> part_surface_reach{0x20BF44};

inline constexpr Ptr<char> part_surface_texture_name{0x20BF2C};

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
