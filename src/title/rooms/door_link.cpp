// The doors of a level: what they are made of, how they open, and how they are heard.
//
// A door is a model beside the rooms, named after the two that it joins. Both rooms take it over as one of their parts,
// and each has a record of it; the current room's leads. While a door is shut, nobody sees through the portals behind
// it.
#include "title/rooms/door_link.h"

#include <cstring>
#include <string>
#include <vector>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hero/walking/door_passage.h"
#include "title/level_files/level_object_file.h"
#include "title/maths/matrix_builders.h"
#include "title/objects/borrowed_objects.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"
#include "title/special_levels/tracked_parts.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

enum Side : u32 { opening_sound = 0, closing_sound = 1 };

/// A door of the level before its rooms know it.
struct DoorModel {
    Ptr<SceneFrame> frame;
    Ptr<RoomRecord> room_a;
    Ptr<RoomRecord> room_b;
};

std::vector<DoorModel> find_door_models(Ptr<SceneFrame> level) {
    constexpr u32 prefix_length = 5;
    std::vector<DoorModel> doors;
    for (Ptr<SceneLink> link = level->links[SceneLink::to_child]; link; link = link->next) {
        const Ptr<SceneFrame> frame = link->frame;
        if (frame->type != *model_node_type ||
            text_compare_start(frame->name, Text{0x209CE0, "door "}, prefix_length) != 0) {
            continue;
        }
        const std::string rooms = (frame->name + prefix_length).get();
        const std::size_t separator = rooms.find(room_name_separator.get());
        if (separator == std::string::npos) {
            continue;
        }
        const Ptr<RoomRecord> room_a = room_find_by_name(GuestText(rooms.substr(0, separator)));
        const Ptr<RoomRecord> room_b = room_find_by_name(GuestText(rooms.substr(separator + 1)));
        if (room_a && room_b) {
            doors.push_back({frame, room_a, room_b});
        }
    }
    return doors;
}

/// The portal through which one room is seen from the other, hidden from now on.
Ptr<SceneFrame> shut_portal(Ptr<SceneFrame> level, const RoomRecord& from, const RoomRecord& to) {
    const GuestText name(format_message(door_portal_format, {from.frame->name, to.frame->name}));
    const Ptr<SceneFrame> portal = scene_frame_find(level, name, own_parts_only);
    if (portal) {
        portal->set(SceneFrame::hidden, true);
    }
    return portal;
}

struct DoorSounds {
    Ptr<char> files[2];
};

DoorSounds sounds_of(Ptr<char> name) {
    constexpr u32 special_prefix_length = 34;
    constexpr Text second_special_door_name{0x209C44, "door hall-tower"};  // another door with sounds of its own
    if (text_compare_start(name, special_door_prefix, special_prefix_length) == 0) {
        return {Text{0x209C84, "special door opens.wav"}, Text{0x209C60, "special door closes.wav"}};
    }
    if (text_equals(name, second_special_door_name)) {
        return {Text{0x209C28, "second door opens.wav"}, Text{0x209C0C, "second door closes.wav"}};
    }
    return {Text{0x209BE8, "sounds\\door_opens.wav"}, Text{0x209BC4, "sounds\\door_closes.wav"}};
}

void load_sounds(PortalLink& link) {
    const DoorSounds sounds = sounds_of(Ptr<char>::of(link.name[0]));
    for (int side = 0; side < 2; ++side) {
        const Ptr<ResourceRecord> file = resource_acquire(sounds.files[side]);
        if (resource_count_fetch(file, true)) {
            link.sound_files[side] = file;
            link.sounds[side] = file->data.as<SoundSample>();
        } else if (file) {
            resource_release(file);
        }
    }
}

/// Both rooms get the door's model as a part of theirs, and make it again whenever they are switched on.
void build(const DoorModel& door, Ptr<SceneFrame> level) {
    const auto& [frame, room_a, room_b] = door;
    PortalLink link{};
    std::strncpy(link.name, frame->name.get(), sizeof(link.name) - 1);
    link.room_a = room_a;
    link.room_b = room_b;
    link.portals[0] = shut_portal(level, *room_a, *room_b);
    link.portals[1] = shut_portal(level, *room_b, *room_a);
    room_add_instance(room_a, frame, 0);
    room_add_instance(room_b, frame, 0);
    link.instance_a = static_cast<u16>(room_a->instance_count - 1);
    link.instance_b = static_cast<u16>(room_b->instance_count - 1);

    const Ptr<PortalLink> first = room_a->doors + room_a->door_count++;
    const Ptr<PortalLink> second = room_b->doors + room_b->door_count++;
    for (const auto& [record, twin] : {std::pair(first, second), std::pair(second, first)}) {
        *record = link;
        record->twin = twin;
        load_sounds(*record);
    }
    for (const Ptr<RoomRecord> room : {room_a, room_b}) {
        for (RoomInstance& instance : items(room->instances, room->instance_count)) {
            if (instance.frame == frame) {
                instance.frame = nullptr;
            }
        }
    }
    scene_frame_destroy(frame);
}

}  // namespace

GUEST_FUNCTION(sub_000D7980, door_link_build_all);
void door_link_build_all() {
    borrowed_objects_clear();
    *door_passage_step = -1;
    *offered_door_frame = nullptr;

    const Ptr<ParentLink> link = level_rooms[0]->frame->parent_link();
    const std::vector<DoorModel> doors = link ? find_door_models(link->frame) : std::vector<DoorModel>{};
    for (const DoorModel& door : doors) {
        ++door.room_a->door_count;
        ++door.room_b->door_count;
    }
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        if (room->door_count) {
            room->doors = heap_new<PortalLink>(room->door_count);
            room->door_count = 0;
        }
    }
    for (const DoorModel& door : doors) {
        if (door.room_a->doors && door.room_b->doors) {
            build(door, link->frame);
        }
    }
    room_callback_add(tracked_parts_room_activated, tracked_parts_adopt_objects, 0);
}

// Finding doors

static bool joins(const PortalLink& door, Ptr<RoomRecord> a, Ptr<RoomRecord> b) {
    return (door.room_a == a && door.room_b == b) || (door.room_a == b && door.room_b == a);
}

/// Adds the room to a list of each door, which ignores what it has no space for.
static Ptr<RoomRecord> attach_to_side(Ptr<char> room_a_name, Ptr<char> room_b_name, Ptr<char> object_name,
                                      Ptr<RoomRecord> (PortalLink::*rooms)[15], u8 PortalLink::*count) {
    const Ptr<RoomRecord> a = room_find_by_name(room_a_name), b = room_find_by_name(room_b_name);
    const Ptr<RoomRecord> object = room_find_by_name(object_name);
    for (PortalLink& door : items(a ? a->doors : nullptr, a ? a->door_count : 0)) {
        if (joins(door, a, b) && door.*count < std::size(door.*rooms)) {
            (door.*rooms)[(door.*count)++] = object;
        }
    }
    return object;
}

GUEST_FUNCTION(sub_000D7770, door_link_attach_to_side_a);
Ptr<RoomRecord> door_link_attach_to_side_a(Ptr<char> room_a_name, Ptr<char> room_b_name, Ptr<char> object_name) {
    return attach_to_side(room_a_name, room_b_name, object_name, &PortalLink::side_a_rooms, &PortalLink::side_a_count);
}

GUEST_FUNCTION(sub_000D77F0, door_link_attach_to_side_b);
Ptr<RoomRecord> door_link_attach_to_side_b(Ptr<char> room_a_name, Ptr<char> room_b_name, Ptr<char> object_name) {
    return attach_to_side(room_a_name, room_b_name, object_name, &PortalLink::side_b_rooms, &PortalLink::side_b_count);
}

// Opening

GUEST_FUNCTION(sub_000D8150, door_link_open);
void door_link_open(Ptr<RoomRecord> room_a, Ptr<RoomRecord> room_b, f32 swing) {
    const auto doors = items(room_a->doors, room_a->door_count);
    const auto door = std::ranges::find_if(doors, [&](const PortalLink& each) { return joins(each, room_a, room_b); });
    if (door == doors.end()) {
        return;
    }
    for (const Ptr<PortalLink> side : {Ptr<PortalLink>::of(*door), door->twin}) {
        if (side) {
            side->state = PortalLink::opens;
            side->swing_scale = swing;
            side->swing_shape = *door_swing_shape;
        }
    }
    door_link_start_sound(Ptr<PortalLink>::of(*door), opening_sound);
}

Ptr<SceneFrame> door_link_frame(const PortalLink& door) {
    if (door.room_a == *current_room) {
        return door.room_a->instances[door.instance_a].frame;
    }
    return door.room_b == *current_room ? door.room_b->instances[door.instance_b].frame : nullptr;
}

GUEST_FUNCTION(sub_000D7880, door_link_start_sound);
void door_link_start_sound(Ptr<PortalLink> link, u32 side) {
    constexpr f32 full_volume_distance = 1000, silent_distance = 5000;
    const Ptr<SceneFrame> frame = link->sounds[side] ? door_link_frame(*link) : nullptr;
    if (!frame) {
        return;
    }
    if (link->voices[side]) {
        sound_voice_destroy(link->voices[side]);
    }
    const Ptr<SoundVoice> voice = link->voices[side] = sound_voice_create_3d(link->sounds[side], 1);
    if (voice) {
        sound_voice_set_group(voice, *effect_sounds);
        sound_voice_set_position(voice, transform(frame->centre.xyz(), scene_frame_world(frame)));
        sound_voice_set_distances(voice, full_volume_distance, silent_distance);
        sound_voice_set_alternate_bins(voice, (*current_room)->has_alternate_speakers);
        sound_voice_play(voice, 0);
    }
}

// Every frame

namespace {

void show_portals(const PortalLink& door, bool shown) {
    for (const Ptr<SceneFrame> portal : door.portals) {
        if (portal && !door.keeps_portals) {
            portal->set(SceneFrame::hidden, !shown);
        }
    }
}

constexpr f32 fully_open = 2;

void open_further(PortalLink& door) {
    show_portals(door, true);
    door.opening = static_cast<f32>(door.opening + *frame_duration);
    if (door.opening > fully_open) {
        door.opening = fully_open;
        door.state = PortalLink::open;
    }
}

constexpr Ptr<const f64> door_closing_sound_amount{0x209CE8};  // below it the closing sound starts

void close_further(PortalLink& door) {
    door.opening = static_cast<f32>(door.opening - *frame_duration);
    if (door.opening < *door_closing_sound_amount && !door.voices[closing_sound]) {
        door_link_start_sound(Ptr<PortalLink>::of(door), closing_sound);
    }
    if (door.opening < 0) {
        door.opening = 0;
        door.state = door.locks_when_closed ? PortalLink::locked : PortalLink::closed;
        door.locks_when_closed = false;
        show_portals(door, false);
    }
}

void release_finished_sounds(PortalLink& door) {
    for (Ptr<SoundVoice>& voice : door.voices) {
        if (voice && sound_voice_get_state(voice) == SoundVoice::idle) {
            sound_voice_destroy(voice);
            voice = nullptr;
        }
    }
}

void run_state(PortalLink& door) {
    switch (door.state) {
        case PortalLink::closed:
            release_finished_sounds(door);
            break;
        case PortalLink::opens:
            open_further(door);
            break;
        case PortalLink::closes:
            close_further(door);
            break;
        case PortalLink::locked:
        case PortalLink::open:
            break;
    }
}

/// Turns the door about the x axis of its model, along the edge where y is lowest: one that lies on its side in the
/// file has its hinges there.
void turn(const PortalLink& door, const RoomInstance& in_a, const RoomInstance& in_b) {
    const SceneFrame& frame = *(in_a.frame ? in_a.frame : in_b.frame);
    const Vec3 hinge = frame.centre.xyz() - Vec3{0, frame.half_extents.y, 0};
    Mat4 turned = identity;
    mat4_set_euler_angles(turned, door.swing_scale * door.swing, 0, 0);
    turned.translation() = hinge - rotate(hinge, turned);
    const Mat4 shut = room_instance_placement(in_a);
    scene_frame_place(in_a.frame, turned * shut);
    scene_frame_place(in_b.frame, turned * shut);
}

void update(PortalLink& door, Vec2& best_distance) {
    constexpr Number swing_curve{0x1FB56C, 0.33333334};
    const RoomInstance& in_a = door.room_a->instances[door.instance_a];
    const RoomInstance& in_b = door.room_b->instances[door.instance_b];
    const Ptr<SceneFrame> frame = in_a.frame ? in_a.frame : in_b.frame;
    if (!frame || door.state == PortalLink::locked) {
        return;
    }
    const bool is_here = *current_room == door.room_a || (*current_room == door.room_b && in_b.frame);
    if (is_here && door_link_crossing_test(door_offer, Ptr<PortalLink>::of(door), frame, best_distance)) {
        door_offer->is_offered = true;
    }
    run_state(door);
    constexpr f32 nearly_shut = 0.1f;
    const bool is_shut_at_once = door.opening == 0 && door.swing > nearly_shut;  // behind who has come through it
    const f64 opening = door.opening;
    door.swing = static_cast<f32>((1 - opening * swing_curve) * door.swing_shape * opening * opening);
    turn(door, in_a, in_b);
    for (const Ptr<SceneFrame> model : {in_a.frame, in_b.frame}) {
        if (is_shut_at_once && model) {
            scene_frame_skip_blend(model);
        }
    }

    if (const Ptr<PortalLink> twin = door.twin) {
        twin->swing = door.swing;
        twin->state = door.state;
        twin->swing_scale = door.swing_scale;
        twin->swing_shape = door.swing_shape;
        twin->opening = door.opening;
        twin->locks_when_closed = door.locks_when_closed;
    }
}

}  // namespace

static void update_all(Ptr<ActorRecord>) {
    constexpr Number search_distance{0x1FABA8, 200};
    borrowed_objects_update();
    door_offer->is_offered = false;
    const Ptr<RoomRecord> room = *current_room;
    Vec2 best_distance{static_cast<f32>(search_distance), 0};
    for (PortalLink& door : items(room ? room->doors : nullptr, room ? room->door_count : 0)) {
        update(door, best_distance);
    }
}
GUEST_SUBSTITUTE(sub_000D8210, update_all);

// The hero at a door

/// The middle of the door's lower edge, whichever way the model lies in its file.
Vec3 door_threshold(Ptr<SceneFrame> door) {
    const Mat4& place = scene_frame_world(door);
    const Vec3& half = door->half_extents.xyz();
    Vec3 middle = transform(door->centre.xyz(), place);
    middle.y -=
        std::abs(half.x * place.axis(0).y) + std::abs(half.y * place.axis(1).y) + std::abs(half.z * place.axis(2).y);
    return middle;
}

/// He stands before a door that is shut, and looks at it.
static bool is_at_door(Ptr<DoorOffer> offer, Ptr<PortalLink> link, Ptr<SceneFrame> frame, Vec2& best_distance) {
    constexpr f32 least_facing = 0.5f;  // cosine
    // Running towards the camera, he comes no nearer than 120 to a wall at which it has no room: see locomotion.cpp.
    constexpr f32 reach = 150;
    if (link->state != PortalLink::closed) {
        return false;
    }
    const Mat4& hero = scene_frame_world((*hero_actor)->frame);
    const Vec3 way = door_threshold(frame) - hero.translation();
    const f64 distance = length(way);
    if (distance > reach || distance >= best_distance.x || dot(normalised(way), hero.axis(2)) < least_facing) {
        return false;
    }
    best_distance.x = static_cast<f32>(distance);
    offer->door = link;
    *offered_door_frame = frame;
    return true;
}
GUEST_SUBSTITUTE(sub_000D6C70, is_at_door);

}  // namespace title
