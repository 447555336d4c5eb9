// Scripts lend objects to other rooms, where they stay until the cutscene is over.
#include "title/objects/attach_pairs.h"

#include "title/objects/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"

namespace title {

namespace {

// Both tables hold 32 entries, so places 0 to 31 are valid and a move at a count of 32 is refused.
constexpr u32 lent_object_limit = 32;

void hang_in(Ptr<SceneFrame> room, Ptr<NamedObject> object) {
    const Ptr<SceneFrame> frame = object->frame;
    if (const Ptr<ParentLink> parent = frame->parent_link()) {
        scene_frame_unlink(frame, parent->frame);
    }
    scene_frame_attach(room, frame, SceneLink::is_visitor);
    room_file_object(object);
}

}  // namespace

GUEST_FUNCTION(sub_00026110, attach_pair_move);
void attach_pair_move(Ptr<NamedObject> object, Ptr<char> room_name) {
    if (!object || !object->frame || *lent_object_count >= lent_object_limit) {
        return;
    }
    const u32 place = (*lent_object_count)++;
    lent_objects[place] = object;
    // The old room has to be noted before hang_in takes the object out of it.
    lent_object_rooms[place] = room_find_by_frame(object->frame);
    if (const Ptr<RoomRecord> room = room_find_by_name(room_name)) {
        hang_in(room->frame, object);
    }
}

// Newest first matters for an object moved twice: from A to B to C it has the entries A and B, so
// it goes back to B and then to A. The other order would leave it in B.
GUEST_FUNCTION(sub_00026190, attach_pairs_undo);
void attach_pairs_undo() {
    while (*lent_object_count) {
        const u32 place = --*lent_object_count;
        const Ptr<RoomRecord> room = lent_object_rooms[place];
        // What came from no room goes under the root object.
        hang_in(room ? room->frame : (*root_object)->frame, lent_objects[place]);
    }
}

}  // namespace title
