// Makes scene nodes that draw a small set of textured sprites, such as particles and signs.
#pragma once

#include "guest/guest.h"
#include "title/drawing/material_block.h"
#include "title/drawing/sprite_batch.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"

namespace title {

/// Scene frame that draws a set of textured sprites.
struct MeshPanelNode : SceneFrame {
    Ptr<BufferRecord> sprite_list;
    Ptr<ResourceRecord> textures[4];  // the first one is its own; the creator keeps the others
    MaterialBlock material;           // gets its textures at each draw
    u32 sprite_count;
    Ptr<Sprite> sprites;       // stride bytes each; null: it draws nothing
    u32 stride;                // bytes from sprite to sprite, 44 or more
    u32 draw_flags;            // bits of SpriteFlag
    Ptr<TypedObject> handler;  // evaluated before each draw; may be null
    u8 unknown_348[4];
};
static_assert(sizeof(MeshPanelNode) == 352);

/// Description from which a mesh panel is made.
struct ParticleNodeDesc {
    char name[128];                   // of the node and of its texture file
    Ptr<ResourceRecord> textures[4];  // the first one comes from the name instead
    MaterialBlock material;
    u32 sprite_count;
    Ptr<Sprite> sprites;  // first values, 44 bytes each; may be null
    u32 stride;           // of the node's sprites; 0: 44
    u32 draw_flags;       // bits of SpriteFlag
};
static_assert(sizeof(ParticleNodeDesc) == 244);

/// Frees a panel's vertex data; the node stays and draws nothing.
void mesh_panel_free_vertices(Ptr<MeshPanelNode> node);

/// Makes a panel node from its definition and loads its texture; null when there is no memory.
Ptr<MeshPanelNode> mesh_panel_create(Ptr<char> name, Ptr<ParticleNodeDesc> definition);

/// Releases a panel's texture and vertex data when its node goes.
void mesh_panel_release(Ptr<MeshPanelNode> node);

/// Draws a panel, or puts a blended one on the scene draw list for later.
void mesh_panel_draw(Ptr<MeshPanelNode> node, const Mat4& matrix, bool deferred);

/// Registers the panel node type on first use and counts the users.
void mesh_panel_register_type();

inline constexpr Ptr<u32> mesh_panel_type{0x36CC10};  // node type

}  // namespace title
