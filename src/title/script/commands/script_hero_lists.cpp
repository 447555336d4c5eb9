// The lists have room for so many parts of rooms. What a script names beyond that cannot be used by the hero.
#include "title/script/commands/script_hero_lists.h"

#include "title/files/file_stream.h"
#include "title/hero/hero_script_lists.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/script/commands/script_ambience.h"
#include "title/script/commands/script_places.h"

namespace title {

/// Calls `add` for each part of that name while the list has room.
template <class Add>
static void fill(Ptr<const u8> count, u32 limit, Ptr<char> item, const Add& add) {
    for_each_room_item(item, [&](Ptr<RoomInstance> part) {
        if (*count < limit) {
            add(part);
        }
    });
}

SCRIPT_COMMAND(sub_0004B950, script_hero_list_1_add)
void script_hero_list_1_add(Ptr<char> item) {
    fill(hero_list_1_count, 10, item, hero_script_lists_add_course);
}

SCRIPT_COMMAND(sub_0004B9E0, script_hero_list_2_add_pair)
void script_hero_list_2_add_pair(Ptr<char> item, Ptr<NamedObject> object) {
    fill(hero_list_2_count, 100, item,
         [&](Ptr<RoomInstance> part) { hero_script_lists_add_search_place(part, object); });
}

SCRIPT_COMMAND(sub_0004BA80, script_hero_list_2_add)
void script_hero_list_2_add(Ptr<char> item) {
    fill(hero_list_2_count, 100, item,
         [](Ptr<RoomInstance> part) { hero_script_lists_add_search_place(part, nullptr); });
}

SCRIPT_COMMAND(sub_0004BB10, script_hero_list_3_add)
void script_hero_list_3_add(Ptr<char> item) {
    fill(hero_list_3_count, 10, item,
         [](Ptr<RoomInstance> part) { hero_script_lists_add_slider(part, 0, nullptr, nullptr); });
}

SCRIPT_COMMAND(sub_0004AF10, script_hero_list_3_add_lit)
void script_hero_list_3_add_lit(Ptr<char> first_light, Ptr<char> second_light, Ptr<char> item) {
    script_named_light_add(first_light, 0, 1);
    script_named_light_add(second_light, 0, 0);
    fill(hero_list_3_count, 10, item,
         [&](Ptr<RoomInstance> part) { hero_script_lists_add_slider(part, 1, first_light, second_light); });
}

SCRIPT_COMMAND(sub_0004BDA0, script_hero_list_4_add)
void script_hero_list_4_add(Ptr<char> first_light, Ptr<char> second_light, Ptr<char> item) {
    script_named_light_add(first_light, 0, 1);
    script_named_light_add(second_light, 0, 0);
    fill(hero_list_4_count, 100, item,
         [&](Ptr<RoomInstance> part) { hero_script_lists_add_foothold(part, first_light, second_light); });
}

}  // namespace title
