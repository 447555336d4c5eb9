// Drives the opponent that idles, moves between spots, takes hits and casts spells at the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Releases the opponent's sixteen models, its walker and its control record.
inline constexpr Original<void(Ptr<ActorRecord> actor)> spell_opponent_release{0x0009DC00};

/// Counts a hit of the encounter and swaps the two alternating objects.
inline constexpr Original<void(Ptr<ActorRecord> actor, Ptr<OpponentControl> control)> spell_opponent_count_hit{
    0x0009DCC0};

/// Returns the first of four named child objects whose frame is hidden, else 0.
inline constexpr Original<Ptr<ActorRecord>(Ptr<OpponentControl> control)> spell_opponent_find_hidden_child{0x0009DDB0};

/// Runs the test routine that belongs to the current animation set, false when no pair matches.
inline constexpr Original<bool(Ptr<ActorRecord> actor, u32 value)> spell_opponent_animation_test{0x0009DE00};

/// Fits a curve to the nearest walkable cell, starts the move animation and enters sub-state 16.
inline constexpr Original<void(Ptr<ActorRecord> actor, Ptr<OpponentControl> control)> spell_opponent_start_move{
    0x0009DE50};

/// Returns the distance from the opponent to the object it moves towards; drops a hidden one or the hero first.
inline constexpr Original<f64(Ptr<OpponentControl> control)> spell_opponent_target_distance{0x0009DED0};

/// Aims at the hero and launches the selected spell from the child frame of the current cast step.
inline constexpr Original<void(Ptr<ActorRecord> actor, Ptr<OpponentControl> control)> spell_opponent_cast{0x0009DF40};

/// Tells the idle state whether to run its idle action.
inline constexpr Original<bool(Ptr<OpponentControl> control)> spell_opponent_wants_idle_action{0x0009E090};

/// Helper of the idle action; not explained yet.
inline constexpr Original<void()> spell_opponent_idle_action_part{0x0009E120};

/// Called last when the group members are restarted; not explained yet.
inline constexpr Original<void()> spell_opponent_restart{0x0009E1E0};

/// Allocates the control record, loads the opponent's models and properties, finds its children and adds its walker.
inline constexpr Original<void(Ptr<ActorRecord> actor)> spell_opponent_create{0x0009E2E0};

/// Handles one pending hit of one of the two alternating objects.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<OpponentControl> control)> spell_opponent_handle_hit{
    0x0009E780};

/// Carries out the opponent's idle action.
inline constexpr Original<void(Ptr<OpponentControl> control)> spell_opponent_run_idle_action{0x0009E9F0};

/// Runs one frame of the opponent: hit messages, timers, one of seventeen sub-states and its placement.
inline constexpr Original<void(Ptr<ActorRecord> actor)> spell_opponent_update{0x0009EBD0};

/// Neighbour of the opponent code; not explained yet.
inline constexpr Original<void()> spell_opponent_unused_routine{0x0009F570};

/// Belongs to an object kind with attached sounds; not explained yet.
inline constexpr Original<void()> sounding_object_unused_routine{0x0009FC50};

}  // namespace title
