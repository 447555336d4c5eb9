// Changes to rooms and hero that single levels need.
#include "title/special_levels/level_fixups.h"

#include "title/characters/groups/group_member_lifecycle.h"
#include "title/characters/patrols/captor.h"
#include "title/creatures/opponents/staged_encounter.h"
#include "title/hero/part_table.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/system/game_state.h"

namespace title {

// Holds small set-up steps that change the room links or the hero of single levels. Each function
// stands alone and does its work through calls to the room, hero, captor and encounter code,
// without state of its own. This one clears the steps of the staged encounter.
GUEST_FUNCTION(sub_0014ACF0, level_fixup_reset_pickups);
void level_fixup_reset_pickups() {
    staged_encounter_clear_steps();
}

// The seven links that are cut form a ring through the rooms 1, 2, 5, 7, 3, 4, 6 and back to 1.
// Afterwards the rooms 7, 6, 3 and 1 are each linked to room 8, while 2, 4 and 5 get no new link.
GUEST_FUNCTION(sub_0014AD00, level_fixup_patch_room_links);
void level_fixup_patch_room_links() {
    constexpr Text patched_room_1_name{0x20E004, "patch 1"};  // room of the level whose links are changed
    constexpr Text patched_room_3_name{0x20DFEC, "patch 3"}, patched_room_6_name{0x20DFD4, "patch 6"};
    constexpr Text patched_room_7_name{0x20DFC8, "patch 7"};
    constexpr struct {
        Ptr<char> room, other;
    } cut_links[] = {
        {patched_room_1_name, Text{0x20E010, "patch 2"}},
        {patched_room_3_name, Text{0x20DFF8, "patch 4"}},
        {Text{0x20E010, "patch 2"}, Text{0x20DFE0, "patch 5"}},
        {Text{0x20DFF8, "patch 4"}, patched_room_6_name},
        {Text{0x20DFE0, "patch 5"}, patched_room_7_name},
        {patched_room_6_name, patched_room_1_name},
        {patched_room_7_name, patched_room_3_name},
    };
    for (const auto& link : cut_links) {
        room_unlink(link.room, link.other);
    }
    for (const Ptr<char> room : {patched_room_7_name, patched_room_6_name, patched_room_3_name, patched_room_1_name}) {
        room_link(room, Text{0x20DFBC, "patch 8"});
    }
}

GUEST_FUNCTION(sub_0014AE00, level_fixup_remove_hero_equipment);
void level_fixup_remove_hero_equipment() {
    group_member_restart_all();
    constexpr u32 without_equipment = 0x800;
    // The bit is added to the mask in force, so the other bits survive: 0x3 becomes 0x803.
    hero_part_table_set_mask(hero_part_table_get_mask() | without_equipment);
    for (const Ptr<char> suffix :
         {Text{0x20E04C, "gear 1"}, Text{0x20E040, "gear 2"}, Text{0x20E030, "gear 3"}, Text{0x205CF0, "gear 4"},
          Text{0x205CE0, "gear 5"}, Text{0x20E01C, "gear 6"}, Text{0x205EEC, "gear 7"}}) {
        // The parts are looked up by suffix on the hero's object, so the hero must exist before
        // this runs.
        named_object_switch_off(named_object_find_part(hero_actor->as<NamedObject>(), suffix));
    }
}

GUEST_FUNCTION(sub_000D5F70, level_fixup_reset_counter);
void level_fixup_reset_counter() {
    captor_counter_reset();
}

// Includes the work of level_fixup_reset_counter, so a level needs only one of the two.
GUEST_FUNCTION(sub_000D6660, level_fixup_unlink_rooms);
void level_fixup_unlink_rooms() {
    captor_counter_reset();
    for (const Ptr<char> neighbour : {Text{0x209B0C, "f1"}, Text{0x209B04, "f2"}, Text{0x209B00, "f3"},
                                      Text{0x209AFC, "f4"}, Text{0x209AF8, "f5"}, Text{0x209AF4, "f6"}}) {
        constexpr Text fixup_room_name{0x209B08, "f0"};  // room that loses six neighbours
        room_unlink(fixup_room_name, neighbour);
    }
}

}  // namespace title
