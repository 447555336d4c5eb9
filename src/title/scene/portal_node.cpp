// Openings between sectors.
#include "title/scene/portal_node.h"

namespace title {

GUEST_FUNCTION(sub_001823D0, portal_node_get_attached)
Ptr<SceneFrame> portal_node_get_attached(Ptr<SceneFrame> node) {
    for (Ptr<SceneLink> link = node->links[SceneLink::to_neighbour]; link; link = link->next) {
        if (!(link->flags & SceneLink::hidden)) {
            return link->frame;
        }
    }
    return nullptr;
}

}  // namespace title
