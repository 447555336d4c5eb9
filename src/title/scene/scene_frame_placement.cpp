// Moves, measures, finds and destroys frames.
#include "title/scene/scene_frame_placement.h"

#include "title/collision/collision_segment.h"
#include "title/maths/bounding_box.h"
#include "title/maths/matrix.h"
#include "title/scene/frame_destruction.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_link.h"
#include "title/system/heap.h"
#include "title/system/released.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Places scene frames, measures them, finds them by name and takes them out of the scene. A
// placement writes one matrix, the local one of the parent link or the world one of a frame
// without a parent, and marks what hangs below as stale. The portal test and the search by name
// share search_count: a frame whose visit_mark equals it has been visited, and raising the number
// makes old marks void. Both ways of destruction begin with leave_scene.
constexpr Number portal_tolerance{0x1FABB0, 0};

/// Moves the frame into the zone beyond the first portal on its way; false when it stays.
bool pass_portal(Ptr<SceneFrame> frame, const Mat4& world) {
    frame->visit_mark = *search_count;
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_parent]; link; link = link->next) {
        if (link->flags & SceneLink::hidden) {
            continue;
        }
        Ptr<SceneFrame> zone = scene_frame_find_portal_exit(frame, link->frame, world);
        if (!zone) {
            continue;
        }
        // Read before the unlink, because the hook is kept in the link that goes away.
        const Ptr<TypedObject> hook = link.as<ParentLink>()->hook;
        scene_frame_unlink(link->frame, frame);
        zone = scene_frame_sector(zone);
        // The frame may hang on the new sector already; without this it would be linked there
        // twice.
        scene_frame_unlink(zone, frame);
        scene_frame_attach(zone, frame, SceneLink::is_visitor);
        if (hook) {
            scene_frame_set_hook(frame, hook);
        }
        // The list has changed under the loop, so it must not go on; the caller starts again from
        // the new parent.
        return true;
    }
    return false;
}

void move_through_portals(Ptr<SceneFrame> frame, const Mat4& world) {
    constexpr int most_portals = 16;  // damaged zones could lead in a circle
    // scene_frame_find_portal_exit reads the stored world matrix as the start of the way, so it
    // has to be current.
    scene_frame_sync(frame);
    bool has_moved = true;
    for (int i = 0; has_moved && i < most_portals; ++i) {
        has_moved = pass_portal(frame, world);
        ++*search_count;
    }
}

// is_identity has to go, because scene_traversal_walk_node gives a child behind such a link its
// parent's matrix and would ignore the new one.
void set_local(ParentLink& link, const Mat4& matrix) {
    begin_new_matrix(link);
    link.locals[link.current & 1] = matrix;
    link.flags = static_cast<u16>(link.flags & ~SceneLink::is_identity);
}

void set_world(SceneFrame& frame, const Mat4& matrix) {
    begin_new_matrix(frame);
    frame.worlds[frame.current & 1] = matrix;
}

/// Whether a movement in the portal's own space goes through one of its outlines, from the front to the back.
bool crosses(const PortalOutline& outline, const Vec3& from, const Vec3& to) {
    const Vec3& corner = outline.points[0].xyz();
    const auto distance = [&](const Vec3& p) {
        const Vec3& n = outline.normal;
        return (n.x * p.x + n.y * p.y + n.z * p.z) - (n.x * corner.x + n.y * corner.y + n.z * corner.z);
    };
    // The start must lie at least the tolerance in front of the plane, on the side to which the
    // normal points, and the end no further in front than that. A movement along the normal cannot
    // meet both.
    if (distance(from) < portal_tolerance || distance(to) > portal_tolerance) {
        return false;
    }
    // The outline is cut into a fan of triangles around its first point: 5 points give 0-1-2,
    // 0-2-3 and 0-3-4. Fewer than three points give none.
    for (u32 i = 2; i < outline.point_count; ++i) {
        const Vec3 &b = outline.points[i - 1].xyz(), &c = outline.points[i].xyz();
        if (collision_segment_hits_triangle(from, corner, b, to, c, nullptr, nullptr)) {
            return true;
        }
    }
    return false;
}

/// Removes all links of the frame; false when there is none, or it waits for its end already.
bool leave_scene(Ptr<SceneFrame> frame) {
    if (!frame || !heap_is_block(frame)) {
        return false;
    }
    // A waiting frame keeps its list entry in links[0], which the loop below would take for a
    // link.
    for (Ptr<DeferredDestruction> entry = *deferred_destructions; entry; entry = entry->next) {
        if (entry->frame == frame) {
            return false;
        }
    }
    if (frame_destruction_listener) {
        frame_destruction_listener(frame);
    }
    for (const Ptr<SceneLink>& first : frame->links) {
        // The reference is to the head of the list within the frame, so each unlink brings up the
        // next link until it is null.
        while (first) {
            scene_frame_unlink(frame, first->frame);
        }
    }
    return true;
}

}  // namespace

void scene_frame_place_at(Ptr<SceneFrame> frame, const Vec3& point) {
    Mat4 world = scene_frame_world(frame);
    world.translation() = point;
    scene_frame_place(frame, world);
}

void scene_frame_move(Ptr<SceneFrame> frame, const Vec3& point) {
    Mat4 world = scene_frame_world(frame);
    world.translation() = point;
    scene_frame_move(frame, world);
}

Ptr<SceneFrame> scene_frame_sector(Ptr<SceneFrame> frame) {
    while (frame->parent_link() && !frame->is(SceneFrame::placement_root)) {
        frame = frame->parent_link()->frame;
    }
    return frame;
}

GUEST_FUNCTION(sub_0016B7C0, scene_frame_place);
void scene_frame_place(Ptr<SceneFrame> frame, const Mat4& world, bool through_portals) {
    if (!frame) {
        return;
    }
    // Has to come first: it can change the parent to which the local matrix below refers.
    if (through_portals) {
        move_through_portals(frame, world);
    }
    if (const Ptr<ParentLink> link = frame->parent_link()) {
        // Local times the parent's world must give the wanted world. With an unturned parent at x
        // = 10, a world place of x = 13 becomes x = 3.
        const Mat4 local = world * rigid_inverse(scene_frame_world(link->frame));
        set_local(*link, local);
        frame->set(SceneFrame::stale, true);
    } else {
        set_world(*frame, world);
    }
    scene_link_mark_stale(frame);
}

GUEST_FUNCTION(sub_0016B5D0, scene_frame_find_portal_exit);
Ptr<SceneFrame> scene_frame_find_portal_exit(Ptr<SceneFrame> frame, Ptr<SceneFrame> zone, const Mat4& world) {
    if (zone == frame || zone->visit_mark == *search_count) {
        return nullptr;
    }
    zone->visit_mark = *search_count;
    for (Ptr<SceneLink> link = zone->links[SceneLink::to_neighbour]; link; link = link->next) {
        const Ptr<PortalNode> portal = link->frame.as<PortalNode>();
        if ((link->flags & SceneLink::hidden) || portal->is(SceneFrame::portals_closed)) {
            continue;
        }
        const Mat4& place = scene_frame_world(portal);
        // Both ends of the way are brought into the portal's space, where its outlines are. The
        // start is the place that the frame still has.
        const Vec3 from = untransform(frame->worlds[frame->current & 1].translation(), place);
        const Vec3 to = untransform(world.translation(), place);
        for (u32 i = 0; i < portal->outline_count; ++i) {
            if (crosses(portal->outlines[i], from, to)) {
                // The first hit in the order of the list counts, not the nearest one.
                return portal_node_get_attached(portal);
            }
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_0016ADE0, scene_frame_set_local_matrix);
void scene_frame_set_local_matrix(Ptr<SceneFrame> frame, const Mat4& matrix) {
    if (const Ptr<ParentLink> link = frame->parent_link()) {
        set_local(*link, matrix);
        frame->set(SceneFrame::stale, true);
    } else {
        set_world(*frame, matrix);
    }
    scene_link_mark_stale(frame);
}

GUEST_FUNCTION(sub_0016AF50, scene_frame_get_local_matrix);
void scene_frame_get_local_matrix(Ptr<SceneFrame> frame, Mat4* out) {
    const Ptr<ParentLink> link = frame->parent_link();
    if (out) {
        const Mat4& world = scene_frame_world(frame);
        *out = link ? link->locals[link->current & 1] : world;
    }
}

GUEST_FUNCTION(sub_0016AFD0, scene_frame_update_bounds);
void scene_frame_update_bounds(Ptr<SceneFrame> frame) {
    if (!frame || frame->is(SceneFrame::has_bounds)) {
        return;
    }
    frame->set(SceneFrame::has_bounds, true);  // already now: frames can hang below each other in a circle
    BoundingBox box;
    // Children come first, so that they are measured when the type's callback measures this frame.
    scene_frame_for_each_child(frame, SceneLink::hidden, scene_frame_update_bounds);
    const auto bounds = node_types[frame->type].bounds;
    // Without a callback, or when it returns false, the flag is cleared again and the next call
    // measures anew.
    frame->set(SceneFrame::has_bounds, bounds && bounds(frame, box.low, box.high));
    const bool is_empty = box.low.x > box.high.x;
    frame->half_extents.xyz() = is_empty ? Vec3{} : box.half_extents();
    frame->centre.xyz() = is_empty ? Vec3{} : box.centre();
    // Half the diagonal of the box: half extents of 1, 2 and 2 give a radius of 3, which reaches
    // the corners.
    frame->radius = static_cast<f32>(length(frame->half_extents.xyz()));
}

GUEST_FUNCTION(sub_0016B170, scene_frame_find);
Ptr<SceneFrame> scene_frame_find(Ptr<SceneFrame> root, Ptr<char> name, u32 link_mask) {
    if (!root) {
        return nullptr;
    }
    const Ptr<SceneFrame> found = scene_frame_find_step(root, name, link_mask);
    // Ends this search by making its marks old. Whoever calls scene_frame_find_step directly has
    // to do the same afterwards.
    ++*search_count;
    return found;
}

GUEST_FUNCTION(sub_0016B100, scene_frame_find_step);
Ptr<SceneFrame> scene_frame_find_step(Ptr<SceneFrame> frame, Ptr<char> name, u32 link_mask) {
    // The mark keeps the search out of circles and of frames that several ways lead to.
    if (frame->visit_mark == *search_count) {
        return nullptr;
    }
    frame->visit_mark = *search_count;
    if (frame->name && text_equals(frame->name, name)) {
        return frame;
    }
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_child]; link; link = link->next) {
        if (!(link->flags & link_mask)) {
            if (const Ptr<SceneFrame> found = scene_frame_find_step(link->frame, name, link_mask)) {
                return found;
            }
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_0016B930, scene_frame_destroy);
void scene_frame_destroy(Ptr<SceneFrame> frame) {
    const Release release;
    // A frame that waits in deferred_destructions is refused, so it is not freed twice.
    if (!leave_scene(frame)) {
        return;
    }
    if (const auto destroy = node_types[frame->type].destroy) {
        destroy(frame);
    }
    heap_free(frame);
}

GUEST_FUNCTION(sub_0016B990, scene_frame_destroy_later);
void scene_frame_destroy_later(Ptr<SceneFrame> frame, u16 countdown) {
    if (!leave_scene(frame)) {
        return;
    }
    const auto entry = heap_new<DeferredDestruction>();
    if (!entry) {
        return;  // the frame stays behind, out of the scene
    }
    entry->frame = frame;
    // 0 and 1 both mean the next run of scene_link_release_deferred, 3 means the third.
    entry->countdown = countdown;
    entry->next = *deferred_destructions;
    frame->links[0] = entry.as<SceneLink>();
    *deferred_destructions = entry;
}

GUEST_FUNCTION(sub_0016ABF0, scene_frame_set_hook);
void scene_frame_set_hook(Ptr<SceneFrame> frame, Ptr<TypedObject> hook) {
    const Ptr<ParentLink> link = frame->parent_link();
    if (!link) {
        return;
    }
    // The list has an entry for a frame with a hook. Swapping one hook for another leaves the list
    // as it is, and without memory for the entry the hook is not set either.
    if (hook && !link->hook) {
        const Ptr<ListNode> node = heap_new<ListNode>();
        if (!node) {
            return;
        }
        list_node_insert(*hooked_frames, *node, frame);
    } else if (!hook && link->hook) {
        scene_link_forget_hook(frame);
    }
    link->hook = hook;
}

// The same formula as in scene_frame_place, but nothing is moved; the caller has to use the
// result.
Mat4 place_on(const Mat4& place, Ptr<SceneFrame> frame) {
    return place * rigid_inverse(scene_frame_world(frame));
}

Ptr<SceneFrame> scene_frame_parent(Ptr<SceneFrame> frame) {
    const Ptr<ParentLink> link = frame ? frame->parent_link() : nullptr;
    return link ? link->frame : nullptr;
}

void scene_frame_change_parent(Ptr<SceneFrame> frame, Ptr<SceneFrame> parent) {
    constexpr u32 moves_through_portals = 8;
    // The old link goes before the new one comes; with a null parent the frame is just taken off.
    if (const Ptr<SceneFrame> old_parent = scene_frame_parent(frame)) {
        scene_frame_unlink(frame, old_parent);
    }
    if (parent) {
        scene_frame_attach(parent, frame, moves_through_portals);
    }
}

}  // namespace title
