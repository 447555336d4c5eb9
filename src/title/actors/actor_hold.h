// Tells whether an actor is busy, and starts and ends its timed holds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether the actor has a message pending or a hold running.
inline constexpr Original<bool(Ptr<ActorRecord> actor)> actor_is_busy{0x00056B40};

/// Starts the hold timer in an actor's message block (actor +764) and returns the 4-byte hold record.
inline constexpr Original<Ptr<u8>(Ptr<ActorMessage> message, f32 seconds, u8 first, u8 second)> actor_hold_start{
    0x00056E10};

/// Marks a 4-byte action record as started with its two values and returns it.
inline constexpr Original<Ptr<u8>(Ptr<u8> record, u8 first, u8 second)> actor_hold_mark_started{0x00140640};

/// Marks a 4-byte action record as ended and returns it.
inline constexpr Original<Ptr<u8>(Ptr<u8> record)> actor_hold_mark_ended{0x00140660};

}  // namespace title
