// Locks, shuts and opens the doors between two rooms.
#include "title/rooms/door_link_control.h"

#include "title/files/resource_cache.h"
#include "title/rooms/door_link.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/sound/sound_voice.h"
#include "title/system/heap.h"

namespace title {

/// Calls `visit` with each door from one room to another and with its twin in the other room, if it has one.
static void visit_doors(Ptr<RoomRecord> a, Ptr<RoomRecord> b, auto visit) {
    if (!a || !b) {
        return;
    }
    for (PortalLink& door : items(a->doors, a->door_count)) {
        if ((door.room_a == a && door.room_b == b) || (door.room_a == b && door.room_b == a)) {
            visit(door);
        }
    }
}

GUEST_FUNCTION(sub_000D69F0, door_link_set_disabled);
void door_link_set_disabled(Ptr<RoomRecord> a, Ptr<RoomRecord> b, bool disabled) {
    visit_doors(a, b, [&](PortalLink& door) {
        const PortalLink::State state = door.state;
        const bool is_shut = state == PortalLink::closed || state == PortalLink::locked;
        for (const Ptr<PortalLink> side : {Ptr<PortalLink>::of(door), door.twin}) {
            if (!side) {
                continue;
            }
            if (is_shut) {
                side->state = disabled ? PortalLink::locked : PortalLink::closed;
            }
            if (!disabled || !is_shut) {
                side->locks_when_closed = disabled;
            }
        }
    });
}

GUEST_FUNCTION(sub_000D6AE0, door_link_start_closing);
void door_link_start_closing(Ptr<RoomRecord> a, Ptr<RoomRecord> b) {
    bool is_done = false;
    visit_doors(a, b, [&](PortalLink& door) {
        if (!is_done) {
            door.state = PortalLink::closes;
            if (door.twin) {
                door.twin->state = PortalLink::closes;
            }
            is_done = true;
        }
    });
}

static void keep_portals(Ptr<RoomRecord> a, Ptr<RoomRecord> b, bool shown) {
    visit_doors(a, b, [&](PortalLink& door) {
        door.keeps_portals = true;
        if (door.twin) {
            door.twin->keeps_portals = true;
        }
        for (const Ptr<SceneFrame> portal : door.portals) {
            if (portal) {
                portal->set(SceneFrame::hidden, !shown);
            }
        }
    });
}

GUEST_FUNCTION(sub_000D6B50, door_link_keep_open);
void door_link_keep_open(Ptr<RoomRecord> a, Ptr<RoomRecord> b) {
    keep_portals(a, b, true);
}

GUEST_FUNCTION(sub_000D6BE0, door_link_keep_shut);
void door_link_keep_shut(Ptr<RoomRecord> a, Ptr<RoomRecord> b) {
    keep_portals(a, b, false);
}

GUEST_FUNCTION(sub_000D6920, door_link_release_all);
void door_link_release_all() {
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        for (PortalLink& door : items(room->doors, room->door_count)) {
            for (int i = 0; i < 2; ++i) {
                if (door.voices[i]) {
                    sound_voice_destroy(door.voices[i]);
                }
                if (const Ptr<ResourceRecord> file = door.sound_files[i]) {
                    --file->fetch_count;
                    resource_release(file);
                }
            }
        }
        heap_free(room->doors);
        room->doors = nullptr;
        room->door_count = 0;
    }
}

}  // namespace title
