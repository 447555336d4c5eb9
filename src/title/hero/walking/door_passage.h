// Takes the hero through a door, from its opening to the next room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// The hero's way through a door. More may follow.
struct DoorPassage {
    u8 unknown_0[160];
    u8 phase;  // 0 to 10
    Ptr<PortalLink> door;
    f32 time;  // seconds since the phase began
    Ptr<NamedObject> door_object;
    u8 unknown_176[16];
    Vec3 camera_direction;  // in which the camera stands behind the door frame
};
static_assert(offsetof(DoorPassage, camera_direction) == 192);

// Which animations lead him through, along which line, and where the camera stands meanwhile, only the game's own code
// knows.

/// Prepares the hero's way through a door: rooms, door animation and models.
inline constexpr Original<void(Ptr<ActorRecord> hero, DoorPassage& passage, DoorOffer& offer)> hero_door_passage_start{
    0x000D7040};

/// Finds out on which side of the door the hero stands.
inline constexpr Original<void(Ptr<ActorRecord> hero, DoorPassage& passage)> hero_door_passage_measure{0x000D7480};

/// Places the camera behind the door frame while the hero passes.
inline constexpr Original<void()> hero_door_passage_place_camera{0x000D76B0};

/// Runs the hero's way through a door for one frame; true once it is over.
inline constexpr Original<bool(Ptr<ActorRecord> hero, DoorPassage& passage)> hero_door_passage_step{0x000D86D0};

inline constexpr Ptr<Mat4> passed_door_place{0x3403D0};  // of the door that the hero goes through

}  // namespace title
