// Opens, browses and closes a presentation of the collectibles screen frame by frame.
#pragma once

#include "guest/guest.h"
#include "title/input/pad_port.h"
#include "title/records.h"

namespace title {

// What the steps of all presentations are made of. Those that return a bool run in every frame until it is true.

/// Shows the first model and lets it open as soon as its files are there.
bool presentation_open();

/// Moves the camera to the open model, whose second model shows then.
bool presentation_camera_come();

/// Hides the second model and lets the first one close.
void presentation_close();
bool presentation_camera_go();

void presentation_turn_page(bool forward);
bool presentation_page_is_turned(bool forward);

/// Moves the camera without a step in between.
void presentation_camera_place(f64 distance);

/// What sets a presentation apart from others, all of which go through the same steps.
struct Presentation {
    void (*show)();               // the model is open, or a page has turned
    void (*read)();               // the player's buttons
    void (*turn)(s16 direction);  // a page has turned
    void (*end)();
};

/// Runs one frame of a presentation.
void presentation_run(const Presentation& presentation);

// For Presentation::read

bool presentation_is_pressed(Ptr<PadControl> control);

/// Begins to close the presentation when the player wants to leave it.
bool presentation_leave_when_asked();

/// Begins to turn a page. The second one turns it with its sound, and goes to the first place on the next.
void presentation_turn(bool forward);
void presentation_leaf(bool forward);

/// Shows the picture of one of the six pages of the grid presentation; other pages do nothing.
void presentation_player_show_grid_picture(u16 page);

/// Gives the grid presentation's picture back and returns to the screen's second page.
void presentation_player_end_grid();

/// Runs the grid presentation for one frame: opening, page turns by button, closing.
void presentation_player_step_grid();

/// Shows an entry or page of the running presentation, as a script asks.
void presentation_player_show_entry(s32 entry);

/// Runs the presentation of newly awarded cards for one frame.
inline constexpr Original<void()> presentation_player_step_award{0x000395F0};

/// Runs the marked presentation for one frame: opening, browsing its thirteen entries, closing.
void presentation_player_step_marked();

/// Runs the item detail presentation for one frame: opening, waiting for the leave button, closing.
void presentation_player_step_item_detail();

inline constexpr Array<s32, 5> awarded_cards{0x3308F4};         // card indices in ascending order
inline constexpr Ptr<s32> awarded_card_position{0x330908};      // in awarded_cards
inline constexpr Ptr<b8> card_line_is_spoken{0x33094A};         // first line of the selected card
inline constexpr Ptr<b8> second_card_line_is_spoken{0x330AE4};  // of the selected card

}  // namespace title
