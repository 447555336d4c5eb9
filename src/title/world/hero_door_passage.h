// Takes the hero through a door, from its opening to the next room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Prepares the hero's way through a door: rooms, door animation and models.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<DoorPassage> passage, Ptr<DoorOffer> offer)>
    hero_door_passage_start{0x000D7040};

/// Finds out on which side of the door the hero stands.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<DoorPassage> passage)> hero_door_passage_measure{0x000D7480};

/// Places the camera behind the door frame while the hero passes.
inline constexpr Original<void()> hero_door_passage_place_camera{0x000D76B0};

/// Runs the hero's way through a door for one frame; true once it is over.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<DoorPassage> passage)> hero_door_passage_step{0x000D86D0};

}  // namespace title
