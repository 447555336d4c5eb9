// Script commands that switch lights, sprites and light effects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Writes 1.0 when the named light is switched on, else 0.0.
void script_named_light_get(Ptr<char> name, f32& result);

/// Ends the animation of the owner's named sub-frame with the value.
void script_subframe_animation_end(ScriptContext& script, Ptr<char> subframe, f32 animation_frame);

/// Starts the effect of the object's fixed part and hides the object's attached models.
void script_effect_part_start(Ptr<NamedObject> object);

/// Stores the animation speed factor of the sprite effects.
void script_sprites_set_speed(f32 speed);

/// Hides the sprite effect or its first element.
void script_sprite_hide(Ptr<NamedObject> object);

/// Shows the sprite effect or its first element.
void script_sprite_show(Ptr<NamedObject> object);

/// Gives an object a light that follows the nearest sprites.
void script_sprite_light_add(Ptr<NamedObject> object);

/// Takes the object's sprite light away.
void script_sprite_light_remove(Ptr<NamedObject> object);

/// Gives the object lights of its own.
void script_object_light_start(Ptr<NamedObject> object);

/// The same, with these lights switched on.
void script_object_light_start_on(Ptr<NamedObject> object);

/// Takes them away again, once for each time that they were given.
void script_object_light_release(Ptr<NamedObject> object);

/// Adds the scene light of an object.
void script_scene_light_add(Ptr<NamedObject> object);

/// Starts the change of an effect light to another colour preset.
void script_light_preset_select(Ptr<NamedObject> object, s32 preset);

/// Pushes step 0 or 1 into the queue of an animated character.
void script_animated_character_queue(f32 step, f32 character);

}  // namespace title
