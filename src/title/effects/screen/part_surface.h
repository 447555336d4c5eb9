// Draws chosen parts of level models with a scrolling texture rendered for them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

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
    Ptr<u8> flags;           // one byte for each triangle: bits of its corners that are clear; always null
};
static_assert(sizeof(PartTriangleList) == 12);

// A level names the parts, which get their surface while their room is switched on.

void part_surface_init();
void part_surface_shutdown();

/// Gives the part of a room a moving surface; at most ten in a level.
void part_surface_register(Ptr<char> room_name, Ptr<char> part_name);
void part_surface_draw();

/// Lets the room table tell when a room is switched on and off.
void part_surface_register_callbacks();
void part_surface_bind(Ptr<RoomRecord> room, u32 unused);
void part_surface_unbind(Ptr<RoomRecord> room, u32 unused);

// Inner steps that the title's code can also reach.

/// Collects a part's triangles; null when there is no memory.
Ptr<PartTriangleList> part_surface_build_triangles(Ptr<ModelInstance> part);
void part_surface_release_triangles(Ptr<PartTriangleList> list);

/// Draws one surface in plain blue.
void part_surface_draw_direct(Ptr<ModelInstance> part, Ptr<PartTriangleList> list);

void part_surface_load_resources();
void part_surface_release_resources();
void part_surface_load_material();
void part_surface_release_material();

// These do what the functions of surface_effect do.

void part_surface_create_targets();
void part_surface_release_targets();
void part_surface_advance_scroll();
void part_surface_queue_part(Ptr<ModelInstance> part, Ptr<PartTriangleList> list);
void part_surface_draw_queue();

inline constexpr Ptr<Ptr<ResourceRecord>> part_surface_picture{0x34FAB4};      // needed while a part is bound
inline constexpr Ptr<Ptr<TextureRecord>> part_surface_picture_data{0x34FAB8};  // only while the surfaces are drawn
inline constexpr Array<PartSurfaceRecord, 10> part_surfaces{held<0x34FAC0>};

inline constexpr Ptr<u32> part_surface_count{0x34FCA4};  // used entries of part_surfaces

}  // namespace title
