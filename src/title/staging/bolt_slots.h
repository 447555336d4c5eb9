// Flies the bolts that spells, creatures and the hero send out, and tests what they hit.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Frees all 40 bolt slots at level start.
inline constexpr Original<void()> bolt_slot_init{0x000E6D50};

/// Sends an effect object of the caller straight ahead through the first free of forty slots; does nothing when none is
/// free.
inline constexpr Original<void(Ptr<SceneFrame> caster, Ptr<EffectObject> effect, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    bolt_slot_launch{0x000E6D80};

/// Flies the bolts of the forty slots on by one frame, tests them for hits and puts finished effects back.
inline constexpr Original<void()> bolt_slot_update{0x000E6E90};

/// Tells whether an effect may be launched: true when no slot flies it.
inline constexpr Original<bool(Ptr<EffectObject> effect)> bolt_slot_is_idle{0x000E7090};

/// Makes the four slots of spell 1 ready at level start.
inline constexpr Original<void()> knock_back_slot_init{0x000E77B0};

/// Launches a knock-back bolt through the first ready of four slots; does nothing when none is ready.
inline constexpr Original<void(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, u32 use_strength,
                               AnyCallback hit_routine, u32 hit_argument, f32 speed)>
    knock_back_slot_launch{0x000E77F0};

/// Finds the effects of the knock-back slots by name, flies their bolts, tests for hits and puts finished effects back.
inline constexpr Original<void()> knock_back_slot_update{0x000E7910};

/// Makes the three slots for bolts at the hero ready, without effects, at level set-up.
inline constexpr Original<void()> hero_aimed_slot_init{0x000E9A60};

/// Chooses which of a slot's two effects the next bolts at the hero use, and returns the choice.
inline constexpr Original<u32(u32 second_effect)> hero_aimed_slot_set_effect{0x000E9AC0};

/// Lobs a bolt at the hero through the first ready of three slots; does nothing when none is ready.
inline constexpr Original<void(Ptr<SceneFrame> caster, const Mat4* offset, f32 unused_strength, u32 unused_flag,
                               AnyCallback hit_routine, u32 hit_argument, f32 speed)>
    hero_aimed_slot_launch{0x000E9AD0};

/// Flies the bolts at the hero, calls their hit routine when they touch something and puts their effects back.
inline constexpr Original<void()> hero_aimed_slot_update{0x000E9C30};

/// Makes the four fire slots ready, without effects, at level set-up.
inline constexpr Original<void()> fire_slot_init{0x000E9F40};

/// Launches a fire bolt through the first ready of four slots; does nothing when none is ready.
inline constexpr Original<void(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, u32 use_strength,
                               AnyCallback hit_routine, u32 hit_argument, f32 speed)>
    fire_slot_launch{0x000E9F80};

/// Finds the effects of the fire slots by name, flies their bolts, tests for hits and puts finished effects back.
inline constexpr Original<void()> fire_slot_update{0x000EA0A0};

}  // namespace title
