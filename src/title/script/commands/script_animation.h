// Lets scripts start an object's animations and wait for them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Commands #13, #192: makes the object's queued animation set current and starts its animation 1.
inline constexpr Original<void(Ptr<NamedObject> object, const Vec3& range, f32 rate), ScriptCommand>
    script_animation_swap_play_1{0x00048330};

/// Makes the object's queued animation set current and starts its animation 2.
inline constexpr Original<void(Ptr<NamedObject> object, const Vec3& range, f32 rate), ScriptCommand>
    script_animation_swap_play_2{0x00048360};

/// Starts animation 1 of the named set once its parts are loaded; waits until then.
inline constexpr Original<bool(Ptr<NamedObject> object, Ptr<char> set, f32 rate, f32 blend), ScriptCommand>
    script_animation_named_play_1{0x00048390};

/// Starts animation 2 of the named set once its parts are loaded; waits until then.
inline constexpr Original<bool(Ptr<NamedObject> object, Ptr<char> set, f32 rate, f32 blend), ScriptCommand>
    script_animation_named_play_2{0x000483F0};

/// Waits until the object's current animation set has finished.
inline constexpr Original<bool(Ptr<NamedObject> object), ScriptCommand> script_animation_wait{0x00048B80};

}  // namespace title
