// Lists the objects and models that could stand between the camera and the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace CameraColliderKinds {
/// What an entry of camera_colliders is.
enum CameraColliderKind : u8 {
    model = 0,   // a frame with a model
    sphere = 1,  // a NamedObject
};
}  // namespace CameraColliderKinds
using CameraColliderKinds::CameraColliderKind;

/// Adds the level objects of blocking kinds near the camera's line as sphere entries.
void camera_colliders_gather_objects(Ptr<RoomRecord> room, const Vec3& centre, f32 radius);

/// Adds the static models of a room that lie near the camera's line.
void camera_colliders_gather_instances(Ptr<RoomRecord> room, const Vec3& centre, f32 radius);

/// Adds the models of an object's frame tree that lie near the camera's line.
void camera_colliders_gather_frames(Ptr<SceneFrame> frame, const Vec3& centre, f32 radius);

/// Whether a model is one of the walls of the tall staircase.
bool camera_collider_is_stairs_wall(Ptr<char> name);

/// Fills the camera's collider list with everything near the line from anchor to camera.
void camera_colliders_gather();

/// Frees the camera's collider list.
void camera_colliders_release();

inline constexpr Array<CameraColliderKind, 1000> camera_collider_kinds{0x31F630};  // as camera_colliders

/// Models as their frames, spheres as their NamedObject.
inline constexpr Ptr<Ptr<Ptr<SceneFrame>>> camera_colliders{0x31FA7C};

inline constexpr Ptr<u32> camera_collider_count{0x31FA80};  // at most 1000

inline constexpr Text stairs_room_name{0x1FABF8, "stairs"};
inline constexpr Text stairs_wall_2_name{0x1FAB78, "stairs wall 2"};
inline constexpr Text stairs_wall_1_name{0x1FAB90, "stairs wall 1"};

}  // namespace title
