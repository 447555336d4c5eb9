// Moves objects, also through portals into other zones, finds them by name and destroys them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives the frame's parent link a transform hook, or removes it with 0.
inline constexpr Original<void(Ptr<SceneFrame> frame, Ptr<TypedObject> hook)> scene_frame_set_hook{0x0016ABF0};

/// Places the frame relative to its parent, or in the world when it has none.
inline constexpr Original<void(Ptr<SceneFrame> frame, const Mat4& matrix)> scene_frame_set_local_matrix{0x0016ADE0};

/// Copies the frame's place relative to its parent, or in the world when it has none.
inline constexpr Original<void(Ptr<SceneFrame> frame, Mat4* out)> scene_frame_get_local_matrix{0x0016AF50};

/// Brings the frame's bounding box, centre and radius up to date.
inline constexpr Original<void(Ptr<SceneFrame> frame)> scene_frame_update_bounds{0x0016AFD0};

/// Searches one frame and then its children for a name and returns the match, or 0.
inline constexpr Original<Ptr<SceneFrame>(Ptr<SceneFrame> frame, Ptr<char> name, u32 link_mask)> scene_frame_find_step{
    0x0016B100};

/// Finds a frame by name at or below the root, without regard to case, and returns it, or 0.
inline constexpr Original<Ptr<SceneFrame>(Ptr<SceneFrame> root, Ptr<char> name, u32 link_mask)> scene_frame_find{
    0x0016B170};

/// Returns the frame beyond the first portal of the zone that the move crosses, or 0.
inline constexpr Original<Ptr<SceneFrame>(Ptr<SceneFrame> frame, Ptr<SceneFrame> zone, const Mat4& world)>
    scene_frame_find_portal_exit{0x0016B5D0};

/// Places the frame in the world and, with the flag, lets it change its zone through portals on the way.
inline constexpr Original<void(Ptr<SceneFrame> frame, const Mat4& world, bool through_portals)> scene_frame_place{
    0x0016B7C0};

/// Removes all links, calls the node type's destroy callback and frees the frame.
inline constexpr Original<void(Ptr<SceneFrame> frame)> scene_frame_destroy{0x0016B930};

/// Removes all links and queues the frame to be destroyed after a number of frames.
inline constexpr Original<void(Ptr<SceneFrame> frame, u16 countdown)> scene_frame_destroy_later{0x0016B990};

}  // namespace title
