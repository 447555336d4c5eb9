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
#include "title/special_levels/level_fixups_texts.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_0014ACF0, level_fixup_reset_pickups);
void level_fixup_reset_pickups() {
    staged_encounter_clear_steps();
}

GUEST_FUNCTION(sub_0014AD00, level_fixup_patch_room_links);
void level_fixup_patch_room_links() {
    constexpr struct {
        Ptr<char> room, other;
    } cut_links[] = {
        {patched_room_1_name, patched_room_2_name}, {patched_room_3_name, patched_room_4_name},
        {patched_room_2_name, patched_room_5_name}, {patched_room_4_name, patched_room_6_name},
        {patched_room_5_name, patched_room_7_name}, {patched_room_6_name, patched_room_1_name},
        {patched_room_7_name, patched_room_3_name},
    };
    for (const auto& link : cut_links) {
        room_unlink(link.room, link.other);
    }
    for (const Ptr<char> room : {patched_room_7_name, patched_room_6_name, patched_room_3_name, patched_room_1_name}) {
        room_link(room, patched_room_8_name);
    }
}

GUEST_FUNCTION(sub_0014AE00, level_fixup_remove_hero_equipment);
void level_fixup_remove_hero_equipment() {
    group_member_restart_all();
    constexpr u32 without_equipment = 0x800;
    hero_part_table_set_mask(hero_part_table_get_mask() | without_equipment);
    for (const Ptr<char> suffix :
         {hero_equipment_1_suffix, hero_equipment_2_suffix, hero_equipment_3_suffix, hero_equipment_4_suffix,
          hero_equipment_5_suffix, hero_equipment_6_suffix, hero_equipment_7_suffix}) {
        named_object_switch_off(named_object_find_part(hero_actor->as<NamedObject>(), suffix));
    }
}

GUEST_FUNCTION(sub_000D5F70, level_fixup_reset_counter);
void level_fixup_reset_counter() {
    captor_counter_reset();
}

GUEST_FUNCTION(sub_000D6660, level_fixup_unlink_rooms);
void level_fixup_unlink_rooms() {
    captor_counter_reset();
    for (const Ptr<char> neighbour : {fixup_neighbour_1_name, fixup_neighbour_2_name, fixup_neighbour_3_name,
                                      fixup_neighbour_4_name, fixup_neighbour_5_name, fixup_neighbour_6_name}) {
        room_unlink(fixup_room_name, neighbour);
    }
}

}  // namespace title
