// A guard that waits at home, steps out when the hero comes near, and chases and grabs him.
#include "title/characters/character_state_alpha_guard.h"

#include "title/characters/character_states.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/system/game_state.h"

namespace title {

// Builds the guard's record, gives it a walker on the state's grid and sets its clocks. The hit
// damage is written before the record is requested, so it changes even when no record is obtained,
// and it is one shared value, not a field of the guard.
GUEST_FUNCTION(sub_00057AC0, character_state_alpha_enter)
void character_state_alpha_enter(Ptr<ActorRecord> character) {
    *guard_hit_damage = named_object_number(character, damage_property, 0);
    const auto guard = character_state_begin<GuardingCharacter>(character, character->state_path);
    if (!guard) {
        return;
    }
    constexpr s32 window_size = 21;
    guard->grid = character->state_grid;
    guard->action.walker = walker_table_add(*level_walkers, window_size, guard->grid, character);
    // The guard is kept even when no walker could be added, so the pointer has to be tested before
    // its flags are set.
    if (guard->action.walker) {
        guard->action.walker->checks = WalkerRecord::stops_at_actors;
    }
    guard->action.stands_on_ground = false;
    guard->action.plays_idle_animations = false;
    guard->wait_end = *game_clock + 1;
    // Already over at the start, whereas the wait set above still has 1 to run on the game clock.
    guard->chase_end = *game_clock;
}

// Turns a pending message into a defeat or hit reaction. Needs the record made by
// character_state_alpha_enter, since the controller is used without a test.
GUEST_FUNCTION(sub_00057B90, character_state_alpha_start_closing)
void character_state_alpha_start_closing(Ptr<ActorRecord> character) {
    GuardingCharacter& guard = *character->controller.as<GuardingCharacter>();
    const ActorMessage& message = character->message;
    const bool is_double =
        message.kind == ActorMessage::first_double_hit || message.kind == ActorMessage::second_double_hit;
    // In any other phase a hit has no effect, though its message is still wiped below.
    if (guard.phase == GuardingCharacter::acting_start || guard.phase == GuardingCharacter::acting) {
        // A double hit defeats only with a nonzero variant: second_double_hit with variant 0 falls
        // through to the plain hit reaction.
        if (is_double && message.variant) {
            character_state_play(guard.action, CharacterModel::defeat, 0.2f);
            guard.phase = GuardingCharacter::defeated;
        } else if (is_double || message.kind == ActorMessage::hit) {
            character_state_play(guard.action, CharacterModel::hit, 0.2f);
            guard.phase = GuardingCharacter::hit;
        }
    }
    // Must stay last, because message above is a reference to this same field.
    character->message = {};
}

}  // namespace title
