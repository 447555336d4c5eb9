// Lets spells, scripts and cutscenes start, stop, question and launch any visual effect without knowing its
// class.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/records.h"

namespace title {

namespace EffectCommands {
/// What an effect is told to do. The value that goes with it is mostly a rate.
enum EffectCommand : u32 {
    start = 1,
    hold = 2,   // stay at full strength
    burst = 3,  // end with a burst
    stop = 4,   // fade out
};
}  // namespace EffectCommands
using EffectCommands::EffectCommand;

namespace EffectStates {
/// What an effect does. Most classes know only idle, running and stopping.
enum EffectState : s32 {
    idle = 0,
    running = 1,
    holding = 2,
    bursting = 3,  // ends with a burst
    stopping = 4,
};
}  // namespace EffectStates
using EffectStates::EffectState;

/// Effect that takes commands: an EffectObject with handlers for commands, parameters and launches; begins nearly every
/// class.
struct CommandedEffect : EffectObject {
    Callback<u32(Ptr<EffectObject> effect)> get_state;                                   // 0: idle or finished
    Callback<void(Ptr<EffectObject> effect, EffectCommand command, f32 value)> command;  // the value is mostly the rate
    /// Called once the effect was created by name; null: none.
    Callback<void(Ptr<EffectObject> effect)> reset;
    /// 0 for a parameter that the class does not know.
    Callback<s32(Ptr<EffectObject> effect, s32 parameter)> get_parameter;
    Callback<void(Ptr<EffectObject> effect, s32 parameter, s32 value)> set_parameter;
    /// Sends the effect off as a spell.
    Callback<void(Ptr<EffectObject> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                  u32 hit_argument, f32 speed)>
        launch;
    u8 unknown_264[8];
};
static_assert(sizeof(CommandedEffect) == 272);

/// CommandedEffect that starts and stops in phases; begins nearly every class.
struct PhasedEffect : CommandedEffect {
    EffectState state;
    f32 progress;  // of the phase, 0 to 1
    f32 rate;      // progress in a second; mostly set by the command
};
static_assert(sizeof(PhasedEffect) == 284);

/// Tells an effect what to do; most classes know start and stop, and take the value as the rate of the phase.
void effect_object_command(Ptr<EffectObject> effect, EffectCommand command, f32 value);

/// The effect that an object stands for; null for null.
Ptr<EffectObject> effect_object_of(Ptr<NamedObject> object);

// The effect that an object has as a part of its own. Without one nothing happens, and it counts as idle.

Ptr<EffectObject> effect_part_find(Ptr<NamedObject> owner, Ptr<char> suffix);
void effect_part_command(Ptr<NamedObject> owner, Ptr<char> suffix, EffectCommand command);
bool effect_part_is_idle(Ptr<NamedObject> owner, Ptr<char> suffix);

/// What the effect does; 0 when it is idle or finished.
u32 effect_object_get_state(Ptr<EffectObject> effect);

/// Makes a newly created effect ready, when its class has something to do for that.
void effect_object_reset(Ptr<EffectObject> effect);

/// What a parameter means is the class's own affair; unknown ones are 0. Callers use parameter 0 with 0 or 1.
s32 effect_object_get_parameter(Ptr<EffectObject> effect, s32 parameter);
void effect_object_set_parameter(Ptr<EffectObject> effect, s32 parameter, s32 value);

/// Sends the effect off as a spell, from its place or from an offset to it. What it strikes is told to the hit routine.
void effect_object_launch(Ptr<EffectObject> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                          u32 hit_argument, f32 speed);

/// Launches with speed 1 and without strength or a hit routine, as far as they are not given.
void effect_object_launch_plain(Ptr<EffectObject> effect, const Mat4* offset);
void effect_object_launch_at_speed(Ptr<EffectObject> effect, const Mat4* offset, AnyCallback hit_routine,
                                   u32 hit_argument, f32 speed);
void effect_object_launch_with_strength(Ptr<EffectObject> effect, const Mat4* offset, u32 use_strength,
                                        AnyCallback hit_routine = nullptr, u32 hit_argument = 0);
void effect_object_launch_with_hit(Ptr<EffectObject> effect, const Mat4* offset, AnyCallback hit_routine,
                                   u32 hit_argument);

/// Count the registered classes of the family, which share the sprite buffers.
void commanded_effects_acquire();
void commanded_effects_release();

inline constexpr Ptr<u32> commanded_effect_users{
    0x352684};  // registered classes of such effects, and the registry itself

}  // namespace title
