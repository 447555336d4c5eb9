// List objects hang under the objects that they belong to.
#include "title/objects/list_objects.h"

#include "guest/substitute.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

GUEST_FUNCTION(sub_0013B930, list_object_detach)
void list_object_detach(Ptr<NamedObject> object) {
    Ptr<SceneLink> link = object->frame ? object->frame->links[SceneLink::to_child] : nullptr;
    while (link) {
        const Ptr<SceneFrame> child = link->frame;
        link = link->next;
        if (child->type == *list_object_node_type) {
            scene_frame_destroy(child);
        }
    }
}

GUEST_FUNCTION(sub_0013B9E0, list_object_detach_entry)
void list_object_detach_entry(Ptr<NamedObject> object) {
    list_object_detach(object);
}

/// Which classes have such an object is known to the game alone; here, it lies below what can be picked up.
static void attach(Ptr<NamedObject> object) {
    if (object->class_number != ObjectClass::collectible || !object->frame) {
        return;
    }
    if (const Ptr<ListObject> below = list_object_create(object->name)) {
        scene_frame_attach_as_local(object->frame, below, 0);
    }
}
GUEST_SUBSTITUTE(sub_0013B990, attach)

}  // namespace title
