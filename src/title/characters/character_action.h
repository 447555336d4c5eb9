// Begins a character's current action and advances it every frame, whatever kind of action it is.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Begins the action with states from 272; not explained yet.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> unexplained_action_enter{
    0x000A55E0};

/// Per-frame update of the action with states from 272; not explained yet.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> unexplained_action_update{
    0x000A57E0};

/// Advances the action by a frame once the character's models are loaded.
void character_action_update(Ptr<ActorRecord> character, ActionRecord& action);

/// Notes where the character stands and which way it faces, and begins the action that its record names.
void character_action_begin(Ptr<ActorRecord> character, ActionRecord& action);

}  // namespace title
