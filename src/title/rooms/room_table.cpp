// Finds a level's rooms from the portals between them, and files models and objects under the room that they lie in.
#include "title/rooms/room_table.h"

#include <string>

#include "title/drawing/render_device.h"
#include "title/effects/screen/live_picture.h"
#include "title/effects/screen/part_surface.h"
#include "title/files/file_stream.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/inventory_counters.h"
#include "title/level_files/level_object_loader.h"
#include "title/lights/light_pool.h"
#include "title/lights/scene_lights.h"
#include "title/models/model_instance.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/rooms/door_link.h"
#include "title/rooms/door_link_control.h"
#include "title/rooms/entity_volumes.h"
#include "title/rooms/room_activation.h"
#include "title/scene/node_type.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/music_cue.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/name_string_pool.h"
#include "title/system/released.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Turns the scene frames of a level into a table of room records and answers questions about it.
// The build first enters a record for each room it reaches through the portals, then works out
// neighbours and models, because both steps rely on the finished table. Objects find their room by
// climbing from their frame to a root that the table knows. The table and its count are shared by
// nearly all functions here, and room_table_create has to run first, since it also makes the
// string pool for the model names.
constexpr u32 linked_by_name = 255;  // the depth of a neighbour

// Covers only the filled part of the table. The count is read at each call, so a span taken
// earlier does not include rooms created since.
std::span<Ptr<RoomRecord>> rooms() {
    return level_rooms.first(*room_count);
}

/// Rooms name what lies in them, whether they are on or not.
const Holder rooms_and_volumes{[] {
    for (const Ptr<RoomRecord> room : rooms()) {
        forget_released(*room);
        // Instances and doors stand in blocks of their own, to which the record only points, so
        // each block needs its own pass.
        forget_released_in_block(room->instances);
        forget_released_in_block(room->doors);
        for (const Ptr<EntityVolume> volume : records<EntityVolume>(room->volumes)) {
            forget_released(*volume);
        }
    }
}};

std::span<RoomNeighbour> neighbours_of(RoomRecord& room) {
    return {room.neighbours, room.neighbour_count};
}

bool has_name(Ptr<RoomRecord> room, Ptr<char> name) {
    return text_equals(room->frame->name, name);
}

Ptr<RoomRecord> find_by_root(Ptr<SceneFrame> root) {
    const auto found = std::ranges::find_if(rooms(), [&](Ptr<RoomRecord> room) { return room->frame == root; });
    return found == rooms().end() ? nullptr : *found;
}

void add_neighbour(RoomRecord& room, Ptr<RoomRecord> other, u32 depth) {
    // A full list of 50 drops further neighbours without a sign to the caller. Duplicates are not
    // looked for here.
    if (room.neighbour_count < std::size(room.neighbours)) {
        room.neighbours[room.neighbour_count++] = {other, depth};
    }
}

/// Calls `visit` with the root of each room behind an open portal.
template <class Visit>
void look_through_portals(Ptr<SceneFrame> root, Visit visit) {
    for (Ptr<SceneLink> link = root->links[SceneLink::to_neighbour]; link; link = link->next) {
        const Ptr<SceneFrame> portal = link->frame;
        if (portal->is(SceneFrame::portals_closed)) {
            continue;
        }
        // A portal may have nothing attached; it is then passed over like a closed one.
        if (const Ptr<SceneFrame> behind = portal_node_get_attached(portal)) {
            visit(behind);
        }
    }
}

void find_neighbours(Ptr<RoomRecord> room) {
    room_collect_neighbours(room, room->frame, 0, has_name(room, short_sighted_room_name) ? 1 : 2);
    // The walk goes deep before it goes wide, so depths may arrive as 0, 1, 2, 1 and are sorted to
    // 0, 1, 1, 2. Being stable, the sort leaves rooms of equal depth in the order in which they
    // were found.
    std::ranges::stable_sort(neighbours_of(*room), {}, &RoomNeighbour::depth);
}

}  // namespace

// Setting up and releasing

constexpr Text room_extension{0x20E058, "rom"};  // without the dot
constexpr Ptr<Ptr<NameStringPool>> room_instance_names{0x356F70};

GUEST_FUNCTION(sub_0014AEE0, room_table_create);
void room_table_create() {
    resource_type_register(room_extension, room_resource_load, empty_handler);
    *room_count = 0;
    std::ranges::fill(level_rooms, nullptr);
    *room_instance_names = name_string_pool_create(2048);
    *room_callbacks = {};
    *current_room = nullptr;
    *level_respawn_point = nullptr;
    // These four calls add to the callback list and so have to come after it was emptied above.
    scene_light_add_callbacks();
    part_surface_register_callbacks();
    inventory_hud_register_rooms();
    live_picture_add_callbacks();
}

GUEST_FUNCTION(sub_0014AEC0, room_resource_load);
u32 room_resource_load(Ptr<char> file_name) {
    // A file that cannot be opened changes nothing: the result is 1 either way.
    if (const Ptr<FileStream> file = file_stream_open(file_name)) {
        file_stream_close(file);
    }
    return 1;
}

GUEST_FUNCTION(sub_0014C750, room_callback_add);
void room_callback_add(AnyCallback activated, AnyCallback deactivated, u32 user_word) {
    // When the heap is full, the pair is not registered and the caller is not told.
    if (const auto callback = heap_new<RoomCallback>()) {
        callback->activated = activated.as<void(Ptr<RoomRecord>, u32)>();
        callback->deactivated = deactivated.as<void(Ptr<RoomRecord>, u32)>();
        callback->user_word = user_word;
        list_node_insert(*room_callbacks, callback->node, callback);
    }
}

GUEST_FUNCTION(sub_0014AF50, room_table_release);
void room_table_release() {
    const Release release;  // it looks through the table, and has to end when no room is in there
    while (const Ptr<ListNode> callback = room_callbacks->first) {
        list_node_unlink(*callback);
        // The node is the first member of RoomCallback, so its address is also that of the record.
        // Unlinking comes first, because the loop reads the list's head again.
        heap_free(callback);
    }
    door_link_release_all();
    for (const Ptr<RoomRecord> room : rooms()) {
        entity_volume_release_all(room);
        if (room->resource) {
            resource_release(room->resource);
        }
        // Must come before the record is freed, as the pointer to the block is read from it.
        heap_free(room->instances);
        heap_free(room);
    }
    *room_count = 0;
    *current_room = nullptr;
    resource_type_unregister(room_extension);  // the next level registers it anew
    // The instances' names lie in this pool, so it goes after the instances that point to them.
    name_string_pool_destroy(*room_instance_names);
}

GUEST_FUNCTION(sub_0014CAE0, room_table_release_frames);
void room_table_release_frames() {
    // With a single room the lights are not marked either.
    if (*room_count == 1) {
        return;
    }
    for (const Ptr<RoomRecord> room : rooms()) {
        if (room->is_active) {
            room_wait_for_resources(room->frame);
            scene_frame_update_bounds(room->frame);
        }
    }
    light_pool_mark_all();
}

GUEST_FUNCTION(sub_0014CA80, room_wait_for_resources);
// Ends when the tree is loaded or the queue is empty, whichever comes first, so a return does not
// promise that all resources are there.
void room_wait_for_resources(Ptr<SceneFrame> frame) {
    // What is missing when the loader has nothing left to do will not come.
    while (*resource_queue_count && !room_frame_tree_is_loaded(frame)) {
        render_frame_begin(nullptr, nullptr);
        render_frame_end();
    }
}

// Building the table

GUEST_FUNCTION(sub_0014C880, room_table_build);
void room_table_build(Ptr<SceneFrame> root) {
    *room_count = 0;
    // The first child marked as a placement root is the starting room; without one, the root
    // itself is.
    Ptr<SceneFrame> start = root;
    for (Ptr<SceneLink> link = root->links[SceneLink::to_child]; link; link = link->next) {
        if (link->frame->is(SceneFrame::placement_root)) {
            start = link->frame;
            break;
        }
    }
    room_create_tree(start);
    // Each walk looks up the rooms behind portals in the table, so all rooms have to be entered
    // before the first walk.
    std::ranges::for_each(rooms(), find_neighbours);
    std::ranges::for_each(rooms(), room_collect_instances);
    if (*room_count != 1) {
        door_link_build_all();
    }
}

GUEST_FUNCTION(sub_0014C820, room_create_tree);
void room_create_tree(Ptr<SceneFrame> frame) {
    // The look-up ends the recursion where portals lead in a circle: from A to B and back to A,
    // the second visit finds A's record and stops. This works because a room is entered before its
    // portals are followed.
    if (!find_by_root(frame) && room_create(frame)) {
        look_through_portals(frame, room_create_tree);
    }
}

GUEST_FUNCTION(sub_0014B320, room_create);
Ptr<RoomRecord> room_create(Ptr<SceneFrame> frame) {
    if (*room_count == u32{level_rooms.size()}) {
        return nullptr;
    }
    const auto room = heap_new<RoomRecord>();
    if (room) {
        room->frame = frame;
        // As a signed half word, -1 has the same bits as 0xFFFF, so all three halves carry the
        // mark of a room without music.
        room->music_cue = {.first_track = -1, .second_track = -1, .mode = MusicCue::Mode{0xFFFF}};
        // The count rises only for a record that was really allocated, so no null entry gets among
        // the counted ones.
        level_rooms[(*room_count)++] = room;
    }
    return room;
}

GUEST_FUNCTION(sub_0014B010, room_collect_neighbours);
void room_collect_neighbours(Ptr<RoomRecord> room, Ptr<SceneFrame> frame, u32 depth, u32 limit) {
    if (const Ptr<RoomRecord> found = find_by_root(frame)) {
        const auto known = std::ranges::find(neighbours_of(*room), found, &RoomNeighbour::room);
        if (known != neighbours_of(*room).end()) {
            // A room met again keeps its smaller depth. Going from A to B and back meets A at
            // depth 2, but it stays at 0.
            known->depth = std::min(known->depth, depth);
            return;
        }
        add_neighbour(*room, found, depth);
    }
    // With a limit of 2, rooms at depth 2 are still listed, but their portals are not followed.
    if (depth != limit) {
        look_through_portals(frame,
                             [&](Ptr<SceneFrame> behind) { room_collect_neighbours(room, behind, depth + 1, limit); });
    }
}

GUEST_FUNCTION(sub_0014B2C0, room_collect_instances);
void room_collect_instances(Ptr<RoomRecord> room) {
    room_collect_frame_instances(room, room->frame, 0);
    if (*room_count == 1) {
        return;
    }
    const Release release;  // one for all of them
    for (RoomInstance& instance : items(room->instances, room->instance_count)) {
        if (&instance != room->instances.get()) {
            // Name, flags, placement and bounds were copied into the instance, so its entry
            // outlives the frame, and the indices of the parents stay valid.
            scene_frame_destroy(instance.frame);
            instance.frame = nullptr;
        }
    }
}

GUEST_FUNCTION(sub_0014B270, room_collect_frame_instances);
void room_collect_frame_instances(Ptr<RoomRecord> room, Ptr<SceneFrame> frame, u32 parent_index) {
    if (frame->type == *model_node_type) {
        // Taken before the call, which raises the count. Frames that are not models pass on the
        // index they were given: if model 0 holds a plain frame with a model below it, that model
        // gets parent 0.
        const u32 index = room->instance_count;
        room_add_instance(room, frame, parent_index);
        parent_index = index;
    }
    scene_frame_for_each_child(frame, SceneLink::is_visitor,
                               [&](Ptr<SceneFrame> child) { room_collect_frame_instances(room, child, parent_index); });
}

GUEST_FUNCTION(sub_0014B0D0, room_add_instance);
void room_add_instance(Ptr<RoomRecord> room, Ptr<SceneFrame> frame, u32 parent_index) {
    // Grows by one entry of 120 bytes, so the fourth instance asks for 480. The block may move,
    // which is why parents are kept as indices and not as pointers.
    const u32 size = (room->instance_count + 1) * static_cast<u32>(sizeof(RoomInstance));
    const auto grown = heap_resize(room->instances, size).as<RoomInstance>();
    // On failure the room keeps its old block and count, and this model is left out.
    if (!grown) {
        return;
    }
    room->instances = grown;
    const auto keep = [](Ptr<char> name) {
        return name_string_pool_add(*room_instance_names, name ? name : empty_text);
    };
    // Reads the frame as a model instance, so callers must have checked its type, as
    // room_collect_frame_instances does.
    const Ptr<ResourceRecord> file = frame.as<ModelInstance>()->file;
    const Mat4& world = scene_frame_world(frame);
    RoomInstance& instance = grown[room->instance_count++];
    instance.name = keep(frame->name);
    instance.model_name = keep(file ? file->name : nullptr);
    instance.parent = parent_index;
    instance.frame_flags = frame->flags;
    instance.frame_word_2 = frame->movement_marks;
    for (int row = 0; row < 4; ++row) {
        instance.placement[row] = world.axis(row);
    }
    instance.frame = frame;
    instance.centre = frame->centre.xyz();
    instance.half_extents = frame->half_extents.xyz();
    std::memcpy(&instance.pivot, frame->extra, sizeof(instance.pivot));
    instance.radius = frame->radius;
    // Worked out once from the current matrix: a centre of (1, 0, 0) in an unrotated frame at (10,
    // 0, 0) gives (11, 0, 0).
    instance.world_centre = transform(instance.centre, world);
}

// Finding rooms and what they hold

GUEST_FUNCTION(sub_0014C470, room_find_by_frame);
Ptr<RoomRecord> room_find_by_frame(Ptr<SceneFrame> frame) {
    // Stops at the nearest placement root or at the top of the tree. Where it stops counts as a
    // room only if the table holds that frame; otherwise the result is null. The frame passed in
    // must not be null.
    while (frame->parent_link() && !frame->is(SceneFrame::placement_root)) {
        frame = frame->parent_link()->frame;
    }
    return find_by_root(frame);
}

GUEST_FUNCTION(sub_0014C700, room_find_by_name);
Ptr<RoomRecord> room_find_by_name(Ptr<char> name) {
    const auto found = std::ranges::find_if(rooms(), [&](Ptr<RoomRecord> room) { return has_name(room, name); });
    return found == rooms().end() ? nullptr : *found;
}

GUEST_FUNCTION(sub_0014C790, room_find_instance);
Ptr<RoomInstance> room_find_instance(Ptr<RoomRecord> room, Ptr<char> name) {
    for (RoomInstance& instance : items(room->instances, room->instance_count)) {
        if (text_equals(instance.name, name)) {
            return Ptr<RoomInstance>::of(instance);
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_0014C7E0, room_table_find_instance);
Ptr<RoomInstance> room_table_find_instance(Ptr<char> name) {
    for (const Ptr<RoomRecord> room : rooms()) {
        if (const Ptr<RoomInstance> instance = room_find_instance(room, name)) {
            return instance;
        }
    }
    return nullptr;
}

// Changing who neighbours whom

GUEST_FUNCTION(sub_0014B430, room_add_neighbour);
void room_add_neighbour(Ptr<RoomRecord> room, Ptr<RoomRecord> other) {
    if (room && other) {
        // Works in one direction only: the other room's list stays as it is. Depth 255 lies above
        // the depths found through portals, so the list remains sorted without another sort.
        add_neighbour(*room, other, linked_by_name);
    }
}

GUEST_FUNCTION(sub_0014C9C0, room_link);
void room_link(Ptr<char> room_name, Ptr<char> other_name) {
    room_add_neighbour(room_find_by_name(room_name), room_find_by_name(other_name));
}

GUEST_FUNCTION(sub_0014CA00, room_unlink);
void room_unlink(Ptr<char> room_name, Ptr<char> other_name) {
    const Ptr<RoomRecord> room = room_find_by_name(room_name);
    if (!room) {
        return;
    }
    const auto neighbours = neighbours_of(*room);
    const auto found =
        std::ranges::find_if(neighbours, [&](const RoomNeighbour& other) { return has_name(other.room, other_name); });
    if (found != neighbours.end()) {
        // Closes the gap and keeps the order: A, B, C, D without B becomes A, C, D. Only the first
        // entry of that name goes, whether it came from a portal or was added by name.
        std::copy(found + 1, neighbours.end(), found);
        --room->neighbour_count;
    }
}

// Filing objects

/// The list of the room in which the object is looked for.
static ListHead& list_for(RoomRecord& room, const NamedObject& object) {
    // The first test that fits decides, so the order matters: a collectible that is switched off
    // goes to the switched-off list, and an object in a behaviour state is filed as updated even
    // when it is not shown.
    if (object.flags & NamedObject::switched_off) {
        return room.switched_off_objects;
    }
    if (object.class_number == ObjectClass::collectible) {
        return room.class_4_objects;
    }
    if (object.class_number == ObjectClass::sound) {
        return room.sounds;
    }
    if (object.behaviour_state != Behaviour::none) {
        return room.updated_objects;
    }
    return object.shown ? room.idle_objects : room.hidden_objects;
}

/// Lets the object run or sleep as its room does. What is switched off sleeps anyway.
static void follow_room(Ptr<NamedObject> object, bool room_is_awake) {
    const bool is_frozen = object->flags & NamedObject::frozen;
    const bool should_run = room_is_awake && !(object->flags & NamedObject::switched_off);
    if (!(object->flags & NamedObject::freezes_with_room)) {
        return;
    }
    // Acts only on a change, so filing an object again in an unchanged room neither resumes nor
    // freezes it twice.
    if (is_frozen && should_run) {
        named_object_resume(object);
    } else if (!is_frozen && !should_run) {
        named_object_freeze(object);
    }
}

GUEST_FUNCTION(sub_0014C4C0, room_file_object);
Ptr<RoomRecord> room_file_object(Ptr<NamedObject> object) {
    constexpr Text no_respawn_point_name{0x20E208, "exit"};  // object of class 42 at which the hero does not respawn
    // Each part is filed by its own frame and may therefore land in another room than the whole
    // object.
    named_object_for_each_part(object, [](Ptr<NamedObject> part) { room_file_object(part); });
    const Ptr<SceneFrame> frame = object->frame ? object->frame : object->attach_frame;
    const Ptr<RoomRecord> room = frame ? room_find_by_frame(frame) : nullptr;
    ListNode& node = object->node;
    // An object has a single node and so is in one list at a time; it has to leave the old list
    // before it enters a new one.
    list_node_unlink(node);
    if (!room) {
        // Objects outside all rooms are hung below the root object. The root object itself, or any
        // object while there is none, stays out of the lists.
        if (*root_object && object != *root_object) {
            list_node_insert((*root_object)->node.as_head(), node, object);
        }
        return nullptr;
    }
    // The list fits the object's state at this moment; after a change of flags, behaviour state or
    // visibility, only another filing moves it.
    list_node_insert(list_for(*room, *object), node, object);
    // If a room has several respawn points, the one filed last counts.
    if (object->class_number == ObjectClass::respawn_point && !text_equals(object->name, no_respawn_point_name)) {
        room->respawn_point = object;
    }
    const bool room_is_awake = room->is_active || room->is_kept_visible;
    const Ptr<ParentLink> link = frame->parent_link();
    // Hides only a frame that hangs directly on the room's root. Nothing here takes the mark back
    // when the room is awake.
    if (!room_is_awake && link && link->frame == room->frame) {
        link->partner->flags |= SceneLink::hidden;
    }
    follow_room(object, room_is_awake);  // a sound that falls asleep gives up its frame
    // One object that is not placed is enough to clear the room's flag; filing never sets it.
    if (!(object->flags & NamedObject::placed)) {
        room->objects_are_placed = false;
    }
    return room;
}

}  // namespace title
