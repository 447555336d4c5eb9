// Lets scripts start the staged scenes of single levels, and wait for their end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Lets up to three characters walk through a door, and waits for the end.
bool script_borrowed_objects_run(OrNone<ActorRecord> first, OrNone<ActorRecord> second, OrNone<ActorRecord> third);

/// Lets one character hand a card over to another, and waits for the end.
bool script_card_handover_wait();

/// Takes the missiles of the beam duel's opponent away for some seconds.
void script_beam_opponent_renew_parts();

/// Shows the second set of objects in the levels of the duel.
void script_duel_scenery_change();

}  // namespace title
