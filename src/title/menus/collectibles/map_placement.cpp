// The game knows a map for each of its places. Other titles have none, and their map page stays empty.
#include "title/menus/collectibles/map_placement.h"

#include "guest/substitute.h"
#include "title/files/resource_loader.h"
#include "title/menus/collectibles/collectible_pictures.h"

namespace title {

static void prepare() {
    resource_demand(*notice_picture, true);
    resource_demand(*map_marker_picture, true);
}
GUEST_SUBSTITUTE(sub_00034430, prepare)

}  // namespace title
