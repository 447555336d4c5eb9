// The game knows a map for each of its places, and where its levels lie on them. Other titles have one map at most,
// whose place stands in their data.
#include "title/menus/collectibles/map_placement.h"

#include "guest/substitute.h"
#include "title/files/resource_loader.h"
#include "title/menus/collectibles/collectible_pictures.h"

namespace title {

static void prepare(Level) {
    resource_demand(*notice_picture);
    *map_picture = map_pictures[0].name ? map_pictures[0].picture : nullptr;
    resource_demand(*map_picture);
    resource_demand(*map_marker_picture);
}
GUEST_SUBSTITUTE(sub_00034430, prepare);

}  // namespace title
