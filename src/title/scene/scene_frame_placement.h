// Moves objects, also through portals into other zones, finds them by name and destroys them.
#pragma once

#include <concepts>

#include "title/scene/scene_frame.h"

namespace title {

/// Places the frame in the world. It stays below its parent, unless it may go through portals on the way.
void scene_frame_place(Ptr<SceneFrame> frame, const Mat4& world, bool through_portals = false);

/// Places it at a point, turned as before.
void scene_frame_place_at(Ptr<SceneFrame> frame, const Vec3& point);

/// Move the frame through portals on the way, to a point, where it is turned as before, or to a place.
void scene_frame_move(Ptr<SceneFrame> frame, const Vec3& point);
template <std::same_as<Mat4> Place>  // so that {x, y, z} is a point
void scene_frame_move(Ptr<SceneFrame> frame, const Place& place) {
    scene_frame_place(frame, place, true);
}

/// The frame that a frame hangs on: for the hero the root of his room; null without one.
Ptr<SceneFrame> scene_frame_parent(Ptr<SceneFrame> frame);

/// Hangs a frame below another and lets it stay where it is.
void scene_frame_change_parent(Ptr<SceneFrame> frame, Ptr<SceneFrame> parent);

/// Returns the frame beyond the first portal of the zone that a move of the frame crosses, or null.
Ptr<SceneFrame> scene_frame_find_portal_exit(Ptr<SceneFrame> frame, Ptr<SceneFrame> zone, const Mat4& world);

/// Returns the sector in which a frame lies: the next frame above it, or itself, that others move through portals to.
Ptr<SceneFrame> scene_frame_sector(Ptr<SceneFrame> frame);

/// The frame's place below its parent, or in the world when it has none.
void scene_frame_set_local_matrix(Ptr<SceneFrame> frame, const Mat4& matrix);
void scene_frame_get_local_matrix(Ptr<SceneFrame> frame, Mat4* out);

/// A place as seen from a frame, with which it moves from then on.
Mat4 place_on(const Mat4& place, Ptr<SceneFrame> frame);

/// Brings the frame's bounding box, centre and radius up to date.
void scene_frame_update_bounds(Ptr<SceneFrame> frame);

/// Finds a frame by name at or below the root, without regard to case and not through links with a flag of the mask.
Ptr<SceneFrame> scene_frame_find(Ptr<SceneFrame> root, Ptr<char> name, u32 link_mask);
Ptr<SceneFrame> scene_frame_find_step(Ptr<SceneFrame> frame, Ptr<char> name, u32 link_mask);

/// Removes all links, calls the type's destroy callback and frees the frame, at once or after a number of frames.
void scene_frame_destroy(Ptr<SceneFrame> frame);
void scene_frame_destroy_later(Ptr<SceneFrame> frame, u16 countdown);

/// Gives the frame's parent link a transform hook, or removes it with null.
void scene_frame_set_hook(Ptr<SceneFrame> frame, Ptr<TypedObject> hook);

/// The number of the next search through frames; it begins at 1, because new frames carry mark 0.
inline constexpr Ptr<u32> search_count{0x36EA20};

}  // namespace title
