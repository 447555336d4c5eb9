// Registers the node type of lights.
#include "title/scene/light_node.h"

#include "title/scene/node_type.h"

namespace title {

static constexpr Ptr<u32> light_node_type{0x3714D8};
static constexpr Ptr<u32> is_registered{0x372494};

GUEST_FUNCTION(sub_0017CDD0, light_node_register)
void light_node_register() {
    if (*is_registered == 0) {
        *is_registered = 1;
        *light_node_type = node_type_register({.destroy = Callback<void(Ptr<SceneFrame>)>{light_node_destroy.address}});
    }
}

}  // namespace title
