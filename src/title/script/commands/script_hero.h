// Lets scripts hold, knock down and move the hero, offer him actions, and tell him what he can use.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Knocks the hero down.
void script_hero_knock_down();

/// Makes the named room item switchable and switches it off.
void script_scenery_switch_add(Ptr<char> unused_1, Ptr<char> unused_2, Ptr<char> item);

/// Holds the hero for a staged scene, once he has begun to stand.
bool script_hero_hold();

/// Gives the held hero back to the player.
void script_hero_resume();

/// Lets an object look at another one, or at a node of its model. One that shall look at itself looks at the hero.
void script_object_glance_start(Ptr<NamedObject> object, Ptr<NamedObject> target, Ptr<char> node_name);

/// Changes how the object looks there.
void script_object_glance_set_mode_3(Ptr<NamedObject> object);

/// Lets the hero set things down at the first room item of that name.
void script_item_name_list_add(Ptr<char> item);

/// Lets an object move by itself.
void script_object_timed_motion_add(Ptr<NamedObject> object);

/// Adds a volume to the boxes of the level.
void script_box_list_add(Ptr<VolumeDef> box);

/// Stops an object that others follow and shows its followers.
void script_followed_object_stop(Ptr<NamedObject> object);

/// Waits until the status to which the object points is 1.
bool script_object_status_wait(Ptr<ActorRecord> object);

/// Plays the first animation of the hero over and over.
void script_hero_loop_animation();

/// Lets the hero cast the knock-back spell.
void script_hero_cast_knock_back();

/// Restarts an object that others follow and places its followers again.
void script_followed_object_restart(Ptr<NamedObject> object);

/// Tells the shape of a volume to the characters of one kind in the rooms around the hero.
void script_room_objects_notify(Ptr<VolumeDef> volume);

/// Hands a value to the event dispatch of the character class; not explained yet.
inline constexpr Original<void(Ptr<NamedObject> object, u32 value)> character_class_notify{0x00074FB0};

/// Lets hero and companion show only as a ripple.
void script_hero_veil_put_on();

/// Lets them be seen again.
void script_hero_veil_take_off();

/// Offers the hero an action; one of them not while he stands at a door.
void script_context_action_set(s32 action);

/// Lets the action change again that script_context_action_set has locked.
void script_context_action_unlock();

}  // namespace title
