// The steps of the creature code that belong to no single creature.
#include "title/creatures/creature_module.h"

#include "title/creatures/card_handover.h"
#include "title/creatures/creature_sounds.h"
#include "title/creatures/spilled_pickups.h"

namespace title {

// Runs the shared creature steps for a frame and resets their state when a level starts or ends.
// The timed sounds are stepped only while they have an object, because their update dereferences
// it unchecked.
GUEST_FUNCTION(sub_000660F0, creature_module_update);
void creature_module_update() {
    creature_sounds_fade_update();
    if (timed_sounds->object) {
        creature_sounds_timed_update();
    }
    card_handover_check();
    card_handover_update();
    spilled_pickups_update();
}

GUEST_FUNCTION(sub_00066110, creature_module_start_level);
void creature_module_start_level() {
    card_handover_clear();
    *timed_sounds = {};
    spilled_pickups_build();
}

void creature_module_end_level() {
    card_handover_clear();
    // Drops the references without giving the fading sounds their gain back.
    creature_sounds_forget();
    spilled_pickups_forget();
}

}  // namespace title
