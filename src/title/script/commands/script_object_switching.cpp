// An object that is switched off is gone from its room. One that only fades out stays there unseen.
#include "title/script/commands/script_object_switching.h"

#include "title/actors/actor_record.h"
#include "title/creatures/creature_sounds.h"
#include "title/creatures/opponents/quake_creature.h"
#include "title/level_files/level_effect.h"
#include "title/objects/borrowed_objects.h"
#include "title/objects/fade_list.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/timed_object_list.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/commands/script_places.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"
#include "title/system/linked_list.h"
#include "title/system/text_compare.h"

namespace title {

// Turns script commands into changes of an object's switch state, its fade, its place in the lists
// of a room and its sounds. Much of the work is handed to the modules that own these, while this
// code decides which of their calls fits the object's present state. Room lists and lights go by
// the room in which a frame hangs, so the commands that move or file an object look that room up
// first. Commands that return a bool tell by false that the script has to wait and try again.
SCRIPT_COMMAND(sub_000486A0, script_level_effect_start);
void script_level_effect_start(Ptr<NamedObject> object) {
    level_effect_configure_value(object.as<LevelEffectObject>());
}

SCRIPT_COMMAND(sub_00048830, script_object_switch);
void script_object_switch(Ptr<NamedObject> object, bool is_on) {
    // All three conditions must hold, so the gate can still be switched off in that level, and on
    // in others. The request to switch it on is dropped, not kept for later.
    const bool stays_off = is_on && *current_level == Level::cutting_lesson &&
                           text_equals(object->name, Text{0x201AF4, "gate of level 16"});
    if (!stays_off) {
        named_object_switch(object, is_on);
    }
}

SCRIPT_COMMAND(sub_000488A0, script_object_switch_faded);
void script_object_switch_faded(Ptr<NamedObject> object, bool is_on) {
    constexpr u8 is_off = NamedObject::switched_off | NamedObject::owner_is_off;
    // Three things together mark an object as faded out: neither of the two off flags is set, it
    // has a frame, and that frame is hidden. With either flag set it counts as switched off
    // instead.
    const bool has_faded_out = !(object->flags & is_off) && object->frame && object->frame->is(SceneFrame::hidden);
    // Who has faded out is not switched off, so switching on would leave him unseen.
    if (object->flags & NamedObject::frozen && !(is_on && has_faded_out)) {
        // A frozen object gets no fade here. The one exception is a frozen object that has faded
        // out and is to come back: it takes the next branch, where the fade-in shows it again.
        named_object_switch(object, is_on);
    } else if (is_on) {
        named_object_switch_on(object);
        fade_list_fade_in_tree(object->frame, 1);
    } else {
        // Only the fade is started; the object is not switched off here.
        fade_list_fade_out_tree(object->frame, 1);
    }
}

SCRIPT_COMMAND(sub_00048920, script_object_set_updating);
void script_object_set_updating(Ptr<NamedObject> object, bool is_updating) {
    if (const Ptr<RoomRecord> room = room_find_by_frame(object->frame)) {
        ListNode& node = object->node;
        // The node has to leave its present list before it enters the other, as one node can hang
        // in only one list at a time. An object outside any room keeps the list it is in.
        list_node_unlink(node);
        list_node_insert(is_updating ? room->updated_objects : room->hidden_objects, node, object);
    }
}

void script_borrowed_object_continue(Ptr<NamedObject> object) {
    // The loop does not stop at the first match, so if several entries hold the object each of
    // them may continue.
    for (BorrowedObjectEntry& entry : borrowed_objects) {
        if (entry.object == object) {
            entry.may_continue = true;
        }
    }
}

SCRIPT_COMMAND(sub_00048BB0, script_object_hand_over);
bool script_object_hand_over(Ptr<NamedObject> object, Ptr<NamedObject> target) {
    // This comes before the test for a room, so a borrowed object is released even while the
    // hand-over still waits. Each further try just sets the same mark again.
    script_borrowed_object_continue(object);
    const Ptr<RoomRecord> room = room_find_by_frame(target->frame);
    if (!room) {
        return false;
    }
    if (!object->frame) {
        // Without a frame there is nothing to place, and true lets the script go on instead of
        // waiting forever.
        return true;
    }
    scene_frame_place(object->frame, scene_frame_world(target->frame));
    scene_frame_skip_blend(object->frame);
    // The old room is noted before the links change, because script_share_lights does nothing when
    // both rooms are the same.
    const Ptr<RoomRecord> before = room_find_by_frame(object->frame);
    // The object follows the target's example: if the target hangs under a parent, the object is
    // hung under the room, otherwise it is taken off its own parent and hangs nowhere.
    if (target->frame->parent_link()) {
        script_frame_hang(object->frame, room->frame, SceneLink::is_visitor);
    } else if (const Ptr<ParentLink> link = object->frame->parent_link()) {
        scene_frame_unlink(object->frame, link->frame);
    }
    room_file_object(object);
    script_share_lights(before, room);
    return true;
}

SCRIPT_COMMAND(sub_00048C90, script_object_dismiss);
void script_object_dismiss(Ptr<NamedObject> object) {
    if (object->behaviour_state != Behaviour::grid_creature) {
        named_object_switch_off(object);
    } else if (const auto creature = object.as<ActorRecord>()->controller.as<QuakeCreatureRecord>()) {
        creature->is_dismissed = true;
    }
}

SCRIPT_COMMAND(sub_00048CC0, script_room_get_active);
void script_room_get_active(Ptr<RoomRecord> room, f32& result) {
    result = room->is_active;
}

SCRIPT_COMMAND(sub_00048980, script_object_sound_start);
void script_object_sound_start(Ptr<ObjectSound> sound, bool is_continuous) {
    object_sound_attach(sound, is_continuous);
}

SCRIPT_COMMAND(sub_00048A10, script_object_sound_stop);
void script_object_sound_stop(Ptr<ObjectSound> sound) {
    object_sound_detach(sound);
}

SCRIPT_COMMAND(sub_0004C8C0, script_object_set_shown);
void script_object_set_shown(Ptr<NamedObject> object, s32 value) {
    // Only the low 8 bits are kept, so 256 is stored as 0.
    object->shown = static_cast<u8>(value);
}

SCRIPT_COMMAND(sub_0004C8E0, script_object_set_focusable);
void script_object_set_focusable(Ptr<NamedObject> object, bool is_focusable) {
    // The flag has the opposite sense of the argument: true clears it, false sets it. The other
    // flags keep their values.
    object->flags = static_cast<u8>(is_focusable ? object->flags & ~NamedObject::no_focus_target
                                                 : object->flags | NamedObject::no_focus_target);
}

SCRIPT_COMMAND(sub_0004BF90, script_scenery_switch_request);
void script_scenery_switch_request(Ptr<char> item, s32 requests) {
    for (const Ptr<TimedObject> object : items(*timed_objects, *timed_object_count)) {
        auto& scenery = object->as<InstanceSwitch>();
        // The kind is tested first, and only then is the instance read, because objects of other
        // kinds do not hold one at that place. The first match takes the request and ends the
        // search.
        if (object->kind == TimedObjectKind::instance_switch && text_equals(scenery.instance->name, item)) {
            scenery.requests = static_cast<u8>(requests);
            return;
        }
    }
}

SCRIPT_COMMAND(sub_0004CC90, script_sound_fade_start);
void script_sound_fade_start(Ptr<NamedObject> object, f32 seconds) {
    creature_sounds_fade_start(object, seconds);
}

SCRIPT_COMMAND(sub_0004CF10, script_timed_sounds_start);
void script_timed_sounds_start(Ptr<NamedObject> object) {
    creature_sounds_timed_start(object);
}

}  // namespace title
