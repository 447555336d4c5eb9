// Creatures that do nothing but patrol, chase the hero and seize him.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/patrolling_creature.h"

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/characters/character_action.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_properties.h"
#include "title/script/event_bindings.h"
#include "title/system/heap.h"

namespace title {

/// Its path and its grid are those that came with its behaviour state.
static void create(Ptr<ActorRecord> creature) {
    constexpr s32 window_size = 21;
    const auto data = heap_new<PatrollingCreature>();
    creature->controller = data;
    if (!data) {
        return;
    }
    ActionRecord& action = data->action;
    action.path = creature->state_path;
    action_record_construct(creature, action);
    action.walker = walker_table_add(*level_walkers, window_size, creature->state_grid, creature);
    if (action.walker) {
        action.walker->checks = WalkerRecord::stops_at_actors;
    }
    data->hit_count_property = named_object_get_property(creature, health_property).as<f32>();
}
GUEST_SUBSTITUTE(sub_00066170, create);

GUEST_FUNCTION(sub_000661E0, patrolling_creature_update);
void patrolling_creature_update(Ptr<ActorRecord> creature) {
    const auto data = creature->controller.as<PatrollingCreature>();
    const Ptr<ActionRecord> action = data ? Ptr<ActionRecord>::of(data->action) : nullptr;
    if (!data || data->step > PatrollingCreature::acting || !character_model_all_loaded(creature, *action)) {
        return;
    }
    if (data->step == PatrollingCreature::beginning) {
        data->step = PatrollingCreature::acting;
        action->kind = ActionKind::reach_patrol;
        character_action_begin(creature, *action);
        data->hits_left = data->hit_count_property ? *data->hit_count_property : 0;
    }
    character_action_update(creature, *action);
}

}  // namespace title
