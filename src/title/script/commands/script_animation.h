// Lets scripts start an object's animations and wait for them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Which frames of an animation play, and how many of them in a second.
struct FrameRange {
    u32 first;
    u32 last;
    f32 rate;
};
template <>
inline constexpr ScriptValueType script_type_for<const FrameRange&> = ScriptValueType::three_floats;

/// Makes the object's queued set of animations its current one and plays it once.
void script_animation_swap_play_once(Ptr<NamedObject> object, const FrameRange& frames, f32 blend);

/// The same, over and over.
void script_animation_swap_play_loop(Ptr<NamedObject> object, const FrameRange& frames, f32 blend);

/// Waits until the named set of animations is loaded and plays it once.
bool script_animation_named_play_once(Ptr<NamedObject> object, Ptr<char> set, f32 rate, f32 blend);

/// The same, over and over.
bool script_animation_named_play_loop(Ptr<NamedObject> object, Ptr<char> set, f32 rate, f32 blend);

/// Waits until the object's present animation has ended.
bool script_animation_wait(Ptr<NamedObject> object);

}  // namespace title
