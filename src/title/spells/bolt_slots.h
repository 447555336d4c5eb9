// Flies the fire spell, the knock-back spell and the bolts of creatures, and tests what they hit.
#pragma once

#include "guest/guest.h"
#include "title/effects/borrowed_effects.h"
#include "title/records.h"
#include "title/spells/effect_spawn.h"
#include "title/system/released.h"

namespace title {

/// One of 40 flights of bolts: a state and an EffectControllerSlot.
struct BoltSlot {
    EffectSlotState state;
    EffectControllerSlot flight;  // its own state word is not used
};
static_assert(sizeof(BoltSlot) == 136);

/// One of three bolts that are lobbed at the hero, with two effects to choose from.
struct HeroAimedSlot {
    u8 flight[120];                   // as in an EffectControllerSlot; the flight routines take the slot for one
    Ptr<SceneFrame> home;             // parent to which the effect returns
    Ptr<EffectObject> first_effect;   // flies with a companion; null until it is found by name
    Ptr<EffectObject> second_effect;  // flies alone; null until it is found by name
    Ptr<NamedObject> companion;       // sound that plays where the bolt ends; null: none
    Ptr<EffectObject> flying_effect;  // first or second effect
    EffectSlotState state;
};
static_assert(sizeof(HeroAimedSlot) == 144);

/// Frees all 40 bolt slots at level start.
void bolt_slot_init();

/// Sends an effect object of the caller straight ahead through the first free of forty slots; does nothing when none is
/// free.
void bolt_slot_launch(Ptr<SceneFrame> caster, Ptr<EffectObject> effect, AnyCallback hit_routine, u32 hit_argument,
                      f32 speed);

/// Flies the bolts of the forty slots on by one frame, tests them for hits and puts finished effects back.
void bolt_slot_update();

/// Tells whether an effect may be launched: true when no slot flies it.
bool bolt_slot_is_idle(Ptr<EffectObject> effect);

/// Makes the four slots of the knock-back spell ready at level start.
void knock_back_slot_init();

/// Launches a knock-back bolt through the first ready of four slots; does nothing when none is ready.
void knock_back_slot_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, u32 use_strength,
                            AnyCallback hit_routine, u32 hit_argument, f32 speed);

/// Finds the effects of the knock-back slots by name, flies their bolts, tests for hits and puts finished effects back.
void knock_back_slot_update();

/// Makes the three slots for bolts at the hero ready, without effects, at level set-up.
void hero_aimed_slot_init();

/// Chooses which of a slot's two effects the next bolts at the hero use, and returns the choice.
u32 hero_aimed_slot_set_effect(u32 second_effect);

/// Lobs a bolt at the hero through the first ready of three slots; does nothing when none is ready.
void hero_aimed_slot_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 unused_strength, u32 unused_flag,
                            AnyCallback hit_routine, u32 hit_argument, f32 speed);

/// Flies the bolts at the hero, calls their hit routine when they touch something and puts their effects back.
void hero_aimed_slot_update();

/// Makes the four fire slots ready, without effects, at level set-up.
void fire_slot_init();

/// Launches a fire bolt through the first ready of four slots; does nothing when none is ready.
void fire_slot_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, u32 use_strength,
                      AnyCallback hit_routine, u32 hit_argument, f32 speed);

/// Finds the effects of the fire slots by name, flies their bolts, tests for hits and puts finished effects back.
void fire_slot_update();

inline constexpr Array<BoltSlot, 40> bolt_slots{held<0x347858>};
inline constexpr Array<EffectControllerSlot, 4> knock_back_slots{held<0x348DF0>};  // of the knock-back spell
inline constexpr Array<HeroAimedSlot, 3> hero_aimed_slots{held<0x349E40>};

inline constexpr Array<EffectControllerSlot, 4> fire_slots{held<0x34A000>};

inline constexpr Text fire_effect_2_name{0x20AC44, "fire 2"};

}  // namespace title
