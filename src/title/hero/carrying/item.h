// The hero uses an item, or takes up one that he has thrown.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the animation of a used item and changes the hero's health (state 49).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_item_use_enter{0x0008FCE0};

/// Waits for the item animation and returns the hero to state 1 (state 50).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_item_use_update{0x0008FD60};

/// Starts the animation with which the hero takes up the item he has thrown (state 71).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_item_retrieve_enter{
    0x000910F0};

/// Returns the hero to state 1 when that animation is over (state 72).
void hero_item_retrieve_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
