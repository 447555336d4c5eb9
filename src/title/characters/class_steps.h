// Steps that characters of several classes share.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Hits the hero when the character reaches him and nothing else has happened to him, and runs from him. True then.
bool character_hit_hero(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

// A hit turns some characters into a prop for a while. The hero can take it up, carry it about and throw it.

/// Brings out the prop in the character's place; null when there is none.
Ptr<ActorRecord> character_become_prop(Ptr<ActorRecord> character);

/// Puts the prop away and lets the character get up where it lay; true then. That happens at the given time unless the
/// hero carries it, or a moment after it has been thrown.
bool character_return_from_prop(Ptr<ActorRecord> character, ActionRecord& action, Ptr<ActorRecord>& prop, f32& time);

}  // namespace title
