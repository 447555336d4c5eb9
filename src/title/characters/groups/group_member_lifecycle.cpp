// How the group characters go, and how they come back for a new encounter.
#include "title/characters/groups/group_member_lifecycle.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/actors/character_model_names.h"
#include "title/characters/character_states.h"
#include "title/characters/groups/group_member.h"
#include "title/creatures/opponents/spell_opponent.h"
#include "title/effects/screen/passing_auras.h"
#include "title/hud/timed_icon.h"
#include "title/models/multi_part_model.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"

namespace title {

// Builds the record of a group character, puts it back to its start and frees it again. Creation
// claims an empty place in group_members, allocates the record, hangs it on the character's
// controller and links it into group_member_list, then loads models, sets up grid and walkers and
// adds its health to the shared sum. The restarts go through the list and pass over a character
// whose controller is null. The icon flag and the health sum belong to the group as a whole:
// joining raises them, while releasing one member or resetting the counters clears them.
constexpr Ptr<b8> group_icon_is_shown{0x336124};  // the timed icon shows the health of the group

// Returns at once for a character without a record, which is also what a second call finds, since
// the controller is null by then.
GUEST_FUNCTION(sub_00077690, group_member_release);
void group_member_release(Ptr<ActorRecord> character) {
    const auto record = character->controller.as<GroupMember>();
    if (!record) {
        return;
    }
    // The node lies inside the record, so it has to leave the list before heap_free gives that
    // memory back.
    list_node_unlink(record->node);
    for (const Ptr<MultiPartModel> model :
         {record->stand_model, record->walk_model, record->cast_model, record->model_24, record->models_44[1],
          record->lunge_model, record->strike_model, record->models_44[0]}) {
        multi_part_model_release(model);
    }
    walker_table_remove(*level_walkers, record->walker);
    walker_table_remove(*level_walkers, record->second_walker);
    *group_icon_is_shown = false;
    *group_health_sum = 0;
    heap_free(record);
    character->controller = nullptr;
    // Empties all four places, not just the one of this character.
    std::ranges::fill(group_members, nullptr);
}

/// Calls a function for every member that has its record.
static void visit_members(auto visit) {
    // Goes by the linked list and not by the places in group_members. The visitor gets the record
    // by reference and may change it.
    for (const Ptr<ActorRecord> character : records<ActorRecord>(*group_member_list)) {
        if (const auto record = character->controller.as<GroupMember>()) {
            visit(character, *record);
        }
    }
}

/// Lets a member begin anew where it is, as healthy as at first.
static void restart(Ptr<ActorRecord> character, GroupMember& record) {
    // start_health points at the property itself, so its present value counts. Without the
    // property, health stays as it is.
    if (record.start_health) {
        record.health = *record.start_health;
    }
    record.state = GroupMember::beginning;
    named_object_switch_on(character);
    named_object_show(character);
}

GUEST_FUNCTION(sub_000778B0, group_member_restart_active);
void group_member_restart_active() {
    visit_members([](Ptr<ActorRecord> character, GroupMember& record) {
        if (record.is_active) {
            *beaten_group_member_count += record.health == 0;
            // Has to come after the count above: once health is refilled, a beaten member no
            // longer compares equal to 0 and would be missed.
            restart(character, record);
        }
    });
}

// Unlike the restart of the active members, this takes in those without health too and leaves the
// beaten count alone.
GUEST_FUNCTION(sub_00077930, group_member_restart_all);
void group_member_restart_all() {
    visit_members([](Ptr<ActorRecord> character, GroupMember& record) {
        restart(character, record);
        passing_aura_attach(character, nullptr);
    });
    *opponent_round = 4;
    spell_opponent_restart();
}

// With the flag cleared, the next active member to join shows the icon again. Records and list
// stay untouched.
GUEST_FUNCTION(sub_000779A0, group_member_reset_counters);
void group_member_reset_counters() {
    *group_icon_is_shown = false;
    *group_health_sum = 0;
    *beaten_group_member_count = 0;
}

// ---- How a member begins: the game's own code for it is not known ----

namespace {

// The slot lasts only for this call, so its content is returned as a copy.
CharacterModelSlot load(Ptr<ActorRecord> character, Ptr<char> suffix) {
    const GuestLocal<CharacterModelSlot> slot;
    character_model_fill_slot(character, *slot, suffix);
    return *slot;
}

void load_models(Ptr<ActorRecord> character, GroupMember& record) {
    constexpr f32 usual_speed = 120;  // units a second
    const CharacterModelSlot walk = load(character, walk_suffix);
    record.walk_model = walk.model;
    record.walk_rate = walk.rate;
    // Units a second divided by frames a second gives units a frame: 120 at a rate of 24 would be
    // 5. It needs the rate stored just above, and walking_speed multiplies the two again.
    record.stride = named_object_number(character, walk_speed_property, usual_speed) / record.walk_rate;
    record.stand_model = load(character, stand_suffix).model;
    record.cast_model = load(character, launch_suffix).model;
    record.lunge_model = load(character, lunge_suffix).model;
    record.strike_model = load(character, strike_suffix).model;
    record.dazzled_model = load(character, stun_suffix).model;
}

void place_on_grid(Ptr<ActorRecord> character, GroupMember& record) {
    const Mat4& place = scene_frame_world(character->frame);
    record.position = place.translation();
    record.heading = heading_of(place.axis(2));
    // Set before the walkers are added, because both are created on this grid.
    record.grid = character->roaming_grid;
    record.walker = character_state_add_walker(character, character->roaming_range, record.grid);
    record.second_walker = character_state_add_walker(character, character->roaming_range, record.grid);
    record.obstacle_index = nav_grid_find_obstacle(record.grid, character);
}

/// The timed icon shows what is left of the health of all.
void join_encounter(Ptr<ActorRecord> character, GroupMember& record) {
    constexpr s16 group_icon = 9;
    record.start_health = named_object_get_property(character, health_property).as<f32>();
    // A missing health property counts as 0, which leaves the member inactive, so
    // group_member_restart_active passes it over.
    record.health = record.start_health ? *record.start_health : 0;
    record.is_active = record.health > 0;
    *group_health_sum += record.health;
    // The first active member shows the icon and later ones find the flag set. Members with 100,
    // 50 and 0 health make a sum of 150 and one call to show it.
    if (record.is_active && !*group_icon_is_shown) {
        timed_icon_show(group_icon);
        timed_icon_set_callback(group_member_restart_active);
        *group_icon_is_shown = true;
    }
}

void create(Ptr<ActorRecord> character) {
    // With all four places taken, nothing is allocated and the controller becomes null, which
    // release and visit_members both accept.
    const auto member = std::ranges::find(group_members, nullptr);
    const auto record = member != group_members.end() ? heap_new<GroupMember>() : nullptr;
    character->controller = record;
    // The place is claimed only after this test, so it stays empty when there is no record.
    if (!record) {
        return;
    }
    *member = character;
    list_node_insert(*group_member_list, record->node, character);
    load_models(character, *record);
    place_on_grid(character, *record);
    join_encounter(character, *record);
    record->contact_pause = record->dazzle_pause = -1;
    // Begins without the turn; group_member_take_turn clears this when no other member holds it.
    record->waits_for_turn = true;
    *group_damage = *group_lunge_damage = named_object_number(character, damage_property, 0);
}
GUEST_SUBSTITUTE(sub_000779C0, create);

}  // namespace

}  // namespace title
