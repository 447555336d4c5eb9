// Lets scripts shake the camera, play footsteps, vibrate the pad and switch named lights.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Sets the colour of shadows, from 0 to 255.
void script_shadow_set_vector(f32 red, f32 green, f32 blue);

/// Makes the pad rumble.
void script_pad_vibrate(s32 channel, f32 strength, f32 seconds);

/// Lets all shadows take up their parameters anew, whatever the object.
void script_shadows_refresh(OrNone<NamedObject>);

/// Shakes the camera for a time with a strength.
void script_camera_shake(f32 seconds, f32 strength);

/// Places the player-following camera behind the hero.
void script_follow_camera_place();

/// The same at once, without gliding there.
void script_follow_camera_snap();

/// Lets a footstep of the script's owner be heard.
void script_footstep_play(ScriptContext& script);

/// Switches the hero's second ledge test on for a number above 0, else off.
void script_ledge_set_test(f32 value);

/// Adds a light of that name, off at first, unless there is one.
void script_named_light_add(Ptr<char> name, f32 unused, f32 shines_when_near);

/// Switches all named lights of that name on or off.
void script_named_light_switch(Ptr<char> name, f32 is_on);

}  // namespace title
