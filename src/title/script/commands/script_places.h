// Finds the parts of rooms and the frames that scripts name, and hangs frames elsewhere.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/text_compare.h"

namespace title {

/// What a script names: a part of a room, or a frame. Neither: nothing has the name.
struct ScriptPlace {
    Ptr<RoomInstance> item;
    Ptr<SceneFrame> frame;
    b8 is_object;  // the frame is that of a named object

    explicit operator bool() const { return item || frame; }
};

/// Finds what is named from the view of the script's owner.
ScriptPlace script_place_find(const ScriptContext& script, Ptr<char> name);

/// Hangs a frame under another one, so that it stays where it is in the world.
void script_frame_hang(Ptr<SceneFrame> frame, Ptr<SceneFrame> parent, u32 link_flags);

/// Hangs a frame under a room.
void script_frame_move_to_room(Ptr<SceneFrame> frame, Ptr<RoomRecord> room);

/// Lets two rooms give out their lights anew, when something has left one for the other.
void script_share_lights(Ptr<RoomRecord> before, Ptr<RoomRecord> after);

/// Calls the function with every part of that name, in all rooms.
template <class Function>
void for_each_room_item(Ptr<char> name, const Function& function) {
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        for (RoomInstance& item : items(room->instances, room->instance_count)) {
            if (text_equals(item.name, name)) {
                function(Ptr<RoomInstance>::of(item));
            }
        }
    }
}

}  // namespace title
