// A level's marked boxes, and the places where the hero can set down what he carries.
#include "title/objects/level_box_list.h"

#include <algorithm>
#include <cmath>

#include "title/actors/prop_object.h"
#include "title/level_files/object_type_file.h"
#include "title/rooms/room_table.h"
#include "title/system/heap.h"

namespace title {

/// A box goes with the object that it belongs to.
static const Holder level_box_holder{[] { forget_released_in_block(*level_boxes); }};

// Counts null entries too, so it gives the length of the array and not the number of live boxes.
constexpr Ptr<u32> level_box_count{0x337E9C};

GUEST_FUNCTION(sub_0007A720, level_box_list_reset);
// Forgets the array without freeing it, so a list still in use must go through
// level_box_list_release first.
void level_box_list_reset() {
    std::ranges::fill(prop_objects, nullptr);
    std::ranges::fill(set_down_places, nullptr);
    *set_down_place_count = 0;
    *level_box_count = 0;
    *level_boxes = nullptr;
}

GUEST_FUNCTION(sub_0007A750, level_box_list_release);
void level_box_list_release() {
    if (*level_boxes) {
        heap_free(*level_boxes);
        *level_boxes = nullptr;
        *level_box_count = 0;
    }
}

GUEST_FUNCTION(sub_0007A770, level_box_list_add);
u32 level_box_list_add(Ptr<VolumeDef> box) {
    // Grows by one pointer per call: with 3 boxes present, room for 4 is requested.
    const u32 size = (*level_box_count + 1) * sizeof(box);
    // If the resize fails, the old list and count stay, and the unchanged count is returned.
    if (const auto boxes = heap_resize(*level_boxes, size).as<Ptr<VolumeDef>>()) {
        *level_boxes = boxes;
        boxes[(*level_box_count)++] = box;
    }
    return *level_box_count;
}

GUEST_FUNCTION(sub_0007A7B0, level_box_list_contains);
bool level_box_list_contains(const Vec3& point) {
    return std::ranges::any_of(items(*level_boxes, *level_box_count), [&](Ptr<VolumeDef> box) {
        // Entries can become null when their box is released.
        if (!box) {
            return false;
        }
        const Vec3 from_centre = box->centre - point;
        // Strict on all three axes, so a point on a face is outside: with centre 5 and half extent
        // 2, 6.9 is inside and 7 is not.
        return box->half_extents.x > std::fabs(from_centre.x) && box->half_extents.y > std::fabs(from_centre.y) &&
               box->half_extents.z > std::fabs(from_centre.z);
    });
}

GUEST_FUNCTION(sub_0007A850, set_down_list_add);
u8 set_down_list_add(Ptr<char> name) {
    const Ptr<RoomInstance> place = room_table_find_instance(name);
    // An unknown name adds nothing, and the count comes back unchanged.
    if (place) {
        place_list_add(set_down_places, *set_down_place_count, place);
    }
    return *set_down_place_count;
}

}  // namespace title
