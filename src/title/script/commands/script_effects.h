// Lets scripts command effects and run particle emitters.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

inline constexpr Ptr<char> spared_emitter_name{0x201B8C};  // its emitter cannot be started in levels 9, 12 and 20

/// Runs a particle emitter the given number of steps ahead.
inline constexpr Original<void(Ptr<NamedObject> object, f32 steps), ScriptCommand> script_emitter_prerun{0x0004ABD0};

/// Stops the particle emitter of an object's frame.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_emitter_stop{0x0004AC90};

/// Starts the particle emitter of an object's frame, sparing one named object in three levels.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_emitter_start{0x0004ACD0};

/// Sends effect command 1 with the value to the object's effect.
inline constexpr Original<void(Ptr<NamedObject> object, f32 value), ScriptCommand> script_effect_send_1{0x0004B1E0};

/// Sends effect command 2 with the value to the object's effect.
inline constexpr Original<void(Ptr<NamedObject> object, f32 value), ScriptCommand> script_effect_send_2{0x0004B200};

/// Sends effect command 3 with the value to the object's effect.
inline constexpr Original<void(Ptr<NamedObject> object, f32 value), ScriptCommand> script_effect_send_3{0x0004B220};

/// Sends effect command 4 with the value to the object's effect.
inline constexpr Original<void(Ptr<NamedObject> object, f32 value), ScriptCommand> script_effect_send_4{0x0004B240};

/// Fires the object's effect at the hero.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_effect_fire_at_hero{0x0004B260};

/// Fires the first object's effect at the second object.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<NamedObject> target), ScriptCommand>
    script_effect_fire_at_object{0x0004B290};

/// Fires the first object's effect at the second object and at the third one's place.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<NamedObject> target, Ptr<NamedObject> place), ScriptCommand>
    script_effect_fire_at_point{0x0004B2C0};

}  // namespace title
