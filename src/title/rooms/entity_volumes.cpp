// Volumes are boxes, turned as their definitions say.
#include "title/rooms/entity_volumes.h"

#include "title/level_files/object_type_file.h"
#include "title/rooms/room_table.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"

namespace title {

/// Calls `visit` with each volume of that name, the newest of each room first, until it returns true.
static void visit_volumes(Ptr<char> name, auto visit) {
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        for (const Ptr<EntityVolume> volume : records<EntityVolume>(room->volumes)) {
            const Ptr<VolumeDef> definition = volume->definition;  // may have gone with its level
            if (definition && text_equals(definition->name, name) && visit(volume)) {
                return;
            }
        }
    }
}

GUEST_FUNCTION(sub_000D94A0, entity_volume_find);
Ptr<EntityVolume> entity_volume_find(Ptr<char> name) {
    Ptr<EntityVolume> found;
    visit_volumes(name, [&](Ptr<EntityVolume> volume) {
        found = volume;
        return true;
    });
    return found;
}

GUEST_FUNCTION(sub_000D9510, entity_volume_set_enabled);
void entity_volume_set_enabled(Ptr<char> name, bool enabled) {
    visit_volumes(name, [&](Ptr<EntityVolume> volume) {
        volume->is_enabled = enabled;
        return false;
    });
}

GUEST_FUNCTION(sub_000D9580, entity_volume_create);
Ptr<EntityVolume> entity_volume_create(Ptr<VolumeDef> definition, Ptr<RoomRecord> room) {
    if (!definition || !room) {
        return nullptr;
    }
    const auto volume = heap_new<EntityVolume>();
    const auto node = heap_new<ListNode>();
    if (!volume || !node) {
        heap_free(volume);
        heap_free(node);
        return nullptr;
    }
    volume->definition = definition;
    volume->placement = volume_place(*definition);
    volume->half_extents = definition->half_extents;
    volume->is_enabled = true;
    list_node_insert(room->volumes, *node, volume);
    return volume;
}

GUEST_FUNCTION(sub_000D9640, entity_volume_release_all);
void entity_volume_release_all(Ptr<RoomRecord> room) {
    while (const Ptr<ListNode> node = room->volumes.first) {
        heap_free(node->owner);
        list_node_unlink(*node);
        heap_free(node);
    }
}

}  // namespace title
