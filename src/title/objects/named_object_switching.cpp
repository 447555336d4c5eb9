// An object that is off hides with all its parts. Each part remembers that only its owner holds it off.
#include "title/objects/named_object_switching.h"

#include "title/effects/particles/particle_emitter_record.h"
#include "title/lights/light_pool.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"

namespace title {

GUEST_FUNCTION(sub_00025C70, named_object_switch_off);
void named_object_switch_off(Ptr<NamedObject> object) {
    if (object && !(object->flags & NamedObject::switched_off)) {
        object->flags |= NamedObject::switched_off;
        named_object_switch_off_tree(object);
    }
}

GUEST_FUNCTION(sub_00025B20, named_object_switch_off_tree);
void named_object_switch_off_tree(Ptr<NamedObject> object) {
    named_object_for_each_part(object, [](Ptr<NamedObject> part) {
        named_object_switch_off_tree(part);
        // Set by the owner's walk and not by the part's own call, so the object at which the walk
        // began is not marked as held off by an owner.
        part->flags |= NamedObject::owner_is_off;
    });
    if (object->frame) {
        scene_frame_set_visible(object->frame, false);
    }
    room_file_object(object);
}

GUEST_FUNCTION(sub_00025AE0, named_object_switch_on);
void named_object_switch_on(Ptr<NamedObject> object) {
    if (!object || !(object->flags & NamedObject::switched_off)) {
        return;
    }
    // Cleared even if the owner is off. The part then stays hidden for now, but comes back with
    // its owner, because named_object_switch_on_tree no longer finds it switched off by itself.
    object->flags &= ~NamedObject::switched_off;
    if (object->flags & NamedObject::owner_is_off) {
        return;
    }
    named_object_switch_on_tree(object);
    // Done once for the whole tree, by the room of the topmost frame; without a frame no room is
    // marked.
    if (const auto room = object->frame ? room_find_by_frame(object->frame) : nullptr) {
        light_pool_mark_room(room);
    }
}

GUEST_FUNCTION(sub_000259D0, named_object_switch_on_tree);
void named_object_switch_on_tree(Ptr<NamedObject> object) {
    // The owner is back, so this mark goes first, even from a part that is off by itself. The walk
    // ends at such a part, and its own parts keep their marks until it is switched on.
    object->flags &= ~NamedObject::owner_is_off;
    if (object->flags & NamedObject::switched_off) {
        return;
    }
    named_object_for_each_part(object, named_object_switch_on_tree);
    if (object->frame) {
        scene_frame_set_visible(object->frame, true);
    }
    room_file_object(object);
}

GUEST_FUNCTION(sub_000260B0, named_object_show);
// Changes this object alone, not its parts, and leaves the switch flags as they are.
void named_object_show(Ptr<NamedObject> object) {
    object->shown = object->default_shown;
    if (object->frame) {
        scene_frame_show_models(object->frame);
    }
}

GUEST_FUNCTION(sub_000260D0, named_object_hide);
void named_object_hide(Ptr<NamedObject> object) {
    object->shown = ShownAs::nothing;
    if (object->frame) {
        scene_frame_hide_models(object->frame);
    }
}

GUEST_FUNCTION(sub_000260F0, named_object_is_hidden);
bool named_object_is_hidden(Ptr<NamedObject> object) {
    // Goes by the frame and not by the shown field.
    return !object || !object->frame || object->frame->is(SceneFrame::hidden);
}

GUEST_FUNCTION(sub_000240D0, named_object_release_emitter);
void named_object_release_emitter(Ptr<NamedObject> object) {
    if (object->emitter) {
        // The record must give up its contents before its memory goes. Clearing the pointer
        // afterwards makes a second call do nothing.
        particle_emitter_record_release(object->emitter);
        heap_free(object->emitter);
        object->emitter = nullptr;
    }
}

}  // namespace title
