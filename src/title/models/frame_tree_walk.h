// Measures, draws and fades whole trees of scene frames for other modules.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Widens a box by the boxes of all visible models of a tree, as seen from a reference frame if there is one.
void frame_tree_walk_get_bounds(Ptr<SceneFrame> frame, Vec3& mins, Vec3& maxs, Ptr<SceneFrame> reference);

/// Draws a tree at once, in the order of its frames.
void frame_tree_walk_draw(Ptr<SceneFrame> frame);

/// Gives a model materials of its own, one for each part, which the caller can blend and owns. The list is null for
/// other frames, and while the model is not loaded.
void frame_tree_walk_copy_materials(Ptr<SceneFrame> frame, Ptr<Ptr<ModelMaterial>> list);

/// Sets the opacity of these materials.
void frame_tree_walk_set_opacity(Ptr<SceneFrame> frame, Ptr<Ptr<ModelMaterial>> list, f32 opacity);

}  // namespace title
