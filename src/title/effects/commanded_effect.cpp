// The way from gameplay, scripts and cutscenes to the handlers of an effect.
#include "title/effects/commanded_effect.h"

#include <array>
#include <cstdio>
#include <set>

#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_class.h"
#include "title/effects/sprites/coloured_particles.h"
#include "title/effects/sprites/particle_ball.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"

namespace title {

// Scripts send commands to the frame of any object, and classes leave handlers out: calling a null one is logged and
// answers 0.

namespace {

/// Whether an effect shows for as long as nobody ends it. Somebody may then wait for its end.
bool waits_for_end(Ptr<CommandedEffect> effect) {
    // An effect without a state handler, or with the shared endless one, has no end to wait for.
    // It is ruled out by address before the handler is called.
    const Callback<u32(Ptr<CommandedEffect>)> endless = endless_effect_get_state;
    if (!effect->get_state || effect->get_state.address == endless.address) {
        return false;
    }
    // Idle, bursting and stopping do not count: such an effect has finished or is already on its
    // way to its end.
    const u32 state = effect->get_state(effect);
    return state == EffectState::running || state == EffectState::holding;
}

/// Two classes do not know the command by which everybody ends their effects.
bool ends_by_burst(Ptr<CommandedEffect> effect) {
    // The handler's address tells these two classes apart, as the effect itself is known here only
    // as a CommandedEffect. effect_object_command uses the answer to turn stop into burst.
    const AnyCallback handler = effect->command;
    return handler == AnyCallback{particle_ball_command} || handler == AnyCallback{coloured_particles_command};
}

// Names the effect in the log by its handler and the command it did not react to. The set lives as
// long as the program, so each pair of handler and command is reported once, however many effects
// share the handler.
void log_deaf(Ptr<CommandedEffect> effect, EffectCommand command) {
    static std::set<std::pair<u32, u32>> reported;
    const u32 handler = effect->command.address;
    if (reported.emplace(handler, command).second) {
        std::fprintf(stderr, "[EFFECT] %s (handler 0x%08X) runs on after command %u\n",
                     effect->name ? effect->name.get() : "an effect", handler, command);
    }
}

}  // namespace

// Passes a command to the handler of the effect and, where somebody may wait for the effect to
// end, checks that the command changed something. A null effect is ignored.
GUEST_FUNCTION(sub_000FD570, effect_object_command);
void effect_object_command(Ptr<EffectObject> effect, EffectCommand command, f32 value) {
    const auto receiver = effect.as<CommandedEffect>();
    if (!receiver) {
        return;
    }
    // This has to come before the call and the check below, so that both see the command that the
    // class really gets.
    if (command == EffectCommand::stop && ends_by_burst(receiver)) {
        command = EffectCommand::burst;
    }
    // These cases go straight to the handler without the check. A start need not bring an end
    // nearer, and a null handler goes through the logged call that answers 0.
    if (command == EffectCommand::start || !receiver->command || !waits_for_end(receiver)) {
        return receiver->command(effect, command, value);
    }
    using Phase = std::array<u32, 5>;
    // The five words directly behind the 272 bytes of CommandedEffect; in a PhasedEffect the first
    // three are state, progress and rate. The reference keeps looking at the live effect, while
    // the copy holds the words from before the command. For example, a stop that changes the state
    // from 1 to 4 makes them differ, and nothing is logged.
    const Phase& phase = *(receiver + 1).as<const Phase>();
    const Phase before = phase;
    receiver->command(effect, command, value);
    if (phase == before) {
        log_deaf(receiver, command);
    }
}

// The frame is taken for an effect without a look at its class, so the object has to be one that
// stands for an effect.
Ptr<EffectObject> effect_object_of(Ptr<NamedObject> object) {
    return object ? object->frame.as<EffectObject>() : nullptr;
}

// A part that is not found gives null here too, which the two functions below rely on.
Ptr<EffectObject> effect_part_find(Ptr<NamedObject> owner, Ptr<char> suffix) {
    return effect_object_of(named_object_find_part(owner, suffix));
}

void effect_part_command(Ptr<NamedObject> owner, Ptr<char> suffix, EffectCommand command) {
    if (const Ptr<EffectObject> effect = effect_part_find(owner, suffix)) {
        // The value is 1, which most classes take as a rate of one whole phase in a second.
        effect_object_command(effect, command, 1);
    }
}

bool effect_part_is_idle(Ptr<NamedObject> owner, Ptr<char> suffix) {
    const Ptr<EffectObject> effect = effect_part_find(owner, suffix);
    // An effect that is still bursting or stopping is not idle yet, so a caller that waits for
    // this also waits for the fading to finish.
    return !effect || effect_object_get_state(effect) == EffectState::idle;
}

// A class without a state handler also reads as idle, because calling a null handler answers 0 and
// idle is 0.
GUEST_FUNCTION(sub_000FD560, effect_object_get_state);
u32 effect_object_get_state(Ptr<EffectObject> effect) {
    // What a level has released does nothing any more.
    return effect ? effect.as<CommandedEffect>()->get_state(effect) : u32{EffectState::idle};
}

GUEST_FUNCTION(sub_000FD540, effect_object_reset);
void effect_object_reset(Ptr<EffectObject> effect) {
    // A class may do without this handler, so it is tested first to keep the call from being
    // logged. Only the handler is tested, not the effect.
    if (const auto reset = effect.as<CommandedEffect>()->reset) {
        reset(effect);
    }
}

GUEST_FUNCTION(sub_000FD580, effect_object_get_parameter);
s32 effect_object_get_parameter(Ptr<EffectObject> effect, s32 parameter) {
    // A missing handler answers 0, the same as a parameter that the class does not know.
    return effect.as<CommandedEffect>()->get_parameter(effect, parameter);
}

GUEST_FUNCTION(sub_000FD590, effect_object_set_parameter);
void effect_object_set_parameter(Ptr<EffectObject> effect, s32 parameter, s32 value) {
    effect.as<CommandedEffect>()->set_parameter(effect, parameter, value);
}

// The four variants below all end here and fill in what their callers leave out, so a change to
// how launches reach the handler belongs in this place.
GUEST_FUNCTION(sub_000FD5A0, effect_object_launch);
void effect_object_launch(Ptr<EffectObject> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                          u32 hit_argument, f32 speed) {
    effect.as<CommandedEffect>()->launch(effect, offset, use_strength, hit_routine, hit_argument, speed);
}

GUEST_FUNCTION(sub_000FD5F0, effect_object_launch_plain);
void effect_object_launch_plain(Ptr<EffectObject> effect, const Mat4* offset) {
    // In order: no strength, no hit routine, argument 0 for it, and speed 1.
    effect_object_launch(effect, offset, 0, nullptr, 0, 1);
}

GUEST_FUNCTION(sub_000FD610, effect_object_launch_at_speed);
void effect_object_launch_at_speed(Ptr<EffectObject> effect, const Mat4* offset, AnyCallback hit_routine,
                                   u32 hit_argument, f32 speed) {
    effect_object_launch(effect, offset, 0, hit_routine, hit_argument, speed);
}

GUEST_FUNCTION(sub_000FD640, effect_object_launch_with_strength);
void effect_object_launch_with_strength(Ptr<EffectObject> effect, const Mat4* offset, u32 use_strength,
                                        AnyCallback hit_routine, u32 hit_argument) {
    effect_object_launch(effect, offset, use_strength, hit_routine, hit_argument, 1);
}

GUEST_FUNCTION(sub_000FD670, effect_object_launch_with_hit);
void effect_object_launch_with_hit(Ptr<EffectObject> effect, const Mat4* offset, AnyCallback hit_routine,
                                   u32 hit_argument) {
    effect_object_launch(effect, offset, 0, hit_routine, hit_argument, 1);
}

GUEST_FUNCTION(sub_000FD5B0, commanded_effects_acquire);
void commanded_effects_acquire() {
    // Only the step from 0 to 1 users takes the sprite buffers; later users just raise the count.
    if (*commanded_effect_users == 0) {
        sprite_batch_acquire();
    }
    ++*commanded_effect_users;
}

GUEST_FUNCTION(sub_000FD5D0, commanded_effects_release);
void commanded_effects_release() {
    // The first test keeps the unsigned count from wrapping below 0 when there is no user left.
    // With 2 users the first release only lowers the count to 1, and the second reaches 0 and
    // gives the sprite buffers back.
    if (*commanded_effect_users > 0 && --*commanded_effect_users == 0) {
        sprite_batch_release();
    }
}

}  // namespace title
