// Disables, closes, opens and releases the doors between two rooms.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stops the door sounds of every room and frees all door links at level end.
void door_link_release_all();

/// Disables or enables every door between two rooms; an open door is disabled once it has closed.
void door_link_set_disabled(Ptr<RoomRecord> a, Ptr<RoomRecord> b, bool disabled);

/// Starts to close the first door between two rooms.
void door_link_start_closing(Ptr<RoomRecord> a, Ptr<RoomRecord> b);

/// Lets two rooms be seen from each other, whatever the door between them does.
void door_link_keep_open(Ptr<RoomRecord> a, Ptr<RoomRecord> b);

/// Keeps two rooms from being seen from each other, whatever the door between them does.
void door_link_keep_shut(Ptr<RoomRecord> a, Ptr<RoomRecord> b);

}  // namespace title
