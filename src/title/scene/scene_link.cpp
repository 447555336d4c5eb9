// The inner side of links between scene frames.
#include "title/scene/scene_link.h"

#include "title/system/heap.h"
#include "title/system/released.h"

namespace title {

// Cuts links between frames, ends frames whose delay has run out and hands the stale mark down. A
// link has an end in the list of each of its two frames, and both are taken out before the memory
// is freed. Taking off the end towards a parent also removes the frame from hooked_frames.
void scene_link_forget_hook(Ptr<SceneFrame> frame) {
    for (Ptr<ListNode> node = hooked_frames->first; node; node = node->next) {
        if (node->owner == frame) {
            list_node_unlink(*node);
            heap_free(node);
            return;
        }
    }
}

/// Takes one end of a link out of its frame's list; false when it is not there.
static bool unlink_end(Ptr<SceneFrame> frame, Ptr<SceneLink> link) {
    if (link->kind >= std::size(frame->links)) {
        return false;
    }
    Ptr<SceneLink>* place = &frame->links[link->kind];
    while (*place && *place != link) {
        place = &(*place)->next;
    }
    if (!*place) {
        return false;
    }
    if (link->kind == SceneLink::to_parent) {
        scene_link_forget_hook(frame);
    }
    *place = link->next;
    return true;
}

GUEST_FUNCTION(sub_0016A840, scene_link_remove);
void scene_link_remove(Ptr<SceneFrame> frame, Ptr<SceneLink> link) {
    if (unlink_end(frame, link)) {
        // link->frame is the frame at the other end, and the partner stands in its list.
        unlink_end(link->frame, link->partner);
        heap_free(std::min(link, link->partner));  // both ends are one block
    }
}

GUEST_FUNCTION(sub_0016A8F0, scene_link_release_deferred);
bool scene_link_release_deferred() {
    if (!*deferred_destructions) {
        return false;
    }
    const Release release;
    Ptr<DeferredDestruction>* place = deferred_destructions.get();
    while (const Ptr<DeferredDestruction> entry = *place) {
        // Entries that still wait stay in place; a countdown of 0 is due at once.
        if (entry->countdown && --entry->countdown) {
            place = &entry->next;
            continue;
        }
        *place = entry->next;
        const Ptr<SceneFrame> frame = entry->frame;
        heap_free(entry);
        // The slot still points to the freed entry, and the callback must not take that for a
        // link.
        frame->links[0] = nullptr;
        if (const auto destroy = node_types[frame->type].destroy) {
            destroy(frame);
        }
        heap_free(frame);
    }
    return *deferred_destructions != nullptr;
}

GUEST_FUNCTION(sub_0016A980, scene_link_mark_stale);
void scene_link_mark_stale(Ptr<SceneFrame> frame) {
    scene_frame_for_each_child(frame, 0, [&](Ptr<SceneFrame> child) {
        // What is below a stale frame counts as marked already; this also ends the walk in a
        // circle.
        if (!child->is(SceneFrame::stale)) {
            child->set(SceneFrame::stale, true);
            scene_link_mark_stale(child);
        }
    });
}

}  // namespace title
