// Lets spells, scripts and cutscenes start, stop, question and launch any visual effect of family B without knowing its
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

/// Effect of family B: an EffectObject with handlers for commands, parameters and launches; begins every class of the
/// family.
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

/// CommandedEffect that starts and stops in phases; begins nearly every class of family B.
struct PhasedEffect : CommandedEffect {
    EffectState state;
    f32 progress;  // of the phase, 0 to 1
    f32 rate;      // progress in a second; mostly set by the command
};
static_assert(sizeof(PhasedEffect) == 284);

inline constexpr Ptr<u32> effect_family_b_users{0x352684};  // registered classes of family B, and the registry itself

/// Creates an effect object of family B with six empty handler words and returns it; every constructor of the family
/// begins with it.
inline constexpr Original<Ptr<EffectObject>(Ptr<char> name, u32 node_type, u32 size)> effect_family_b_construct{
    0x000FD500};

/// Puts a newly created effect object into its starting state through its reset handler; does nothing when its class
/// has none.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_object_reset{0x000FD540};

/// Asks an effect object for its run state through its handler; 0 means idle or finished.
inline constexpr Original<u32(Ptr<EffectObject> effect)> effect_object_get_state{0x000FD560};

/// Sends a command with a number to an effect object through its command handler; 1 starts it and 4 stops it in most
/// classes.
inline constexpr Original<void(Ptr<EffectObject> effect, EffectCommand command, f32 value)> effect_object_command{
    0x000FD570};

/// Asks an effect object for one of its parameters through its handler; 0 for one that its class does not know.
inline constexpr Original<s32(Ptr<EffectObject> effect, s32 parameter)> effect_object_get_parameter{0x000FD580};

/// Sets one of an effect object's parameters through its handler; callers choose 0 or 1 for parameter 0.
inline constexpr Original<void(Ptr<EffectObject> effect, s32 parameter, s32 value)> effect_object_set_parameter{
    0x000FD590};

/// Sends an effect object on its way as a spell through its launch handler, with every launch value given by the
/// caller.
inline constexpr Original<void(Ptr<EffectObject> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_object_launch{0x000FD5A0};

/// Counts a registered family-B class and takes the shared sprite buffers for the first one.
inline constexpr Original<void()> effect_family_b_acquire{0x000FD5B0};

/// Counts a family-B class less and gives the shared sprite buffers back with the last one.
inline constexpr Original<void()> effect_family_b_release{0x000FD5D0};

/// Launches an effect object at speed 1.0, without a hit routine and without using its strength.
inline constexpr Original<void(Ptr<EffectObject> effect, const Mat4* offset)> effect_object_launch_plain{0x000FD5F0};

/// Launches an effect object at a given speed with a hit routine, without using its strength.
inline constexpr Original<void(Ptr<EffectObject> effect, const Mat4* offset, AnyCallback hit_routine, u32 hit_argument,
                               f32 speed)>
    effect_object_launch_at_speed{0x000FD610};

/// Launches an effect object at speed 1.0; the caller says whether its strength counts.
inline constexpr Original<void(Ptr<EffectObject> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument)>
    effect_object_launch_with_strength{0x000FD640};

/// Launches an effect object at speed 1.0 with a hit routine, without using its strength.
inline constexpr Original<void(Ptr<EffectObject> effect, const Mat4* offset, AnyCallback hit_routine, u32 hit_argument)>
    effect_object_launch_with_hit{0x000FD670};

/// State query of nearly all family-B classes: returns the run state at +272; 0 means idle.
inline constexpr Original<u32(Ptr<EffectObject> effect)> effect_family_b_get_state{0x00127320};

}  // namespace title
