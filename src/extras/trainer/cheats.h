// Gives the player cards, beans, spells and health, takes them away, and undoes all of it.
#pragma once

#include "guest/types.h"

namespace extras {

/// Carries out what the tool has asked for since the last call.
void cheats_run();

/// Sets the hero's health, and ends the change that is under way.
void set_health(f32 health);

s16 given_card_count();
bool cheats_can_be_undone();

/// Forgets what the player had before: he begins another game.
void cheats_forget();

}  // namespace extras
