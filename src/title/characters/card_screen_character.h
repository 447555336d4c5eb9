// Runs the character that greets the hero and opens the collectibles screen to exchange cards.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates the block of a card-screen character, loads its three models and looks up its lines.
inline constexpr Original<void(Ptr<ActorRecord> character)> card_screen_character_create{0x000B7B30};

/// Releases the models and the block of a card-screen character.
inline constexpr Original<void(Ptr<ActorRecord> character)> card_screen_character_release{0x000B7E40};

/// Tells whether the hero stands near the character and the two face each other.
inline constexpr Original<bool(Ptr<ActorRecord> character)> card_screen_character_meets_hero{0x000B7FE0};

/// Lets the character idle and greet the hero, and opens the collectibles screen when the hero has cards to exchange.
inline constexpr Original<void(Ptr<ActorRecord> character)> card_screen_character_update{0x000B80C0};

}  // namespace title
