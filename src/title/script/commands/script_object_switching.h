// Lets scripts switch and fade objects, move them between rooms, and start and fade their sounds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Starts the animation of a level effect. The emitter's command has the same name and takes its place.
void script_level_effect_start(Ptr<NamedObject> object);

/// Switches an object on (non-zero) or off, sparing one named object in level 16.
void script_object_switch(Ptr<NamedObject> object, bool is_on);

/// Switches an object on with a fade-in or starts its fade-out; a frozen object is switched at once.
void script_object_switch_faded(Ptr<NamedObject> object, bool is_on);

/// Lets an object's behaviour state run, or files it among its room's hidden objects, where it rests.
void script_object_set_updating(Ptr<NamedObject> object, bool is_updating);

/// Lets an object that is a sound be heard, once or all the time.
void script_object_sound_start(Ptr<ObjectSound> sound, bool is_continuous);

/// Silences an object that is a sound.
void script_object_sound_stop(Ptr<ObjectSound> sound);

/// Places an object at another one and moves it into that object's room; waits while that one has no room.
bool script_object_hand_over(Ptr<NamedObject> object, Ptr<NamedObject> target);

/// Switches an object off. A creature on a walk grid is only told to leave.
void script_object_dismiss(Ptr<NamedObject> object);

/// Lets an object that a staged scene has borrowed go on to its next step.
void script_borrowed_object_continue(Ptr<NamedObject> object);

/// Writes 1.0 when the named room is active, else 0.0.
void script_room_get_active(Ptr<RoomRecord> room, f32& result);

/// Sets what `shown` of the object says.
void script_object_set_shown(Ptr<NamedObject> object, s32 value);

/// Lets an object be chosen as focus target (non-zero) or excludes it.
void script_object_set_focusable(Ptr<NamedObject> object, bool is_focusable);

/// Stores the pending on or off request of a switchable room item.
void script_scenery_switch_request(Ptr<char> item, s32 requests);

/// Fades the sounds of an object's parts out over a time.
void script_sound_fade_start(Ptr<NamedObject> object, f32 seconds);

/// Starts the animation of an object whose sounds are timed by it.
void script_timed_sounds_start(Ptr<NamedObject> object);

}  // namespace title
