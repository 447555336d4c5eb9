// Script commands that switch lights, sprites and light effects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Writes 1.0 when the named light is switched on, else 0.0.
void script_named_light_get(Ptr<char> name, f32& result);

/// Puts the animation of a model below the owner to one of its frames.
void script_subframe_animation_end(ScriptContext& script, Ptr<char> subframe, f32 animation_frame);

/// Starts the effect of the object's fixed part and hides the object's attached models.
void script_effect_part_start(Ptr<NamedObject> object);

/// Sets how fast all torch flames move.
void script_sprites_set_speed(f32 speed);

/// Hides a torch flame.
void script_sprite_hide(Ptr<NamedObject> object);

/// Shows it again.
void script_sprite_show(Ptr<NamedObject> object);

/// Gives an object a light that follows the flames nearest to it.
void script_sprite_light_add(Ptr<NamedObject> object);

/// Takes that light away.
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

/// Lets an animated character take step 0 or 1 once it has taken those before.
void script_animated_character_queue(f32 step, f32 character);

}  // namespace title
