// Makes a scene frame follow a node of a skeleton.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/scene/typed_object.h"

namespace title {

/// Lets a frame follow a bone; a typed object.
struct NodeAttachment : TypedObject {
    Ptr<PoseObject> pose;  // the skeleton that is followed
    s32 node;              // the node that is followed
};
static_assert(sizeof(NodeAttachment) == 36);

/// Class handler: writes the following frame's world matrices from the followed node and returns true.
inline constexpr Original<bool(Ptr<NodeAttachment> attachment, Ptr<SceneFrame> frame)> node_attachment_update_frame{
    0x00172230};

/// Creates the object that makes a scene frame follow a skeleton node.
inline constexpr Original<Ptr<NodeAttachment>(Ptr<PoseObject> pose, s32 node)> node_attachment_create{0x00172660};

/// Returns the last key index of an attachment animation, or 0xFFFF while its data is not loaded.
inline constexpr Original<u16(Ptr<PoseAnimation> animation)> node_attachment_get_last_key{0x00172680};

}  // namespace title
