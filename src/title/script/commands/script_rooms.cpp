// An object that moves into a room stays where it is in the world.
#include "title/script/commands/script_rooms.h"

#include "title/objects/movers/object_motion.h"
#include "title/objects/named_objects.h"
#include "title/objects/room_visits.h"
#include "title/rooms/entity_volumes.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/script/commands/script_places.h"

namespace title {

// Lets scripts activate rooms, wait for them, move objects between them, and change their volumes
// and items. Activating and waiting are separate commands: one starts the work, the other only
// asks and holds the script while the answer is false. Objects change rooms by having their frame
// hung under the frame of the room, which the helpers in script_places do.
SCRIPT_COMMAND(sub_0004AB60, script_room_activate);
void script_room_activate(Ptr<RoomRecord> room) {
    room_activate(room);
}

SCRIPT_COMMAND(sub_0004AB80, script_room_deactivate);
void script_room_deactivate(Ptr<RoomRecord> room) {
    room_deactivate(room);
}

SCRIPT_COMMAND(sub_0004ABC0, script_rooms_deactivate_all);
void script_rooms_deactivate_all() {
    room_table_deactivate_all();
}

SCRIPT_COMMAND(sub_0004ABA0, script_room_wait_ready);
bool script_room_wait_ready(Ptr<RoomRecord> room) {
    return room_is_ready(room);
}

SCRIPT_COMMAND(sub_0004ADF0, script_object_move_to_room);
void script_object_move_to_room(Ptr<NamedObject> object, Ptr<RoomRecord> room) {
    // An object without a frame has nothing to hang and is left alone. This command renews the
    // lights of both rooms but does not file the object in the new one.
    if (object->frame) {
        script_frame_move_to_room(object->frame, room);
    }
}

SCRIPT_COMMAND(sub_0004C8A0, script_object_lend_to_room);
void script_object_lend_to_room(Ptr<NamedObject> object, Ptr<char> room) {
    object_visit_room(object, room);
}

SCRIPT_COMMAND(sub_0004CE40, script_object_file_under_room);
void script_object_file_under_room(Ptr<NamedObject> object, Ptr<RoomRecord> room) {
    if (object->frame) {
        // The link is made before the object is filed. Unlike the plain move, this files the
        // object under its room but does not mark the lights.
        script_frame_hang(object->frame, room->frame, SceneLink::is_visitor);
        room_file_object(object);
    }
}

SCRIPT_COMMAND(sub_0004C710, script_room_set_object);
void script_room_set_object(Ptr<char> name) {
    const Ptr<NamedObject> object = named_object_find(name);
    // Only the current room is changed. Without one, or with an unknown name, the respawn point
    // stays as it was.
    if (*current_room && object) {
        (*current_room)->respawn_point = object;
    }
}

SCRIPT_COMMAND(sub_0004D590, script_room_volume_add);
void script_room_volume_add(Ptr<VolumeDef> volume, Ptr<RoomRecord> room) {
    entity_volume_create(volume, room);
}

SCRIPT_COMMAND(sub_0004D690, script_room_volume_enable);
void script_room_volume_enable(Ptr<VolumeDef> volume, bool is_enabled) {
    // The volume is addressed by its name; the definition given here serves only to supply it.
    entity_volume_set_enabled(volume->name, is_enabled);
}

SCRIPT_COMMAND(sub_0004C580, script_room_items_bind);
void script_room_items_bind(Ptr<NamedObject> object, Ptr<char> item) {
    // Every part with the name is bound to the object, in all rooms of the level, active or not.
    for_each_room_item(item, [&](Ptr<RoomInstance> part) { object_motion_bind(part, object); });
}

SCRIPT_COMMAND(sub_0004C610, script_room_items_pair);
void script_room_items_pair(Ptr<char> first_item, Ptr<char> second_item) {
    const Ptr<RoomInstance> first = room_table_find_instance(first_item);
    const Ptr<RoomInstance> second = room_table_find_instance(second_item);
    // Each name stands for a single part here, unlike in the binding above. Both must be found, or
    // neither is touched.
    if (first && second) {
        object_motion_pair(first, second);
    }
}

}  // namespace title
