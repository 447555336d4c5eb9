// Holds every object placed in the world, its parent and its place in this and the last frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Joins two frames by a link, with the identity when no matrices are given, and returns the half stored in b.
inline constexpr Original<Ptr<SceneLink>(Ptr<SceneFrame> a, Ptr<SceneFrame> b, u16 kind_a, u16 flags_a, u16 kind_b,
                                         u16 flags_b, const Mat4* local, const Mat4* previous_local)>
    scene_frame_link_create{0x0016A9B0};

/// Joins two frames by a link of the same kind on both sides, without placing either.
inline constexpr Original<void(Ptr<SceneFrame> a, Ptr<SceneFrame> b, u32 kind)> scene_frame_link_add{0x0016ABC0};

/// Marks every frame that has a transform hook, and all below it, out of date; run every frame.
inline constexpr Original<void()> scene_frame_invalidate_hooked{0x0016AC60};

/// Brings the two world matrices of an out-of-date frame up to date, its parents first.
inline constexpr Original<void(Ptr<SceneFrame> frame)> scene_frame_sync{0x0016ACB0};

/// Makes the previous matrix equal the current one, so that the frame does not glide from its old place.
inline constexpr Original<void(Ptr<SceneFrame> frame)> scene_frame_skip_blend{0x0016AE70};

/// Copies the frame's current place in the world; a frame 0 leaves out unchanged.
inline constexpr Original<void(Ptr<SceneFrame> frame, Mat4& out)> scene_frame_copy_world_matrix{0x0016AEE0};

/// Stores and returns the address of the frame's current world matrix, brought up to date.
inline constexpr Original<Ptr<Mat4>(Ptr<SceneFrame> frame, Ptr<Mat4>& out)> scene_frame_get_world_matrix{0x0016AF20};

/// Copies the four words at +48 of the frame.
inline constexpr Original<void(Ptr<SceneFrame> frame, Ptr<void> out)> scene_frame_get_extra_words{0x0016AFB0};

/// Shows the frame and what hangs below it when the flag is not 0, hides them when it is 0.
inline constexpr Original<void(Ptr<SceneFrame> frame, bool visible)> scene_frame_set_visible{0x0016B1A0};

/// Hides the frame and its model children.
inline constexpr Original<void(Ptr<SceneFrame> frame)> scene_frame_hide_models{0x0016B2B0};

/// Shows the frame and its model children.
inline constexpr Original<void(Ptr<SceneFrame> frame)> scene_frame_show_models{0x0016B300};

/// Creates a zero-filled frame record of a node type with a copy of the name and returns it.
inline constexpr Original<Ptr<SceneFrame>(Ptr<char> name, u32 node_type, u32 size)> scene_frame_create{0x0016B350};

/// Removes every link between two frames.
inline constexpr Original<void(Ptr<SceneFrame> frame, Ptr<SceneFrame> other)> scene_frame_unlink{0x0016B420};

/// Hangs the child under the parent and keeps its place in the world.
inline constexpr Original<void(Ptr<SceneFrame> parent, Ptr<SceneFrame> child, u32 flags)> scene_frame_attach{
    0x0016B480};

/// Hangs the child under the parent and takes its old world matrix as its place relative to the parent.
inline constexpr Original<void(Ptr<SceneFrame> parent, Ptr<SceneFrame> child, u32 flags)> scene_frame_attach_as_local{
    0x0016B540};

}  // namespace title
