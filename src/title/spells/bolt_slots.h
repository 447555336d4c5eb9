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

/// No bolt flies at the start of a level.
void bolt_slot_init();

/// Sends an effect straight ahead, unless forty fly already.
void bolt_slot_launch(Ptr<SceneFrame> caster, Ptr<EffectObject> effect, AnyCallback hit_routine, u32 hit_argument,
                      f32 speed);

/// Moves all bolts on by a frame, and lets them hit.
void bolt_slot_update();

/// Whether an effect is at home, so that it can fly.
bool bolt_slot_is_idle(Ptr<EffectObject> effect);

/// Four bolts of the knock-back spell can fly at once.
void knock_back_slot_init();

/// Launches one, unless all fly already.
void knock_back_slot_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, u32 use_strength,
                            AnyCallback hit_routine, u32 hit_argument, f32 speed);

/// Moves them on by a frame, and lets them hit.
void knock_back_slot_update();

/// Three bolts can fly at the hero at once.
void hero_aimed_slot_init();

/// Chooses which of two looks the next ones have, and returns the choice.
u32 hero_aimed_slot_set_effect(u32 second_effect);

/// Lobs one at the hero, unless all fly already.
void hero_aimed_slot_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 unused_strength, u32 unused_flag,
                            AnyCallback hit_routine, u32 hit_argument, f32 speed);

/// Flies the bolts at the hero, calls their hit routine when they touch something and puts their effects back.
void hero_aimed_slot_update();

/// Four bolts of the fire spell can fly at once.
void fire_slot_init();

/// Launches one, unless all fly already.
void fire_slot_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, u32 use_strength,
                      AnyCallback hit_routine, u32 hit_argument, f32 speed);

/// Moves them on by a frame, and lets them hit.
void fire_slot_update();

inline constexpr Array<BoltSlot, 40> bolt_slots{held<0x347858>};
inline constexpr Array<EffectControllerSlot, 4> knock_back_slots{held<0x348DF0>};  // of the knock-back spell
inline constexpr Array<HeroAimedSlot, 3> hero_aimed_slots{held<0x349E40>};

inline constexpr Array<EffectControllerSlot, 4> fire_slots{held<0x34A000>};

inline constexpr Text fire_effect_2_name{0x20AC44, "fire 2"};

}  // namespace title
