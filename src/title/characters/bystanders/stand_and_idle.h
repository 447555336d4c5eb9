// Lets a character stand about and play idle animations.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets the character stand for a random pause, play an idle animation and start over.
void stand_and_idle_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
