// Shows reflections on mirror and water surfaces by drawing the scene a second time through a camera of their own.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Reserves the next vertex of the open batch and writes its position; the mirror surface uses it.
void level_mirror_emit_vertex(const Vec3& position);

/// In its levels, creates the camera of the mirror whose plane is given by three level objects.
void object_mirror_create();

/// In its levels, destroys that mirror's camera.
void object_mirror_release();

/// In its levels, finds the mirror surface and works out its plane from three level objects.
void object_mirror_load();

/// In its levels, draws the reflected scene and then the mirror surface.
void object_mirror_draw();

/// In its levels, creates the camera of the mirror whose plane is given by three fixed points.
void point_mirror_create();

/// In its levels, destroys that mirror's camera.
void point_mirror_release();

/// In its levels, finds the mirror surface and works out its plane from three fixed points.
void point_mirror_load();

/// In its levels, draws the reflected scene and then the mirror surface.
void point_mirror_draw();

inline constexpr Ptr<Ptr<CameraNode>> first_mirror_camera{0x34F944};  // null while there is none

inline constexpr Ptr<f32> second_mirror_lowered_distance{0x34F968};

inline constexpr Ptr<Vec3> second_mirror_normal{0x34F98C};
inline constexpr Ptr<Ptr<CameraNode>> second_mirror_camera{0x34F998};  // null while there is none
inline constexpr Ptr<f32> second_mirror_distance{0x34F99C};            // of the plane from the origin

inline constexpr Text second_mirror_surface_room_name{0x200DF8, "mirror2"};

inline constexpr Text second_mirror_part_name{0x20AFC4, "surface"};

/// Shown only while the reflection is drawn; the mirror's camera hangs in it.
inline constexpr Text second_mirrored_room_name{0x20AFE0, "room2"};

}  // namespace title
