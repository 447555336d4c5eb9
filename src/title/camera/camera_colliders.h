// Lists the objects and models that could stand between the camera and the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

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
