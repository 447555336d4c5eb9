// Speaks the lines around the exchange of cards and waits for them to end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Copies the text keys of the card-screen character's twelve voiced lines.
void card_screen_line_load_keys();

/// Looks up the texts of all lines.
void card_screen_line_load_texts();

/// Returns one of five short remarks at random.
Ptr<char> card_screen_line_pick_remark();

/// Starts watching for the end of the spoken line.
void card_screen_line_watch_start();

/// Clears the caption once the spoken line has ended.
void card_screen_line_watch_update();

/// Does so in each frame of play, also when who spoke sleeps by now. Then the album does not open either: it would when
/// the hero comes near again.
void card_screen_line_follow();

/// Adds one frame to the time since the last line.
void card_screen_line_timer_advance();

/// Speaks one of the greeting lines that fit the character.
void card_screen_line_greet(Ptr<ActorRecord> character, Ptr<CardScreenBlock> block);

/// Speaks one of the lines that fit the character and turn down a hero without cards to exchange.
void card_screen_line_refuse(Ptr<ActorRecord> character, Ptr<CardScreenBlock> block);

/// Lets the hero speak one of the lines that begin a card exchange.
void card_screen_line_exchange(Ptr<ActorRecord> hero);

/// Short remarks of the collectibles screen; null before a card-screen character exists.
inline constexpr Array<Ptr<char>, 5> card_remarks{0x33EBEC};

/// What follows when the present line ends.
enum class CardWatch : u32 { idle = 0, opening_screen = 1, speaking = 2 };  // the collectibles screen
inline constexpr Ptr<CardWatch> card_watch_state{0x33ED30};

inline constexpr Ptr<f32> card_line_time{0x33ED34};  // seconds since the last line; nothing reads it

}  // namespace title
