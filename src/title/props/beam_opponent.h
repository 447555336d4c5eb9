// An opponent who fires a beam, throws parts at the hero and blocks his spells.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Prepares the grid cells around the opponent for a path search.
inline constexpr Original<void(Ptr<HubController> controller, Ptr<WalkerRecord> walker)> beam_opponent_prepare_walk{
    0x000BDC50};

/// Returns the slot that the opponent is to use next, or 0.
inline constexpr Original<Ptr<HubSlot>(Ptr<ActorRecord> opponent, Ptr<HubController> controller)>
    beam_opponent_choose_slot{0x000BDF80};

/// Sends the opponent to a slot and enters state 9 when there is a path.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<HubController> controller, Ptr<HubSlot> slot)>
    beam_opponent_state_9_enter{0x000BE0C0};

/// True once the models are loaded; does the one-time set-up of nodes, frame counts and rest animations when they are.
inline constexpr Original<bool(Ptr<ActorRecord> opponent, Ptr<HubController> controller)> beam_opponent_is_ready{
    0x000BE1C0};

/// Lets the opponent block a spell of the hero who faces him: aims the spell at his left or right anchor point and
/// plays the block.
inline constexpr Original<void()> beam_opponent_block_cast{0x000BE550};

/// Starts state 6, in which the opponent throws part B of a slot at the hero.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<HubController> controller, Ptr<HubSlot> slot)>
    beam_opponent_state_6_enter{0x000BEEB0};

/// Asks every slot at rest to launch its part B within the next seconds.
inline constexpr Original<void(Ptr<HubController> controller)> beam_opponent_launch_parts{0x000BF1C0};

/// Starts a walk to a place on a way around the hero; true when there is a path.
inline constexpr Original<bool(Ptr<HubController> controller, const Vec3& goal)> beam_opponent_start_walk{0x000BF210};

/// Starts state 3, in which the opponent turns to the hero and fires his beam.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<HubController> controller)> beam_opponent_state_3_enter{
    0x000BF2D0};

/// First step of the state in which the opponent reels from a hit.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<HubController> controller)> beam_opponent_struck_step{
    0x000BF330};

/// Per-frame step between the hold timer and the behaviour state.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<HubController> controller)> beam_opponent_step_after_hold{
    0x000BF7F0};

/// Per-frame step between the slots and the hold timer.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<HubController> controller)>
    beam_opponent_step_before_hold{0x000BFB50};

/// Starts state 7, in which the opponent goes back along a curve to a place where he can walk.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<HubController> controller)> beam_opponent_state_7_enter{
    0x000BFC60};

/// Flies the launched part B of a slot and hits the hero or the slot part that it meets.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<HubController> controller, Ptr<HubSlot> slot)>
    beam_opponent_update_slot{0x000C03E0};

/// Updates the six slots in order.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<HubController> controller)> beam_opponent_update_slots{
    0x000C0E60};

/// Runs the opponent for one frame: slots, caught beam, one of nine behaviour states and his placement.
inline constexpr Original<void(Ptr<ActorRecord> opponent)> beam_opponent_update{0x000C0E90};

}  // namespace title
