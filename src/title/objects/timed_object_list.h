// Parts of a level that scripts show and hide, timers that end effects, and objects that fall.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace TimedObjectKinds {
/// What a TimedObject holds.
enum TimedObjectKind : u8 {
    instance_switch = 1,
    effect_timer = 2,
    timed_motion = 3,
};
}  // namespace TimedObjectKinds
using TimedObjectKinds::TimedObjectKind;

/// Timer of an object that can throw the hero; lies in the data of its TimedObject.
struct EffectTimer {
    static constexpr TimedObjectKind kind = TimedObjectKind::effect_timer;

    u8 launch;      // 1 or 2: throws the hero who stands on the object, in one of two ways; 0: does not
    f32 time_left;  // seconds; starts anew at -0.5
    Ptr<NamedObject> object;
    Ptr<EffectObject> effect;  // told to end when the time is over; may be null
    u8 start_value;            // given by whoever made the timer
    b8 is_paused;
    u8 unknown_18[2];
};
static_assert(sizeof(EffectTimer) == 20);

/// Room item that can be shown and hidden; lies in the data of its TimedObject.
struct InstanceSwitch {
    static constexpr TimedObjectKind kind = TimedObjectKind::instance_switch;

    enum Request : u8 {
        show = 1,
        hide = 2,
    };

    Ptr<RoomInstance> instance;
    b8 is_shown;
    u8 requests;  // of Request
    u32 glow;     // index in the list of glowing room items
    u8 unknown_12[8];
};
static_assert(sizeof(InstanceSwitch) == 20);

/// Object that falls; lies in the data of its TimedObject.
struct TimedMotion {
    static constexpr TimedObjectKind kind = TimedObjectKind::timed_motion;

    Ptr<NamedObject> object;
    f32 speed;   // downwards, units in a second
    f32 length;  // of the object's half extents, taken as a vector
    u8 unknown_12[8];
};
static_assert(sizeof(TimedMotion) == 20);

/// Switchable level part, effect timer or object that falls.
struct TimedObject {
    TimedObjectKind kind;
    u8 unknown_1[3];
    u8 data[20];           // InstanceSwitch, EffectTimer or TimedMotion
    Ptr<LevelSlot> level;  // to which the record belongs

    template <class Data>
    Data& as() {
        return reinterpret_cast<Data&>(data);
    }
};
static_assert(sizeof(TimedObject) == 28);

/// Returns the first room instance of that name, or null.
Ptr<RoomInstance> timed_object_find_instance(Ptr<char> name);

/// Adds an empty record that belongs to the level being set up and returns it.
Ptr<TimedObject> timed_object_list_add();

/// Makes the list empty at level set-up without freeing anything.
void timed_object_list_reset();

/// Frees every record and the list at level end.
void timed_object_list_release();

/// Frees one record and closes the gap in the list.
void timed_object_list_remove_at(u32 index);

/// Carries out a pending request to show or hide a switched instance and drives its glow.
void timed_object_apply_switch(Ptr<TimedObject> record);

/// Hides the named instance and registers it as one that can be switched; the first two texts are not read.
void timed_object_add_switch(Ptr<char> first, Ptr<char> second, Ptr<char> name);

/// Tells whether a frame belongs to an instance that can be switched.
bool timed_object_is_switched(Ptr<SceneFrame> frame);

/// Gives an object an effect timer.
void timed_object_add_effect_timer(Ptr<NamedObject> object, u8 value);

/// Returns an object's effect timer, or null.
Ptr<EffectTimer> timed_object_find_effect_timer(Ptr<NamedObject> object);

/// Resets an effect timer that has run out and tells its running effect to end.
void timed_object_end_effect_timer(Ptr<EffectTimer> timer);

/// Lets an object fall.
void timed_object_add_motion(Ptr<NamedObject> object);

/// Lets it fall for one frame; true when it has landed.
inline constexpr Original<bool(Ptr<TimedMotion> motion)> timed_object_step_motion{0x0007CFF0};

/// Removes the records of a level that is unloaded.
void timed_object_list_release_level(Ptr<LevelSlot> level);

/// Counts an effect timer down by one frame and ends it below zero.
void timed_object_step_effect_timer(Ptr<EffectTimer> timer);

/// Runs the switches, effect timers and motions of the list once per frame.
void timed_object_list_update();

inline constexpr Ptr<u32> timed_object_count{0x337F4C};
inline constexpr Ptr<Ptr<Ptr<TimedObject>>> timed_objects{0x337F50};  // null when there are none

}  // namespace title
