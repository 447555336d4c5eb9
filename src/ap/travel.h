// Lets the player of a multiworld travel to the days, nights and set pieces that others have unlocked for him.
#pragma once

#include <chrono>
#include <optional>

#include "app/multiworld.h"
#include "app/pad_state.h"
#include "guest/types.h"

namespace ap {

/// Reads a place of the list, as it is now; false past the last one. Any thread may ask.
bool travel_entry(u32 index, app::TravelEntry& entry);

/// Asks for a journey to a place. Any thread may ask; a later wish replaces one that is not granted yet.
void travel_request(u32 index);

/// Sets out for the place that the player has chosen, if it is open.
void travel_depart();

/// Forgets where the player wanted to go, and where he has been: the game to which that belonged is over, and the next
/// one begins at its own place.
void travel_forget();

/// Both triggers and Back open the travel page.
class TravelChord {
  public:
    /// Looks at the pad before the game does, and lets it see Start in place of Back: that opens the pause menu.
    void update(app::PadState& pad);

  private:
    bool back_was_held_ = false;
    std::optional<std::chrono::nanoseconds> time_;  // when it was played last
};

}  // namespace ap
