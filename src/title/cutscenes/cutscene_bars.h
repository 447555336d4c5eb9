// Draws the two black bars that close and open around cutscenes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace CutsceneBarsStates {
enum CutsceneBarsState : u32 {
    none = 0,
    closed = 1,
    closing = 2,
    opening = 3,
};
}  // namespace CutsceneBarsStates
using CutsceneBarsStates::CutsceneBarsState;

/// Takes the black bars away at once.
void cutscene_bars_reset();

/// Shows the whole view again at once, which the bars cut.
void cutscene_bars_clear_view();

/// Starts to close the black bars; bars that already move keep their place.
void cutscene_bars_close();

/// Starts to open the black bars again and clears the view's fade amount.
void cutscene_bars_open();

/// Draws the black bars and moves them on by the time passed; called once per frame.
void cutscene_bars_draw();

/// Returns 0 for no bars, 1 closed, 2 closing, 3 opening.
CutsceneBarsState cutscene_bars_get_state();

inline constexpr Ptr<CutsceneBarsState> cutscene_bars_state{0x32E1FC};

}  // namespace title
