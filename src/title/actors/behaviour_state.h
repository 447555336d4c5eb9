// Gives every game object a behaviour state with enter, update and exit routines and runs all updates once per frame.
#pragma once

#include "guest/guest.h"
#include "title/objects/named_objects.h"
#include "title/records.h"

namespace title {

/// Enter, update and exit routine of one behaviour state.
struct BehaviourState {
    Callback<void(Ptr<ActorRecord> actor)> enter;   // null: none
    Callback<void(Ptr<ActorRecord> actor)> update;  // null: none
    Callback<void(Ptr<ActorRecord> actor)> exit;    // null: none
};
static_assert(sizeof(BehaviourState) == 12);

inline constexpr u32 behaviour_state_count = 68;
inline constexpr Ptr<const BehaviourState> behaviour_states{0x212078};  // by the number of the state

/// Runs the update routine of every live object once per frame, the hero last, after the music cue and creature events.
void behaviour_state_update_all();

/// Ends the object's behaviour state and begins another one, or the same one anew. For a borrowed object the state
/// waits until it is given back.
void behaviour_state_set(Ptr<ActorRecord> object, Behaviour state);

/// Files the named objects of a loaded level in their rooms and gives them their first behaviour states.
void behaviour_state_start_level(Ptr<LevelSlot> level);

/// Runs the exit routine of every named object of a level that is unloaded and clears its state.
void behaviour_state_release_level(Ptr<LevelSlot> level);

}  // namespace title
