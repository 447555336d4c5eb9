// The lists have room for so many parts of rooms. What a script names beyond that cannot be used by the hero.
#include "title/script/commands/script_hero_lists.h"

#include "title/files/file_stream.h"
#include "title/hero/touching/usable_places.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/script/commands/script_ambience.h"
#include "title/script/commands/script_places.h"

namespace title {

// Script commands that register parts of rooms as places the hero can use. Each one takes the name
// of a room item, lets for_each_room_item find the parts that bear it, and adds these to the
// hero's places one by one. The kinds differ only in the function that adds them and in what is
// stored alongside: an object to be found, or two lights. A name without parts adds no place.
SCRIPT_COMMAND(sub_0004B950, script_ride_course_add);
void script_ride_course_add(Ptr<char> item) {
    for_each_room_item(item, hero_places_add_course);
}

SCRIPT_COMMAND(sub_0004B9E0, script_search_place_add_filled);
void script_search_place_add_filled(Ptr<char> item, Ptr<NamedObject> object) {
    for_each_room_item(item, [&](Ptr<RoomInstance> part) { hero_places_add_search_place(part, object); });
}

// Uses the same list as script_search_place_add_filled; the null object marks a place where
// nothing is found.
SCRIPT_COMMAND(sub_0004BA80, script_search_place_add);
void script_search_place_add(Ptr<char> item) {
    for_each_room_item(item, [](Ptr<RoomInstance> part) { hero_places_add_search_place(part, nullptr); });
}

// The 0 and the two null names mark a slider without lights; script_slider_add_lit passes 1 and
// both names instead.
SCRIPT_COMMAND(sub_0004BB10, script_slider_add);
void script_slider_add(Ptr<char> item) {
    for_each_room_item(item, [](Ptr<RoomInstance> part) { hero_places_add_slider(part, 0, nullptr, nullptr); });
}

SCRIPT_COMMAND(sub_0004AF10, script_slider_add_lit);
void script_slider_add_lit(Ptr<char> first_light, Ptr<char> second_light, Ptr<char> item) {
    // The lights are added once, ahead of the parts, and all parts of that name share them. The
    // two differ in their last number, 1 for the first and 0 for the second.
    script_named_light_add(first_light, 0, 1);
    script_named_light_add(second_light, 0, 0);
    for_each_room_item(item,
                       [&](Ptr<RoomInstance> part) { hero_places_add_slider(part, 1, first_light, second_light); });
}

SCRIPT_COMMAND(sub_0004BDA0, script_foothold_add);
void script_foothold_add(Ptr<char> first_light, Ptr<char> second_light, Ptr<char> item) {
    script_named_light_add(first_light, 0, 1);
    script_named_light_add(second_light, 0, 0);
    for_each_room_item(item,
                       [&](Ptr<RoomInstance> part) { hero_places_add_foothold(part, first_light, second_light); });
}

}  // namespace title
