// Removes links between scene frames, destroys frames after a delay and marks what depends on a moved frame.
#pragma once

#include "title/scene/scene_frame.h"

namespace title {

/// A frame that waits for its end. It stands in the list where the frame had its link to its first child.
struct DeferredDestruction {
    Ptr<SceneFrame> frame;
    u16 countdown;  // runs of scene_link_release_deferred
    u16 unknown_6;
    u32 unknown_8;
    Ptr<DeferredDestruction> next;
};
static_assert(sizeof(DeferredDestruction) == 16);

/// Removes a link from the frames at both ends and frees it.
void scene_link_remove(Ptr<SceneFrame> frame, Ptr<SceneLink> link);

/// Destroys the frames whose delay has run out; returns true while others wait.
bool scene_link_release_deferred();

/// Takes a frame out of the list of those with a transform hook.
void scene_link_forget_hook(Ptr<SceneFrame> frame);

/// Marks every frame below a frame stale.
void scene_link_mark_stale(Ptr<SceneFrame> frame);

inline constexpr Ptr<Ptr<DeferredDestruction>> deferred_destructions{0x36D7E4};

}  // namespace title
