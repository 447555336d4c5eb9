// Some effects are flip books: animated sprites, which can carry lights.
#include "title/script/commands/script_lights.h"

#include "title/characters/bystanders/animated_character.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/glows/room_colour.h"
#include "title/effects/scenery/flame_lights.h"
#include "title/effects/scenery/torch_flames.h"
#include "title/lights/light_table.h"
#include "title/lights/scene_lights.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/model_instance.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/commands/script_effects.h"
#include "title/script/script_context.h"

namespace title {

// Carries out script commands on lights, torch flames, effects and animated characters, mostly by
// handing the object on to the code that owns the light or effect. Where a command works on the
// object's scene frame instead, it first checks that there is one and otherwise does nothing.
// Lights of an object's own come from the light table, so each start has to be paired with a
// release.
SCRIPT_COMMAND(sub_0004BBA0, script_named_light_get);
void script_named_light_get(Ptr<char> name, f32& result) {
    result = scene_light_is_named_on(name);
}

SCRIPT_COMMAND(sub_0004BFF0, script_subframe_animation_end);
void script_subframe_animation_end(ScriptContext& script, Ptr<char> subframe, f32 animation_frame) {
    // A script without an owner has no model to search below, so the command then does nothing,
    // just as it does for an unknown name.
    const Ptr<SceneFrame> frame = script.owner ? scene_frame_find(script.owner->frame, subframe, 0) : nullptr;
    // The order of these tests matters: the node type has to be confirmed before the frame may be
    // read as a ModelInstance, and its draw handler may be null.
    if (frame && frame->type == *model_node_type && frame.as<ModelInstance>()->draw_handler) {
        anim_play_current_set_frame(frame.as<ModelInstance>()->draw_handler, animation_frame);
    }
}

SCRIPT_COMMAND(sub_0004C390, script_effect_part_start);
void script_effect_part_start(Ptr<NamedObject> object) {
    constexpr Text part_name{0x201BA8, "spark"};
    const Ptr<NamedObject> part = named_object_find_part(object, part_name);
    const Ptr<EffectObject> effect = part ? script_effect_of(part) : nullptr;
    // Leaving here before anything is hidden keeps the object's models on screen when there is no
    // effect to take their place.
    if (!effect || !object->frame) {
        return;
    }
    effect_object_command(effect, EffectCommand::start, 1);
    scene_frame_for_each_child(object->frame, 0, [&](Ptr<SceneFrame> child) {
        // Children of other types keep their visibility; only model nodes are switched off.
        if (child->type == *model_node_type) {
            scene_frame_set_visible(child, false);
        }
    });
}

SCRIPT_COMMAND(sub_0004C3F0, script_sprites_set_speed);
void script_sprites_set_speed(f32 speed) {
    torch_flames_set_speed(speed);
}

// Shared by hide and show. The object has to be a torch flame, since its frame is read as
// TorchFlames; an object without a frame is passed over.
static void set_sprite_hidden(Ptr<NamedObject> object, bool is_hidden) {
    if (object->frame) {
        torch_flames_set_hidden(object->frame.as<TorchFlames>(), 0, is_hidden);
    }
}

SCRIPT_COMMAND(sub_0004C430, script_sprite_hide);
void script_sprite_hide(Ptr<NamedObject> object) {
    set_sprite_hidden(object, true);
}

SCRIPT_COMMAND(sub_0004C450, script_sprite_show);
void script_sprite_show(Ptr<NamedObject> object) {
    set_sprite_hidden(object, false);
}

SCRIPT_COMMAND(sub_0004C470, script_sprite_light_add);
void script_sprite_light_add(Ptr<NamedObject> object) {
    flame_light_add(object);
}

SCRIPT_COMMAND(sub_0004C490, script_sprite_light_remove);
void script_sprite_light_remove(Ptr<NamedObject> object) {
    flame_light_remove(object);
}

SCRIPT_COMMAND(sub_0004CDE0, script_object_light_start);
void script_object_light_start(Ptr<NamedObject> object) {
    light_table_acquire(object, false);
}

SCRIPT_COMMAND(sub_0004CE00, script_object_light_start_on);
void script_object_light_start_on(Ptr<NamedObject> object) {
    light_table_acquire(object, true);
}

SCRIPT_COMMAND(sub_0004CE20, script_object_light_release);
void script_object_light_release(Ptr<NamedObject> object) {
    light_table_release(object);
}

SCRIPT_COMMAND(sub_0004CF70, script_scene_light_add);
void script_scene_light_add(Ptr<NamedObject> object) {
    scene_light_add_object(object);
}

SCRIPT_COMMAND(sub_0004D020, script_light_preset_select);
void script_light_preset_select(Ptr<NamedObject> object, s32 preset) {
    // The preset applies to the frame read as a RoomColour, so the object has to be such an effect
    // light.
    if (object->frame) {
        room_colour_select_preset(object->frame.as<RoomColour>(), preset);
    }
}

SCRIPT_COMMAND(sub_0004D160, script_animated_character_queue);
void script_animated_character_queue(f32 step, f32 character) {
    constexpr u32 character_count = 4;
    // Rounding down comes before the range test: 3.7 selects character 3, 4.0 is refused, and -0.5
    // becomes -1, which as an unsigned number is far above the limit and is refused too.
    const u32 index = static_cast<u32>(math_floor_to_int(character));
    if (index >= character_count) {
        return;
    }
    // Any step from 0 up to just below 1 counts as step 0. Every other number, such as 2 or -1,
    // takes the second branch.
    if (math_floor_to_int(step) == 0) {
        animated_character_queue_step_0(index);
    } else {
        animated_character_queue_step_1(index);
    }
}

}  // namespace title
