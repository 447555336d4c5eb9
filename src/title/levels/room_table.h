// Divides a level into rooms, knows which are neighbours and finds the room of any object.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Load handler of the room resource type: opens and closes the file and returns 1.
inline constexpr Original<u32(Ptr<char> file_name)> room_resource_load{0x0014AEC0};

/// Empties the room table at level set-up and lets four modules register their room callbacks.
inline constexpr Original<void()> room_table_create{0x0014AEE0};

/// Frees all rooms with their data, the room callbacks and the level's string pool.
inline constexpr Original<void()> room_table_release{0x0014AF50};

/// Adds the room of a frame and those reached from it to a room's neighbour list, up to a depth.
inline constexpr Original<void(Ptr<RoomRecord> room, Ptr<SceneFrame> frame, u32 depth, u32 limit)>
    room_collect_neighbours{0x0014B010};

/// Appends a compact record of a model-instance frame to a room.
inline constexpr Original<void(Ptr<RoomRecord> room, Ptr<SceneFrame> frame, u32 parent_index)> room_add_instance{
    0x0014B0D0};

/// Records a frame's model instance and those of its children.
inline constexpr Original<void(Ptr<RoomRecord> room, Ptr<SceneFrame> frame, u32 parent_index)>
    room_collect_frame_instances{0x0014B270};

/// Records a room's model instances and destroys all but the first until the room is active.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_collect_instances{0x0014B2C0};

/// Makes an empty room record for a root frame and enters it in the table.
inline constexpr Original<Ptr<RoomRecord>(Ptr<SceneFrame> frame)> room_create{0x0014B320};

/// Appends another room with depth 255 to a room's neighbour list.
inline constexpr Original<void(Ptr<RoomRecord> room, Ptr<RoomRecord> other)> room_add_neighbour{0x0014B430};

/// Returns the room that a scene frame lies in, or 0.
inline constexpr Original<Ptr<RoomRecord>(Ptr<SceneFrame> frame)> room_find_by_frame{0x0014C470};

/// Enters an object and its parts in the right lists of the room they are in and returns that room, or 0.
inline constexpr Original<Ptr<RoomRecord>(Ptr<NamedObject> object)> room_file_object{0x0014C4C0};

/// Returns the first room whose root frame has that name, ignoring case, or 0.
inline constexpr Original<Ptr<RoomRecord>(Ptr<char> name)> room_find_by_name{0x0014C700};

/// Registers a pair of functions that are called when a room is switched on and off.
inline constexpr Original<void(AnyCallback activate, AnyCallback deactivate, u32 user)> room_callback_add{0x0014C750};

/// Returns the room's first instance record of that name, or 0.
inline constexpr Original<Ptr<RoomInstance>(Ptr<RoomRecord> room, Ptr<char> name)> room_find_instance{0x0014C790};

/// Returns the first instance record of that name in any room, or 0.
inline constexpr Original<Ptr<RoomInstance>(Ptr<char> name)> room_table_find_instance{0x0014C7E0};

/// Makes rooms for a root frame and all rooms that can be reached from it.
inline constexpr Original<void(Ptr<SceneFrame> frame)> room_create_tree{0x0014C820};

/// Builds a level's rooms with their neighbour lists, instances and door links.
inline constexpr Original<void(Ptr<SceneFrame> root)> room_table_build{0x0014C880};

/// Adds one room to another's neighbour list, both given by name.
inline constexpr Original<void(Ptr<char> room_name, Ptr<char> other_name)> room_link{0x0014C9C0};

/// Takes one room out of another's neighbour list, both given by name.
inline constexpr Original<void(Ptr<char> room_name, Ptr<char> other_name)> room_unlink{0x0014CA00};

/// Presents empty frames until every resource of a frame tree is loaded.
inline constexpr Original<void(Ptr<SceneFrame> frame)> room_wait_for_resources{0x0014CA80};

/// Waits for the active rooms' resources and settles their frames before the level is torn down.
inline constexpr Original<void()> room_table_release_frames{0x0014CAE0};

}  // namespace title
