// Openings between sectors.
#include "title/scene/portal_node.h"

#include <algorithm>

#include "title/system/empty_handler.h"
#include "title/system/heap.h"

namespace title {

// Builds portal nodes that own deep copies of their outlines, frees those copies again, and
// follows a neighbour link to the frame beyond. The node type must be registered before the first
// node is created, since creation reads its handle from a global.
GUEST_FUNCTION(sub_00182450, portal_node_create);
Ptr<PortalNode> portal_node_create(u32 outline_count, Ptr<Ptr<PortalOutline>> outlines, Ptr<char> name) {
    const auto node = scene_frame_create(name, *portal_node_type, sizeof(PortalNode)).as<PortalNode>();
    if (!node) {
        return nullptr;
    }
    node->outlines = heap_new<PortalOutline>(outline_count);
    // A count stays 0 when its array could not be allocated, so the loops here and in
    // portal_node_destroy never touch a missing array.
    node->outline_count = node->outlines ? outline_count : 0;
    for (u32 i = 0; i < node->outline_count; ++i) {
        const PortalOutline& source = *outlines[i];
        PortalOutline& outline = node->outlines[i];
        outline.normal = source.normal;
        outline.points = heap_new<Vec4>(source.point_count);
        outline.point_count = outline.points ? source.point_count : 0;
        std::ranges::copy(items(source.points, outline.point_count), outline.points.get());
    }
    return node;
}

GUEST_FUNCTION(sub_001822A0, portal_node_destroy);
void portal_node_destroy(Ptr<PortalNode> node) {
    // The points go first, because their addresses stand in the array that is freed after them.
    for (const PortalOutline& outline : items(node->outlines, node->outline_count)) {
        heap_free(outline.points);
    }
    heap_free(node->outlines);
}

GUEST_FUNCTION(sub_001823D0, portal_node_get_attached);
Ptr<SceneFrame> portal_node_get_attached(Ptr<SceneFrame> node) {
    for (Ptr<SceneLink> link = node->links[SceneLink::to_neighbour]; link; link = link->next) {
        // scene_frame_link_add hides only the end at its second frame, so such a link leads from
        // the first frame to the second and not back.
        if (!(link->flags & SceneLink::hidden)) {
            return link->frame;
        }
    }
    return nullptr;
}

constexpr Ptr<u32> portal_use_count{0x37422C};

GUEST_FUNCTION(sub_00182400, portal_node_register);
void portal_node_register() {
    // Registering again would use up another place in the type table and replace the handle that
    // existing nodes carry.
    if ((*portal_use_count)++ == 0) {
        *portal_node_type = node_type_register({.draw_end = empty_handler, .destroy = portal_node_destroy});
    }
}

}  // namespace title
