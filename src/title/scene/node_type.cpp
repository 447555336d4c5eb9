// The table of node types.
#include "title/scene/node_type.h"

#include <cstdio>

#include "title/scene/scene_frame_placement.h"

namespace title {

// Hands out places in a table of node types, with the index as handle. A released place is only
// marked free, and the lowest free one is taken next. node_type_start_module has to run first: its
// first call empties the table and registers the plain type, whose handle stands in when the table
// is full.
static constexpr Ptr<u32> used_count{0x36D7D4};  // places that were ever taken
static constexpr Ptr<u32> start_count{0x36D7F4};

GUEST_FUNCTION(sub_0016B1E0, node_type_register);
u32 node_type_register(const NodeType& type) {
    u32 handle = 0;
    while (handle < *used_count && node_types[handle].is_used) {
        ++handle;
    }
    if (handle >= node_type_limit) {
        std::fprintf(stderr, "[SCENE] the table of node types is full\n");
        return *plain_node_type;
    }
    *used_count = std::max(*used_count, handle + 1);
    node_types[handle] = type;
    // Set after the copy, which overwrites the whole entry.
    node_types[handle].is_used = 1;
    return handle;
}

GUEST_FUNCTION(sub_0016B250, node_type_release);
void node_type_release(u32 handle) {
    if (handle < node_type_limit) {
        node_types[handle].is_used = 0;
    }
}

GUEST_FUNCTION(sub_0016B260, node_type_start_module);
void node_type_start_module() {
    if (*start_count == 0) {
        *used_count = 0;
        *plain_node_type = node_type_register({});
        hooked_frames[0] = hooked_frames[1] = {};  // the list's begin and its end, which nothing uses
        *search_count = std::max(*search_count, 1u);
    }
    ++*start_count;
}

}  // namespace title
