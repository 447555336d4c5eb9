// Plays the two sequences in which the hero opens or searches an object and receives cards and items.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 48: loads five models, plays the search animation and notes the object searched.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_pickup_search_enter{
    0x000825E0};

/// Steps the sequence of hero state 46, which ends with one or five cards.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_pickup_card_update{
    0x00093630};

/// Steps the search sequence of hero state 48, which ends with cards or an item chosen by the object's name.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_pickup_search_update{
    0x000942E0};

}  // namespace title
