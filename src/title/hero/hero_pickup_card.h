// Starts the sequence in which an object hands something to the hero, drawn by chance for one kind of object.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 46: chooses by property, counter or weighted draw what the hero receives, and starts animations
/// and script.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_pickup_card_enter{
    0x00081D60};

}  // namespace title
