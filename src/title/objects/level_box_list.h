// Keeps a level's marked boxes and the places where the hero can set an object down.
#pragma once

#include <algorithm>
#include <optional>

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Empties the box list, the set-down places and the object slots at level set-up.
void level_box_list_reset();

/// Frees the box list at level end.
void level_box_list_release();

/// Adds a box of the level to the list and returns the new count.
u32 level_box_list_add(Ptr<VolumeDef> box);

/// Tells whether a point lies inside any listed box.
bool level_box_list_contains(const Vec3& point);

/// Adds the first room instance of that name to the places where the hero can set an object down, unless there are 20,
/// and returns how many there are.
u8 set_down_list_add(Ptr<char> name);

/// Puts a part of a room into a list that scripts fill, and returns where; nothing without room. A sub-level lists its
/// places anew each time that the hero comes there: in a full list, what has gone or is there twice makes room.
template <u32 length>
std::optional<u32> place_list_add(Array<Ptr<RoomInstance>, length> places, u8& count, Ptr<RoomInstance> place) {
    if (count < length) {
        places[count] = place;
        return count++;
    }
    auto entry = std::ranges::find(places, place);
    if (entry == places.end()) {
        const auto can_go = [&](Ptr<RoomInstance> each) { return !each || std::ranges::count(places, each) > 1; };
        entry = std::ranges::find_if(places, can_go);
    }
    if (entry == places.end()) {
        return {};
    }
    *entry = place;
    return static_cast<u32>(entry - places.begin());
}

/// Hero routine that puts the hero's root node back on the take-off point; neither it nor its arguments are explained
/// yet.
inline constexpr Original<void()> hero_root_return_to_take_off{0x0007D880};

inline constexpr Ptr<u8> set_down_place_count{0x337E98};

/// Where the hero can set a carried object down.
inline constexpr Array<Ptr<RoomInstance>, 20> set_down_places{held<0x337EF8>};

inline constexpr Ptr<Ptr<Ptr<VolumeDef>>> level_boxes{0x337F48};  // null when there are none

}  // namespace title
