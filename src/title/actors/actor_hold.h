// Tells whether an actor is busy, and starts and ends its timed holds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether the actor has a message pending or a hold running.
bool actor_is_busy(Ptr<ActorRecord> actor);

/// Holds an actor for some seconds and returns the hold's mark.
Ptr<u8> actor_hold_start(ActorMessage& message, f32 seconds, u8 first, u8 second);

/// Note in a hold's mark, ActorMessage::hold_mark, that the hold has started or ended, and return the mark.
Ptr<u8> actor_hold_mark_started(Ptr<u8> mark, u8 first, u8 second);
Ptr<u8> actor_hold_mark_ended(Ptr<u8> mark);

}  // namespace title
