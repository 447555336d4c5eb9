// What guarding and throwing characters share.
#include "title/characters/character_states.h"

#include "title/characters/character_state_alpha_guard.h"
#include "title/navigation/walker_table.h"

namespace title {

GUEST_FUNCTION(sub_00058EB0, character_state_alpha_gamma_exit)
void character_state_alpha_gamma_exit(Ptr<ActorRecord> character) {
    // Both records begin with 12 bytes of their own, then comes what they share.
    if (const Ptr<GuardingCharacter> data = character->controller.as<GuardingCharacter>()) {
        walker_table_remove(*level_walkers, data->action.walker);
        character_state_end<GuardingCharacter>(character);
    }
}

}  // namespace title
