// The hero's throw, the flight of the object and its effect where it lands.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Object that the hero has thrown. More may follow.
struct ThrownObject {
    Ptr<NamedObject> object;  // part of the hero, hangs on his hand until it is thrown
    b8 is_flying;
    u8 hand_node;    // of the hero's model
    b8 is_released;  // it has left his hand
    Vec3 position;
    Vec3 velocity;
    Vec3 spin_axis;
    f32 spin_speed;      // radians a second
    f32 throw_strength;  // grows while the button is held
    b8 is_held;          // the button is still held
    u8 control;          // index in the pad's controls of the button that started the throw
    u8 unknown_54[2];
};
static_assert(offsetof(ThrownObject, control) == 53);

/// Whether the effect of a thrown object goes on where that has landed.
u8 thrown_object_effect_running();

/// Whether a thrown object has landed.
u8 thrown_object_effect_active();

/// Counts down the time for which the effect of a landed thrown object lasts.
void thrown_object_timer_step();

/// Moves the thrown object for one frame until it rests, then switches it off and starts its effect there.
inline constexpr Original<void(Ptr<ActorRecord> hero, ThrownObject& thrown)> thrown_object_update{0x0009CAF0};

/// Starts HeroState::throwing: plays the use animation and resets the release values.
void thrown_object_release_enter(Ptr<ActorRecord>, ThrownObject& thrown);

/// Releases the object at the set point of the use animation; true when the animation has ended.
inline constexpr Original<bool(Ptr<ActorRecord> hero, ThrownObject& thrown)> thrown_object_release_step{0x0009CFE0};

/// Copy of the one in the hero's ThrownObject.
inline constexpr Ptr<Ptr<NamedObject>> last_thrown_object{held<0x33E234>};

/// Seconds until the effect of the landed object ends.
inline constexpr Ptr<f32> thrown_effect_time{0x33E238};

inline constexpr Ptr<Vec3> thrown_landing_place{0x33E23C};  // where it has landed
inline constexpr Ptr<b8> thrown_effect_is_running{0x33E24C};
inline constexpr Ptr<b8> thrown_object_has_landed{0x33E24D};  // characters look for its place

/// Of the animation in which he throws, times its usual rate.
inline constexpr Number throwing_rate{0x1FB5F0, 0.75};

}  // namespace title
