// Loads and shows the rooms around the hero and puts the others away, frame by frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<NamedObject>> level_respawn_point{0x356D0C};  // of the last room that had one

/// Tells whether an active room's label and all its instances are loaded.
inline constexpr Original<bool(Ptr<RoomRecord> room)> room_is_ready{0x0014B450};

/// Tells whether every resource of a frame tree is loaded.
inline constexpr Original<bool(Ptr<SceneFrame> frame)> room_frame_tree_is_loaded{0x0014B4E0};

/// Saves the live frame's values in a room's 120-byte instance record and releases the frame, at once or after three
/// frames.
inline constexpr Original<void(Ptr<RoomInstance> instance)> room_instance_release{0x0014B5D0};

/// Releases a room's model instances, except a set of named ones when asked.
inline constexpr Original<void(Ptr<RoomRecord> room, bool keep_named)> room_release_instances{0x0014B660};

/// Freezes a room's named objects: all, all but two, or only those two.
inline constexpr Original<void(Ptr<RoomRecord> room, u32 mode)> room_freeze_objects{0x0014B7C0};

/// Switches an active room off: callbacks, objects, resources and instances, then hides it.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_deactivate{0x0014B8B0};

/// Switches every room off in table order.
inline constexpr Original<void()> room_table_deactivate_all{0x0014B960};

/// Creates the model instance of one instance record again and places it under its parent.
inline constexpr Original<void(Ptr<RoomRecord> room, Ptr<RoomInstance> instance)> room_create_instance{0x0014B9E0};

/// Creates a room's released model instances again, except a set of named ones when asked.
inline constexpr Original<void(Ptr<RoomRecord> room, bool skip_named)> room_create_instances{0x0014BBC0};

/// Lets a room's frozen objects run again and counts them for the loading bar.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_resume_objects{0x0014BD30};

/// Switches an inactive room on: requests its resources, shows it and calls the room callbacks.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_activate{0x0014BDA0};

/// Unloads part of an active room while a door is passed.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_unload_for_door{0x0014BEF0};

/// Switches a room off after a door without callbacks and whatever its state.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_force_deactivate{0x0014BF40};

/// Settles a room's frames and instance points once all its resources are loaded.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_finish_loading{0x0014BF90};

/// Positions the room's objects that are not placed yet.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_place_objects{0x0014C0A0};

/// Per-frame pass: finds the hero's room and switches the rooms around it on and off.
inline constexpr Original<void(bool force)> room_table_update{0x0014C130};

/// Door-side variant of a room switch, built from the activation steps; its order is not settled.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_load_for_door{0x0014CB40};

/// Door-side variant of activation that marks the room active and calls the activate callbacks.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_activate_for_door{0x0014CCC0};

}  // namespace title
