// Sets up the level in which a part sinks out of sight, and lets it sink.
#include "title/special_levels/sinking_part.h"

#include <algorithm>

#include "title/characters/attackers/light_shy_character.h"
#include "title/characters/groups/group_member_lifecycle.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/models/model_instance.h"
#include "title/rooms/door_link.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/special_levels/following_backdrop.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

/// Makes a frame of its own from a part of a room, whose model lies beside the room's file.
Ptr<SceneFrame> take_out(const RoomRecord& room, const RoomInstance& part) {
    const Ptr<ResourceRecord> room_file = room.frame.as<ModelInstance>()->file;
    // The folder has to stay in scope until the model has been created, as the part gives only a
    // model name. A room without a file record falls back to the empty text.
    const FileFolder folder(room_file ? room_file->folder : empty_text);
    const Ptr<ModelInstance> frame = model_instance_create(part.name, part.model_name, ModelLoading::now);
    if (!frame) {
        return nullptr;
    }
    scene_frame_place(frame, room_instance_placement(part));
    constexpr u16 own_flags = SceneFrame::stale | ModelInstance::suspended;
    // The stale and suspended bits keep the state that the new frame has by itself. All other bits
    // are taken from the part record.
    frame->flags = static_cast<u16>((frame->flags & own_flags) | (part.frame_flags & ~own_flags));
    frame->movement_marks = part.frame_word_2;
    frame->centre.xyz() = part.centre;
    frame->half_extents.xyz() = part.half_extents;
    frame->radius = part.radius;
    std::memcpy(frame->extra, &part.pivot, sizeof(part.pivot));
    return frame;
}

/// Lets the parts behind one move up, with all that knows them by their places.
void remove_part(RoomRecord& room, u32 index) {
    // The span still has the old length, while the count is already one lower for the loop below.
    // With five parts and index 2, parts 3 and 4 move to places 2 and 3, and the loop then visits
    // four.
    const auto parts = items(room.instances, room.instance_count--);
    std::ranges::copy(parts.subspan(index + 1), parts.begin() + index);
    for (RoomInstance& part : items(room.instances, room.instance_count)) {
        // The value ~0u is no index, so it must not be lowered. With index 2 removed, a parent of
        // 4 becomes 3 and a parent of 1 stays.
        if (part.parent > index && part.parent != ~0u) {
            --part.parent;
        }
    }
    const Ptr<RoomRecord> self = Ptr<RoomRecord>::of(room);
    const auto lower = [&](PortalLink& door) {
        // A door stores a place for each of its two rooms, and only the one that counts in this
        // room's list may change.
        u16& place = door.room_a == self ? door.instance_a : door.instance_b;
        place = static_cast<u16>(place - (place > index));
    };
    for (PortalLink& door : items(room.doors, room.door_count)) {
        lower(door);
        // The twin is a record with places of its own, so it needs the same correction.
        if (door.twin) {
            lower(*door.twin);
        }
    }
}

void take_out_backdrop() {
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        // The index advances only past parts that stay. After a removal the next part has moved
        // into place i and must be looked at too.
        for (u32 i = 0; i < room->instance_count;) {
            const RoomInstance& part = room->instances[i];
            if (!text_equals(part.name, following_backdrop_name)) {
                ++i;
                continue;
            }
            // This has to come before the removal, because `part` refers to the slot that the
            // following parts then overwrite. The part leaves the room even if no frame could be
            // made, and the backdrop is then null.
            const Ptr<SceneFrame> frame = take_out(*room, part);
            if (frame) {
                scene_frame_attach(room->frame, frame, SceneLink::is_visitor);
            }
            *following_backdrop = frame;
            remove_part(*room, i);
        }
    }
}

bool holds_sinking_part(Ptr<RoomRecord> room) {
    return text_equals(room->frame->name, sinking_level_room_f_name);
}

}  // namespace

GUEST_FUNCTION(sub_000D61B0, sinking_part_set_up);
void sinking_part_set_up() {
    constexpr Ptr<char> a = Text{0x200938, "s1"}, b = sinking_level_room_b_name, c = Text{0x200844, "s3"},
                        d = Text{0x209AE8, "s4"}, e = Text{0x200864, "s5"}, f = sinking_level_room_f_name,
                        g = Text{0x200854, "s7"}, h = Text{0x20084C, "s8"};
    // Each pair names a room and the neighbour it loses. Some stand here both ways round, such as
    // {a, b} and {b, a}, others only one way, such as {c, d}.
    constexpr Ptr<char> unlinked[][2] = {{a, b}, {a, c}, {a, d}, {b, a}, {c, a},
                                         {c, d}, {d, a}, {e, f}, {g, f}, {c, h}};

    group_member_reset_counters();
    take_out_backdrop();
    for (const auto& [room, neighbour] : unlinked) {
        room_unlink(room, neighbour);
    }
    *sinking_part = nullptr;
    *sinking_end = 0;
    *part_is_sunk = false;
    // The callback goes in after the state is cleared, so an activation cannot work with values
    // left from an earlier level.
    room_callback_add(sinking_part_room_activated, sinking_part_room_deactivated, 0);
}

constexpr Ptr<Mat4> sinking_part_place{0x3402A0};  // in the world

GUEST_FUNCTION(sub_000D60F0, sinking_part_room_activated);
void sinking_part_room_activated(Ptr<RoomRecord> room, u32) {
    if (!holds_sinking_part(room)) {
        return;
    }
    for (const RoomInstance& part : items(room->instances, room->instance_count)) {
        if (part.frame && text_equals(part.name, sinking_part_name)) {
            *sinking_part = part.frame;
            // The saved place has a meaning only once the sinking has started. Until then the part
            // stays where the room put it.
            if (*part_is_sunk || *sinking_end != 0) {
                scene_frame_place(part.frame, *sinking_part_place);
            }
            return;
        }
    }
}

GUEST_FUNCTION(sub_000D6180, sinking_part_room_deactivated);
// Only the frame pointer is dropped. Place, end time and sunk flag stay, so the sinking goes on
// without the room.
void sinking_part_room_deactivated(Ptr<RoomRecord> room, u32) {
    if (holds_sinking_part(room)) {
        *sinking_part = nullptr;
    }
}

GUEST_FUNCTION(sub_000D6620, sinking_part_start);
void sinking_part_start() {
    constexpr Number seconds{0x1FB4D4, 15};
    if (*sinking_part) {
        *sinking_part_place = scene_frame_world(*sinking_part);
    } else {  // its room may be away, and nobody asks for it again
        const Ptr<RoomRecord> room = room_find_by_name(sinking_level_room_f_name);
        // Without a live frame the place comes from the part's record. If room or part is not
        // found, nothing is started and the end time keeps its value.
        const Ptr<RoomInstance> part = room ? room_find_instance(room, sinking_part_name) : nullptr;
        if (!part) {
            return;
        }
        *sinking_part_place = room_instance_world(*part);
    }
    *sinking_end = static_cast<f32>(*game_clock + seconds);
}

GUEST_FUNCTION(sub_000D65B0, sinking_part_update);
void sinking_part_update() {
    constexpr f32 units_a_frame = 0.5f;
    // This stands before the early return, so the backdrop moves whether or not anything sinks.
    following_backdrop_update();
    if (*sinking_end == 0) {
        return;
    }
    // The depth depends on the number of calls, the end on the game clock. At 30 calls a second,
    // 15 seconds lower the part by 225 units.
    sinking_part_place->translation().y -= units_a_frame;  // also while its room is away, or it would stay half up
    if (*sinking_part) {
        scene_frame_place(*sinking_part, *sinking_part_place);
    }
    // Clearing the end time and setting the flag belong together: a later activation needs one of
    // them to put the part at its saved place.
    if (*sinking_end < *game_clock) {
        *sinking_end = 0;
        *part_is_sunk = true;
    }
}

}  // namespace title
