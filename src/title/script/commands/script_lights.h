// Script commands that switch lights, sprites and light effects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Writes 1.0 when the named light is switched on, else 0.0.
inline constexpr Original<void(Ptr<char> name, f32& result), ScriptCommand> script_named_light_get{0x0004BBA0};

/// Ends the animation of the owner's named sub-frame with the value.
inline constexpr Original<void(ScriptContext& script, Ptr<char> subframe, f32 value), ScriptCommand>
    script_subframe_animation_end{0x0004BFF0};

/// Starts the effect of the object's fixed part and hides the object's attached models.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_effect_part_start{0x0004C390};

/// Stores the animation speed factor of the sprite effects.
inline constexpr Original<void(f32 speed), ScriptCommand> script_sprites_set_speed{0x0004C3F0};

/// Hides the sprite effect or its first element.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_sprite_hide{0x0004C430};

/// Shows the sprite effect or its first element.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_sprite_show{0x0004C450};

/// Gives an object a light that follows the nearest sprites.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_sprite_light_add{0x0004C470};

/// Takes the object's sprite light away.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_sprite_light_remove{0x0004C490};

/// Starts the object's light-table entry with flag 0.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_object_light_start{0x0004CDE0};

/// Starts the object's light-table entry with flag 1.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_object_light_start_on{0x0004CE00};

/// Drops one use of the object's light-table entry.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_object_light_release{0x0004CE20};

/// Adds the scene light of an object.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_scene_light_add{0x0004CF70};

/// Starts the change of an effect light to another colour preset.
inline constexpr Original<void(Ptr<NamedObject> object, s32 preset), ScriptCommand> script_light_preset_select{
    0x0004D020};

/// Pushes step 0 or 1 into the queue of an animated character.
inline constexpr Original<void(f32 step, f32 character), ScriptCommand> script_animated_character_queue{0x0004D160};

}  // namespace title
