// Runs the hero's ordinary frame on the ground: the order of its steps and every way into another state.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 2: standing animation, cleared gait and timers, body size, spell parts and offered action.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_locomotion_enter{
    0x00083B80};

/// Runs hero state 2: the hero stands, walks and runs under stick control and leaves for other states.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_locomotion_update{
    0x000854A0};

}  // namespace title
