// Moves the three objects of one level that float above their places.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// One of three linked objects that hover and swing.
struct CirclingObject {
    enum State : u8 {
        idle = 0,
        swinging = 1,
        returning = 2,
    };

    f32 idle_time;  // seconds, wraps after 2
    Ptr<NamedObject> object;
    u8 unknown_8[8];
    Mat4 place;       // of the object, raised
    Mat4 next_place;  // place of the next slot's object
    State state;
    Vec3 centre;  // of the three objects, the same in all slots
    u8 unknown_160[24];
    f32 first_reach;  // value of reach at the start of the swing
    f32 turn;         // radians, below a full turn; 0 in the first second of the swing
    f32 height;       // the shared effect is placed above it
    f32 rise;         // grows in the first three seconds of the swing
    u8 unknown_200[4];
    f32 reach;       // goes from first_reach to last_reach while the swing begins
    f32 state_time;  // seconds since the swing or the return began
    f32 last_reach;
    f32 turn_speed;         // since the return began; its use is not known
    f32 return_progress;    // 0 to 1
    b8 start_is_requested;  // the swing begins at the end of the idle period
    u8 unknown_225[15];
};
static_assert(sizeof(CirclingObject) == 240);

/// Sets up the level module with three raised objects: room links, objects, raised matrices and the shared effect.
void circling_objects_set_up();

/// Finds the middle of an object's circle, and how it hangs there at rest.
inline constexpr Original<void(Ptr<CirclingObject> slot)> circling_object_find_circle{0x000D4C50};

/// Starts the sequence of the three linked objects for a script command and places and starts their shared effect.
void circling_objects_start();

/// Moves one of the three for a frame: it rests, swings or comes back.
inline constexpr Original<void(Ptr<CirclingObject> slot)> circling_object_step{0x000D4F00};

/// Moves the three and the two watched objects, with their sounds. They catch the hero.
inline constexpr Original<void()> circling_objects_update{0x000D5770};

/// Destroys the shared effect frame of the circling objects at the end of the level.
void circling_objects_release_effect();

inline constexpr Ptr<Ptr<ObjectSound>> first_rise_sound{held<0x33FF80>};  // of the first watched object
inline constexpr Ptr<b8> catcher_lets_go{0x33FF84};                       // ends the catch of the hero
inline constexpr Ptr<Ptr<ObjectSound>> second_sound{held<0x33FF88>};      // of the second watched object
inline constexpr Ptr<Ptr<ActorRecord>> second_catcher{held<0x33FF8C>};

/// 0: none, 1 and 2: watched object that has caught the hero.
inline constexpr Ptr<u8> hero_catcher{0x33FF90};

inline constexpr Ptr<Ptr<ObjectSound>> second_rise_sound{held<0x33FF94>};  // of the second watched object
inline constexpr Ptr<Ptr<ObjectSound>> first_sound{held<0x33FF98>};        // of the first watched object

inline constexpr Array<CirclingObject, 3> circling_objects{held<0x33FFA0>};
inline constexpr Ptr<b8> circling_centre_is_known{0x340270};

namespace CirclingPhases {
enum CirclingPhase : u8 { idle, running, one_has_returned };
}
using CirclingPhases::CirclingPhase;
inline constexpr Ptr<CirclingPhase> circling_phase{0x340271};

inline constexpr Ptr<Ptr<EffectObject>> circling_effect{held<0x340274>};  // shared by the three objects
inline constexpr Ptr<Ptr<ActorRecord>> first_catcher{held<0x340278>};
inline constexpr Ptr<u32> first_sound_is_started{0x34027C};
inline constexpr Ptr<u32> second_sound_is_started{0x340280};

}  // namespace title
