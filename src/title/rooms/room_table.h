// Divides a level into rooms, knows which are neighbours and finds the room of any object.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/sound/music_cue.h"
#include "title/system/linked_list.h"
#include "title/system/released.h"

namespace title {

/// Functions of a module that are called when a room is switched on or off.
struct RoomCallback {
    ListNode node;                                                  // in room_callbacks, newest first
    Callback<void(Ptr<RoomRecord> room, u32 user_word)> activated;  // called after a room is switched on; may be null
    /// Called before a room is switched off; may be null.
    Callback<void(Ptr<RoomRecord> room, u32 user_word)> deactivated;
    u32 user_word;
};
static_assert(sizeof(RoomCallback) == 24);

/// Part of a room.
struct RoomInstance {
    Ptr<char> name;         // that of the frame
    Ptr<char> model_name;   // file of the model
    u32 parent;             // index of the instance that this one hangs on
    u16 frame_flags;        // those of the frame; bit 0: hidden
    u16 frame_word_2;       // copy of the frame's second half word
    Vec3 placement[4];      // rows of the frame's matrix, the position last
    Ptr<SceneFrame> frame;  // null while the room is switched off
    Vec3 centre;            // of the bounds, in the frame's own space
    Vec3 half_extents;
    Vec3 pivot;
    f32 radius;         // of a sphere around the bounds
    Vec3 world_centre;  // centre of the bounds in the world
};
static_assert(sizeof(RoomInstance) == 120);

/// Room that can be reached from another one.
struct RoomNeighbour {
    Ptr<RoomRecord> room;
    u32 depth;  // links away: 0 the room itself, 1, 2; 255 when added by name
};
static_assert(sizeof(RoomNeighbour) == 8);

/// Room of a level with its parts, neighbours, doors and volumes.
struct RoomRecord {
    Ptr<SceneFrame> frame;  // root of the room; its name is the room's name
    u32 instance_count;
    Ptr<RoomInstance> instances;  // the first one keeps its frame while the room is switched off
    u32 neighbour_count;
    RoomNeighbour neighbours[50];  // the room itself first, then by depth
    Ptr<ResourceRecord> resource;  // the room's own file; null: none
    b8 is_active;                  // switched on
    b8 is_visible;                 // a neighbour of the hero's room
    u32 order;                     // place in the neighbour list of the hero's room; the lowest is switched on first
    b8 is_finalised;               // its frames were settled once all resources were loaded
    b8 objects_are_placed;
    b8 is_ready;         // all its resources are loaded
    b8 is_kept_visible;  // its objects run as if the room were active
    u32 camera_profile;  // 0 to 2; the larger one of the hero's and the camera's room counts; nothing sets it
    u32 door_count;
    Ptr<PortalLink> doors;
    ListHead updated_objects;  // objects in a behaviour state
    u8 unknown_448[8];
    ListHead class_4_objects;  // updated behind the others
    u8 unknown_460[8];
    ListHead hidden_objects;  // objects that are not shown
    u8 unknown_472[8];
    ListHead idle_objects;  // shown, without a behaviour state
    u8 unknown_484[8];
    ListHead sounds;  // objects of class 8
    u8 unknown_496[8];
    ListHead switched_off_objects;
    u8 unknown_508[8];
    Ptr<NamedObject> respawn_point;  // object of class 42; null: none
    /// Set by music_cue_set_room_speakers; lets sounds in the room use the alternative speakers.
    b8 has_alternate_speakers;
    Ptr<ResourceRecord> label;
    MusicCue music_cue;  // its first three halves are 0xFFFF without one
    ListHead volumes;    // of EntityVolume records
    u8 unknown_552[8];
};
static_assert(sizeof(RoomRecord) == 560);

/// Load handler of a room's own file, of which nothing is needed: opens and closes it and returns 1.
u32 room_resource_load(Ptr<char> file_name);

/// Empties the room table at level set-up and lets four modules register their room callbacks.
void room_table_create();

/// Frees all rooms with their data, the room callbacks and the level's string pool.
void room_table_release();

/// Adds the room of a frame, and those behind its portals down to a depth, to a room's neighbour list.
void room_collect_neighbours(Ptr<RoomRecord> room, Ptr<SceneFrame> frame, u32 depth, u32 limit);

/// Notes a model of the room and the index of the one that it hangs on.
void room_add_instance(Ptr<RoomRecord> room, Ptr<SceneFrame> frame, u32 parent_index);

/// Notes a frame's model and those below it.
void room_collect_frame_instances(Ptr<RoomRecord> room, Ptr<SceneFrame> frame, u32 parent_index);

/// Notes a room's models and destroys all but the first until the room is switched on. A level's only room keeps them.
void room_collect_instances(Ptr<RoomRecord> room);

/// Makes a room for a root frame and enters it in the table; null when there is no space.
Ptr<RoomRecord> room_create(Ptr<SceneFrame> frame);

/// Appends another room with depth 255 to a room's neighbour list.
void room_add_neighbour(Ptr<RoomRecord> room, Ptr<RoomRecord> other);

/// Returns the room that a scene frame lies in, or null.
Ptr<RoomRecord> room_find_by_frame(Ptr<SceneFrame> frame);

/// Enters an object and its parts in the right lists of the room they are in and returns that room, or null.
Ptr<RoomRecord> room_file_object(Ptr<NamedObject> object);

/// Returns the first room whose root frame has that name, or null.
Ptr<RoomRecord> room_find_by_name(Ptr<char> name);

/// Registers a pair of functions that are called when a room is switched on and off; either may be null.
void room_callback_add(AnyCallback activated, AnyCallback deactivated, u32 user_word);

/// Return the first model of that name, in the room or in any; null without one.
Ptr<RoomInstance> room_find_instance(Ptr<RoomRecord> room, Ptr<char> name);
Ptr<RoomInstance> room_table_find_instance(Ptr<char> name);

/// Makes rooms for a root frame and all that can be reached from it.
void room_create_tree(Ptr<SceneFrame> frame);

/// Builds a level's rooms with their neighbour lists, models and doors.
void room_table_build(Ptr<SceneFrame> root);

/// Add a room to another's neighbour list, and take it out. Rooms that do not exist change nothing.
void room_link(Ptr<char> room_name, Ptr<char> other_name);
void room_unlink(Ptr<char> room_name, Ptr<char> other_name);

/// Presents empty frames until every resource of a frame tree is loaded.
void room_wait_for_resources(Ptr<SceneFrame> frame);

/// Waits for the active rooms' resources and settles their frames before the level is torn down.
void room_table_release_frames();

inline constexpr Ptr<ListHead> room_callbacks{0x356D00};  // of RoomCallback records
inline constexpr Array<Ptr<RoomRecord>, 150> level_rooms{held<0x356D10>};
inline constexpr Ptr<u32> room_count{0x356F68};
inline constexpr Ptr<Ptr<RoomRecord>> current_room{held<0x356F6C>};  // may be null

inline constexpr Text short_sighted_room_name{0x20E214, "closed room"};  // room that only shows the rooms next to it

}  // namespace title
