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

/// Creates the object that makes a scene frame follow a node. It can play movement tracks of its own.
Ptr<NodeAttachment> node_attachment_create(Ptr<PoseObject> pose, s32 node);

// Handlers of the object type; track_player_release_member is the third.

bool node_attachment_update_frame(Ptr<NodeAttachment> attachment, Ptr<SceneFrame> frame);
u16 node_attachment_get_last_key(Ptr<PoseAnimation> animation);

}  // namespace title
