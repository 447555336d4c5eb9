// Shows and hides switchable parts of a level, runs effect timers and moves objects by themselves.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Timer of an object that can throw the hero; lies in the data of its TimedObject.
struct EffectTimer {
    u8 launch;      // 1 or 2: throws the hero who stands on the object, in one of two ways; 0: does not
    f32 time_left;  // seconds; starts anew at -0.5
    Ptr<NamedObject> object;
    Ptr<EffectObject> effect;  // told to end when the time is over; may be null
    u8 start_value;            // given by whoever made the timer
    bool is_paused;
    u8 unknown_18[6];
};
static_assert(sizeof(EffectTimer) == 24);

/// Room item that can be shown and hidden; lies in the data of its TimedObject.
struct InstanceSwitch {
    Ptr<RoomInstance> instance;
    bool is_shown;
    u8 requests;  // bit 0: show, bit 1: hide
    u32 glow;     // index in the list of glowing room items
    u8 unknown_12[8];
};
static_assert(sizeof(InstanceSwitch) == 20);

/// Object that moves by itself; lies in the data of its TimedObject.
struct TimedMotion {
    Ptr<NamedObject> object;
    f32 distance;  // covered so far
    f32 length;    // of the object's half extents, taken as a vector
    u8 unknown_12[8];
};
static_assert(sizeof(TimedMotion) == 20);

/// Switchable level part, effect timer or object that moves by itself.
struct TimedObject {
    /// Which record it points to.
    enum Kind : u8 {
        instance_switch = 1,
        effect_timer = 2,
        timed_motion = 3,
    };

    Kind kind;
    u8 unknown_1[3];
    u8 data[20];           // InstanceSwitch, EffectTimer or TimedMotion
    Ptr<LevelSlot> level;  // to which the record belongs
};
static_assert(sizeof(TimedObject) == 28);

inline constexpr Ptr<u32> timed_object_count{0x337F4C};
inline constexpr Ptr<Ptr<Ptr<TimedObject>>> timed_objects{0x337F50};  // null when there are none

inline constexpr Ptr<char> unknown_instance_format{0x205800};  // diagnostic message that nobody sees

/// Returns the first room instance of that name, or 0 after a diagnostic message.
inline constexpr Original<Ptr<RoomInstance>(Ptr<char> name)> timed_object_find_instance{0x0007CB70};

/// Adds an empty record that belongs to the level being set up and returns it.
inline constexpr Original<Ptr<TimedObject>()> timed_object_list_add{0x0007CC40};

/// Makes the list empty at level set-up without freeing anything.
inline constexpr Original<void()> timed_object_list_reset{0x0007CCA0};

/// Frees every record and the list at level end.
inline constexpr Original<void()> timed_object_list_release{0x0007CCB0};

/// Frees one record and closes the gap in the list.
inline constexpr Original<void(u32 index)> timed_object_list_remove_at{0x0007CCF0};

/// Carries out a pending request to show or hide a switched instance and drives its glow.
inline constexpr Original<void(Ptr<TimedObject> record)> timed_object_apply_switch{0x0007CDA0};

/// Hides the named instance and registers it as one that can be switched; the first two texts are not read.
inline constexpr Original<void(Ptr<char> first, Ptr<char> second, Ptr<char> name)> timed_object_add_switch{0x0007CE80};

/// Tells whether a frame belongs to an instance that can be switched.
inline constexpr Original<bool(Ptr<SceneFrame> frame)> timed_object_is_switched{0x0007CEC0};

/// Gives an object an effect timer.
inline constexpr Original<void(Ptr<NamedObject> object, u8 value)> timed_object_add_effect_timer{0x0007CF00};

/// Returns the address of byte +4 of the object's effect timer record, or 0.
inline constexpr Original<Ptr<EffectTimer>(Ptr<NamedObject> object)> timed_object_find_effect_timer{0x0007CF30};

/// Resets an effect timer that has run out and tells its running effect to end.
inline constexpr Original<void(Ptr<EffectTimer> timer)> timed_object_end_effect_timer{0x0007CF70};

/// Lets an object move by itself from now on, for a length taken from its size.
inline constexpr Original<void(Ptr<NamedObject> object)> timed_object_add_motion{0x0007CFC0};

/// Moves such an object for one frame against the level's colliders; true when the motion has ended.
inline constexpr Original<bool(Ptr<TimedMotion> motion)> timed_object_step_motion{0x0007CFF0};

/// Removes the records of a level that is unloaded.
inline constexpr Original<void(Ptr<LevelSlot> level)> timed_object_list_release_level{0x0007D1A0};

/// Counts an effect timer down by one frame and ends it below zero.
inline constexpr Original<void(Ptr<EffectTimer> timer)> timed_object_step_effect_timer{0x0007D1E0};

/// Runs the switches, effect timers and motions of the list once per frame.
inline constexpr Original<void()> timed_object_list_update{0x0007D210};

/// Lets the turned nodes of an object's model go back to the animation and takes away its top animation.
inline constexpr Original<void(Ptr<NamedObject> object)> object_pose_release_overrides{0x0007D2A0};

}  // namespace title
