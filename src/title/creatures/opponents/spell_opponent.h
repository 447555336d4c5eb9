// Drives the opponent that idles, moves between spots, takes hits and casts spells at the hero.
#pragma once

#include "guest/guest.h"
#include "title/navigation/curve_follower.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Animation of the opponent and the routine that is asked while it plays.
struct OpponentAnimationTest {
    Ptr<MultiPartModel> model;
    Callback<bool(f32 time, u32 value)> test;
};
static_assert(sizeof(OpponentAnimationTest) == 8);

/// Record of the opponent who casts spells.
struct OpponentControl {
    enum Model {
        idle = 0,
        swap = 1,
        swap_on_the_way = 2,
        pause = 4,
        hit = 5,
        end_of_pause = 6,
        walk = 9,
        start = 10,
        idle_action = 11,
    };

    /// By the order of the steps; the image's opponent_state_entries has the last word.
    enum State : s32 {
        beginning = 0,
        starting = 1,
        starting_to_idle = 2,
        idling = 3,
        starting_swap = 4,  // of his two objects
        swapping = 5,
        swapped = 6,
        starting_pause = 7,
        swapping_on_the_way = 8,
        starting_to_walk = 9,
        starting_swap_on_the_way = 10,
        walking = 11,
        walking_on = 12,
        casting = 13,  // also reels from a hit
        pausing = 14,
        ending_pause = 15,
        returning = 16,  // to an open cell
    };

    Ptr<MultiPartModel> models[16];  // by Model; the others are only loaded
    s32 cast_step;                   // 0 to 3; -1: none
    u32 cast_frames[4];              // animation frame at which each step casts its spell
    s32 state_after_cast;
    Ptr<SceneFrame> cast_starts[2];  // frames from which spells start
    Ptr<NavGrid> grid;
    Ptr<WalkerRecord> walker;
    CurveFollower curve;  // way back to an open cell
    s32 move_result;      // of walker_movement_update; 2: arrived
    s8 obstacle_index;    // its own entry among the grid's obstacles; -1: none
    Vec3 up;
    Vec3 position;  // its feet in the world
    u8 unknown_280[4];
    f32 heading;  // radians
    f32 turn_radius;
    f32 speed;                     // also the rate of the walk animation
    f32 arrival_distance;          // to move_target
    f32 pause_time;                // seconds
    f32 pause_length;              // seconds
    f32 idle_time;                 // seconds since the last swap
    f32 idle_limit;                // seconds after which it swaps its objects by itself
    s32 ranges[6];                 // three pairs read from properties; their use is not known
    Ptr<NamedObject> idle_object;  // shown while it is idle
    Ptr<NamedObject> second_effect;
    Ptr<NamedObject> effect;                  // started and stopped with the idle action
    Ptr<NamedObject> hiding_objects[4];       // the first hidden one is looked for
    Ptr<NamedObject> move_target;             // null once it is hidden
    Ptr<NamedObject> alternating_objects[2];  // one of them is switched on; each hit swaps them
    u8 idle_action_step;                      // 0 when the idle state begins
    b8 has_hits;                              // pending_hits are being dealt with; the idle timer stands still
    u8 pending_hits;
    u8 current_object;     // 1 or 2: which of alternating_objects is in play
    s32 state;             // a State
    s32 object_counts[2];  // for each alternating object: 3 at first, 0 once it was swapped away
};
static_assert(sizeof(OpponentControl) == 396);

/// Releases the opponent's sixteen models, its walker and its control record.
void spell_opponent_release(Ptr<ActorRecord> actor);

/// Counts a hit of the encounter and swaps the two alternating objects.
void spell_opponent_count_hit(Ptr<ActorRecord> actor, OpponentControl& control);

/// Returns the first of four named child objects whose frame is hidden, else 0.
Ptr<ActorRecord> spell_opponent_find_hidden_child(Ptr<OpponentControl> control);

/// Runs the test routine that belongs to the current animation set, false when no pair matches.
bool spell_opponent_animation_test(Ptr<ActorRecord> actor, u32 value);

/// Fits a curve to the nearest walkable cell, starts the move animation and begins returning to it.
void spell_opponent_start_move(Ptr<ActorRecord> actor, Ptr<OpponentControl> control);

/// Returns the distance from the opponent to the object it moves towards; drops a hidden one or the hero first.
f64 spell_opponent_target_distance(Ptr<OpponentControl> control);

/// Aims at the hero and launches the selected spell from the child frame of the current cast step.
void spell_opponent_cast(Ptr<ActorRecord> actor, OpponentControl& control);

/// Tells the idle state whether to run its idle action.
inline constexpr Original<bool(Ptr<OpponentControl> control)> spell_opponent_wants_idle_action{0x0009E090};

/// Helper of the idle action; neither it nor its arguments are explained yet.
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
void spell_opponent_update(Ptr<ActorRecord> actor);

/// Probably the test of both animations, which is known to answer true always.
inline constexpr Original<bool(f32 frame, u32 value)> spell_opponent_feet_move{0x0009F570};

/// Hits taken in the fight with the spell opponent; 0: it has not begun.
inline constexpr Ptr<u32> opponent_round{0x336120};

/// While walking and while swapping.
inline constexpr Array<OpponentAnimationTest, 2> opponent_animation_tests{held<0x33E254>};

inline constexpr Ptr<Ptr<ActorRecord>> spell_opponent{held<0x33E268>};  // null without one
inline constexpr Ptr<b8> opponent_idle_is_over{0x33E26C};               // its idle timer waits for the next idle state
inline constexpr Ptr<b8> opponent_has_cast{0x33E26E};                   // the spell of this cast step is on its way

inline constexpr Number opponent_swap_frame{0x2065D0, 36};  // animation frame at which the objects are swapped

}  // namespace title
