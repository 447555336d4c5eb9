// Follows three parts of a level whose frames move, so that others find them where they are.
#include "title/special_levels/tracked_parts.h"

#include "title/actors/level_object_slots.h"
#include "title/characters/patrols/captor.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/list_records.h"

namespace title {

// Keeps three parts of a level findable while their frames move. The set-up cuts room links and
// looks the parts up once; the update then relies on those pointers and refreshes each world
// centre from the frame. Separately, marked objects are hung under the frame of the room that
// lists them, whatever their parent was.
constexpr Ptr<Ptr<RoomRecord>> tracked_parts_room{held<0x34028C>};

GUEST_FUNCTION(sub_000D5F80, tracked_parts_set_up);
void tracked_parts_set_up() {
    captor_counter_reset();
    for (const Ptr<char> neighbour : {Text{0x209AD4, "side 1"}, Text{0x209ABC, "side 2"}, Text{0x209AB0, "side 3"},
                                      Text{0x209AA4, "side 4"}, Text{0x209A98, "side 5"}, Text{0x209A8C, "side 6"},
                                      Text{0x209A80, "side 7"}, Text{0x209A74, "side 8"}, Text{0x209A68, "side 9"}}) {
        constexpr Text unlinked_room_name{0x209AC8, "hall"};  // room that loses nine neighbours
        room_unlink(unlinked_room_name, neighbour);
    }
    *tracked_parts_room = room_find_by_name(Text{0x209A5C, "room 9"});
    // A lookup may give null, which the update has to skip. The order matters as well, since the
    // update treats index 1 differently.
    tracked_parts[0] = room_table_find_instance(see_through_part_name);
    tracked_parts[1] = room_table_find_instance(Text{0x209A34, "tracked part 2"});
    tracked_parts[2] = room_table_find_instance(Text{0x209A0C, "tracked part 3"});
}

GUEST_FUNCTION(sub_000D6050, tracked_parts_update);
void tracked_parts_update() {
    constexpr u16 cannot_be_mounted = 0x1;
    for (int i = 0; i < tracked_parts.size(); ++i) {
        const Ptr<RoomInstance> instance = tracked_parts[i];
        if (!instance || !instance->frame) {
            continue;
        }
        // The frame's centre is in its own space, so the world matrix carries it to where the part
        // is now.
        instance->world_centre = transform(instance->frame->centre.xyz(), scene_frame_world(instance->frame));
        // The mark is set again on every call for parts 0 and 2; part 1 keeps its marks as they
        // are.
        if (i != 1) {
            instance->frame->movement_marks |= cannot_be_mounted;
        }
    }
}

GUEST_FUNCTION(sub_000D66D0, tracked_parts_adopt_objects);
void tracked_parts_adopt_objects(Ptr<RoomRecord> room, u32) {
    constexpr Number adopted{0x2012E8, 7};
    for (const Ptr<NamedObject> object : records<NamedObject>(room->updated_objects)) {
        if (object->class_number != ObjectClass::unclimbable || !object->frame) {
            continue;
        }
        const auto mark = named_object_get_property(object, Text{0x204F90, "adopted"}).as<f32>();
        // An object without the property is left alone, as is one with another value: 7 passes, 6
        // does not.
        if (mark && *mark == adopted) {
            // The old parent has to let go before the room's frame takes the object; one without a
            // parent is attached directly.
            if (const Ptr<ParentLink> link = object->frame->parent_link()) {
                scene_frame_unlink(object->frame, link->frame);
            }
            scene_frame_attach(room->frame, object->frame, SceneLink::is_visitor);
        }
    }
}

}  // namespace title
