// Scripts lend objects to other rooms, where they stay until the cutscene is over.
#include "title/objects/room_visits.h"

#include <algorithm>

#include "title/level_files/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"

namespace title {

namespace {

void hang_in(Ptr<SceneFrame> room, Ptr<NamedObject> object) {
    const Ptr<SceneFrame> frame = object ? object->frame : nullptr;
    if (!frame) {
        return;  // it has gone with its level
    }
    if (const Ptr<ParentLink> parent = frame->parent_link()) {
        scene_frame_unlink(frame, parent->frame);
    }
    scene_frame_attach(room, frame, SceneLink::is_visitor);
    room_file_object(object);
}

}  // namespace

constexpr Array<Ptr<NamedObject>, 32> visiting_objects{held<0x32DDA0>};  // in order of moving

/// Rooms that the lent objects came from, null for none.
constexpr Array<Ptr<RoomRecord>, 32> visited_from_rooms{held<0x329EA0>};

GUEST_FUNCTION(sub_00026110, object_visit_room);
void object_visit_room(Ptr<NamedObject> object, Ptr<char> room_name) {
    if (!object || !object->frame) {
        return;
    }
    if (*visiting_object_count < u32{visiting_objects.size()}) {
        const u32 place = (*visiting_object_count)++;
        visiting_objects[place] = object;
        visited_from_rooms[place] = room_find_by_frame(object->frame);
    } else if (std::ranges::find(visiting_objects, object) == visiting_objects.end()) {
        return;  // it would never come home
    }
    if (const Ptr<RoomRecord> room = room_find_by_name(room_name)) {
        hang_in(room->frame, object);
    }
}

GUEST_FUNCTION(sub_00026190, room_visits_end);
void room_visits_end() {
    while (*visiting_object_count) {
        const u32 place = --*visiting_object_count;
        const Ptr<RoomRecord> room = visited_from_rooms[place];
        hang_in(room ? room->frame : (*root_object)->frame, visiting_objects[place]);
    }
}

}  // namespace title
