// Shows reflections on mirror and water surfaces by drawing the scene a second time through a camera of their own.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<Vec4> first_mirror_point{0x34F918};  // of the mirror whose plane three level objects give
inline constexpr Ptr<Vec3> first_mirror_normal{0x34F928};
inline constexpr Ptr<Vec3> first_mirror_lowered_normal{0x34F934};
inline constexpr Ptr<f32> first_mirror_distance{0x34F940};            // of the plane from the origin
inline constexpr Ptr<Ptr<CameraNode>> first_mirror_camera{0x34F944};  // null while there is none

/// Of the lowered plane about which the scene is mirrored.
inline constexpr Ptr<Vec4> first_mirror_lowered_point{0x34F948};

inline constexpr Ptr<f32> first_mirror_lowered_distance{0x34F958};

/// 2 entries; numbers of the room parts that mirror, -1: none.
inline constexpr Ptr<s32> first_mirror_surface_parts{0x34F95C};

inline constexpr Ptr<Ptr<RoomRecord>> first_mirror_surface_room{held<0x34F964>};  // holds the mirror surface
inline constexpr Ptr<f32> second_mirror_lowered_distance{0x34F968};
inline constexpr Ptr<Vec3> second_mirror_lowered_normal{0x34F96C};

/// Of the mirror whose plane three fixed points give.
inline constexpr Ptr<Vec4> second_mirror_point{0x34F978};

inline constexpr Ptr<Ptr<RoomRecord>> second_mirror_surface_room{held<0x34F988>};  // holds the mirror surface
inline constexpr Ptr<Vec3> second_mirror_normal{0x34F98C};
inline constexpr Ptr<Ptr<CameraNode>> second_mirror_camera{0x34F998};  // null while there is none
inline constexpr Ptr<f32> second_mirror_distance{0x34F99C};            // of the plane from the origin
inline constexpr Ptr<Vec4> second_mirror_lowered_point{0x34F9A0};
inline constexpr Ptr<s32> second_mirror_surface_part{0x34F9B0};  // number of the room part that mirrors, -1: none

inline constexpr Ptr<const Vec3> second_mirror_points{0x21AED0};  // 3 entries; its plane

inline constexpr Ptr<char> second_mirror_surface_room_name{0x200DF8};
inline constexpr Ptr<char> first_mirror_object_3_name{0x208B64};  // its place lies in the mirror's plane
inline constexpr Ptr<char> first_mirror_object_2_name{0x208B74};  // its place lies in the mirror's plane
inline constexpr Ptr<char> first_mirror_object_1_name{0x208B84};  // its place lies in the mirror's plane
inline constexpr Ptr<char> first_mirror_surface_room_name{0x20AC98};

/// Shown only while the reflection is drawn; the mirror's camera hangs in it.
inline constexpr Ptr<char> first_mirrored_room_name{0x20ACA8};

inline constexpr Ptr<char> first_mirror_camera_name{0x20AF5C};
inline constexpr Ptr<char> first_mirror_part_2_name{0x20AF74};
inline constexpr Ptr<char> first_mirror_part_1_name{0x20AF9C};
inline constexpr Ptr<char> second_mirror_camera_name{0x20AFA8};
inline constexpr Ptr<char> second_mirror_part_name{0x20AFC4};

/// Shown only while the reflection is drawn; the mirror's camera hangs in it.
inline constexpr Ptr<char> second_mirrored_room_name{0x20AFE0};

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

}  // namespace title
