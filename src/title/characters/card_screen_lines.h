// Speaks the lines around the exchange of cards and waits for them to end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Copies the text keys of the card-screen character's twelve voiced lines.
inline constexpr Original<void()> card_screen_line_load_keys{0x000B7A00};

/// Returns one of five short remarks at random.
inline constexpr Original<Ptr<char>()> card_screen_line_pick_remark{0x000B7E20};

/// Starts watching for the end of the spoken line.
inline constexpr Original<void()> card_screen_line_watch_start{0x000B7E80};

/// Clears the caption once the spoken line has ended.
inline constexpr Original<void()> card_screen_line_watch_update{0x000B7EA0};

/// Adds one frame to the time since the last line.
inline constexpr Original<void()> card_screen_line_timer_advance{0x000B7ED0};

/// Speaks one of the greeting lines that fit the character.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<CardScreenBlock> block)> card_screen_line_greet{
    0x000B7EF0};

/// Lets the hero speak one of the lines that begin a card exchange.
inline constexpr Original<void(Ptr<ActorRecord> hero)> card_screen_line_exchange{0x000B7F60};

}  // namespace title
