// Opens, closes and joins the rooms of the hub, and takes its sky out of the room where it was made.
//
// The game's own code names some 500 links of these rooms. Other titles get the few that are known.
#include "title/special_levels/hub_rooms.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/models/model_instance.h"
#include "title/objects/named_object_bounds.h"
#include "title/objects/named_objects.h"
#include "title/rooms/door_link.h"
#include "title/rooms/door_link_control.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/special_levels/hub_frame.h"
#include "title/special_levels/moving_platforms.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

// Makes the hub ready for a level, driven by hub_rooms_set_up: it finds the key rooms by name,
// edits the links between rooms, closes openings, frees the sky model from its room and starts the
// moving platforms. The results go into shared pointers and lists such as hub_floor_rooms and
// hub_sky_model, which the frame-by-frame code of the hub reads. A room that is not found is null,
// and the helpers that work on room records test for that before they change anything.
constexpr Text sub_level_room_2_name{0x20088C, "sub b"};

constexpr Ptr<Ptr<RoomRecord>> hub_cut_room{held<0x356784>};  // the one named by first_cut_room_name
constexpr Ptr<Ptr<RoomRecord>> live_picture_room{held<0x356780>};
constexpr Ptr<Ptr<RoomInstance>> hidden_picture{held<0x356788>};  // in the live picture room

// The platforms go off first and are set up again only outside cutscene levels, so in a cutscene
// level they stay off even if they were running before. The mark that the hub is set up comes
// last, when the rest is in place.
GUEST_FUNCTION(sub_001455F0, hub_rooms_set_up);
void hub_rooms_set_up() {
    constexpr Text hidden_picture_name{0x20D8AC, "picture"};  // model of the live picture room that is hidden
    constexpr Text hub_stand_in_name{0x20D894, "stand-in"};   // object drawn in place of those that face the camera
    moving_platforms_switch_off();
    *hub_floors_room = room_find_by_name(hub_floors_room_name);
    *hub_entry_room = room_find_by_name(hub_entry_room_name);
    *hub_cut_room = room_find_by_name(first_cut_room_name);

    hub_rooms_link_floors();
    hub_rooms_link_group_2();
    hub_rooms_link_group_3();
    hub_rooms_link_group_4();
    hub_rooms_link_group_5();
    hub_rooms_link_group_6();
    hub_rooms_link_group_7();
    hub_rooms_link_group_8();
    hub_rooms_link_group_9();
    hub_rooms_link_group_10();
    hub_rooms_link_group_11();
    hub_rooms_link_group_12();
    hub_rooms_link_group_13();
    hub_rooms_cut_frame_links();
    // Takes an instance out of the sky room and moves up the ones behind it, so an index or
    // pointer into that room's list holds only if it is taken afterwards.
    hub_rooms_promote_sky_model();

    *hub_floor_band = -1;
    if (!*cutscene_level) {
        moving_platforms_set_up();
    }
    *live_picture_room = room_find_by_name(Text{0x200AE8, "gallery"});
    *hidden_picture = *live_picture_room ? room_find_instance(*live_picture_room, hidden_picture_name) : nullptr;
    if (*hidden_picture) {
        (*hidden_picture)->frame_flags |= SceneFrame::hidden;
    }
    *hub_stand_in = named_object_find(hub_stand_in_name);
    *hub_is_set_up = true;
}

/// Closes the openings through which one room is seen from another.
static void cut_links(Ptr<char> room_name, Ptr<char> other_name) {
    const Ptr<RoomRecord> room = room_find_by_name(room_name);
    if (!room) {
        return;
    }
    // Two steps lead to the other room: a link of this room gives the frame of the opening, and a
    // link of that frame gives what lies behind.
    for (Ptr<SceneLink> link = room->frame->links[SceneLink::to_neighbour]; link; link = link->next) {
        Ptr<SceneLink> behind = link->frame->links[SceneLink::to_neighbour];
        // The first link that is not hidden decides. If all are hidden, behind ends as null and
        // the opening is left as it is.
        while (behind && behind->flags & SceneLink::hidden) {
            behind = behind->next;
        }
        if (behind && text_equals(behind->frame->name, other_name)) {
            link->flags |= SceneLink::hidden;
            link->partner->flags |= SceneLink::hidden;
        }
    }
}

GUEST_FUNCTION(sub_00145250, hub_rooms_cut_frame_links);
// A call starts only from the openings of its first room, hence one call for each direction.
void hub_rooms_cut_frame_links() {
    cut_links(first_cut_room_name, second_cut_room_name);
    cut_links(second_cut_room_name, first_cut_room_name);
}

// The known links

static void keep_open(Ptr<char> room_name, Ptr<char> other_name) {
    const Ptr<RoomRecord> room = room_find_by_name(room_name), other = room_find_by_name(other_name);
    if (room && other) {
        door_link_keep_open(room, other);
    }
}

/// Rooms of the hub by their group and place in it.
constexpr Text hub_room_8_1_name{0x20D438, "r8a"};
constexpr Text hub_room_9_7_name{0x200CC4, "r9g"};
constexpr Text hub_room_11_3_name{0x2093DC, "r11c"};
constexpr Text hub_room_13_1_name{0x2008C4, "r13a"};
constexpr Text hub_room_13_3_name{0x200874, "r13c"};

static void link_floors() {
    // The list has ten places but only eight names are looked up, so this is what makes the last
    // two null.
    std::ranges::fill(hub_floor_rooms, nullptr);
    // The names run from the lowest floor up, so a room's place in the list is its floor number. A
    // null among them is skipped by show_floors_around.
    std::ranges::transform(hub_floor_room_names, hub_floor_rooms.begin(), room_find_by_name);
    door_link_attach_to_side_b(hub_floors_room_name, hub_room_8_1_name, hub_room_8_1_name);
    door_link_attach_to_side_b(hub_floors_room_name, Text{0x20D420, "r4a"}, Text{0x200BBC, "r4b"});
}
GUEST_SUBSTITUTE(sub_001434B0, link_floors);

static void link_group_2() {
    keep_open(Text{0x200C00, "r2b"}, hub_floors_room_name);
}
GUEST_SUBSTITUTE(sub_001435E0, link_group_2);

static void link_group_8() {
    keep_open(Text{0x20D5D8, "r8h"}, Text{0x20D62C, "r8b"});
}
GUEST_SUBSTITUTE(sub_00144080, link_group_8);

static void link_group_9() {
    room_link(hub_room_9_7_name, hub_room_9_7_name);
}
GUEST_SUBSTITUTE(sub_00144350, link_group_9);

static void link_group_11() {
    keep_open(hub_room_11_3_name, Text{0x20D7E4, "r11e"});
    keep_open(Text{0x20D7F0, "r11f"}, hub_room_11_3_name);
}
GUEST_SUBSTITUTE(sub_00144CD0, link_group_11);

static void link_group_13() {
    // This level gains one link and loses four others; any other level loses two links instead.
    if (*current_level == Level::night_4) {
        room_link(Text{0x20D6A4, "r13b"}, hub_room_13_3_name);
        for (const Ptr<char> name :
             {Text{0x20D84C, "r13d"}, Text{0x2008E0, "r13e"}, Text{0x20D844, "r13f"}, Text{0x2008BC, "r13g"}}) {
            room_unlink(hub_room_13_1_name, name);
        }
    } else {
        room_unlink(hub_room_13_1_name, hub_room_13_3_name);
        room_unlink(sub_level_room_2_name, Text{0x20D83C, "r13h"});
    }
}
GUEST_SUBSTITUTE(sub_00144F10, link_group_13);

// The sky model

static Ptr<ModelInstance> make_sky(const RoomRecord& room, const RoomInstance& source) {
    const Ptr<ResourceRecord> room_file = room.frame.as<ModelInstance>()->file;
    // A room without a file record gives an empty folder name. The object lives until the function
    // returns and so spans the creation of the model.
    const FileFolder folder(room_file ? room_file->folder : empty_text);
    const Ptr<ModelInstance> sky = model_instance_create(source.name, source.model_name, ModelLoading::suspended);
    if (!sky) {
        return nullptr;
    }
    scene_frame_place(sky, room_instance_placement(source));
    scene_frame_skip_blend(sky);
    // Bounds and pivot come from the room's record of the instance. The pivot is copied byte for
    // byte into the model's extra space, which must have room for it.
    sky->centre.xyz() = source.centre;
    sky->half_extents.xyz() = source.half_extents;
    std::memcpy(sky->extra, &source.pivot, sizeof(source.pivot));
    sky->radius = source.radius;
    // The suspended bit is added to the copied flags, because the sky rests until
    // hub_frame_update_sky_model resumes it.
    sky->flags = static_cast<u16>(source.frame_flags | ModelInstance::suspended);
    return sky;
}

/// Takes an instance out of its room. Doors and other instances know the ones behind it by their places.
static void remove_instance(Ptr<RoomRecord> room, u32 index) {
    // Stops at the first neighbour deeper than 1, which relies on a list sorted by depth.
    for (const RoomNeighbour& neighbour : std::span(room->neighbours, room->neighbour_count)) {
        if (neighbour.depth > 1) {
            break;
        }
        for (PortalLink& door : items(neighbour.room->doors, neighbour.room->door_count)) {
            // With instance 3 removed, a door that names 5 must name 4, and one that names 2 is
            // unchanged. The room can be on either side of a door, so both are tested.
            if (door.room_a == room && door.instance_a > index) {
                --door.instance_a;
            }
            if (door.room_b == room && door.instance_b > index) {
                --door.instance_b;
            }
        }
    }
    const auto instances = items(room->instances, room->instance_count);
    std::copy(instances.begin() + index + 1, instances.end(), instances.begin() + index);
    --room->instance_count;
    for (RoomInstance& instance : instances.first(room->instance_count)) {
        // With instance 3 removed, parent 5 becomes 4, parent 2 stays, and what hung on 3 itself
        // goes to instance 0.
        if (instance.parent >= index) {
            instance.parent = instance.parent == index ? 0 : instance.parent - 1;
        }
    }
}

GUEST_FUNCTION(sub_001452F0, hub_rooms_promote_sky_model);
void hub_rooms_promote_sky_model() {
    *hub_sky_model_is_shown = false;
    const Ptr<RoomRecord> room = room_find_by_name(sky_room_name);
    if (!room) {
        return;
    }
    const auto instances = items(room->instances, room->instance_count);
    const auto source = std::ranges::find_if(instances, [](const RoomInstance& instance) {
        return text_equals(instance.name, Text{0x20D878, "sky model a"}) ||
               text_equals(instance.name, second_sky_model_name);
    });
    if (source == instances.end()) {
        return;
    }
    // The sky is made before the removal, because source points into the list that remove_instance
    // overwrites. If no sky can be made, the room keeps its own model.
    const Ptr<ModelInstance> sky = *hub_sky_model = make_sky(*room, *source);
    if (sky) {
        remove_instance(room, static_cast<u32>(source - instances.begin()));
        scene_frame_update_bounds(sky);
        constexpr u32 all_lights = 0xFFFFFFFF;
        named_object_set_light_mask(sky, all_lights);
    }
}

}  // namespace title
