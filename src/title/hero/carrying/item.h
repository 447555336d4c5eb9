// The hero uses an item, or takes up one that he has thrown.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the animation of a used item and changes the hero's health.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_item_use_enter{0x0008FCE0};

/// Waits for the item animation and puts the hero back on his feet.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_item_use_update{0x0008FD60};

/// Starts the animation with which the hero takes up the item he has thrown.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_item_retrieve_enter{
    0x000910F0};

/// Returns the hero to HeroState::start_on_foot when that animation is over.
void hero_item_retrieve_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
