// Gives every game object a behaviour state with enter, update and exit routines and runs all updates once per frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the update routine of every live object once per frame, the hero last, after the music cue and creature events.
inline constexpr Original<void()> behaviour_state_update_all{0x000572A0};

/// Runs the exit routine of the old behaviour state and the enter routine of the new one, honouring the three redirect
/// records.
inline constexpr Original<void(Ptr<ActorRecord> object, s32 state)> behaviour_state_set{0x00057560};

/// Files the named objects of a loaded level in their rooms and gives them their first behaviour states.
inline constexpr Original<void(Ptr<LevelSlot> level)> behaviour_state_start_level{0x00057600};

/// Runs the exit routine of every named object of a level that is unloaded and clears its state.
inline constexpr Original<void(Ptr<LevelSlot> level)> behaviour_state_release_level{0x000578A0};

}  // namespace title
