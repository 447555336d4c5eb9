// How the group characters go, and how they come back for a new encounter.
#include "title/characters/group_npc_lifecycle.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/characters/group_npc.h"
#include "title/creatures/spell_opponent.h"
#include "title/effects/screen/passing_auras.h"
#include "title/models/multi_part_model.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_switching.h"
#include "title/system/heap.h"
#include "title/system/linked_list.h"

namespace title {

// Takes group characters out of the game and puts them back to their beginning for another
// encounter. The members hang in a linked list whose nodes lie inside their own records, so a
// record has to leave the list before it is freed. The restarts walk that list and reset health
// and state, while the models and walkers stay as they are. The counters and the icon flag are
// shared by the whole group, so releasing one member clears the flag and the health sum for the
// others too.
GUEST_FUNCTION(sub_00077690, group_npc_release);
void group_npc_release(Ptr<ActorRecord> character) {
    const auto record = character->controller.as<GroupNpc>();
    if (!record) {
        return;
    }
    list_node_unlink(Ptr<ListNode>::of(record->node));
    for (const Ptr<MultiPartModel> model :
         {record->stand_model, record->walk_model, record->cast_model, record->model_24, record->models_44[1],
          record->lunge_model, record->strike_model, record->models_44[0]}) {
        if (model) {
            multi_part_model_release(model);
        }
    }
    // The walkers are reached through the record, so they go before it is freed.
    walker_table_remove(*level_walkers, record->walker);
    walker_table_remove(*level_walkers, record->second_walker);
    *group_icon_is_shown = false;
    *group_health_sum = 0;
    heap_free(record);
    character->controller = nullptr;
    // Empties the whole table, not just the place of this member.
    std::ranges::fill(items(group_members, group_member_limit), nullptr);
}

/// Calls a function for every member that has its record.
static void visit_members(auto visit) {
    // The next node is read after the visit, so a visitor must not free the record that it is
    // given.
    for (Ptr<ListNode> node = group_npcs->first; node; node = node->next) {
        const auto character = node->owner.as<ActorRecord>();
        if (const auto record = character->controller.as<GroupNpc>()) {
            visit(character, *record);
        }
    }
}

/// Lets a member begin anew where it is, as healthy as at first.
static void restart(Ptr<ActorRecord> character, GroupNpc& record) {
    // Without a stored start value the health stays as it is, even at 0.
    if (record.start_health) {
        record.health = *record.start_health;
    }
    record.state = GroupNpc::beginning;
    named_object_switch_on(character);
    named_object_show(character);
}

GUEST_FUNCTION(sub_000778B0, group_npc_restart_active);
void group_npc_restart_active() {
    visit_members([](Ptr<ActorRecord> character, GroupNpc& record) {
        // A beaten member is counted before its restart, which would fill up the health that the
        // count looks at.
        if (record.is_active) {
            *beaten_group_npc_count += record.health == 0;
            restart(character, record);
        }
    });
}

GUEST_FUNCTION(sub_00077930, group_npc_restart_all);
void group_npc_restart_all() {
    visit_members([](Ptr<ActorRecord> character, GroupNpc& record) {
        restart(character, record);
        passing_aura_attach(character, nullptr);
    });
    *opponent_round = 4;
    spell_opponent_restart();
}

GUEST_FUNCTION(sub_000779A0, group_npc_reset_counters);
void group_npc_reset_counters() {
    *group_icon_is_shown = false;
    *group_health_sum = 0;
    *beaten_group_npc_count = 0;
}

}  // namespace title
