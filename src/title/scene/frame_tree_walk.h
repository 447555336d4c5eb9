// Measures, draws and fades whole trees of scene frames for other modules.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Widens a box by the boxes of all visible model instances below a frame, relative to a reference frame if given.
inline constexpr Original<void(Ptr<SceneFrame> frame, Vec3& mins, Vec3& maxs, Ptr<SceneFrame> reference)>
    frame_tree_walk_get_bounds{0x0013F550};

/// Draws a frame and its children at once through the draw callbacks of their node types.
inline constexpr Original<void(Ptr<SceneFrame> frame)> frame_tree_walk_draw{0x0013F6F0};

/// Makes private copies of the materials of the model parts and stores their address in the list word.
inline constexpr Original<void(Ptr<SceneFrame> frame, Ptr<Ptr<void>> list)> frame_tree_walk_copy_materials{0x0013F810};

/// Sets the opacity of all private material copies of a model instance.
inline constexpr Original<void(Ptr<SceneFrame> frame, Ptr<Ptr<void>> list, f32 opacity)> frame_tree_walk_set_opacity{
    0x0013F900};

}  // namespace title
