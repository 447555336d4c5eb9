// Gathers the things near a point that can be run into.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Adds the triangles of all gathered models near a box to the open query, and writes a running count for each model
/// at the cursor, if there is one, which moves on.
inline constexpr Original<void(const Mat4& placement, const Vec3& extents, const GatherBuffer& buffer,
                               Ptr<u16>* cursor)>
    collider_gather_collect_triangles{0x000D9770};

/// Adds the model instances of one room that reach into a sphere.
inline constexpr Original<void(Ptr<RoomRecord> room, const Vec3& point, f32 radius, GatherBuffer& buffer, u32& count)>
    collider_gather_room_models{0x000D97F0};

/// Gathers the model instances near a point from a room and its direct neighbours and returns their number.
inline constexpr Original<u32(const Vec3& point, f32 radius, GatherBuffer& buffer, Ptr<RoomRecord> room)>
    collider_gather_models{0x000D98B0};

/// Adds the models of an object's frame tree that reach into a sphere, children first.
inline constexpr Original<void(const Vec3& point, f32 radius, Ptr<SceneFrame> frame, Ptr<NamedObject> object, u32 kind,
                               GatherBuffer& buffer, u32& count)>
    collider_gather_frame_tree{0x000D9910};

/// Gathers all colliders near a point, except one object, and returns their number.
inline constexpr Original<u32(const Vec3& point, f32 radius, GatherBuffer& buffer, Ptr<NamedObject> excluded)>
    collider_gather{0x000D9A00};

/// Gathers the colliders near a point as seen from a given room, without list B.
inline constexpr Original<u32(Ptr<RoomRecord> room, const Vec3& point, f32 radius, GatherBuffer& buffer,
                              Ptr<NamedObject> excluded)>
    collider_gather_in_room{0x000D9B70};

}  // namespace title
