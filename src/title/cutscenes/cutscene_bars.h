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

inline constexpr Ptr<f32> cutscene_bars_height{0x32E1F8};  // of the two black bars now; 0 when they are open
inline constexpr Ptr<CutsceneBarsState> cutscene_bars_state{0x32E1FC};
inline constexpr Ptr<f32> cutscene_bars_time{0x32E200};  // frame time of their last step

inline constexpr Ptr<const f32> cutscene_bar_height{0x1FC8AC};  // of the closed lower bar

/// Takes the black bars away at once.
inline constexpr Original<void()> cutscene_bars_reset{0x0002A550};

/// Sets the view object's own fade amount to 0.
inline constexpr Original<void()> cutscene_bars_clear_view{0x0002A570};

/// Starts to close the black bars; bars that already move keep their place.
inline constexpr Original<void()> cutscene_bars_close{0x0002A590};

/// Starts to open the black bars again and clears the view's fade amount.
inline constexpr Original<void()> cutscene_bars_open{0x0002A5E0};

/// Draws the black bars and moves them on by the time passed; called once per frame.
inline constexpr Original<void()> cutscene_bars_draw{0x0002A600};

/// Returns 0 for no bars, 1 closed, 2 closing, 3 opening.
inline constexpr Original<u32()> cutscene_bars_get_state{0x0002A780};

}  // namespace title
