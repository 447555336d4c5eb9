// Moves that the level forces on the hero: a queued animation, and the one of a special room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of the state in which the player moves a queued animation on.
struct QueuedMoveState {
    f32 frame;
};

/// Scratch area of the state in which a room moves the hero.
struct RoomMoveState {
    Vec3 goal;
};

/// Reads a named property of the hero and starts a queued model animation.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_forced_move_enter_queued{
    0x0008BFB0};

/// Steps that animation by the pad's controls and puts the hero back on his feet when it is done.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_forced_move_update_queued{
    0x0008C010};

/// Starts the animation of the move that one special room forces on the hero.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_forced_move_enter_in_room{
    0x00090BA0};

/// Moves the hero along a fixed direction with collision and puts him back on his feet.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_forced_move_update_in_room{
    0x00090C10};

}  // namespace title
