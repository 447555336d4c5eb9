// Keeps the list of object kinds in the scene with what draws, measures and destroys each.
#pragma once

#include "guest/guest.h"

namespace title {

struct SceneFrame;

/// Draws a frame; what is see-through puts itself on the draw list, from which it is drawn a second time.
using NodeDraw = void(Ptr<SceneFrame> frame, const Mat4& world, bool from_draw_list);

/// One kind of scene frame. Its handle, the index in the table, stands in each frame of the kind.
struct NodeType {
    u8 is_used;
    u8 unknown_1[3];
    AnyCallback draw;      // a NodeDraw
    AnyCallback draw_end;  // void(Ptr<SceneFrame>), called when all below a frame is drawn
    Callback<void(Ptr<SceneFrame> frame)> destroy;
    /// Widens a box by what the frame holds; returns false while the result may still change.
    Callback<bool(Ptr<SceneFrame> frame, Vec3& minimum, Vec3& maximum)> bounds;
};
static_assert(sizeof(NodeType) == 20);

inline constexpr u32 node_type_limit = 128;
inline constexpr Ptr<NodeType> node_types{0x36CDD0};

/// Copies a type into the first free place and returns its handle. When the table is full, that is logged and the
/// result is the handle of the plain type, which does nothing.
u32 node_type_register(const NodeType& type);
void node_type_release(u32 handle);

/// Empties the table and registers the plain type on its first call; counts every call.
void node_type_start_module();

/// The handle of the type that does nothing: such frames only hold others.
inline constexpr Ptr<u32> plain_node_type{0x36D7D0};

/// The handle of the type that model instances have.
inline constexpr Ptr<u32> model_node_type{0x36D918};

}  // namespace title
