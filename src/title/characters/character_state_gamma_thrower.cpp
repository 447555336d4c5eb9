// A character that throws an object at a hero in sight, until it is defeated.
#include "title/characters/character_state_gamma_thrower.h"

#include "title/characters/character_states.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/script/property_value.h"
#include "title/spells/spell_cast_request.h"

namespace title {

// Builds the thrower's record without a path, then adds a walker sized to its roaming range and
// reads its waiting times. Nothing is set up if the record cannot be had.
GUEST_FUNCTION(sub_00058D50, character_state_gamma_enter)
void character_state_gamma_enter(Ptr<ActorRecord> character) {
    const auto thrower = character_state_begin<ThrowingCharacter>(character, nullptr);
    if (!thrower) {
        return;
    }
    thrower->range = character->roaming_range;
    thrower->grid = character->roaming_grid;
    // The cell size is a divisor below, so zero must be kept out.
    if (thrower->grid && thrower->grid->cell_size > 0) {
        // Twice the range, counted in cells and cut to a whole number: a range of 5 with cells of
        // 0.75 gives 13.33, hence 13.
        const s32 window_size = static_cast<s32>(thrower->range / thrower->grid->cell_size * 2);
        thrower->action.walker = walker_table_add(*level_walkers, window_size, thrower->grid, character);
    }
    if (thrower->action.walker) {
        // Unlike the guard of state alpha, this walker is also stopped by the hero.
        thrower->action.walker->checks = WalkerRecord::stops_at_actors | WalkerRecord::stops_at_hero;
    }
    // The spread comes first in the property and the least wait second. Without the property both
    // fields stay as they were.
    if (const auto wait = named_object_get_property(character, throw_wait_property).as<PropertyValue>()) {
        thrower->wait_spread = static_cast<f32>(wait->words[0]);
        thrower->least_wait = static_cast<f32>(wait->words[1]);
    }
}

// Reacts to a plain hit in whatever phase the thrower is; other kinds of message are wiped
// unanswered.
GUEST_FUNCTION(sub_00058E30, character_state_gamma_start_closing)
void character_state_gamma_start_closing(Ptr<ActorRecord> character) {
    ThrowingCharacter& thrower = *character->controller.as<ThrowingCharacter>();
    if (character->message.kind == ActorMessage::hit) {
        // The outcome depends on the shared cast mark, not on the message: marks 1 and 2 defeat
        // the thrower, any other value only plays the hit animation.
        const bool is_strong = *cast_mark == 1 || *cast_mark == 2;
        thrower.phase = is_strong ? ThrowingCharacter::defeated : ThrowingCharacter::hit;
        character_state_play(thrower.action, is_strong ? CharacterModel::defeat : CharacterModel::hit, 0.1f);
    }
    character->message = {};
}

}  // namespace title
