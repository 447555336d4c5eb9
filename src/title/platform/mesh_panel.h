// Makes scene nodes that draw a small set of textured sprites, such as particles and signs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Frees a panel's vertex data; the node stays and draws nothing.
inline constexpr Original<void(Ptr<MeshPanelNode> node)> mesh_panel_free_vertices{0x00169E00};

/// Makes a panel node from its definition and loads its texture.
inline constexpr Original<Ptr<MeshPanelNode>(Ptr<char> name, Ptr<ParticleNodeDesc> definition)> mesh_panel_create{
    0x00169E20};

/// Releases a panel's texture and vertex data when its node goes.
inline constexpr Original<void(Ptr<MeshPanelNode> node)> mesh_panel_release{0x00169F30};

/// Draws a panel, or puts a blended one on the scene draw list for later.
inline constexpr Original<void(Ptr<MeshPanelNode> node, const Mat4& matrix, bool deferred)> mesh_panel_draw{0x0016A220};

/// Registers the panel node type on first use and counts the users.
inline constexpr Original<void()> mesh_panel_register_type{0x0016A370};

}  // namespace title
