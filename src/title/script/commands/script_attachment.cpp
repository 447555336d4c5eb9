// What hangs on a node of a model moves with it. The record that sees to that belongs to the object that hangs.
#include "title/script/commands/script_attachment.h"

#include <algorithm>
#include <utility>

#include "title/models/animation/node_attachment.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/script/commands/script_places.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"

namespace title {

// Ties scene frames to the nodes of a posed model. Both attach commands end in hang(), which finds
// the node, hangs the frame under the carrier's frame, creates the hook for the node and passes it
// to keep_hook(), which notes it in the hanging object's array. holds_something() looks for a hook
// in the parent links of the hooked frames, which tells keep_hook() what it can replace. Placing
// an object at a node makes no hook.
SCRIPT_COMMAND(sub_00048450, script_object_place_at_node);
void script_object_place_at_node(Ptr<NamedObject> object, Ptr<NamedObject> carrier, Ptr<char> node_name) {
    const Ptr<PoseObject> pose = carrier->models.pose;
    // A missing model yields -1 as well, so the one test below covers both cases.
    const s32 node = pose ? pose_object_find_node(pose, node_name) : -1;
    if (node < 0 || !object->frame) {
        return;
    }
    Mat4 place;
    pose_object_get_bind_matrix(pose, node, place);
    // The object's present world matrix is a factor here, so the result depends on where it stands
    // before the call.
    scene_frame_place(object->frame, place * scene_frame_world(object->frame));
    scene_frame_skip_blend(object->frame);
}

static bool holds_something(Ptr<TypedObject> hook) {
    for (const Ptr<SceneFrame> frame : records<SceneFrame>(*hooked_frames)) {
        const Ptr<ParentLink> link = frame->parent_link();
        if (link && link->hook == hook) {
            return true;
        }
    }
    return false;
}

/// Scripts hang the same thing up again and again. When the object can note no more hooks, the new one takes the place
/// of one that holds nothing any more.
static void keep_hook(NamedObject& object, Ptr<TypedObject> hook) {
    constexpr u8 hook_limit = 0xFF;
    if (object.hook_count == hook_limit) {
        const auto hooks = items(object.hooks, object.hook_count);
        const auto empty = std::ranges::find_if_not(hooks, holds_something);
        if (empty != hooks.end()) {
            // The new hook goes into the slot before the old one is destroyed, and the count stays
            // at 255.
            typed_object_destroy_with_members(std::exchange(*empty, hook));
        }
        return;
    }
    const u32 size = (object.hook_count + 1) * static_cast<u32>(sizeof(hook));
    // Pointer and count change only after the resize has succeeded; with 3 hooks noted, room for 4
    // is asked for.
    if (const Ptr<void> longer = heap_resize(object.hooks, size)) {
        object.hooks = longer.as<Ptr<TypedObject>>();
        object.hooks[object.hook_count++] = hook;
    }
}

/// Hangs a frame of the object on a node of the carrier's model.
static void hang(Ptr<NamedObject> object, Ptr<SceneFrame> frame, Ptr<NamedObject> carrier, Ptr<char> node_name,
                 u32 link_flags) {
    const s32 node = pose_object_find_node(carrier->models.pose, node_name);
    if (node < 0) {
        return;
    }
    // holds_something() reads the hook from the parent link, so the frame gets its new parent
    // before its hook.
    script_frame_hang(frame, carrier->frame, link_flags);
    const Ptr<NodeAttachment> hook = node_attachment_create(carrier->models.pose, node);
    scene_frame_set_hook(frame, hook);
    if (hook) {
        keep_hook(*object, hook);
    }
}

SCRIPT_COMMAND(sub_000484D0, script_object_attach_to_node);
void script_object_attach_to_node(Ptr<NamedObject> object, Ptr<NamedObject> carrier, Ptr<char> node_name) {
    const Ptr<PoseObject> pose = carrier->models.pose;
    if (!pose || !carrier->frame || !object->frame) {
        return;
    }
    // A frozen carrier's pose is resumed just for the search and the hook; hang() returns normally
    // even for an unknown node, so the pose is suspended again in either case.
    const bool is_unloaded = carrier->flags & NamedObject::frozen;
    if (is_unloaded) {
        pose_object_resume(pose, false);
    }
    hang(object, object->frame, carrier, node_name, SceneLink::is_visitor);
    if (is_unloaded) {
        pose_object_suspend(pose);
    }
}

SCRIPT_COMMAND(sub_000485B0, script_subframe_attach_to_node);
void script_subframe_attach_to_node(Ptr<NamedObject> object, Ptr<char> subframe, Ptr<char> node_name) {
    const Ptr<SceneFrame> frame = scene_frame_find(object->frame, subframe, own_parts_only);
    if (frame && object->models.pose) {
        hang(object, frame, object, node_name, 0);
    }
}

SCRIPT_COMMAND(sub_00048A30, script_subframe_show);
void script_subframe_show(Ptr<NamedObject> object, Ptr<char> subframe, bool is_shown) {
    if (const Ptr<SceneFrame> frame = scene_frame_find(object->frame, subframe, 0)) {
        frame->set(SceneFrame::hidden, !is_shown);
    } else if (const Ptr<RoomInstance> item = room_table_find_instance(subframe)) {
        // Only the hidden bit changes. The operators yield an int, hence the cast back to 16 bits.
        item->frame_flags = static_cast<u16>(is_shown ? item->frame_flags & ~SceneFrame::hidden
                                                      : item->frame_flags | SceneFrame::hidden);
    }
}

}  // namespace title
