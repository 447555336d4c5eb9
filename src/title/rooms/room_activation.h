// Loads and shows the rooms around the hero and puts the others away, frame by frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

// A room is asleep until the hero comes near. Asleep, all but its first model are destroyed, and its objects are
// frozen. A level's only room keeps its models.

/// Looks in which room the hero is, and switches the rooms around it on and those further away off; run every frame.
/// `force` does so even when the hero is where he was.
void room_table_update(bool force = false);

inline void room_table_force_update() {
    room_table_update(true);
}

/// Switches a sleeping room on: requests its files, shows it and calls the room callbacks.
void room_activate(Ptr<RoomRecord> room);

/// Switches an active room off.
void room_deactivate(Ptr<RoomRecord> room);
void room_table_deactivate_all();

/// Whether an active room's lights and all its models are loaded.
bool room_is_ready(Ptr<RoomRecord> room);

/// Whether every resource of a frame tree is loaded.
bool room_frame_tree_is_loaded(Ptr<SceneFrame> frame);

// What a door does while the hero passes it.

/// Calls the callbacks of an active room that is left, and keeps only the models that are seen through the door.
void room_unload_for_door(Ptr<RoomRecord> room);

/// Switches a room off without callbacks and whatever its state.
void room_force_deactivate(Ptr<RoomRecord> room);

/// Loads the room behind the door. How this and room_activate_for_door share the work, the game alone knows.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_load_for_door{0x0014CB40};

/// Marks that room active and calls the callbacks.
inline constexpr Original<void(Ptr<RoomRecord> room)> room_activate_for_door{0x0014CCC0};

/// Where a part of a room stands whenever the room wakes.
Mat4 room_instance_placement(const RoomInstance& part);

/// Where it is now, or where it will be, while its room sleeps.
Mat4 room_instance_world(const RoomInstance& part);

// The steps of these.

/// Keeps the model's values in the room and destroys it, in play after three frames.
void room_instance_release(Ptr<RoomInstance> instance);

/// Releases all models but the first, and but some that are seen through doors when asked.
void room_release_instances(Ptr<RoomRecord> room, bool keep_named);

/// Makes the model again and hangs it under its parent.
void room_create_instance(Ptr<RoomRecord> room, RoomInstance& instance);

/// Makes the models again that are missing, except some when asked.
void room_create_instances(Ptr<RoomRecord> room, bool skip_named = false);

enum class RoomObjects : u32 { all = 0, all_but_companions = 1, companions = 2 };

void room_freeze_objects(Ptr<RoomRecord> room, RoomObjects which);

/// Lets the room's objects run again and counts them for the loading bar.
void room_resume_objects(Ptr<RoomRecord> room);

/// Settles a room's frames once all its files are loaded.
void room_finish_loading(Ptr<RoomRecord> room);

/// Measures the room's objects whose models are loaded by now.
void room_place_objects(Ptr<RoomRecord> room);

inline constexpr Ptr<Ptr<NamedObject>> level_respawn_point{held<0x356D0C>};  // of the last room that had one

inline constexpr Text released_part_13_name{0x208FE0, "skipped 2 abcdefghijklmnopq"};

/// Models that may be left out when a room's models are made again.
inline constexpr Text released_part_1_name{0x209128, "skipped 1 abcdefghijklm"};

/// A door that is kept when a room is unloaded in part and has sounds of its own.
inline constexpr Text special_door_prefix{0x209CAC, "door 1 abcdefghijklmnopqrstuvwxyza"};

inline constexpr Text kept_instance_9_name{0x20E05C, "kept model 9"};

inline constexpr Text skipped_instance_8_prefix{0x20E154, "skipped 8 abcdefghijklmnop"};

}  // namespace title
