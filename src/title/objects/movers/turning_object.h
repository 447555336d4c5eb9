// Turning and bobbing objects that the player can collect, and the frames that move them.
#pragma once

#include "guest/guest.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/moving_body.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"

namespace title {

/// Pickup that turns or bobs, lies in a level or is thrown out of another object.
struct TurningObject : NamedObject {
    enum State : u32 {
        fresh = 0xFFFF,
        lying = 0,
        collecting = 2,
        collected = 3,
        switched_off = 4,
        waiting = 6,
        brought_out = 7,  // about to fly
        flying = 8,
    };

    enum Mode : u32 {
        thrown_out = 9,  // is hidden again after a while when the hero cannot take it
        turning = 11,
        never_collected = 21,
    };

    State state;
    u32 mode;            // a Mode; others bob
    f32 time;            // phase of its bobbing; while it flies the game clock at which it lands at the latest
    Vec3 rest_position;  // in the world
    Vec3 scale;          // always 1
    f32 angle_y;         // radians; grows while it turns
    f32 angle_x;
    f32 angle_z;
    b8 rotation_is_stale;
    Mat4 rotation;  // from the three angles
    f32 hide_time;  // game clock at which a thrown-out item is hidden again
    u16 item;       // that the hero gets; 0: none
    u8 unknown_342[8];
    b8 moves;  // turns or bobs
    u8 unknown_351;
    FlightBuffer flight_buffer;
    b8 needs_launch;  // it gets a new random direction when it is released
    u8 unknown_377[3];
    Vec3 flight_half_extents;
    MovingBody body;             // moves it while it flies
    Ptr<VolumeDef> body_volume;  // null before its first flight
};
static_assert(sizeof(TurningObject) == 448);

/// Scene frame that makes a level object bob or turn.
struct TurningObjectFrame : SceneFrame {
    u32 is_active;            // 0 when it is created
    u32 is_held;              // not 0: the object stands still
    Ptr<NamedObject> object;  // whose phase moves on
    f32 last_time;            // frame time of the last update
};
static_assert(sizeof(TurningObjectFrame) == 240);

/// Makes the frame by which an object turns or bobs. It stands still at first.
Ptr<SceneFrame> turning_object_frame_create(Ptr<char> name);

/// Moves its object on by the time that has passed.
void turning_object_frame_update(Ptr<SceneFrame> frame);

/// Registers the node type of these frames at its first call and counts every call.
void turning_object_frame_register();

/// Makes a pickup that turns or bobs from the loader's template with its frame and model and returns it.
Ptr<NamedObject> turning_object_create(Ptr<NamedObject> source);

/// Turns or bobs the object and places its frame.
void turning_object_place(Ptr<NamedObject> object);

/// Marks the object as not yet set up when its behaviour state begins.
void turning_object_enter(Ptr<NamedObject> object);

/// Reads the object's place, kind, item and flags from its properties before its first frame.
void turning_object_set_up(Ptr<NamedObject> object);

/// Takes a pickup out of play for good and frees what it held.
void turning_object_deactivate(Ptr<NamedObject> object);

/// Lets the hero collect a pickup, and throws it out, flies it and lands it when it comes from another object. How it
/// is thrown, and what is in the hero's reach, only the game's own code knows.
inline constexpr Original<void(Ptr<NamedObject> object)> turning_object_update{0x0007A070};

/// Brings an object that waits hidden into the world; does nothing in any other state.
void turning_object_reveal(Ptr<NamedObject> object);

inline constexpr Text item_property{0x204D40, "item"};  // number of the item that the hero gets

}  // namespace title
