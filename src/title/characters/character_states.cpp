// What characters with walkers share.
#include "title/characters/character_states.h"

#include "title/actors/actor_record.h"
#include "title/characters/attackers/guarding_character.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"

namespace title {

GUEST_FUNCTION(sub_00058EB0, character_state_end_with_walker);
void character_state_end_with_walker(Ptr<ActorRecord> character) {
    // Both records begin with 12 bytes of their own, then comes what they share.
    if (const Ptr<GuardingCharacter> data = character->controller.as<GuardingCharacter>()) {
        walker_table_remove(*level_walkers, data->action.walker);
        character_state_end<GuardingCharacter>(character);
    }
}

Ptr<WalkerRecord> character_state_add_walker(Ptr<ActorRecord> character, f32 range, Ptr<NavGrid> grid) {
    if (!grid || grid->cell_size <= 0) {
        return nullptr;
    }
    const auto window_size = static_cast<s32>(range / grid->cell_size * 2);
    return walker_table_add(*level_walkers, window_size, grid, character);
}

}  // namespace title
