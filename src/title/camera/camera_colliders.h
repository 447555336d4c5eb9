// Lists the objects and models that could stand between the camera and the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 1000 entries; of each entry of camera_colliders; 0: model, 1: sphere.
inline constexpr Ptr<u8> camera_collider_kinds{0x31F630};

/// Models as their frames, spheres as their NamedObject.
inline constexpr Ptr<Ptr<Ptr<SceneFrame>>> camera_colliders{0x31FA7C};

inline constexpr Ptr<u32> camera_collider_count{0x31FA80};  // at most 1000

/// Objects with a larger radius do not block the camera.
inline constexpr Ptr<const f32> largest_sphere_collider{0x1FAB3C};

inline constexpr Ptr<char> stairs_wall_4_name{0x1FAB40};  // model in the room of hub_floors_room_name
inline constexpr Ptr<char> stairs_wall_3_name{0x1FAB5C};  // likewise
inline constexpr Ptr<char> stairs_wall_2_name{0x1FAB78};  // likewise
inline constexpr Ptr<char> stairs_wall_1_name{0x1FAB90};  // likewise

/// Adds the level objects of blocking kinds near the camera's line as sphere entries.
inline constexpr Original<void(Ptr<RoomRecord> room, const Vec3& centre, f32 radius)> camera_colliders_gather_objects{
    0x00012170};

/// Adds the static models of a room that lie near the camera's line.
inline constexpr Original<void(Ptr<RoomRecord> room, const Vec3& centre, f32 radius)> camera_colliders_gather_instances{
    0x00012290};

/// Adds the models of an object's frame tree that lie near the camera's line.
inline constexpr Original<void(Ptr<SceneFrame> frame, const Vec3& centre, f32 radius)> camera_colliders_gather_frames{
    0x000123D0};

/// Fills the camera's collider list with everything near the line from anchor to camera.
inline constexpr Original<void()> camera_colliders_gather{0x00012530};

/// Frees the camera's collider list.
inline constexpr Original<void()> camera_colliders_release{0x00012640};

}  // namespace title
