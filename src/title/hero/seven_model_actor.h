// Runs the actor made of seven models: shake when the hero is near, reaction to a hit, animations and the item it
// gives.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when all seven models of the actor are ready.
inline constexpr Original<bool(Ptr<SevenModelRecord> record)> seven_model_actor_ready{0x0009D250};

/// Allocates the actor's record, loads its seven models and finds its named object and properties.
inline constexpr Original<void(Ptr<ActorRecord> actor)> seven_model_actor_create{0x0009D2D0};

/// Runs nearness, hit reaction and the eight-state machine of the actor for one frame.
inline constexpr Original<void(Ptr<ActorRecord> actor)> seven_model_actor_update{0x0009D3C0};

/// Releases the models, the shared camera effect and the record.
inline constexpr Original<void(Ptr<ActorRecord> actor)> seven_model_actor_destroy{0x0009D780};

}  // namespace title
