// Runs and draws the collectibles screen, whatever page it shows.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace CollectiblesStates {
/// The page of the collectibles screen.
enum CollectiblesState : u32 {
    entry = 0,
    finished = 1,
    held_items = 2,
    inventory = 3,
    map = 4,
    tasks = 5,
    card_album = 6,
    marked = 7,
    grid = 8,
    spell_book = 9,
    item_detail = 10,
    progress_book = 11,
    tracked_entries = 12,
    notice = 13,
    awarded_cards = 14,
    task_book = 15,
    closing = 16,
};
}  // namespace CollectiblesStates
using CollectiblesStates::CollectiblesState;

/// Returns true once when the collectibles screen has finished, and makes it ready for the next opening.
bool collectibles_screen_take_finished();

/// Prepares the material of the sparkle layer and gives every sparkle a random place, size and speed.
inline constexpr Original<void()> collectibles_screen_reset_sparkles{0x00040B40};

/// Draws the sparkles, the frame and the page of the current screen state.
void collectibles_screen_draw();

/// Runs one frame of the screen: pulse, close button and the input or step routine of the current state.
void collectibles_screen_update();

inline constexpr Ptr<CollectiblesState> collectibles_state{0x32E974};
inline constexpr Ptr<Ptr<ResourceRecord>> collectibles_sparkle_picture{0x330590};

/// No buttons are read; the screen was opened straight onto a presentation.
inline constexpr Ptr<b8> presentation_is_busy{0x330874};

inline constexpr Ptr<b8> opens_on_task_page{0x3308E0};  // at the next opening

/// 1 to 10, distance that the page arrows stand off their places.
inline constexpr Ptr<f32> arrow_swing{0x330910};

inline constexpr Ptr<f32> arrow_swing_direction{0x330914};    // 1: the swing grows; -1: it shrinks
inline constexpr Ptr<f32> collectibles_text_scale{0x330918};  // 1, or 1.2 in languages 13 to 16

}  // namespace title
