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

inline constexpr Ptr<Ptr<SceneFrame>> last_hero_support{0x331BD8};  // hero_support as the behaviour pass saw it last

/// 67 entries; by the number of the state; states up to 67 occur.
inline constexpr Ptr<const BehaviourState> behaviour_states{0x212078};

inline constexpr Ptr<char> timed_flag_property{0x2043C8};   // flag of a timed object
inline constexpr Ptr<char> start_state_property{0x2043D0};  // number that stands for the first behaviour state

/// Runs the update routine of every live object once per frame, the hero last, after the music cue and creature events.
inline constexpr Original<void()> behaviour_state_update_all{0x000572A0};

/// Runs the exit routine of the old behaviour state and the enter routine of the new one, honouring the three redirect
/// records.
inline constexpr Original<void(Ptr<ActorRecord> object, Behaviour state)> behaviour_state_set{0x00057560};

/// Files the named objects of a loaded level in their rooms and gives them their first behaviour states.
inline constexpr Original<void(Ptr<LevelSlot> level)> behaviour_state_start_level{0x00057600};

/// Runs the exit routine of every named object of a level that is unloaded and clears its state.
inline constexpr Original<void(Ptr<LevelSlot> level)> behaviour_state_release_level{0x000578A0};

}  // namespace title
