// Each room that is switched on holds the resource with its light sources, which is named after room and level.
#include "title/scene/room_light_data.h"

#include <utility>

#include "guest/format.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_000EC3F0, room_light_data_acquire)
void room_light_data_acquire(Ptr<RoomRecord> room) {
    const u32 arguments[] = {room->frame->name.address, *current_level};
    // Loading puts the light sources into the scene, which the loader thread must not touch.
    room->label = resource_acquire(GuestText(format_text(light_resource_format, Arguments{arguments})), false);
}

GUEST_FUNCTION(sub_000EC470, room_light_data_release)
void room_light_data_release(Ptr<RoomRecord> room) {
    if (const Ptr<ResourceRecord> data = std::exchange(room->label, nullptr)) {
        resource_release(data);
    }
}

GUEST_FUNCTION(sub_000EC4A0, room_light_data_acquire_single)
void room_light_data_acquire_single() {
    if (*room_count == 1) {
        room_light_data_acquire(level_rooms[0]);
    }
}

GUEST_FUNCTION(sub_000ECDA0, room_light_data_release_all)
void room_light_data_release_all() {
    for (const Ptr<RoomRecord> room : items(level_rooms, *room_count)) {
        room_light_data_release(room);
    }
}

}  // namespace title
