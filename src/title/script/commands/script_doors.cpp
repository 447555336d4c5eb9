// A door is named by the two rooms that it joins.
#include "title/script/commands/script_doors.h"

#include <algorithm>

#include "title/rooms/door_link.h"
#include "title/rooms/door_link_control.h"
#include "title/rooms/room_table.h"

namespace title {

// Answers script requests about the door between two rooms. Locking, opening and closing go
// straight to the door link control, while the wait command is a test that returns at once, read
// from the first room's own door list.
SCRIPT_COMMAND(sub_0004D5C0, script_door_wait_open);
bool script_door_wait_open(Ptr<RoomRecord> first, Ptr<RoomRecord> second) {
    return std::ranges::any_of(items(first->doors, first->door_count), [&](const PortalLink& door) {
        // A link may hold the pair in either order, so asking for A and B also matches a link
        // stored as B and A. A matching link in a state other than open does not count, and an
        // empty list gives false.
        const bool joins_them =
            (door.room_a == first && door.room_b == second) || (door.room_a == second && door.room_b == first);
        return joins_them && door.state == PortalLink::open;
    });
}

SCRIPT_COMMAND(sub_0004B110, script_door_lock);
void script_door_lock(Ptr<RoomRecord> first, Ptr<RoomRecord> second, bool is_locked) {
    door_link_set_disabled(first, second, is_locked);
}

SCRIPT_COMMAND(sub_0004B170, script_door_open);
void script_door_open(Ptr<RoomRecord> first, Ptr<RoomRecord> second, f32 swing) {
    door_link_open(first, second, swing);
}

SCRIPT_COMMAND(sub_0004B1B0, script_door_close);
void script_door_close(Ptr<RoomRecord> first, Ptr<RoomRecord> second) {
    door_link_start_closing(first, second);
}

}  // namespace title
