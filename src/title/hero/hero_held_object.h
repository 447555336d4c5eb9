// Plays the scripted sequence in which the hero takes a level object, carries it and hands it over.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 44: sets the names of its models and finds the object that the hero will receive.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_held_object_enter{
    0x000829A0};

/// Steps the sequence of hero state 44: wait, take the object, carry it, trigger its effect and end.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_held_object_update{
    0x00094DD0};

}  // namespace title
