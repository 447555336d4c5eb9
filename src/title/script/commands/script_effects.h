// Lets scripts command effects, run particle emitters, and give objects an aura.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Runs a particle emitter the given number of steps ahead.
void script_emitter_prerun(Ptr<NamedObject> object, f32 steps);

/// Stops the particle emitter of an object's frame.
void script_emitter_stop(Ptr<NamedObject> object);

/// Starts the particle emitter of an object's frame, sparing one named object in three levels.
void script_emitter_start(Ptr<NamedObject> object);

/// The effect that is an object's frame; null when its frame is something else.
Ptr<EffectObject> script_effect_of(Ptr<NamedObject> object);

// Command the effect of an object. The value is mostly the rate. To hold it keeps it at full strength.

void script_effect_start(Ptr<NamedObject> object, f32 value);

void script_effect_hold(Ptr<NamedObject> object, f32 value);

void script_effect_burst(Ptr<NamedObject> object, f32 value);

void script_effect_stop(Ptr<NamedObject> object, f32 value);

/// Fires the object's effect at the hero.
void script_effect_fire_at_hero(Ptr<NamedObject> object);

/// Fires the first object's effect at the second object.
void script_effect_fire_at_object(Ptr<NamedObject> object, OrNone<NamedObject> target);

/// The same, aimed at the place of a third one.
void script_effect_fire_at_point(Ptr<NamedObject> object, OrNone<NamedObject> target, Ptr<NamedObject> place);

/// Gives an object an aura.
void script_aura_add(Ptr<NamedObject> object);

/// Takes its aura away.
void script_aura_remove(Ptr<NamedObject> object);

inline constexpr Text spared_emitter_name{0x201B8C,
                                          "steam of levels"};  // its emitter cannot be started in levels 9, 12 and 20

}  // namespace title
